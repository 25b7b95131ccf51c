/*
 * Opens the guide screen in different states as examples: a new account led some taps into its
 * first guide, a guide started by name from the module table, or a one-record table made on the
 * spot. The taps follow the hand one at a time, and the first two kinds are ready only when the
 * hand points at a target again.
 */
import { DynamicConfigData, ModelManager, startGuide } from "#game";
import { enterGuided, followHand, pointedTarget } from "./testing";

/**
 * Counts up across the examples, so that no two openings in a run share an account name.
 */
let players = 0;

const after = (taps: number): Examples["GuideView"] => ({
  player: "nobody",
  async open(client) {
    await enterGuided(client, `freshGuided${++players}`);
    client.showsGuides = false;
    for (let tap = 0; tap < taps; tap++) await followHand(client);
    await client.until(() => pointedTarget(client));
  },
});

const laterGuide = (guideName: string, taps = 0): Examples["GuideView"] => ({
  async open(client) {
    ModelManager.GuideModel.guide_AllConfig = DynamicConfigData.GuideConfig_module;
    startGuide(guideName);
    for (let tap = 0; tap < taps; tap++) await followHand(client);
    await client.until(() => pointedTarget(client));
  },
});

export default {
  GuideView: after(0),
  "GuideView:sword": after(1),
  "GuideView:name": after(2),
  "GuideView:task": after(3),
  "GuideView:training": after(5),
  "GuideView:page": laterGuide("skillLock"),
  "GuideView:grade": laterGuide("levelUpgrade"),
  "GuideView:furnace": laterGuide("taskGot15", 1),
  "GuideView:auto": laterGuide("taskGot16"),
  "GuideView:autoStart": laterGuide("taskGot16", 1),
  "GuideView:hint": laterGuide("tower", 1),
  "GuideView:picture": {
    open() {
      const record = { type: 1, image: "Bg/duty_bg.jpg", text: "山外有山。\n练好本事，才走得更远。" };
      ModelManager.GuideModel.guide_AllConfig = { tale: { 1: { 1: record } } };
      startGuide("tale");
    },
  },
  GuideNameView: { player: "fresh" },
} satisfies Examples;
