// The colours that the game asks for by name, in the order of the palette texture's columns.
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';

const RARITIES = 'common uncommon rare legendary'.split(' ').map(name => `rarity/${name}`);
const GLOBAL =
  'white cream black fluro l_red d_red l_orange l_pink l_yellow d_yellow l_lime l_green d_green l_blue d_blue d_purple l_brown l_grey d_grey ' +
  'trait/stinky challenge_l_purple challenge_d_purple';
export const KEYS = [...RARITIES, ...GLOBAL.split(' ').map(name => `global/${name}`)];

/** Key to '#RRGGBB'. The values are those of the drawings. */
export async function readColours(root) {
  const file = path.join(root, 'art/palette.mjs');
  if (!fs.existsSync(file)) throw new Error('art/palette.mjs is missing');
  const { C } = await import(pathToFileURL(file));
  return Object.fromEntries(
    KEYS.map(key => {
      const value = C[key.split('/').at(-1)];
      if (!value) throw new Error(`art/palette.mjs has no colour for "${key}"`);
      return [key, value];
    }),
  );
}

export const partsOf = hex => {
  const parts = hex.slice(1).match(/../g).map(pair => parseInt(pair, 16));
  return parts.length === 3 ? [...parts, 255] : parts;
};
