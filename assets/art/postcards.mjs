// The end of a run is a postcard to the human. Its photos are 690 x 654, from the upper left.
import { C } from './palette.mjs';
import { box, put, solid } from './finish.mjs';
import { paw } from './icons.mjs';
import { flea } from './flea.mjs';
import { flag } from './hud.mjs';
import { cloud, DUSK, fence, hedge, NIGHT, P, planks, SUNNY, turf } from './garden.mjs';
import { yardDog } from './worn.mjs';

export const [WIDTH, HEIGHT] = [690, 654];
const photo = (x, y, g) => `<svg width="${WIDTH}" height="${HEIGHT}" viewBox="${x} ${y} ${WIDTH} ${HEIGHT}">${g}</svg>`;

const SPARK = 'M0-18Q3-3 18 0Q3 3 0 18Q-3 3-18 0Q-3-3 0-18Z';
const STARS = [
    [680, 372, 0.7],
    [790, 440, 0.5],
    [884, 348, 1],
    [980, 430, 0.6],
    [1010, 340, 0.45],
    [1240, 500, 0.7],
    [724, 516, 0.4],
];

// The garden as far as the photo shows it: rasterisers stumble over things that reach far out of a clipped picture.
const [FROM, TO] = [594, 1296];
const behind = t =>
    `<path d="M${FROM} 294H${TO}V960H${FROM}Z" fill="${t.sky}"/>` +
    cloud(772, 404, 0.9, t) +
    P(`M${FROM} 486Q790 376 1080 570Q1200 476 ${TO} 466V800H${FROM}Z`, t.mountain, t.mountainStroke) +
    hedge(700, t, TO - 744, TO) +
    fence(730, 170, t, FROM, TO);
const grass = t => turf(890, t, FROM, TO);

// The run's best dog stands in the middle of each photo. What lies before it is a picture of its own.
export const PHOTO = {
    // the court of a King
    win: (t = DUSK) => photo(600, 300, behind(t) + yardDog(12, 716, 700, -6, '', 1.12) + yardDog(11, 1176, 716, 7, '', 1.15)),
    // no room left, and everybody is happy about it
    lose: (t = SUNNY) =>
        photo(
            600,
            300,
            behind(t) +
                flag(1214, 350, '') +
                planks(622, 470, 56, 440, t) +
                planks(1186, 470, 56, 440, t) +
                yardDog(8, 752, 612, 14, '') +
                yardDog(10, 1084, 612, -9, 'Cool') +
                yardDog(13, 826, 758, 4, '', 0.98) +
                yardDog(11, 1072, 784, -6, '') +
                yardDog(7, 914, 580, -14, 'Sleepy') +
                yardDog(6, 826, 492, -12, '') +
                yardDog(9, 972, 462, 8, '') +
                yardDog(4, 1126, 490, 12, '') +
                yardDog(5, 736, 506, -20, '') +
                yardDog(3, 898, 392, -8, '') +
                yardDog(2, 1050, 372, 16, '') +
                yardDog(1, 970, 348, 4, 'Royal', 1.1),
        ),
    // a parade by night
    endless: (t = NIGHT) =>
        photo(
            600,
            300,
            behind(t) +
                `<circle cx="1130" cy="412" r="62" fill="${C.l_yellow}"/><circle cx="1158" cy="394" r="54" fill="${t.sky}"/>` +
                STARS.map(([x, y, k]) => put(x, y, k, `<path d="${SPARK}" fill="${C.cream}"/>`)).join('') +
                yardDog(9, 716, 788, 5, '', 1) +
                yardDog(8, 1184, 790, -5, 'Friendly', 1),
        ),
};
export const FRONT = {
    win: (t = DUSK) =>
        photo(
            600,
            300,
            yardDog(5, 806, 822, -8, 'Friendly', 1.05) +
                yardDog(1, 1086, 850, 8, '', 1.1) +
                yardDog(3, 1240, 838, 4, '', 1.15) +
                grass(t),
        ),
    lose: (t = SUNNY) => photo(600, 300, grass(t)),
    endless: (t = NIGHT) =>
        photo(600, 300, yardDog(3, 806, 846, 6, '', 1) + yardDog(1, 1092, 853, -6, '', 1) + grass(t)),
};
/// with a King in it
export const whole = (name, t) =>
    PHOTO[name](t) + put(348, 404, 1, yardDog(13, 0, 0, 0, 'Royal', 1.25)) + FRONT[name](t);

export const stamp = () =>
    solid(box(0, 0, 118, 142, 10), C.l_blue, { sw: 7, lite: 4, dark: 5 }) + put(60, 84, 0.34, flea('smile'));
// around the middle of its circles
export const postmark = () =>
    `<g fill="none" stroke="${C.d_purple}" stroke-width="6" opacity=".65"><circle r="56"/><circle r="42"/>` +
    `<path d="M-150-22q17-13 34 0t34 0M-156 4q17-13 34 0t34 0M-150 30q17-13 34 0t34 0" stroke-linecap="round"/></g>` +
    put(0, 2, 1.4, `<g opacity=".65">${paw(C.d_purple)}</g>`);
