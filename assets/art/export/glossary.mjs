// The glossary, in pictures that are loaded with it. What only one of its pages shows has a texture of its own, so that
// none is so large that it holds up a frame.
import { C } from '../palette.mjs';
import { put } from '../finish.mjs';
import { lock } from '../hud.mjs';
import { fresh, lawn, LAWN, model, openTab, tab, TAB } from '../glossary.mjs';
import { TRAIT } from '../icons.mjs';
import { around, picture } from '../picture.mjs';

const GLOSSARY = { labels: [], page: 'glossary' };
const DOGS = { labels: [], page: 'glossary-dogs', density: 1 };
const TRAIT_ROWS = { labels: [], page: 'glossary-traits' };
const COLOURS = { yellow: C.l_yellow, green: C.l_green, blue: C.l_blue, pink: C.l_pink };

export default [
    ...Object.entries(COLOURS).map(([name, colour]) =>
        picture(`glossary/tab_${name}`, [-6, -6, TAB.w + 12, TAB.h + 12], tab(colour), GLOSSARY),
    ),
    picture('glossary/tab_open', [-6, -6, TAB.w + 12, TAB.h + 56], openTab(), GLOSSARY),
    ...[340, 452].map((height, i) =>
        picture(`glossary/lawn${i + 1}`, [0, 0, LAWN.w, height], lawn(height), DOGS),
    ),
    ...Object.keys(TRAIT).map(name =>
        picture(`glossary/${name.toLowerCase()}`, [-68, -62, 206, 122], model(name), TRAIT_ROWS),
    ),
    picture('glossary/new', around(44), fresh(), GLOSSARY),
    picture('glossary/lock', around(120), put(0, 0, 1.2, lock), GLOSSARY),
];
