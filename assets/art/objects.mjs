// Strokes and faces for the pictures of events, in the finish of the trainer items.
import { C } from './palette.mjs';
import { ink, solid } from './finish.mjs';

/// a closed shape
export const S = (d, c, art = '', o = {}) => solid(d, c, { sw: 8, lite: 4, dark: 8, art, ...o });
/// a line
export const l = (d, w = 6, c = ink) =>
    `<path d="${d}" fill="none" stroke="${c}" stroke-width="${w}" stroke-linecap="round" stroke-linejoin="round"/>`;
/// a line with an outline: pipes, sticks, ropes
export const bar = (d, w, c) => l(d, w + 14) + l(d, w, c);

/// Two eyes that look at somebody. brow: how far the brows drop towards the middle; 0 leaves them out.
export const stare = (x, y, { gap = 18, r = 12, look = [-4, 3], brow = 7 } = {}) =>
    [-1, 1]
        .map(side => {
            const ex = x + side * gap;
            return (
                `<circle cx="${ex}" cy="${y}" r="${r}" fill="${C.white}"/>` +
                `<circle cx="${ex + look[0]}" cy="${y + look[1]}" r="${r / 2}" fill="${ink}"/>` +
                (brow ? l(`M${ex + side * (r + 2)} ${y - r - brow}L${ex - side * (r - 2)} ${y - r + 1}`, 7) : '')
            );
        })
        .join('');

export const CROWN = 'M-38 0L-46-40L-21-22L0-52L21-22L46-40L38 0Q0 12-38 0Z';
export const DROP = 'M0-14Q13 4 10 10Q6 17 0 17Q-6 17-10 10Q-13 4 0-14Z';
