// Finds places for rectangles on as few pages as possible. No side of a page is a power of two: some drivers draw such
// pages with programs of their own, and the game would wait for each new kind.
export const PAGE = 2044;
export const SMALL_PAGE = 1276;
const LARGEST = 4096;
/** Pixels around each picture, and how many of them are shown with it, so that its edge stays smooth when it is turned or
 * small. The rest keeps mipmaps from mixing neighbours. */
export const MARGIN = 4;
export const SHOWN_MARGIN = 3;

const overlap = (a, b) => a[0] < b[0] + b[2] && b[0] < a[0] + a[2] && a[1] < b[1] + b[3] && b[1] < a[1] + a[3];
const holds = (a, b) => b[0] >= a[0] && b[1] >= a[1] && b[0] + b[2] <= a[0] + a[2] && b[1] + b[3] <= a[1] + a[3];

class Page {
  constructor(width, height) {
    this.width = width;
    this.height = height;
    this.free = [[0, 0, width, height]];
    this.items = [];
  }

  add(item) {
    const spot = this.place(...outer(item));
    if (spot) this.items.push({ item, x: spot[0], y: spot[1] });
    return spot !== null;
  }

  /** The free place where the shorter side leaves the least rest. Free places overlap each other. */
  place(width, height) {
    let best = null;
    let bestRest = Infinity;
    for (const [x, y, w, h] of this.free) {
      if (width > w || height > h) continue;
      const rest = Math.min(w - width, h - height) + y / 1e4;
      if (rest < bestRest) [best, bestRest] = [[x, y, width, height], rest];
    }
    if (best) this.take(best);
    return best;
  }

  take(used) {
    const [ux, uy, uw, uh] = used;
    const kept = [];
    const cut = [];
    for (const space of this.free) {
      if (!overlap(space, used)) {
        kept.push(space);
        continue;
      }
      const [x, y, w, h] = space;
      if (ux > x) cut.push([x, y, ux - x, h]);
      if (ux + uw < x + w) cut.push([ux + uw, y, x + w - ux - uw, h]);
      if (uy > y) cut.push([x, y, w, uy - y]);
      if (uy + uh < y + h) cut.push([x, uy + uh, w, y + h - uy - uh]);
    }
    const needed = cut.filter((a, i) => !cut.some((b, k) => k !== i && holds(b, a) && (k < i || !holds(a, b))) && !kept.some(b => holds(b, a)));
    this.free = [...kept.filter(a => !needed.some(b => holds(b, a))), ...needed];
  }
}

const isPowerOfTwo = side => (side & (side - 1)) === 0;
const outer = item => item.size.map(side => side + 2 * MARGIN);

/** The lowest page of this width that holds all of them. */
function squeeze(page) {
  const items = page.items.map(({ item }) => item);
  for (let height = 128; height < page.height; height += 64) {
    const lower = new Page(page.width, height);
    if (items.every(item => lower.add(item))) return lower;
  }
  return page;
}

/** Takes items with a size [width, height]; `page` is the usual side of a page. Returns pages { width, height, items: [{ item, x, y }] }. */
export function pack(items, page = PAGE) {
  const pages = [];
  const sorted = [...items].sort((a, b) => Math.max(...b.size) - Math.max(...a.size) || b.size[1] - a.size[1] || (a.place < b.place ? -1 : 1));
  for (const item of sorted) {
    if (Math.max(...outer(item)) > LARGEST) throw new Error(`${item.place}: ${item.size.join(' x ')} pixels and their margin are more than a texture holds (${LARGEST})`);
    if (pages.some(one => one.add(item))) continue;
    pages.push(new Page(...outer(item).map(side => Math.max(page, side))));
    pages.at(-1).add(item);
  }
  if (pages.length) pages.push(squeeze(pages.pop()));
  return pages.map(({ items: placed }) => {
    const edge = (axis, side) => {
      const length = Math.ceil(Math.max(...placed.map(one => one[axis] + outer(one.item)[side])) / 4) * 4;
      return isPowerOfTwo(length) ? length + 4 : length;
    };
    return { width: edge('x', 0), height: edge('y', 1), items: placed.map(({ item, x, y }) => ({ item, x: x + MARGIN, y: y + MARGIN })) };
  });
}
