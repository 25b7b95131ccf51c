/*
 * Replaces the reference pictures with new ones of the current scenes, which somebody then has to
 * check by eye.
 */
import { mkdirSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { endCommand } from "../../tools/commandErrors";
import { launchBrowser } from "../../tools/launchBrowser";
import { photographScenes, SAME_LETTERS } from "./photographScenes";
import { REFERENCES } from "./pictureDifference";

const browser = await launchBrowser(SAME_LETTERS).catch(endCommand);
try {
  const shots = await photographScenes(await browser.newPage());
  // Deleted only after all pictures were taken, so a failure before that keeps the old ones.
  // Pictures of removed scenes disappear too.
  rmSync(REFERENCES, { recursive: true, force: true });
  mkdirSync(REFERENCES);
  for (const { name, png } of shots) writeFileSync(join(REFERENCES, `${name}.png`), png);
  console.log(`${shots.length} pictures in ${REFERENCES}: check them before you commit them`);
} finally {
  await browser.close();
}
