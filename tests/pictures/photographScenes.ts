import { readFileSync } from "node:fs";
import { join } from "node:path";
import type { Page } from "playwright-core";
import subsetFont from "subset-font";
import { FONT_FILES } from "../../tools/content/fontFiles";
import { bundleScript } from "../../tools/picture/bundleScript";

const [WIDTH, HEIGHT] = [200, 140];

/** Environment variable. The browser then renders text the same way on every machine. It only works on Linux. */
export const SAME_LETTERS = { FONTCONFIG_FILE: join(import.meta.dirname, "fonts.conf") };

/** `page`: a new one, with one pixel per unit. */
export async function photographScenes(page: Page) {
  const code = await bundleScript("tests/pictures/pageScript.ts");
  // The script contains all texts of the scenes, so the font only needs the script's characters.
  const font = await subsetFont(readFileSync(FONT_FILES[700]), code, { targetFormat: "sfnt" });
  await page.setContent(`<div style="width: ${WIDTH}px; height: ${HEIGHT}px"><canvas></canvas></div>`);
  await page.addScriptTag({ content: code, type: "module" });
  // A module runs some time after its tag was added.
  await page.waitForFunction(() => "photograph" in globalThis);
  const shots = await page.evaluate((file) => photograph(file), font.toString("base64"));
  return shots.map(({ picture, ...shot }) => ({
    ...shot,
    png: Buffer.from(picture.slice(picture.indexOf(",") + 1), "base64"),
  }));
}
