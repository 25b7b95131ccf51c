import { readFileSync } from "node:fs";
import { join } from "node:path";
import type { Page } from "playwright-core";
import subsetFont from "subset-font";
import { FONT_FILES } from "../../tools/content/ownFont";
import { bundleScript } from "../../tools/picture/bundleScript";

/** Pixels. */
const [WIDTH, HEIGHT] = [200, 140];

/** With it a browser paints letters alike wherever it runs. Only Linux has such settings. */
export const SAME_LETTERS = { FONTCONFIG_FILE: join(import.meta.dirname, "fonts.conf") };

/** Pictures of all scenes, taken on an empty page whose pixels are those of its units. */
export async function photographScenes(page: Page) {
  const code = await bundleScript("tests/pictures/page.ts");
  // The scenes' letters stand in their code.
  const font = await subsetFont(readFileSync(FONT_FILES[700]), code, { targetFormat: "sfnt" });
  await page.setContent(`<div style="width: ${WIDTH}px; height: ${HEIGHT}px"><canvas></canvas></div>`);
  await page.addScriptTag({ content: code, type: "module" });
  const shots = await page.evaluate((file) => photograph(file), font.toString("base64"));
  return shots.map(({ picture, ...shot }) => ({
    ...shot,
    png: Buffer.from(picture.slice(picture.indexOf(",") + 1), "base64"),
  }));
}
