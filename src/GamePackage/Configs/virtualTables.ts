import { ConfigManager } from "#core";

type Row = Record<string, unknown>;

export function lookupInTables(...names: string[]) {
  return lookup((key) => {
    for (const name of names) {
      const row = ConfigManager.get(name)?.[key];
      if (row) return row;
    }
  });
}

const lastInTable = 50_000;
const lastChapter = 100_000;
/**
 * Chapters after `lastInTable`, up to `lastChapter`, repeat the last ones before them, with higher map numbers. The
 * sandbox has far fewer.
 */
const chaptersInRound = 1000;
const mapsInRound = 10;

export const chapterLookup = lookup((key) => {
  const id = Number(key);
  const table = ConfigManager.get("t_Chapter");
  if (!(id > lastInTable && id <= lastChapter)) return table?.[key];
  const rounds = Math.ceil((id - lastInTable) / chaptersInRound);
  const model = table?.[id - rounds * chaptersInRound];
  return (
    model && {
      ...model,
      chapterId: id,
      chapterMap: model.chapterMap + rounds * mapsInRound,
      level1: model.level1 + rounds,
    }
  );
});

/** Rows can be read by key, but not listed. */
function lookup(find: (key: string) => Row | undefined) {
  return new Proxy({} as Record<string, Row | undefined>, {
    get: (_rows, key) => (typeof key === "string" ? find(key) : undefined),
  });
}
