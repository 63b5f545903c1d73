// What a missed goal brings: things with a temper, never a hurt dog. ±90 units around (0,0).
import { C, COAT } from './palette.mjs';
import { box, circ, ink, put } from './finish.mjs';
import { paw } from './icons.mjs';
import { dog, GROUP1 } from './dogs.mjs';
import { bar, CROWN, DROP, l, S, stare } from './objects.mjs';

const drops = (list, colour = C.l_blue) =>
    list.map(([x, y, k, r = 0]) => put(x, y, k, S(DROP, colour, '', { sw: 6, lite: 2, dark: 3 }), r)).join('');

// dust with three Aces on the run
const DUST =
    'M-90 48C-106 18-80-2-62 6C-62-26-24-34-12-14C8-40 50-34 52-4C84-12 102 20 86 44C80 62 50 68 36 56C20 74-10 72-20 58C-40 72-78 68-90 48Z';
const runner = (x, y, r) =>
    put(x, y, 0.42, dog(GROUP1[0], 1, { px: 84, line: 5, bark: true }) + put(8, -92, 0.8, S(CROWN, C.d_yellow)), r);

// half of a party cracker, torn at its right end
const half = (colour, eye) =>
    S('M-46-22L-84-36L-76-14L-90 2L-76 18L-84 36L-46 24Z', colour) +
    S('M-50-30H-6L-18-16L-2-4L-16 10L-4 30H-50Z', colour, `<path d="M-60-40H-40V40H-60Z" fill="${C.l_yellow}"/>`) +
    eye;
const eye = (x, look) =>
    `<circle cx="${x}" cy="-2" r="11" fill="${C.white}"/><circle cx="${x + look}" cy="1" r="5.5" fill="${ink}"/>`;

const flea = (x, y, r) =>
    put(
        x,
        y,
        1.7,
        l('M-8 3l-5 8M0 5v9M8 3l5 8', 4) +
            S('M-13 0Q-12-11 0-11Q13-11 13 0Q12 9 0 9Q-12 9-13 0Z', C.d_purple, '', { sw: 4, lite: 1.5, dark: 0 }),
        r,
    );

export const DISCIPLINE = {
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
    time_out: () =>
        l('M-42 58L-58 84M42 58L58 84', 18) +
        l('M0-64V-84', 14) +
        [-1, 1].map(m => S(circ(m * 42, -56, 24), C.l_yellow, '', { dark: 5 })).join('') +
        S(circ(0, 8, 68), C.d_red) +
        S(circ(0, 8, 47), C.cream, '', { sw: 7, dark: 5 }) +
        stare(0, 2, { look: [4, 3] }) +
        l('M-14 34Q0 22 14 34', 7),
    growth_spurt: () =>
        bar('M0 34C-30 6 30-14 2-46', 12, C.l_green) +
        S('M-6 12C-44 22-66 4-74-16C-40-28-14-16-6 12Z', C.l_green, l('M-60-10Q-34-8-14 8', 4, C.d_green), {
            dark: 5,
        }) +
        S('M10-12C46-2 68-18 78-40C44-50 18-40 10-12Z', C.l_green, l('M64-34Q38-30 18-16', 4, C.d_green), { dark: 5 }) +
        put(2, -42, 0.95, S(CROWN, C.d_yellow, `<circle cy="-14" r="6" fill="${C.d_red}"/>`)) +
        S('M-46 34H46L34 82Q32 88 24 88H-24Q-32 88-34 82Z', C.l_orange) +
        S(box(-54, 20, 108, 24, 10), C.l_orange, '', { dark: 5 }) +
        stare(0, 63, { gap: 14, r: 9, look: [3, -3], brow: 0 }),
    separation_anxiety: () =>
        bar('M-24-44V-66Q-24-76-14-76H14Q24-76 24-66V-44', 10, C.d_grey) +
        S(
            box(-82, -44, 164, 120, 22),
            C.l_brown,
            `<path d="M-62-50H-44V84H-62ZM44-50H62V84H44Z" fill="${COAT.cocoa[0]}"/>` +
                `<circle cx="-24" cy="54" r="15" fill="${C.l_yellow}"/>${put(-24, 54, 0.62, paw())}` +
                `<path d="M14 44L40 38L44 58L18 64Z" fill="${C.l_blue}"/>`,
        ) +
        stare(0, -8, { gap: 20, r: 14, look: [5, 4], brow: 0 }) +
        l('M-22-22H-4M4-22H22', 7) + // heavy lids: it knows that somebody is leaving
        l('M-10 24Q6 32 16 18', 6),
    vet_bill: () =>
        put(
            0,
            0,
            1,
            S(
                'M-56-88H56V78L38 64L19 80L0 64L-19 80L-38 64L-56 78Z',
                C.white,
                l('M-36-22H4M-36-4H-8M24-22H38M24-4H38', 6, C.l_grey) +
                    `<path d="M-60-92H60V-48H-60Z" fill="${C.l_blue}"/>`,
            ) +
                S('M-10-86H10V-76H20V-56H10V-46H-10V-56H-20V-76H-10Z', C.l_red, '', { sw: 6, lite: 2, dark: 3 }) +
                stare(0, 14, { gap: 18, r: 11 }) +
                S(
                    'M-26 34Q0 44 26 34Q22 58 0 58Q-22 58-26 34Z',
                    C.d_red,
                    `<path d="M-30 30H30V42H-30Z" fill="${C.white}"/>`,
                    {
                        sw: 6,
                        lite: 0,
                        dark: 0,
                    },
                ),
            -7,
        ) + put(58, 46, 0.8, S(circ(0, 0, 30), C.l_yellow) + l('M0-12V12M10-7Q-10-12-8-3Q8 1 8 6Q4 12-10 7', 5)),
    // a shoe after an interesting afternoon
    disobedience: () =>
        put(
            0,
            6,
            1,
            S(
                'M-84-62Q-58-54-32-64C-26-36-8-24 12-20Q18-6 32-14Q40 2 54-6Q58 10 74 10Q90 18 90 44H-84Z',
                C.l_blue,
                `<path d="M-90 16H-50Q-40 40-20 50H-90Z" fill="${C.d_blue}"/>${l('M-26-40L-8-52M-14-26L4-38M2-16L18-28', 7, C.cream)}`,
            ) +
                S(box(-92, 40, 184, 26, 12), C.cream, '', { dark: 5 }) +
                stare(-48, -14, { gap: 17, r: 12, look: [4, 2] }) +
                S('M8 24H38V48Q38 64 23 64Q8 64 8 48Z', C.l_pink, l('M23 28V44', 4, C.d_red), {
                    sw: 6,
                    lite: 2,
                    dark: 4,
                }),
            -6,
        ) + l('M50-34L62-50M74-16L92-26M26-46L28-64', 7),
    separate: () =>
        put(
            0,
            0,
            1,
            S(
                'M0-84L15-34L58-64L38-16L86 0L38 16L58 64L15 34L0 84L-15 34L-58 64L-38 16L-86 0L-38-16L-58-64L-15-34Z',
                C.l_yellow,
            ),
        ) +
        put(-8, 4, 1, half(C.d_purple, eye(-26, 4)), -12) +
        `<g transform="translate(8 4) rotate(12) scale(-1 1)">${half(C.l_red, eye(-26, 4))}</g>`,
    bin_scavenger: () =>
        S('M-50-44H50V10H-50Z', COAT.soot[1], '', { lite: 0, dark: 0 }) +
        stare(-6, -24, { gap: 18, r: 13, look: [3, 4], brow: 0 }) +
        put(
            38,
            -20,
            1,
            S('M-8 6C-4-20 16-36 40-34C30-22 30 0 40 16C22 24 0 22-8 6Z', C.l_yellow, '', { sw: 7, dark: 4 }),
            10,
        ) +
        S(
            'M-62-8H62L50 80Q49 88 40 88H-40Q-49 88-50 80Z',
            C.l_grey,
            l('M-30 8L-25 74M0 8V74M30 8L25 74', 7, C.d_grey),
        ) +
        S(box(-70, -16, 140, 22, 10), C.l_grey, '', { dark: 5 }) +
        put(-8, -56, 1, l('M-14-12V-24H14V-12', 14) + S('M-72 8Q-68-16 0-18Q68-16 72 8Z', C.d_grey), -12),
    down_with_dogs: () =>
        bar('M0 10V84', 12, C.l_brown) +
        put(
            0,
            -28,
            1,
            S(box(-84, -56, 168, 104, 14), C.cream, put(0, 2, 2.4, paw())) +
                `<circle cy="-3" r="42" fill="none" stroke="${C.d_red}" stroke-width="10"/>${l('M-30-33L30 27', 10, C.d_red)}`,
            -4,
        ) +
        flea(-44, 66, -8) +
        flea(46, 62, 12),
    stampede: () =>
        runner(-52, -20, -8) +
        runner(56, -18, 8) +
        runner(2, -38, 0) +
        S(DUST, COAT.oat[0], l('M-56 34Q-40 20-26 34M30 38Q46 24 60 36', 6, COAT.biscuit[1])),
    stuck_inside: () =>
        S(box(-72, -30, 144, 116, 8), C.l_yellow) +
        S(box(-50, -10, 100, 50, 8), C.d_blue, stare(0, 16, { gap: 20, r: 13, look: [0, -4] }), {
            sw: 7,
            lite: 0,
            dark: 0,
        }) +
        S('M-98-18L-8-86Q0-92 8-86L98-18Q104-6 90-6H-90Q-104-6-98-18Z', C.d_purple) +
        bar('M-86 62Q0 80 86 58', 9, C.l_grey) +
        put(
            0,
            66,
            1.15,
            l('M-12-4V-14C-12-32 12-32 12-14V-4', 15) +
                l('M-12-4V-14C-12-32 12-32 12-14V-4', 5, C.l_grey) +
                S(box(-22, -8, 44, 32, 9), C.l_orange, l('M0 4V10', 7), { sw: 6, lite: 2, dark: 4 }),
        ),
    run_away: () =>
        bar('M-66 84L58-66', 11, C.l_brown) +
        put(
            16,
            -14,
            1,
            S('M-8-42L-34-66Q-12-72 4-52Q18-78 40-70L14-40Z', C.d_red, '', { dark: 4 }) +
                S(
                    'M4-46C44-46 70-18 68 16C66 48 40 62 8 62C-26 62-56 46-56 14C-56-18-32-46 4-46Z',
                    C.l_red,
                    [
                        [-34, 30],
                        [-4, 46],
                        [30, 42],
                        [50, 12],
                        [-38, -4],
                        [34, -22],
                    ]
                        .map(([x, y]) => `<circle cx="${x}" cy="${y}" r="7" fill="${C.cream}"/>`)
                        .join(''),
                ) +
                stare(4, 4, { gap: 19, r: 13, look: [5, -2], brow: 0 }) +
                l('M-10 28Q6 40 22 26', 6),
        ) +
        [
            [-72, 22, -20],
            [-88, -12, -30],
        ]
            .map(([x, y, r]) => put(x, y, 0.8, paw(), r))
            .join(''),
    thunderstorm: () =>
        S('M14 10L-18 50H0L-12 90L38 40H16L30 10Z', C.l_yellow) +
        S('M-66 28C-100 28-102-14-70-22C-70-64-24-76-4-48C20-84 78-66 72-22C104-14 100 28 68 28Z', COAT.soot[0]) +
        stare(0, -14, { gap: 24, r: 14, look: [0, 4], brow: 9 }) +
        l('M-14 14Q0 4 14 14', 7, C.l_grey) +
        drops([
            [-58, 56, 1],
            [-34, 76, 0.8],
            [62, 62, 1],
        ]),
    // a mop that shakes itself; a tag flies off
    wet_shake: () =>
        bar('M-4-30L-22-86', 12, C.l_brown) +
        S(
            'M-30-42H22C60-32 76 16 76 60Q66 78 54 60Q46 84 32 64Q22 90 8 66Q-4 90-16 66Q-26 86-38 62Q-48 80-60 60Q-74 72-76 54C-76 12-62-32-30-42Z',
            C.l_grey,
            l('M-46 44Q-46 12-34-18M-18 50Q-16 34-16 28M22 50Q22 38 20 30M52 46Q52 12 38-16', 6, C.d_grey),
        ) +
        stare(0, 4, { gap: 20, r: 14, look: [4, 3], brow: 0 }) +
        drops([
            [-88, -8, 0.9, -60],
            [-80, -44, 1, -40],
            [88, 16, 0.9, 60],
        ]) +
        put(
            66,
            -62,
            0.9,
            `<circle cx="-14" cy="-18" r="8" fill="none" stroke="${ink}" stroke-width="13"/><circle cx="-14" cy="-18" r="8" fill="none" stroke="${C.l_grey}" stroke-width="5"/>` +
                S(circ(0, 0, 24), C.rare, '', { sw: 7, lite: 2, dark: 4 }),
            16,
        ),
};

// Rocks have come to stay.
const stone = (d, moss, face) =>
    S(d, COAT.slate[0], `${moss}${l('M52 6L64 22M-66 34L-56 46M-6-64L8-70', 6, COAT.slate[1])}`) + face;
export const ROCK = {
    rock1: () =>
        stone(
            'M-82 44C-94 6-70-46-34-66C-6-82 42-72 66-38C90-4 92 44 74 64C52 82-60 82-82 44Z',
            `<path d="M-90-20Q-40-4-20-40Q10-30 30-60L20-100H-90Z" fill="${C.l_green}"/>`,
            stare(6, 6, { gap: 22, r: 14, look: [0, 4] }) + l('M-10 42Q6 32 24 42', 7),
        ),
    rock2: () =>
        stone(
            'M-90 40C-92 8-64-24-28-36C10-58 62-44 80-6C94 22 90 56 70 66C30 78-40 78-72 66C-84 62-90 54-90 40Z',
            `<path d="M10-70L100-70V6Q70 8 56-12Q30-8 10-34Z" fill="${C.l_green}"/>`,
            stare(-16, 12, { gap: 22, r: 13, look: [-4, 2], brow: 0 }) +
                l('M-42-2H-22M-10-2H10', 7) +
                l('M-26 44H-4', 7),
        ),
    rock3: () =>
        stone(
            'M-64 60C-78 24-50-26-32-64C-22-86 12-90 28-66C50-32 80 18 72 56C66 78 40 80 0 80C-36 80-58 78-64 60Z',
            `<path d="M-100 44Q-50 40-40 62Q-10 56 4 90H-100Z" fill="${C.l_green}"/>`,
            stare(0, -6, { gap: 18, r: 13, look: [4, -3] }) + l('M-12 32Q2 42 18 28', 7),
        ),
};
