// Title, postcards and popups: larger pictures that come and go with their screen.
import { C } from '../palette.mjs';
import { box, put, solid } from '../finish.mjs';
import { paw } from '../icons.mjs';
import { SUNNY } from '../garden.mjs';
import { dog, GROUP1, GROUP2 } from '../dogs.mjs';
import { flea } from '../flea.mjs';
import { awning, coin } from '../hud.mjs';
import { logo } from '../logo.mjs';
import { POPUP } from '../layout.mjs';
import { basket, bell, bunting, pegboard, WASH } from '../popups.mjs';
import { FRONT, HEIGHT, PHOTO, postmark, stamp, WIDTH } from '../postcards.mjs';
import { around, picture } from '../picture.mjs';

const title = [
    // the first letter carries a chihuahua
    picture(
        'logo',
        [-604, -280, 1208, 384],
        put(-426, -182, 0.5, dog(GROUP1[0], 1, { line: 8, px: 100 }), -10) + logo(0, 0, 'Scrumble', 1.06),
        {
            labels: ['preloadAsset'],
            page: 'title',
            density: 1.25,
        },
    ),
    picture('loading', around(300, 240), put(0, 10, 0.9, dog(GROUP1[2], 3, { px: 180, line: 5.5, blink: true })), {
        labels: ['preloadAsset'],
    }),
];

// A photo in its frame, and what is in front of the dog that the game puts into it.
const photos = Object.keys(PHOTO).flatMap(name => {
    const [w, h] = [WIDTH + 8, HEIGHT + 8];
    const frame = box(0, 0, w, h, 22);
    const inFrame = (draw, fill) => solid(frame, fill, { sw: 8, lite: 0, dark: 0, rim: fill, art: put(4, 4, 1, draw()) });
    const framed = (address, svg) =>
        picture(address, [-6, -6, w + 12, h + 12], svg, { labels: [], page: `postcard-${name}`, density: 1.25 });
    return [
        framed(`postcards/${name}`, inFrame(PHOTO[name], C.white)),
        framed(`postcards/${name}_front`, inFrame(FRONT[name], 'none')),
    ];
});
const POST = { labels: [], page: 'postcards' }; // turned, they need an empty edge to be smooth
const post = [
    picture(
        'postcards/card',
        [-7, -7, 134, 134],
        solid(box(0, 0, 120, 120, 34), C.cream, { sw: 10, lite: 5, dark: 9 }),
        { ...POST, border: Array(4).fill(58) },
    ),
    picture('postcards/stamp', [-6, -6, 130, 154], stamp(), { ...POST, density: 2 }),
    picture('postcards/postmark', [-162, -62, 224, 124], postmark(), POST),
    picture(
        'postcards/dots',
        [0, 0, 456, 6],
        `<path d="M3 3H456" stroke="${C.l_brown}" stroke-width="5" stroke-dasharray="2 13" stroke-linecap="round"/>`,
        POST,
    ),
];

const { x, y, w } = POPUP;
const POPUPS = { page: 'popups' };
const popups = [
    picture('dogwash/tiles', [x + 32, y + 84, w - 64, 560], WASH.tiles(), { ...POPUPS, density: 0.75, at: [0, 0] }),
    picture('dogwash/pipe', [x + 40, y + 56, w - 80, 84], WASH.pipe(), { ...POPUPS, density: 1.25, at: [0, 0] }),
    picture('dogwash/showers', [x + 160, y + 124, w - 320, 134], WASH.showers(), {
        ...POPUPS,
        density: 1.25,
        at: [0, 0],
    }),
    picture('dogwash/tub', [x + 20, y + 500, w - 40, 246], WASH.tub(), { ...POPUPS, density: 1.25, at: [0, 0] }),
    picture('discipline/bell', [-86, -80, 172, 184], bell(), POPUPS),
    picture('reward/bunting_left', [-8, -8, 286, 104], bunting(1), POPUPS),
    picture('reward/bunting_right', [-278, -8, 286, 104], bunting(-1), POPUPS),
    picture('reward/pegboard', [0, 0, 267, 375], pegboard(SUNNY), POPUPS),
];

// ---- packs of dogs to choose from
const choices = [
    ...[GROUP1, GROUP2].map((breeds, i) => {
        const pair =
            put(-34, 8, 0.62, dog(breeds[4], 5, { px: 124, line: 5.5 })) +
            put(52, 32, 0.46, dog(breeds[0], 1, { px: 100, line: 5 }));
        return picture(`dogs/group${i + 1}`, around(260, 196), pair, { labels: [], page: 'menu' });
    }),
];

// ---- pet shop
const SHOP = { labels: [], page: 'petshop' };
const zone = (colour, pressed, art) => {
    const field = box(5, 5, 630, 196, 44);
    return (
        `<path d="${field}" fill="${C.challenge_d_purple}"/>` +
        `<path d="${field}" fill="${C.cream}" fill-opacity="${pressed ? 0.34 : 0.14}" stroke="${colour}" stroke-width="10" stroke-dasharray="30 24" stroke-linecap="round"/>` +
        put(150, 116, pressed ? 0.96 : 0.86, art)
    );
};
const ZONES = { buy: [C.cream, basket()], sell: [C.l_yellow, put(0, -14, 2, coin(0, 0))] };
const shop = [
    picture('petshop/awning', [x - 16, y + 4, w + 32, 148], awning(x - 12, y + 8, w + 24, 12), {
        ...SHOP,
        density: 1.25,
        at: [0, 0],
    }),
    ...Object.entries(ZONES).flatMap(([name, [colour, art]]) =>
        [false, true].map(pressed =>
            picture(`petshop/${name}${pressed ? '_pressed' : ''}`, [0, 0, 640, 206], zone(colour, pressed, art), {
                ...SHOP,
                density: 1,
            }),
        ),
    ),
];

// The balloon stretches above its tail and to the right of it.
const BALLOON = 'M78 40Q78 0 118 0H178Q218 0 218 40V134Q218 174 178 174H118Q78 174 78 134L0 158L78 86Z';
const balloon = picture('flea/balloon', [-6, -6, 230, 186], solid(BALLOON, C.cream, { sw: 9, lite: 5, dark: 0 }), {
    labels: [],
    page: 'flea',
    border: [132, 110, 54, 54],
});
// Above the flea that speaks of something unlocked; only its upper part stretches.
const BALLOON_ABOVE = 'M40 0H492Q532 0 532 40V250Q532 290 492 290H256L192 360L182 290H40Q0 290 0 250V40Q0 0 40 0Z';
const balloonAbove = picture('flea/balloon_above', [-6, -6, 544, 376], solid(BALLOON_ABOVE, C.cream, { sw: 9, lite: 5, dark: 0 }), {
    labels: [],
    page: 'flea',
});
const next = picture(
    'flea/next',
    around(40, 32),
    `<path d="M-12-8L0 10L12-8Z" fill="${C.d_red}" stroke="${C.d_red}" stroke-width="8" stroke-linejoin="round"/>`,
    { labels: [], page: 'flea' },
);

const teller = ['talk', 'smile'].map(mouth =>
    picture(`flea/${mouth}`, [-154, -252, 316, 448], flea(mouth), { labels: [], page: 'flea' }),
);

export default [...title, ...photos, ...post, ...popups, ...choices, ...shop, balloon, balloonAbove, next, ...teller];
