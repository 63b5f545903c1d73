// One picture: SVG in, trimmed pixels with premultiplied alpha out.
import zlib from 'node:zlib';
import { Resvg } from '@resvg/resvg-js';
import { remember } from './cache.mjs';

/** The part of a picture that is not empty. */
function usedPart(pixels, width, height) {
  const words = new Uint32Array(pixels.buffer, pixels.byteOffset, width * height);
  const rowIsEmpty = y => {
    for (let i = y * width; i < (y + 1) * width; i++) if (words[i]) return false;
    return true;
  };
  let top = 0;
  while (top < height && rowIsEmpty(top)) top++;
  // A dog without hanging ears has an empty picture for them.
  if (top === height) return [0, 0, 1, 1];
  let bottom = height;
  while (rowIsEmpty(bottom - 1)) bottom--;
  let left = width;
  let right = 0;
  for (let y = top; y < bottom; y++) {
    for (let x = 0; x < left; x++) if (words[y * width + x]) left = x;
    for (let x = width - 1; x >= right; x--) if (words[y * width + x]) right = x + 1;
  }
  return [left, top, right - left, bottom - top];
}

/** Makes the picture and keeps it in the cache: four numbers for the used part, then its packed pixels. */
export default function rasterise({ key, place, svg, view, full, density }, fontFiles) {
  const [x, y] = view;
  const [width, height] = full;
  // The view grows to whole pixels, so that the scale stays exact.
  const text =
    `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" height="${height}" ` +
    `viewBox="${x} ${y} ${width / density} ${height / density}">${svg}</svg>`;
  let picture;
  try {
    // Fonts of the machine stay out: a letter must look the same everywhere, or fail here.
    const font = { loadSystemFonts: false, fontFiles: svg.includes('<text') ? fontFiles : [], defaultFontFamily: 'Nunito' };
    picture = new Resvg(text, { font }).render();
  } catch (error) {
    throw new Error(`${place}: ${error.message ?? error}`);
  }
  const pixels = picture.pixels;
  const rect = usedPart(pixels, width, height);
  const [left, top, wide, high] = rect;
  const packed = Buffer.alloc(wide * high * 4);
  for (let row = 0; row < high; row++) {
    const from = ((top + row) * width + left) * 4;
    pixels.copy(packed, row * wide * 4, from, from + wide * 4);
  }
  const head = Buffer.alloc(16);
  rect.forEach((value, i) => head.writeUInt32LE(value, i * 4));
  remember(key, Buffer.concat([head, zlib.deflateRawSync(packed, { level: 1 })]));
}
