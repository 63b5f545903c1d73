export const collectData = () => ({ entries: [], files: [] });
