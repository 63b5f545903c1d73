// The popups of a run. They stand between the collar and the kennel; what is taken or used lies at the place of the hand.
import { C } from './palette.mjs';
import { box, plate, put, text } from './finish.mjs';
import { basket, bell, inset, SAND, WASH } from './popups.mjs';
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
const buyZone =
    `<path d="${box(HAND.x, 850, 640, 206, 44)}" fill="${C.cream}" fill-opacity=".14" stroke="${C.cream}" stroke-width="10" stroke-dasharray="30 24" stroke-linecap="round"/>` +
    put(HAND.x + 150, 966, 0.86, basket()) +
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
        inset(x + 32, top, shelf, 436, SAND) +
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
    const popup =
        panel(C.l_blue) +
        WASH.tiles() +
        WASH.pipe() +
        WASH.showers() +
        mine
            .map(([b, s, tr], i) => put(mid - 410 + i * 292, y + 244, 0.58, dogCard(b, s, tr), [-2, 1, 2][i]))
            .join('') +
        WASH.tub() +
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

export function discipline(t = SUNNY) {
    const deal = [
        ['the_pound', 'The Pound', ['Every dog in the', 'yard is Crated.']],
        ['big_dinner', 'Big Dinner', ['Up to five dogs', 'become Royal.']],
        ['vacuum_cleaner', 'Vacuum Cleaner', ['A Timid, Royal dog', 'drops into the yard.']],
    ];
    const popup =
        panel() +
        inset(x + 32, y + 150, w - 64, 590, SAND) +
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
        [-1, 1].map(m => put(mid + m * 412, y + 56, 0.84, bell(), m * 16)).join('') +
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
