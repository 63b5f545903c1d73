// Dog Tags: shapes by rarity and the pictograms that lie on them, all with one view and at the size of the collar.
// The ring, around which a tag swings, is in the upper middle: see PIVOT.
// Pictograms: Game-icons, by Lorc, Delapouite and contributors, CC BY 3.0, modified.
import fs from 'node:fs';
import { paw, TAG, tagShape, tagSign } from '../icons.mjs';
import { put } from '../finish.mjs';
import { picture, scaled } from '../picture.mjs';

const COLLAR = 0.6;
const [LEFT, TOP, WIDTH, HEIGHT] = [-108, -124, 216, 226];
const VIEW = [LEFT, TOP, WIDTH, HEIGHT].map(v => v * COLLAR);
const PIVOT = [0.5, (TOP + HEIGHT + 96) / HEIGHT];
const piece = (address, svg, more) => picture(address, VIEW, scaled(COLLAR, svg), { pivot: PIVOT, ...more });

const shapes = Object.keys(TAG).flatMap(rarity => [
    piece(`tag_shape_${rarity}`, tagShape(rarity), { page: 'tags' }),
    piece(`tag_shape_${rarity}_locked`, tagShape(rarity, true), { page: 'tags' }),
]);
const backup = [
    piece('tag_icon_backup', put(0, 0, 2.6, paw())),
    piece(['BlankTag', 'Blank Tag', 'CardArt/Cards/BlankTag', 'CardArt/Cards/Blank Tag'], tagShape('common')),
];

const read = name => fs.readFileSync(new URL(name, import.meta.url), 'utf8');
const signs = new Map(
    read('../tag-icons.txt')
        .trim()
        .split('\n')
        .map(line => line.split(' '))
        .map(([tag, , icon]) => [tag, icon]),
);
const SIZED = new Set(Object.keys(TAG));
const icons = JSON.parse(read('../../words/tags.json')).map(({ class: tag, rarity, icon }) => {
    if (!signs.has(tag)) throw new Error(`art/tag-icons.txt has no pictogram for the tag "${tag}"`);
    const shape = SIZED.has(rarity.toLowerCase()) ? rarity.toLowerCase() : 'common';
    return piece(icon, tagSign(signs.get(tag), shape), { labels: [], page: 'tags' });
});

export default [...shapes, ...backup, ...icons];
