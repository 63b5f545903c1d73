// What endless mode throws at the player. ±90 units around (0,0).
import { C, COAT } from './palette.mjs';
import { box, circ, f, ink, put } from './finish.mjs';
import { paw } from './icons.mjs';
import { dog, GROUP1 } from './dogs.mjs';
import { worn } from './worn.mjs';
import { bar, CROWN, l, S, stare } from './objects.mjs';

const sitting = (size, k, o = {}) => dog(GROUP1[size - 1], size, { px: 200 * k, line: 5.5, ...o });
const sector = (i, n, r) => {
    const at = j => `${f(r * Math.sin((j * 2 * Math.PI) / n))} ${f(-r * Math.cos((j * 2 * Math.PI) / n))}`;
    return `M0 0L${at(i)}A${r} ${r} 0 0 1 ${at(i + 1)}Z`;
};
const WHEEL = [C.l_red, C.l_yellow, C.l_green, C.l_blue, C.challenge_l_purple, C.l_pink, C.l_orange, C.l_lime];
const GOBLIN = {
    ...GROUP1[0],
    coat: [C.stinky, C.d_green],
    marks: `<path d="M-40 24Q0-10 40 24Q30 56 0 56Q-30 56-40 24Z" fill="${C.l_lime}"/>`,
};
const hoop = half => {
    const d = half < 0 ? 'M0-78A46 78 0 0 0 0 78' : 'M0-78A46 78 0 0 1 0 78';
    return (
        l(d, 28) +
        l(d, 14, C.l_red) +
        `<path d="${d}" fill="none" stroke="${C.cream}" stroke-width="14" stroke-dasharray="22 22"/>`
    );
};

export const CHALLENGE = {
    alleyoop: () =>
        hoop(-1) +
        put(2, 0, 0.52, sitting(5, 0.52, { bark: true }), -14) +
        hoop(1) +
        l('M-88 14H-66M-94 34H-72M-84 54H-66', 7),
    borntobewild: () =>
        put(0, 10, 0.74, sitting(7, 0.74) + worn('Cool', GROUP1[6], 7) + worn('Pack', GROUP1[6], 7), -4),
    changeoffate: () =>
        S('M-30 56L-50 90H50L30 56Z', C.l_brown) +
        S(
            circ(0, -2, 80),
            C.cream,
            WHEEL.map((c, i) => `<path d="${sector(i, 8, 90)}" transform="translate(0 -2)" fill="${c}"/>`).join('') +
                `<circle cy="-2" r="64" fill="none" stroke="${C.cream}" stroke-width="4" stroke-dasharray="3 22" stroke-linecap="round"/>`,
        ) +
        S(circ(0, -2, 22), C.cream, '', { dark: 4 }) +
        put(0, -1, 0.9, paw()) +
        S('M-14-96H14L0-62Z', C.d_red, '', { dark: 3 }),
    // a games controller that has been sent to sleep
    dopaminedetox: () =>
        put(
            0,
            12,
            1,
            S(
                'M-52-40H52C84-40 96 20 90 46C86 66 62 64 50 44L42 30H-42L-50 44C-62 64-86 66-90 46C-96 20-84-40-52-40Z',
                COAT.soot[0],
            ) +
                l('M-56-18V6M-68-6H-44', 11, C.l_grey) +
                `<circle cx="46" cy="-16" r="8" fill="${C.l_red}"/><circle cx="64" cy="0" r="8" fill="${C.l_yellow}"/>` +
                l('M-26 0Q-16 10-6 0M8 0Q18 10 28 0', 6, C.cream),
            -6,
        ) +
        put(52, -58, 1, l('M-14-14H14L-14 14H14', 20) + l('M-14-14H14L-14 14H14', 8, C.l_blue)) +
        put(84, -84, 0.6, l('M-14-14H14L-14 14H14', 22) + l('M-14-14H14L-14 14H14', 9, C.l_blue)),
    everest: () =>
        S(
            'M-94 78L-40-14L-22 8L16-56L94 78Z',
            COAT.slate[0],
            `<path d="M-20 8L16-62L54 8L36-4L20 14L4-6Z" fill="${C.white}"/><path d="M-62 22L-40-18L-22 8L-34 24L-46 12Z" fill="${C.white}"/>`,
        ) +
        put(16, -50, 0.72, S(CROWN, C.d_yellow, `<circle cy="-14" r="6" fill="${C.d_red}"/>`)) +
        stare(16, 36, { gap: 20, r: 13, look: [0, -4] }),
    queueetiquette: () =>
        put(-39, -10, 0.46, sitting(3, 0.46)) +
        put(40, -10, 0.46, sitting(3, 0.46, { blink: true })) +
        [-78, 0, 78]
            .map(
                x =>
                    S(box(x - 18, 70, 36, 16, 7), C.d_yellow, '', { dark: 3 }) +
                    bar(`M${x} 14V70`, 7, C.l_yellow) +
                    S(circ(x, 8, 12), C.l_yellow, '', { dark: 4 }),
            )
            .join('') +
        bar('M-78 30Q-39 62 0 30Q39 62 78 30', 10, C.d_red),
    // a school bag with other plans
    purgatory: () =>
        l('M-28 66L-54 84L-70 76M26 66L40 86L62 82', 16) +
        bar('M40-60L62-88', 9, C.l_yellow) +
        put(
            0,
            0,
            1,
            bar('M-20-62Q-20-82 0-82Q20-82 20-62', 8, COAT.cocoa[0]) +
                S(box(-62, -62, 124, 128, 26), C.l_blue) +
                S('M-62-40Q-62-62-36-62H36Q62-62 62-40V-10Q62 8 44 8H-44Q-62 8-62-10Z', C.d_blue) +
                stare(0, -26, { gap: 20, r: 13, look: [5, 2], brow: 0 }) +
                S(box(-11, -4, 22, 26, 8), C.l_yellow, '', { sw: 6, lite: 2, dark: 3 }) +
                put(0, 44, 0.9, paw(C.cream)),
            6,
        ) +
        l('M-92 20H-76M-98 40H-78', 7),
    takeabreath: () =>
        S(
            'M-40-44C-86-30-92 66-48 82C-20 90 20 90 48 82C92 66 86-30 40-44Z',
            C.l_brown,
            `<path d="M-60 40Q0 60 60 40V100H-60Z" fill="${ink}" opacity=".1"/>`,
        ) +
        S('M-42-76L-28-68L-14-78L0-68L14-78L28-68L42-76L34-38Q0-26-34-38Z', C.l_brown, '', { dark: 5 }) +
        l('M-38 8Q-26 20-14 8M14 8Q26 20 38 8', 7) +
        `<ellipse cy="40" rx="9" ry="11" fill="${ink}"/>` +
        `<circle cx="-46" cy="30" r="10" fill="${C.l_pink}"/><circle cx="46" cy="30" r="10" fill="${C.l_pink}"/>`,
    stinkygremlin: () =>
        put(0, 22, 0.68, dog(GOBLIN, 1, { px: 136, line: 5.5, bark: true }) + worn('Stinky', GROUP1[0], 8), 4),
    // the smallest dog of the deck comes back as something big
    fullmoon: () =>
        S(
            circ(0, -6, 92),
            C.l_yellow,
            `<g fill="${C.d_yellow}" opacity=".6"><circle cx="-46" cy="-44" r="17"/><circle cx="44" cy="-60" r="11"/><circle cx="62" cy="-8" r="14"/><circle cx="-66" cy="10" r="9"/></g>`,
        ) + put(0, 36, 0.62, dog(GROUP1[10], 11, { px: 124, line: 5, bark: true }), -10),
};
