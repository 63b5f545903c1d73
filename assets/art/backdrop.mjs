// The garden of garden.mjs taken apart for the game: white pictures, one for each fill and each stroke, which take the
// colours of the theme, and the places where they stand. It reaches as far as a screen of 20:9 or 4:3 shows.
import { C, COAT } from './palette.mjs';
import { box, f, ink, outline, put, solid } from './finish.mjs';
import { BONES, CLOUDS, FROM, PEBBLES, TO, TREES } from './garden.mjs';
import { paw } from './icons.mjs';
import { BONE } from './items.mjs';
import { FLOOR, WALL, X0, X1 } from './layout.mjs';

const WHITE = C.white;

const fill = (d, more = '') => `<path d="${d}" fill="${WHITE}"${more}/>`;
// Neighbours of the same colour overlap by this stroke, or a hair of sky would show between them.
const joined = d => fill(d, ` stroke="${WHITE}" stroke-width="5" stroke-linejoin="round"`);
const stroke = (d, w = 7, more = '') =>
    `<path d="${d}" fill="none" stroke="${WHITE}" stroke-width="${w}" stroke-linejoin="round" stroke-linecap="round"${more}/>`;

// ---- pictures, each around an origin of its own: [view, drawing, density]
const CLOUD = 'M-110 30C-150 30-150-20-104-22C-100-66-38-76-18-46C8-84 74-68 72-24C116-28 124 30 80 30Z';
const cloudView = [-146, -80, 264, 116];

const TRUNK = 'M-18 0L-12-200H12L20 0Z';
const CROWN = 'M-20-150C-110-130-150-210-100-262C-130-340-40-392 10-350C70-390 150-330 118-262C160-200 100-136 24-156Z';
const TWIGS = 'M-60-290Q-40-320-8-318M50-230Q80-236 90-262M-66-212Q-52-196-30-196';
const crownView = [-140, -382, 290, 242];
const trunkView = [-24, -160, 50, 166];

// [left, its height, peak x, peak height, right, its height]
const HILLS = [
    [FROM, 40, -60, -170, 330, 0],
    [330, 0, 640, -250, 1080, -10],
    [1080, -10, 1340, -150, 1600, 10],
    [1600, 10, 1900, -210, 2260, 0],
];
const HILL_FOOT = 142; // the hedge hides what lies below
const hill = ([x0, y0, px, py, x1, y1]) => {
    const curve = `M${x0} ${y0}Q${px} ${py} ${x1} ${y1}`;
    const top = Math.min(y0, y1) / 2 + py / 2 - 12;
    return {
        fill: [[x0 - 3, top, x1 - x0 + 6, HILL_FOOT - top], joined(`${curve}V${HILL_FOOT}H${x0}Z`), 0.5],
        line: [[x0 - 5, top, x1 - x0 + 10, Math.max(y0, y1) + 5 - top], stroke(curve), 1],
    };
};

// Rows repeat; each tile holds one whole period of their bumps.
const HEDGE = 620;
const hedge = (() => {
    let d = 'M0 4';
    for (let i = 0; i < 5; i++) d += `Q${i * 124 + 62} ${-44 - ((i * 37) % 30)} ${i * 124 + 124} 4`;
    return {
        fill: [[-3, -40, HEDGE + 6, 240], joined(`${d}V200H0Z`), 0.5],
        line: [[-5, -40, HEDGE + 10, 50], stroke(d), 1.25],
    };
})();
const FENCE = 920;
const fence = (() => {
    let pickets = '';
    for (let x = 0; x < FENCE; x += 92) pickets += `M${x} 176V30L${x + 32} 0L${x + 64} 30V176`;
    const view = [-5, -6, FENCE + 10, 182];
    return {
        fill: [view, fill(pickets, ' fill-opacity=".45"'), 0.75],
        line: [view, stroke(pickets) + stroke(`M0 90H${FENCE}M0 110H${FENCE}`), 1.25],
    };
})();
const TURF = 576;
const turf = (() => {
    let d = '';
    for (let i = 0; i < 16; i++)
        d += `${i ? 'V' : 'M0 '}${14 + ((i * 7) % 16)}Q${i * 36 + 18} ${38 + ((i * 5) % 16)} ${i * 36 + 36} ${18 + (((i + 1) * 7) % 16)}`;
    const view = [-5, -15, TURF + 10, 68];
    return {
        fill: [view, joined(`${d}V-10H0Z`), 0.75],
        line: [view, stroke(`${d}M0-10H${TURF}`), 1.25],
    };
})();

// The walls of the yard wear ink and light like the dogs, because they hold them.
const wall = width => {
    const height = Math.round(FLOOR - WALL + 20);
    const d = box(0, 0, width, height, 18);
    let planks = '';
    for (let y = 130; y < height - 40; y += 130) planks += `M4 ${y}H${width - 4}`;
    const view = [-5, -5, width + 10, height + 10];
    // What solid() gives other things, without the colour: what the moved outline leaves is light and shade.
    const rest = (dx, dy, colour, alpha) =>
        `<path d="${d}${box(dx, dy, width, height, 18)}" fill="${colour}" fill-rule="evenodd" opacity="${alpha}"/>`;
    const glaze = rest(8, 9, WHITE, 0.45) + rest(-10, -10, ink, 0.14);
    return {
        fill: [view, fill(d), 0.5],
        line: [view, stroke(planks, 6), 1],
        finish: [
            view,
            `<clipPath id="wall"><path d="${d}"/></clipPath><g clip-path="url(#wall)">${glaze}</g>${outline(d, 8)}`,
            1.25,
        ],
    };
};
const LEFT_WALL = 132;
const RIGHT_WALL = 64;

const EARTH = 'M0 50Q400 0 800 60T1540 30T2140 50T2600 30';
const BOWL = 'M-44-46H44L62 0H-62Z';
const RIM = 'M-44-48A44 12 0 1 1 44-48A44 12 0 1 1-44-48Z';
const BALL = 'M-30-30A30 30 0 1 1 30-30A30 30 0 1 1-30-30Z';
const boneView = [-116, -64, 232, 128];

const parts = (name, all) => Object.entries(all).map(([part, picture]) => [`${name}_${part}`, picture]);
/// name: [view, drawing, pixels per canvas unit]
export const PICTURES = Object.fromEntries([
    ['plain', [[0, 0, 8, 8], fill('M0 0H8V8H0Z'), 1]],
    ['cloud_fill', [cloudView, fill(CLOUD), 1]],
    ['cloud_line', [cloudView, stroke(CLOUD), 1.5]],
    ['trunk_fill', [trunkView, fill(TRUNK), 1]],
    ['trunk_line', [trunkView, stroke(TRUNK), 1.5]],
    ['crown_fill', [crownView, fill(CROWN), 0.75]],
    ['crown_line', [crownView, stroke(CROWN) + stroke(TWIGS, 7, ' opacity=".6"'), 1.5]],
    ...HILLS.flatMap((h, i) => parts(`hill${i + 1}`, hill(h))),
    ...parts('hedge', hedge),
    ...parts('fence', fence),
    ...parts('turf', turf),
    ...parts('wall_left', wall(LEFT_WALL)),
    ...parts('wall_right', wall(RIGHT_WALL)),
    ['earth_deep', [[0, 0, 8, 8], `<path d="M0 0H8V8H0Z" fill="${WHITE}" opacity=".28"/>`, 1]],
    ['earth', [[0, -60, 2600, 480], `<path d="${EARTH}V460H0Z" fill="${WHITE}" opacity=".28"/>`, 0.5]],
    ['pebble', [[-26, -19, 52, 38], `<ellipse rx="25.2" ry="18" fill="${WHITE}" opacity=".7"/>`, 1.5]],
    ['bone_fill', [boneView, `<path d="${BONE}" fill="#D9A98C"/>`, 1]],
    ['bone_line', [boneView, stroke(BONE, 9), 1]],
    ['bowl_fill', [[-70, -66, 140, 72], fill(BOWL), 1.5]],
    [
        'bowl_food',
        [[-70, -66, 140, 72], `<path d="${RIM}" fill="${COAT.cocoa[0]}"/>` + put(0, -20, 0.95, paw(C.cream)), 1.5],
    ],
    ['bowl_line', [[-70, -66, 140, 72], stroke(`M-44-46L-62 0H62L44-46${RIM}`, 8), 1.5]],
    ['ball_fill', [[-36, -66, 72, 72], fill(BALL), 1.5]],
    ['ball_seam', [[-36, -66, 72, 72], stroke('M-22-50Q0-32-18-8M22-50Q0-30 20-10', 6), 1.5]],
    ['ball_line', [[-36, -66, 72, 72], stroke(BALL), 1.5]],
]);

// ---- where they stand, back to front: [picture, colour of the theme, x and y of its origin, more]
const y = FLOOR;
const both = (name, colour, at, more, second = colour + 'Stroke') => [
    [`${name}_fill`, colour, ...at, more],
    [`${name}_line`, second, ...at, more],
];
const row = (width, from = FROM, to = TO) =>
    [...Array(Math.ceil((to - from) / width))].map((_, i) => from + i * width);

// Sky and earth reach far: windows can be higher than they are wide.
const BEHIND = [
    ['plain', 'Sky', FROM, -2000, { size: [2600, 3460] }],
    ...CLOUDS.flatMap(([x, at, scale]) => both('cloud', 'Cloud', [x, at], { scale })),
    ...HILLS.flatMap((_, i) => both(`hill${i + 1}`, 'Mountain', [0, y - 300])),
    ...TREES.flatMap(([x, up, scale]) => [
        ...both('trunk', 'Trunk', [x, y + up], { scale }),
        ...both('crown', 'Leaf', [x, y + up], { scale }),
    ]),
    ...row(HEDGE).flatMap(x => both('hedge', 'Leaf', [x, y - 180])),
    ...row(FENCE).flatMap(x => both('fence', 'Cloud', [x, y - 150], {}, 'FenceStroke')),
];
const wallAt = (name, x) => [
    [`${name}_fill`, 'Bucket', x, WALL],
    [`${name}_line`, 'BucketStroke', x, WALL],
    [`${name}_finish`, '', x, WALL],
];
const BEFORE = [
    ...wallAt('wall_left', X0 - LEFT_WALL),
    ...wallAt('wall_right', X1),
    ['plain', 'Path', FROM, y + 16, { size: [2600, 2200] }],
    ['earth', 'PathStroke', FROM, y + 96],
    ['earth_deep', 'PathStroke', FROM, y + 516, { size: [2600, 1700] }],
    ...PEBBLES.map(([x, down, r]) => ['pebble', 'PathStroke', x, y + 16 + down, { scale: r / 18 }]),
    ...BONES.flatMap(([x, down, scale, turn]) => [
        ['bone_fill', '', x, y + 16 + down, { scale, turn }],
        ['bone_line', 'PathStroke', x, y + 16 + down, { scale, turn }],
    ]),
    ...row(TURF).flatMap(x => both('turf', 'Leaf', [x, y + 10])),
    ['bowl_fill', 'Bowl', 250, y + 4],
    ['bowl_food', '', 250, y + 4],
    ['bowl_line', 'BowlStroke', 250, y + 4],
    ['ball_fill', 'Ball', 1570, y + 8],
    ['ball_line', 'BallStroke', 1570, y + 8],
    ['ball_seam', '', 1570, y + 8],
];

// For the game: middle and size of each picture in canvas units, from the middle of the screen, y up, turned
// counter-clockwise.
const place = ([name, colour, x, y, { scale = 1, size, turn = 0 } = {}]) => {
    const [left, top, width, height] = PICTURES[name][0];
    const [w, h] = size ?? [width * scale, height * scale];
    const middle = size ? [x + w / 2, y + h / 2] : [x + (left + width / 2) * scale, y + (top + height / 2) * scale];
    return {
        picture: `garden/${name}`,
        colour,
        at: [f(middle[0] - 960), f(540 - middle[1])],
        size: [f(w), f(h)],
        ...(turn && { turn: -turn }),
    };
};
export const backdrop = () => ({ behind: BEHIND.map(place), before: BEFORE.map(place) });

/// The same as a drawing, to compare it with garden.mjs.
export const assembled = (theme, layer) =>
    backdrop()
        [layer].map(({ picture, colour, at, size, turn = 0 }, i) => {
            const [view, art] = PICTURES[picture.slice(7)];
            const tint = colour && theme[colour[0].toLowerCase() + colour.slice(1)];
            const own = art.replace(/"wall"|#wall/g, id => id.replace('wall', `wall${layer}${i}`));
            return (
                `<g transform="translate(${at[0] + 960} ${540 - at[1]}) rotate(${-turn}) translate(${-size[0] / 2} ${-size[1] / 2})">` +
                `<svg width="${size[0]}" height="${size[1]}" viewBox="${view.join(' ')}" preserveAspectRatio="none">${tint ? own.replaceAll(WHITE, tint) : own}</svg></g>`
            );
        })
        .join('');
