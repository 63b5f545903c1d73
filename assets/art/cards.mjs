// Cards are 392 x 552 units, drawn from the upper left. The left 104 units stay visible when cards overlap.
// The game lays a card together from layers; the functions ending in "Card" show how the whole looks.
import { C, RANK, LABEL } from './palette.mjs';
import { box, circ, ink, outline, put, solid, text } from './finish.mjs';
import { dog } from './dogs.mjs';
import { trait, paw } from './icons.mjs';
import { ITEM, TRAINER } from './items.mjs';
import { EVENT } from './events.mjs';

export const W = 392;
export const H = 552;
const OUTER = box(5, 5, W - 10, H - 10, 44);
const INNER = box(26, 26, W - 52, H - 52, 28);

// ---- dogs: cream frame, borders, face, corner
export const frameFill = () => solid(OUTER, C.cream, { sw: 10, lite: 4, dark: 8, line: false });
export const outerBorder = () => outline(OUTER, 10);
export const innerBorder = () => outline(INNER, 7);

const HILL = `<path d="M0 430Q130 372 260 404T420 392V560H0Z" fill="${ink}" opacity=".13"/>`;
export const dogFace = (breed, size) => {
    const wide = breed.body.w > 115;
    const s = 0.8 + size * 0.018;
    const k = Math.min(s * 1.26, 1.24) * (wide ? 0.8 : 1);
    // Hanging ears reach furthest. The whole dog stays inside the border, and its paws on one line.
    const hanging = (breed.front || []).some(ear => ['drop', 'silk'].includes(ear.t));
    const reach = Math.max(breed.body.w, hanging ? 118 : 0) * k;
    const x = Math.min(wide ? 234 : 228, 356 - reach);
    const backdrop = `<circle cx="226" cy="262" r="156" fill="${C.white}" opacity=".42"/>${HILL}`;
    const sitting = put(x, 452 - breed.body.h * k, k, dog(breed, size, { px: 240 * s, line: 8 }));
    return solid(INNER, RANK[size - 1], { sw: 7, lite: 0, dark: 0, line: false, art: backdrop + sitting });
};

const dogless = (colour, art) => solid(INNER, colour, { sw: 7, lite: 0, dark: 0, line: false, art });

// ---- corners: a plate with a size or a count, a disc with the kind of card
export const badge = (label, colour = C.white) =>
    solid(box(12, 12, 88, 100, 26), colour, { sw: 9, lite: 4, dark: 5 }) +
    text(56, label.length > 1 ? 82 : 85, label, label.length > 1 ? 56 : 66);
const disc = (colour, art) => solid(circ(56, 62, 40), colour, { sw: 9, lite: 3, dark: 5 }) + art;
const WATER = `<path d="M0-24Q22 4 17 14Q10 26 0 26Q-10 26-17 14Q-22 4 0-24Z" fill="${C.d_blue}"/>`;
export const CORNER = {
    trainer: () => disc(C.cream, put(56, 64, 1.35, paw())),
    discipline: () => disc(C.d_red, text(56, 84, '!', 62, { fill: C.cream })),
    groom: () => disc(C.white, put(56, 62, 1, WATER)),
    challenge: () => badge('', C.challenge_l_purple),
};

// ---- all other cards: one strong colour, a dashed seam, a disc for the picture
const FOAM = `<path d="M-10-10H402V50C390 84 350 84 340 58C330 92 282 94 270 62C256 88 214 88 204 58C192 96 140 96 130 62C118 86 78 86 68 56C52 84 8 80-10 50Z" fill="${C.white}"/>`;
const plain = (fill, seam, halo, under = '', inset = 30) =>
    solid(OUTER, fill, {
        sw: 10,
        lite: 4,
        dark: 8,
        art: `${under}<path d="${box(inset, inset, W - 2 * inset, H - 2 * inset, 26)}" fill="none" stroke="${seam}" stroke-width="7" stroke-dasharray="20 16" stroke-linecap="round"/>`,
    }) +
    `<circle cx="${W / 2}" cy="276" r="140" fill="${halo}" opacity=".55"/>` +
    `<circle cx="${W / 2}" cy="276" r="118" fill="${C.cream}" opacity=".9"/>`;
export const centred = art => put(W / 2, 276, 1.2, art);

export const itemBlank = item => plain(TRAINER[item][0], C.cream, TRAINER[item][1]);
export const challengeFace = art => plain(C.challenge_d_purple, C.challenge_l_purple, C.d_purple) + centred(art);
export const disciplineFace = art =>
    plain(C.black, C.d_red, C.d_red, '', 34) + // clear of the inner border, which is as dark as the card
    centred(art);
export const groomFace = art => plain(C.l_blue, C.cream, C.white, FOAM) + centred(art);

// ---- backs
export const cardBack = (colour = C.l_red, frame = C.cream, emblem = put(0, 4, 2.6, paw(colour))) => {
    let paws = '';
    for (let y = 0; y < 7; y++)
        for (let x = 0; x < 5; x++) paws += put(46 + x * 76 + (y % 2) * 38, 56 + y * 76, 0.95, paw(frame), -18);
    return (
        solid(OUTER, frame, { sw: 10, lite: 4, dark: 8 }) +
        solid(INNER, colour, { sw: 7, lite: 0, dark: 6, art: `<g opacity=".35">${paws}</g>` }) +
        solid(circ(W / 2, H / 2, 74), frame, { sw: 8 }) +
        put(W / 2, H / 2, 1, emblem)
    );
};

// ---- whole cards
const traitRow = traits => traits.map((t, i) => put(56, 166 + i * 88, 1.12, trait(t))).join('');
export const dogCard = (breed, size, traits = []) =>
    frameFill() + outerBorder() + dogFace(breed, size) + innerBorder() + badge(LABEL[size - 1]) + traitRow(traits);
export const itemCard = item => itemBlank(item) + centred(ITEM[item]()) + CORNER.trainer();
// left: the cards still to be played
export const challengeCard = (event, left) => challengeFace(EVENT[event]()) + badge(String(left), C.challenge_l_purple);
export const disciplineCard = event => disciplineFace(EVENT[event]()) + CORNER.discipline();
export const groomCard = (event, traits = []) => groomFace(EVENT[event]()) + CORNER.groom() + traitRow(traits);

/// What stands for a card that is not there.
export const noCard = () => dogless(C.l_grey, put(W / 2, H / 2, 3.4, `<g opacity=".6">${paw(C.white)}</g>`));
