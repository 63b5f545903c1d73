// Every module in export/ lists pictures for the asset build with these functions.
import { f, put } from './finish.mjs';

const round = v => Math.round(v * 1000) / 1000;

/// address: one, or a list of names for the same picture. view: [x, y, width, height] in canvas units at the size of
/// use. labels say with what it is loaded. density: pixels per canvas unit. more: atlas, name, pivot, border,
/// page, seamless (others join it where it reaches the edge of its view)
export const picture = (address, view, svg, { labels = ['preloadMatch'], density = 1.5, ...more } = {}) => {
    const [first, ...also] = [address].flat();
    return { address: first, also, labels, view: view.map(round), svg, density, ...more };
};

/// A drawing from a larger master: scaled about its origin.
export const scaled = (k, svg) => put(0, 0, k, svg);
/// A view of that size around the origin.
export const around = (w, h = w) => [f(-w / 2), f(-h / 2), f(w), f(h)];
