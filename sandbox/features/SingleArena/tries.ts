/** The day's challenges in the arena. */
import { isOpen, measure, memory, type Player } from "#rules";

export const dailyTries = memory("SingleArena", () => ({
  usedTries: 0,
  bought: 0,
  found: 0,
  looks: 0,
  offered: [] as number[],
}));

export const triesOf = (player: Player) =>
  player.row("SingleArenaConst", 0).freeTimes + measure(player, "ChallengeTicket");

/** Also when a card has changed how many there are. */
export function tellTries(player: Player) {
  if (!isOpen(player, "SingleArena")) return;
  const { usedTries, bought } = dailyTries(player);
  player.push("SingleArena_SyncPlayerInfo", {
    freeTimes: triesOf(player),
    useFreeTimes: usedTries,
    buyTimes: bought,
  });
}
