// Real instruments: FluidSynth plays notes with the sampled General MIDI set of the MuseScore project.
import { execFile } from 'node:child_process';
import { readFileSync } from 'node:fs';
import fs from 'node:fs/promises';
import os from 'node:os';
import path from 'node:path';
import { promisify } from 'node:util';
import { RATE, full, layer } from './signal.mjs';

/** Where the samples lie; Debian's package musescore-general-soundfont-small brings them. */
export const SAMPLES = process.env.SOUNDFONT ?? '/usr/share/sounds/sf3/MuseScore_General_Lite.sf3';

// name: [bank, program]; bank 128 holds the drum kits.
export const INSTRUMENTS = {
  ukulele: [8, 24],
  guitar: [0, 24],
  banjo: [0, 105],
  bass: [0, 32],
  tuba: [0, 58],
  marimba: [0, 12],
  xylophone: [0, 13],
  glockenspiel: [0, 9],
  celesta: [0, 8],
  musicBox: [0, 10],
  kalimba: [0, 108],
  vibraphone: [0, 11],
  pizzicato: [0, 45],
  clarinet: [0, 71],
  bassoon: [0, 70],
  accordion: [8, 21],
  trombone: [0, 57],
  mutedTrumpet: [0, 59],
  woodblock: [0, 115],
  templeBlocks: [1, 115],
  timpani: [0, 47],
  brushes: [128, 40],
  drums: [128, 32],
  strings: [0, 49],
};

const STEPS = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };

/** 'A4' is 69, 'Bb3' is 58. Numbers pass through. */
export function pitchOf(note) {
  if (typeof note === 'number') return note;
  const [, letter, sign, octave] = note.match(/^([A-G])([b#]?)(-?\d)$/);
  return 12 * (+octave + 1) + STEPS[letter] + (sign === '#') - (sign === 'b');
}

export const hertzOf = note => 440 * 2 ** ((pitchOf(note) - 69) / 12);

const TICKS = 9600; // per second

function midiFile([bank, program], notes) {
  const drums = bank === 128;
  const channel = drums ? 9 : 0;
  const events = [
    [0, 0xb0 | channel, 0, drums ? 0 : bank],
    [0, 0xc0 | channel, program],
  ];
  for (const { at, pitch, seconds, loud = 0.7 } of notes) {
    const start = Math.round(at * TICKS);
    const key = pitchOf(pitch);
    events.push([start, 0x90 | channel, key, Math.max(1, Math.min(127, Math.round(loud * 127)))]);
    events.push([start + Math.round(seconds * TICKS), 0x80 | channel, key, 0]);
  }
  // At the same moment: choose the instrument, end old notes, start new ones.
  const order = event => [0xb0, 0xc0, 0x80, 0x90].indexOf(event[1] & 0xf0);
  events.sort((a, b) => a[0] - b[0] || order(a) - order(b));
  const track = [0, 0xff, 0x51, 3, 0x0f, 0x42, 0x40]; // one beat a second
  let now = 0;
  for (const [time, ...bytes] of events) {
    const wait = time - now;
    for (let shift = 21; shift > 0; shift -= 7) if (wait >> shift) track.push(0x80 | ((wait >> shift) & 127));
    track.push(wait & 127, ...bytes);
    now = time;
  }
  track.push(0, 0xff, 0x2f, 0);
  const head = Buffer.alloc(22);
  head.write('MThd', 0);
  head.writeUInt32BE(6, 4);
  head.writeUInt16BE(1, 10); // one track
  head.writeUInt16BE(TICKS, 12);
  head.write('MTrk', 14);
  head.writeUInt32BE(track.length, 18);
  return Buffer.concat([head, Buffer.from(track)]);
}

/** Plays notes { at, pitch, seconds, loud } and returns both sides, [left, right]. */
export async function perform(instrument, notes) {
  const folder = await fs.mkdtemp(path.join(os.tmpdir(), 'notes-'));
  const score = path.join(folder, 'score.mid');
  const result = path.join(folder, 'result.raw');
  await fs.writeFile(score, midiFile(INSTRUMENTS[instrument], notes));
  // No reverb or chorus: the mix adds its own garden.
  const options = `-niq -r ${RATE} -g 1 -R 0 -C 0 -o synth.dynamic-sample-loading=1 -T raw -O float -F`.split(' ');
  await promisify(execFile)('fluidsynth', [...options, result, SAMPLES, score]);
  const bytes = await fs.readFile(result);
  await fs.rm(folder, { recursive: true });
  const both = new Float32Array(bytes.buffer, bytes.byteOffset, bytes.length >> 2);
  return [0, 1].map(side => {
    const sound = new Float32Array(both.length >> 1);
    for (let i = 0; i < sound.length; i++) sound[i] = both[2 * i + side];
    return sound;
  });
}

// Recipes use the notes of F major only, so that they fit the music.
const RECORDED = Array.from({ length: 65 }, (_, i) => i + 36).filter(pitch => [0, 2, 4, 5, 7, 9, 10].includes(pitch % 12));
const SPACE = 1.6;
let shelf = '';
const recordings = {};

/** The folder that record() has filled, perhaps in another process. */
export const useRecordings = folder => {
  shelf = folder;
};

/** Records single notes of these instruments, so that recipes can play them at once with tone(). */
export async function record(names, folder) {
  await Promise.all(
    names.map(async name => {
      const [left, right] = await perform(
        name,
        RECORDED.map((pitch, i) => ({ at: i * SPACE, pitch, seconds: SPACE - 0.4, loud: 0.8 })),
      );
      const both = left.map((x, i) => x + right[i]);
      await fs.writeFile(path.join(folder, name), new Uint8Array(both.buffer));
    }),
  );
}

function recordingOf(name) {
  if (!recordings[name]) {
    const bytes = readFileSync(path.join(shelf, name));
    recordings[name] = new Float32Array(bytes.buffer, bytes.byteOffset, bytes.length >> 2);
  }
  return recordings[name];
}

// A kalimba or celesta alone is almost a pure tone and sounds like a toy computer; a second instrument gives it a body.
const BLENDS = {
  pluck: [
    ['kalimba', 0],
    ['ukulele', -5],
  ],
  chime: [
    ['celesta', 0],
    ['glockenspiel', -9],
    ['pizzicato', -9],
  ],
  mallet: [
    ['marimba', 0],
    ['xylophone', -9],
    ['ukulele', -10],
  ],
};

/** One recorded note, with its highest peak at 1. The name is an instrument or a blend. */
export function tone(name, note, seconds = 1.2) {
  if (BLENDS[name]) return full(layer(...BLENDS[name].map(([part, db]) => [tone(part, note, seconds), 0, db])));
  const place = RECORDED.indexOf(pitchOf(note));
  if (place < 0) throw new Error(`${note} is not in F major or out of range`);
  const start = Math.round(place * SPACE * RATE);
  const sound = full(recordingOf(name).subarray(start, start + Math.round(Math.min(seconds, SPACE - 0.05) * RATE)));
  return sound.map((x, i) => x * Math.min(1, (sound.length - i) / RATE / 0.08));
}

/** A few recorded notes, one after the other: tune('kalimba', 'F5 A5 C6', 0.08). Notes joined by + sound together. */
export function tune(name, notes, gap, seconds = 0.9) {
  return layer(...notes.split(' ').flatMap((chord, i) => chord.split('+').map(note => [tone(name, note, seconds), i * gap])));
}

/** Takes of one sound use these in turn: they fit every chord of the music. */
export const NOTES = ['F5', 'G5', 'A5', 'C6', 'D6', 'F6'];
