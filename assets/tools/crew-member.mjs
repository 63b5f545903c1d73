import { parentPort, workerData } from 'node:worker_threads';

const ready = import(workerData.module);
parentPort.on('message', async job => {
  try {
    const { default: work } = await ready;
    parentPort.postMessage({ result: await work(job, workerData.shared) });
  } catch (error) {
    parentPort.postMessage({ error: process.env.SCRUMBLE_ASSETS_TRACE ? error.stack : error.message });
  }
});
