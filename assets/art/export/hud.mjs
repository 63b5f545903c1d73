// What lies over the yard. "at" is where the origin of a drawing stands on the canvas.
import { C } from '../palette.mjs';
import { box, circ, ink, outline, put, solid } from '../finish.mjs';
import { buckle, coin, flag, GOAL, goal, handsPaw, KENNEL_PARTS, rays, strap } from '../hud.mjs';
import { patting } from '../hands.mjs';
import { BONE, ITEM } from '../items.mjs';
import { paw, PAW } from '../icons.mjs';
import { COLLAR, KENNEL, RIM, X0, X1 } from '../layout.mjs';
import { around, picture, scaled } from '../picture.mjs';
import { drop } from '../popups.mjs';

const part = (name, view, svg, more) => picture(`hud/${name}`, view, svg, more);

const goalView = [-14, -26, GOAL + 28, 144];
const GOAL_AT = [92, 54];
const bar = [
    part('goal_back', goalView, goal.back(), { at: GOAL_AT }),
    part('goal_fill', goalView, goal.fill(), { at: GOAL_AT }),
    part('goal_front', [-30, 10, 60, 72], goal.front()),
    part('goal_frame', goalView, goal.frame(), { at: GOAL_AT }),
    ...[0, 1, 2, 3, 4, 5].map(n => part(`hands_${n}`, around(140), handsPaw(0, 0, n), { at: [100, 100] })),
];

// the more money, the more there is to see
const PURSES = [
    `<g opacity=".55">${coin(0, 0, 0.95)}</g>`,
    coin(0, 0, 0.95),
    coin(9, -9, 0.8) + coin(-8, 8, 0.8),
    coin(12, -14, 0.7) + coin(-14, -6, 0.7) + coin(4, 12, 0.7),
];
const money = PURSES.map((svg, i) => part(`money_${i}`, around(72), svg, { at: [82, 226], density: 2 }));

const kennelView = [-124, -182, 248, 372];
const kennel = Object.entries(KENNEL_PARTS).map(([name, draw]) =>
    part(`kennel_${name}`, kennelView, draw(), { at: [KENNEL.x, KENNEL.y] }),
);

const dash = `<path d="M10 8H36" stroke="${C.white}" stroke-width="8" stroke-linecap="round"/>`;
// Clouds and snow are as white as the line.
const dashEdge = `<path d="M10 8H36" stroke="${ink}" stroke-opacity=".5" stroke-width="13" stroke-linecap="round"/>`;
const yard = [
    part('flag', [-14, -14, 200, 216], flag(0, 0, ''), { at: [X1 + 32, 64] }),
    part('line', [0, 0, 960, 16], [...Array(20).keys()].map(i => put(i * 48, 0, 1, dashEdge + dash)).join(''), {
        at: [(X0 + X1) / 2 - 480, RIM - 8],
    }),
    part(
        'slot',
        [0, 0, 196, 276],
        `<path d="${box(14, 14, 168, 248, 20)}" fill="${ink}" fill-opacity=".14" stroke="${C.cream}" stroke-opacity=".7" stroke-width="6" stroke-dasharray="18 16" stroke-linecap="round"/>`,
        { density: 1 },
    ),
    part('card_shadow', [0, 0, 196, 276], `<path d="${box(2, 2, 192, 272, 22)}" fill="${ink}" opacity=".22"/>`, {
        density: 0.5,
    }),
    part(
        'no_trait',
        around(47),
        `<path d="M-14-14L14 14M14-14L-14 14" stroke="${ink}" stroke-width="11" stroke-linecap="round"/><path d="M-14-14L14 14M14-14L-14 14" stroke="${C.l_red}" stroke-width="5" stroke-linecap="round"/>`,
        { density: 2 },
    ),
];

// ---- hands and marks of a controller
const pads = more => PAW.map(([x, y, a, b]) => `<ellipse cx="${x}" cy="${y}" rx="${a}" ry="${b}" ${more}/>`).join('');
const cardCursor = box(6, 6, 196, 276, 26);
const hands = [
    part('hand_patting', around(130, 164), patting()),
    part('card_cursor', [0, 0, 208, 288], outline(cardCursor, 12) + outline(cardCursor, 5, C.l_yellow)),
    // of a controller: the tip of its toes points
    picture(
        'cursor',
        around(84),
        scaled(1.7, pads(`fill="${ink}" stroke="${ink}" stroke-width="7"`) + pads(`fill="${C.white}"`)),
        { labels: ['preloadAsset'], density: 2 },
    ),
    part(
        'no_card',
        around(90),
        solid(circ(0, 0, 38), C.l_red, { sw: 7, lite: 3, dark: 5 }) +
            `<path d="M-13-13L13 13M13-13L-13 13" stroke="${ink}" stroke-width="10" stroke-linecap="round"/>`,
    ),
];

// ---- collars: leather, buckle and the icon for the settings
const bow = put(0, 0, 0.5, ITEM.ribbon());
const studs = [...Array(12).keys()]
    .map(
        i =>
            `<circle cx="${i % 2 ? 12 : -12}" cy="${96 + i * 44}" r="8" fill="${C.l_grey}" stroke="${ink}" stroke-width="4"/>`,
    )
    .join('');
const stripes = high =>
    [C.l_red, C.l_yellow, C.l_green, C.l_blue, C.challenge_l_purple]
        .map((c, i) => `<path d="M-40 ${i * high}H40V${(i + 1) * high + 4}H-40Z" fill="${c}"/>`)
        .join('');
const COLLARS = {
    Red: [C.d_red],
    Blue: [C.d_blue],
    Green: [C.d_green],
    Studded: [C.d_grey, studs],
    BowTie: [C.l_pink, '', bow],
    Random: [C.l_yellow, stripes(126), undefined, stripes(57)],
};
const collars = Object.entries(COLLARS).flatMap(([name, [colour, art = '', ornament, short = art]]) => {
    const first = name === 'Red';
    const more = first ? {} : { labels: [], page: 'collars' };
    const buckled = ornament ? put(0, 38, 1, ornament) : buckle(0, 0, colour);
    // lies on its side
    const clasp = ornament ? put(0, 38, 1, ornament, -90) : buckle(0, 0, colour);
    const icon = put(126, 0, 0.88, strap(0, 0, 284, colour, short) + clasp, 90);
    return [
        picture(`Collars/${name}_collar`, [-36, -6, 72, COLLAR.h + 12], strap(0, 0, COLLAR.h, colour, art), {
            ...more,
            at: [COLLAR.x, COLLAR.y],
        }),
        picture(`Collars/${name}_buckles`, [-56, -2, 112, 80], buckled, { ...more, at: [COLLAR.x, COLLAR.y] }),
        picture(`Collars/${name}_icon`, around(268, 100), icon, { labels: [], page: 'options' }),
    ];
});

// ---- what flies and bursts
const bone = (k, colour, turn = -28) => put(0, 0, k, solid(BONE, colour, { sw: 8 / k ** 0.5, lite: 4, dark: 8 }), turn);
const star = 'M0-26L8-9L27-7L13 6L17 25L0 15L-17 25L-13 6L-27-7L-8-9Z';
const PARTICLES = {
    // Drift through the garden in winter, and at night.
    flake: [around(22), `<circle r="7" fill="${C.white}" stroke="#A6CDE5" stroke-width="4"/>`],
    firefly: [around(14), `<circle r="5" fill="${C.l_yellow}"/>`],
    points10: [around(60, 46), bone(0.24, C.white)],
    points100: [around(92, 66), bone(0.36, C.cream)],
    points1000: [around(104, 92), put(-4, -12, 1, bone(0.36, C.cream)) + put(4, 14, 1, bone(0.36, C.cream, 24))],
    points10000: [around(112, 80), bone(0.46, C.legendary)],
    coin: [around(48), coin(0, 0, 0.62)],
    merge: [around(252), rays()],
    star: [
        around(64),
        `<path d="${star}" fill="${C.white}" stroke="${C.white}" stroke-width="5" stroke-linejoin="round"/>`,
    ],
    puff: [
        around(96),
        `<path d="M-20 26C-44 28-44-4-24-6C-24-30 8-34 14-16C38-20 44 8 28 14C26 30 0 36-8 24Z" fill="${C.white}"/>`,
    ],
    ring: [around(160), `<circle r="70" fill="none" stroke="${C.white}" stroke-width="10"/>`],
    paw: [around(44), scaled(1.1, paw(C.white))],
    confetti: [around(30, 18), `<path d="${box(-13, -7, 26, 14, 4)}" fill="${C.white}"/>`],
    bubble: [around(48), solid(circ(0, 0, 19), C.white, { sw: 5, lite: 2, dark: 3 })],
    drop: [around(46), drop(0, -18)],
};
const particles = Object.entries(PARTICLES).map(([name, [view, svg]]) => picture(`particles/${name}`, view, svg));

export default [...bar, ...money, ...kennel, ...yard, ...hands, ...collars, ...particles];
