/** The weeks of the treasure hunt. Each has a board of its own, which `moduleId` names. */
import type { TimedEvent } from "../event";

const hunt = (
  name: string,
  module: number,
  type: "Dunhuang" | "Dunhuang2",
  moduleId: number,
): TimedEvent => ({
  name,
  module,
  // It greets the player once a day.
  members: { [type]: { moduleId, activitymark: 1, remindType: 1 } },
});

export const huntInTheMountains = hunt("寻宝会·入山", 75, "Dunhuang", 1);
export const huntAtSea = hunt("寻宝会·出海", 110, "Dunhuang2", 2);
