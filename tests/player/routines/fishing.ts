/*
 * Lets the simulated player fish, raise the fishing level and move on to new waters. `run` makes
 * up to five casts while the bait dot is lit; `fish` plays one of them by reading the rod button
 * and the tension bar until the phase reaches its end.
 */
import { ModelManager } from "#game";
import { FishingPhase } from "../../../src/GamePackage/Game/Modules/FishGame/IFishGame";
import { MINUTE } from "../../driver/ClientDriver";
import { type Finger, PAGE } from "../Finger";
import { returnToWindow } from "../windowHandlers";
import { hasRedDot, type Routines } from "./Routine";

const FISHING_VIEW = "FishGameView";
/** In one visit. */
const CASTS = 5;
const MAX_TENSION = 0.7;

async function fish(finger: Finger) {
  const { fishingState } = ModelManager.FishModel;
  await finger.tap(FISHING_VIEW, "btn_rod");
  // Relies on `fishingState` being changed in place: the loop reads the phase from the same object
  // in every round.
  while (fishingState.phase > FishingPhase.IDLE && fishingState.phase < FishingPhase.END) {
    const action = finger.find(FISHING_VIEW, "btn_rod").pageOf("word");
    const tension = finger.find(FISHING_VIEW, "pb_up").ui.img_up.fillAmount;
    // A strike is tapped at once. Loosening depends on the tension: 0.65 means another short wait,
    // 0.72 a tap.
    if (action === "strike" || (action === "loosen" && tension > MAX_TENSION))
      await finger.tap(FISHING_VIEW, "btn_rod");
    else await finger.wait(0.1);
  }
  await finger.wait(2.5);
  await returnToWindow(finger, FISHING_VIEW);
}

export const fishing: Routines = {
  fishing: {
    module: "FishGame",
    every: 3 * MINUTE,
    isDue: hasRedDot("V_FISH_BAIT_NORMAL", "V_FISH_LEVEL"),
    async run(finger) {
      await finger.page(PAGE.territory);
      await finger.enter("TerritoryView", "cmp.btn_fish");
      for (let casts = 0; casts < CASTS && hasRedDot("V_FISH_BAIT_NORMAL")(); casts++) await fish(finger);
      await finger.tapWhileRed(FISHING_VIEW, "btn_level", async () => {
        await finger.wait();
        await finger.tapWhileRed("FishLevelView", "foot.btn_level");
        await returnToWindow(finger, FISHING_VIEW);
      });
      await finger.tapWhileRed(FISHING_VIEW, "btn_refresh", async () => {
        await finger.wait();
        const places = finger.find("FishPlaceView", "list").getRows();
        // Takes the last open place in the list if several are open.
        await finger.touch(
          () => places.findLast((row) => row.pageOf("isLockCtrl") === "open")?.ui.btn_go,
          "a new water",
        );
        await finger.wait(1);
      });
    },
  },
};
