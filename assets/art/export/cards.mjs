// Layers of cards. Each has the view of the whole card, so that a card lays them over each other: fill, outer border,
// face, inner border, corner. Faces that are not dogs fill the whole card and need no borders.
import { LABEL } from '../palette.mjs';
import { ITEM } from '../items.mjs';
import { EVENT } from '../events.mjs';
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

// Trainer items go by the name of their class and by that of their art.
const ITEMS = {
    leash: 'leash',
    dogwash: 'dog_wash',
    petshop: 'pet_shop',
    bone: 'bone',
    cheese: 'cheese',
    doorbell: 'bell',
    ribbon: 'style',
    scissors: 'trim',
    shampoo: 'shampoo',
    stick: 'stick',
    treat: 'treat',
    trimmer: 'trimmer',
    trophy: 'trophy',
};
const images = Object.entries(ITEMS).map(([item, art]) => [...new Set([item, art])].map(name => `trainer_${name}`));
const trainers = [
    ...Object.entries(ITEMS).flatMap(([item, art], i) => [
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

export default [...frame, ...trainers, ...tools];
