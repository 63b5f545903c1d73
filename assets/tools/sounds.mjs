// Collects the recipes in sound/, makes what is missing and lists everything in the sound bank.
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { hashOf, recall } from './cache.mjs';
import { share } from './crew.mjs';
import { SAMPLES, record } from '../sound/instruments.mjs';
import { BUS } from '../sound/make.mjs';

/** Longest first: a song takes as long as fifty barks. */
const GROUPS = {
  SONGS: 'music.mjs',
  PLACES: 'places.mjs',
  YARD: 'recipes-yard.mjs',
  VOICE: 'recipes-voice.mjs',
  TAGS: 'recipes-tags.mjs',
  TRAITS: 'recipes-tags.mjs',
  ITEMS: 'recipes-items.mjs',
  PUNISHMENTS: 'recipes-items.mjs',
  INTERFACE: 'recipes-interface.mjs',
};
/** Every instrument from which recipes take single notes. */
const RECORDED = 'marimba ukulele kalimba glockenspiel celesta woodblock pizzicato vibraphone xylophone mutedTrumpet trombone bassoon timpani';

const withoutComments = text => text.replace(/^\s*\/\/.*$|\/\*\*[\s\S]*?\*\//gm, '');

/** Members of one kind ("cue" or "container") that the rules of mix.json have for a sound. */
function rulesFor(rules, name, kind) {
  const members = {};
  for (const rule of rules.filter(({ names }) => new RegExp(names).test(name))) {
    const { _vcas = [], ...others } = rule[kind] ?? {};
    Object.assign(members, others);
    if (_vcas.length) members._vcas = [...(members._vcas ?? []), ..._vcas];
  }
  return members;
}

/** The sounds as the game's SoundBank reads them. */
function makeBank(sounds, { sounds: rules, landings, merges }) {
  const cuesOf = name => sounds[name].clips.map(_clip => ({ name, _clip, _bus: `Buses/${sounds[name].bus}`, _loop: sounds[name].loop, ...rulesFor(rules, name, 'cue') }));
  const containerOf = (name, cues, more = {}) => ({ type: 'AudioRandomContainer', name, ...rulesFor(rules, name, 'container'), ...more, Cues: cues });
  const assetOf = name => {
    const cues = cuesOf(name);
    const one = cue => ({ type: 'SoundCue', ...cue });
    if (sounds[name].kind === 'random') return containerOf(name, cues);
    if (sounds[name].kind === 'layers') return { type: 'AudioLayerContainer', Heads: cues.map(cue => ({ Asset: one(cue) })) };
    return one(cues[0]);
  };
  const Entries = Object.keys(sounds).map(Name => ({ Name, Asset: assetOf(Name) }));
  for (const surface of landings.surfaces) {
    const cues = cuesOf(`foley_impact_${surface}_random`);
    const Items = Object.entries(landings.steps).map(([step, { FloatMin, FloatMax, ...members }]) => ({
      FloatMin,
      FloatMax,
      Asset: containerOf(`foley_impact_${surface}_${step}_random`, cues, members),
    }));
    Entries.push({ Name: `foley_impact_${surface}_picker`, Asset: { type: 'AudioPicker', ...landings.picker, Items } });
  }
  const Items = Object.entries(merges.sizes).map(([name, [IntMin, IntMax]]) => ({ IntMin, IntMax, Asset: assetOf(name) }));
  Entries.push({ Name: 'sfx_merge_picker', Asset: { type: 'AudioPicker', ...merges.picker, Items } });
  return Entries.sort((a, b) => (a.Name < b.Name ? -1 : 1));
}

/** A file and all that it imports: a sound is made anew when one of them changes. */
function withImports(folder, name, seen = new Map()) {
  if (seen.has(name)) return seen;
  const text = fs.readFileSync(path.join(folder, name), 'utf8');
  seen.set(name, withoutComments(text));
  for (const [, other] of text.matchAll(/(?:from|import\() ?'\.\/([^']+)'/g)) withImports(folder, other, seen);
  return seen;
}

export async function makeSounds(root) {
  const folder = path.join(root, 'sound');
  // FluidSynth would quietly take another set of samples.
  if (!fs.existsSync(SAMPLES)) throw new Error(`The instruments are missing: ${SAMPLES} (run tools/setup)`);
  const samplesSize = fs.statSync(SAMPLES).size;
  const finishing = withoutComments(fs.readFileSync(path.join(folder, 'make.mjs'), 'utf8'));

  const jobs = [];
  for (const [group, source] of Object.entries(GROUPS)) {
    const file = path.join(folder, source);
    const parts = [...withImports(folder, source), ...withImports(folder, 'finish.mjs')].flat();
    for (const [name, { depends = null }] of Object.entries((await import(file))[group])) {
      const other = jobs.find(job => job.name === name);
      if (other) throw new Error(`The sound "${name}" is made twice: sound/${other.source} and sound/${source}`);
      if (!BUS[name.split('_')[0]]) throw new Error(`sound/${source}: "${name}" begins with no known bus`);
      jobs.push({ key: hashOf('sound', name, group, depends, samplesSize, finishing, ...parts), name, group, source, file });
    }
  }
  const missing = jobs.filter(({ key }) => !recall(key));
  if (missing.length) {
    const notes = fs.mkdtempSync(path.join(os.tmpdir(), 'notes-'));
    try {
      await record(RECORDED.split(' '), notes);
      await share(new URL('./make-sound.mjs', import.meta.url), missing, notes);
    } finally {
      fs.rmSync(notes, { recursive: true });
    }
  }

  const entries = [];
  const files = [];
  const sounds = {};
  for (const { key, name } of jobs) {
    const takes = JSON.parse(recall(key));
    const clips = takes.map(({ seconds, channels }, i) => {
      const clip = `sounds/${name.replaceAll(' ', '-')}${takes.length > 1 ? `_${i + 1}` : ''}`;
      files.push({ name: `${clip}.ogg`, key: `${key}-${i}` });
      entries.push({ address: clip, kind: 'sound', file: `${clip}.ogg`, seconds, channels, labels: [] });
      return clip;
    });
    sounds[name] = { kind: name.match(/_(random|layers)$/)?.[1] ?? 'cue', bus: BUS[name.split('_')[0]], loop: name.endsWith('_loop'), clips };
  }
  const mix = JSON.parse(fs.readFileSync(path.join(folder, 'mix.json'), 'utf8'));
  const list = makeBank(sounds, mix);
  const bank = `{"Entries": [\n${list.map(entry => JSON.stringify(entry)).join(',\n')}\n]}\n`;
  files.push({ name: 'data/SoundBank.json', bytes: Buffer.from(bank) });
  entries.push({ address: 'SoundBank', kind: 'data', type: 'SoundBank', file: 'data/SoundBank.json', labels: [] });
  return { entries, files, names: list.map(({ Name }) => Name), made: missing.length };
}
