// Layers of cards. Each has the view of the whole card, so that a card lays them over each other: fill, outer border,
// face, inner border, corner. Faces that are not dogs fill the whole card and need no borders.
import { C, LABEL } from '../palette.mjs';
import { circ, put, solid } from '../finish.mjs';
import { ITEM, ITEM_NAMES } from '../items.mjs';
import { EVENT } from '../events.mjs';
import { CHALLENGE } from '../challenges.mjs';
import { DISCIPLINE, ROCK } from '../disciplines.mjs';
import { ROCK_SIZE } from '../layout.mjs';
import * as Card from '../cards.mjs';
import { around, picture, scaled } from '../picture.mjs';

const layer = (address, art, more) => picture(address, [0, 0, 196, 276], scaled(0.5, art), { density: 2, ...more });
const corner = image => `CardArt/Cards/card_corner_${image}`;

const frame = [
    layer('cards/background/white/outer', Card.frameFill()),
    layer('cards/border/black/outer', Card.outerBorder()),
    layer('cards/border/black/inner', Card.innerBorder()),
    ...LABEL.map(label => layer(corner(label), Card.badge(label))),
    layer(['TempCard', 'CardArt/Cards/TempCard'], Card.noCard()),
    layer(corner('TempCard'), Card.badge('')),
];

const images = ITEM_NAMES.map(([item, art]) => [...new Set([item, art])].map(name => `trainer_${name}`));
const trainers = [
    ...ITEM_NAMES.flatMap(([item, art], i) => [
        layer(`CardArt/Trainers/Backs/trainer_blank_${art}`, Card.itemBlank(item), { density: 1.5 }),
        layer(
            [`CardArt/Trainers/Icons/trainer_icon_${art}`, ...images[i].map(image => `CardArt/Cards/${image}`)],
            Card.centred(ITEM[item]()),
        ),
    ]),
    layer(images.flat().map(corner), Card.CORNER.trainer()),
];

const TOOLS = { Pamper: EVENT.pamper, Wash: EVENT.wash, Cut: ITEM.scissors, Style: EVENT.style };
const tools = [
    ...Object.entries(TOOLS).map(([tool, art]) =>
        layer([`Card_DW_${tool}`, `CardArt/Cards/Card_DW_${tool}`], Card.groomFace(art())),
    ),
    layer(
        Object.keys(TOOLS).map(tool => corner(`Card_DW_${tool}`)),
        Card.CORNER.groom(),
    ),
];

// ---- disciplines, rocks and challenges; "mini" is what stays in view while they last
const mini = (colour, halo, art) =>
    solid(circ(0, 0, 58), colour, { sw: 7, lite: 3, dark: 5 }) +
    `<circle r="46" fill="${halo}"/>` +
    put(0, 0, 0.46, art);
const badgeOf = (address, colour, halo, art) => picture(address, around(126), mini(colour, halo, art));

const disciplines = [
    ...Object.entries(DISCIPLINE).flatMap(([art, draw]) => [
        layer(`CardArt/Cards/discipline_${art}`, Card.disciplineFace(draw()), { density: 1.5 }),
        badgeOf(`cards/discipline/${art}/mini`, C.d_red, C.cream, draw()),
    ]),
    ...Object.values(ROCK).flatMap((draw, i) => [
        // without a look of its own, a rock card shows the first
        layer(
            [
                `CardArt/Cards/discipline_rock${i + 1}`,
                ...(i ? [] : ['CardArt/Cards/discipline_rock', 'discipline_rock']),
            ],
            Card.disciplineFace(draw()),
            { density: 1.5 },
        ),
        picture(`CardArt/Dogs/rock_${i + 1}`, around(ROCK_SIZE * 1.25), scaled(ROCK_SIZE / 180, draw())),
        badgeOf(`cards/discipline/rock_${i + 1}/mini`, C.d_red, C.cream, draw()),
    ]),
    layer(
        [...Object.keys(DISCIPLINE), 'rock', 'rock1', 'rock2', 'rock3'].map(art => corner(`discipline_${art}`)),
        Card.CORNER.discipline(),
    ),
];
const challenges = [
    ...Object.entries(CHALLENGE).flatMap(([id, draw]) => [
        layer([`cards/challenge/${id}/large`, `CardArt/Cards/challenge_${id}`], Card.challengeFace(draw()), {
            labels: [],
            page: 'challenges',
            density: 1.5,
        }),
        badgeOf(`cards/challenge/${id}/mini`, C.challenge_l_purple, C.cream, draw()),
    ]),
    layer(
        Object.keys(CHALLENGE).map(id => corner(`challenge_${id}`)),
        Card.CORNER.challenge(),
    ),
];

export default [...frame, ...trainers, ...tools, ...disciplines, ...challenges];
