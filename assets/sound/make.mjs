// Makes one sound of the list, with all its takes.
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { dice, lengthOf } from './signal.mjs';
import { encode, finish, loop, write } from './finish.mjs';
import { useRecordings } from './instruments.mjs';

export const BUS = { ui: 'UI', sfx: 'SFX', foley: 'Foley', vo: 'VO', env: 'Environment', music: 'Music' };
const TAKES = { random: 4, layers: 3 };
const MORE_TAKES = { sfx_tag_trigger_random: 6, ui_card_draw_random: 6, foley_impact_default_random: 6, foley_impact_yard_random: 6 };
const LOOP_SECONDS = 1;

async function takesOf(name, group, entry) {
  if (group === 'SONGS') return [await (await import('./music.mjs')).play(entry)];
  if (group === 'PLACES') return [entry()];
  const count = name.includes('_dog_') ? 3 : (MORE_TAKES[name] ?? TAKES[name.split('_').at(-1)] ?? 1);
  return Array.from({ length: count }, (_, take) => {
    const sound = entry.make(dice(`${name} ${take}`), take);
    return [name.endsWith('_loop') ? loop(sound, LOOP_SECONDS) : sound];
  });
}

/** Returns the takes, ready to be played: { seconds, channels, bytes } each, in Ogg Vorbis. */
export async function makeSound({ name, group, file }, recordings) {
  useRecordings(recordings);
  const entry = (await import(file))[group][name];
  const takes = await takesOf(name, group, entry);
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'sound-'));
  try {
    return takes.map((sides, i) => {
      const ready = finish(sides, BUS[name.split('_')[0]], entry.db ?? 0, name.endsWith('_loop'));
      const wav = path.join(folder, `${i}.wav`);
      write(wav, ready);
      return { seconds: +lengthOf(ready[0]).toFixed(4), channels: ready.length, bytes: encode(wav) };
    });
  } finally {
    fs.rmSync(folder, { recursive: true });
  }
}
