// Collects what art/export/ draws, rasterises it and packs it into pages.
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { hashOf, recall } from './cache.mjs';
import { share } from './crew.mjs';
import { PAGE, SHOWN_MARGIN, SMALL_PAGE, pack } from './pack.mjs';

const DENSITY = 1.5;
/** Pictures with one of these labels share pages; the first that fits counts. */
const PAGE_LABELS = ['preloadAsset', 'preloadMatch', 'group1', 'group2'];
/** Needed all of a sudden, while the game goes on: making room for a large page would be felt. */
const SMALL_PAGES = new Set(['tags']);
const COLOUR = /\b(fill|stroke)="([^"]*)"/g;
const KNOWN_COLOUR = /^(none|#[0-9a-f]{3}|#[0-9a-f]{6})$/i;

/** Numbers the ids of a drawing anew, so that it stays the same when others are drawn before it. */
function ownIds(svg) {
  const names = new Map([...svg.matchAll(/\bid="([^"]+)"/g)].map(([, id], i) => [id, `i${i}`]));
  return svg.replace(/(\bid="|url\(#|href="#)([^")]+)/g, (all, before, id) => (names.has(id) ? before + names.get(id) : all));
}

function check(picture, place) {
  const { svg, view, density, labels } = picture;
  const wrong = message => {
    throw new Error(`${place}: ${message}`);
  };
  if (typeof svg !== 'string' || !svg) wrong('has no drawing');
  if (!Array.isArray(view) || view.length !== 4 || !view.every(Number.isFinite) || view[2] <= 0 || view[3] <= 0) wrong(`has no proper view (${view})`);
  if (density !== undefined && !(density > 0)) wrong(`has no proper density (${density})`);
  if (labels !== undefined && !Array.isArray(labels)) wrong('has labels that are no list');
  for (const [, what, colour] of svg.matchAll(COLOUR)) if (!KNOWN_COLOUR.test(colour)) wrong(`unknown colour "${colour}" in ${what}`);
  if (/\b(undefined|NaN)\b/.test(svg)) wrong(`a value is missing in its drawing: ...${svg.slice(Math.max(0, svg.search(/\b(undefined|NaN)\b/) - 60)).slice(0, 90)}...`);
}

async function collect(folder) {
  const pictures = [];
  if (!fs.existsSync(folder)) return pictures;
  for (const file of fs.readdirSync(folder).filter(name => name.endsWith('.mjs')).sort()) {
    const { default: made } = await import(pathToFileURL(path.join(folder, file)));
    const list = typeof made === 'function' ? await made() : made;
    if (!Array.isArray(list)) throw new Error(`art/export/${file}: its default export is no list of pictures`);
    list.forEach((picture, i) => {
      const name = picture.address ?? (picture.atlas && `${picture.atlas}/${picture.name}`);
      if (!name) throw new Error(`art/export/${file}: picture ${i} has neither an address nor an atlas`);
      const place = `art/export/${file}: ${name}`;
      check(picture, place);
      pictures.push({ ...picture, place });
    });
  }
  return pictures;
}

/** Returns the entries of the catalogue and the files { name, key } to lay beside it. */
export async function makePictures(root, { fontFiles, toolsHash }) {
  const pictures = await collect(path.join(root, 'art/export'));
  const fontsHash = hashOf(...fontFiles.map(file => fs.readFileSync(file)));

  const drawings = new Map();
  for (const picture of pictures) {
    const { view, density = DENSITY, border = [0, 0, 0, 0], pivot = [0.5, 0.5] } = picture;
    const svg = ownIds(picture.svg);
    const full = [Math.ceil(view[2] * density - 1e-6), Math.ceil(view[3] * density - 1e-6)];
    const key = hashOf('picture', toolsHash, svg.includes('<text') ? fontsHash : '', svg, view, density);
    if (!drawings.has(key)) drawings.set(key, { key, place: picture.place, svg, view, full, density });
    Object.assign(picture, {
      key,
      full,
      density,
      border: border.map(side => Math.round(side * density)),
      // The full picture may be a part of a pixel larger than the view, to the right and below.
      pivot: [(pivot[0] * view[2] * density) / full[0], 1 - ((1 - pivot[1]) * view[3] * density) / full[1]].map(x => +x.toFixed(5)),
      group: picture.page ?? PAGE_LABELS.find(label => picture.labels?.includes(label)) ?? 'others',
    });
  }
  const heads = new Map();
  const missing = [];
  for (const drawing of drawings.values()) {
    const kept = recall(drawing.key);
    if (kept) heads.set(drawing.key, kept.subarray(0, 16));
    else missing.push(drawing);
  }
  // Large ones first, or a single worker ends up with a backdrop while the others wait.
  missing.sort((a, b) => b.full[0] * b.full[1] - a.full[0] * a.full[1]);
  await share(new URL('./rasterise.mjs', import.meta.url), missing, fontFiles);
  for (const { key } of missing) heads.set(key, recall(key).subarray(0, 16));

  const groups = new Map();
  for (const picture of pictures) {
    picture.rect = [0, 4, 8, 12].map(at => heads.get(picture.key).readUInt32LE(at));
    if (!groups.has(picture.group)) groups.set(picture.group, new Map());
    const [left, top, wide, high] = picture.rect;
    const [width, height] = picture.full;
    picture.goesOn = [left === 0, top === 0, left + wide === width, top + high === height].map(atEdge => atEdge && !!picture.seamless);
    picture.spot = `${picture.group} ${picture.key} ${picture.goesOn}`;
    groups.get(picture.group).set(picture.spot, { spot: picture.spot, key: picture.key, place: picture.place, size: [wide, high], goesOn: picture.goesOn });
  }

  const entries = [];
  const files = [];
  const pagesToDraw = [];
  const spots = new Map();
  for (const [group, items] of [...groups].sort(([a], [b]) => (a < b ? -1 : 1))) {
    pack([...items.values()], SMALL_PAGES.has(group) ? SMALL_PAGE : PAGE).forEach(({ width, height, items: placed }, number) => {
      const address = `pages/${group}-${number}`;
      const content = placed.map(({ item, x, y }) => {
        spots.set(item.spot, { page: address, x, y });
        return { x, y, size: item.size, picture: item.key, goesOn: item.goesOn };
      });
      const key = hashOf('page', toolsHash, width, height, content);
      if (!recall(key)) pagesToDraw.push({ key, width, height, items: content });
      files.push({ name: `${address}.png`, key });
      entries.push({ address, kind: 'texture', file: `${address}.png`, size: [width, height], labels: [] });
    });
  }
  await share(new URL('./draw-page.mjs', import.meta.url), pagesToDraw);

  const atlases = new Map();
  for (const picture of pictures) {
    const { page, x, y } = spots.get(picture.spot);
    const { full, density, pivot, border, labels = [], place } = picture;
    const [left, top, right, bottom] = picture.goesOn.map(does => (does ? 0 : SHOWN_MARGIN));
    const rect = [x - left, y - top, picture.rect[2] + left + right, picture.rect[3] + top + bottom];
    const trim = [picture.rect[0] - left, picture.rect[1] - top];
    const sprite = { page, rect, trim, full, density, pivot, border };
    if (picture.atlas) {
      if (!atlases.has(picture.atlas)) atlases.set(picture.atlas, { address: picture.atlas, kind: 'atlas', labels: [], sprites: {}, place });
      const atlas = atlases.get(picture.atlas);
      if (!picture.name) throw new Error(`${place}: has no name in its atlas`);
      if (atlas.sprites[picture.name]) throw new Error(`${place}: the atlas "${picture.atlas}" has two pictures called "${picture.name}"`);
      atlas.sprites[picture.name] = sprite;
      for (const label of labels) if (!atlas.labels.includes(label)) atlas.labels.push(label);
      continue;
    }
    for (const address of [picture.address, ...(picture.also ?? [])])
      entries.push({ address, kind: 'sprite', name: address === picture.address && picture.name ? picture.name : address, ...sprite, labels, place });
  }
  entries.push(...atlases.values());
  return { entries, files, made: missing.length };
}
