import { TURNS, wheels } from "../wheel";

const ALL = 10_000;

export const t_PoolSelect = Object.fromEntries(
  wheels.map(({ poolId, days: openDays }) => [poolId, { poolId, openDays }] as const),
);

/** By pool and place. */
export const t_Turntable = Object.fromEntries(
  wheels.map(({ poolId, prizes }) => {
    if (prizes.reduce((sum, { odds }) => sum + odds, 0) !== ALL)
      throw new Error(`the odds of wheel ${poolId} don't make a whole`);
    const rows = prizes.map(
      ({ odds, reward }, i) => [i + 1, { seq: i + 1, reward: [reward], odds }] as const,
    );
    return [poolId, Object.fromEntries(rows)] as const;
  }),
);

export const t_TurntableConst = { 0: TURNS };
