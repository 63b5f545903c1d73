// What stands in the popups of a run besides cards and plates, at its place on the canvas.
import { C } from './palette.mjs';
import { box, circ, ink, put, solid } from './finish.mjs';
import { POPUP } from './layout.mjs';

const { x, y, w } = POPUP;
const mid = x + w / 2;
/// A flat field on a panel; art lies in it.
export const inset = (x, y, w, h, colour, art) =>
    solid(box(x, y, w, h, 28), colour, { sw: 0.01, lite: 0, dark: 0, art });
export const SAND = '#F6D7A6';

// ---- dog wash: tiles and pipe behind the cards, tub and foam before them
export const drop = (x, y) =>
    `<path d="M${x} ${y}q12 20 9 29q-9 15-18 0q-3-9 9-29Z" fill="${C.white}" stroke="${C.l_blue}" stroke-width="5"/>`;
const shower = i => {
    const cx = mid - 292 + i * 292;
    const head = `M${cx - 60} ${y + 178}Q${cx - 56} ${y + 132} ${cx} ${y + 132}T${cx + 60} ${y + 178}Q${cx} ${y + 190} ${cx - 60} ${y + 178}Z`;
    const water = [-44, -16, 14, 42].map((d, k) => drop(cx + d, y + 198 + ((k * 13 + i * 7) % 16))).join('');
    return solid(head, C.l_grey, { sw: 8 }) + water;
};
const tiles = () => {
    let joints = '';
    for (let i = 0; i < 6; i++) joints += `M${x} ${y + 170 + i * 84}H${x + w}`;
    for (let i = 0; i < 12; i++) joints += `M${x + 74 + i * 84} ${y}V${y + 700}`;
    return inset(x + 32, y + 84, w - 64, 560, '#BDE7E2', `<path d="${joints}" stroke="${C.white}" stroke-width="7"/>`);
};
const pipe = () => {
    const d = `M${x + 60} ${y + 60}V${y + 104}Q${x + 60} ${y + 122} ${x + 84} ${y + 122}H${x + w - 84}Q${x + w - 60} ${y + 122} ${x + w - 60} ${y + 104}V${y + 60}`;
    return `<path d="${d}" fill="none" stroke="${ink}" stroke-width="26"/><path d="${d}" fill="none" stroke="${C.l_grey}" stroke-width="11"/>`;
};
const tub = () => {
    const edge = y + 556;
    let foam = `M${x + 40} ${edge + 30}`;
    for (let i = 0, at = x + 40; i < 13; i++, at += 75)
        foam += `C${at - 8} ${edge - 44 + ((i * 37) % 24)} ${at + 78} ${edge - 48 + ((i * 23) % 26)} ${at + 75} ${edge + (i < 12 ? 6 : 30)}`;
    for (let i = 0, at = x + 1015; i < 13; i++, at -= 75)
        foam += `Q${at - 36} ${edge + 92 - ((i * 11) % 18)} ${at - 75} ${edge + 30 + (i < 12 ? 10 : 0)}`;
    const sides = `M${x + 40} ${edge + 20}H${x + w - 40}L${x + w - 76} ${y + 712}Q${x + w - 82} ${y + 738} ${x + w - 112} ${y + 738}H${x + 112}Q${x + 82} ${y + 738} ${x + 76} ${y + 712}Z`;
    return (
        solid(sides, C.l_pink, { sw: 9, lite: 0, dark: 10 }) + solid(foam + 'Z', C.white, { sw: 8, lite: 0, dark: 8 })
    );
};
export const WASH = { tiles, pipe, showers: () => [0, 1, 2].map(shower).join(''), tub };

// ---- school bell of the disciplines, around its middle
export const bell = () =>
    solid(circ(0, 78, 17), C.d_grey, { sw: 8 }) +
    solid('M-74 66C-52 40-62-44 0-48C62-44 52 40 74 66Q0 92-74 66Z', C.l_yellow, {
        sw: 8,
        art: `<path d="M-90 40Q0 66 90 40V58Q0 84-90 58Z" fill="${C.d_yellow}"/>`,
    }) +
    solid(circ(0, -58, 14), C.d_yellow, { sw: 8 });

// ---- reward: bunting from the upper corners of the paper to its sign, and the board that the tag hangs on
const FLAGS = [C.l_red, C.l_yellow, C.l_green, C.l_blue, C.l_pink];
/// From (0, 0) to the right, or with -1 to the left.
export const bunting = side => {
    const long = 270 * side;
    const flag = i => {
        const p = (i + 0.5) / 4;
        const cloth = solid('M-30 0H30L0 60Z', FLAGS[(i + (side < 0 ? 2 : 0)) % 5], { sw: 7, lite: 3, dark: 4 });
        return put(long * p, 112 * p * (1 - p), 1, cloth, side * (1 - 2 * p) * 20);
    };
    return (
        `<path d="M0 0Q${long / 2} 56 ${long} 0" fill="none" stroke="${ink}" stroke-width="8" stroke-linecap="round"/>` +
        [0, 1, 2, 3].map(flag).join('')
    );
};
export const pegboard = theme => {
    const pegs = [...Array(54)].map(
        (_, i) =>
            `<circle cx="${28 + (i % 6) * 42}" cy="${26 + Math.floor(i / 6) * 40}" r="6" fill="${theme.bucketStroke}"/>`,
    );
    return solid(box(3, 3, 261, 369, 30), theme.bucket, { sw: 7, lite: 3, dark: 6, art: pegs.join('') });
};

// ---- pet shop: the basket at the place of the hand
export const basket = () => {
    const handle = (width, colour) =>
        `<path d="M-70-44C-70-120 70-120 70-44" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round"/>`;
    const weave = `<path d="M-60-40L-46 90M-20-40L-14 90M20-40L14 90M60-40L46 90M-110 0H110M-110 42H110" stroke="${C.d_yellow}" stroke-width="7"/>`;
    return (
        solid('M-100-40H100L82 74Q80 84 70 84H-70Q-80 84-82 74Z', C.l_orange, { sw: 8, art: weave }) +
        handle(24, ink) +
        handle(9, C.l_orange)
    );
};
