import { incomePerDay, opensAt, staminaPerMinute } from "../../../balance";
import { table } from "../../../table";

const DIAMOND_CHESTS = 4;
/** Value of the flying chests with gold and stamina, in minutes of battle income. */
const MINUTES = 3;

export const t_FlyBox = table({
  key: "id",
  rows: [
    {
      id: 1,
      number: DIAMOND_CHESTS,
      effect: [incomePerDay("diamonds", opensAt.flyingChest, "flyingChest") / DIAMOND_CHESTS],
    },
    // These flying chests contain the chapter's gold or stamina income of some minutes.
    { id: 2, number: 2, effect: [MINUTES] },
    { id: 3, number: 2, effect: [MINUTES * staminaPerMinute] },
  ],
});

/** Settings of the flying chests. `OnlineTime`: minutes between two chests. */
export const t_FlyBoxConst = table({ key: "id", rows: [{ id: 1, OnlineTime: 3 }] });
