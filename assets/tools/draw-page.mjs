// Puts pictures on their page and writes it as PNG.
import zlib from 'node:zlib';
import { recall, remember } from './cache.mjs';
import { SHOWN_MARGIN } from './pack.mjs';
import { png } from './png.mjs';

export default function drawPage({ key, width, height, items }) {
  const page = Buffer.alloc(width * height * 4);
  for (const { x, y, size, picture, goesOn } of items) {
    const [wide, high] = size;
    const pixels = zlib.inflateRawSync(recall(picture).subarray(16));
    // The last pixels of a seamless picture go on into its margin; otherwise smoothing would let the edge fade.
    const [left, top, right, bottom] = goesOn.map(does => (does ? SHOWN_MARGIN : 0));
    for (let row = -top; row < high + bottom; row++) {
      const to = y + row;
      if (to < 0 || to >= height) continue;
      const from = Math.min(high - 1, Math.max(0, row)) * wide * 4;
      pixels.copy(page, (to * width + x) * 4, from, from + wide * 4);
      for (let i = 1; i <= left && x - i >= 0; i++) pixels.copy(page, (to * width + x - i) * 4, from, from + 4);
      for (let i = 0; i < right && x + wide + i < width; i++)
        pixels.copy(page, (to * width + x + wide + i) * 4, from + (wide - 1) * 4, from + wide * 4);
    }
  }
  remember(key, png(page, width, height));
}
