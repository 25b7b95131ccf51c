import { deepEqual } from "node:assert/strict";
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import subsetFont from "subset-font";
import { FONT_FILES } from "../../tools/content/fontFiles";
import type { JourneyContext } from "./JourneyContext";

/** A device that has no Chinese font and blocks site data loads the game's font, and can play. */
export default async function deviceWithoutFont(context: JourneyContext) {
  // Only on Linux can the test hide the system's fonts from the browser, so that it must load the game's.
  const isBare = process.platform === "linux";
  const folder = mkdtempSync(join(tmpdir(), "fonts-"));
  try {
    context.environment.FONTCONFIG_FILE = await latinFontsIn(folder);
    const page = await context.blankPage();
    await page.addInitScript({
      content: `Object.defineProperty(globalThis, "localStorage", { get() { throw new Error("forbidden"); } })`,
    });
    await page.goto(context.sandbox.address);
    await context.screen(page, "LoginNoticeView");
    await context.picture(page, "notices");
    const fonts = await page.evaluate(() => [...document.fonts].map(({ status }) => status));
    if (isBare) deepEqual(fonts, Array(4).fill("loaded"));
    await context.enter(page);
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}

/** Returns the path of a font configuration with Latin letters only. */
async function latinFontsIn(folder: string) {
  const latin = await subsetFont(readFileSync(FONT_FILES[400]), "abc", { targetFormat: "sfnt" });
  const settings = join(folder, "fonts.conf");
  writeFileSync(join(folder, "latin.ttf"), latin);
  writeFileSync(settings, `<fontconfig><dir>${folder}</dir><cachedir>${folder}</cachedir></fontconfig>`);
  return settings;
}
