import { remember } from './cache.mjs';
import { makeSound } from '../sound/make.mjs';

/** Keeps the takes in the cache: a list of their lengths, then the files one after the other. */
export default async function make(job, recordings) {
  const takes = await makeSound(job, recordings).catch(error => {
    throw new Error(`sound/${job.source}: ${job.name}: ${error.message}`);
  });
  const list = takes.map(({ seconds, channels, bytes }) => ({ seconds, channels, size: bytes.length }));
  takes.forEach(({ bytes }, i) => remember(`${job.key}-${i}`, bytes));
  remember(job.key, JSON.stringify(list));
}
