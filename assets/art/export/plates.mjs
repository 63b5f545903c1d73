// Buttons, panels and boxes that stretch in the middle, and the signs that stand on them.
import { C } from '../palette.mjs';
import { box, outline, plate, solid } from '../finish.mjs';
import { arrow, book, CROSS, EYE, gear, lock, smallBone, SPIN, STAR } from '../hud.mjs';
import { paw } from '../icons.mjs';
import { around, picture, scaled } from '../picture.mjs';

const LABELS = { labels: ['preloadAsset'] };

// face and the darker side below it
const COLOURS = {
    green: [C.l_green, C.d_green],
    yellow: [C.l_yellow, C.d_yellow],
    blue: [C.l_blue, C.d_blue],
    pink: [C.l_pink, '#E0568A'],
    red: [C.l_red, C.d_red],
    orange: [C.l_orange, C.d_red],
    cream: [C.cream, C.l_brown],
    grey: [C.l_grey, C.d_grey],
    purple: [C.challenge_l_purple, C.d_purple],
};

// r: corner, t: how far the side shows, sw: outline. A pressed face has moved down by most of t.
const sliced = (name, [face, side], { r, t, sw, pressed = 0 }) => {
    const size = 2 * r + 24;
    const rim = sw / 2;
    const light = 8; // at the upper left it reaches a little further in than the corner
    return picture(
        `plates/${name}`,
        [-rim, -rim, size + sw, size + t + sw],
        plate(0, pressed, size, size + t - pressed, face, side, { r, t: t - pressed, sw }),
        { ...LABELS, border: [rim + r + light, rim + r + t - pressed, rim + r, rim + r + light + pressed] },
    );
};
const BUTTON = { r: 38, t: 16, sw: 9 };
const ROUND = { r: 34, t: 12, sw: 7 };
const buttons = Object.entries(COLOURS).flatMap(([name, colours]) => [
    sliced(`button_${name}`, colours, BUTTON),
    sliced(`button_${name}_pressed`, colours, { ...BUTTON, pressed: 10 }),
    sliced(`round_${name}`, colours, ROUND),
    sliced(`round_${name}_pressed`, colours, { ...ROUND, pressed: 8 }),
]);
const PANEL = { r: 44, t: 18, sw: 9 };
const panels = [
    sliced('panel_cream', COLOURS.cream, PANEL),
    sliced('panel_blue', [C.l_blue, C.l_brown], PANEL),
    sliced('sign_yellow', COLOURS.yellow, { r: 32, t: 12, sw: 9 }),
    sliced('sign_red', [C.l_red, C.d_yellow], { r: 32, t: 12, sw: 9 }),
    sliced('count', COLOURS.cream, { r: 22, t: 7, sw: 6 }),
    sliced('price', [C.white, C.l_brown], { r: 20, t: 8, sw: 7 }),
];

// The pill behind the money is as high as its corners: it stretches sideways only.
const money = picture(
    'plates/money',
    [-3.5, -3.5, 107, 95],
    plate(0, 0, 100, 88, C.cream, C.l_brown, { r: 40, t: 8 }),
    {
        ...LABELS,
        border: [52, 47, 44, 47],
    },
);

// Of lists that are longer than their panel.
const scroll = (name, w, r, svg) =>
    picture(`plates/scroll_${name}`, [-4, -4, w + 8, 68], svg, { ...LABELS, border: [4 + r, 30, 4 + r - 1, 30] });
const scrollbar = [
    scroll('track', 22, 11, solid(box(0, 0, 22, 60, 11), '#F6D7A6', { sw: 6, lite: 0, dark: 0 })),
    scroll('knob', 34, 17, solid(box(0, 0, 34, 60, 17), C.l_orange, { sw: 7, lite: 3, dark: 4 })),
];

// White, to be coloured by the game. Their corners keep their radius.
const BOXES = [16, 28];
const shapes = [
    ...BOXES.map(r => {
        const size = 2 * r + 8;
        const svg = `<path d="${box(0, 0, size, size, r)}" fill="${C.white}"/>`;
        return picture(`shapes/box_${r}`, [0, 0, size, size], svg, { ...LABELS, border: [r, r, r, r] });
    }),
    ...BOXES.map(r => {
        const size = 2 * r + 16;
        const svg = outline(box(4, 4, size - 8, size - 8, r), 8, C.white);
        return picture(`shapes/frame_${r}`, [0, 0, size, size], svg, { ...LABELS, border: Array(4).fill(r + 6) });
    }),
    picture('shapes/plain', [0, 0, 8, 8], `<path d="M0 0H8V8H0Z" fill="${C.white}"/>`, { ...LABELS, density: 1, seamless: true }),
    picture('shapes/disc', around(128), `<circle r="62" fill="${C.white}"/>`, LABELS),
];

const ICONS = {
    eye: EYE,
    glossary: book,
    settings: gear,
    star: STAR,
    close: CROSS,
    left: arrow(-1),
    right: arrow(1),
    again: SPIN,
    lock,
    paw: scaled(1.35, paw()),
    bone: smallBone(),
};
const icons = Object.entries(ICONS).map(([name, svg]) =>
    picture(`icons/${name}`, around(80), svg, { ...LABELS, density: 2 }),
);

export default [...buttons, ...panels, money, ...scrollbar, ...shapes, ...icons];
