// The tables beside the drawings are written by hand-run scripts; here they are compared with what the drawings say now.
import assert from 'node:assert/strict';
import fs from 'node:fs';
import path from 'node:path';
import test from 'node:test';
import { fileURLToPath } from 'node:url';
import { TABLES, write } from '../../assets/art/tables.mjs';

const art = path.join(fileURLToPath(new URL('.', import.meta.url)), '../../assets/art');

test('Assets.TablesFollowTheDrawings', () => {
  for (const [name, table] of Object.entries(TABLES))
    assert.equal(fs.readFileSync(path.join(art, 'export', name), 'utf8'), `${write(table())}\n`, `${name} is old: node assets/art/tables.mjs`);
});

test('Assets.OutlinesAreConvex', () => {
  const corner = ([ax, ay], [bx, by], [cx, cy]) => (bx - ax) * (cy - by) - (by - ay) * (cx - bx);
  for (const [group, dogs] of Object.entries(JSON.parse(fs.readFileSync(path.join(art, 'export/shapes.json'), 'utf8'))))
    for (const [name, { polygons }] of Object.entries(dogs))
      for (const p of polygons) {
        assert.ok(p.length >= 3 && p.length <= 8, `${group} ${name}: ${p.length} corners`);
        p.forEach((a, i) => assert.ok(corner(a, p[(i + 1) % p.length], p[(i + 2) % p.length]) > 0, `${group} ${name}: not convex at ${a}`));
      }
});
