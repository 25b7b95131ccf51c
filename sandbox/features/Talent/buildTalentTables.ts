/**
 * The same few floors are repeated: once for each of the `steps`, except the first, which only says when the tree
 * unlocks.
 */
import type { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { roundToSignificant, TALENT_LEVELS, type UpgradeStep } from "../../balance";
import { amountOf, type Good } from "../../currenciesAndMaterials";

/**
 * The bonus is a number per level, or for all levels together a `share` of the bonus that is planned for one repetition
 * of the floors. By default the share is 1.
 */
type TalentBonus = [attribute: FightAttrType, value?: number | { share: number }];

export interface Tree {
  paidWith: Good;
  steps: UpgradeStep[];
  floors: TalentBonus[][];
  /** Names of the repetitions, from the lowest up. */
  meridians: string[];
}

/**
 * A talent requires its neighbours on the floor below. One that is alone on its floor requires all talents of the floor
 * below.
 */
function talentsOf({ paidWith, steps, floors, meridians }: Tree, tree: number) {
  const idOf = (floor: number, place: number) => 10_000 * (tree + 1) + 10 * floor + place + 1;
  const onFloor = (floor: number) => (floor < 1 ? [] : floors[(floor - 1) % floors.length]);
  return steps.slice(1).flatMap(({ price, bonus, chapter }, repetition) => {
    const gained = bonus - (repetition === 0 ? 0 : steps[repetition].bonus);
    const perLevel = (value: TalentBonus[1]) =>
      typeof value === "number" ? value : roundToSignificant((gained * (value?.share ?? 1)) / TALENT_LEVELS);
    return floors.flatMap((floorTalents, i) => {
      const floor = repetition * floors.length + i + 1;
      return floorTalents.map(([attribute, value], index) => ({
        talentId: idOf(floor, index),
        type: tree + 1,
        floor,
        meridian: meridians[repetition],
        lock: onFloor(floor - 1).flatMap((_, below) =>
          floorTalents.length === 1 || below === index || below === index - 1 ? idOf(floor - 1, below) : [],
        ),
        onTime: Math.ceil(
          steps[repetition].chapter + ((chapter - steps[repetition].chapter) * (i + 1)) / floors.length,
        ),
        attribute,
        value: perLevel(value),
        cost: amountOf(
          paidWith,
          Math.max(1, roundToSignificant(price / TALENT_LEVELS / floors.flat().length)),
        ),
      }));
    });
  });
}

/** The returned `trees` are by tree, floor and id. */
export function talentTables(trees: Tree[]) {
  const talents = trees.flatMap(talentsOf);
  const floorsOf = (type: number) => {
    const own = talents.filter((talent) => talent.type === type);
    const rows = [...new Set(own.map(({ floor }) => floor))].map((floor) => [
      floor,
      Object.fromEntries(
        own
          .filter((talent) => talent.floor === floor)
          .map(({ talentId, lock }) => [talentId, { talentId, type, lock }]),
      ),
    ]);
    return [type, Object.fromEntries(rows)];
  };
  return {
    trees: Object.fromEntries(trees.map((_, tree) => floorsOf(tree + 1))),
    talents: talents.map(({ talentId, type, lock, meridian, onTime, attribute, value, cost }) => ({
      talentId,
      type,
      lock,
      meridian,
      // The chapter at which a player who progresses as planned has this talent at its maximum.
      onTime,
      levelMax: TALENT_LEVELS,
      initialAtt: [{ id: attribute, value }],
      levelAdd: [{ value }],
      cost: [cost],
    })),
  };
}
