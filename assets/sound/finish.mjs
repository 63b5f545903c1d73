// The last step for every sound: clean ends, the loudness of its bus, and the file.
import { execFileSync } from 'node:child_process';
import fs from 'node:fs';
import { RATE, decibels, filter, layer, room, silence } from './signal.mjs';

/**
 * Loudness in LUFS. Short sounds are measured at their loudest 0.4 seconds, long ones as a whole.
 * Echo is the share of a small garden's echo in dB; things on the screen have none.
 */
export const BUSES = {
  UI: { loudness: -27 },
  SFX: { loudness: -23, echo: -21 },
  Foley: { loudness: -30, echo: -24 },
  VO: { loudness: -18, echo: -26 },
  Music: { loudness: -24, whole: true },
  Environment: { loudness: -36, whole: true },
};

const biquad = (sound, [b0, b1, b2, a1, a2]) => {
  const out = new Float64Array(sound.length);
  let x1 = 0;
  let x2 = 0;
  let y1 = 0;
  let y2 = 0;
  for (let i = 0; i < sound.length; i++) {
    // The tiny offset keeps the filter out of numbers so small that processors compute them slowly.
    const y = b0 * (sound[i] + 1e-18) + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    x2 = x1;
    x1 = sound[i];
    y2 = y1;
    y1 = y;
    out[i] = y;
  }
  return out;
};

/** ITU-R BS.1770: an ear-like filter, then energy; silence does not count towards the whole. */
export function loudnessOf(sides, whole) {
  const step = RATE / 10;
  const blocks = Math.max(1, Math.ceil(sides[0].length / step));
  const energy = new Float64Array(blocks + 3);
  for (const side of sides) {
    const heard = biquad(
      biquad(side, [1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585]),
      [1, -2, 1, -1.99004745483398, 0.99007225036621],
    );
    heard.forEach((x, i) => {
      energy[Math.floor(i / step)] += (x * x) / step / 4;
    });
  }
  const windows = Array.from({ length: blocks }, (_, i) => energy[i] + energy[i + 1] + energy[i + 2] + energy[i + 3]);
  const lufs = power => -0.691 + 10 * Math.log10(power + 1e-12);
  if (!whole) return lufs(Math.max(...windows));
  const mean = list => list.reduce((sum, x) => sum + x, 0) / Math.max(1, list.length);
  const audible = windows.filter(x => lufs(x) > -70);
  const gate = lufs(mean(audible)) - 10;
  return lufs(mean(audible.filter(x => lufs(x) > gate)));
}

/** Rounds off peaks above 0.5, so that nothing passes 0.75: encoding adds up to 2 dB. */
const roundOff = x => (Math.abs(x) < 0.5 ? x : Math.sign(x) * (0.5 + 0.25 * Math.tanh((Math.abs(x) - 0.5) / 0.25)));
const peakOf = sound => sound.reduce((most, x) => Math.max(most, Math.abs(x)), 1e-9);

/** Joins the end of a loop to its start. Music lets its last notes ring into the first bar; steady noise needs a cross-fade. */
export function loop(sound, seconds, crossfade = 0) {
  const out = silence(seconds);
  const fade = Math.round(crossfade * RATE);
  for (let i = 0; i < sound.length; i++) {
    const rising = i < fade ? Math.sin(((Math.PI / 2) * i) / fade) : 1;
    const falling = fade && i >= out.length ? Math.cos((Math.PI / 2) * Math.min(1, (i - out.length) / fade)) : 1;
    out[i % out.length] += sound[i] * rising * falling;
  }
  return out;
}

function cleanEnds(sound) {
  const peak = peakOf(sound);
  let end = sound.length;
  while (end > 1 && Math.abs(sound[end - 1]) < peak * 0.001) end--;
  const out = sound.slice(0, end);
  const start = 0.0005 * RATE;
  const tail = Math.min(end / 3, 0.012 * RATE);
  return out.map((x, i) => x * Math.min(1, i / start, (end - 1 - i) / tail));
}

/** Takes one side (mono) or two and returns them ready to be written. */
export function finish(sides, bus, db = 0, isLoop = false) {
  const { loudness, echo, whole } = BUSES[bus];
  if (!isLoop) {
    sides = sides.map(side => filter(side, 'high', 35));
    if (echo) sides = sides.map(side => layer([side], [room(side, { seconds: 0.28, bright: 3500 }), 0.004, echo]));
    if (sides.length === 1) sides = sides.map(cleanEnds);
  }
  const measured = loudnessOf(sides, whole);
  if (!(measured > -90)) throw new Error(`A sound for ${bus} is silent or broken`);
  // A tick that is too short to get loud stays a little softer rather than being squashed.
  const volume = Math.min(decibels(loudness + db - measured), 1.1 / Math.max(...sides.map(peakOf)));
  return sides.map(side => side.map(x => roundOff(x * volume)));
}

/** Writes a WAV file with 32-bit floats; encode() turns it into Ogg Vorbis. */
export function write(file, sides) {
  const size = sides[0].length * sides.length * 4;
  const wav = Buffer.alloc(44 + size);
  wav.write('RIFF', 0);
  wav.writeUInt32LE(36 + size, 4);
  wav.write('WAVEfmt ', 8);
  wav.writeUInt32LE(16, 16);
  wav.writeUInt16LE(3, 20);
  wav.writeUInt16LE(sides.length, 22);
  wav.writeUInt32LE(RATE, 24);
  wav.writeUInt32LE(RATE * 4 * sides.length, 28);
  wav.writeUInt16LE(4 * sides.length, 32);
  wav.writeUInt16LE(32, 34);
  wav.write('data', 36);
  wav.writeUInt32LE(size, 40);
  const numbers = new Float32Array(wav.buffer, wav.byteOffset + 44, size >> 2);
  sides.forEach((side, odd) =>
    side.forEach((x, i) => {
      numbers[i * sides.length + odd] = x;
    }),
  );
  fs.writeFileSync(file, wav);
}

/** Ogg Vorbis from a WAV file. The same sound always gives the same bytes. */
export function encode(file) {
  const ogg = file.replace(/wav$/, 'ogg');
  execFileSync('sox', ['-R', '-V1', '-D', file, '-C', '4', ogg], { stdio: ['ignore', 'ignore', 'inherit'] });
  return fs.readFileSync(ogg);
}
