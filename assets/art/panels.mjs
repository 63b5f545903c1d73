// What stands on the panels outside a run: sliders, switches, views of the gardens, the dogs of the credits, rays.
import { C } from './palette.mjs';
import { box, circ, f, outline, put, solid } from './finish.mjs';
import { LINE, YARD } from './layout.mjs';
import { dog } from './dogs.mjs';
import { paw, tag } from './icons.mjs';
import { BONE } from './items.mjs';
import { ball, bowl, garden, soil, turf } from './garden.mjs';
import { STAR } from './hud.mjs';
import { logo } from './logo.mjs';

// ---- options
export const TRACK = { h: 30, r: 15, sw: 7 };
export const track = (w, colour) => solid(box(0, 0, w, TRACK.h, TRACK.r), colour, { sw: TRACK.sw, lite: 0, dark: 0 });
export const knob = () => solid(circ(0, 0, 38), C.l_yellow, { sw: 8, lite: 3, dark: 5 }) + put(0, 1, 1.25, paw());
export const toggle = on =>
    solid(box(0, 0, 178, 84, 42), on ? C.l_green : C.l_grey, { sw: 8, lite: 0, dark: 5 }) +
    solid(circ(on ? 136 : 42, 42, 36), C.cream, { sw: 8, lite: 3, dark: 5 });

// A garden, small: as high as it is shown on a phone, and wide enough for the flat view of the desktop.
export const VIEW = { w: 444, h: 204 };
export const view = t => {
    const k = VIEW.h / 680;
    const scene = garden(823, t) + soil(839, t) + turf(833, t) + bowl(640, 827, t) + ball(1280, 827, t);
    return put(-27 * k, VIEW.h - 940 * k, k, scene);
};
/// Strips in the colours of all gardens stand for any of them.
export const anyView = themes => {
    const strip = VIEW.w / 7;
    const band = (x, y, colour) => `<path d="M${f(x)} ${y}H${f(x + strip + 1)}V${VIEW.h}H${f(x)}Z" fill="${colour}"/>`;
    return [...Array(7).keys()]
        .map(i => {
            const [t, x] = [themes[i % themes.length], i * strip];
            const bands = band(x, 0, t.sky) + band(x, 66, t.mountain) + band(x, 118, t.leaf) + band(x, 186, t.path);
            return bands + put(x + strip / 2, i % 2 ? 130 : 62, 1.5, paw(C.cream), i % 2 ? 12 : -12);
        })
        .join('');
};
/// Hangs from the collar to choose.
export const charm = () =>
    outline(circ(0, -38, 14), 15) +
    outline(circ(0, -38, 14), 5, C.l_grey) +
    put(0, 0, 0.46, solid(BONE, C.l_yellow, { sw: 16, lite: 6, dark: 10 }));

// ---- deck choice. The plate takes the colour of the deck, the rest lies over it.
const PANEL = { w: 140, h: 158, r: 48, t: 18 };
export const PANEL_SIZE = [PANEL.w, PANEL.h];
const panelFace = box(0, 0, PANEL.w, PANEL.h - PANEL.t, PANEL.r);
const panelWhole = box(0, 0, PANEL.w, PANEL.h, PANEL.r);
export const deckPanel = {
    plate: () => `<path d="${panelWhole}" fill="#8A8494"/><path d="${panelFace}" fill="${C.white}"/>`,
    lines: () => {
        const light = panelFace + box(8, 9, PANEL.w, PANEL.h - PANEL.t, PANEL.r);
        return (
            `<clipPath id="face"><path d="${panelFace}"/></clipPath><g clip-path="url(#face)"><path d="${light}" fill="${C.white}" fill-rule="evenodd"/></g>` +
            outline(panelFace, 9) +
            outline(panelWhole, 9)
        );
    },
};
/// Over the back of a card that is turned: its own edge ends with its picture, which leaves steps.
export const cardEdge = () => outline(box(5, 5, 382, 542, 44), 15);
export const won = () => put(0, 0, 0.5, solid(circ(0, 0, 44), C.l_yellow, { sw: 12 }) + put(0, 2, 1.1, STAR));
export const chosen = () => solid(box(0, 0, 196, 268, 34), C.l_yellow, { sw: 8, lite: 3, dark: 0 });

// ---- credits
const TAGS = [
    ['common', 'tennis-ball'],
    ['uncommon', 'dog-house'],
    ['rare', 'rocket'],
    ['legendary', 'jewel-crown'],
    ['rare', 'hanging-sign'],
    ['uncommon', 'megaphone'],
    ['common', 'magnet'],
];
export const heading = () =>
    logo(0, 0, 'Scrumble', 0.5) +
    TAGS.map(([rarity, icon], k) =>
        put((k - 3) * 118, 124, 0.5, tag(rarity, icon), [3, -3, 2, -2, 3, -3, 2][k]),
    ).join('');
/// All dogs of a pack side by side, as big as they are to each other in the yard. Its lower edge is the ground.
export const CAST = { w: 1290, h: 210 };
export const cast = breeds => {
    const size = 0.62;
    const wide = YARD.map((d, i) => ((d * breeds[i].body.w) / 100) * size);
    const gap = (CAST.w - wide.reduce((a, b) => a + b)) / 12;
    let at = 0;
    return wide
        .map((w, i) => {
            const px = YARD[i] * size;
            const x = at + w / 2;
            at += w + gap;
            const body = dog(breeds[i], i + 1, { px, line: LINE[i] * 0.75 });
            return put(x, -(px * breeds[i].body.h) / 200, px / 200, body);
        })
        .join('');
};

// ---- unlocks: one slice of the wheel, its tip in the origin
export const SLICES = 28;
export const RADIUS = 1500;
export const slice = () => {
    const half = Math.PI / SLICES;
    const [x, y] = [RADIUS * Math.cos(half), RADIUS * Math.sin(half)].map(f);
    return `<path d="M0 0L${x} ${-y}V${y}Z" fill="${C.white}"/>`;
};

// ---- a letter to us
const HEART = 'M0 22C-13 14-18 6-17-1C-15-10-4-10 0-2C4-10 15-10 17-1C18 6 13 14 0 22Z';
const envelope =
    solid(box(-56, -36, 112, 74, 10), C.white, {
        sw: 7,
        lite: 3,
        dark: 5,
        art: `<path d="M-56-36L0 12L56-36" fill="none" stroke="${C.black}" stroke-width="6" stroke-linejoin="round"/>`,
    }) + solid(HEART, C.l_red, { sw: 5, lite: 2, dark: 2 });
export const postDog = breed => put(0, 0, 0.92, dog(breed, 9, { px: 184, line: 5.5 })) + put(6, 44, 0.9, envelope, -7);
export const letterLines = () =>
    [0, 76, 152]
        .map(
            y =>
                `<path d="M3 ${y + 3}H825" stroke="${C.l_grey}" stroke-width="5" stroke-dasharray="2 13" stroke-linecap="round"/>`,
        )
        .join('');
