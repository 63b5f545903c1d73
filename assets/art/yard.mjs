// The gameplay screen, 1920 x 1080. Other screens draw it dimmed behind themselves.
import { C } from './palette.mjs';
import { put, box, ink, f } from './finish.mjs';
import { W, H, YARD, LINE, X0, X1, FLOOR, RIM, WALL, HAND, COLLAR, KENNEL, fan, toY } from './layout.mjs';
import { GROUP1, dog } from './dogs.mjs';
import { yardDog } from './worn.mjs';
import { heap } from './heap.mjs';
import { dogCard, itemCard } from './cards.mjs';
import { FROM, TO, SUNNY, garden, planks, soil, turf, bowl, ball } from './garden.mjs';
import { goalBone, handsPaw, money, roundButton, gear, book, collar, kennel, pop, flag } from './hud.mjs';

export const svg = (g, w = W, h = H, x = 0) =>
    `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="${x} 0 ${w} ${h}">${g}</svg>`;
export const TAGS = [
    ['common', 'tennis-ball', 2],
    ['uncommon', 'dog-house', -5],
    ['rare', 'rocket', 3],
    ['legendary', 'jewel-crown', -4],
];
export const dim = `<rect x="${FROM}" y="-340" width="${TO - FROM}" height="1800" fill="${C.challenge_d_purple}" opacity=".62"/>`;

// cards lie from left to right; null keeps the place of the card that is being carried
export const row = cards => {
    const step = HAND.slot + HAND.gap[Math.min(cards.length, 9)];
    return [...cards.keys()]
        .sort((a, b) => !!cards[a] - !!cards[b])
        .map(i =>
            cards[i]
                ? put(HAND.x + i * step, HAND.y + [6, 0, 3, 8][i % 4], HAND.scale, cards[i], [-2, 1, -1, 2][i % 4])
                : `<path d="${box(HAND.x + i * step + 14, HAND.y + 14, 168, 248, 20)}" fill="${ink}" fill-opacity=".14" stroke="${C.cream}" stroke-opacity=".7" stroke-width="6" stroke-dasharray="18 16" stroke-linecap="round"/>`,
        )
        .join('');
};
const MINE = [dogCard(GROUP1[0], 1, ['Barky']), dogCard(GROUP1[2], 3, ['Zoomy', 'Fleas']), itemCard('cheese'), null];

export const hud = ({ fill = 0.58, need = '214', hands = 3, coins = '37' } = {}) =>
    goalBone(92, 54, 356, fill, need) +
    handsPaw(100, 100, hands) +
    money(36, 186, coins, 206) +
    roundButton(1668, 44, C.l_green, C.d_green, book) +
    roundButton(1784, 44, C.l_blue, C.d_blue, gear);
export const tags = (list = TAGS) => collar(COLLAR.x, COLLAR.y, COLLAR.h, list, COLLAR);
export const deck = ({ left = '24', ...o } = {}) => kennel(KENNEL.x, KENNEL.y, left, o);
export const lit = o => tags() + hud() + deck(o);
const atStart = () => tags([]) + hud({ fill: 0.12, need: '150', hands: 5, coins: '10' }) + deck({ left: '7' });

const FALLEN = [12, 10, 11, 9, 7, 8, 5, 6, 4, 3, 6, 5, 2, 1, 3, 2, 1, 4, 1, 7];
const WEARS = { 3: 'Cool', 7: 'Sleepy', 10: 'Royal', 17: 'Showdog' }; // by place in the list
const OVERFLOWING = [...FALLEN, 9, 10, 8, 6, 11, 7, 9, 5, 8, 4, 3, 6, 2];
const piles = {};
const pileOf = list => (piles[list.length] ??= heap(list, X0, X1, FLOOR, { seed: 307, tilt: 44 }));

export const FIRST = [dogCard(GROUP1[0], 1, ['Barky']), dogCard(GROUP1[2], 3), dogCard(GROUP1[0], 1)];
export const walls = t =>
    planks(X0 - 132, WALL, 132, FLOOR - WALL + 20, t) + planks(X1, WALL, 64, FLOOR - WALL + 20, t);
// over: drawn over the yard and under what stays lit (lights; with none, the interface is dimmed too).
// cards: the hand, or none. carry: a dog hangs over the yard. fresh: the first hand of a run. full: the yard overflows
export function gameplay(
    t = SUNNY,
    { over = '', cards = MINE, carry = true, fresh = false, full = false, lights = lit } = {},
) {
    return (
        garden(FLOOR, t) +
        `<path d="M${f(X0 + 16)} ${f(RIM)}H${f(X1 - 10)}" stroke="${full ? C.d_red : C.white}" stroke-width="${full ? 12 : 8}" stroke-dasharray="26 22" stroke-linecap="round"/>` +
        (carry
            ? `<path d="M1010 ${f(toY(4.2) + 70)}V470" stroke="${ink}" stroke-width="6" stroke-dasharray="2 20" stroke-linecap="round" opacity=".35"/>`
            : '') +
        (fresh ? [] : pileOf(full ? OVERFLOWING : FALLEN))
            .map((b, i) => yardDog(b.s, b.x, b.y, b.a, WEARS[i]))
            .join('') +
        (carry ? yardDog(5, 1010, toY(4.2), -5) : '') +
        (fresh || full ? '' : pop(1270, 360, '+24')) +
        (full ? flag(X1 + 32, 64, '4.9') : '') +
        walls(t) +
        soil(FLOOR + 16, t) +
        turf(FLOOR + 10, t) +
        bowl(250, FLOOR + 4, t) +
        ball(1570, FLOOR + 8, t) +
        (lights ? '' : fresh ? atStart() : lit()) +
        over +
        (lights ? lights({ lit: carry }) : '') +
        (cards ? row(cards) : '')
    );
}

// the yard is too full, while three cards are turned over from the deck
export const warning = (t = SUNNY) =>
    gameplay(t, { full: true, carry: false, cards: FIRST }) +
    fan(3)
        .map(([x, y], i) =>
            put(
                x - 98,
                y - 138,
                HAND.scale,
                [dogCard(GROUP1[3], 4, ['Digs']), dogCard(GROUP1[1], 2), itemCard('stick')][i],
            ),
        )
        .join('');
