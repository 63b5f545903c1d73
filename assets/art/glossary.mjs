// What the pages of the glossary are made of: tabs, lawns, and dogs that show off a trait.
import { C } from './palette.mjs';
import { circ, put, solid } from './finish.mjs';
import { GROUP1, dog } from './dogs.mjs';
import { trait } from './icons.mjs';
import { worn } from './worn.mjs';
import { cloud, fence, hedge, hills, soil, SUNNY, turf } from './garden.mjs';

export const TAB = { w: 280, h: 96 };
const tabShape = `M0 136V34Q0 0 34 0H246Q280 0 280 34V136Z`;
export const tab = colour => solid(tabShape, colour, { sw: 9, lite: 4, dark: 0 });
/// The open one grows out of the paper, and hides its edge.
export const openTab = () => tab(C.cream) + `<path d="M-6 102H286V146H-6Z" fill="${C.cream}"/>`;

/// A piece of garden, seen from the middle of its upper edge.
export const LAWN = { w: 1616 };
export const lawn = (height, t = SUNNY) => {
    const ground = height - 84;
    const view = [152, 152 + LAWN.w];
    return put(
        -152,
        0,
        1,
        `<path d="M152 0H${152 + LAWN.w}V${height}H152Z" fill="${t.sky}"/>` +
            cloud(520, 90, 0.7, t) +
            cloud(1420, 70, 0.9, t) +
            hills(ground - 60, t) +
            hedge(ground - 110, t, ...view) +
            fence(ground - 100, 130, t, ...view) +
            soil(ground + 10, t) +
            turf(ground + 6, t, ...view),
    );
};

// who wears the trait, if not a Four
const MODEL = {
    Barky: 4,
    Friendly: 8,
    Miniature: 0,
    Showdog: 5,
    Pack: 6,
    ExtraGood: 2,
    Zoomy: 9,
    Crated: 11,
    Timid: 2,
    Fleas: 7,
    Royal: 12,
    Fostered: 1,
    Sleepy: 5,
    Cool: 8,
    Stinky: 6,
};
/// The dog in the origin, the icon 94 to its right.
export const model = name => {
    const size = 76;
    const who = MODEL[name] ?? 3;
    const breed = GROUP1[who];
    const pose = { px: size, line: 3.4, blink: name === 'Sleepy', bark: name === 'Barky' };
    return (
        put(0, 0, size / 200, dog(breed, who + 1, pose) + worn(name, breed, (3.2 * 200) / size)) +
        put(94, -2, 0.86, trait(name))
    );
};

/// Marks what the player hasn't looked at yet.
export const fresh = () => solid(circ(0, 0, 17), C.d_red, { sw: 6, lite: 2, dark: 2 });
