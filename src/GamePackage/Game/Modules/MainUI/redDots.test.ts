/*
 * Lets the simulated player do everything that red dots at home call for, and expects none to be
 * left. The blessing and the two summoning videos are done by explicit taps first. After that the
 * routines run in rounds until `dotsAtHome` is empty or the rounds are used up.
 */
import { expect, test } from "vitest";
import { UIImage, type UIObject } from "#uikit";
import { playing } from "../../../../../tests/client";
import { isShown } from "../../../../../tests/driver/visibleUi";
import { allIn, Finger, HOME } from "../../../../../tests/player/Finger";
import { routines } from "../../../../../tests/player/routines";

const client = playing("oneHour");

/** The simulated player's routines that turn red dots off. */
const ROUTINES =
  "battleSpeed furnaceLevel grade mount hiddenWeapon treasures skills pets handbook friends redDots";
/** By then all savings are spent. */
const MAX_ROUNDS = 30;

/**
 * The topmost object adds nothing, so a path looks like `.list.red`. A failing test thus tells
 * where the dot is.
 */
const placeOf = ({ name, parent }: UIObject): string => (parent ? `${placeOf(parent)}.${name}` : "");

async function dotsAtHome() {
  await client.goHome();
  await client.wait(1);
  const { view } = await client.screen(HOME);
  return (view ? allIn(view) : [])
    .filter((one) => one instanceof UIImage && /red/.test(one.name) && isShown(one.node))
    .map(placeOf);
}

test("every red dot on the home screen goes out after the player has done everything behind it", async () => {
  const finger = new Finger(client);
  await client.stopFighting();
  // If no dot were lit at the start, the end of the test would prove nothing.
  expect(await dotsAtHome()).not.toEqual([]);

  await client.open("BlessView");
  await client.tap("BlessView", "blessWin.blessItem_2.btn_get");
  await client.goHome();
  await client.open("SummonMainView");
  await client.tap("SummonMainView", "tabBar.0");
  for (const kind of ["btn_type2", "btn_type3"] as const) {
    await client.tap("SummonView", kind);
    await client.tap("SummonView", "btn_video");
    await client.tap("SummonVideoView", "btn_video");
    await client.watchVideo();
    await client.close("SummonRewardView");
  }
  for (let round = 0; round < MAX_ROUNDS && (await dotsAtHome()).length > 0; round++)
    for (const name of ROUTINES.split(" ")) {
      await client.goHome();
      // Asked again in every round, since one routine may give another something to do.
      if (routines[name].isDue(finger)) await routines[name].run(finger);
    }

  expect(await dotsAtHome()).toEqual([]);
});
