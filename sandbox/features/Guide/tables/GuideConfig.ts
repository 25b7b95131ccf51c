import { FURNACE } from "../places";
import { at, DONE, guide, HOME, passing, tap, tapHigh } from "../pointers";

/** The first guide: a sword, and a name to go with it. */
export default guide(
  [
    // After a reload the same button leads back to the sword that waits.
    tap(FURNACE, "炉火正旺，先炼把剑", { viewAlpha: 0, textRect: "-60,-170,290,68" }),
    // On a slow line the first window takes its time.
    tapHigh(at("EquipComparisonView", "btnReplace"), "好剑！快佩上它", {
      ...DONE,
      checkNext: `3,20,EquipComparisonView,${HOME}`,
    }),
  ],
  [
    passing(FURNACE, { desc: "看剑上架", waitView: 5, lockTime: 2 }),
    // Weak, so that the rest of the pop-up can be used.
    tap(at("GuideNameView", "btn_ok"), undefined, {
      ...DONE,
      desc: "取名",
      openView: "1,GuideNameView",
      isWeak: 1,
      pointNode: "0.85,0.6",
    }),
  ],
);
