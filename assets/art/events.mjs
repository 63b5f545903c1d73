// Pictures of challenges, disciplines and grooming tools: ±90 units around (0,0).
import { C } from './palette.mjs';
import { box, circ, put } from './finish.mjs';
import { paw } from './icons.mjs';
import { CHALLENGE } from './challenges.mjs';
import { DISCIPLINE, ROCK } from './disciplines.mjs';
import { bar, l, S } from './objects.mjs';

const TOOL = {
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

export const EVENT = { ...CHALLENGE, ...DISCIPLINE, ...ROCK, ...TOOL };
