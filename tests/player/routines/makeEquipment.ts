/*
 * Makes equipment at the home screen's furnace, either by starting its automatic mode or by
 * pressing the make button. The automatic routine may adopt the advised batch and raise the
 * quality filter before it presses start. The manual one takes over where the StoveAuto module
 * isn't open, and also wherever a piece waits to be looked at.
 */
import { DynamicConfigData, ModelManager, ModuleId, ModuleUtil, qualityOfPiece } from "#game";
import { UIList } from "#uikit";
import { HOME, isRed } from "../Finger";
import type { Routine } from "./Routine";

/** The median of what is worn, or less if the furnace's filter doesn't allow that much. */
function minimumQuality() {
  const worn = Object.values(ModelManager.EquipModel.wearEquip).flatMap((piece) =>
    piece ? qualityOfPiece(piece) : [],
  );
  // Worn qualities 3, 8, 4 and 5 sort to 3, 4, 5, 8, and index 2 gives 5. With nothing worn the
  // result is NaN, which fails the comparison in automaticRefining, so the filter stays as it is.
  return Math.min(10, worn.sort((a, b) => a - b)[Math.floor(worn.length / 2)]);
}

export const automaticRefining: Routine = {
  module: "StoveAuto",
  serves: ["FurnaceEquipTimes", "FurnaceSellEquip", "PlayerLevel"],
  every: 10,
  isDue: (finger) => !ModelManager.StoveModel.isAutoRunning && finger.client.money("Talent") >= 20,
  async run(finger) {
    await finger.enter(HOME, "equipMakeItem.btnAutoStove");
    // Another window opens instead if pieces of equipment still wait for the player's decision.
    if (!finger.client.isSeen("StoveAutoEquipView")) return;
    const box = finger.find("StoveAutoEquipView", "comboBox5");
    if (isRed(box)) {
      await finger.enter("StoveAutoEquipView", "comboBox5");
      const entries = box.dropdown?.getChild("list");
      const advised = () =>
        entries instanceof UIList
          ? entries.children.find(({ text }) => text?.includes(DynamicConfigData.Desc.stove_advised))
          : undefined;
      await finger.touch(advised, "the advised batch");
    }
    const minQuality = minimumQuality();
    // The filter is raised but never lowered. List entries count from 0, so quality 5 is entry 4.
    if (minQuality > ModelManager.StoveModel.autoInfo.autoQuality) {
      await finger.enter("StoveAutoEquipView", "colorSelButton");
      await finger.tap("StoveAutoEquipView", `blackbgCloseTemp.colorSePanel.list.${minQuality - 1}`);
    }
    await finger.enter("StoveAutoEquipView", "btn_Get");
  },
};

/** Also looks at pieces that wait for a decision. */
export const refining: Routine = {
  serves: ["FurnaceEquipTimes", "FurnaceSellEquip", "PlayerLevel"],
  every: 4,
  // A waiting piece makes this due even without any Talent.
  isDue: (finger) =>
    finger.see(HOME, "equipMakeItem.equipWaitLookBtn") ||
    (!ModuleUtil.isOpen(ModuleId.StoveAuto.id) && finger.client.money("Talent") > 0),
  async run(finger) {
    await finger.tap(HOME, "equipMakeItem.equipMakeBtn");
    await finger.wait(2);
  },
};
