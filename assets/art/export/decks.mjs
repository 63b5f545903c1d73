// Card backs of the starting decks, their small pictures for the kennel and the cards that fly.
import { C } from '../palette.mjs';
import { box, circ, put, solid } from '../finish.mjs';
import { cardBack } from '../cards.mjs';
import { DECKS, LOCKED } from '../decks.mjs';
import { paw } from '../icons.mjs';
import { around, picture, scaled } from '../picture.mjs';

// drawn anew for its size, or its lines would vanish
const flying = colour =>
    solid(box(-26, -37, 52, 74, 9), C.cream, { sw: 5, lite: 2, dark: 3 }) +
    `<path d="${box(-18, -29, 36, 58, 5)}" fill="${colour}"/>` +
    `<path d="${circ(0, 0, 13)}" fill="${C.cream}"/>` +
    put(0, 1, 0.5, paw(colour));

const deck = ([name, [colour, emblem]]) => {
    const back = cardBack(colour, name === 'locked' ? C.l_grey : C.cream, emblem);
    const more = { page: `deck-${name}`, ...(name === 'firstlitter' ? {} : { labels: [] }) };
    return [
        picture(`decks/${name}/back`, [0, 0, 196, 276], scaled(0.5, back), { ...more, density: 2 }),
        picture(`decks/${name}/icon`, [0, 0, 106, 150], scaled(0.27, back), { ...more, density: 2 }),
        picture(`decks/${name}/particle`, around(64, 86), flying(colour), more),
    ];
};

export default Object.entries({ ...DECKS, locked: LOCKED }).flatMap(deck);
