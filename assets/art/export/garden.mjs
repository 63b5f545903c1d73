// The backdrop of menu and yard, in white pieces that take the colours of a theme. `tables.mjs` says where each stands.
import { PICTURES } from '../backdrop.mjs';
import { picture } from '../picture.mjs';

export default Object.entries(PICTURES).map(([name, [view, drawing, density]]) =>
    picture(`garden/${name}`, view, drawing, { labels: ['preloadAsset'], density, seamless: true }),
);
