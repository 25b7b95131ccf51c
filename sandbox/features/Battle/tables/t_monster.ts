import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import { monsters } from "../monsters";
import { STONE_GUARD } from "../skills/catalogue/scrolls";
import { skillColumns } from "../skills/monsterSkills";

export type Foe = (typeof foes)[number];

const foes = monsters.map(({ id, kind, rank, name, strength }) => {
  const isBoss = rank === "chief" ? 1 : 0;
  return {
    monsterId: id,
    monsterName: name,
    model: `${rank === "common" ? "monster" : rank}/${kind}`,
    isBoss,
    isShowHp: 1,
    bossOrNot: isBoss,
    hitEmoji: 0,
    attackSpeed: isBoss ? 8000 : 10_000,
    // The thief runs on the spot, while the ground rolls by.
    moveSpeed: kind === "rat" ? 0 : isBoss ? 17_000 : 20_000,
    // A hero reaches 319: from further away a monster would never be hit.
    attackRange: isBoss ? 25_500 : 20_000,
    ...skillColumns(kind, rank === "chief"),
    monsterSize: isBoss ? 84 : 76,
    strength,
    skillCoefficient: 10_000,
    attackCoefficient: 10_000,
  };
});

/** Summoned by a skill. Its size is its scale, not a factor on that of monsters. */
const stoneGuard = {
  ...foes[0],
  monsterId: STONE_GUARD.id,
  monsterName: "石卫",
  model: "elite/golem",
  moveSpeed: 16_000,
  monsterSkill: STONE_GUARD.attack.id,
  monsterSize: 32,
  attackRange: 20_000,
};

/** Speeds, ranges and sizes are hundredths; shares are ten-thousandths. */
export default table({
  key: "monsterId",
  refers: { monsterSkill: "t_skill", monsterSkill2: "t_skill", passiveSkills: "t_skill" },
  rows: [...foes, stoneGuard, ...(await rowsFromFeatures<Foe>("t_monster"))],
});
