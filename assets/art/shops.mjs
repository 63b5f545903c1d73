// The popups of a run. They stand between the collar and the kennel; what is taken or used lies at the place of the hand.
import { C } from './palette.mjs';
import { solid, box, circ, put, text, plate, ink } from './finish.mjs';
import { POPUP, HAND, COLLAR } from './layout.mjs';
import { GROUP1 } from './dogs.mjs';
import { tag, trait } from './icons.mjs';
import { dogCard, groomCard, disciplineCard } from './cards.mjs';
import { SUNNY } from './garden.mjs';
import { gameplay, dim, lit, hud, tags, deck, row } from './yard.mjs';
import { price, awning, button, sign, SPIN, lines, tooltip } from './hud.mjs';

const { x, y, w, h } = POPUP,
    mid = x + w / 2;
const panel = (c = C.cream) => plate(x, y + 40, w, h - 40, c, C.l_brown, { r: 44, t: 18, sw: 9 });
const inset = (x, y, w, h, c, art) => solid(box(x, y, w, h, 28), c, { sw: 0.01, lite: 0, dark: 0, art });

const basket =
    solid('M-100-40H100L82 74Q80 84 70 84H-70Q-80 84-82 74Z', C.l_orange, {
        sw: 8,
        art: `<path d="M-60-40L-46 90M-20-40L-14 90M20-40L14 90M60-40L46 90M-110 0H110M-110 42H110" stroke="${C.d_yellow}" stroke-width="7"/>`,
    }) +
    ['24" stroke="' + ink, '9" stroke="' + C.l_orange]
        .map(s => `<path d="M-70-44C-70-120 70-120 70-44" fill="none" stroke-linecap="round" stroke-width="${s}"/>`)
        .join('');
const buyZone =
    `<path d="${box(HAND.x, 850, 640, 206, 44)}" fill="${C.cream}" fill-opacity=".14" stroke="${C.cream}" stroke-width="10" stroke-dasharray="30 24" stroke-linecap="round"/>` +
    put(HAND.x + 150, 966, 0.86, basket) +
    text(HAND.x + 268, 970, 'Drag here to buy', 42, { fill: C.cream, a: 'start' });

export function petShop(t = SUNNY) {
    const offers = [
        [GROUP1[0], 1, ['Digs'], 4],
        [GROUP1[3], 4, ['Showdog', 'Sleepy'], 7, '-3'],
        [GROUP1[1], 2, [], 2],
    ];
    const forSale = [
        ['common', 'magnet', 10],
        ['uncommon', 'megaphone', 20],
        ['rare', 'hanging-sign', 30],
    ];
    const top = y + 176,
        shelf = 722,
        pegs = x + 32 + shelf + 20,
        board = w - 64 - shelf - 20;
    const popup =
        panel() +
        inset(x + 32, top, shelf, 436, '#F6D7A6') +
        offers
            .map(
                ([b, s, tr, p, off], i) =>
                    put(x + 58 + i * 229, top + 40, 0.54, dogCard(b, s, tr)) +
                    price(x + 164 + i * 229, top + 362, p, off),
            )
            .join('') +
        inset(
            pegs,
            top,
            board,
            436,
            t.bucket,
            [...Array(70)]
                .map(
                    (_, k) =>
                        `<circle cx="${pegs + 20 + (k % 7) * 36}" cy="${top + 22 + Math.floor(k / 7) * 44}" r="6" fill="${t.bucketStroke}"/>`,
                )
                .join(''),
        ) +
        forSale
            .map(
                ([r, i, p], k) =>
                    put(
                        pegs + 74,
                        top + 22 + k * 138,
                        0.6,
                        `<g transform="translate(0 94)">${tag(r, i)}</g>`,
                        [3, -3, 2][k],
                    ) + price(pegs + 184, top + 84 + k * 138, p),
            )
            .join('') +
        awning(x - 12, y + 8, w + 24, 12) +
        sign(mid, y - 16, 400, 'Pet Shop') +
        button(x + 32, y + 634, 560, 108, '', C.l_blue, C.d_blue) +
        put(x + 92, y + 680, 1, SPIN) +
        text(x + 136, y + 698, 'New stock', 48, { a: 'start' }) +
        price(x + 506, y + 682, 2) +
        button(x + 616, y + 634, w - 648, 108, 'Done', C.l_green, C.d_green, 56);
    // while the shop is open, the tags on the collar show what they sell for
    const sell = [5, 10, 15, 20]
        .map((p, k) => put(COLLAR.x - 118, COLLAR.y + COLLAR.first + 58 + k * COLLAR.step, 0.84, price(0, 0, p)))
        .join('');
    return gameplay(t, { over: dim + popup, cards: null, carry: false, lights: () => lit() + sell }) + buyZone;
}

export function dogWash(t = SUNNY) {
    const mine = [
        [GROUP1[4], 5, ['Fleas']],
        [GROUP1[1], 2, ['Barky']],
        [GROUP1[5], 6, []],
    ];
    const drop = (x, y) =>
        `<path d="M${x} ${y}q12 20 9 29q-9 15-18 0q-3-9 9-29Z" fill="${C.white}" stroke="${C.l_blue}" stroke-width="5"/>`;
    const heads = [0, 1, 2]
        .map(i => {
            const cx = mid - 292 + i * 292;
            return (
                solid(
                    `M${cx - 60} ${y + 178}Q${cx - 56} ${y + 132} ${cx} ${y + 132}T${cx + 60} ${y + 178}Q${cx} ${y + 190} ${cx - 60} ${y + 178}Z`,
                    C.l_grey,
                    { sw: 8 },
                ) + [-44, -16, 14, 42].map((d, k) => drop(cx + d, y + 198 + ((k * 13 + i * 7) % 16))).join('')
            );
        })
        .join('');
    const pipe = ['26" stroke="' + ink, '11" stroke="' + C.l_grey]
        .map(
            s =>
                `<path d="M${x + 60} ${y + 60}V${y + 104}Q${x + 60} ${y + 122} ${x + 84} ${y + 122}H${x + w - 84}Q${x + w - 60} ${y + 122} ${x + w - 60} ${y + 104}V${y + 60}" fill="none" stroke-width="${s}"/>`,
        )
        .join('');
    const edge = y + 556;
    let foam = `M${x + 40} ${edge + 30}`;
    for (let i = 0, X = x + 40; i < 13; i++, X += 75)
        foam += `C${X - 8} ${edge - 44 + ((i * 37) % 24)} ${X + 78} ${edge - 48 + ((i * 23) % 26)} ${X + 75} ${edge + (i < 12 ? 6 : 30)}`;
    for (let i = 0, X = x + 1015; i < 13; i++, X -= 75)
        foam += `Q${X - 36} ${edge + 92 - ((i * 11) % 18)} ${X - 75} ${edge + 30 + (i < 12 ? 10 : 0)}`;
    const popup =
        panel(C.l_blue) +
        inset(
            x + 32,
            y + 84,
            w - 64,
            560,
            '#BDE7E2',
            [...Array(6)]
                .map((_, i) => `<path d="M${x} ${y + 170 + i * 84}H${x + w}" stroke="${C.white}" stroke-width="7"/>`)
                .join('') +
                [...Array(12)]
                    .map(
                        (_, i) =>
                            `<path d="M${x + 74 + i * 84} ${y}V${y + 700}" stroke="${C.white}" stroke-width="7"/>`,
                    )
                    .join(''),
        ) +
        pipe +
        heads +
        mine
            .map(([b, s, tr], i) => put(mid - 410 + i * 292, y + 244, 0.58, dogCard(b, s, tr), [-2, 1, 2][i]))
            .join('') +
        solid(
            `M${x + 40} ${edge + 20}H${x + w - 40}L${x + w - 76} ${y + 712}Q${x + w - 82} ${y + 738} ${x + w - 112} ${y + 738}H${x + 112}Q${x + 82} ${y + 738} ${x + 76} ${y + 712}Z`,
            C.l_pink,
            { sw: 9, lite: 0, dark: 10 },
        ) +
        solid(foam + 'Z', C.white, { sw: 8, lite: 0, dark: 8 }) +
        text(mid - 110, y + 694, 'Drag one tool up: it works on all three.', 34, { body: 1 }) +
        button(x + w - 262, y + 652, 158, 78, 'Skip', C.l_yellow, C.d_yellow, 40) +
        sign(mid, y - 16, 430, 'Dog Wash');
    return (
        gameplay(t, { over: dim + popup, cards: null, carry: false }) +
        row([groomCard('pamper', ['Zoomy']), groomCard('pamper', ['ExtraGood']), groomCard('style')]) +
        tooltip(194, 814, 430, [
            ['Pamper', ['All three dogs get Zoomy.']],
            ['Zoomy', ['Plays again when buried.'], trait('Zoomy')],
        ])
    );
}

const bell =
    solid(circ(0, 78, 17), C.d_grey, { sw: 8 }) +
    solid('M-74 66C-52 40-62-44 0-48C62-44 52 40 74 66Q0 92-74 66Z', C.l_yellow, {
        sw: 8,
        art: `<path d="M-90 40Q0 66 90 40V58Q0 84-90 58Z" fill="${C.d_yellow}"/>`,
    }) +
    solid(circ(0, -58, 14), C.d_yellow, { sw: 8 });
export function discipline(t = SUNNY) {
    const deal = [
        ['the_pound', 'The Pound', ['Every dog in the', 'yard is Crated.']],
        ['big_dinner', 'Big Dinner', ['Up to five dogs', 'become Royal.']],
        ['vacuum_cleaner', 'Vacuum Cleaner', ['A Timid, Royal dog', 'drops into the yard.']],
    ];
    const popup =
        panel() +
        inset(x + 32, y + 150, w - 64, 590, '#F6D7A6') +
        deal
            .map(([e, name, says], i) => {
                const cx = x + 194 + i * 334;
                return (
                    put(cx - 133, y + 176, 0.68, disciplineCard(e)) +
                    text(cx, y + 614, name, 38) +
                    lines(cx, y + 660, says, 32)
                );
            })
            .join('') +
        [-1, 1].map(m => put(mid + m * 412, y + 56, 0.84, bell, m * 16)).join('') +
        sign(mid, y - 16, 640, 'Choose one', C.l_red);
    return (
        gameplay(t, {
            over: dim + popup,
            cards: null,
            carry: false,
            lights: () => tags() + hud({ hands: 0 }) + deck(),
        }) +
        lines(mid, 916, ['No hands left, and the goal is still far away.', 'Pick the trouble you can live with!'], 42, {
            fill: C.cream,
        })
    );
}
