import { ErrorCode, isStaleReport, type Player, storedState } from "#rules";

/**
 * Fights that run on the players' devices, one at a time per player. A fight ends with its report, at the latest with
 * the player's next login.
 */
export function ongoingFights<Fight extends object>(name: string) {
  const state = storedState(`${name}.fight`, () => ({
    now: undefined as (Fight & { at: number }) | undefined,
  }));
  const underWay = (player: Player) => (isStaleReport(player) ? undefined : state(player).now);

  return {
    underWay,

    /** `start` also takes the price, if any, so that a repeated request doesn't cost twice. */
    begin: (player: Player, start: () => Fight) => (state(player).now ??= { ...start(), at: player.now() }),

    end(player: Player) {
      const fight = underWay(player);
      if (fight) state(player).now = undefined;
      return fight;
    },
  };
}

/**
 * If a reported win isn't possible, the player gets an error message. Don't throw an error instead: that would roll
 * back the end of the fight too, and the player couldn't start another one. Contests may throw, because their duels go
 * on after an impossible report.
 */
export function checkPlausible(player: Player, isPossible: boolean) {
  if (!isPossible) player.pushAfterReply("Error", { code: ErrorCode.DataError, what: "", rpcName: "" });
  return isPossible;
}
