// Screens outside a run, and the guide.
import fs from 'fs';
import { C } from './palette.mjs';
import { solid, box, circ, put, text, plate, ink, f } from './finish.mjs';
import { GROUP1, dog } from './dogs.mjs';
import { trait, paw, tag } from './icons.mjs';
import { ITEM } from './items.mjs';
import { cardBack } from './cards.mjs';
import { DECKS } from './decks.mjs';
import { heap } from './heap.mjs';
import { flea } from './flea.mjs';
import { logo } from './logo.mjs';
import { postmark, stamp, whole } from './postcards.mjs';
import { yardDog } from './worn.mjs';
import { SUNNY, DUSK, garden, soil, turf, bowl, ball } from './garden.mjs';
import { gameplay, dim, walls, tags, FIRST } from './yard.mjs';
import { button, roundButton, sign, lines, tooltip, arrow, lock, CROSS, STAR } from './hud.mjs';

export function menu(t = SUNNY) {
    const ground = 962,
        big = 1.2;
    const pile = heap([13, 11, 12, 9, 7, 10, 8, 6, 5, 3, 4], 20, 1270, ground, { seed: 307, zoom: big, tilt: 40 });
    const bx = 1340,
        bw = 470;
    return (
        garden(ground, t) +
        pile.map(b => yardDog(b.s, b.x, b.y, b.a, '', big)).join('') +
        yardDog(2, 1322, ground - 40, 0, '', 1.2) +
        yardDog(3, 1800, ground - 50, 0, '', 1.2) +
        yardDog(1, 1706, ground - 36, 0, '', 1.2) +
        soil(ground + 16, t) +
        turf(ground + 10, t) +
        bowl(1420, ground + 6, t) +
        ball(1580, ground + 10, t) +
        put(214, 108, 0.5, dog(GROUP1[0], 1, { line: 8, px: 100 }), -10) +
        logo(640, 290, 'Scrumble', 1.06) +
        button(bx, 226, bw, 170, 'Play', C.l_green, C.d_green, 100) +
        button(bx, 420, bw, 130, 'Continue', C.l_yellow, C.d_yellow, 64) +
        button(bx, 574, 224, 112, 'Options', C.l_blue, C.d_blue, 44) +
        button(bx + 246, 574, 224, 112, 'Glossary', C.l_pink, '#E0568A', 44) +
        roundButton(1668, 44, C.l_orange, C.d_red, STAR) +
        roundButton(1784, 44, C.cream, C.l_brown, CROSS)
    );
}

const SHOWN = {
    'First Litter': 'firstlitter',
    Misfits: 'misfits',
    'Goody Two Shampoos': 'goodytwoshampoos',
    'Overly Keen': 'overlykeen',
    'Yap Battle': 'yapbattle',
    "That's Showbiz": 'thatsshowbiz',
};
const LITTER = Object.entries(SHOWN).map(([title, key]) => [title, ...DECKS[key]]);
export function deckChoice(t = SUNNY) {
    const at = 2,
        shut = [4, 5],
        [name, colour, emblem] = LITTER[at];
    const slot = i => {
        const on = i === at,
            x = 356 + i * 208;
        return (
            (on ? solid(box(x - 14, 142, 196, 268, 34), C.l_yellow, { sw: 8, lite: 3, dark: 0 }) : '') +
            (shut.includes(i)
                ? put(x, 157, 0.43, cardBack(C.d_grey, C.l_grey, '')) + put(x + 84, 272, 1.5, lock)
                : put(x, 157, 0.43, cardBack(LITTER[i][1], C.cream, LITTER[i][2])))
        );
    };
    const level = (i, label, c, edge, o = {}) =>
        plate(690 + i * 196, 858 + (o.on ? 8 : 0), 182, 104 - (o.on ? 8 : 0), c, edge, {
            r: 32,
            t: o.on ? 6 : 14,
            sw: 8,
        }) +
        text(781 + i * 196, 918 + (o.on ? 6 : 0), label, 42) +
        (o.done
            ? put(862 + i * 196, 862, 0.5, solid(circ(0, 0, 44), C.l_yellow, { sw: 12 }) + put(0, 2, 1.1, STAR))
            : '') +
        (o.shut ? put(862 + i * 196, 866, 0.9, lock) : '');
    return (
        garden(1010, t) +
        turf(1014, t) +
        soil(1050, t) +
        dim +
        [0, 1, 2, 3, 4, 5].map(slot).join('') +
        roundButton(222, 226, C.cream, C.l_brown, arrow(-1)) +
        roundButton(1610, 226, C.cream, C.l_brown, arrow(1)) +
        plate(222, 436, 1484, 598, colour, C.d_blue, { r: 48, t: 18, sw: 9 }) +
        solid(box(244, 458, 1440, 536, 32), C.cream, { sw: 7, lite: 0, dark: 0 }) +
        put(294, 500, 0.82, cardBack(colour, C.cream, emblem), -3) +
        text(690, 562, name, 56, { a: 'start' }) +
        lines(
            690,
            628,
            ['Two trips to the dog wash for', 'every goal you meet, but only', 'four hands to get there.'],
            36,
            { a: 'start' },
        ) +
        text(690, 826, 'How tough?', 40, { a: 'start' }) +
        level(0, 'Easy', C.l_green, C.d_green, { done: true }) +
        level(1, 'Medium', C.l_yellow, C.d_yellow, { on: true }) +
        level(2, 'Hard', C.l_grey, C.d_grey, { shut: true }) +
        solid(box(1300, 500, 356, 238, 30), '#F6D7A6', { sw: 0.01, lite: 0, dark: 0 }) +
        put(1446, 606, 0.58, dog(GROUP1[4], 5, { px: 124, line: 5.5 })) +
        put(1524, 626, 0.44, dog(GROUP1[0], 1, { px: 100, line: 5 })) +
        text(1478, 716, 'Pack one', 36) +
        put(1290, 562, 1, roundButton(0, 0, C.l_blue, C.d_blue, arrow(-1))) +
        put(1570, 562, 1, roundButton(0, 0, C.l_blue, C.d_blue, arrow(1))) +
        button(1300, 788, 356, 176, 'Play', C.l_green, C.d_green, 92) +
        roundButton(40, 44, C.cream, C.l_brown, CROSS) +
        sign(960, 20, 520, 'Pick a deck')
    );
}

const TAGS = fs
    .readFileSync(new URL('tag-icons.txt', import.meta.url), 'utf8')
    .trim()
    .split('\n')
    .map(l => l.split(' '));
export function glossary(t = SUNNY) {
    const x = 120,
        y = 132,
        w = 1680,
        h = 900,
        per = [13, 12],
        locked = k => (k * 7 + 3) % 11 < 2;
    const tab = (i, label, on) => {
        const X = x + 50 + i * 300;
        return (
            solid(
                `M${X} ${y + 40}V${y - 62}Q${X} ${y - 96} ${X + 34} ${y - 96}H${X + 246}Q${X + 280} ${y - 96} ${X + 280} ${y - 62}V${y + 40}Z`,
                on ? C.cream : [C.l_yellow, C.l_green, C.l_blue, C.l_pink][i],
                { sw: 9, lite: 4, dark: 0 },
            ) + text(X + 140, y - 26, label, 48)
        );
    };
    const title = (Y, label, c, n) =>
        plate(x + 60, Y, 320, 68, c, C.l_brown, { r: 24, t: 8, sw: 7 }) +
        text(x + 220, Y + 44, label, 40) +
        text(x + 408, Y + 46, n, 34, { a: 'start', body: 1 });
    const grid = (rarity, key, Y, rows) => {
        const list = TAGS.filter(l => l[1] === key);
        let k = 0,
            s = '';
        for (let r = 0; r < rows; r++)
            for (let i = 0; i < per[r % 2]; i++, k++)
                s +=
                    put(
                        x + 126 + i * 119 + (r % 2) * 59,
                        Y + r * 132,
                        0.56,
                        tag(rarity, list[k][2], { locked: locked(k) }),
                    ) +
                    (k === 4 || k === 19
                        ? put(
                              x + 166 + i * 119 + (r % 2) * 59,
                              Y + r * 132 - 40,
                              1,
                              solid(circ(0, 0, 17), C.d_red, { sw: 6, lite: 2, dark: 2 }),
                          )
                        : '');
        return s;
    };
    return (
        gameplay(t, { carry: false, over: dim, cards: null, lights: null }) +
        tab(1, 'Dogs') +
        tab(2, 'Traits') +
        tab(3, 'Unlocks') +
        plate(x, y, w, h, C.cream, C.l_brown, { r: 44, t: 18, sw: 9 }) +
        tab(0, 'Tags', true) +
        `<path d="M${x + 44} ${y + 6}H${x + 336}V${y + 50}H${x + 44}Z" fill="${C.cream}"/>` +
        title(y + 34, 'Common', C.common, '54 of 66') +
        grid('common', 'C', y + 176, 3) +
        title(y + 506, 'Uncommon', C.uncommon, '51 of 66') +
        grid('uncommon', 'U', y + 646, 2) +
        solid(box(x + w - 52, y + 40, 22, h - 110, 11), '#F6D7A6', { sw: 6, lite: 0, dark: 0 }) +
        solid(box(x + w - 58, y + 36, 34, 220, 17), C.l_orange, { sw: 7, lite: 3, dark: 4 }) +
        tooltip(x + 480, y + 262, 440, [['Fart', ['Merging your biggest dogs', 'brings three Stinky corgis.']]]) +
        roundButton(1784, 44, C.cream, C.l_brown, CROSS)
    );
}

export function postcard(t = DUSK) {
    const w = 1300,
        h = 760,
        px = 690;
    const photo = `<g transform="translate(44 44)">${whole('win', t)}</g>`;
    const row = (y, label, value) =>
        text(790, y, label, 36, { body: 1, a: 'start' }) +
        text(1246, y, value, 46, { a: 'end' }) +
        `<path d="M790 ${y + 20}H1246" stroke="${C.l_brown}" stroke-width="5" stroke-dasharray="2 13" stroke-linecap="round"/>`;
    const card =
        solid(box(0, 0, w, h, 34), C.cream, { sw: 10, lite: 5, dark: 9 }) +
        solid(box(40, 40, px + 8, h - 98, 22), C.white, { sw: 8, lite: 0, dark: 0, art: photo }) +
        put(1136, 58, 1, stamp()) +
        put(1110, 190, 1, postmark()) +
        text(790, 112, 'Dear human,', 50, { a: 'start' }) +
        lines(790, 290, ['we made a King! The yard is', 'ours now. Bring more food.'], 36, { a: 'start' }) +
        row(424, 'Hands', '41') +
        row(500, 'Merges', '126') +
        row(576, 'Best goal', '2,500') +
        row(652, 'Money left', '$58');
    const party = [...Array(46)]
        .map((_, i) => {
            const X = ((i * 433) % 1960) - 20,
                Y = (i * 271) % 1000,
                c = [C.l_red, C.l_yellow, C.l_green, C.l_blue, C.l_pink][i % 5];
            return `<rect x="${X}" y="${Y}" width="26" height="14" rx="4" fill="${c}" transform="rotate(${(i * 47) % 180} ${X} ${Y})"/>`;
        })
        .join('');
    return (
        gameplay(SUNNY, { carry: false, over: dim + party, cards: null, lights: null }) +
        put(318, 96, 1, card, -2) +
        logoLine(700, 150, 'King of the yard!') +
        button(560, 912, 380, 130, 'Play on', C.l_green, C.d_green, 64) +
        button(980, 912, 380, 130, 'Main menu', C.l_yellow, C.d_yellow, 56)
    );
}
const logoLine = (x, y, words) =>
    put(
        x,
        y,
        1,
        text(0, 8, words, 92, { edge: 34, fill: ink }) +
            text(0, 6, words, 92, { edge: 10, edgeColour: C.d_red, fill: C.d_red }) +
            text(0, 0, words, 92, { fill: C.l_yellow }),
        -4,
    );

const stroke = (d, dash = '') =>
    `<path d="${d}" fill="none" stroke="${C.cream}" stroke-width="14" stroke-dasharray="${dash}" stroke-linecap="round" stroke-linejoin="round"/>`;
const drag = stroke('M1150 800C1180 700 1130 630 1062 584', '2 30') + stroke('M1100 572L1042 568L1056 626');
export const guide = (t = SUNNY) =>
    gameplay(t, { carry: false, fresh: true, over: dim + walls(t) + tags([]) + drag, lights: null, cards: FIRST }) +
    solid(
        'M424 236H1176Q1216 236 1216 276V446Q1216 486 1176 486H424Q384 486 384 446L306 470L384 398V276Q384 236 424 236Z',
        C.cream,
        { sw: 9, lite: 5, dark: 0 },
    ) +
    lines(
        800,
        316,
        ['Roll up, roll up! Drag a dog into', 'the yard. Two the same? They', 'pile into a bigger one!'],
        42,
    ) +
    `<path d="M1136 436L1156 462L1176 436Z" fill="${C.d_red}" stroke="${C.d_red}" stroke-width="8" stroke-linejoin="round"/>` +
    put(192, 594, 1.12, flea());
