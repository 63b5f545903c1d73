// Hands jobs to worker threads, one for each core.
import os from 'node:os';
import { Worker } from 'node:worker_threads';

/**
 * Runs the default export of a module on each job and returns the results in the order of the jobs. The shared value
 * reaches every worker once.
 */
export function share(module, jobs, shared) {
  const results = new Array(jobs.length);
  let next = 0;
  const workers = Array.from({ length: Math.min(jobs.length, os.availableParallelism()) }, () =>
    new Promise((resolve, reject) => {
      const worker = new Worker(new URL('./crew-member.mjs', import.meta.url), { workerData: { module: module.href, shared } });
      let current;
      const hand = () => {
        current = next++;
        if (current < jobs.length) worker.postMessage(jobs[current]);
        else worker.terminate().then(resolve);
      };
      worker.on('message', ({ result, error }) => {
        if (error) return worker.terminate().then(() => reject(new Error(error)));
        results[current] = result;
        hand();
      });
      worker.on('error', reject);
      hand();
    }),
  );
  return Promise.all(workers).then(() => results);
}
