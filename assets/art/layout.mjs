// The gameplay screen in numbers. Canvas units: 1920 x 1080, origin at the upper left.
// World units: origin in the middle of the screen, y up; the screen is 11.06 units high. One world holds the yard and the cards.
export const W = 1920,
    H = 1080,
    UNIT = H / 11.06;
export const toX = x => W / 2 + x * UNIT,
    toY = y => H / 2 - y * UNIT;

// world units
export const PIT = { left: -4.9, right: 4.9, floor: -2.9, line: 3.4 }; // line: the overflow zone begins here
export const DROP = { left: -4.4, right: 4.4, bottom: 4.0, top: 4.4 }; // where a carried dog hangs
export const DOG = [0.6, 0.73, 0.86, 1.0, 1.14, 1.29, 1.46, 1.64, 1.84, 2.06, 2.3, 2.57, 2.86]; // diameters, Ace to King

// canvas units
export const YARD = DOG.map(d => d * UNIT); // the same diameters on the screen
export const LINE = YARD.map(d => 2.6 + d / 75); // and the weight of their outlines
export const X0 = toX(PIT.left),
    X1 = toX(PIT.right),
    FLOOR = toY(PIT.floor),
    RIM = toY(PIT.line),
    WALL = 172;
export const ROCK_SIZE = 0.9 * UNIT; // across, as a rock lies in the yard
export const HAND = { x: 640, y: 838, slot: 196, scale: 0.5, gap: [12, 12, 12, 12, -48, -86, -111, -122, -133, -144] };
export const COLLAR = { x: 416, y: 182, h: 622, first: 76, step: 110 };
export const KENNEL = { x: 1752, y: 648 };
export const POPUP = { x: 506, y: 44, w: 1056, h: 772 };
// cards turned over from the deck stop around this point, on a circle of 1.5 world units, from 110 degrees above to 110 below
export const REVEAL = { x: 1650, y: 440, r: 1.5 * UNIT };
export const fan = n =>
    [...Array(n)].map((_, i) => {
        const a = (((220 / (n - 1)) * i - 110) * Math.PI) / 180;
        return [REVEAL.x - REVEAL.r * Math.cos(a), REVEAL.y + REVEAL.r * Math.sin(a)];
    });
