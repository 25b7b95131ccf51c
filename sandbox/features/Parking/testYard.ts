/** An advanced test player has three parked mounts, one of them in their own yard. */
import type { Player } from "#rules";
import { maxHpOf, stayAt } from "./parkedMounts";
import { SLOTS } from "./parkingBalance";
import { addParkingLog } from "./parkingLogs";
import { newStayHealth, parkingState, yardOf } from "./parkingState";

const PARKED_HOURS = [5.1, 3.7, 7.3];

export function prepareYard(player: Player) {
  const state = parkingState(player);
  const now = player.nowInSeconds();
  // The player comes first, so the first mount goes to their own yard if it has room. Up to twelve
  // bots follow.
  const owners = [player, ...player.realm.players.filter(({ isBot }) => isBot).slice(-12)];
  const life = maxHpOf(player);
  const mounts = player.rows("t_MountsModel").map(({ id }) => id);
  for (const [i, hours] of PARKED_HOURS.entries()) {
    // Looks at `state.mounts` anew for each mount, so every one gets a different yard.
    const owner = owners.find((one) => {
      const isTaken = Object.values(state.mounts).some(({ at }) => at?.[0] === one.id);
      return !isTaken && SLOTS.some((pos) => !stayAt(one, pos));
    });
    const pos = owner && SLOTS.findLast((one) => !stayAt(owner, one));
    // Without a suitable yard everything ends here, the log entries below included.
    if (!owner || !pos) return;
    // 5.1 hours put the start 18,360 seconds back.
    const start = Math.round(now - hours * 3600);
    const mountId = mounts[i * 2];
    // `hp` and `visited` must follow the spread, whose values they replace. The three mounts have
    // 100, 80 and 60 percent of their health.
    yardOf(owner).stays[pos] = {
      playerId: player.id,
      mountId,
      level: 1 + i,
      start,
      end: start + 86_399,
      before: 0,
      isPay: false,
      isDefend: false,
      expense: 0,
      ...newStayHealth(life),
      hp: Math.round(life * (1 - 0.2 * i)),
      visited: 2,
    };
    // Earlier training of 0, 40 and 80 hours.
    state.mounts[mountId] = { seconds: 40 * 3600 * i, day: 0, today: 0, at: [owner.id, pos] };
  }
  // The last bot, or the player when there are none.
  const [friend] = owners.slice(-1);
  const about = {
    opPlayerId: friend.id,
    opPlayerName: friend.name,
    mountId: mounts[1],
    remain: "6小时12分钟",
  };
  addParkingLog(player, {
    ...about,
    type: 1,
    sec: now - 7200,
    addReward: [{ type: 2, code: 20, amount: 4920 }],
  });
  addParkingLog(player, {
    ...about,
    type: 8,
    sec: now - 3600,
    mountPlayerName: friend.name,
    addReward: [{ type: 2, code: 20, amount: 4400 }],
    manageReward: [{ type: 2, code: 20, amount: 440 }],
  });
}
