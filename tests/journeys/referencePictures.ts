/*
 * Photographs the scenes and compares them with the saved pictures of the same names. The lists of
 * names are compared first, so a scene without a reference, or a reference without a scene, fails
 * before any picture is examined.
 */
import { deepEqual, equal } from "node:assert/strict";
import { readdirSync } from "node:fs";
import { photographScenes, SAME_LETTERS } from "../pictures/photographScenes";
import { differenceFromReference, REFERENCES } from "../pictures/pictureDifference";
import type { JourneyContext } from "./JourneyContext";

/** Texts, frames, skeletons and windows look as in the saved reference pictures. */
export default async function pictures(context: JourneyContext) {
  Object.assign(context.environment, SAME_LETTERS);
  const shots = await photographScenes(await context.blankPage({ sharpness: 1 }));
  const known = readdirSync(REFERENCES).map((file) => file.replace(".png", ""));
  deepEqual(
    shots.map(({ name }) => name).sort(),
    known.sort(),
    "npm run references takes the missing pictures",
  );

  const differences: string[] = [];
  // Differences are gathered instead of thrown, so one run saves a sheet for each scene that
  // differs.
  for (const { name, png } of shots) {
    const sheet = await differenceFromReference(name, png);
    if (sheet) differences.push(context.save(name, sheet));
  }
  deepEqual(differences, [], "look at these; if they are as wanted: npm run references");
  equal(shots.find(({ name }) => name === "spray")?.drawCalls, 1, "particles cut the drawing into pieces");
}
