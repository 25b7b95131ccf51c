/** Each of the `troubles` occurs once before each tap of each strong guide. */
import { expect, test } from "vitest";
import { Dispatcher } from "#core";
import { DynamicConfigData, GameResType, ModelManager, MoneyType, RollTips } from "#game";
import { strongGuides } from "../../../../../sandbox/features/Guide/strongGuides";
import { playing } from "../../../../../tests/client";
import { enterGuided, pointedTarget } from "./testing";

const client = playing("tenMinutes", { tolerated: [/onError/] });

const STEP_SECONDS = 0.5;
const MAX_LOCK_SECONDS = 4;
const MAX_GUIDE_SECONDS = 120;

const isGuided = () => ModelManager.GuideModel.isBusy;
const front = () => ModelManager.GuideModel.getTopView()?.window;
const isAtHome = () => front()?._viewName === "MainUIView";

/** If no hand points at anything, closes the windows above the home screen. */
async function tapThroughGuide(maxTaps = Number.POSITIVE_INFINITY) {
  let [taps, locked, idle] = [0, 0, 0];
  for (let time = 0; taps < maxTaps && (time === 0 || isGuided()); time += STEP_SECONDS) {
    await client.wait(STEP_SECONDS);
    const target = pointedTarget(client);
    locked = !target && client.isSeen("GuideView", "loader_lockClick") ? locked + STEP_SECONDS : 0;
    idle = target || locked > 0 ? 0 : idle + STEP_SECONDS;
    const where = `at "${ModelManager.GuideModel.curData?.desc}" before ${front()?._viewName}, after ${taps} taps`;
    expect(locked, `locked without a hand ${where}`).toBeLessThanOrEqual(MAX_LOCK_SECONDS);
    expect(time, `no end ${where}`).toBeLessThan(MAX_GUIDE_SECONDS);
    if (target) {
      await client.tapAt(client.find("GuideType2View", "$hand").localToGlobal());
      taps++;
    } else if (idle > 1 && !isAtHome()) front()?.closeView();
  }
  return taps;
}

const troubles = {
  async reload() {
    await client.comeBack();
    await client.stopFighting();
  },
  popUp: () => RollTips.showReward([{ type: GameResType.Money, code: MoneyType.Gold, amount: 1 }]),
  backKey: () => isAtHome() || Dispatcher.dispatchEvent("Close_Top_View"),
  lostConnection: () => client.sandbox.setFaults({ gone: true }, 2000),
};

// The player has already done what the guides ask for, and soon runs out of resources. So a target may be missing, and
// the game may refuse a tap.
test.each(Object.keys(strongGuides))("%s ends, and never locks the screen for long", async (guideName) => {
  await enterGuided(client, `tenMinutes_${guideName}`);
  await client.stopFighting();
  const records = Object.values(DynamicConfigData.GuideConfig_module[guideName]).flatMap(Object.values);
  for (const trouble of Object.values(troubles))
    for (let taps = 0; taps < records.length; taps++) {
      await client.goHome();
      Dispatcher.dispatchEvent("guide_open", { guideName, guideMode: 2, gRepeat: true });
      await client.wait(STEP_SECONDS);
      if ((await tapThroughGuide(taps)) < taps) break;
      await trouble();
      await tapThroughGuide();
    }
});
