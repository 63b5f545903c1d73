// node assets/build.mjs: turns the sources in this folder into build/assets, which the game loads.
// docs/assets.md describes the result.
import { spawnSync } from 'node:child_process';
import crypto from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

const root = path.dirname(fileURLToPath(import.meta.url));
const out = path.join(root, '../build/assets');
const stamp = path.join(out, 'sources');

/** One hash for everything that lies here. */
function sourcesHash(folder, hash = crypto.createHash('sha256')) {
  for (const item of fs.readdirSync(folder, { withFileTypes: true }).sort((a, b) => (a.name < b.name ? -1 : 1))) {
    const file = path.join(folder, item.name);
    if (item.name === 'node_modules') continue;
    if (item.isDirectory()) sourcesHash(file, hash);
    else hash.update(`${path.relative(root, file)}\n`).update(fs.readFileSync(file));
  }
  return hash;
}

const isCurrent = () => {
  const sources = sourcesHash(root).digest('hex');
  return fs.existsSync(stamp) && fs.readFileSync(stamp, 'utf8') === sources;
};

function run(program, args, options) {
  const { status, error } = spawnSync(program, args, { stdio: 'inherit', ...options });
  if (error) throw error;
  return status ?? 1;
}

function installPackages() {
  const lock = fs.readFileSync(path.join(root, 'package-lock.json'), 'utf8');
  const installed = path.join(root, 'node_modules/.installed');
  if (fs.existsSync(installed) && fs.readFileSync(installed, 'utf8') === lock) return;
  if (run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], { cwd: root, stdio: ['ignore', 'ignore', 'inherit'] }))
    throw new Error('npm could not install the packages of assets/package-lock.json');
  fs.writeFileSync(installed, lock);
}

if (!isCurrent()) {
  if (process.env.SCRUMBLE_ASSETS_LOCKED !== out) {
    // Presets that build at the same time take turns. The system opens the lock when its holder ends, however it ends.
    fs.mkdirSync(out, { recursive: true });
    const env = { ...process.env, SCRUMBLE_ASSETS_LOCKED: out, UV_THREADPOOL_SIZE: '8' };
    process.exitCode = run('flock', [`${out}.lock`, process.execPath, fileURLToPath(import.meta.url)], { env });
  } else {
    try {
      installPackages();
      const sources = sourcesHash(root).digest('hex');
      const { makeAll } = await import('./tools/make-all.mjs');
      await makeAll(root, out);
      fs.writeFileSync(stamp, sources);
    } catch (error) {
      // Our own messages name the place. For a slip in a script Node shows the line.
      if (Object.getPrototypeOf(error) !== Error.prototype) throw error;
      console.error(`assets: ${process.env.SCRUMBLE_ASSETS_TRACE ? error.stack : error.message}`);
      process.exit(1); // other workers may still be at it
    }
  }
}
