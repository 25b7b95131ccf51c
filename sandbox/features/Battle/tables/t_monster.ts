import { table } from "../../../table";
import { monsters } from "../monsters";

/** Speeds, ranges and sizes are hundredths; shares are ten-thousandths. */
export default table({
  key: "monsterId",
  refers: { monsterSkill: "t_skill" },
  rows: monsters.map(({ id, kind, rank, name, attack }) => {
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
      moveSpeed: isBoss ? 6000 : 9000,
      attackRange: isBoss ? 16_000 : 11_000,
      monsterSkill: attack,
      monsterSkill2: [] as number[],
      monsterSize: 100,
      passiveSkills: [] as number[],
      skillCoefficient: 10_000,
      attackCoefficient: 10_000,
    };
  }),
});
