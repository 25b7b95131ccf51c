import { readFile } from "node:fs/promises";
import { type Cache, hashOf } from "./cache";
import type { Output } from "./Output";
import { FONT_FILES } from "./ownFont";

/** Rows of the national character set GB 2312: punctuation, wide Latin letters, and the 3,755 commonest characters. */
const COMMON_ROWS = [1, 3, ...Array.from({ length: 40 }, (_, row) => 16 + row)];
const ROW_LENGTH = 94;

/**
 * The game's font for devices without a Chinese one, cut down to what players type and what stands in these texts.
 * The large part never changes, so it stays in their caches.
 */
export async function addFonts(texts: string[], output: Output, cache: Cache) {
  const common = commonCharacters();
  const used = new Set(texts.flatMap((text) => text.match(/[^\0-\x7f]/gu) ?? []));
  const rare = [...used].filter((character) => !common.has(character)).sort();
  for (const [part, characters] of Object.entries({ common: [...common].join(""), rare: rare.join("") }))
    for (const [weight, file] of Object.entries(FONT_FILES)) {
      const key = `${hashOf(weight, characters)}.woff2`;
      let font = await cache.get(key);
      if (!font) await cache.set(key, (font = await cutDown(file, characters)));
      output.add(`Font/${part}_${weight}.woff2`, font);
    }
}

function commonCharacters() {
  const places = Array.from({ length: ROW_LENGTH }, (_, place) => place + 1);
  const bytes = COMMON_ROWS.flatMap((row) => places.flatMap((place) => [0xa0 + row, 0xa0 + place]));
  const ascii = String.fromCharCode(0x20, ...places.map((place) => 0x20 + place));
  return new Set(ascii + new TextDecoder("gb18030").decode(Uint8Array.from(bytes)));
}

async function cutDown(file: string, characters: string) {
  const { default: subsetFont } = await import("subset-font");
  return subsetFont(await readFile(file), characters || " ", { targetFormat: "woff2" });
}
