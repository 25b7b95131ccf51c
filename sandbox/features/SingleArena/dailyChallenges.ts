/*
 * Keeps each player's arena counters and offered opponents, and pushes the number of tries to the
 * client.
 */
import { isOpen, measure, type Player, storedState } from "#rules";

/**
 * `looks` and `offered` outlast the day; the daily reset sets just the other three to 0.
 */
export const dailyTries = storedState("SingleArena", () => ({
  usedTries: 0,
  bought: 0,
  found: 0,
  looks: 0,
  offered: [] as number[],
}));

export const triesOf = (player: Player) =>
  player.row("SingleArenaConst", 0).freeTimes + measure(player, "ChallengeTicket");

/** Also called when a privilege card has changed the number. */
export function sendTries(player: Player) {
  if (!isOpen(player, "SingleArena")) return;
  const { usedTries, bought } = dailyTries(player);
  player.push("SingleArena_SyncPlayerInfo", {
    freeTimes: triesOf(player),
    useFreeTimes: usedTries,
    buyTimes: bought,
  });
}
