// What traits put on a dog in the yard. Same view as the dog itself, so each lies on it without arithmetic.
import { GROUP1, GROUP2 } from '../dogs.mjs';
import { TRAIT } from '../icons.mjs';
import { LINE, YARD } from '../layout.mjs';
import { worn } from '../worn.mjs';
import { around, picture, scaled } from '../picture.mjs';

const RANKS = ['ace', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine', 'ten', 'jack', 'queen', 'king'];
// Some overlays are named after what the dog wears.
const THING = { Digs: 'dig', Showdog: 'ribbon', ExtraGood: 'sparkles', Royal: 'crown' };

// Small things far apart: most of the picture is empty, so it is kept small.
const SCATTERED = ['sparkles', 'fleas'];

const group = (name, breeds) =>
    breeds.flatMap((breed, i) => {
        const k = YARD[i] / 200;
        const line = LINE[i] / k;
        const at = `entities/dogs/${name}/overlay/${RANKS[i]}`;
        const overlay = (key, svg, density = 1.5) =>
            // Small and large dogs wear the same: their things shrink and grow with them. Each kind has a page of its own:
            // a run meets few of them, and a large page that is seen for the first time holds up its frame.
            picture(
                ['standard', 'miniature', 'royal'].map(size => `${at}_${key}_${size}`),
                around(400 * k),
                scaled(k, svg),
                { labels: [name], page: `${name}-worn-${key}`, density },
            );
        return [
            ...Object.keys(TRAIT).map(trait => {
                const key = THING[trait] ?? trait.toLowerCase();
                return overlay(key, worn(trait, breed, line), SCATTERED.includes(key) ? 1 : 1.5);
            }),
            overlay('miniature_royal', worn('Miniature', breed, line) + worn('Royal', breed, line)),
        ];
    });

export default [...group('group1', GROUP1), ...group('group2', GROUP2)];
