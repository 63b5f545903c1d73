// The gloved hand that pats dogs.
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
export const patting = () =>
    glove(
        'M-28 6V-34M-9 2V-46M10 2V-44M29 8V-28M-36 28L-54 10',
        'M-38 0H38V26Q36 48 14 48H-14Q-34 46-38 28Z',
        'M-19-22V2M0-28V0M19-24V2',
    );
