import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { oneTo } from "../../balance";
import { itemAmount } from "../../currenciesAndMaterials";
import { modelRows } from "../Companion/companionKind";
import { MANURE, PLANTS } from "../Manor/gardenBalance";
import { mounts } from "../Mount/mountCatalogue";

export const SLOTS = [1, 2, 3, 4];
/**
 * `full`: hours of each day with full income. `rate`: percentage of it after that. `hours`: when the mount comes home.
 */
export const EARNING_HOURS = { full: 12, rate: 50, hours: 24 };
/** In percent of the mount's income, if the yard's owner has set no rules. */
export const USUAL_FEE = 10;
/** Bonus for the yard's owner if a guest pays no fee, in percent of the guest's income. */
export const HOSPITALITY = 5;
/** Percentage of the income, for the robber. */
export const LOOT = 30;

export const PARKING_LEVELS = 10;
/** Total hours of parking that a mount needs for this level. */
export const hoursOf = (level: number) => 12 * (level - 1) * level;

const rows = modelRows(mounts);

/** Per minute at level 1, rising from the first ordinary mount to the last senior one. */
const firstReward = (place: number) => 10 + Math.round((15 * place) / (rows.length - 1));

export const FINDS = [itemAmount(PLANTS[1].seed), itemAmount(PLANTS[2].seed), itemAmount(MANURE.fine)];

export const incomes = Object.fromEntries(
  rows.map(({ id }, index) => [
    id,
    Object.fromEntries(
      oneTo(PARKING_LEVELS).map((level) => [
        level,
        {
          id,
          level,
          reward: Math.round(firstReward(index) * (1 + (level - 1) / 20)),
          dropShow: FINDS.map(({ code }) => code),
        },
      ]),
    ),
  ]),
);

export enum BuffType {
  /** Strengthens a parked mount that was attacked. */
  Wary = 1,
  /** Weakens a player who robs mounts repeatedly. */
  Tired = 2,
  /** The mount's owner pays the fee, so the yard's owner can't rob it. */
  Kept = 3,
}

const { finalAttack, finalHp, finalDefense } = FightAttrType;
const all = (value: number) => [finalAttack, finalHp, finalDefense].map((id) => ({ id, value }));
/** Minutes that one stack lasts. */
export const STACKS = {
  [BuffType.Wary]: 30,
  [BuffType.Tired]: 120,
  [BuffType.Kept]: 60 * EARNING_HOURS.hours,
};
export const MAX_STACKS = 5;

const buff = (
  type: BuffType,
  num: number,
  icon: string,
  debuffDesc: string,
  buffAttr: ReturnType<typeof all>,
) => ({ type, num, icon, debuffDesc, time: STACKS[type], buffAttr });

const stacks = (make: (num: number) => ReturnType<typeof buff>, max = MAX_STACKS) =>
  Object.fromEntries(oneTo(max).map((num) => [num, make(num)]));

export const buffs = {
  [BuffType.Wary]: stacks((num) =>
    buff(
      BuffType.Wary,
      num,
      "parkingWary",
      `坐骑有了防备，生命、攻击和防御提升${10 * num}%`,
      all(1000 * num),
    ),
  ),
  [BuffType.Tired]: stacks((num) =>
    buff(BuffType.Tired, num, "parkingTired", `连番掠夺，生命、攻击和防御降低${10 * num}%`, all(-1000 * num)),
  ),
  [BuffType.Kept]: stacks(
    (num) => buff(BuffType.Kept, num, "parkingKept", "已交管理费，洞天主人不会来掠夺", []),
    1,
  ),
};

export const strengthUnder = (entry?: Pick<Records["ParkingBuffEntry"], "type" | "num">) =>
  1 + (entry ? (buffs[entry.type as keyof typeof buffs][entry.num]?.buffAttr[0]?.value ?? 0) : 0) / 10_000;
