import { incomePerDay, opensAt, staminaPerMinute } from "../../../balance";
import { table } from "../../../table";

const DIAMOND_CHESTS = 4;
/** Value of the chests with gold and stamina, in minutes of battle income. */
const MINUTES = 3;

export const t_FlyBox = table({
  key: "id",
  rows: [
    {
      id: 1,
      number: DIAMOND_CHESTS,
      effect: [incomePerDay("diamonds", opensAt.flyingChest, "flyingChest") / DIAMOND_CHESTS],
    },
    // Gold, then stamina.
    { id: 2, number: 2, effect: [MINUTES] },
    { id: 3, number: 2, effect: [MINUTES * staminaPerMinute] },
  ],
});

/** `OnlineTime`: minutes between two chests. */
export const t_FlyBoxConst = table({ key: "id", rows: [{ id: 1, OnlineTime: 3 }] });
