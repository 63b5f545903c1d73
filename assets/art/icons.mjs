// Small pictograms (traits, HUD) drawn in ink, ±18 units around (0,0); trait badges; tag shapes.
import { createRequire } from 'module';
import { C } from './palette.mjs';
import { solid, circ, ink, f, put } from './finish.mjs';
const lib = createRequire(import.meta.url)('@iconify-json/game-icons/icons.json').icons;
const L = `fill="none" stroke="${ink}" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"`,
    F = `fill="${ink}" stroke="${ink}" stroke-width="3" stroke-linejoin="round"`;
const star = (n, a, b) => {
    let d = '';
    for (let i = 0; i < n; i++) {
        const p = (i, r) => [f(r * Math.sin((i * Math.PI) / n)), f(-r * Math.cos((i * Math.PI) / n))].join(' ');
        d += `${i ? 'L' : 'M'}${p(2 * i - 0.42, a)}Q${p(2 * i, a * 1.09)} ${p(2 * i + 0.42, a)}Q${p(2 * i + 1, b)} ${p(2 * i + 2 - 0.42, a)}`;
    }
    return d + 'Z';
};
export const PAW = [
    [0, 7, 11, 9],
    [-14, -3, 5, 7],
    [-5.5, -12, 5, 7],
    [5.5, -12, 5, 7],
    [14, -3, 5, 7],
];
export const paw = (fill = ink) =>
    PAW.map(([x, y, a, b]) => `<ellipse cx="${x}" cy="${y}" rx="${a}" ry="${b}" fill="${fill}"/>`).join('');
export const TRAIT = {
    // colour, bad?, glyph
    Barky: [
        C.l_orange,
        0,
        `<path d="M-16-10L-7-9L-5-17L3-10L12-15L12-6L18 0L11 5L13 13L4 10L-3 15L-16 18L-11 9L-17 4L-12-2Z" ${F}/>`,
    ],
    Friendly: [
        C.d_red,
        0,
        `<path d="M0 15C-12 7-17 0-16-7C-14-15-4-15 0-7C4-15 14-15 16-7C17 0 12 7 0 15Z" fill="${C.cream}" stroke="${ink}" stroke-width="4"/>`,
    ],
    Digs: [
        C.l_brown,
        0,
        `<path d="M8-15L15-8M11-11L-1 1" ${L}/><path d="M-5-4L5 6L-3 15C-8 17-15 16-16 16C-16 15-17 8-15 3Z" ${F}/>`,
    ],
    Miniature: [C.l_red, 0, `<path d="M15-15L5-5M5-13V-5H13M-15 15L-5 5M-5 13V5H-13" ${L}/>`],
    Showdog: [
        C.l_pink,
        0,
        `<path d="M-9 2L-16 16L-8 15L-4 20L0 8L4 20L8 15L16 16L9 2Z" ${F}/><path d="${star(8, 14, 11)}" transform="translate(0 -5)" ${F}/><circle cy="-5" r="6.5" fill="${C.cream}"/>`,
    ],
    Pack: [C.d_grey, 0, paw(C.cream)],
    ExtraGood: [
        C.l_yellow,
        0,
        `<path d="M-3-16Q-1-3 12-1Q-1 1-3 14Q-5 1-18-1Q-5-3-3-16Z" ${F}/><path d="M12-17Q13-12 18-11Q13-10 12-5Q11-10 6-11Q11-12 12-17ZM11 7Q12 12 17 13Q12 14 11 19Q10 14 5 13Q10 12 11 7Z" fill="${ink}"/>`,
    ],
    Zoomy: [C.fluro, 0, `<path d="M5-18L-11 3H-2L-6 18L12-5H2Z" ${F}/>`],
    Crated: [
        C.d_blue,
        1,
        `<path d="M-14-13H14V13H-14ZM-5-12V12M5-12V12" fill="none" stroke="${C.cream}" stroke-width="5" stroke-linejoin="round"/>`,
    ],
    Timid: [
        C.d_green,
        1,
        `<path d="M-17 13C-17-16 17-16 17 13Z" fill="${C.cream}"/><circle cx="-6" cy="3" r="4" fill="${ink}"/><circle cx="6" cy="3" r="4" fill="${ink}"/><path d="M-13-3L-6-7M13-3L6-7" stroke="${ink}" stroke-width="3" stroke-linecap="round"/>`,
    ],
    Fleas: [
        C.d_purple,
        1,
        `<path d="M-9 6L-15 13M-1 8L-4 16M6 7L9 15M10-6L14-13M5-9L7-16" fill="none" stroke="${C.cream}" stroke-width="4" stroke-linecap="round"/><ellipse rx="14" ry="9" transform="rotate(-18)" fill="${C.cream}"/><circle cx="8" cy="-5" r="2.6" fill="${ink}"/>`,
    ],
    Royal: [C.d_yellow, 1, `<path d="M-15 11L-17-9L-7-1L0-14L7-1L17-9L15 11Z" ${F}/>`],
    Fostered: [
        C.l_lime,
        1,
        `<path d="M-17 0L0-15L17 0H12V14H-12V0Z" ${F}/><path d="M0 10C-7 5-8 0-4-1C-1-1 0 2 0 2C0 2 1-1 4-1C8 0 7 5 0 10Z" fill="${C.cream}"/>`,
    ],
    Sleepy: [C.l_blue, 1, `<path d="M-15-3H-1L-15 14H-1M4-15H15L4-3H15" ${L}/>`],
    Cool: [
        C.l_grey,
        1,
        `<path d="M-18-6H18L16 3C15 9 5 9 3 1L0-1L-3 1C-5 9-15 9-16 3Z" ${F}/><path d="M-11-2L-7 3M7-2L11 3" stroke="${C.white}" stroke-width="2.5" stroke-linecap="round"/>`,
    ],
    Stinky: [
        C.stinky,
        1,
        `<path d="M-11-15Q-5-9-11-3T-11 9T-9 16M0-15Q6-9 0-3T0 9T2 16M11-15Q17-9 11-3T11 9T13 16" ${L}/>`,
    ],
};
const DIAMOND =
    'M0-37Q6-37 10-32L32-10Q37-6 37 0Q37 6 32 10L10 32Q6 37 0 37Q-6 37-10 32L-32 10Q-37 6-37 0Q-37-6-32-10L-10-32Q-6-37 0-37Z';
// good traits are round, bad traits stand on a corner; 76 units across
export const trait = k => {
    const [c, bad, g] = TRAIT[k];
    return solid(bad ? DIAMOND : circ(0, 0, 31), c, { sw: 6, lite: 2.5, dark: 3 }) + put(0, 0, bad ? 0.88 : 0.98, g);
};

// the place of a trait that is not known yet
export const blankTrait = k => solid(TRAIT[k][1] ? DIAMOND : circ(0, 0, 31), C.l_grey, { sw: 6, lite: 2.5, dark: 3 });

// a pictogram of the package, centred, s units wide; the extra stroke rounds its corners off to match our line
export const glyph = (name, s, fill = ink) => {
    if (!lib[name]) throw Error('no icon ' + name);
    return put(
        0,
        0,
        s / 512,
        `<g transform="translate(-256 -256)" stroke="${fill}" stroke-width="12" stroke-linejoin="round">${lib[name].body.replaceAll('currentColor', fill)}</g>`,
    );
};
export const TAG = {
    // silhouette, colour, height of the hole
    common: [circ(0, 0, 74), C.common, -74],
    uncommon: [
        'M-40-48H40C40-82 88-80 84-44C100-34 96-8 82 0C96 8 100 34 84 44C88 80 40 82 40 48H-40C-40 82-88 80-84 44C-100 34-96 8-82 0C-96-8-100-34-84-44C-88-80-40-82-40-48Z',
        C.uncommon,
        -50,
    ],
    rare: ['M0 86C-26 68-86 30-86-20C-86-74-26-92 0-56C26-92 86-74 86-20C86 30 26 68 0 86Z', C.rare, -66],
    legendary: [star(9, 84, 66), C.legendary, -84],
};
// Bones and hearts hold a little less than discs; a heart is widest above its middle.
const SIGN = { uncommon: [88, 0], rare: [92, -8] };

// A tag hangs from its ring at (0,-96): that is the point it swings around.
export const tagShape = (rarity, locked) => {
    const [d, colour, hole] = TAG[rarity];
    const ring = (width, c) => `<circle cy="${hole - 9}" r="15" fill="none" stroke="${c}" stroke-width="${width}"/>`;
    const seal = `<circle r="60" fill="none" stroke="${C.white}" stroke-width="4" opacity=".8"/>`;
    return (
        ring(17, ink) +
        ring(6, C.l_grey) +
        solid(d, locked ? C.d_grey : colour, { sw: 8, lite: 4, dark: 7 }) +
        (rarity === 'legendary' ? seal : '')
    );
};
/// The pictogram on it, stamped into the metal.
export const tagSign = (icon, rarity) => {
    const [size, y] = SIGN[rarity] ?? [98, 0];
    return put(2.5, y + 3.5, 1, `<g opacity=".65">${glyph(icon, size, C.white)}</g>`) + put(0, y, 1, glyph(icon, size));
};
export const tag = (rarity, icon, { locked } = {}) => tagShape(rarity, locked) + (locked ? '' : tagSign(icon, rarity));
