/*
 * Looks after the player's garden while its red dot is lit: harvests, clears and sows the six
 * beds, then upgrades the buildings that have a red dot of their own. A bed's state is read again
 * before each step, so one visit can take it from ripe through plucked to sown. Every step starts
 * from the garden window, which is why windows that open in between are closed first.
 */
import { DynamicConfigData, ModelManager, RedManager } from "#game";
import { LandState } from "../../../src/GamePackage/Game/Modules/Manor/LandPlot";
import { MINUTE } from "../../driver/ClientDriver";
import { type Finger, PAGE } from "../Finger";
import { returnToWindow } from "../windowHandlers";
import { hasRedDot, type Routines } from "./Routine";

const GARDEN = "ManorView";
const BEDS = [1, 2, 3, 4, 5, 6] as const;

const stateOf = (finger: Finger, id: (typeof BEDS)[number]) =>
  finger.find(GARDEN, `land.landItem_${id}`).getController("stateCtrl")?.selectedIndex;
const hasSeed = () =>
  DynamicConfigData.t_ManorConst[0].seed.some(
    (code) => Number(ModelManager.PackModel.getItemsFromAllPackByCode(code)) > 0,
  );

/** Doesn't fight thieves. */
async function tend(finger: Finger, id: (typeof BEDS)[number]) {
  const bed = `land.landItem_${id}.ground` as const;
  const isRobbed = () => finger.find(GARDEN, `land.landItem_${id}`).pageOf("stealCtrl") === "yes";
  // A ripe bed that is being robbed is left alone, and the later checks skip it too.
  if (stateOf(finger, id) === LandState.Ripe && !isRobbed()) {
    await finger.tap(GARDEN, bed);
    await finger.wait(7);
  }
  if (stateOf(finger, id) === LandState.Plucked) {
    await finger.tap(GARDEN, bed);
    await finger.wait(2);
    await returnToWindow(finger, GARDEN);
  }
  // Sowing needs land data for the bed, an empty state and at least one seed in the pack.
  if (!ModelManager.ManorModel.getLandInfo(id) || stateOf(finger, id) !== LandState.Empty || !hasSeed())
    return;
  await finger.enter(GARDEN, bed);
  await finger.tap("SeedChooseView", "btn_speed");
  await finger.wait(3);
}

export const manor: Routines = {
  manor: {
    module: "Manor",
    every: 10 * MINUTE,
    isDue: hasRedDot("M_MANOR"),
    async run(finger) {
      await finger.page(PAGE.territory);
      await finger.enter("TerritoryView", "cmp.btn_manor");
      await finger.wait(1);
      for (const id of BEDS) await tend(finger, id);
      for (const id of [1, 2, 3] as const) {
        if (!RedManager.getTips(`Manor_upBuilding_${id}`)) continue;
        await finger.enter(GARDEN, `land.building_${id}`);
        await finger.tap("BuildingInfoView", "btn_up");
        await returnToWindow(finger, GARDEN);
      }
    },
  },
};
