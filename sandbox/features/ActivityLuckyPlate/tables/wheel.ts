/*
 * Turns `wheels` into the tables that the rules read: an age leads to a `poolId`, and that to the
 * places.
 */
import { byPosition, checkOdds } from "../../../table";
import { TURNS, wheels } from "../wheelPrizes";

export const t_PoolSelect = Object.fromEntries(
  wheels.map(({ poolId, days: openDays }) => [poolId, { poolId, openDays }]),
);

export const t_Turntable = Object.fromEntries(
  wheels.map(({ poolId, prizes }) => {
    // The odds of each wheel add up to 10,000.
    checkOdds(
      `wheel ${poolId}`,
      prizes.map(({ odds }) => odds),
    );
    return [
      poolId,
      byPosition(prizes.map(({ odds, reward }, i) => ({ seq: i + 1, reward: [reward], odds }))),
    ];
  }),
);

export const t_TurntableConst = { 0: TURNS };
