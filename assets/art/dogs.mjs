// A dog is a round body, 200 units tall around (0,0), with parts from the tables below.
import { C, COAT as K, RANK } from './palette.mjs';
import { both, ell, f, ink } from './finish.mjs';

export { GROUP1, GROUP2 } from './breeds.mjs';
let uid = 0;

// ---- body: four Béziers. w,h half size; k roundness (.55 round, .75 boxy); d how low the widest point sits
const segs = ({ w = 100, h = 100, k = 0.56, d = 8 }) => [
    [
        [0, -h],
        [k * w, -h],
        [w, d - k * (h + d)],
        [w, d],
    ],
    [
        [w, d],
        [w, d + k * (h - d)],
        [k * w, h],
        [0, h],
    ],
    [
        [0, h],
        [-k * w, h],
        [-w, d + k * (h - d)],
        [-w, d],
    ],
    [
        [-w, d],
        [-w, d - k * (h + d)],
        [-k * w, -h],
        [0, -h],
    ],
];
const at = (s, t) => {
    const u = 1 - t,
        b = [u * u * u, 3 * u * u * t, 3 * u * t * t, t * t * t];
    return [0, 1].map(i => s.reduce((a, p, j) => a + p[i] * b[j], 0));
};
// n points of the outline, turned by a part of one step: the physics shape
export const outline = (b, n, turn = 0) =>
    [...Array(n)].map((_, i) => {
        const t = ((i + turn) / n) * 4;
        return at(segs(b)[Math.floor(t)], t % 1);
    });
export const smooth = b => {
    const s = segs(b);
    return (
        `M${s[0][0].map(f)}` +
        s
            .map(
                q =>
                    `C${q
                        .slice(1)
                        .map(p => p.map(f))
                        .join(' ')}`,
            )
            .join('') +
        'Z'
    );
};
// fur edge: n tufts, out = how far they reach; curl = round tufts, else pointed and swept down
const furry = (b, { n, out, curl }) => {
    const s = segs(b),
        P = [];
    for (let i = 0; i < n; i++) {
        const t = ((i + 0.5) / n) * 4;
        P.push(at(s[Math.floor(t) % 4], t % 1));
    }
    let d = `M${P[0].map(f)}`;
    P.forEach((p, i) => {
        const q = P[(i + 1) % n],
            m = [(p[0] + q[0]) / 2, (p[1] + q[1]) / 2],
            L = Math.hypot(...m) || 1,
            r = out * (0.7 + ((i * 7) % 5) * 0.16),
            o = 1 + r / L;
        if (curl) d += `Q${f(m[0] * (1 + (2 * r) / L))} ${f(m[1] * (1 + (2 * r) / L))} ${q.map(f)}`;
        else {
            const right = m[0] > 0,
                tip = [(right ? q : p)[0] * o, (right ? q : p)[1] * o + r * 0.35]; // points lean towards the ground
            d += right
                ? `Q${f(m[0] * o)} ${f(m[1] * o)} ${tip.map(f)}L${q.map(f)}`
                : `L${tip.map(f)}Q${f(m[0] * o)} ${f(m[1] * o)} ${q.map(f)}`;
        }
    });
    return d + 'Z';
};

// ---- ears: right ear around its root; [outline, inner]
const EAR = {
    bat: ['M-25 14C-32-24-20-66 6-84C28-62 36-20 24 18Z', 'M-12 8C-16-20-8-46 6-60C18-44 22-14 12 10Z'],
    prick: ['M-23 14C-25-16-12-46 8-60C26-40 32-8 24 18Z', 'M-10 8C-11-12-3-30 8-40C17-26 20-6 13 10Z'],
    button: ['M-24 10C-24-18-8-32 10-30C30-27 40-4 36 26C22 24 8 16-2 4Z'],
    drop: ['M-20-8C-2-26 28-18 38 14C48 48 40 82 20 84C0 86-8 56-12 30C-14 14-24 6-20-8Z'],
    long: ['M-18-10C4-28 34-14 42 24C52 70 46 112 22 114C0 116-8 76-10 40C-12 18-24 4-18-10Z'],
    rose: ['M-20 8C-18-14 0-28 20-24C38-20 44-6 38 6C26 0 14 6 4 18Z'],
    silk: [
        'M-14-16C8-32 34-16 44 22C54 60 62 92 48 122C44 112 40 110 34 112C34 122 26 130 16 132C16 122 12 116 6 114C-4 108-8 76-8 44C-10 20-24 0-14-16Z',
    ],
    wing: ['M-20 10C-22-10-6-26 16-26C34-26 48-16 54 0C40-4 30 2 18 10C6 18-8 20-20 10Z'],
    flop: ['M-22 8C-22-14-4-28 16-22C36-16 42 14 36 40C22 42 6 30-2 10Z'],
};
const ear = (e, coat, sw) => {
    const [o, inn] = EAR[e.t],
        k = e.s || 1,
        c = e.c || coat,
        a = (-(e.r || 0) * Math.PI) / 180;
    const one = m => {
        const id = 'e' + uid++,
            dx = (4 * m) / k,
            dy = 5 / k,
            ox = f(dx * Math.cos(a) - dy * Math.sin(a)),
            oy = f(dx * Math.sin(a) + dy * Math.cos(a));
        return `<g transform="scale(${m} 1) translate(${e.x} ${e.y}) rotate(${e.r || 0}) scale(${k})"><clipPath id="${id}"><path d="${o}"/></clipPath><g clip-path="url(#${id})"><path d="${o}" fill="${C.white}"/><path d="${o}" fill="${c[0]}" stroke="${c[0]}" stroke-width="${f((sw / k) * 0.4)}" transform="translate(${ox} ${oy})"/>${inn ? `<path d="${inn}" fill="${e.in || C.l_pink}"/>` : ''}</g>${e.t === 'silk' ? `<path d="M10 10C26 40 28 70 26 98M24 14C38 44 42 70 42 96" fill="none" stroke="${c[1]}" stroke-width="5" stroke-linecap="round"/>` : ''}<path d="${o}" fill="none" stroke="${ink}" stroke-width="${f(sw / k)}"/></g>`;
    };
    return (e.side !== -1 ? one(1) : '') + (e.side !== 1 ? one(-1) : '');
};

// ---- face
const eyes = (e, sw, blink) => {
    const { x = 36, y = -24, s = 11, iris, lid } = e;
    if (blink)
        return both(
            `<path d="M${f(x - s * 1.15)} ${y}Q${x} ${f(y + s * 1.3)} ${f(x + s * 1.15)} ${y}" fill="none" stroke="${ink}" stroke-width="${f(sw)}" stroke-linecap="round"/>`,
        );
    let g = iris
        ? ell(x, y, s * 1.25, s * 1.2, C.white) +
          `<ellipse cx="${x}" cy="${y}" rx="${f(s * 1.25)}" ry="${f(s * 1.2)}" fill="${iris}" stroke="${ink}" stroke-width="${f(sw * 0.7)}"/>` +
          ell(x, y, s * 0.6, s * 0.7, ink)
        : ell(x, y, s, f(s * 1.15), ink);
    if (lid)
        g += `<path d="M${f(x - s * 1.3)} ${f(y - s * 0.5)}Q${x} ${f(y - s * 0.9)} ${f(x + s * 1.35)} ${f(y - s * 0.05)}L${f(x + s * 1.2)} ${f(y - s * 1.4)}H${f(x - s * 1.2)}Z" fill="${lid}"/><path d="M${f(x - s * 1.25)} ${f(y - s * 0.5)}Q${x} ${f(y - s * 0.9)} ${f(x + s * 1.35)} ${f(y - s * 0.05)}" fill="none" stroke="${ink}" stroke-width="${f(sw * 0.75)}" stroke-linecap="round"/>`;
    const glint = ell(0, 0, f(s * 0.34), f(s * 0.34), C.white);
    return (
        both(g) +
        [x, -x]
            .map(X => `<g transform="translate(${f(X - s * 0.32)} ${f(y - s * (lid ? 0 : 0.42))})">${glint}</g>`)
            .join('')
    );
};
const nose = ({ y = 4, s = 15 }) =>
    `<path d="M${-s} ${f(y - s * 0.35)}C${-s} ${f(y - s * 0.95)} ${s} ${f(y - s * 0.95)} ${s} ${f(y - s * 0.35)}C${s} ${f(y + s * 0.35)} ${f(s * 0.35)} ${f(y + s * 0.75)} 0 ${f(y + s * 0.75)}C${f(-s * 0.35)} ${f(y + s * 0.75)} ${-s} ${f(y + s * 0.35)} ${-s} ${f(y - s * 0.35)}Z" fill="${ink}"/>` +
    ell(f(-s * 0.35), f(y - s * 0.4), f(s * 0.3), f(s * 0.16), C.d_grey, -12);
const mouth = (m, n, sw) => {
    const y = (n.y ?? 4) + (n.s || 15) * 0.7,
        w = m.w || 20,
        dep = m.d || 12,
        line = `fill="none" stroke="${ink}" stroke-width="${f(sw * 0.75)}" stroke-linecap="round" stroke-linejoin="round"`;
    let g = '';
    if (m.t === 'open')
        g +=
            `<path d="M${-w * 0.72} ${f(y + dep * 0.9)}Q0 ${f(y + dep * 1.1)} ${w * 0.72} ${f(y + dep * 0.9)}C${w * 0.7} ${f(y + dep * 2.7)} ${-w * 0.7} ${f(y + dep * 2.7)} ${-w * 0.72} ${f(y + dep * 0.9)}Z" fill="${C.d_red}" stroke="${ink}" stroke-width="${f(sw * 0.75)}" stroke-linejoin="round"/>` +
            `<path d="M${-w * 0.42} ${f(y + dep * 1.5)}Q0 ${f(y + dep * 1.15)} ${w * 0.42} ${f(y + dep * 1.5)}C${w * 0.45} ${f(y + dep * 2.4)} ${-w * 0.45} ${f(y + dep * 2.4)} ${-w * 0.42} ${f(y + dep * 1.5)}Z" fill="${C.l_pink}"/>`;
    if (m.t === 'blep')
        g += `<path d="M${-w * 0.36} ${f(y + dep * 0.8)}L${w * 0.36} ${f(y + dep * 0.8)}L${w * 0.36} ${f(y + dep * 1.5)}A${w * 0.36} ${w * 0.36} 0 0 1 ${-w * 0.36} ${f(y + dep * 1.5)}Z" fill="${C.l_pink}" stroke="${ink}" stroke-width="${f(sw * 0.65)}" stroke-linejoin="round"/>`;
    if (m.t === 'frown')
        return (
            `<path d="M${-w} ${f(y + dep * 1.3)}Q${-w * 0.6} ${f(y + dep * 0.2)} 0 ${f(y + dep * 0.5)}Q${w * 0.6} ${f(y + dep * 0.2)} ${w} ${f(y + dep * 1.3)}M0 ${y}V${f(y + dep * 0.5)}" ${line}/>` +
            both(
                `<path d="M${w * 0.62} ${f(y + dep * 0.75)}l-5 -9l-6 7Z" fill="${C.white}" stroke="${ink}" stroke-width="${f(sw * 0.55)}" stroke-linejoin="round"/>`,
            )
        );
    return (
        g +
        `<path d="M${-w} ${f(y + dep * 0.3)}Q${-w * 0.8} ${f(y + dep * 1.2)} ${-w * 0.42} ${f(y + dep)}Q0 ${f(y + dep * 0.85)} 0 ${f(y)}Q0 ${f(y + dep * 0.85)} ${w * 0.42} ${f(y + dep)}Q${w * 0.8} ${f(y + dep * 1.2)} ${w} ${f(y + dep * 0.3)}" ${line}/>`
    );
};

// ---- tails, left of the body
const TAIL = {
    // filled shapes, root hidden behind the body
    curl: 'M-70 60C-118 64-134 20-112-6C-98-22-72-14-74 4C-76 18-92 18-94 8',
    whip: 'M-64 66C-104 74-122 54-118 22',
    stub: 'M-70 54C-96 54-106 44-108 30',
};
const PLUME = 'M-60 30C-84 26-96 8-100-26C-104-34-112-30-116-20C-142 28-120 82-60 84Z';
const tail = (t, coat, sw) => {
    if (!t) return '';
    const [k, w, c] = t,
        col = (c || coat)[0];
    if (k === 'plume') return `<path d="${PLUME}" fill="${col}" stroke="${ink}" stroke-width="${f(sw)}"/>`;
    return `<path d="${TAIL[k]}" fill="none" stroke="${ink}" stroke-width="${f(w + sw * 2)}" stroke-linecap="round"/><path d="${TAIL[k]}" fill="none" stroke="${col}" stroke-width="${w}" stroke-linecap="round"/>`;
};

// The drawing order, back to front. Each part can be moved on its own: eyes blink, mouths bark, paws and ears fly up.
export const ORDER = ['tail', 'ears_back', 'body', 'paws', 'eyes', 'mouth', 'ears_front'];

/// All parts of a dog, each as its own drawing on the same grid.
/// o.px: how many canvas units the 200 units of the grid take on the screen; o.line: weight of the outline there.
export function parts(b, size, o = {}) {
    const px = o.px || 200;
    const sw = ((o.line || 6) * 200) / px;
    const id = 'd' + uid++;
    const coat = b.coat[0];
    const { w, h } = b.body;
    const edge = b.fur ? furry(b.body, b.fur) : smooth(b.body);
    const neck = b.neck || 58;
    const lite = px < 130 || b.fur ? 2.5 : 4;
    const thin = `fill="none" stroke="${ink}" stroke-width="${f(sw * 0.7)}" stroke-linecap="round"`;

    const round = s => s && `<g stroke-linejoin="round">${s}</g>`;
    const head = s => s && round(`<g transform="rotate(${b.tilt || 0})">${s}</g>`);
    const ears = list => head((list || []).map(e => ear(e, b.coat, sw)).join(''));
    // On a dark muzzle an ink mouth would vanish.
    const jaw = m =>
        head(
            b.line2
                ? mouth(m, b.nose, sw).replaceAll(ink, b.line2) + nose(b.nose)
                : mouth(m, b.nose, sw) + nose(b.nose),
        );

    const paws = both(
        `<path d="M10 ${h - 2}C10 ${h - 26} 46 ${h - 26} 46 ${h - 2}C46 ${h + 8} 10 ${h + 8} 10 ${h - 2}Z" fill="${b.paw || b.bib || coat}" stroke="${ink}" stroke-width="${f(sw * 0.9)}"/>` +
            `<path d="M22 ${h + 2}v-7M34 ${h + 2}v-7" ${thin}/>`,
    );
    const band = `M${-w - 16} ${neck - 38}Q0 ${neck + 30} ${w + 16} ${neck - 38}`;
    const charm = b.barrel
        ? `<rect x="-25" y="${neck - 7}" width="50" height="33" rx="12" fill="${C.l_brown}" stroke="${ink}" stroke-width="${f(sw * 0.9)}"/>` +
          `<path d="M-11 ${neck - 5}v29M11 ${neck - 5}v29" stroke="${C.l_yellow}" stroke-width="6"/>`
        : `<circle cx="0" cy="${neck + 8}" r="10" fill="${C.l_yellow}" stroke="${ink}" stroke-width="${f(sw * 0.85)}"/>`;
    const body =
        `<clipPath id="${id}"><path d="${edge}"/></clipPath><g clip-path="url(#${id})">` +
        `<path d="${edge}" fill="${C.white}"/>` + // what stays of it is the sliver of light
        `<path d="${edge}" transform="translate(${f(sw * 0.5 + lite)} ${f(sw * 0.5 + lite * 1.25)})" fill="${coat}"/>` +
        (b.bib ? ell(0, h - 6, 48, 50, b.bib) : '') +
        (b.spots || []).map(([x, y, r]) => ell(x, y, r, f(r * 0.85), K.soot[0], 20)).join('') +
        head(b.marks) +
        // shade under the chin, haunches, shade at the lower right, collar
        `<path d="M${-w} ${neck - 26}Q0 ${neck + 48} ${w} ${neck - 26}V${h + 30}H${-w}Z" fill="${ink}" opacity=".1"/>` +
        both(
            `<path d="M${f(w * 0.56)} ${h + 4}C${f(w * 0.5)} ${h - 34} ${f(w * 0.74)} ${h - 46} ${f(w * 0.9)} ${h - 42}" ${thin}/>`,
        ) +
        `<path d="M-200-200H200V200H-200Z${edge}" transform="translate(-9 -9)" fill="${ink}" fill-rule="evenodd" opacity=".13"/>` +
        `<path d="${band}" fill="none" stroke="${ink}" stroke-width="${f(11 + sw * 1.7)}"/>` +
        `<path d="${band}" fill="none" stroke="${RANK[size - 1]}" stroke-width="11"/></g>` +
        `<path d="${edge}" fill="none" stroke="${ink}" stroke-width="${f(sw)}"/>` +
        charm;
    const face =
        (b.over || '') +
        (b.overLine ? `<path d="${b.overLine}" fill="none" stroke="${ink}" stroke-width="${f(sw * 0.9)}"/>` : '') +
        (b.folds ? `<path d="${b.folds}" ${thin}/>` : '');

    return {
        tail: round(b.tail ? `<g transform="translate(${b.tailX || 0} 0)">${tail(b.tail, b.coat, sw)}</g>` : ''),
        ears_back: ears(b.back),
        body: round(body) + head(face),
        paws: round(paws),
        eyes: head(eyes(b.eyes, sw)),
        eyes_shut: head(eyes(b.eyes, sw, true)),
        mouth: jaw(b.mouth),
        mouth_open: jaw({ ...b.mouth, t: 'open', d: b.mouth.d * 1.35 }),
        ears_front: ears(b.front),
    };
}

/// A whole dog. o as above; o.blink: eyes shut; o.bark: mouth wide open
export function dog(b, size, o = {}) {
    const p = parts(b, size, o);
    if (o.blink) p.eyes = p.eyes_shut;
    if (o.bark) p.mouth = p.mouth_open;
    return ORDER.map(name => p[name]).join('');
}
