import { table } from "../../../table";
import { buffs, EARNING_HOURS, incomes } from "../parkingBalance";

/** By mount and parking level. */
export const t_Parking = incomes;

/**
 * Factor on the income, by minutes since the mount was parked. It is always 1: `t_ParkingConst` defines how the income
 * decreases.
 */
export const t_ParkingTime = table({
  key: "id",
  rows: [{ id: 1, lowInterval: 0, upInterval: 60 * EARNING_HOURS.hours, rateAlter: 10_000 }],
});

/** By type and number of stacks. */
export const t_ParkingBuff = buffs;

// biome-ignore format: a table
export const t_ParkingLog = table({
  key: "type",
  rows: [
    "%s在%s的洞天领悟了%s，带回%s洞天灵火",
    "在%s的洞天掠夺了%s的坐骑，得到%s洞天灵火",
    "%s先动的手，随后在%s的洞天掠夺了%s的坐骑，得到%s洞天灵火",
    "%s在%s的洞天领悟了%s，遭到%s掠夺，失去%s洞天灵火，带回%s",
    "%s在%s的洞天领悟了%s，%s帮忙领取，带回%s洞天灵火，交管理费%s",
    "%s在%s的洞天领悟了%s，带回%s洞天灵火，交管理费%s",
    "%s的%s在这里领悟了%s，洞天因此多得%s灵火",
    "%s的%s在这里领悟了%s，得到%s洞天灵火，交来管理费%s",
    "%s在%s的洞天领悟时，%s赶走了来客，带回%s洞天灵火",
    "%s在%s的洞天领悟满一天，带回%s洞天灵火",
    "%s在%s的洞天领悟满一天，带回%s洞天灵火，交管理费%s",
    "%s在%s的洞天领悟，%s代为守护，带回%s洞天灵火，交管理费%s",
    "%s在%s的洞天领悟，%s守到最后，带回%s洞天灵火，交管理费%s",
    "%s在%s的洞天领悟，%s守护，%s领取，带回%s洞天灵火，交管理费%s",
  ].map((desc, i) => ({ type: i + 1, desc })),
});
