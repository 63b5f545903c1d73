// Puts pictures on their page and writes it as PNG.
import zlib from 'node:zlib';
import { recall, remember } from './cache.mjs';
import { GAP } from './pack.mjs';

const crcOf = (() => {
  const table = Uint32Array.from({ length: 256 }, (_, n) => {
    for (let k = 0; k < 8; k++) n = n & 1 ? 0xedb88320 ^ (n >>> 1) : n >>> 1;
    return n;
  });
  return bytes => {
    let crc = ~0;
    for (const byte of bytes) crc = table[(crc ^ byte) & 255] ^ (crc >>> 8);
    return ~crc >>> 0;
  };
})();

function chunk(name, data) {
  const out = Buffer.alloc(12 + data.length);
  out.writeUInt32BE(data.length, 0);
  out.write(name, 4, 'latin1');
  data.copy(out, 8);
  out.writeUInt32BE(crcOf(out.subarray(4, 8 + data.length)), 8 + data.length);
  return out;
}

/** Rows are stored as they are: flat colour packs well without PNG's row filters, and loads faster. */
function png(pixels, width, height) {
  const rows = Buffer.alloc((width * 4 + 1) * height);
  for (let y = 0; y < height; y++) pixels.copy(rows, y * (width * 4 + 1) + 1, y * width * 4, (y + 1) * width * 4);
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width, 0);
  head.writeUInt32BE(height, 4);
  head.set([8, 6, 0, 0, 0], 8);
  return Buffer.concat([
    Buffer.from([137, 80, 78, 71, 13, 10, 26, 10]),
    chunk('IHDR', head),
    chunk('IDAT', zlib.deflateSync(rows, { level: 6 })),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

export default function drawPage({ key, width, height, items }) {
  const page = Buffer.alloc(width * height * 4);
  for (const { x, y, size, picture, atEdge } of items) {
    const [wide, high] = size;
    const pixels = zlib.inflateRawSync(recall(picture).subarray(16));
    // Where a picture fills its frame to the edge, its last pixels go on into the gap; otherwise smoothing would
    // let the edge fade.
    const [left, top, right, bottom] = atEdge.map(full => (full ? GAP / 2 : 0));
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
  return null;
}
