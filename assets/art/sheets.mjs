// Contact sheets, for looking: node assets/art/sheets.mjs [OUT] [WORD]
// Draws all sheets, or those with WORD in their name, as PNG into OUT (build/sheets).
import fs from 'fs';
import path from 'path';
import { fileURLToPath } from 'url';
import { GROUP1, GROUP2, dog } from './dogs.mjs';
import { C, COAT, LABEL, RANK } from './palette.mjs';
import { plate, put, text } from './finish.mjs';
import { FLOOR, LINE, YARD } from './layout.mjs';
import { TRAIT, tag, trait } from './icons.mjs';
import { ITEM } from './items.mjs';
import { EVENT } from './events.mjs';
import { cardBack, challengeCard, disciplineCard, dogCard, groomCard, itemCard } from './cards.mjs';
import { worn } from './worn.mjs';
import { assembled } from './backdrop.mjs';
import * as Garden from './garden.mjs';
import { gameplay, row, svg, walls, warning } from './yard.mjs';
import { discipline, dogWash, petShop } from './shops.mjs';
import { deckChoice, glossary, guide, menu, postcard } from './menus.mjs';
import { button, flag, handsPaw, kennel, price } from './hud.mjs';
import { tables } from './tables.mjs';

const here = path.dirname(fileURLToPath(import.meta.url));
const [out = path.join(here, '../../build/sheets'), word = ''] = process.argv.slice(2);
const { Resvg } = await import('@resvg/resvg-js');
const fontDirs = [path.join(here, '../fonts')];

const t = Garden.SUNNY;
const caption = (x, y, s, size) => text(x, y, s, size, { body: 1 });
const page = (w, h, g, colour = C.cream) => svg(`<rect width="${w}" height="${h}" fill="${colour}"/>${g}`, w, h);
/// things in rows: [name, drawing] each
const table = (list, { columns, step, first, down = 116, scale = 1, colour, size = 24 }) => {
    const rows = Math.ceil(list.length / columns);
    const place = ([name, g], i) => {
        const x = first[0] + (i % columns) * step[0];
        const y = first[1] + Math.floor(i / columns) * step[1];
        return put(x, y, scale, g) + caption(x, y + down, name, size);
    };
    return page(columns * step[0] + 20, rows * step[1] + 20, list.map(place).join(''), colour);
};

const lineup = breeds => {
    const ground = 1090;
    const k = 0.62;
    const widths = YARD.map((d, i) => ((d * breeds[i].body.w) / 100) * k);
    const gap = (1920 - widths.reduce((a, w) => a + w, 0)) / 12;
    let s = Garden.fence(ground - 190, 200, t) + Garden.turf(ground + 8, t);
    let left = 40;
    breeds.forEach((b, i) => {
        const x = i < 7 ? 160 + i * 280 : 300 + (i - 7) * 280;
        const y = i < 7 ? 220 : 580;
        s += put(x, y, b.body.w > 112 ? 0.96 : 1.12, dog(b, i + 1, { px: 224, line: 6 }));
        s += caption(x, y + 165, `${LABEL[i]}  ${b.name}`, 28);
        const d = YARD[i] * k;
        s += put(
            left + widths[i] / 2,
            ground + 2 - (d * b.body.h) / 200,
            d / 200,
            dog(b, i + 1, { px: d, line: LINE[i] * k }),
        );
        s += put(130 + i * 145, 1210, 0.3, dog(b, i + 1, { px: 60, line: 3.2 }));
        left += widths[i] + gap;
    });
    s += caption(1000, 1300, 'on the grass: relative sizes in the yard · below: every dog 60 pixels wide', 24);
    return page(2000, 1330, s, t.sky);
};

// every trait on every dog, at the size of the yard
const wardrobe = breeds => {
    const widths = YARD.map((d, i) => (d * breeds[i].body.w) / 100 + 70); // with room for ears, tails and what is worn
    const left = widths.map((_, i) => widths.slice(0, i).reduce((a, w) => a + w, 0));
    const step = YARD.at(-1) * 1.45;
    const rows = Object.keys(TRAIT).flatMap((k, row) =>
        breeds.map((breed, i) => {
            const d = YARD[i];
            const on = { px: d, line: LINE[i], blink: k === 'Sleepy' };
            return put(
                left[i] + widths[i] / 2,
                (row + 0.55) * step,
                d / 200,
                dog(breed, i + 1, on) + worn(k, breed, (LINE[i] * 200) / d),
            );
        }),
    );
    return page(left.at(-1) + widths.at(-1), Object.keys(TRAIT).length * step, rows.join(''), t.sky);
};

const wornTraits = () =>
    table(
        Object.keys(TRAIT).map((k, i) => {
            const size = ((i * 5 + 4) % 13) + 1;
            const breed = GROUP1[size - 1];
            const wearer = dog(breed, size, { px: 172, line: 5.5, blink: k === 'Sleepy', bark: k === 'Barky' });
            return [k, wearer + worn(k, breed, 6.2)];
        }),
        { columns: 8, step: [240, 330], first: [140, 190], down: 140, scale: 0.86, colour: t.sky, size: 28 },
    );

const cards = () => {
    const list = [
        dogCard(GROUP1[1], 2, ['Barky']),
        dogCard(GROUP1[10], 11, ['Zoomy', 'Royal']),
        itemCard('cheese'),
        cardBack(),
        challengeCard('fullmoon', 5),
        disciplineCard('the_pound'),
        groomCard('pamper', ['Zoomy']),
        itemCard('leash'),
    ];
    return page(
        1800,
        1240,
        list.map((g, i) => put(44 + (i % 4) * 440, 44 + Math.floor(i / 4) * 600, 1, g)).join(''),
        t.sky,
    );
};

// parts of the interface in their other states
const states = () => {
    const nine = [1, 2, 3, 4, 5, 6, 7, 8, 9].map(s => dogCard(GROUP1[s - 1], s, s % 3 ? [] : ['Zoomy']));
    const prices = [0, 1, 2, 5, 10, 20, 50, 100, 200, 300, 400, 500].map(v => [v, false]).concat([[43, true]]);
    return page(
        1920,
        760,
        kennel(170, 240, '24') +
            kennel(440, 240, '24', { lit: true }) +
            kennel(710, 240, '') +
            flag(1180, 90, '4.9') +
            `<path d="M900 224H1150" stroke="${C.l_red}" stroke-width="10" stroke-dasharray="26 22" stroke-linecap="round"/>` +
            Garden.planks(1150, 186, 64, 300, t) +
            [0, 1, 2, 3, 4, 5].map(n => handsPaw(1460 + (n % 3) * 160, 110 + Math.floor(n / 3) * 160, n)).join('') +
            prices
                .map(([v, dear], i) => price(1390 + (i % 4) * 140, 396 + Math.floor(i / 4) * 88, v, 0, dear))
                .join('') +
            put(-580, -370, 1, row(nine)) +
            button(760, 560, 290, 124, 'Ready', C.l_green, C.d_green, 56) +
            plate(1080, 570, 200, 114, C.l_green, C.d_green, { r: 38, t: 6, sw: 9 }) +
            text(1180, 642, 'Pressed', 40),
        t.sky,
    );
};

const palette = () => {
    const swatch = c =>
        `<rect x="-80" y="-42" width="160" height="84" rx="18" fill="${c}" stroke="${C.black}" stroke-width="5"/>`;
    const list = [
        ...Object.entries(C),
        ...Object.entries(COAT).map(([n, c]) => ['coat ' + n, c[0]]),
        ...RANK.map((c, i) => ['size ' + LABEL[i], c]),
    ].map(([n, c]) => [`${n} ${c}`, swatch(c)]);
    return table(list, { columns: 8, step: [200, 150], first: [110, 72], down: 68, colour: C.white, size: 17 });
};

const RARITY = { C: 'common', U: 'uncommon', R: 'rare', L: 'legendary' };
const tags = () => {
    const lines = fs.readFileSync(path.join(here, 'tag-icons.txt'), 'utf8').trim().split('\n');
    const list = lines.map(l => l.split(' ')).map(([name, r, icon]) => [name.slice(0, 17), tag(RARITY[r], icon)]);
    return table(list, { columns: 17, step: [142, 178], first: [76, 96], down: 80, scale: 0.64, size: 15 });
};

const themes = () =>
    page(
        1960,
        1120,
        ['SUNNY', 'DUSK', 'NIGHT', 'SNOW']
            .map((k, i) => put(20 + (i % 2) * 970, 20 + Math.floor(i / 2) * 550, 0.5, svg(gameplay(Garden[k]))))
            .join(''),
        C.black,
    );

// both ways to draw the garden, one above the other
const backdrops = () => {
    const half = (theme, x, own) => {
        const reference =
            Garden.garden(FLOOR, theme) +
            walls(theme) +
            Garden.soil(FLOOR + 16, theme) +
            Garden.turf(FLOOR + 10, theme) +
            Garden.bowl(250, FLOOR + 4, theme) +
            Garden.ball(1570, FLOOR + 8, theme);
        const g = own ? assembled(theme, 'behind') + assembled(theme, 'before') : reference;
        return `<svg x="${x}" y="${own ? 0 : 610}" width="1200" height="600" viewBox="-240 180 2400 1200">${g}</svg>`;
    };
    return page(
        2410,
        1210,
        [Garden.SUNNY, Garden.NIGHT].flatMap((t, i) => [half(t, i * 1210, true), half(t, i * 1210)]).join(''),
    );
};

const named = table => Object.entries(table).map(([k, g]) => [k, g()]);
const SHEETS = {
    'lineup-group1': () => lineup(GROUP1),
    'lineup-group2': () => lineup(GROUP2),
    traits: () =>
        table(
            Object.keys(TRAIT).map(k => [k, trait(k)]),
            { columns: 8, step: [175, 210], first: [110, 110], down: 102, scale: 1.7 },
        ),
    'traits-worn': wornTraits,
    'wardrobe-group1': () => wardrobe(GROUP1),
    'wardrobe-group2': () => wardrobe(GROUP2),
    items: () => table(named({ ...ITEM, ...EVENT }), { columns: 7, step: [243, 240], first: [130, 125] }),
    cards,
    states,
    backdrops,
    palette,
    tags,
    themes,
    'screen-gameplay': () => svg(gameplay()),
    'screen-warning': () => svg(warning()),
    'screen-pet-shop': () => svg(petShop()),
    'screen-dog-wash': () => svg(dogWash()),
    'screen-discipline': () => svg(discipline()),
    'screen-deck-choice': () => svg(deckChoice()),
    'screen-main-menu': () => svg(menu()),
    'screen-guide': () => svg(guide()),
    'screen-glossary': () => svg(glossary()),
    'screen-postcard-win': () => svg(postcard()),
};

// The gameplay screen once more, put together as the game does it: from exported pictures at their places.
const assembledScreen = async () => {
    const pictures = new Map();
    const files = fs.readdirSync(path.join(here, 'export'));
    for (const file of files.filter(f => f.endsWith('.mjs'))) {
        const { default: list } = await import('./export/' + file);
        for (const p of typeof list === 'function' ? list() : list)
            for (const address of [p.address, ...(p.also ?? [])]) pictures.set(address, p);
    }
    const { places } = tables();
    let count = 0;
    const pane = (p, [x, y, w, h], from = p.view) => {
        const id = 'n' + count++;
        const art = p.svg.replace(/(<clipPath id="|url\(#)/g, `$1${id}`);
        return `<svg x="${x}" y="${y}" width="${w}" height="${h}" viewBox="${from.join(' ')}" preserveAspectRatio="none">${art}</svg>`;
    };
    const show = (address, x, y, k = 1) => {
        const [, , w, h] = pictures.get(address).view;
        return pane(pictures.get(address), [x - (w * k) / 2, y - (h * k) / 2, w * k, h * k]);
    };
    const placed = address => show(address, 960 + places[address].at[0], 540 - places[address].at[1]);
    // nine panes: corners keep their size, edges and middle stretch
    const sliced = (address, x, y, w, h) => {
        const p = pictures.get(address);
        const [vx, vy, vw, vh] = p.view;
        const [l, b, r, t] = p.border;
        const columns = [
            [vx, l, x, l],
            [vx + l, vw - l - r, x + l, w - l - r],
            [vx + vw - r, r, x + w - r, r],
        ];
        const rows = [
            [vy, t, y, t],
            [vy + t, vh - t - b, y + t, h - t - b],
            [vy + vh - b, b, y + h - b, b],
        ];
        return rows
            .flatMap(([fromY, fromH, toY, toH]) =>
                columns.map(([fromX, fromW, toX, toW]) => pane(p, [toX, toY, toW, toH], [fromX, fromY, fromW, fromH])),
            )
            .join('');
    };
    const dogs = [
        ['K', 700, 690],
        ['J', 960, 712],
        ['9', 1170, 735],
        ['A', 840, 530],
        ['4', 1320, 785],
        ['6', 1330, 690],
    ];
    const yard = dogs.map(([label, x, y]) => show(`entities/dogs/group1/yard/${label}/standard`, x, y)).join('');
    const parts = ['tail', 'ears_back', 'body', 'paws', 'eyes_shut', 'mouth_open', 'ears_front'];
    const fromParts = parts.map(part => show(`entities/dogs/group1/yard/5/parts/${part}`, 1010, 130)).join('');
    const card = (x, layers) => layers.map(address => show(address, x, 976)).join('');
    const frame = ['cards/background/white/outer', 'cards/border/black/outer'];
    const dogCard = (x, label) =>
        card(x, [
            ...frame,
            `entities/dogs/group1/card/${label}`,
            'cards/border/black/inner',
            `CardArt/Cards/card_corner_${label}`,
        ]);
    const kennel = ['house', 'door_lit'].map(part => placed(`hud/kennel_${part}`)).join('');
    return svg(
        assembled(t, 'behind') +
            placed('hud/line') +
            yard +
            show('entities/dogs/group1/overlay/king_crown_standard', 700, 690) +
            show('entities/dogs/group1/overlay/nine_cool_standard', 1170, 735) +
            fromParts +
            placed('hud/flag') +
            assembled(t, 'before') +
            ['goal_back', 'goal_fill', 'goal_frame', 'hands_3'].map(name => placed('hud/' + name)).join('') +
            sliced('plates/money', 32.5, 182.5, 213, 95) +
            placed('hud/money_2') +
            sliced('plates/round_green', 1664, 40, 104, 108) +
            show('icons/glossary', 1716, 89) +
            sliced('plates/round_blue_pressed', 1780, 40, 104, 108) +
            show('icons/settings', 1832, 97) +
            placed('Collars/Red_collar') +
            placed('Collars/Red_buckles') +
            ['common', 'uncommon', 'rare', 'legendary']
                .map(
                    (r, i) =>
                        show(`tag_shape_${r}`, 416, 306 + i * 110) + show('tag_icon_all_fluff', 416, 306 + i * 110),
                )
                .join('') +
            kennel +
            show('decks/firstlitter/icon', 1752, 740) +
            placed('hud/kennel_roof') +
            placed('hud/kennel_lamp_lit') +
            sliced('plates/count', 1705, 791, 94, 66) +
            dogCard(738, 'A') +
            dogCard(946, 'K') +
            card(1154, [
                'CardArt/Trainers/Backs/trainer_blank_cheese',
                'CardArt/Trainers/Icons/trainer_icon_cheese',
                'CardArt/Cards/card_corner_trainer_cheese',
            ]) +
            sliced('plates/button_yellow', 1400, 900, 400, 139) +
            sliced('flea/balloon', 530, 240, 560, 210),
    );
};
SHEETS['screen-assembled'] = assembledScreen;

// What the game gets, module by module. Each view is a pane; long lists go over several pages.
const exported = async file => {
    const { default: list } = await import('./export/' + file);
    const [width, height] = [2000, 1400];
    const pages = [];
    let [x, y, high, s] = [10, 10, 0, ''];
    const finish = () => pages.push(page(width, height, s, '#b9c9d0'));
    for (const [i, p] of (typeof list === 'function' ? list() : list).entries()) {
        const art = p.svg.replace(/(<clipPath id="|url\(#)/g, `$1p${i}`); // each picture counts its clip paths from 0
        const k = Math.min(1, 600 / p.view[2], 400 / p.view[3]);
        const [w, h] = [p.view[2] * k, p.view[3] * k];
        if (x + w > width) [x, y, high] = [10, y + high + 26, 0];
        if (y + h > height) {
            finish();
            [x, y, high, s] = [10, 10, 0, ''];
        }
        s +=
            `<rect x="${x}" y="${y}" width="${w}" height="${h}" fill="#8a8" fill-opacity=".35"/>` +
            `<svg x="${x}" y="${y}" width="${w}" height="${h}" viewBox="${p.view.join(' ')}">${art}</svg>` +
            text(x, y + h + 12, (p.address ?? p.name).split('/').slice(-2).join('/').slice(-24), 10, {
                body: 1,
                a: 'start',
            });
        x += Math.max(w, 100) + 12;
        high = Math.max(high, h);
    }
    finish();
    return pages;
};
for (const file of fs.readdirSync(path.join(here, 'export')).filter(f => f.endsWith('.mjs')))
    SHEETS['export-' + file.slice(0, -4)] = () => exported(file);

fs.mkdirSync(out, { recursive: true });
for (const [name, draw] of Object.entries(SHEETS)) {
    if (!name.includes(word)) continue;
    const pages = [await draw()].flat();
    pages.forEach((drawing, i) => {
        const image = new Resvg(drawing, { font: { loadSystemFonts: false, fontDirs } });
        const file = path.join(out, name + (pages.length > 1 ? '-' + (i + 1) : '') + '.png');
        fs.writeFileSync(file, image.render().asPng());
        console.log(file);
    });
}
