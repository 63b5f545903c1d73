// Options, deck choice, credits and the wheel behind what has been unlocked.
import { C } from '../palette.mjs';
import { DUSK, NIGHT, SNOW, SUNNY } from '../garden.mjs';
import { GROUP1, GROUP2 } from '../dogs.mjs';
import {
    anyView,
    cardEdge,
    CAST,
    cast,
    charm,
    chosen,
    deckPanel,
    heading,
    knob,
    letterLines,
    PANEL_SIZE,
    postDog,
    RADIUS,
    slice,
    SLICES,
    toggle,
    track,
    TRACK,
    VIEW,
    view,
    won,
} from '../panels.mjs';
import { around, picture, scaled } from '../picture.mjs';

const OPTIONS = { labels: [], page: 'options' };
const DECKS = { labels: [], page: 'menu' };

const bar = (name, colour) => {
    const [rim, w] = [TRACK.sw / 2, 60];
    const end = rim + TRACK.r;
    return picture(`options/${name}`, [-rim, -rim, w + 2 * rim, TRACK.h + 2 * rim], track(w, colour), {
        ...OPTIONS,
        border: [end, end - 1, end, end - 1],
    });
};
const THEMES = { sunny: SUNNY, dusk: DUSK, night: NIGHT, snow: SNOW };
const garden = (name, svg) => picture(`themes/${name}`, [0, 0, VIEW.w, VIEW.h], svg, OPTIONS);
const options = [
    bar('track', C.white),
    bar('fill', C.l_orange),
    picture('options/knob', around(88), knob(), OPTIONS),
    picture('options/on', [-5, -5, 188, 94], toggle(true), OPTIONS),
    picture('options/off', [-5, -5, 188, 94], toggle(false), OPTIONS),
    picture('options/charm', [-52, -62, 104, 92], charm(), OPTIONS),
    ...Object.entries(THEMES).map(([name, t]) => garden(name, view(t))),
    garden('random', anyView(Object.values(THEMES))),
];

const [width, height] = PANEL_SIZE;
const panel = (name, svg) =>
    picture(`deckchoice/${name}`, [-5, -5, width + 10, height + 10], svg, { ...DECKS, border: [62, 76, 62, 62] });
const deckChoice = [
    ...Object.entries(deckPanel).map(([name, draw]) => panel(`panel_${name}`, draw())),
    picture('deckchoice/card_edge', [-4, -4, 204, 284], scaled(0.5, cardEdge()), { ...DECKS, density: 2 }),
    picture('deckchoice/won', around(60), won(), { ...DECKS, density: 2 }),
    picture('deckchoice/chosen', [-5, -5, 206, 278], chosen(), DECKS),
];

const CREDITS = { labels: [], page: 'credits' };
const credits = [
    picture('credits/heading', [-420, -120, 840, 300], heading(), CREDITS),
    ...[GROUP1, GROUP2].map((breeds, i) =>
        picture(`credits/pack${i + 1}`, [-30, -CAST.h, CAST.w + 60, CAST.h + 20], cast(breeds), CREDITS),
    ),
];

const half = Math.ceil(RADIUS * Math.sin(Math.PI / SLICES));
const unlock = [
    picture('unlock/slice', [0, -half, RADIUS, 2 * half], slice(), {
        labels: [],
        page: 'unlock',
        density: 1,
        pivot: [0, 0.5],
    }),
];

const letter = [
    picture('letter/dog', [-130, -120, 260, 240], postDog(GROUP1[8]), OPTIONS),
    picture('letter/lines', [0, 0, 828, 158], letterLines(), { ...OPTIONS, density: 1 }),
];

export default [...letter, ...options, ...deckChoice, ...credits, ...unlock];
