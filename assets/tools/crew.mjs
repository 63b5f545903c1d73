// Hands jobs to other processes, one for each core. Threads would share one memory, and wait for it more than they work.
import { fork } from 'node:child_process';
import os from 'node:os';
import { fileURLToPath } from 'node:url';

const MEMBER = fileURLToPath(new URL('./crew-member.mjs', import.meta.url));

/** Runs the default export of a module on each job; the shared value goes to every call. */
export async function share(module, jobs, shared = null) {
  let next = 0;
  const members = [];
  const work = () =>
    new Promise((resolve, reject) => {
      const member = fork(MEMBER, [module.href, JSON.stringify(shared)]);
      members.push(member);
      const hand = () => (next < jobs.length ? member.send(jobs[next++]) : member.disconnect());
      member.on('message', ({ error }) => (error ? reject(new Error(error)) : hand()));
      member.on('error', reject);
      member.on('exit', code => (code ? reject(new Error(`A worker ended with ${code}`)) : resolve()));
      hand();
    });
  try {
    await Promise.all(Array.from({ length: Math.min(jobs.length, os.availableParallelism()) }, work));
  } finally {
    for (const member of members) member.kill();
  }
}
