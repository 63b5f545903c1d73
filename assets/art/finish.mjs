// The finish that every object of the game shares: ink outline, light sliver at the upper left, shade at the lower right.
import { C } from './palette.mjs';
let uid = 0;
export const f = n => +(+n).toFixed(1);
export const ink = C.black;
// left, top, right and bottom of a path, its control points included
const NUMBERS = { M: 2, L: 2, T: 2, S: 4, Q: 4, C: 6, H: 1, V: 1, A: 7 };
export const bounds = d => {
    const xs = [];
    const ys = [];
    let [x, y] = [0, 0];
    for (const [, command, list] of d.matchAll(/([a-yA-Y])([^a-zA-Z]*)/g)) {
        const kind = command.toUpperCase();
        const numbers = (list.match(/-?(\d+\.?\d*|\.\d+)/g) || []).map(Number);
        for (let i = 0; i < numbers.length; i += NUMBERS[kind]) {
            const n = numbers.slice(i, i + NUMBERS[kind]);
            const [fromX, fromY] = command === kind ? [0, 0] : [x, y];
            if (kind === 'H') x = fromX + n[0];
            else if (kind === 'V') y = fromY + n[0];
            else {
                for (let k = kind === 'A' ? 5 : 0; k < n.length; k += 2) {
                    [x, y] = [fromX + n[k], fromY + n[k + 1]];
                    const r = kind === 'A' ? n[0] : 0;
                    xs.push(x - r, x + r);
                    ys.push(y - r, y + r);
                }
            }
            xs.push(x);
            ys.push(y);
        }
    }
    return [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)];
};
// Everything of a path but the same path moved up and left. The frame around it is small, because rasterisers lose
// shapes that reach far out of the picture.
const shade = (d, by) => {
    const [left, top, right, bottom] = bounds(d);
    const frame = `M${f(left - 9)} ${f(top - 9)}H${f(right + by * 2 + 9)}V${f(bottom + by * 2 + 9)}H${f(left - 9)}Z`;
    return `<path d="${frame}${d}" transform="translate(${-by} ${-by})" fill="${ink}" fill-rule="evenodd" opacity=".14"/>`;
};
export const outline = (d, sw, colour = ink) =>
    `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${sw}" stroke-linejoin="round"/>`;
// fills a closed path. o.sw outline (o.line false leaves it out); o.art drawn on top of the fill, inside the path; o.lite / o.dark widths of sliver and shade
export const solid = (d, fill, o = {}) => {
    const { sw = 6, art = '', lite = 4, dark = 6 } = o,
        id = 's' + uid++;
    return (
        `<clipPath id="${id}"><path d="${d}"/></clipPath><g clip-path="url(#${id})"><path d="${d}" fill="${o.rim || C.white}"/>` +
        `<path d="${d}" fill="${fill}" transform="translate(${f(sw / 2 + lite)} ${f(sw / 2 + lite * 1.2)})"/>${art}` +
        (dark ? shade(d, dark + sw / 2) : '') +
        '</g>' +
        (o.line === false ? '' : outline(d, sw))
    );
};
export const box = (x, y, w, h, r) =>
    `M${x + r} ${y}H${x + w - r}Q${x + w} ${y} ${x + w} ${y + r}V${y + h - r}Q${x + w} ${y + h} ${x + w - r} ${y + h}H${x + r}Q${x} ${y + h} ${x} ${y + h - r}V${y + r}Q${x} ${y} ${x + r} ${y}Z`;
export const circ = (x, y, r) => `M${x - r} ${y}A${r} ${r} 0 1 1 ${x + r} ${y}A${r} ${r} 0 1 1 ${x - r} ${y}Z`;
export const put = (x, y, s, g, r = 0) =>
    `<g transform="translate(${f(x)} ${f(y)})${r ? ` rotate(${r})` : ''}${s !== 1 ? ` scale(${+s.toFixed(3)})` : ''}">${g}</g>`;
export const text = (x, y, s, size, o = {}) =>
    `<text x="${x}" y="${y}" font-family="${o.body ? 'Nunito' : 'Grandstander'}" font-weight="800" font-size="${size}" fill="${o.fill || ink}" text-anchor="${o.a || 'middle'}"${o.edge ? ` stroke="${o.edgeColour || ink}" stroke-width="${o.edge}" stroke-linejoin="round" paint-order="stroke"` : ''}>${String(s).replace('&', '&amp;')}</text>`;
// a raised plate: buttons, pills, price labels. edge is the darker side that shows below the face
export const plate = (x, y, w, h, fill, edge, o = {}) => {
    const r = o.r ?? Math.min(h / 2, 34),
        t = o.t ?? 12,
        sw = o.sw ?? 7;
    return (
        `<path d="${box(x, y, w, h, r)}" fill="${edge}" stroke="${ink}" stroke-width="${sw}"/>` +
        solid(box(x, y, w, h - t, r), fill, { sw, lite: 4, dark: 0, art: o.art })
    );
};
// the same again, mirrored
export const both = s => s + `<g transform="scale(-1 1)">${s}</g>`;
export const ell = (x, y, rx, ry, fill, r = 0) =>
    `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"${r ? ` transform="rotate(${r} ${x} ${y})"` : ''}/>`;
export const blob = (d, fill) => `<path d="${d}" fill="${fill}"/>`;
