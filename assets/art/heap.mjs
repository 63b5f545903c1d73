// Lets dogs fall into a box and rest, so that the pictures show heaps as the game makes them.
import { World, Edge, Polygon, Vec2 } from 'planck';
import { GROUP1, outline } from './dogs.mjs';
import { YARD } from './layout.mjs';
const PX = 100; // canvas units in one physics unit

// sizes: 1 to 13 in the order they fall; answers [{ s, x, y, a }] with a in degrees
export function heap(sizes, x0, x1, floor, { seed = 7, zoom = 1, spread = 1, tilt = 50, at = [] } = {}) {
    const random = () => (seed = (seed * 16807) % 2147483647) / 2147483647;
    const world = new World({ gravity: Vec2(0, 12) }),
        box = world.createBody();
    for (const [a, b, c, d] of [
        [x0, floor, x1, floor],
        [x0, floor, x0, -9000],
        [x1, floor, x1, -9000],
    ])
        box.createFixture(new Edge(Vec2(a / PX, b / PX), Vec2(c / PX, d / PX)), { friction: 0.6 });
    const dogs = sizes.map((s, i) => {
        const shape = GROUP1[s - 1].body,
            k = (YARD[s - 1] * zoom) / 200,
            r = shape.w * k;
        const x = at[i] ?? (x0 + x1) / 2 + (random() - 0.5) * spread * (x1 - x0 - 2 * r);
        const body = world.createBody({
            type: 'dynamic',
            position: Vec2(x / PX, -1),
            angle: ((random() - 0.5) * tilt * Math.PI) / 180,
            angularDamping: 14,
            linearDamping: 0.2,
        });
        for (const turn of [0, 0.5])
            // two polygons of eight corners follow the round body closely
            body.createFixture(new Polygon(outline(shape, 8, turn).map(([x, y]) => Vec2((x * k) / PX, (y * k) / PX))), {
                density: 1,
                friction: 0.5,
                restitution: 0.05,
            });
        body.setActive(false);
        return { s, body };
    });
    for (const { body } of dogs) {
        body.setActive(true);
        for (let n = 0; n < 80; n++) world.step(1 / 60);
    }
    for (let n = 0; n < 600; n++) world.step(1 / 60);
    return dogs.map(({ s, body }) => ({
        s,
        x: body.getPosition().x * PX,
        y: body.getPosition().y * PX,
        a: (body.getAngle() * 180) / Math.PI,
    }));
}
