// The flea: ringmaster of a circus of one. About 300 x 420 units around (0,0).
import { C } from './palette.mjs';
import { solid, ink, circ, box, put } from './finish.mjs';
const limb = (d, c = '#8C7BE0', w = 13) =>
    `<path d="${d}" fill="none" stroke="${ink}" stroke-width="${w + 13}" stroke-linecap="round" stroke-linejoin="round"/><path d="${d}" fill="none" stroke="${c}" stroke-width="${w}" stroke-linecap="round" stroke-linejoin="round"/>`;
export const flea = (mouth = 'talk') => {
    const skin = '#8C7BE0';
    const hat = put(
        10,
        -128,
        1,
        solid('M-44 6C-52-36-54-66-60-92Q0-116 60-92C54-66 52-36 44 6Z', C.d_red, {
            sw: 8,
            art: `<path d="M-70-30Q0-4 70-30V4Q0 24-70 4Z" fill="${C.l_yellow}"/>`,
        }) + solid('M-80 4Q0 30 80 4Q92 2 88 16Q70 40 0 40Q-70 40-88 16Q-92 2-80 4Z', C.d_red, { sw: 8 }),
        9,
    );
    const eye = x =>
        `<ellipse cx="${x}" cy="-46" rx="25" ry="30" fill="${C.white}" stroke="${ink}" stroke-width="7"/><ellipse cx="${x + 5}" cy="-42" rx="13" ry="16" fill="${ink}"/><circle cx="${x}" cy="-49" r="5" fill="${C.white}"/>`;
    return (
        limb('M-60 96L-104 120L-84 168L-112 172') +
        limb('M52 100L98 126L80 172L108 178') + // springy legs
        limb('M-50 60C-86 82-104 84-124 74', skin, 11) +
        limb('M50 70C84 92 100 96 120 92', skin, 11) +
        limb('M-64 30C-96 36-114 16-120-10') + // waving arm
        solid('M0-112C58-112 92-66 92 4C92 82 56 140 0 140C-56 140-92 82-92 4C-92-66-58-112 0-112Z', skin, {
            sw: 9,
            lite: 6,
            dark: 10,
            art: `<path d="M-100-20Q-78-8-62-14M-100 8Q-80 20-60 12M100-20Q82-10 74-14M100 8Q84 18 74 12" fill="none" stroke="${C.d_purple}" stroke-width="8" stroke-linecap="round"/><path d="M-100 44Q0 92 100 44V160H-100Z" fill="${C.d_red}"/><path d="M-30 60Q0 70 30 60L18 150H-18Z" fill="${C.cream}"/><path d="M-100 44Q0 92 100 44" fill="none" stroke="${ink}" stroke-width="7"/><path d="M-30 66L-16 150M30 66L16 150" stroke="${ink}" stroke-width="6"/>`,
        }) +
        `<circle cy="96" r="6" fill="${ink}"/><circle cy="120" r="6" fill="${ink}"/>` +
        solid('M0 68L-34 50Q-42 68-34 88ZM0 68L34 50Q42 68 34 88Z', C.l_yellow, { sw: 7, lite: 2, dark: 3 }) +
        solid(circ(0, 69, 10), C.l_yellow, { sw: 6, lite: 2, dark: 2 }) +
        eye(-30) +
        eye(34) +
        (mouth === 'talk'
            ? `<path d="M-24 10Q2 18 30 8C32 44-20 48-24 10Z" fill="${C.d_red}" stroke="${ink}" stroke-width="7" stroke-linejoin="round"/><path d="M-10 31Q4 18 18 29Q4 42-10 31Z" fill="${C.l_pink}"/>`
            : `<path d="M-24 12Q2 34 30 10" fill="none" stroke="${ink}" stroke-width="7" stroke-linecap="round"/>`) +
        `<ellipse cx="-60" cy="0" rx="14" ry="9" fill="${C.l_pink}" opacity=".8"/><ellipse cx="64" cy="-2" rx="14" ry="9" fill="${C.l_pink}" opacity=".8"/>` +
        limb('M66 44C98 54 116 30 112 0') +
        solid(box(100, -62, 12, 70, 6), C.l_yellow, { sw: 6, lite: 1, dark: 2 }) +
        solid(circ(106, -68, 12), C.white, { sw: 6, lite: 2, dark: 3 }) + // baton
        limb('M-58-88C-84-98-104-88-112-70', skin, 5) +
        limb('M66-88C92-100 112-92 122-76', skin, 5) +
        solid('M-6-22Q4-32 14-22L10-4Q4 4-2-4Z', C.challenge_l_purple, { sw: 6, lite: 2, dark: 2 }) +
        hat
    );
};
