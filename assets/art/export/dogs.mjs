// Dogs as they stand in the yard and on their cards. All pictures of a dog have the same view with the middle of the
// body in its centre, so that parts lie over each other without any arithmetic.
import { LABEL } from '../palette.mjs';
import { GROUP1, GROUP2, dog, parts } from '../dogs.mjs';
import { LINE, YARD } from '../layout.mjs';
import { dogFace } from '../cards.mjs';
import { around, picture, scaled } from '../picture.mjs';

// A Royal dog is shown half as large again. Its own picture keeps the outline as heavy as that of its neighbours.
const ROYAL = 1.5;

// The game asks every dog for every part, and the build takes no empty picture: a missing tail is a dot nobody sees.
const NOTHING = '<circle r="4" fill="#FFFFFF" opacity=".006"/>';

const group = (name, breeds) =>
    breeds.flatMap((breed, i) => {
        const size = i + 1;
        const at = `entities/dogs/${name}`;
        const yard = `${at}/yard/${LABEL[i]}`;
        const k = YARD[i] / 200;
        const view = around(360 * k);
        const labels = [name];
        const shown = { px: YARD[i], line: LINE[i] };
        const royal = { px: YARD[i] * ROYAL, line: 2.6 + (YARD[i] * ROYAL) / 75 };
        return [
            picture(`${at}/card/${LABEL[i]}`, [0, 0, 196, 276], scaled(0.5, dogFace(breed, size)), {
                labels,
                density: 2,
            }),
            picture(`${yard}/standard`, view, scaled(k, dog(breed, size, shown)), { labels }),
            // Nothing shows them yet, so they are loaded when asked for.
            picture(`${yard}/royal`, view, scaled(k, dog(breed, size, royal)), {
                labels: [],
                page: `${name}-royal`,
                density: 2,
            }),
            // All dogs of a pack are drawn at once, since their parts share a page.
            ...Object.entries(parts(breed, size, shown)).map(([part, svg]) =>
                picture(`${yard}/parts/${part}`, view, scaled(k, svg || NOTHING), { labels, page: `${name}-parts` }),
            ),
        ];
    });

export default () => [...group('group1', GROUP1), ...group('group2', GROUP2)];
