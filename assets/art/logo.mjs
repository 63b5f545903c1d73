import { C } from './palette.mjs';
import { f, ink, put, text } from './finish.mjs';

// a title in tumbling letters: ink behind, red side, yellow face with a white edge
const WIDE = { S: 134, c: 122, r: 104, u: 138, m: 200, b: 142, l: 74, e: 130 };
export const logo = (x, y, word, size = 1) => {
    let back = '',
        side = '',
        face = '',
        p = -[...word].reduce((a, c) => a + WIDE[c], 0) / 2;
    [...word].forEach((c, i) => {
        const turn = [-8, 5, -4, 6, -3, 7, -6, 8][i],
            dy = [4, -6, 8, -4, 6, -10, 2, -4][i];
        const letter = (o, fill, dx = 0, d = 0) =>
            `<g transform="translate(${f(p + WIDE[c] / 2 + dx)} ${dy + d}) rotate(${turn})">${text(0, 0, c, 236, { fill, ...o })}</g>`;
        back += letter({ edge: 54 }, ink, 0, 14);
        side += letter({ edge: 20, edgeColour: C.d_red }, C.d_red, 0, 12);
        face +=
            letter({ edge: 10, edgeColour: C.white }, C.white, -4, -5) +
            letter({ edge: 6, edgeColour: C.l_yellow }, C.l_yellow, 1, 1);
        p += WIDE[c];
    });
    return put(x, y, size, back + side + face);
};
