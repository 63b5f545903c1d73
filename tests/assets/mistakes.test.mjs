// A slip in the sources stops the build and says where it is, instead of showing as a gap in the game.
import assert from 'node:assert/strict';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import test from 'node:test';
import { fileURLToPath } from 'node:url';
import { collectData } from '../../assets/tools/data.mjs';
import { checkNames } from '../../assets/tools/make-all.mjs';
import { makePictures } from '../../assets/tools/pictures.mjs';

const assets = path.join(fileURLToPath(new URL('.', import.meta.url)), '../../assets');

/** Sources of which some folders are ours and the others those of the game. */
function sources(t, files) {
  const root = fs.mkdtempSync(path.join(os.tmpdir(), 'assets-'));
  t.after(() => fs.rmSync(root, { recursive: true }));
  for (const [name, text] of Object.entries(files)) {
    fs.mkdirSync(path.dirname(path.join(root, name)), { recursive: true });
    fs.writeFileSync(path.join(root, name), text);
  }
  for (const name of ['art', 'words', 'data']) if (!fs.existsSync(path.join(root, name))) fs.symlinkSync(path.join(assets, name), path.join(root, name));
  return root;
}

test('Assets.MistakesInDrawingsStopTheBuild', async t => {
  const cases = {
    'unknown colour "#12345"': { address: 'a/b', view: [0, 0, 9, 9], svg: '<path fill="#12345"/>' },
    'a value is missing': { address: 'a/b', view: [0, 0, 9, 9], svg: '<path d="M0 NaN"/>' },
    'has no drawing': { address: 'a/b', view: [0, 0, 9, 9] },
    'has no proper view': { address: 'a/b', view: [0, 0, 9], svg: '<path/>' },
    'neither an address nor an atlas': { svg: '<path/>' },
  };
  for (const [complaint, picture] of Object.entries(cases)) {
    const root = sources(t, { 'art/export/dogs.mjs': `export default [${JSON.stringify(picture)}]` });
    await assert.rejects(makePictures(root, { fontFiles: [], toolsHash: '' }), ({ message }) => message.startsWith('art/export/dogs.mjs: ') && message.includes(complaint), complaint);
  }
});

test('Assets.MistakesInDataStopTheBuild', async t => {
  const entry = members => JSON.stringify([{ address: 'Decks/Odd', type: 'DeckAsset', members }]);
  const cases = {
    'there is no picture "decks/none"': entry({ cardBack: 'decks/none' }),
    'there is no sound "sfx_none"': entry({ uiSound: 'sfx_none' }),
    'there is no data "Collars/None"': entry({ collars: ['Collars/None'] }),
    'unknown colour "@global/none"': entry({ primaryColor: '@global/none' }),
    'has no address or no type': '[{}]',
    JSON: '[{',
  };
  for (const [complaint, text] of Object.entries(cases)) {
    const root = sources(t, { 'data/odd.json': text });
    await assert.rejects(collectData(root, [], []), ({ message }) => message.startsWith('data/odd.json: ') && message.includes(complaint), complaint);
  }
});

test('Assets.NamesUsedTwiceStopTheBuild', () => {
  const one = { address: 'Crate', labels: [], place: 'one.mjs' };
  assert.throws(() => checkNames([one, { ...one, place: 'two.mjs' }]), /"Crate" is used twice: one.mjs and two.mjs/);
  // What is preloaded is found by its own name too.
  const named = { address: 'cards/crate', name: 'Crate', labels: ['preloadMatch'], place: 'two.mjs' };
  assert.throws(() => checkNames([one, named]), /"Crate" is used twice: one.mjs and two.mjs/);
  checkNames([one, { ...named, labels: [] }]);
});
