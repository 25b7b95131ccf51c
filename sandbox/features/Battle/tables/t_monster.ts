import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import { monsters } from "../monsters";
import { STONE_GUARD } from "../skills/equippableSkills";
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
    // The thief runs on the spot, while the ground scrolls.
    moveSpeed: kind === "rat" ? 0 : isBoss ? 17_000 : 20_000,
    // A hero's normal attack only reaches 31,900. It would never hit a monster that attacks from further away.
    attackRange: isBoss ? 25_500 : 20_000,
    ...skillColumns(kind, rank === "chief"),
    monsterSize: isBoss ? 84 : 76,
    strength,
    skillCoefficient: 10_000,
    attackCoefficient: 10_000,
  };
});

/** For a summoned creature, `monsterSize` is the scale itself, not a factor for the usual monster size. */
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

/**
 * Walking speeds, ranges and sizes are in hundredths; attack speeds, strengths and coefficients are in ten-thousandths.
 */
export default table({
  key: "monsterId",
  refers: { monsterSkill: "t_skill", monsterSkill2: "t_skill", passiveSkills: "t_skill" },
  rows: [...foes, stoneGuard, ...(await rowsFromFeatures<Foe>("t_monster"))],
});
