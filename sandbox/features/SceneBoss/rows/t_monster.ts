/*
 * Builds one monster row for each beast in the art list, with the name taken from the boss of the
 * same kind.
 */
import { SCENE_BOSSES } from "../../../art/figures/sceneBosses";
import { skillColumns } from "../../Battle/skills/monsterSkills";
import type { Foe } from "../../Battle/tables/t_monster";
import { bosses, monsterOf } from "../valleys";

/**
 * Each kind needs an entry in `bosses`: without one, `find` gives undefined and reading `.name`
 * throws while the module loads.
 */
export default SCENE_BOSSES.map(
  (kind): Foe => ({
    monsterId: monsterOf(kind),
    monsterName: bosses.find((boss) => boss.kind === kind)!.name,
    model: `beast/${kind}`,
    isBoss: 1,
    isShowHp: 1,
    bossOrNot: 1,
    hitEmoji: 0,
    attackSpeed: 8000,
    moveSpeed: 0,
    attackRange: 25_500,
    ...skillColumns(kind === "lampram" ? "ram" : "bear", true),
    monsterSize: 84,
    strength: { attack: 10_000, hp: 10_000 },
    skillCoefficient: 10_000,
    attackCoefficient: 10_000,
  }),
);
