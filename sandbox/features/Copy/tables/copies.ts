/*
 * Turns the dungeon definitions into the game's config tables. Rows of dungeons with rules of
 * their own come from other features through `rowsFromFeatures`, which is awaited while the module
 * loads, so importing modules wait for it. `refers` names the table to which a column's ids point.
 */
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { ModuleId, type ModuleName } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import type { IconName } from "../../../art/skin/icons";
import { goods } from "../../../currenciesAndMaterials";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { byTwoColumns, table } from "../../../table";
import { FIRST_DUNGEON_BOSSES } from "../../Battle/monsters";
import { MOUNT_DUNGEON_SKILLS } from "../../Battle/skills/catalogue";
import {
  type CopyConst,
  type CopyLevel,
  constOf,
  copies,
  copyFightId,
  levels,
  MOUNT_WAVES,
  stages,
} from "../dungeons";

export const t_CopyConst = table<CopyConst>({
  key: "id",
  refers: { itemId: "t_item", cointype: "t_item" },
  rows: [...copies.map(constOf), ...(await rowsFromFeatures<CopyConst>("t_CopyConst"))],
});

/**
 * The fight id comes from `copyFightId`, as in the rows of the fight table, so both sides agree
 * without a list of ids.
 */
const ownLevels = levels.map(
  ({ copy: { id, prize }, level, reward }): CopyLevel => ({
    id,
    level,
    fightId: copyFightId(id, level),
    cointype: goods[prize].code,
    rewardList: reward,
  }),
);

/**
 * Keyed by dungeon and then by level, which is how the rules read it: `row("t_Copy", id)[level]`.
 */
export const t_Copy = byTwoColumns(
  [...ownLevels, ...(await rowsFromFeatures<CopyLevel>("t_Copy"))],
  "id",
  "level",
);

/** A stage ends when the total damage of the fight has reached its `healthValue`. */
export const t_LampTrials = table({ key: "id", refers: { fightId: "t_fight" }, rows: stages });

/**
 * Ids follow the position in the list, so a boss inserted in the middle shifts the ids of all
 * after it.
 */
export const t_BossCopy = table({
  key: "id",
  refers: { monsterId: "t_monster" },
  rows: FIRST_DUNGEON_BOSSES.map((id, i) => ({ id: i + 1, monsterId: [id] })),
});

/**
 * A single row that lists the time limits, the second part of each entry in MOUNT_WAVES, in the
 * order of the waves.
 */
export const t_MountCopyConst = table({
  key: "id",
  rows: [{ id: 0, mostersTimes: MOUNT_WAVES.map(([, limit]) => limit) }],
});

/**
 * A skill without a rank gets quality 1, which has the highest weight when the server draws the
 * offers.
 */
export const t_MountCopySkill = table({
  key: "id",
  refers: { skillId: "t_skill" },
  rows: MOUNT_DUNGEON_SKILLS.map(({ id, says = "", rank = 1, icon = "star" }, i) => ({
    id: i + 1,
    skillId: id,
    icon: `${icon}`,
    desc: says,
    quality: rank,
  })),
});

/**
 * After a lost fight. An entry with an attribute leads to that attribute in the training panel, except after a boss
 * valley's fight.
 */
const advice: [name: string, icon: IconName, desc: string, jump: ModuleName, attribute?: FightAttrType][] = [
  ["练功", "fists", "花金币提升攻击和生命", "mainWindow", FightAttrType.attack],
  ["炼制装备", "stove", "炼出更好的装备换上", "mainWindow"],
  ["法术", "skill", "召唤、强化并装配法术", "SkillEquip"],
  ["同伴", "pet", "带上更强的同伴出战", "Pet"],
];

/**
 * `jump` is written as a module's name and turned into its number here, so a misspelt name fails
 * the type check. Entries without an attribute get 0.
 */
export const t_CopyFailed = table({
  key: "id",
  rows: advice.map(([name, icon, desc, jump, attribute = 0], i) => ({
    id: i + 1,
    name,
    icon: `${icon}`,
    desc,
    jump: ModuleId[jump].id,
    attribute,
  })),
});
