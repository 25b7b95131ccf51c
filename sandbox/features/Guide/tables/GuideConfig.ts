import { at, DONE, guide, HOME, passing, tap, tapHigh } from "../guideBuilders";
import { FURNACE } from "../guideTargets";

/** The first guide: the player forges a sword and chooses a name. */
export default guide(
  [
    // After a reload, this tap opens the sword that was already made and still waits for a decision.
    tap(FURNACE, "炉火正旺，先炼把剑", { viewAlpha: 0, textRect: "-60,-170,290,68" }),
    // Search longer than usual: the window opens only when the sword is forged.
    tapHigh(at("EquipComparisonView", "btnReplace"), "好剑！快佩上它", {
      ...DONE,
      checkNext: `3,20,EquipComparisonView,${HOME}`,
    }),
  ],
  [
    passing(FURNACE, { desc: "看剑上架", waitView: 5, lockTime: 2 }),
    // Weak, so that the player can use the rest of the pop-up.
    tap(at("GuideNameView", "btn_ok"), undefined, {
      ...DONE,
      desc: "取名",
      openView: "1,GuideNameView",
      isWeak: 1,
      pointNode: "0.85,0.6",
    }),
  ],
);
