// What the game must know about the drawings apart from their pixels. Writes the tables in export/:
// node assets/art/tables.mjs
import fs from 'fs';
import { Resvg } from '@resvg/resvg-js';
import { GROUP1, GROUP2, outline } from './dogs.mjs';
import { LABEL } from './palette.mjs';
import { backdrop } from './backdrop.mjs';
import hud from './export/hud.mjs';
import menu from './export/menu.mjs';
import { f } from './finish.mjs';
import { ITEM } from './items.mjs';
import { DOG, ROCK_SIZE, UNIT } from './layout.mjs';
import { ROCK } from './disciplines.mjs';

const round = v => +v.toFixed(4);
// from the drawing grid (200 units, y down) to fractions of the diameter (y up)
const place = ([x, y]) => [round(x / 200), round(-y / 200) + 0];

// The physics shape: fourteen corners on the outline, cut into two convex halves of eight. They don't overlap, so the
// mass is that of the body. Corners lie a little outside, which keeps its area.
const halves = body => {
    const swell = 1.017;
    const corners = outline(body, 14).map(([x, y]) => place([x * swell, y * swell]));
    return [corners.slice(0, 8), [...corners.slice(7), corners[0]]].map(half => half.reverse()); // counter-clockwise
};

// Points that animations and hands refer to; the head with all its parts turns by "tilt" degrees around the middle.
const anchors = ({ body, eyes, nose, neck = 58, tailX = 0, tilt = 0 }) => ({
    head: place([0, -body.h * 0.7]),
    eyes: place([0, eyes.y ?? -24]),
    mouth: place([0, (nose.y ?? 4) + (nose.s || 15)]),
    neck: place([0, neck]),
    paws: place([0, body.h]),
    tail: place([tailX - 66, 62]),
    tilt: -tilt,
});

const dogs = breeds =>
    Object.fromEntries(
        breeds.map((breed, i) => [
            LABEL[i],
            { diameter: DOG[i], material: 'Yard', polygons: halves(breed.body), anchors: anchors(breed) },
        ]),
    );

// Rocks and trainer items: eight corners around what is drawn, without thin tips.
const hull = svg => {
    const size = 100;
    const text = `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="-100 -100 200 200">${svg}</svg>`;
    const pixels = new Resvg(text, { font: { loadSystemFonts: false } }).render().pixels;
    const points = [];
    for (let y = 0; y < size; y++)
        for (let x = 0; x < size; x++) if (pixels[(y * size + x) * 4 + 3] > 128) points.push([x - 49.5, 49.5 - y]);
    const turn = ([ax, ay], [bx, by], [cx, cy]) => (bx - ax) * (cy - ay) - (by - ay) * (cx - ax);
    const chain = list =>
        list.reduce((kept, point) => {
            while (kept.length > 1 && turn(kept.at(-2), kept.at(-1), point) <= 0) kept.pop();
            return [...kept, point];
        }, []);
    points.sort((a, b) => a[0] - b[0] || a[1] - b[1]);
    const corners = [...chain(points).slice(0, -1), ...chain(points.reverse()).slice(0, -1)];
    while (corners.length > 8) {
        const area = i => turn(corners.at(i - 1), corners[i], corners[(i + 1) % corners.length]);
        const least = corners.reduce((best, _, i) => (area(i) < area(best) ? i : best), 0);
        corners.splice(least, 1);
    }
    return corners.map(([x, y]) => [round((x * 2) / 180), round((y * 2) / 180)]);
};
const thing = (svg, size) => ({ diameter: round(size / UNIT), material: 'Yard', polygons: [hull(svg)] });
const CARD_ICON = 0.6 * 180; // items lie in the yard as large as on their card
const things = () => ({
    ...Object.fromEntries(Object.entries(ROCK).map(([name, draw]) => [name, thing(draw(), ROCK_SIZE)])),
    ...Object.fromEntries(Object.entries(ITEM).map(([name, draw]) => [name, thing(draw(), CARD_ICON)])),
});

// Middle and size of pictures that have a fixed place on the canvas: from its middle, y up.
const places = () =>
    Object.fromEntries(
        [...hud, ...menu]
            .filter(({ at }) => at)
            .map(({ address, at, view: [left, top, width, height] }) => [
                address,
                {
                    at: [f(at[0] + left + width / 2 - 960), f(540 - at[1] - top - height / 2)],
                    size: [width, height],
                },
            ]),
    );

export const TABLES = {
    'shapes.json': () => ({ group1: dogs(GROUP1), group2: dogs(GROUP2), things: things() }),
    'garden.json': backdrop,
    'places.json': places,
};

// Short lists and objects on one line: readable, and a change shows where it is.
export const write = (value, indent = '') => {
    const flat = JSON.stringify(value);
    if (typeof value !== 'object' || flat.length + indent.length < 110) return flat;
    const inner = indent + '  ';
    const [open, close] = Array.isArray(value) ? '[]' : '{}';
    const rows = Object.entries(value).map(
        ([key, v]) => inner + (Array.isArray(value) ? '' : JSON.stringify(key) + ': ') + write(v, inner),
    );
    return `${open}\n${rows.join(',\n')}\n${indent}${close}`;
};

if (import.meta.url === 'file://' + process.argv[1])
    for (const [name, table] of Object.entries(TABLES)) {
        fs.writeFileSync(new URL('export/' + name, import.meta.url), write(table()) + '\n');
        console.log('export/' + name);
    }
