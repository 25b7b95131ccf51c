import type { ArtMaker } from "./ArtMaker";
import { FONT_FILES } from "./fontFiles";
import type { Output } from "./Output";

/** Of the character set GB 2312: punctuation, full-width Latin letters and the 3,755 most common Chinese characters. */
const COMMON_ROWS = [1, 3, ...Array.from({ length: 40 }, (_, row) => 16 + row)];
const ROW_LENGTH = 94;

/**
 * For devices without a Chinese font. For each weight, one file contains common characters, for what players type; it
 * never changes, and stays in the clients' caches. Another contains the rare characters in `texts`.
 */
export function addFonts(texts: string[], output: Output, artMaker: ArtMaker) {
  const common = commonCharacters();
  const used = new Set(texts.flatMap((text) => text.match(/[^\0-\x7f]/gu) ?? []));
  const rare = [...used].filter((character) => !common.has(character)).sort();
  const parts = { common: [...common].join(""), rare: rare.join("") || " " };
  for (const [part, characters] of Object.entries(parts))
    for (const [weight, file] of Object.entries(FONT_FILES))
      output.addLater(`Font/${part}_${weight}.woff2`, async () => ({
        plain: await artMaker.subsetFont(file, characters),
      }));
}

function commonCharacters() {
  const places = Array.from({ length: ROW_LENGTH }, (_, place) => place + 1);
  const bytes = COMMON_ROWS.flatMap((row) => places.flatMap((place) => [0xa0 + row, 0xa0 + place]));
  const ascii = String.fromCharCode(0x20, ...places.map((place) => 0x20 + place));
  return new Set(ascii + new TextDecoder("gb18030").decode(Uint8Array.from(bytes)));
}
