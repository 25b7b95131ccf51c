/** The numbers of the yards: what mounts earn there, and for how long. */
import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { oneTo } from "../../balance";
import { itemAmount } from "../../catalogue";
import { modelRows } from "../Companion/companionKind";
import { MANURE, PLANTS } from "../Manor/gardenBalance";
import { mounts } from "../Mount/mounts";

export const SLOTS = [1, 2, 3, 4];
/** A mount earns in full for so many hours of a day, then this percentage; a stay ends after a day. */
export const EARNING_HOURS = { full: 12, rate: 50, hours: 24 };
/** The percentage that an owner asks without a rule of their own. */
export const USUAL_FEE = 10;
/** What the house adds for an owner whose guest pays nothing, in percent of the income. */
export const HOSPITALITY = 5;
/** The percentage of the income that a plunderer takes. */
export const LOOT = 30;

export const PARKING_LEVELS = 10;
/** Hours in yards, all in all, until a mount has a level. */
export const hoursOf = (level: number) => 12 * (level - 1) * level;

const rows = modelRows(mounts);

/** Fire a minute: 10 for the first ordinary mount, 25 for the last senior one, and a twentieth more with each level. */
const firstReward = (place: number) => 10 + Math.round((15 * place) / (rows.length - 1));

/** What a mount may meet with. */
export const FINDS = [itemAmount(PLANTS[1].seed), itemAmount(PLANTS[2].seed), itemAmount(MANURE.fine)];

export const incomes = Object.fromEntries(
  rows.map(({ id }, place) => [
    id,
    Object.fromEntries(
      oneTo(PARKING_LEVELS).map((level) => [
        level,
        {
          id,
          level,
          reward: Math.round(firstReward(place) * (1 + (level - 1) / 20)),
          dropShow: FINDS.map(({ code }) => code),
        },
      ]),
    ),
  ]),
);

export enum BuffType {
  /** A mount that was attacked is on its guard. */
  Wary = 1,
  /** Who plunders again and again gets tired. */
  Tired = 2,
  /** The owner keeps an eye on who pays. */
  Kept = 3,
}

const { finalAttack, finalHp, finalDefense } = FightAttrType;
const all = (value: number) => [finalAttack, finalHp, finalDefense].map((id) => ({ id, value }));
/** Minutes of a stack. */
export const STACKS = {
  [BuffType.Wary]: 30,
  [BuffType.Tired]: 120,
  [BuffType.Kept]: 60 * EARNING_HOURS.hours,
};
export const MOST_STACKS = 5;

const buff = (
  type: BuffType,
  num: number,
  icon: string,
  debuffDesc: string,
  buffAttr: ReturnType<typeof all>,
) => ({ type, num, icon, debuffDesc, time: STACKS[type], buffAttr });

const stacks = (make: (num: number) => ReturnType<typeof buff>, most = MOST_STACKS) =>
  Object.fromEntries(oneTo(most).map((num) => [num, make(num)]));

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

/** The part of their strength with which a side fights. */
export const strengthUnder = (entry?: Pick<Records["ParkingBuffEntry"], "type" | "num">) =>
  1 + (entry ? (buffs[entry.type as keyof typeof buffs][entry.num]?.buffAttr[0]?.value ?? 0) : 0) / 10_000;
