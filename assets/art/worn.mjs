// What each trait looks like on a dog in the yard. Same grid as the dog (200 units tall), drawn on top of it.
import { dog, GROUP1 } from './dogs.mjs';
import { LINE, YARD } from './layout.mjs';
import { C } from './palette.mjs';
import { box, circ, f, ink, put, solid } from './finish.mjs';
import { BONE } from './items.mjs';
import { CROWN, DROP } from './objects.mjs';
const SPARK = 'M0-18Q3-3 18 0Q3 3 0 18Q-3 3-18 0Q-3-3 0-18Z';
const HEART = 'M0 16C-13 8-18 0-17-7C-15-16-4-16 0-8C4-16 15-16 17-7C18 0 13 8 0 16Z';
const ZED = 'M-14-14H14L-14 14H14';
const FLEA = 'M-13 0Q-12-11 0-11Q13-11 13 0Q12 9 0 9Q-12 9-13 0Z';
const BOLT = 'M6-24L-15 5H-3L-8 24L16-7H3Z';
const PETALS = [...Array(9).keys()]
    .map(i => circ(f(22 * Math.sin((i * 6.283) / 9)), f(-22 * Math.cos((i * 6.283) / 9)), 9))
    .join('');

// A line with an outline: c its colour, w its width
const line = (d, c, w, sw) =>
    `<path d="${d}" fill="none" stroke="${ink}" stroke-width="${f(w + sw * 1.8)}" stroke-linecap="round" stroke-linejoin="round"/>` +
    `<path d="${d}" fill="none" stroke="${c}" stroke-width="${w}" stroke-linecap="round" stroke-linejoin="round"/>`;

// What each function gets: half width and half height of the body, eyes, nose, neck, the weight of the outline, and
// "big": on small dogs the outline is heavy, so small things grow until their colour shows.
const WORN = {
    Royal: ({ h, sw }) =>
        put(
            0,
            -h + 8,
            1.05,
            solid(CROWN, C.d_yellow, { sw, lite: 2, dark: 3 }) + `<circle cy="-12" r="6" fill="${C.d_red}"/>`,
        ),
    Cool: ({ w, eyes: { x, y, s }, sw }) => {
        const l = s * 1.75;
        const glass = `M${-l} ${-l * 0.7}H${l}Q${l * 1.05} ${l * 0.95} 0 ${l * 0.95}Q${-l * 1.05} ${l * 0.95} ${-l} ${-l * 0.7}Z`;
        const glasses = [-1, 1].map(side =>
            put(
                side * x,
                y,
                1,
                `<path d="${glass}" fill="${ink}" stroke="${ink}" stroke-width="${f(sw)}" stroke-linejoin="round"/>` +
                    `<path d="M${f(-l * 0.5)} ${f(l * 0.1)}L${f(l * 0.05)} ${f(-l * 0.4)}" stroke="${C.l_grey}" stroke-width="5" stroke-linecap="round"/>`,
            ),
        );
        const frame = `M${-w + 8} ${y - 8}L${-x - l} ${y - 4}M${w - 8} ${y - 8}L${x + l} ${y - 4}M${-x + l} ${y - 4}H${x - l}`;
        return `<path d="${frame}" stroke="${ink}" stroke-width="${f(sw * 1.3)}"/>${glasses.join('')}`;
    },
    Miniature: ({ nose, sw, big }) =>
        put(
            0,
            (nose.y || 4) + nose.s * 1.5 + 6,
            big,
            solid(box(-27, -14, 54, 28, 14), C.l_red, { sw: sw / big, lite: 2, dark: 0 }) +
                line('M-8 14A11 11 0 1 0 8 14', C.l_yellow, 5, (sw * 0.7) / big),
        ),
    Zoomy: ({ w, eyes, sw, big }) => {
        const y = eyes.y - eyes.s * 1.5 - 12;
        const band = `M${-w * 0.9} ${y + 8}Q0 ${y - 18} ${w * 0.9} ${y + 8}`;
        return (
            `<path d="${band}" fill="none" stroke="${ink}" stroke-width="${f(16 + sw * 1.8)}"/><path d="${band}" fill="none" stroke="${C.fluro}" stroke-width="16"/>` +
            put(0, y - 6, big, solid(BOLT, C.white, { sw: sw / big, lite: 0, dark: 0 }))
        );
    },
    Sleepy: ({ w, h, sw }) =>
        put(w * 0.72, -h * 0.9, 1, line(ZED, C.l_blue, 7, sw)) +
        put(w * 1.1, -h * 1.16, 0.7, line(ZED, C.l_blue, 7, sw)),

    Showdog: ({ w, neck, sw }) =>
        put(
            w * 0.56,
            neck - 14,
            0.95,
            solid('M-14 10L-22 52L-8 44L0 56L8 44L22 52L14 10Z', C.d_red, { sw, lite: 2, dark: 3 }) +
                `<path d="${PETALS}" fill="${C.l_pink}" stroke="${ink}" stroke-width="${f(sw)}"/><path d="${PETALS}" fill="${C.l_pink}"/>` +
                solid(circ(0, 0, 17), C.white, { sw: Math.min(sw, 8), lite: 2, dark: 3 }),
        ),
    Crated: ({ w, h, sw, big }) => {
        const bars = big > 1.15 ? [-0.6, 0, 0.6] : [-0.72, -0.36, 0, 0.36, 0.72];
        const reach = q => h * Math.sqrt(1 - q * q);
        return (
            bars
                .map(q => line(`M${f(q * w)} ${f(-reach(q) - 4)}V${f(reach(q) + 2)}`, C.l_grey, 8 * big, sw * 0.8))
                .join('') +
            line(`M${f(-w * 0.9)} -44H${f(w * 0.9)}M${f(-w * 0.9)} 46H${f(w * 0.9)}`, C.d_blue, 12, sw * 0.8)
        );
    },
    Digs: ({ w, h, sw, big }) => {
        const heap = `M${-w * 0.86} 6Q${-w * 0.62}-34 ${-w * 0.3}-24Q0-44 ${w * 0.34}-26Q${w * 0.66}-32 ${w * 0.86} 6Z`;
        const bone = solid(BONE, C.cream, { sw: (sw * 2.6) / big, lite: 2, dark: 0 });
        return (
            put(0, h + 4, 1, solid(heap, C.l_brown, { sw, lite: 2, dark: 3 })) +
            put(w * 0.5, h - 30, 0.32 * big, bone, -50)
        );
    },
    Stinky: ({ h, sw }) =>
        [-44, 0, 44]
            .map((x, i) => line(`M${x} ${-h - 8 - (i % 2) * 10}q-14-12 0-24t0-24`, C.stinky, 9, sw * 0.8))
            .join(''),
    Pack: ({ w, neck, sw }) => {
        const cloth = `M${-w * 0.62} ${neck - 16}Q0 ${neck + 22} ${w * 0.62} ${neck - 16}L8 ${neck + 50}Q0 ${neck + 56}-8 ${neck + 50}Z`;
        const dots = [
            [-20, 10],
            [20, 10],
            [0, 28],
        ].map(([x, y]) => `<circle cx="${x}" cy="${neck + y}" r="4.5" fill="${C.cream}"/>`);
        return solid(cloth, C.d_grey, { sw, lite: 2, dark: 3 }) + dots.join('');
    },
    Fostered: ({ w, neck, sw, big }) =>
        put(
            w * 0.44,
            neck + 2,
            big,
            line('M0-8V10', C.cream, 3, (sw * 0.6) / big) +
                solid('M-18 12L0 2L18 12V44Q18 50 12 50H-12Q-18 50-18 44Z', C.l_lime, {
                    sw: sw / big,
                    lite: 2,
                    dark: 3,
                }) +
                put(0, 30, 0.6, `<path d="${HEART}" fill="${ink}"/>`),
            -12,
        ),
    Friendly: around =>
        some(around, HEART, C.l_red, [
            [0.8, -0.86, 1.2, 14],
            [1.08, -0.46, 0.8, -8],
        ]),
    ExtraGood: around =>
        some(around, SPARK, C.l_yellow, [
            [-0.86, -0.8, 1.4],
            [0.92, -0.6, 1.1],
            [0.78, 0.62, 0.9],
        ]),
    Timid: around =>
        some(around, DROP, C.l_blue, [
            [0.82, -0.72, 1.1, 30],
            [-0.86, -0.66, 0.9, -30],
        ]),
    Barky: ({ w, sw }) => {
        const ray = angle =>
            `<g transform="translate(${f(w * 0.78)} -8) rotate(${angle})">${line('M36 0H58', C.l_orange, 9, sw)}</g>`;
        return [-34, 0, 34].map(ray).join('');
    },
    Fleas: ({ w, h, big }) => {
        const flea =
            `<path d="M-8 3l-5 8M0 5v9M8 3l5 8" stroke="${ink}" stroke-width="4" stroke-linecap="round"/>` +
            solid(FLEA, C.d_purple, { lite: 1, dark: 0, sw: 4 });
        const places = [
            [-0.5, -0.94],
            [0.62, -0.8],
            [0.96, -0.1],
            [-0.98, 0.1],
        ];
        return places.map(([x, y], i) => put(x * w, y * h, big, flea, i * 35 - 40)).join('');
    },
};
const ON_HEAD = ['Royal', 'Cool', 'Miniature', 'Zoomy', 'Sleepy'];

// the same shape in several places: [x and y as parts of the body, size, angle]
function some({ w, h, sw, big }, d, colour, places) {
    const shape = solid(d, colour, { sw: sw / big, lite: 2, dark: big > 1.15 ? 0 : 3 });
    return places.map(([x, y, size, turn = 0]) => put(x * w, y * h, size * big, shape, turn)).join('');
}

/// trait: as in icons.mjs, or none. sw: weight of the outline on the dog's own grid
export const worn = (trait, breed, sw = 6) => {
    if (!WORN[trait]) return '';
    const { body, eyes, nose, neck = 58, tilt = 0 } = breed;
    const big = Math.max(1, Math.min(1.5, sw / 7.6));
    const g = WORN[trait]({ w: body.w, h: body.h, eyes: { x: 36, y: -24, s: 11, ...eyes }, nose, neck, sw, big });
    return ON_HEAD.includes(trait) ? `<g transform="rotate(${tilt})">${g}</g>` : g;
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
