import { GamePlayType } from "../../../../src/GamePackage/Configs/GameDefType/GamePlayType";
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { byPosition, tablePerVariant } from "../../../table";
import { pools } from "../casketPrizes";
import { prizesByVariant } from "../eggPrizes";

/** Ids reserved for each game's pools of grand prizes: all games share a table. */
const PER_EVENT = 100;

/**
 * Of each small prize in the egg game. Divisible by 3, 8 and 15 (`eggs - 1`), so that the grand prizes' weights are
 * whole numbers.
 */
const WEIGHT = 120;

export const t_EggLottery = tablePerVariant(prizesByVariant, ({ floors }, variant) =>
  byPosition(
    floors.map(({ eggs }, i) => ({ poolId: variant, libId: PER_EVENT * variant + i + 1, num: eggs })),
  ),
);

export const t_EggLotteryPool = tablePerVariant(prizesByVariant, ({ small }) =>
  byPosition(small.map((resource) => ({ reward: [resource], weight: WEIGHT }))),
);

export const t_EggLotteryRarePool = Object.fromEntries(
  Object.entries(prizesByVariant).flatMap(([variant, { floors, small }]) =>
    floors.map(({ eggs, great, isShown }, i) => [
      PER_EVENT * Number(variant) + i + 1,
      byPosition(
        great.map((resource) => ({
          reward: [resource],
          // The odds that the player reads are then those of one egg among all of the floor.
          weight: (WEIGHT * small.length) / (eggs - 1),
          show: isShown ? 1 : 0,
        })),
      ),
    ]),
  ),
);

export const t_EggLotteryTask = tablePerVariant(prizesByVariant, ({ stages }, variant) =>
  byPosition(
    Object.entries(stages).map(([count, reward], i) => ({
      id: i + 1,
      recordId: i + 1,
      seq: 1,
      recordType: RecordType.RecruitTypeCount,
      p1: variant === 1 ? GamePlayType.EggLottery1 : GamePlayType.EggLottery2,
      count: Number(count),
      name: "砸开%s枚金蛋",
      reward,
    })),
  ),
);

export const t_BoxLotteryPool = byPosition(
  pools.map(({ prizes, weight, isGreat }) =>
    byPosition(
      prizes.map((resource) => ({
        reward: [resource],
        weight1: weight / prizes.length,
        type: isGreat ? 3 : 1,
      })),
    ),
  ),
);
