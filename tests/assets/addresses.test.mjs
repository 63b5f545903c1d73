// The names that stand in the code and in the data must be in the catalogue that the build wrote. Those that the game puts
// together from parts stand in assets/addresses.json, and a test of the game walks them through the real loader.
import assert from 'node:assert/strict';
import fs from 'node:fs';
import path from 'node:path';
import test from 'node:test';
import { fileURLToPath } from 'node:url';

const root = path.join(fileURLToPath(new URL('.', import.meta.url)), '../..');
const built = name => path.join(root, 'build/assets', name);
const read = file => JSON.parse(fs.readFileSync(file, 'utf8'));

const catalogue = read(built('catalogue.json')).assets;
const byAddress = new Map(catalogue.map(entry => [entry.address, entry]));
const dataOf = address => read(built(byAddress.get(address).file));

const none = (missing, what) => assert.equal(missing.length, 0, `${missing.length} ${what} missing: ${missing.slice(0, 20).join(', ')}`);

const words = new Map(dataOf('english').LocalKeys.map(({ key, value }) => [key, value]));
const sounds = new Set(dataOf('SoundBank').Entries.map(({ Name }) => Name));

/** Every text in quotes of the game's code that looks like a name of the given kind. */
function namesInCode(shape) {
  const found = new Map();
  for (const file of fs.readdirSync(path.join(root, 'src'), { recursive: true })) {
    if (!/\.(cpp|h|def)$/.test(file)) continue;
    const code = fs.readFileSync(path.join(root, 'src', file), 'utf8').replace(/^\s*\/\/.*$/gm, '');
    for (const [, name] of code.matchAll(/"([^"\\\n]+)"(?!\s*\+)/g))
      if (shape.test(name)) found.set(name, file);
  }
  return [...found];
}

test('Assets.PicturesExist', () => {
  // "entities" also holds templates, which the code builds itself. Texts that end in / or _ are only the first half.
  const folders = new Set([...byAddress].filter(([, { kind }]) => kind === 'sprite').map(([address]) => address.split('/')[0]));
  folders.delete('entities');
  const named = namesInCode(/^[\w-]+\/[\w/-]*[^/_{}]$/).map(([name]) => name).filter(name => folders.has(name.split('/')[0]) && !/\.\w+$/.test(name));
  const tags = read(path.join(root, 'assets/words/tags.json')).map(({ icon }) => icon);
  none([...tags, ...named].filter(address => byAddress.get(address)?.kind !== 'sprite'), 'pictures');
});

test('Assets.CardsOfTheDecksHaveTheirPictures', () => {
  for (const { address } of catalogue.filter(({ type }) => type === 'DeckAsset')) {
    const { Cards } = dataOf(address);
    // An empty image means a dog, whose picture follows from its size.
    const missing = Cards.filter(({ _image, _baseDogPrefab }) => (_image ? !byAddress.has(`CardArt/Cards/${_image}`) : !/^Dog-x([1-9]|10|J|Q|K)$/.test(_baseDogPrefab)));
    none(missing.map(card => JSON.stringify(card)), `pictures of the cards in ${address}`);
    assert.equal(new Set(Cards.map(({ _idName }) => _idName)).size, Cards.length, `${address} has two cards with one id`);
  }
});

test('Assets.SoundsStandInTheBank', () => {
  const named = namesInCode(/^(ui|sfx|vo|foley|env|music)_[\w ]+_(cue|random|layers|loop)$/).map(([name]) => name);
  none(named.filter(name => !sounds.has(name)), 'sounds');
});

test('Assets.TextsExist', () => {
  const families = [...new Set([...words.keys()].map(key => key.split('.')[0]))].join('|');
  const named = namesInCode(new RegExp(`^(${families})(\\.[a-z0-9]+)+$`)).map(([key]) => key).filter(key => !/^(keyword|unlock)\.[a-z0-9]+(\.base)?$/.test(key)); // ids, not texts
  const tips = JSON.parse(fs.readFileSync(new URL('../../assets/words/guide.json', import.meta.url), 'utf8')).map(({ ID }) => ID);
  none(named.filter(key => !words.has(key) && !tips.some(id => id.startsWith(key))), 'texts');
});

test('Assets.TextsHoldNoStrayBraces', () => {
  const wrong = [...words].filter(([key, text]) => /[{}]/.test(text.replace(/\{[0-3]\}/g, '')) || (/^dogtag\..*\.description$/.test(key) && /[{}]/.test(text)));
  assert.deepEqual(wrong, []);
});

test('Assets.FilesOfTheCatalogueExist', () => {
  const files = catalogue.filter(({ file }) => file && !fs.existsSync(built(file)));
  none(files.map(({ file }) => file), 'files');
  const pages = catalogue.filter(({ kind }) => kind === 'sprite').filter(({ page }) => byAddress.get(page)?.kind !== 'texture');
  none(pages.map(({ address }) => address), 'pages');
});
