import { DynamicConfigData, ModelManager, ModuleId, ModuleUtil, qualityOfPiece } from "#game";
import { UIList } from "#uikit";
import { HOME, isRed } from "../Finger";
import type { Routine } from "./Routine";

/** The quality from which a piece is looked at: that of the middling one that is worn, as far as the furnace's filter goes. */
function worthALook() {
  const worn = Object.values(ModelManager.EquipModel.wearEquip).flatMap((piece) =>
    piece ? qualityOfPiece(piece) : [],
  );
  return Math.min(10, worn.sort((a, b) => a - b)[Math.floor(worn.length / 2)]);
}

/** It is set going before all else, and works on meanwhile. */
export const automaticRefining: Routine = {
  module: "StoveAuto",
  serves: ["FurnaceEquipTimes", "FurnaceSellEquip", "PlayerLevel"],
  every: 10,
  isDue: (finger) => !ModelManager.StoveModel.isAutoRunning && finger.client.money("Talent") >= 20,
  async run(finger) {
    await finger.enter(HOME, "equipMakeItem.btnAutoStove");
    // Pieces that wait come first.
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
    const plainest = worthALook();
    if (plainest > ModelManager.StoveModel.autoInfo.autoQuality) {
      await finger.enter("StoveAutoEquipView", "colorSelButton");
      await finger.tap("StoveAutoEquipView", `colorSePanel.list.${plainest - 1}`);
    }
    await finger.enter("StoveAutoEquipView", "btn_Get");
  },
};

/** What a player does while nothing else is to be done. */
export const refining: Routine = {
  serves: ["FurnaceEquipTimes", "FurnaceSellEquip", "PlayerLevel"],
  every: 4,
  isDue: (finger) =>
    finger.see(HOME, "equipMakeItem.equipWaitLookBtn") ||
    (!ModuleUtil.moduleOpen(ModuleId.StoveAuto.id, false) && finger.client.money("Talent") > 0),
  async run(finger) {
    await finger.tap(HOME, "equipMakeItem.equipMakeBtn");
    await finger.wait(2);
  },
};
