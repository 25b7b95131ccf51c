/*
 * Works out how far a simulated player has got in each feature, as a fraction of what the design
 * tables and balance constants allow. The numerators come from the login data, from measurements
 * of the player and from two extra requests; the denominators are mostly row counts multiplied by
 * a highest level. Small helpers build the entries that several features share, and the result is
 * one flat record keyed by readable names. Nothing clamps the fractions, so both sides of a
 * division must count the same unit.
 */
import { FightAttrType, itemsIn, levelOf, measure } from "#rules";
import * as balance from "../../sandbox/balance";
import { outfits } from "../../sandbox/features/Appearance/appearanceCatalogue";
import { MAX_STARS } from "../../sandbox/features/Battle/skills/catalogue/numbering";
import { LEVELS as TREASURE_LEVELS } from "../../sandbox/features/Collection/treasures";
import {
  LEVELS as MAGIC_LEVELS,
  RANKS,
  SLOTS,
} from "../../sandbox/features/MagicEquip/magicEquipmentCatalogue";
import { STAGES } from "../../sandbox/features/PlayerRole/heroes";
import { trainedLevel } from "../../sandbox/features/PlayerRole/training";
import { inlaidSpirits } from "../../sandbox/features/WarriorSpirit/ownedSpirits";
import { LEVELS as SPIRIT_LEVELS } from "../../sandbox/features/WarriorSpirit/spiritLevels";
import { rankOf } from "./equipment";
import { rodProgress } from "./fishing";
import { guildTalentProgress } from "./guild";
import type { HeadlessPlayer } from "./HeadlessPlayer";

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
/**
 * A record without a level counts as 0 but stays in the list, so it lowers a minimum and counts
 * towards the length. Missing records give an empty list, whose sum is 0.
 */
const levels = (records: Record<number, { level?: number }> = {}) =>
  Object.values(records).map(({ level = 0 }) => level);

/** By feature, from 0 to 1. */
export function upgradeProgress(me: HeadlessPlayer): Record<string, number> {
  const data = me.loginData();
  const { player } = me;
  // Limits that are row counts follow the design tables: adding a row lowers the fraction of a
  // player who has done nothing new.
  const count = (table: keyof Tables) => player.rows(table).length;
  // Returns two entries to spread into the result, one for the level and one for the stars.
  // Without info both are 0. `seniors` is the number of seniors that exist, not of those owned, so
  // missing ones count as having no stars.
  const companion = (name: string, info: Records["CompanionInfo"] | undefined, seniors: number) => ({
    [name]: (info?.level ?? 0) / balance.COMPANION_LEVELS,
    [`${name}, stars`]:
      sum(Object.values(info?.senior ?? {}).map(({ star }) => star)) / (seniors * MAX_STARS),
  });
  // What the player doesn't own counts as level 0. With levels 10 and 30 out of 4 that go up to
  // 50, the first entry is 40 / 200 = 0.2 and the lowest is 0. Once all four are owned, at 10, 20,
  // 20 and 30, they are 0.4 and 0.2.
  const roster = (name: string, all: number[], total: number, last: number) => ({
    [name]: sum(all) / (total * last),
    [`${name}, the lowest`]: all.length < total ? 0 : Math.min(...all) / last,
  });
  // Each position has one hole per unlock row, so 6 positions and 5 unlock rows would make 30
  // holes.
  const holes = count("t_EquipGemPos") * count("t_EquipGemPosUnlock");
  // If the request yields nothing, the empty object makes the elixirs' sum 0 instead of failing.
  const taken = me.tryRequest("InternalDan_info", {})?.internalDan?.danOp ?? {};
  // The two optional features are left out, not reported as 0, when the player doesn't play them,
  // because spreading `false` adds no keys.
  return {
    "main tasks": measure(player, "MainTask") / count("t_Task"),
    level: levelOf(player) / balance.PLAYER_LEVELS,
    career: measure(player, "CareerStage") / balance.careerLevels.length,
    grade: measure(player, "Grade") / balance.GRADES,
    furnace: measure(player, "FurnaceLevel") / balance.FURNACE_LEVELS,
    training: trainedLevel(player, FightAttrType.attack) / balance.TRAINING_LEVELS.long,
    copies: measure(player, "CopyLevel") / balance.COPY_LEVELS,
    ...roster("skills", levels(data.skill?.skillData), count("t_SkillEquip"), balance.ROSTER_LEVELS.skills),
    ...roster("pets", levels(data.pet?.petData), count("t_Pet"), balance.ROSTER_LEVELS.pets),
    summons: Math.min(...levels(data.summon?.summonData)) / balance.SUMMON_LEVELS,
    handbook: (data.wiki?.chordLevel ?? 0) / count("t_WikiAtt"),
    roles:
      sum(Object.values(data.role?.roleData ?? {}).map(({ stage = 0 }) => stage)) /
      (count("t_Hero") * STAGES),
    talents:
      sum(levels(data.talent?.talentData)) / sum(player.rows("t_TalentAttr").map(({ levelMax }) => levelMax)),
    research:
      measure(player, "ResearchCount") /
      sum(player.rows("t_ResearchData").map((one) => Object.keys(one).length)),
    contract: (data.contract?.level ?? 0) / count("t_ContractLv"),
    breakthrough: (me.tryRequest("PullThrough_info", {})?.info?.id ?? 0) / count("t_PullThroughConfig"),
    treasures: measure(player, "ColletionLevelCount") / (count("t_CollectionSkill") * TREASURE_LEVELS),
    ...companion("mount", data.mount, count("t_MountSeniorAttr")),
    taming: sum(levels(data.mount?.infusion)) / balance.TAMING.steps,
    ...companion("hidden weapon", data.hiddenWeapons, count("t_HiddenWeaponsSeniorAttr")),
    ...companion("back decoration", data.back, count("t_BackSeniorAttr")),
    gems: measure(player, "TotalGemLevel") / (holes * balance.GEM_LEVELS),
    elixirs:
      sum(Object.values(taken).map((one) => one.count)) /
      sum(player.rows("t_InternalDan").map(({ upperLimit }) => upperLimit)),
    spirits:
      sum(inlaidSpirits(player).map(({ level }) => level)) / (count("t_WarriorSpirit") * SPIRIT_LEVELS),
    ...(me.playsOptionalFeatures && {
      "fishing rod": rodProgress(me),
      "guild's science": guildTalentProgress(me),
    }),
    outfits:
      sum(levels(data.fashionable?.fashionableData)) /
      sum(outfits.map(({ id }) => Object.keys(player.row("Fashionable", id)).length)),
    "magic pieces": sum(itemsIn(player, "GodEquipEquiped").map(rankOf)) / (SLOTS.length * RANKS),
    "magic strengthening":
      sum(Object.values(data.godEquip?.holeDatas ?? {}).map(({ strengthenLv = 0 }) => strengthenLv)) /
      (SLOTS.length * MAGIC_LEVELS),
  };
}
