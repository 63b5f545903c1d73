// What the game must know about the drawings apart from their pixels.
import { Resvg } from '@resvg/resvg-js';
import { GROUP1, GROUP2, outline, parts } from './dogs.mjs';
import { LABEL } from './palette.mjs';
import { backdrop } from './backdrop.mjs';
import hud from './export/hud.mjs';
import menu from './export/menu.mjs';
import { f } from './finish.mjs';
import { ITEM } from './items.mjs';
import { DOG, LINE, ROCK_SIZE, UNIT, YARD } from './layout.mjs';
import { ROCK } from './disciplines.mjs';

const round = v => +v.toFixed(4);
// from the drawing grid (200 units, y down) to fractions of the diameter (y up)
const place = ([x, y]) => [round(x / 200), round(-y / 200) + 0];

// What is drawn of something on the grid of 200 units: true inside, for pixels counted from the middle, y up.
const SIZE = 400;
const drawn = svg => {
    const text = `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}" viewBox="-140 -140 280 280">${svg}</svg>`;
    const pixels = new Resvg(text, { font: { loadSystemFonts: false } }).render().pixels;
    return (x, y) => pixels[(Math.floor(SIZE / 2 - y) * SIZE + Math.floor(SIZE / 2 + x)) * 4 + 3] > 128;
};

// The physics shape: fourteen corners around the body with its fur and line, for dogs that look as if they touched do
// touch. It is cut into two convex halves of eight. They don't overlap, so the mass is that of the body.
const CORNERS = 14;
const halves = (breed, i) => {
    const isDrawn = drawn(parts(breed, i + 1, { px: YARD[i], line: LINE[i] }).body);
    const reach = angle => {
        let r = SIZE / 2 - 1;
        while (!isDrawn(r * Math.cos(angle), r * Math.sin(angle))) r -= 0.25;
        return (r * 280) / SIZE;
    };
    // Tufts of fur are evened out. Corners lie a little outside, which keeps the area.
    const corner = angle => {
        const around = [-12, -9, -6, -3, 0, 3, 6, 9, 12].map(by => reach(angle + (by * Math.PI) / 180));
        return (around.reduce((sum, one) => sum + one) / around.length) * 1.02;
    };
    const base = Math.max(breed.body.h + 6, corner(-Math.PI / 2)); // it stands on its paws, or on its fur
    const corners = outline(breed.body, CORNERS).map(([x, y], i) => {
        if (Math.abs(i - CORNERS / 2) <= 1) return place([(CORNERS / 2 - i) * base * 0.47, base]);
        const angle = Math.atan2(-y, x);
        return place([corner(angle) * Math.cos(angle), -corner(angle) * Math.sin(angle)]);
    });
    return [corners.slice(0, CORNERS / 2 + 1), [...corners.slice(CORNERS / 2), corners[0]]].map(half => half.reverse()); // counter-clockwise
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
            { diameter: DOG[i], material: 'Yard', polygons: halves(breed, i), anchors: anchors(breed) },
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

/// By address, behind "tables/".
export const tables = () => ({
    shapes: { group1: dogs(GROUP1), group2: dogs(GROUP2), things: things() },
    garden: backdrop(),
    places: places(),
});
