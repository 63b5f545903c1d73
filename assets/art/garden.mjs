// The garden behind and around the yard: flat shapes with a stroke of their own colour, in the colours of a theme.
import fs from 'node:fs';
import { C, COAT } from './palette.mjs';
import { solid, box, put } from './finish.mjs';
import { paw } from './icons.mjs';
import { BONE } from './items.mjs';

const gardens = JSON.parse(fs.readFileSync(new URL('../data/environments.json', import.meta.url), 'utf8'));
const coloursOf = name => gardens.find(({ address }) => address === `Environments/${name}`).members;
export const [SUNNY, DUSK, NIGHT, SNOW] = ['Sunny', 'Dusk', 'Night', 'Snow'].map(coloursOf);

// everything reaches over both edges, for screens wider than the layout
export const FROM = -340,
    TO = 2260;
const WIDE = TO - FROM;
// where the small things stand: x, y (trees from the grass up, what lies in the earth from its edge down), size, angle
export const CLOUDS = [
    [640, 330, 1],
    [1250, 250, 0.8],
    [330, 440, 0.7],
    [1620, 300, 0.9],
    [-160, 260, 1],
    [2110, 420, 0.8],
];
export const TREES = [
    [180, -30, 1.22],
    [1590, -60, 1.15],
    [-180, -40, 1.2],
    [2070, -20, 1.45],
];
export const PEBBLES = [
    [-210, 120, 16],
    [60, 190, 18],
    [250, 84, 12],
    [330, 200, 9],
    [470, 96, 16],
    [580, 178, 11],
    [1470, 180, 15],
    [1560, 90, 10],
    [1640, 216, 18],
    [1850, 96, 13],
    [1900, 190, 9],
    [2110, 130, 17],
    [700, 330, 14],
    [1300, 380, 18],
];
export const BONES = [
    [150, 130, 0.5, -20],
    [430, 176, 0.34, 24],
    [1740, 150, 0.5, 14],
    [-160, 200, 0.4, 30],
    [2060, 190, 0.4, -24],
];
export const P = (d, fill, stroke, w = 7) =>
    `<path d="${d}" fill="${fill}" stroke="${stroke}" stroke-width="${w}" stroke-linejoin="round" stroke-linecap="round"/>`;
export const cloud = (x, y, s, t) =>
    put(
        x,
        y,
        s,
        P(
            'M-110 30C-150 30-150-20-104-22C-100-66-38-76-18-46C8-84 74-68 72-24C116-28 124 30 80 30Z',
            t.cloud,
            t.cloudStroke,
        ),
    );
export const tree = (x, y, s, t) =>
    put(
        x,
        y,
        s,
        P('M-18 0L-12-200H12L20 0Z', t.trunk, t.trunkStroke) +
            P(
                'M-20-150C-110-130-150-210-100-262C-130-340-40-392 10-350C70-390 150-330 118-262C160-200 100-136 24-156Z',
                t.leaf,
                t.leafStroke,
            ) +
            `<path d="M-60-290Q-40-320-8-318M50-230Q80-236 90-262M-66-212Q-52-196-30-196" fill="none" stroke="${t.leafStroke}" stroke-width="7" stroke-linecap="round" opacity=".6"/>`,
    );
// a row of bushes or hills along y
export const hedge = (y, t, x0 = FROM, x1 = TO) => {
    let d = `M${x0} ${y + 80}`;
    for (let i = 0, x = x0; x < x1; i++, x += 124) d += `Q${x + 62} ${y - 44 - ((i * 37) % 30)} ${x + 124} ${y + 4}`;
    return P(d + `V${y + 260}H${x0}Z`, t.leaf, t.leafStroke);
};
export const hills = (y, t) =>
    P(
        `M${FROM} ${y + 40}Q-60 ${y - 170} 330 ${y}Q640 ${y - 250} 1080 ${y - 10}Q1340 ${y - 150} 1600 ${y + 10}Q1900 ${y - 210} ${TO} ${y}V${y + 600}H${FROM}Z`,
        t.mountain,
        t.mountainStroke,
    );
export const fence = (y, h, t, x0 = FROM, x1 = TO) => {
    let s = '';
    for (let x = x0; x < x1; x += 92)
        s += `<path d="M${x} ${y + h}V${y + 30}L${x + 32} ${y}L${x + 64} ${y + 30}V${y + h}"/>`;
    return `<g fill="${t.cloud}" fill-opacity=".45" stroke="${t.fenceStroke}" stroke-width="7" stroke-linejoin="round">${s}<path fill="none" d="M${x0} ${y + 90}H${x1}M${x0} ${y + h - 60}H${x1}"/></g>`;
};
const bone = (x, y, s, r, t) => put(x, y, s, P(BONE, '#D9A98C', t.pathStroke, 9), r);
export const soil = (y, t) =>
    `<rect x="${FROM}" y="${y}" width="${WIDE}" height="700" fill="${t.path}"/>` +
    `<path d="M${FROM} ${y + 130}Q60 ${y + 80} 460 ${y + 140}T1200 ${y + 110}T1800 ${y + 130}T${TO} ${y + 110}V${y + 700}H${FROM}Z" fill="${t.pathStroke}" opacity=".28"/>` +
    PEBBLES.map(
        ([x, d, r]) =>
            `<ellipse cx="${x}" cy="${y + d}" rx="${r * 1.4}" ry="${r}" fill="${t.pathStroke}" opacity=".7"/>`,
    ).join('') +
    BONES.map(([x, d, s, r]) => bone(x, y + d, s, r, t)).join('');
export const turf = (y, t, x0 = FROM, x1 = TO) => {
    let d = `M${x0} ${y}`;
    for (let x = x0, i = 0; x < x1; x += 36, i++)
        d += `V${y + 14 + ((i * 7) % 16)}Q${x + 18} ${y + 38 + ((i * 5) % 16)} ${x + 36} ${y + 18 + (((i + 1) * 7) % 16)}`;
    return P(d + `V${y - 10}H${x0}Z`, t.leaf, t.leafStroke);
};
// the walls of the yard
export const planks = (x, y, w, h, t) => {
    let s = solid(box(x, y, w, h, 18), t.bucket, { sw: 8, lite: 4, dark: 6, rim: '#8FD0C2' });
    for (let k = y + 130; k < y + h - 40; k += 130)
        s += `<path d="M${x + 4} ${k}H${x + w - 4}" stroke="${t.bucketStroke}" stroke-width="6"/>`;
    return s;
};
export const bowl = (x, y, t) =>
    P(`M${x - 44} ${y - 46}H${x + 44}L${x + 62} ${y}H${x - 62}Z`, t.bowl, t.bowlStroke, 8) +
    `<ellipse cx="${x}" cy="${y - 48}" rx="44" ry="12" fill="${COAT.cocoa[0]}" stroke="${t.bowlStroke}" stroke-width="8"/>` +
    put(x, y - 20, 0.95, paw(C.cream));
export const ball = (x, y, t) =>
    `<circle cx="${x}" cy="${y - 30}" r="30" fill="${t.ball}" stroke="${t.ballStroke}" stroke-width="7"/><path d="M${x - 22} ${y - 50}Q${x} ${y - 32} ${x - 18} ${y - 8}M${x + 22} ${y - 50}Q${x} ${y - 30} ${x + 20} ${y - 10}" fill="none" stroke="${C.white}" stroke-width="6" stroke-linecap="round"/>`;
// sky, hills, trees, bushes and fence down to the grass at y
export const garden = (y, t) =>
    `<rect x="${FROM}" y="-340" width="${WIDE}" height="1800" fill="${t.sky}"/>` +
    CLOUDS.map(([x, y, s]) => cloud(x, y, s, t)).join('') +
    hills(y - 300, t) +
    TREES.map(([x, up, s]) => tree(x, y + up, s, t)).join('') +
    hedge(y - 180, t) +
    fence(y - 150, 170, t);
