import assert from 'node:assert/strict';
import test from 'node:test';
import { tables } from '../../assets/art/tables.mjs';

test('Assets.OutlinesAreConvex', () => {
  const corner = ([ax, ay], [bx, by], [cx, cy]) => (bx - ax) * (cy - by) - (by - ay) * (cx - bx);
  for (const [group, dogs] of Object.entries(tables().shapes))
    for (const [name, { polygons }] of Object.entries(dogs))
      for (const p of polygons) {
        assert.ok(p.length >= 3 && p.length <= 8, `${group} ${name}: ${p.length} corners`);
        p.forEach((a, i) => assert.ok(corner(a, p[(i + 1) % p.length], p[(i + 2) % p.length]) > 0, `${group} ${name}: not convex at ${a}`));
      }
});
