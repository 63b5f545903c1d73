const [, , module, shared] = process.argv;
const ready = import(module);

process.on('message', async job => {
  try {
    const { default: work } = await ready;
    await work(job, JSON.parse(shared));
    process.send({});
  } catch (error) {
    process.send({ error: process.env.SCRUMBLE_ASSETS_TRACE ? error.stack : error.message });
  }
});
