// Pictures of challenges, disciplines and grooming tools: ±90 units around (0,0), in the finish of the trainer items.
import { C, COAT } from './palette.mjs';
import { solid, ink, circ, box, put } from './finish.mjs';
import { paw } from './icons.mjs';
import { GROUP1, dog } from './dogs.mjs';
const S = (d, c, art = '', o = {}) => solid(d, c, { sw: 8, lite: 4, dark: 8, art, ...o });
const l = (d, w = 6, c = ink) =>
    `<path d="${d}" fill="none" stroke="${c}" stroke-width="${w}" stroke-linecap="round" stroke-linejoin="round"/>`;
const bar = (d, w, c) => l(d, w + 14) + l(d, w, c);

export const EVENT = {
    // challenge: the smallest dog of the deck comes back as something big
    fullmoon: () =>
        S(
            circ(0, -6, 92),
            C.l_yellow,
            `<g fill="${C.d_yellow}" opacity=".6"><circle cx="-46" cy="-44" r="17"/><circle cx="44" cy="-60" r="11"/><circle cx="62" cy="-8" r="14"/><circle cx="-66" cy="10" r="9"/></g>`,
        ) + put(0, 36, 0.62, dog(GROUP1[10], 11, { px: 124, line: 5, bark: true }), -10),
    // disciplines
    the_pound: () =>
        S(
            box(-80, -66, 160, 142, 16),
            COAT.soot[1],
            [-30, 30]
                .map(
                    (x, i) =>
                        `<ellipse cx="${x}" cy="${4 + i * 4}" rx="17" ry="20" fill="${C.white}"/><circle cx="${x + 5}" cy="${9 + i * 4}" r="9" fill="${ink}"/>`,
                )
                .join(''),
        ) +
        [-52, 0, 52].map(x => bar(`M${x}-62V72`, 9, C.l_grey)).join('') +
        S(box(-90, -84, 180, 34, 14), C.d_blue) +
        S(box(-90, 62, 180, 26, 12), C.d_blue) +
        S(box(-18, -72, 36, 32, 8), C.l_yellow, '', { sw: 7, dark: 4 }) +
        l('M0-60V-52', 8),
    big_dinner: () =>
        S(
            'M-66 6C-80-20-54-44-38-36C-36-66 0-74 10-52C24-70 52-58 46-34C68-40 80-14 64 6Z',
            COAT.cocoa[0],
            [
                [-40, -12],
                [-8, -38],
                [18, -16],
                [46, -10],
                [-14, -6],
            ]
                .map(([x, y]) => `<circle cx="${x}" cy="${y}" r="8" fill="${C.l_brown}"/>`)
                .join(''),
        ) +
        S('M-64 0H64L90 74Q92 84 80 84H-80Q-92 84-90 74Z', C.l_red) +
        put(0, 44, 1.35, paw(C.cream)) +
        put(6, -66, 0.8, S('M-38 0L-46-40L-21-22L0-52L21-22L46-40L38 0Q0 12-38 0Z', C.d_yellow)),
    vacuum_cleaner: () =>
        bar('M-18 20C-20-50-66-40-64 10C-63 34-70 52-74 62', 15, C.l_grey) +
        S('M-92 62H-50L-44 86H-98Z', C.d_grey) +
        S('M-34 70C-34 6-6-34 34-34C74-34 92 6 92 70Z', C.d_red, `<path d="M-40 44H96V74H-40Z" fill="${C.cream}"/>`) +
        bar('M10-34C14-62 56-62 60-34', 9, C.d_grey) +
        S(circ(4, 70, 17), C.d_grey, '', { sw: 7, dark: 4 }) +
        S(circ(66, 70, 17), C.d_grey, '', { sw: 7, dark: 4 }) +
        [14, 50]
            .map(
                x =>
                    `<circle cx="${x}" cy="4" r="12" fill="${C.white}"/><circle cx="${x - 4}" cy="7" r="6" fill="${ink}"/>`,
            )
            .join('') +
        l('M0-14L22-8M64-14L42-8', 7),
    // grooming tools
    pamper: () =>
        put(
            0,
            4,
            1,
            bar('M0 22V74', 17, C.l_pink) +
                [-36, -18, 0, 18, 36].map(x => l(`M${x}-44V-80`, 8)).join('') +
                S(box(-62, -52, 124, 76, 34), C.l_pink) +
                put(0, -14, 1.5, paw(C.white)),
            32,
        ),
    wash: () =>
        S(
            box(-74, -34, 148, 92, 34),
            C.l_yellow,
            [
                [-40, -6, 11],
                [6, -14, 8],
                [44, 4, 12],
                [-10, 24, 12],
                [-50, 34, 7],
                [28, 38, 7],
            ]
                .map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${C.d_yellow}"/>`)
                .join(''),
        ) +
        [
            [-50, -46, 24],
            [-8, -60, 30],
            [36, -46, 20],
            [74, -66, 12],
        ]
            .map(([x, y, r]) => S(circ(x, y, r), C.white, '', { sw: 7, dark: 4 }))
            .join(''),
    style: () =>
        bar('M18 24L30 80', 22, C.d_purple) +
        S(
            'M-72-44H10C52-56 88-34 88-4C88 28 52 44 10 30H-72Q-80 30-80 22V-36Q-80-44-72-44Z',
            C.challenge_l_purple,
            `<path d="M-84-50H-54V40H-84Z" fill="${C.d_purple}"/>`,
        ) +
        S(circ(40, -6, 20), C.cream, '', { sw: 7, dark: 4 }) +
        put(40, -4, 0.7, paw(C.d_purple)) +
        l('M-94-28H-104M-94-6H-110M-94 16H-104', 7),
};
