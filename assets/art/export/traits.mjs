// Trait icons in three sizes, and what tooltips are made of.
import { C, LABEL, RANK } from '../palette.mjs';
import { box, circ, outline, put, solid, text } from '../finish.mjs';
import { blankTrait, TRAIT, trait } from '../icons.mjs';
import { ITEM, ITEM_NAMES, TRAINER } from '../items.mjs';
import { EVENT } from '../events.mjs';
import { around, picture, scaled } from '../picture.mjs';

const LABELS = ['preloadAsset'];
const CARD = 0.56; // as the icons stand on a card in the hand
const TEXT = 0.74; // as they stand beside a line of text

const icon = (art, k) => ({ view: around(84 * k), svg: scaled(k, art) });
const inAtlas = (atlas, name, { view, svg }, more = {}) => ({
    atlas,
    name,
    view,
    svg,
    labels: LABELS,
    density: 2,
    ...more,
});

// In the catalogue a trait is called by its keyword; only digging has two names.
const name = key => (key === 'Digs' ? 'dig' : key.toLowerCase());
const SIZES = { '': CARD, _small: 0.36, _large: 1.12 };
const TOOLS = { pamper: EVENT.pamper, wash: EVENT.wash, cut: ITEM.scissors, style: EVENT.style };
const tool = art => solid(circ(0, 0, 31), C.white, { sw: 6, lite: 2.5, dark: 3 }) + put(0, 0, 0.24, art);

const traits = Object.keys(TRAIT).flatMap(key =>
    Object.entries(SIZES).flatMap(([size, k]) => {
        const drawn = icon(trait(key), k);
        const called = `behaviour_${name(key)}${size}`;
        return [
            inAtlas('trait_atlas_latest', called, drawn),
            picture(called, drawn.view, drawn.svg, { labels: LABELS, density: 2 }),
        ];
    }),
);
const tools = Object.entries(TOOLS).flatMap(([key, art]) => {
    const drawn = icon(tool(art()), 0.9);
    return [
        inAtlas('trait_atlas_latest', `dogwash_icon_${key}`, drawn),
        picture(`dogwash_icon_${key}`, drawn.view, drawn.svg, { labels: LABELS, density: 2 }),
    ];
});

// ---- the atlas of the tooltips
const TIPS = 'atlas_global_tooltips';
const tipTraits = Object.keys(TRAIT).flatMap(key => {
    const called = `behaviour_${key.toLowerCase()}`;
    return [
        inAtlas(TIPS, called, icon(trait(key), TEXT)),
        inAtlas(TIPS, called + '_small', icon(trait(key), 0.5)),
        inAtlas(TIPS, called + '_large', icon(trait(key), 1.12), { density: 1.5 }),
        inAtlas(TIPS, called + '_outline', icon(blankTrait(key), 1.7), { density: 1.5 }),
        inAtlas(TIPS, called + '_glossary', icon(trait(key), 1.7), { density: 1.5 }),
    ];
});

// Frames stretch in the middle. The game colours the white ones; ink stays ink under any colour.
const frame = (colour, inner) => {
    const edge = box(4, 4, 72, 72, 24);
    const band = inner ? `<path d="${box(13, 13, 54, 54, 16)}" fill="${inner}"/>` : '';
    return { view: [0, 0, 80, 80], svg: `<path d="${edge}" fill="${colour}"/>${band}${outline(edge, 8)}` };
};
const SLICED = { border: [32, 32, 32, 32] };
const plain = { view: [0, 0, 80, 80], svg: `<path d="${box(0, 0, 80, 80, 16)}" fill="${C.white}"/>` };
const withTips = ITEM_NAMES.filter(([item]) => item !== 'ribbon' && item !== 'scissors');
const frames = [
    ...['tooltip_outer', 'tooltip_bordered_outer'].map(called => inAtlas(TIPS, called, frame(C.white), SLICED)),
    ...['tooltip_inner', 'tooltip_bordered_inner'].map(called =>
        inAtlas(TIPS, called, plain, { border: [20, 20, 20, 20] }),
    ),
    inAtlas(TIPS, 'discipline_row2', frame(C.d_red, C.black), SLICED),
    ...withTips.map(([item, called]) =>
        inAtlas(TIPS, `trainer_${called}`, frame(TRAINER[item][0], C.cream), SLICED),
    ),
];

const RANKS = ['ace', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine', 'ten', 'jack', 'queen', 'king'];
const tab = (label, colour) => {
    const size = label.length > 1 ? 30 : 36;
    return solid(box(-24, -27, 48, 54, 15), colour, { sw: 6, lite: 2.5, dark: 3 }) + text(0, size * 0.36, label, size);
};
const tabs = RANKS.flatMap((rank, i) => [
    inAtlas(TIPS, `tab_${rank}`, { view: around(56, 62), svg: tab(LABEL[i], C.white) }),
    inAtlas(TIPS, `yard_tag_${rank}`, { view: around(78, 86), svg: scaled(1.4, tab(LABEL[i], RANK[i])) }),
]);

export default [...traits, ...tools, ...tipTraits, ...frames, ...tabs];
