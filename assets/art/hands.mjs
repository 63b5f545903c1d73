// A gloved hand: it points where a controller stands, and pats dogs.
import { C } from './palette.mjs';
import { box, ink, solid } from './finish.mjs';

// fingers melt into the palm: first all ink, then all white, then the creases between them
const glove = (fingers, palm, creases) => {
    const strokes = (width, colour) =>
        `<path d="${fingers}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
    return (
        solid(box(-26, 40, 52, 34, 12), C.l_red, { sw: 7, lite: 3, dark: 4 }) +
        strokes(32, ink) +
        `<path d="${palm}" fill="${ink}" stroke="${ink}" stroke-width="14" stroke-linejoin="round"/>` +
        strokes(18, C.white) +
        `<path d="${palm}" fill="${C.white}"/>` +
        `<path d="${creases}" fill="none" stroke="${ink}" stroke-width="5" stroke-linecap="round"/>`
    );
};
export const pointing = () =>
    glove(
        'M-14 8V-50M-34 26L-46 8M6-2V6M24 4V10',
        'M-24-2Q-24-10-14-10H24Q34-8 34 8V26Q34 48 14 48H-12Q-28 46-36 28Z',
        'M-4-8V12M15-4V14',
    );
export const patting = () =>
    glove(
        'M-28 6V-34M-9 2V-46M10 2V-44M29 8V-28M-36 28L-54 10',
        'M-38 0H38V26Q36 48 14 48H-14Q-34 46-38 28Z',
        'M-19-22V2M0-28V0M19-24V2',
    );
