// Decks, themes, settings, words and the palette: everything that the game reads as JSON.
import fs from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { KEYS, partsOf, readColours } from './colours.mjs';

/** Members that hold the address of a picture, a sound's name in the bank, or the address of other data. */
const PICTURES = new Set(['cardBack', 'cardIcon', 'cardParticle', 'icon', '_icon', 'iconAddress', 'collarAddress', 'bucklesAddress']);
const SOUNDS = new Set(['uiSound', '_sectionAssets']);
const DATA = new Set(['_bank', '_goTo', 'flyImpactVCA', 'collars', 'environments', 'GlobalSoundBank', 'paletteLibraries', 'paletteIDLibrary', 'Languages']);

const ROWS = 30;

/** "#FF6B62" and "@global/l_red" become colours as the game reads them. */
function withColours(value, colours, place) {
  if (Array.isArray(value)) return value.map((item, i) => withColours(item, colours, `${place}/${i}`));
  if (value && typeof value === 'object')
    return Object.fromEntries(Object.entries(value).map(([name, item]) => [name, withColours(item, colours, `${place}/${name}`)]));
  if (typeof value !== 'string' || !/^(@|#[0-9a-f]+$)/i.test(value)) return value;
  const hex = value[0] === '@' ? colours[value.slice(1)] : value;
  if (!/^#([0-9a-f]{6}|[0-9a-f]{8})$/i.test(hex ?? '')) throw new Error(`${place}: unknown colour "${value}"`);
  const [r, g, b, a] = partsOf(hex).map(part => +(part / 255).toFixed(5));
  return { r, g, b, a };
}

function checkReferences(members, known, place) {
  for (const [name, value] of Object.entries(members ?? {})) {
    const here = `${place}/${name}`;
    const wanted = [PICTURES, SOUNDS, DATA].findIndex(set => set.has(name));
    for (const item of [value].flat()) {
      if (typeof item === 'string') {
        if (wanted >= 0 && item && !known[wanted].has(item)) throw new Error(`${here}: there is no ${['picture', 'sound', 'data'][wanted]} "${item}"`);
      } else if (item && typeof item === 'object') {
        checkReferences(item, known, here);
      }
    }
  }
}

function paletteAssets(colours) {
  const gradient = key => ({
    m_mode: 0,
    m_serializedColorKeys: [0, 100].map(time => ({ color: colours[key], time })),
    m_serializedAlphaKeys: [0, 100].map(time => ({ alpha: 1, time })),
  });
  return [
    { address: 'Palette/Ids', type: 'IndexLibrary', members: { items: KEYS.map((key, value) => ({ type: 'IndexItem', key, value })) } },
    { address: 'Palette/Colours', type: 'PaletteLibrary', members: { items: KEYS.map(key => ({ type: 'Swatch', key, value: gradient(key) })) } },
    {
      address: 'Palette/Style',
      type: 'StyleLibrary',
      labels: ['palette'],
      members: { paletteLibraries: ['Palette/Colours'], pointsPerGradient: ROWS },
    },
    { address: 'StyleSettings', type: 'StyleSettings', members: { paletteIDLibrary: 'Palette/Ids' } },
  ];
}

function languageAssets(folder) {
  const read = name => JSON.parse(fs.readFileSync(path.join(folder, name), 'utf8'));
  const { title, isoKey, texts } = read('english.json');
  const all = new Map(Object.entries(texts));
  for (const tag of read('tags.json')) {
    const stem = `dogtag.${tag.id.toLowerCase().replaceAll(' ', '')}`;
    for (const part of ['title', 'description']) {
      const key = `${stem}.${part}`;
      if (all.has(key)) throw new Error(`words/tags.json: the text "${key}" is there twice`);
      all.set(key, tag[part]);
    }
  }
  const LocalKeys = [...all].map(([key, value]) => {
    if (typeof value !== 'string' || !value) throw new Error(`words: the text "${key}" is empty`);
    return { type: 'LocalisationKVP', key, value };
  });
  return [
    { address: 'english', type: 'LocalisationLanguage', members: { title, isoKey, LocalKeys } },
    { address: 'Localisation', type: 'LocalisationManager', members: { Languages: ['english'], fallbackFont: 'fonts/title', fallbackFontThin: 'fonts/text' } },
  ];
}

/** Other entries are those that data may refer to. */
export async function collectData(root, others, soundNames) {
  const colours = await readColours(root);
  const assets = [...paletteAssets(colours), ...languageAssets(path.join(root, 'words'))];
  const folder = path.join(root, 'data');
  for (const name of fs.readdirSync(folder).filter(file => file.endsWith('.json')).sort()) {
    let list;
    try {
      list = JSON.parse(fs.readFileSync(path.join(folder, name), 'utf8'));
    } catch (error) {
      throw new Error(`data/${name}: ${error.message}`);
    }
    for (const asset of list) {
      if (!asset.address || !asset.type) throw new Error(`data/${name}: an entry has no address or no type`);
      assets.push({ ...asset, place: `data/${name}` });
    }
  }

  const pictures = new Set(others.filter(({ kind }) => kind === 'sprite').map(({ address }) => address));
  const known = [pictures, new Set(soundNames), new Set([...assets, ...others].map(({ address }) => address))];
  const entries = [];
  const files = [];
  for (const { address, type, labels = [], members = {}, place = 'words' } of assets) {
    checkReferences(members, known, `${place}: ${address}`);
    const file = `data/${address.replaceAll('/', '.')}.json`;
    files.push({ name: file, bytes: Buffer.from(`${JSON.stringify(withColours(members, colours, `${place}: ${address}`), null, 1)}\n`) });
    entries.push({ address, kind: 'data', type, file, labels, place });
  }
  const tags = JSON.parse(fs.readFileSync(path.join(root, 'words/tags.json'), 'utf8'));
  const { tables } = await import(pathToFileURL(path.join(root, 'art/tables.mjs')));
  for (const [name, table] of Object.entries({ ...tables(), tags: Object.fromEntries(tags.map(tag => [tag.class, tag])) })) {
    const file = `data/tables.${name}.json`;
    files.push({ name: file, bytes: Buffer.from(JSON.stringify(table)) });
    entries.push({ address: `tables/${name}`, kind: 'data', type: 'Table', file, labels: [] });
  }
  // The tips of the guide are one plain list, which the game reads as text.
  files.push({ name: 'data/guide.json', bytes: fs.readFileSync(path.join(root, 'words/guide.json')) });
  entries.push({ address: 'data.guide', kind: 'text', file: 'data/guide.json', labels: [] });
  return { entries, files };
}
