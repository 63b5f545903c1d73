// Trainer items: ±90 units around (0,0). Each item: outline parts through solid(), few details.
import { C } from './palette.mjs';
import { solid, ink, circ, box, put } from './finish.mjs';
import { paw } from './icons.mjs';
const l = (d, w = 6, c = ink) =>
    `<path d="${d}" fill="none" stroke="${c}" stroke-width="${w}" stroke-linecap="round" stroke-linejoin="round"/>`;
const S = (d, c, art = '', o = {}) => solid(d, c, { sw: 8, lite: 4, dark: 8, art, ...o });
export const BONE =
    'M-48-20H48C44-58 92-56 86-26C108-18 108 18 86 26C92 56 44 58 48 20H-48C-44 58-92 56-86 26C-108 18-108-18-86-26C-92-56-44-58-48-20Z';
export const ITEM = {
    bone: () => put(0, 0, 0.92, S(BONE, C.cream), -28),
    cheese: () =>
        S(
            'M-84 4L52-62Q80-50 84 4V56Q84 64 76 64H-76Q-84 64-84 56Z',
            C.l_yellow,
            `<path d="M-90 4H90V-80H-90Z" fill="${C.white}" opacity=".35"/>${[
                [-46, 34, 13],
                [8, 44, 10],
                [46, 26, 15],
                [-8, 18, 7],
                [80, 54, 12],
            ]
                .map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${C.d_yellow}"/>`)
                .join('')}`,
        ) + l('M-82 4H82', 6),
    shampoo: () =>
        S(box(-18, -92, 36, 34, 8), C.l_grey) +
        S(box(-28, -66, 56, 24, 8), C.white) +
        S(box(-50, -48, 100, 136, 30), C.l_blue, `<path d="M-60 0H60V58H-60Z" fill="${C.white}"/>`) +
        put(0, 30, 1.15, paw(C.d_blue)) +
        S(circ(62, -52, 17), C.white, '', { dark: 4, sw: 6 }) +
        S(circ(84, -16, 10), C.white, '', { dark: 3, sw: 6 }) +
        S(circ(-66, -66, 12), C.white, '', { dark: 3, sw: 6 }),
    trophy: () =>
        l('M-44-56H-78C-84-14-56 8-34 8M44-56H78C84-14 56 8 34 8', 26) +
        l('M-44-56H-78C-84-14-56 8-34 8M44-56H78C84-14 56 8 34 8', 11, C.d_yellow) +
        S('M-12 14H12V60H-12Z', C.d_yellow) +
        S(box(-42, 54, 84, 32, 8), C.cocoa || '#80503B') +
        S('M-52-80H52V-36C52 10 26 28 0 28C-26 28-52 10-52-36Z', C.l_yellow) +
        put(0, -30, 1.3, paw(ink)),
    treat: () =>
        put(
            -16,
            14,
            0.95,
            S(
                'M-70-26Q-56-44-38-26H38Q56-44 70-26Q88-8 70 8Q88 24 70 38Q56 56 38 40H-38Q-56 56-70 38Q-88 24-70 8Q-88-8-70-26Z',
                C.l_brown,
                [
                    [-30, 4],
                    [0, 10],
                    [30, 2],
                ]
                    .map(([x, y]) => `<circle cx="${x}" cy="${y}" r="6" fill="#80503B"/>`)
                    .join(''),
            ),
            -14,
        ) + put(44, -54, 0.6, S(circ(0, 0, 34), C.l_brown, `<circle r="7" fill="#80503B"/>`)),
    scissors: () =>
        put(
            0,
            0,
            1,
            l('M-6 12L30-86', 24) +
                l('M6 12L-30-86', 24) +
                l('M-6 12L30-86', 9, C.l_grey) +
                l('M6 12L-30-86', 9, C.white) +
                [-1, 1]
                    .map(
                        m =>
                            l(`M${m * 8} 20L${m * 24} 36`, 22) +
                            `<circle cx="${m * 36}" cy="56" r="24" fill="none" stroke="${ink}" stroke-width="26"/><circle cx="${m * 36}" cy="56" r="24" fill="none" stroke="${C.l_red}" stroke-width="12"/>`,
                    )
                    .join('') +
                `<circle cy="10" r="8" fill="${C.l_yellow}" stroke="${ink}" stroke-width="5"/>`,
        ),
    doorbell: () =>
        S(box(-50, -88, 100, 176, 30), C.l_brown, l('M-60-24Q0-12 60-26M-60 40Q0 54 60 38', 5, '#A86F52')) +
        [-68, 68].map(y => `<circle cy="${y}" r="6" fill="${ink}"/>`).join('') +
        S(circ(0, 0, 40), C.d_yellow) +
        S(circ(0, 0, 23), C.cream, '', { sw: 7, dark: 5 }) +
        put(0, 1, 0.8, paw(C.d_yellow)),
    stick: () =>
        put(
            0,
            6,
            1,
            S(
                'M-86 16Q-92-4-74-6L2-14L34-52Q44-62 54-52Q62-42 54-32L32-8L74-12Q90-12 90 2Q88 14 76 16L-70 30Q-84 30-86 16Z',
                C.l_brown,
                l('M-62 12L-20 8M10 4H44', 5, '#80503B'),
            ) + S('M50-50Q48-86 86-92Q94-56 50-50Z', C.l_green, l('M56-56L74-78', 4, C.d_green), { sw: 7, dark: 5 }),
            -22,
        ),
    trimmer: () =>
        put(
            0,
            4,
            1,
            S('M-30-44L-34-84L-22-66L-14-88L-4-68L4-88L14-68L22-88L26-66L36-84L30-44Z', C.l_grey, '', {
                sw: 7,
                dark: 5,
            }) +
                S(box(-40, -52, 80, 30, 10), C.white, '', { dark: 5 }) +
                S('M-36-24H36Q44 30 30 74Q26 90 0 90Q-26 90-30 74Q-44 30-36-24Z', C.l_blue) +
                S(box(-11, -8, 22, 38, 11), C.cream, '', { sw: 6, lite: 2, dark: 3 }) +
                put(0, 56, 0.9, paw(C.d_blue)),
            24,
        ),
    leash: () => {
        const d = 'M-34 34C-92 18-88-78-22-80C46-82 52-6 4 18C-36 38-30 78 14 72C40 68 52 52 60 38';
        return (
            l(d, 30) +
            l(d, 15, C.d_red) +
            l('M-72-26C-70-52-54-68-26-70', 5, C.white) +
            l('M-30-10L-52 52', 26) +
            l('M-30-10L-52 52', 11, C.l_yellow) +
            put(
                64,
                24,
                1,
                l('M0-4V-20C-22-26-22-62 4-62C26-62 26-40 16-34', 22) +
                    l('M0-4V-20C-22-26-22-62 4-62C26-62 26-40 16-34', 8, C.l_grey) +
                    S(box(-15, -10, 30, 24, 8), C.l_grey, '', { sw: 7, dark: 4 }),
                14,
            )
        );
    },
    ribbon: () =>
        S('M-10 4L-52 78L-26 72L-12 88L8 18Z', C.d_purple) +
        S('M10 4L52 78L26 72L12 88L-8 18Z', C.d_purple) +
        [-1, 1]
            .map(
                m =>
                    `<g transform="scale(${m} 1)">` +
                    S(
                        'M8-14C30-62 82-66 86-40C90-20 90 10 84 26C76 46 30 30 8 2Z',
                        C.d_purple,
                        l('M22-12Q48-26 66-26M24-2Q46 4 62 10', 5, C.challenge_d_purple),
                    ) +
                    '</g>',
            )
            .join('') +
        S(box(-22, -30, 44, 44, 14), C.l_yellow),
    dogwash: () =>
        l('M-46 70V84M46 70V84', 22) +
        S('M-84-8H84Q82 46 62 66Q54 74 40 74H-40Q-54 74-62 66Q-82 46-84-8Z', C.l_blue) +
        put(0, 34, 1.3, paw(C.d_blue)) +
        S(
            'M-80 0C-102-14-90-44-66-40C-66-66-30-74-18-54C-8-82 36-80 40-54C60-68 88-50 78-28C98-20 92 4 76 2C70 14 52 14 46 4C36 16 18 14 12 4C2 16-16 14-22 4C-34 14-50 12-54 2C-62 10-74 8-80 0Z',
            C.white,
            `<path d="M-54-22A14 14 0 0 1-34-34M6-34A16 16 0 0 1 30-44" fill="none" stroke="${C.l_blue}" stroke-width="5" stroke-linecap="round"/>`,
        ) +
        S(circ(56, -80, 10), C.white, '', { sw: 6, lite: 2, dark: 3 }) +
        S(circ(-64, -74, 8), C.white, '', { sw: 6, lite: 2, dark: 2 }),
    petshop: () =>
        S(box(-66, -30, 132, 114, 8), C.cream, `<path d="M-70 44H70V90H-70Z" fill="${C.l_brown}"/>`) +
        S(box(-48, -4, 58, 48, 8), C.l_blue, '', { sw: 7, dark: 4 }) +
        put(-19, 22, 0.9, paw()) +
        S('M22 84V14Q22 4 36 4Q50 4 50 14V84Z', C.l_green, '', { sw: 7, dark: 4 }) +
        [-2, -1, 0, 1, 2]
            .map(i =>
                S(
                    `M${i * 34 - 17} -78H${i * 34 + 17}V-28Q${i * 34 + 17}-10 ${i * 34}-10Q${i * 34 - 17}-10 ${i * 34 - 17}-28Z`,
                    i % 2 ? C.cream : C.l_red,
                    '',
                    { sw: 7, lite: 1, dark: 0 },
                ),
            )
            .join(''),
};

// Each one's colour and the halo behind it, a shade deeper or lighter. In addresses, some have a name of their own.
export const TRAINER = {
    leash: [C.l_green, C.d_green],
    dogwash: [C.common, C.l_blue, 'dog_wash'],
    petshop: [C.l_red, C.d_red, 'pet_shop'],
    bone: [C.l_brown, C.cream],
    cheese: [C.l_orange, C.l_yellow],
    doorbell: [C.l_yellow, C.d_yellow, 'bell'],
    ribbon: [C.challenge_l_purple, C.d_purple, 'style'],
    scissors: [C.l_grey, C.d_grey, 'trim'],
    shampoo: [C.l_blue, C.d_blue],
    stick: [C.l_lime, C.l_green],
    treat: [C.d_yellow, C.l_yellow],
    trimmer: [C.uncommon, C.d_green],
    trophy: [C.l_pink, C.d_red],
};
/// All, with their names in addresses.
export const ITEM_NAMES = Object.entries(TRAINER).map(([item, [, , name = item]]) => [item, name]);
