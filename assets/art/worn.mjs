// What each trait looks like on a dog in the yard. Same grid as the dog (200 units tall), drawn on top of it.
import { dog, GROUP1 } from './dogs.mjs';
import { LINE, YARD } from './layout.mjs';
import { C } from './palette.mjs';
import { solid, circ, box, put, ink, f } from './finish.mjs';
const line = (d, c, w, sw) =>
    `<path d="${d}" fill="none" stroke="${ink}" stroke-width="${f(w + sw * 1.8)}" stroke-linecap="round" stroke-linejoin="round"/><path d="${d}" fill="none" stroke="${c}" stroke-width="${w}" stroke-linecap="round" stroke-linejoin="round"/>`;
const SPARK = 'M0-18Q3-3 18 0Q3 3 0 18Q-3 3-18 0Q-3-3 0-18Z',
    HEART = 'M0 16C-13 8-18 0-17-7C-15-16-4-16 0-8C4-16 15-16 17-7C18 0 13 8 0 16Z',
    DROP = 'M0-14Q13 4 10 10Q6 17 0 17Q-6 17-10 10Q-13 4 0-14Z';
const petals = n =>
    [...Array(n)]
        .map((_, i) => circ(f(22 * Math.sin((i * 6.283) / n)), f(-22 * Math.cos((i * 6.283) / n)), 9))
        .join('');
export const worn = (k, b, sw = 6) => {
    const { w, h } = b.body,
        e = { x: 36, y: -24, s: 11, ...b.eyes },
        n = b.nose,
        neck = b.neck || 58,
        O = { sw, lite: 2, dark: 3 },
        s = (d, c, o) => solid(d, c, { ...O, ...o });
    const head = g => `<g transform="rotate(${b.tilt || 0})">${g}</g>`,
        some = (d, c, P) => P.map(([x, y, z, r = 0]) => put(x, y, z, s(d, c), r)).join('');
    switch (k) {
        case 'Royal':
            return head(
                put(
                    0,
                    -h + 8,
                    1.05,
                    s('M-38 0L-46-40L-21-22L0-52L21-22L46-40L38 0Q0 12-38 0Z', C.d_yellow) +
                        `<circle cy="-12" r="6" fill="${C.d_red}"/>`,
                ),
            );
        case 'Cool': {
            const l = e.s * 1.75,
                y = e.y;
            return head(
                `<path d="M${-w + 8} ${y - 8}L${-e.x - l} ${y - 4}M${w - 8} ${y - 8}L${e.x + l} ${y - 4}M${-e.x + l} ${y - 4}H${e.x - l}" stroke="${ink}" stroke-width="${f(sw * 1.3)}"/>` +
                    [-1, 1]
                        .map(m =>
                            put(
                                m * e.x,
                                y,
                                1,
                                `<path d="M${-l} ${-l * 0.7}H${l}Q${l * 1.05} ${l * 0.95} 0 ${l * 0.95}Q${-l * 1.05} ${l * 0.95} ${-l} ${-l * 0.7}Z" fill="${ink}" stroke="${ink}" stroke-width="${f(sw)}" stroke-linejoin="round"/><path d="M${f(-l * 0.5)} ${f(l * 0.1)}L${f(l * 0.05)} ${f(-l * 0.4)}" stroke="${C.l_grey}" stroke-width="5" stroke-linecap="round"/>`,
                            ),
                        )
                        .join(''),
            );
        }
        case 'Showdog':
            return put(
                w * 0.56,
                neck - 14,
                0.95,
                s('M-14 10L-22 52L-8 44L0 56L8 44L22 52L14 10Z', C.d_red) +
                    `<path d="${petals(9)}" fill="${C.l_pink}" stroke="${ink}" stroke-width="${f(sw)}"/>` +
                    `<path d="${petals(9)}" fill="${C.l_pink}"/>` +
                    s(circ(0, 0, 17), C.white),
            );
        case 'Crated':
            return (
                [-0.72, -0.36, 0, 0.36, 0.72]
                    .map(q =>
                        line(
                            `M${f(q * w)} ${f(-h * Math.sqrt(1 - q * q) - 4)}V${f(h * Math.sqrt(1 - q * q) + 2)}`,
                            C.l_grey,
                            8,
                            sw * 0.8,
                        ),
                    )
                    .join('') +
                line(`M${f(-w * 0.9)} -44H${f(w * 0.9)}M${f(-w * 0.9)} 46H${f(w * 0.9)}`, C.d_blue, 12, sw * 0.8)
            );
        case 'Digs':
            return (
                put(
                    0,
                    h + 4,
                    1,
                    s(
                        `M${-w * 0.86} 6Q${-w * 0.62}-34 ${-w * 0.3}-24Q0-44 ${w * 0.34}-26Q${w * 0.66}-32 ${w * 0.86} 6Z`,
                        C.l_brown,
                    ),
                ) +
                put(
                    w * 0.5,
                    h - 30,
                    0.3,
                    s(
                        'M-48-20H48C44-58 92-56 86-26C108-18 108 18 86 26C92 56 44 58 48 20H-48C-44 58-92 56-86 26C-108 18-108-18-86-26C-92-56-44-58-48-20Z',
                        C.cream,
                        { sw: sw * 3 },
                    ),
                    -50,
                )
            );
        case 'Miniature':
            return head(
                put(
                    0,
                    (n.y || 4) + n.s * 1.5 + 6,
                    1,
                    s(box(-25, -11, 50, 22, 11), C.l_red) + line('M-9 6A11 11 0 1 0 9 6', C.l_yellow, 5, sw),
                ),
            );
        case 'Zoomy': {
            const y = e.y - e.s * 1.5 - 12;
            return head(
                `<path d="M${-w * 0.9} ${y + 8}Q0 ${y - 18} ${w * 0.9} ${y + 8}" fill="none" stroke="${ink}" stroke-width="${f(16 + sw * 1.8)}"/><path d="M${-w * 0.9} ${y + 8}Q0 ${y - 18} ${w * 0.9} ${y + 8}" fill="none" stroke="${C.fluro}" stroke-width="16"/>` +
                    put(0, y - 6, 1, s('M6-24L-15 5H-3L-8 24L16-7H3Z', C.white)),
            );
        }
        case 'Stinky':
            return [-44, 0, 44]
                .map((x, i) => line(`M${x} ${-h - 8 - (i % 2) * 10}q-14-12 0-24t0-24`, C.stinky, 9, sw * 0.8))
                .join('');
        case 'Pack':
            return (
                s(
                    `M${-w * 0.62} ${neck - 16}Q0 ${neck + 22} ${w * 0.62} ${neck - 16}L8 ${neck + 50}Q0 ${neck + 56}-8 ${neck + 50}Z`,
                    C.d_grey,
                ) +
                [
                    [-20, 10],
                    [20, 10],
                    [0, 28],
                ]
                    .map(([x, y]) => `<circle cx="${x}" cy="${neck + y}" r="4.5" fill="${C.cream}"/>`)
                    .join('')
            );
        case 'Fostered':
            return put(
                w * 0.44,
                neck + 2,
                1,
                line('M0-8V10', C.cream, 3, sw * 0.6) +
                    s('M-18 12L0 2L18 12V44Q18 50 12 50H-12Q-18 50-18 44Z', C.l_lime) +
                    put(0, 30, 0.6, `<path d="${HEART}" fill="${ink}"/>`),
                -12,
            );
        case 'Friendly':
            return some(HEART, C.l_red, [
                [w * 0.8, -h * 0.86, 1.2, 14],
                [w * 1.08, -h * 0.46, 0.8, -8],
            ]);
        case 'ExtraGood':
            return some(SPARK, C.l_yellow, [
                [-w * 0.86, -h * 0.8, 1.3],
                [w * 0.92, -h * 0.6, 1],
                [w * 0.78, h * 0.62, 0.8],
            ]);
        case 'Timid':
            return some(DROP, C.l_blue, [
                [w * 0.82, -h * 0.72, 1.1, 30],
                [-w * 0.86, -h * 0.66, 0.9, -30],
            ]);
        case 'Sleepy':
            return head(
                put(w * 0.72, -h * 0.9, 1, line('M-14-14H14L-14 14H14', C.l_blue, 7, sw)) +
                    put(w * 1.1, -h * 1.16, 0.7, line('M-14-14H14L-14 14H14', C.l_blue, 7, sw)),
            );
        case 'Barky':
            return [-34, 0, 34]
                .map(
                    a =>
                        `<g transform="translate(${f(w * 0.78)} -8) rotate(${a})">${line('M36 0H58', C.l_orange, 9, sw)}</g>`,
                )
                .join('');
        case 'Fleas':
            return [
                [-w * 0.5, -h * 0.94],
                [w * 0.62, -h * 0.8],
                [w * 0.96, -h * 0.1],
                [-w * 0.98, h * 0.1],
            ]
                .map(([x, y], i) =>
                    put(
                        x,
                        y,
                        1,
                        `<path d="M-8 3l-5 8M0 5v9M8 3l5 8" stroke="${ink}" stroke-width="4" stroke-linecap="round"/>` +
                            s('M-13 0Q-12-11 0-11Q13-11 13 0Q12 9 0 9Q-12 9-13 0Z', C.d_purple, {
                                lite: 1,
                                dark: 0,
                                sw: 4,
                            }),
                        i * 35 - 40,
                    ),
                )
                .join('');
    }
    return '';
};

/// a dog as it lies in the yard: s is its size, a its angle
export const yardDog = (s, x, y, a = 0, trait = '', zoom = 1) => {
    const px = YARD[s - 1] * zoom,
        line = LINE[s - 1] * zoom;
    return put(
        x,
        y,
        px / 200,
        dog(GROUP1[s - 1], s, { px, line, blink: trait === 'Sleepy' }) + worn(trait, GROUP1[s - 1], (line * 200) / px),
        f(a),
    );
};
