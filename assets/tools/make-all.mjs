// Makes pictures, sounds and data, and writes the catalogue that lists them.
import fs from 'node:fs';
import path from 'node:path';
import { hashOf, recall, tidy, writeWhole } from './cache.mjs';
import { makePictures } from './pictures.mjs';
import { collectData } from './data.mjs';
import { collectFonts } from './fonts.mjs';
import { makeSounds } from './sounds.mjs';

/** Labels whose assets are also found by their own names. */
const NAMED = ['preloadAsset', 'preloadMatch'];

export function checkNames(entries) {
  const addresses = new Map();
  for (const entry of entries) {
    const other = addresses.get(entry.address);
    if (other) throw new Error(`The address "${entry.address}" is used twice: ${other.place ?? other.file} and ${entry.place ?? entry.file}`);
    addresses.set(entry.address, entry);
  }
  const names = new Map();
  for (const entry of entries) {
    if (!entry.name || entry.name === entry.address || !entry.labels.some(label => NAMED.includes(label))) continue;
    const other = names.get(entry.name) ?? addresses.get(entry.name);
    if (other) throw new Error(`The name "${entry.name}" is used twice: ${other.place ?? other.file} and ${entry.place ?? entry.file}`);
    names.set(entry.name, entry);
  }
}

function removeOthers(folder, wanted, base = folder) {
  for (const item of fs.readdirSync(folder, { withFileTypes: true })) {
    const file = path.join(folder, item.name);
    if (item.isDirectory()) removeOthers(file, wanted, base);
    else if (!wanted.has(path.relative(base, file))) fs.rmSync(file);
  }
}

export async function makeAll(root, out) {
  const start = Date.now();
  const tools = path.join(root, 'tools');
  const toolsHash = hashOf(...['rasterise.mjs', 'draw-page.mjs', 'pack.mjs', 'png.mjs'].map(name => fs.readFileSync(path.join(tools, name))), fs.readFileSync(path.join(root, 'package-lock.json')));
  const fonts = collectFonts(root);
  const pictures = await makePictures(root, { fontFiles: fonts.sources, toolsHash });
  const sounds = await makeSounds(root);
  const data = await collectData(root, [...pictures.entries, ...sounds.entries], sounds.names);

  const entries = [...pictures.entries, ...sounds.entries, ...fonts.entries, ...data.entries];
  checkNames(entries);
  entries.sort((a, b) => (a.address < b.address ? -1 : 1));

  const files = [...pictures.files, ...sounds.files, ...fonts.files, ...data.files];
  for (const { name, key, bytes } of files) {
    const file = path.join(out, name);
    const content = bytes ?? recall(key);
    fs.mkdirSync(path.dirname(file), { recursive: true });
    if (!fs.existsSync(file) || !fs.readFileSync(file).equals(content)) writeWhole(file, content);
  }
  const lines = entries.map(({ place, ...entry }) => JSON.stringify(entry));
  writeWhole(path.join(out, 'catalogue.json'), `{"assets": [\n${lines.join(',\n')}\n]}\n`);
  removeOthers(out, new Set(['catalogue.json', 'sources', ...files.map(file => file.name)]));
  tidy();

  const megabytes = pictures.entries.reduce((sum, { kind, size }) => sum + (kind === 'texture' ? size[0] * size[1] * 4 : 0), 0) / 2 ** 20;
  const count = kind => entries.filter(entry => entry.kind === kind).length;
  console.log(
    `assets: ${count('sprite')} sprites and ${count('atlas')} atlases on ${count('texture')} pages (${megabytes.toFixed(0)} MB of texture), ` +
      `${count('sound')} sounds, ${count('data')} data files; ${pictures.made + sounds.made} made anew in ${((Date.now() - start) / 1000).toFixed(1)} s`,
  );
}
