// Code that the documents show, below the name of its file, must stand there. "..." leaves something out.
import assert from 'node:assert/strict';
import fs from 'node:fs';
import path from 'node:path';
import test from 'node:test';
import { fileURLToPath } from 'node:url';

const root = path.join(fileURLToPath(new URL('.', import.meta.url)), '../..');
const plain = code => code.replace(/\s+/g, ' ').trim();

for (const page of fs.readdirSync(path.join(root, 'docs')).filter(name => name.endsWith('.md')))
  test(`the code in ${page} exists`, () => {
    const text = fs.readFileSync(path.join(root, 'docs', page), 'utf8');
    for (const [, file, code] of text.matchAll(/^`((?:src|tests)\/[^`]+)`\n```cpp\n(.*?)^```/gms)) {
      const source = plain(fs.readFileSync(path.join(root, file), 'utf8'));
      let from = 0;
      for (const part of code.split(/^\.\.\.$/m).map(plain)) {
        const found = source.indexOf(part, from);
        assert.notEqual(found, -1, `${file} has no longer: ${part}`);
        from = found + part.length;
      }
    }
  });
