/*
 * Keeps the simulated player's equipment up to date: upgrades the furnace, fills and improves gem
 * holes, rerolls attributes, and puts on and strengthens magic pieces. `isDue` asks models and red
 * dots whether there is work, and `run` does it through the windows as a player would. Normal and
 * magic pieces share the home screen, so the routines for pieces first bring up the right panel,
 * then open a slot and go on from there.
 */
import { DynamicConfigData, EQUIP_SLOTS, ItemType, ModelManager, RedManager } from "#game";
import { furnaceChapter, taskAfter } from "../../../sandbox/balance";
import { MINUTE } from "../../driver/ClientDriver";
import { type Finger, HOME, topWindow } from "../Finger";
import { returnToWindow } from "../windowHandlers";
import { canPay, hasRedDot, type Routines } from "./Routine";

const TIPS = "EquipNewTipsView";
const MAGIC_TIPS = "MagicEquipNewTipsView";
const MAGIC_HUB = "MagicEquipDisposeMainView";

const slotWithGems = () => EQUIP_SLOTS.find((slot) => RedManager.getTips(`V_Gem${slot}`));

/** The window that chooses a gem lists the boxes before the gems. */
const gemBoxes = () => ModelManager.PackModel.getGemBag().getItemsByType(ItemType.ChoiceBox).size;

const leastRerolledSlot = () => {
  const washes = (slot: number) => ModelManager.EquipGemModel.getEquipHole(slot)?.washTimes ?? 0;
  // `toSorted` keeps the order of equal slots and leaves `EQUIP_SLOTS` as it is. A slot without
  // gem data counts as 0, so rerolls of 3, 0 and 0 give the second slot.
  return EQUIP_SLOTS.toSorted((a, b) => washes(a) - washes(b))[0];
};

async function showEquipPanel(finger: Finger, toMagic: boolean) {
  // The button switches between the two panels, so a tap while the right one is already open would
  // lead to the wrong one.
  if (finger.client.isSeen(HOME, "magicEquipPanel") !== toMagic) await finger.enter(HOME, "btn_equipState");
}

async function openPiece(finger: Finger, slot: number) {
  await showEquipPanel(finger, false);
  await finger.enter<string, string>(HOME, `equipPanel.equip${slot}`);
}

async function openMagicPiece(finger: Finger, slot: number) {
  await showEquipPanel(finger, true);
  await finger.enter<string, string>(HOME, `magicEquipPanel.equip${slot}`);
}

export const equipment: Routines = {
  furnaceLevel: {
    serves: ["FurnaceLevel"],
    every: 20,
    // For the furnace's first upgrade the simulated player follows the guide's hand.
    isDue: () =>
      hasRedDot("M_StoveUp")() &&
      ModelManager.MainTaskModel.getCurMainTaskId() > taskAfter(furnaceChapter(2)) - 1,
    async run(finger) {
      await finger.enter(HOME, "equipMakeItem.equipMakeLevelBtn");
      // Buys until the dot is out, before it tries the upgrade itself.
      await finger.tapWhileRed("StoveUpgradeView", "btn_Buy");
      await finger.tapWhileRed("StoveUpgradeView", "btnUp");
    },
  },

  gems: {
    module: "EquipGem",
    every: 10,
    isDue: () => slotWithGems(),
    async run(finger) {
      // `isDue` has just found a slot; 1 is for the case that its dot has gone out since.
      await openPiece(finger, slotWithGems() ?? 1);
      await finger.enter(TIPS, "win.buttons.btn_gem");
      for (const hole of finger.find("EquipGemView", "list").getRows()) {
        // Ends at the first locked hole, on the assumption that the holes after it are locked too.
        if (hole.pageOf("lockstate") === "locked") break;
        await finger.touch(() => hole, "a hole");
        // Row numbers start at 0: with 2 choice boxes, rows 0 and 1 are boxes and row 2 is the
        // first gem.
        await finger.tapWhileRed("EquipGemView", "foot.btn_embed", () =>
          finger.enter("EquipGemSelectView", `win.list.${gemBoxes()}.btn_embed`),
        );
        // One row further than for embedding: with 2 boxes, row 3.
        await finger.tapWhileRed("EquipGemView", "foot.btn_replace", () =>
          finger.enter("EquipGemSelectView", `win.list.${gemBoxes() + 1}.btn_oper`),
        );
        await finger.tapWhileRed("EquipGemView", "foot.btn_up", () =>
          finger.enter("EquipGemUpView", "btn_up"),
        );
      }
    },
  },

  washing: {
    module: "EquipWash",
    serves: ["ItemCost"],
    every: MINUTE,
    // The last row of the cost table decides, not the price for the slot at hand.
    isDue: () => canPay(Object.values(DynamicConfigData.t_EquipWashCost).at(-1)?.washCost ?? []),
    async run(finger) {
      await openPiece(finger, leastRerolledSlot());
      await finger.enter(TIPS, "win.buttons.btn_refresh");
      // Stop early if another window opens: the warning that a rare attribute may be lost, or the hint that there are
      // too few stones.
      for (let times = 0; times < 5 && topWindow() === "EquipRefreshView"; times++)
        await finger.tap("EquipRefreshView", "btn_refresh");
    },
  },

  // Rarely needed, because better pieces are usually equipped right after they were summoned.
  magicPieces: {
    every: 10,
    isDue: () => EQUIP_SLOTS.find((slot) => ModelManager.MagicEquipModel.getRed_canChange(slot)),
    async run(finger) {
      const { MagicEquipModel: model } = ModelManager;
      const slot = EQUIP_SLOTS.find((slot) => model.getRed_canChange(slot)) ?? 1;
      await openMagicPiece(finger, slot);
      if (finger.client.isSeen(MAGIC_TIPS)) await finger.enter(MAGIC_TIPS, "win.buttons.btn_change");
      // The index in the model's list serves as the row number in the window, so both must have
      // the same order.
      const better = model.getEquipTempList(slot, true).findIndex((piece) => model.isAdvised(piece));
      await finger.enter("MagicEquipHasView", `win.list_equip.${better}`);
    },
  },

  magicDust: {
    module: "GodEquip",
    every: 10 * MINUTE,
    isDue: () => ModelManager.MagicEquipModel.worn.length > 0,
    async run(finger) {
      await openMagicPiece(finger, ModelManager.MagicEquipModel.worn[0].type);
      await finger.enter(MAGIC_TIPS, "win.buttons.btn_nurturance");
      await finger.enter(MAGIC_HUB, "tabBar.0");
      await finger.tap("MagicEquipDisposeBreakDownView", "btn_all");
      await finger.enter("MagicEquipDisposeBreakDownView", "btn_up");
      // The second tab belongs to the hub, so the finger has to be back there before it can tap
      // it.
      await returnToWindow(finger, MAGIC_HUB);
      await finger.enter(MAGIC_HUB, "tabBar.1");
      await finger.enter("MagicEquipDisposeStrengthenView", "btnAutoStrengthen");
    },
  },
};
