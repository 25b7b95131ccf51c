import { GamePlayType } from "../../../../src/GamePackage/Configs/GameDefType/GamePlayType";
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import type { Line } from "../../../catalogue";
import { pools } from "../caskets";
import { type Clutch, clutches } from "../eggs";

/** Libraries of great prizes are known by one number for all events. */
const PER_EVENT = 100;

/** Of each small prize. It can be divided by 3, 8 and 15, the other eggs of a floor. */
const WEIGHT = 120;

const fromOne = <Entry, Row>(entries: readonly Entry[], make: (entry: Entry, id: number) => Row) =>
  Object.fromEntries(entries.map((entry, i) => [i + 1, make(entry, i + 1)])) as Record<number, Row>;

const ofAll = <Rows>(make: (clutch: Clutch, variant: number) => Rows) =>
  Object.fromEntries(
    Object.entries(clutches).map(([variant, clutch]) => [variant, make(clutch, Number(variant))]),
  ) as Record<number, Rows>;

/** By variant and floor. */
export const t_EggLottery = ofAll(({ floors }, variant) =>
  fromOne(floors, ({ eggs }, floor) => ({ poolId: variant, libId: PER_EVENT * variant + floor, num: eggs })),
);

/** By pool. */
export const t_EggLotteryPool = ofAll(({ small }) =>
  fromOne(small, (line) => ({ reward: [line], weight: WEIGHT })),
);

interface Great {
  reward: Line[];
  /** One egg of a floor hides it, each as likely as the others: the weight says the same. */
  weight: number;
  show: number;
}

/** By library. Of several rows the player chooses one. */
export const t_EggLotteryRarePool = Object.fromEntries(
  Object.entries(clutches).flatMap(([variant, { floors, small }]) =>
    floors.map(({ eggs, great, isShown }, i) => [
      PER_EVENT * Number(variant) + i + 1,
      fromOne(great, (line) => ({
        reward: [line],
        weight: (WEIGHT * small.length) / (eggs - 1),
        show: isShown ? 1 : 0,
      })),
    ]),
  ),
) as Record<number, Record<number, Great>>;

/** By variant: what many broken eggs bring. */
export const t_EggLotteryTask = ofAll(({ stages }, variant) =>
  fromOne(Object.entries(stages), ([count, reward], id) => ({
    id,
    recordId: id,
    seq: 1,
    recordType: RecordType.RecruitTypeCount,
    p1: variant === 1 ? GamePlayType.EggLottery1 : GamePlayType.EggLottery2,
    count: Number(count),
    name: "砸开%s枚金蛋",
    reward,
  })),
);

/** By pool. `type` 3 is a great prize. */
export const t_BoxLotteryPool = fromOne(pools, ({ prizes, weight, isGreat }) =>
  fromOne(prizes, (line) => ({
    reward: [line],
    weight1: weight / prizes.length,
    type: isGreat ? 3 : 1,
  })),
);
