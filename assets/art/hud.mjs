// Everything of the interface that lies over the garden. Positions are given by the callers.
import { C, COAT } from './palette.mjs';
import { box, circ, f, ink, outline, plate, put, solid, text } from './finish.mjs';
import { tag, paw, PAW } from './icons.mjs';
import { cardBack } from './cards.mjs';
import { BONE } from './items.mjs';
import { P } from './garden.mjs';

// The goal is a bone that fills from the left. w: its length; its upper left corner is the origin.
const goalShape = w =>
    `M46 14H${w - 46}C${w - 50}-22 ${w + 2}-18 ${w - 4} 18C${w + 14} 28 ${w + 14} 64 ${w - 4} 74C${w + 2} 110 ${w - 50} 114 ${w - 46} 78H46C50 114-2 110 4 74C-14 64-14 28 4 18C-2-18 50-22 46 14Z`;
export const GOAL = 356;
const wave = (x, colour) => `<path d="M${x - 40}-30H${x}Q${x + 18} 10 ${x} 46T${x} 120H${x - 40}Z" fill="${colour}"/>`;
export const goal = {
    back: (w = GOAL) => `<path d="${goalShape(w)}" fill="${C.cream}"/>`,
    fill: (w = GOAL) => `<path d="${goalShape(w)}" fill="${C.l_yellow}"/>`,
    // the front of the filling, around x 0: an orange wave as high as the bone's shaft
    front: () =>
        `<clipPath id="shaft"><path d="M-40 14H40V78H-40Z"/></clipPath><g clip-path="url(#shaft)">${wave(0, C.l_orange)}${wave(-14, C.l_yellow)}</g>`,
    frame: (w = GOAL) =>
        `<path d="M20 26H${w - 30}" stroke="${C.white}" stroke-width="9" stroke-linecap="round" opacity=".75"/>${outline(goalShape(w), 8)}`,
};
export const smallBone = () => put(0, 0, 0.28, solid(BONE, C.white, { sw: 20, lite: 0, dark: 0 }), -24);
export const goalBone = (x, y, w, fill, label) => {
    const filled = `<clipPath id="goal"><path d="M-30-30H${w * fill - 14}V130H-30Z"/></clipPath><g clip-path="url(#goal)">${goal.fill(w)}</g>`;
    const front = `<g transform="translate(${w * fill} 0)">${goal.front()}</g>`;
    return put(
        x,
        y,
        1,
        goal.back(w) +
            filled +
            front +
            goal.frame(w) +
            put(w / 2 + 8, 46, 1, smallBone()) +
            text(w / 2 + 40, 65, label, 50, { a: 'start' }),
    );
};
export const handsPaw = (x, y, left) =>
    solid(circ(x, y, 64), C.cream, { sw: 8, lite: 3, dark: 5 }) +
    put(
        x,
        y + 4,
        2.7,
        PAW.map(
            ([a, b, r, q], i) =>
                `<ellipse cx="${a}" cy="${b}" rx="${r}" ry="${q}" fill="${i < left ? C.l_red : C.l_grey}" stroke="${ink}" stroke-width="2.2"/>`,
        ).join(''),
    );
export const coin = (x, y, s = 1, sign = text(0, 15, '$', 42)) =>
    put(x, y, s, solid(circ(0, 0, 30), C.l_yellow, { sw: 7, lite: 3, dark: 4 }) + sign);
export const money = (x, y, v, w = 214) =>
    plate(x, y, w, 88, C.cream, C.l_brown, { r: 40, t: 8 }) +
    coin(x + 46, y + 40, 0.95) +
    text(x + 84, y + 58, v, 50, { a: 'start' });
const GEAR = (() => {
    let d = '';
    for (let i = 0; i < 16; i++) {
        const a = (i * Math.PI) / 8,
            r = i % 2 ? 20 : 29,
            b = 0.13;
        d += `${i ? 'L' : 'M'}${f(r * Math.sin(a - b))} ${f(-r * Math.cos(a - b))}L${f(r * Math.sin(a + b))} ${f(-r * Math.cos(a + b))}`;
    }
    return d + 'Z';
})();
export const roundButton = (x, y, c, edge, icon) =>
    plate(x, y, 96, 100, c, edge, { r: 34 }) + put(x + 48, y + 45, 1, icon);
export const gear = `<path d="${GEAR}" fill="${ink}" stroke="${ink}" stroke-width="6" stroke-linejoin="round"/><circle r="9" fill="${C.cream}"/>`;
export const book = `<path d="M0-18Q-16-28-30-22V18Q-16 12 0 22Q16 12 30 18V-22Q16-28 0-18Z" fill="${C.cream}" stroke="${ink}" stroke-width="7" stroke-linejoin="round"/><path d="M0-18V20" stroke="${ink}" stroke-width="6"/>`;
// A collar runs down the left wall, x in its middle. c: its colour; o.art: drawn on the leather
export const strap = (x, y, h, c = C.d_red, art = '') =>
    solid(box(x - 30, y, 60, h, 22), c, { sw: 8, lite: 4, dark: 5, art }) +
    `<path d="M${x} ${y + 70}V${y + h - 26}" stroke="${C.cream}" stroke-width="5" stroke-dasharray="14 14" stroke-linecap="round" opacity=".7"/>`;
export const buckle = (x, y, c = C.d_red) =>
    solid(box(x - 46, y + 18, 92, 42, 15), C.l_grey, {
        sw: 8,
        art: `<rect x="${x - 25}" y="${y + 29}" width="50" height="20" rx="6" fill="${c}" stroke="${ink}" stroke-width="6"/>`,
    });
// the Dog Tags hang from it; first: distance to the first ring, step: from ring to ring
export const collar = (x, y, h, tags, { first = 78, step = 114, c } = {}) =>
    strap(x, y, h, c) +
    buckle(x, y, c) +
    tags
        .map(([rarity, icon, turn = 0], k) =>
            put(x, y + first + k * step, 0.6, `<g transform="translate(0 94)">${tag(rarity, icon)}</g>`, turn),
        )
        .join('');

// The draw pile lives in a kennel, around its origin; back to front. The lit parts show while a card is over a place
// where it can be dropped.
const DOOR = 'M-62 176V40Q-62-14 0-14Q62-14 62 40V176Z';
const ROOF =
    'M-112-22L-8-114Q0-120 8-114L112-22Q120-10 106-2L96 4Q88 6 82 0L0-70L-82 0Q-88 6-96 4L-106-2Q-120-10-112-22Z';
const lamp = c => solid(circ(0, -104, 21), c, { sw: 7, lite: 3, dark: 4 });
export const KENNEL_PARTS = {
    house: () =>
        solid(box(-88, -30, 176, 206, 14), C.l_brown, {
            sw: 8,
            lite: 4,
            dark: 7,
            art: `<path d="M-90 40H90M-90 100H90" stroke="${COAT.cocoa[0]}" stroke-width="5" opacity=".6"/>`,
        }) + P(DOOR, COAT.soot[1], ink, 8),
    door_lit: () => P(DOOR, C.d_yellow, ink, 8),
    empty: () => put(0, 92, 1.5, `<g opacity=".5">${paw(C.cream)}</g>`),
    roof: () => solid(ROOF, C.l_red, { sw: 8, lite: 4, dark: 6 }) + lamp(C.d_grey),
    lamp_lit: () =>
        `<path d="M0-146V-172M-42-134L-58-154M42-134L58-154" stroke="${C.l_yellow}" stroke-width="10" stroke-linecap="round"/>` +
        lamp(C.l_yellow),
};
export const kennel = (x, y, n, { lit = false, back = C.l_red } = {}) => {
    const k = KENNEL_PARTS;
    const cards = [0, 1, 2].map(i => put(-52 - i * 3, 16 - i * 7, 0.27, cardBack(back))).join('');
    return (
        put(
            x,
            y,
            1,
            k.house() + (lit ? k.door_lit() : '') + (n ? cards : k.empty()) + k.roof() + (lit ? k.lamp_lit() : ''),
        ) +
        plate(x - 44, y + 146, 88, 60, C.cream, C.l_brown, { r: 22, t: 7, sw: 6 }) +
        text(x, y + 186, n || '0', 38)
    );
};
// rises from behind the right wall while the yard is too full
export const flag = (x, y, left) =>
    `<path d="M${x} ${y}V${y + 190}" stroke="${ink}" stroke-width="20" stroke-linecap="round"/><path d="M${x} ${y}V${y + 190}" stroke="${C.l_grey}" stroke-width="7" stroke-linecap="round"/>` +
    solid(
        `M${x + 8} ${y + 4}Q${x + 60} ${y - 12} ${x + 104} ${y + 6}T${x + 176} ${y + 4}L${x + 158} ${y + 50}L${x + 176} ${y + 96}Q${x + 130} ${y + 108} ${x + 92} ${y + 94}T${x + 8} ${y + 96}Z`,
        C.d_red,
        { sw: 8, lite: 4, dark: 6 },
    ) +
    (left ? text(x + 82, y + 68, left, 52, { fill: C.cream }) : '');
// nine short rays around a merge; from, to: how far they are from its middle
export const rays = (from = 78, to = 100, width = 10) => {
    const ray = i => {
        const [x, y] = [Math.sin(i * 0.698 + 0.2), -Math.cos(i * 0.698 + 0.2)];
        const end = to + (i % 2) * 16;
        return `M${f(from * x)} ${f(from * y)}L${f(end * x)} ${f(end * y)}`;
    };
    return `<path d="${[...Array(9).keys()].map(ray).join('')}" stroke="${C.white}" stroke-width="${width}" stroke-linecap="round"/>`;
};
export const pop = (x, y, label) => put(x, y, 1, rays()) + text(x, y + 22, label, 66, { fill: C.l_yellow, edge: 16 });
export const PRICE = [
    C.white,
    C.l_grey,
    C.l_green,
    C.l_lime,
    C.l_yellow,
    C.l_orange,
    C.l_red,
    C.l_pink,
    C.challenge_l_purple,
    C.l_blue,
    C.uncommon,
    C.legendary,
    C.d_grey,
];
const priceColour = v => PRICE[[1, 2, 5, 10, 20, 50, 100, 200, 300, 400, 500].findLastIndex(a => v >= a) + 1];
export const price = (x, y, v, off, dear) =>
    plate(x - 58, y - 32, 116, 64, dear ? C.d_grey : priceColour(v), C.l_brown, { r: 20, t: 8, sw: 7 }) +
    text(x, y + 12, v ? '$' + v : 'Free', v ? 40 : 34, { fill: dear ? C.cream : ink }) +
    (off
        ? put(
              x + 58,
              y - 30,
              1,
              solid(circ(0, 0, 26), C.d_red, { sw: 6, lite: 2, dark: 3 }) + text(0, 9, off, 24, { fill: C.white }),
          )
        : '');
export const awning = (x, y, w, n) => {
    let s = '';
    const k = w / n;
    for (let i = 0; i < n; i++) {
        const a = x + i * k;
        s += solid(
            `M${a} ${y}H${a + k}V${y + 96}Q${a + k} ${y + 140} ${a + k / 2} ${y + 140}Q${a} ${y + 140} ${a} ${y + 96}Z`,
            i % 2 ? C.cream : C.l_red,
            { sw: 8, lite: 0, dark: 0 },
        );
    }
    return s + `<path d="M${x} ${y + 34}H${x + w}" stroke="${ink}" stroke-width="0"/>`;
};
export const button = (x, y, w, h, label, c, edge, size = 56) =>
    plate(x, y, w, h, c, edge, { r: 38, t: 16, sw: 9 }) + text(x + w / 2, y + (h - 16) / 2 + size * 0.34, label, size);
export const SPIN = `<path d="M20-10A22 22 0 1 0 21 8" fill="none" stroke="${ink}" stroke-width="9" stroke-linecap="round"/><path d="M27-26V-4H6Z" fill="${ink}" stroke="${ink}" stroke-width="5" stroke-linejoin="round"/>`;
export const sign = (x, y, w, label, c = C.l_yellow) =>
    plate(x - w / 2, y - 8, w, 120, c, C.d_yellow, { r: 32, t: 12, sw: 9 }) + text(x, y + 70, label, 76);
export const CROSS = `<path d="M-17-17L17 17M17-17L-17 17" stroke="${ink}" stroke-width="11" stroke-linecap="round"/>`;
export const lines = (x, y, rows, size, o = {}) =>
    rows.map((r, i) => text(x, y + i * size * 1.3, r, size, { body: 1, ...o })).join('');
// tooltip rows: [title, lines, art]; the box hangs beside what it explains
export const tooltip = (x, y, w, rows) => {
    let s = '',
        top = y;
    for (const [title, body, art] of rows) {
        const h = 86 + body.length * 39;
        s +=
            solid(box(x, top, w, h, 24), C.black, {
                sw: 8,
                lite: 0,
                dark: 0,
                rim: C.black,
                art: `<path d="${box(x + 9, top + 9, w - 18, h - 18, 16)}" fill="none" stroke="${C.cream}" stroke-width="4"/>`,
            }) +
            (art ? put(x + 50, top + 46, 0.74, art) : '') +
            text(x + (art ? 88 : 30), top + 57, title, 38, { a: 'start', fill: C.l_yellow }) +
            lines(x + 30, top + 98, body, 30, { a: 'start', fill: C.cream });
        top += h + 10;
    }
    return s;
};
export const arrow = m =>
    `<path d="M${-9 * m}-19L${11 * m} 0L${-9 * m} 19" fill="none" stroke="${ink}" stroke-width="12" stroke-linecap="round" stroke-linejoin="round"/>`;
export const lock =
    `<path d="M-14-4V-16C-14-36 14-36 14-16V-4" fill="none" stroke="${ink}" stroke-width="17" stroke-linecap="round"/><path d="M-14-4V-16C-14-36 14-36 14-16V-4" fill="none" stroke="${C.l_grey}" stroke-width="6" stroke-linecap="round"/>` +
    solid(box(-25, -10, 50, 40, 10), C.l_yellow, { sw: 6, lite: 2, dark: 4 }) +
    `<path d="M0 6V15" stroke="${ink}" stroke-width="7" stroke-linecap="round"/>`;
export const STAR = `<path d="M0-26L8-9L27-7L13 6L17 25L0 15L-17 25L-13 6L-27-7L-8-9Z" fill="${ink}" stroke="${ink}" stroke-width="5" stroke-linejoin="round"/>`;
// Shops can be looked through while it is held.
export const EYE =
    `<path d="M-33 0Q0-40 33 0Q0 40-33 0Z" fill="${C.white}" stroke="${ink}" stroke-width="8" stroke-linejoin="round"/>` +
    `<circle r="11" fill="${ink}"/><circle cx="-4" cy="-4" r="4" fill="${C.white}"/>`;
