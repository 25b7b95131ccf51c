import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { byId, byPosition, checkOdds, tablePerVariant } from "../../../table";
import { type Tree, trees } from "../wishingTreePrizes";

/** Ids reserved for each tree's prize pools ("ponds"): all trees share a table. */
const PER_TREE = 100;

const ponds = Object.entries(trees).flatMap(([variant, tree]) => {
  const active = new Map(tree.ponds.toReversed().map(({ type, weight }) => [type, weight]));
  checkOdds(`tree ${variant}`, [...active.values()]);
  return tree.ponds.map((pond, i) => ({ ...pond, tree, id: PER_TREE * Number(variant) + i + 1 }));
});

export const t_Recruit = Object.fromEntries(
  Object.values(trees).map((tree) => [
    tree.recruitType,
    byId(
      ponds
        .filter((pond) => pond.tree === tree)
        .map(({ id, type, isWish, certainAfter, most = 0 }) => ({
          id,
          isWish: isWish ? 1 : 0,
          /** The tree's crown shows grand prizes. */
          isShow: type <= 3 ? 1 : 0,
          ensureGroup: certainAfter ? [certainAfter] : [],
          /** 0: no limit. */
          obtainNum: most,
        })),
    ),
  ]),
);

export const t_RecruitPond = byId(
  ponds.map(({ id, type, name, weight, items }) => ({
    id,
    type,
    name,
    showWeight: weight,
    pondItems: items,
  })),
);

const stagesOf = ({ recruitType, stages }: Tree) =>
  Object.entries(stages).map(([count, reward], i) => {
    const id = i + 1;
    const goal = { recordType: RecordType.RecruitTypeCount, p1: recruitType, count: Number(count) };
    return { id, recordId: id, seq: 1, ...goal, reward };
  });

/** Rewards for the number of draws. The event's tasks are in `t_ActivityTask`. */
export const t_PrayLotteryTask = tablePerVariant(trees, (tree) => byPosition(stagesOf(tree)));
