import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { nested, table } from "../../../table";
import { FIGHT } from "../rows/t_fight";

/** `number`: challenges of a day. `count` is the speed of a duel that the player has hastened; `collectionId` lists treasures whose skills are left out. */
export const t_ArenaConst = table({
  key: "id",
  refers: { fightId: "t_fight" },
  rows: [{ id: 0, fightId: FIGHT, number: 5, count: 2, collectionId: [] as number[] }],
});

const { finalAttack, finalHp, finalDefense } = FightAttrType;

/**
 * How the ladder evens out two fighters. The first scheme holds whose `para` times the greater life is below the greater
 * attack. Each side fights with so many ten-thousandths of its own value and the greater one together.
 */
export const t_ArenaCorrect = nested(
  [finalAttack, finalHp, finalDefense].map((attribute) => ({ scheme: 1, attribute, para: 0, number: 5000 })),
  "scheme",
  "attribute",
);
