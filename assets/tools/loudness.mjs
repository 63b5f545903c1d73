// Tells how loud recordings of the driver are: node assets/tools/loudness.mjs FILE.wav …
import fs from 'node:fs';
import { loudnessOf } from '../sound/finish.mjs';

/** Both sides of 16-bit stereo. */
function read(file) {
  const values = new Int16Array(new Uint8Array(fs.readFileSync(file)).buffer.slice(44));
  return [0, 1].map(side => Float64Array.from({ length: values.length / 2 }, (_, i) => values[2 * i + side] / 32767));
}

for (const file of process.argv.slice(2)) {
  const sides = read(file);
  const peak = Math.max(...sides.map(side => side.reduce((most, x) => Math.max(most, Math.abs(x)), 1e-9)));
  const numbers = [loudnessOf(sides, true), loudnessOf(sides, false), 20 * Math.log10(peak)].map(x => x.toFixed(1));
  console.log(`${file}: ${numbers[0]} LUFS, ${numbers[1]} at its loudest, peaks at ${numbers[2]} dB`);
}
