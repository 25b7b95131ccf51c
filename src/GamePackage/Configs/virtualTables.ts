import { ConfigManager } from "#core";

type Row = Record<string, unknown>;

/** Answers a key with the first row that one of the tables has for it. */
export function lookupInTables(...names: string[]) {
  return lookup((key) => {
    for (const name of names) {
      const row = ConfigManager.get(name)?.[key];
      if (row) return row;
    }
  });
}

const lastWritten = 50_000;
const lastChapter = 100_000;
/** So many of the last written chapters repeat until the last chapter, each round further up the map. */
const round = 1000;
const mapsInRound = 10;

export const chapterLookup = lookup((key) => {
  const id = Number(key);
  const written = ConfigManager.get("t_Chapter");
  if (!(id > lastWritten && id <= lastChapter)) return written?.[key];
  const rounds = Math.ceil((id - lastWritten) / round);
  const model = written?.[id - rounds * round];
  return (
    model && {
      ...model,
      chapterId: id,
      chapterMap: model.chapterMap + rounds * mapsInRound,
      level1: model.level1 + rounds,
    }
  );
});

/** A table without rows of its own: it answers keys, and there is nothing to walk through. */
function lookup(find: (key: string) => Row | undefined) {
  return new Proxy({} as Record<string, Row | undefined>, {
    get: (_rows, key) => (typeof key === "string" ? find(key) : undefined),
  });
}
