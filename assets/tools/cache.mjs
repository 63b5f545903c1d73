// What was made once is kept by the hash of its inputs, for all checkouts on this machine.
import crypto from 'node:crypto';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';

const FOLDER = process.env.SCRUMBLE_ASSET_CACHE || path.join(os.homedir(), '.cache/scrumble-assets');
const DAYS_KEPT = 30;

export function hashOf(...parts) {
  const hash = crypto.createHash('sha256');
  for (const part of parts) {
    const bytes = typeof part === 'string' || part instanceof Uint8Array ? part : JSON.stringify(part);
    // The length in front keeps ('ab', 'c') and ('a', 'bc') apart.
    hash.update(`${bytes.length}:`).update(bytes);
  }
  return hash.digest('hex').slice(0, 40);
}

const placeOf = key => path.join(FOLDER, key.slice(0, 2), key.slice(2));

/** The bytes kept under a key, or null. */
export function recall(key) {
  const file = placeOf(key);
  try {
    const bytes = fs.readFileSync(file);
    if (Date.now() - fs.statSync(file).mtimeMs > 86400e3) fs.utimesSync(file, new Date(), new Date());
    return bytes;
  } catch (error) {
    if (error.code !== 'ENOENT') throw error;
    return null;
  }
}

export function remember(key, bytes) {
  const file = placeOf(key);
  fs.mkdirSync(path.dirname(file), { recursive: true });
  writeWhole(file, bytes);
}

/** Nobody ever finds half a file, even if the build is stopped here. */
export function writeWhole(file, bytes) {
  const draft = `${file}.${process.pid}`;
  fs.writeFileSync(draft, bytes);
  fs.renameSync(draft, file);
}

/** Throws out what no checkout has asked for in a month. */
export function tidy() {
  if (!fs.existsSync(FOLDER)) return;
  for (const shelf of fs.readdirSync(FOLDER)) {
    for (const name of fs.readdirSync(path.join(FOLDER, shelf))) {
      const file = path.join(FOLDER, shelf, name);
      const age = Date.now() - (fs.statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? Date.now());
      if (age > DAYS_KEPT * 86400e3) fs.rmSync(file, { force: true });
    }
  }
}
