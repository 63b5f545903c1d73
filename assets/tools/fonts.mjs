// The two typefaces. Everything that draws letters uses these files and no others.
import fs from 'node:fs';
import path from 'node:path';

const FONTS = { 'fonts/title': 'Grandstander-ExtraBold.ttf', 'fonts/text': 'Nunito-ExtraBold.ttf' };
const LICENCES = ['Grandstander-OFL.txt', 'Nunito-OFL.txt'];

export function collectFonts(root) {
  const sources = Object.values(FONTS).map(name => path.join(root, 'fonts', name));
  const files = [...Object.values(FONTS), ...LICENCES].map(name => ({ name: `fonts/${name}`, bytes: fs.readFileSync(path.join(root, 'fonts', name)) }));
  const entries = Object.entries(FONTS).map(([address, name]) => ({ address, kind: 'font', file: `fonts/${name}`, labels: [] }));
  return { sources, files, entries };
}
