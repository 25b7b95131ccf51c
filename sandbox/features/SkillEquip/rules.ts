import {
  amountOf,
  did,
  isOpen,
  item,
  measure,
  memory,
  type Player,
  pay,
  refuse,
  requireOpen,
  rules,
} from "#rules";
import { bonusAttributes } from "../../attributes";
import { CHAPTERS, line, opensAt, skillSlotsOpenAt } from "../../balance";

type Plan = Required<Records["SquadRecord"]>;

const PLANS = 3;
const SLOTS = 5;
/** The module of the first slot; the others follow. */
const FIRST_SLOT_MODULE = 4;
const LONGEST_NAME = 8;

const book = memory("SkillEquip", () => ({
  /** Of the skills that are owned. */
  levels: {} as Partial<Record<number, number>>,
  plans: {} as Partial<Record<number, Plan>>,
  current: 1,
}));

const owned = (player: Player) =>
  player.rows("t_SkillEquip").flatMap((row) => {
    const level = book(player).levels[row.id];
    return level ? [{ ...row, level }] : [];
  });

const levelOf = (player: Player, id: number) => book(player).levels[id] ?? refuse("Skill_SkillNotGet");

const recordsOf = (skills: { id: number; level: number }[]) =>
  Object.fromEntries(skills.map(({ id, level }) => [id, { id, level }]));

const emptyPlan = (id: number): Plan => ({ id, name: "", squads: {}, skillDelay: [] });

function currentPlan(player: Player) {
  const { plans, current } = book(player);
  return (plans[current] ??= emptyPlan(current));
}

const isWithin = (value: number, least: number, most: number) =>
  Number.isInteger(value) && value >= least && value <= most;

function requireSlot(player: Player, pos: number) {
  if (!isWithin(pos, 0, SLOTS - 1) || !isOpen(player, FIRST_SLOT_MODULE + pos))
    refuse("Skill_SkillPosNotOpen");
}

/** Why a skill can't rise now, if it can't. */
function hindrance(player: Player, id: number) {
  const cost = player.tables.t_SkillEquipLevel[levelOf(player, id)]?.cost;
  if (!cost) return "Skill_SkillMaxLevel";
  if (amountOf(player, item(player.row("t_SkillEquip", id).itemId)) < cost) return "Skill_SkillNotEnough";
}

/** Raises a skill by as many levels as it can, up to `most`. */
function raise(player: Player, id: number, most: number, reason: "Skill_LevelUp" | "Skill_LevelUpBatch") {
  const fragment = player.row("t_SkillEquip", id).itemId;
  const [from, held] = [levelOf(player, id), amountOf(player, item(fragment))];
  let [level, price] = [from, 0];
  for (; level - from < most; level++) {
    const cost = player.tables.t_SkillEquipLevel[level]?.cost;
    if (!cost || price + cost > held) break;
    price += cost;
  }
  pay(player, [item(fragment, price)], reason);
  book(player).levels[id] = level;
  did(player, "SkillUpLevelTimes", level - from);
  return { id, level };
}

/** A plan as a client has sent it, if it is one that the player could have made. */
function checked(
  player: Player,
  { id, name = "", squads = {}, skillDelay = [] }: Records["SquadRecord"],
): Plan {
  const worn = Object.values(squads);
  const delays = player.row("t_const", "Skillreleasepreset_time").valueArray ?? [];
  const kept = book(player).plans[id]?.skillDelay ?? [];
  if (name.length > LONGEST_NAME || new Set(skillDelay.map(({ key }) => key)).size < skillDelay.length)
    refuse("ParamError");
  for (const { key, value = 0 } of skillDelay) {
    const isOffered = delays.includes(value) || kept.some((old) => old.key === key && old.value === value);
    if (!isWithin(key, 0, SLOTS) || !isOffered) refuse("ParamError");
  }
  for (const entry of worn) {
    requireSlot(player, entry.pos);
    levelOf(player, entry.id);
  }
  if (new Set(worn.map((entry) => entry.id)).size < worn.length) refuse("Skill_SkillIdDuplication");
  return { id, name, squads, skillDelay };
}

/** The best quality that a player on time has found, and the level of the commonest skills. */
const qualityAt = line([
  [opensAt.skills, 1],
  [30, 3.5],
  [130, 6],
  [CHAPTERS, 9],
]);
const commonLevelAt = line([
  [opensAt.skills, 1],
  [30, 3],
  [130, 12],
  [CHAPTERS, 36],
]);

export default rules({
  Login_PlayerDataEx(player) {
    const { plans, current } = book(player);
    const skillSquads = Object.fromEntries(
      Object.values(plans).flatMap((plan) => (plan ? [[plan.id, plan]] : [])),
    );
    return { skill: { skillData: recordsOf(owned(player)), skillSquads, currentSquadId: current } };
  },

  Skill_SkillEquip(player, { id = 0, pos = 0 }) {
    requireOpen(player, "SkillEquip");
    requireSlot(player, pos);
    const { squads } = currentPlan(player);
    if (id === 0) {
      delete squads[pos];
      return { id, pos };
    }
    levelOf(player, id);
    if (Object.values(squads).some((worn) => worn.id === id)) refuse("Skill_SkillHadEquiped");
    squads[pos] = { id, pos };
    return { id, pos };
  },

  Skill_LevelUp(player, { id }) {
    requireOpen(player, "SkillEquip");
    const why = hindrance(player, id);
    if (why) refuse(why);
    return { skill: raise(player, id, 1, "Skill_LevelUp") };
  },

  Skill_LevelUpBatch(player) {
    requireOpen(player, "SkillEquip");
    const ready = owned(player).filter(({ id }) => !hindrance(player, id));
    return {
      skillData: recordsOf(
        ready.map(({ id }) => raise(player, id, Number.POSITIVE_INFINITY, "Skill_LevelUpBatch")),
      ),
    };
  },

  Skill_SkillSquadEquip(player, { id }) {
    if (!book(player).plans[id]) refuse("Skill_SkillSquadsNotFound");
    book(player).current = id;
    return {};
  },

  Skill_UpdateSkillSquad(player, { oldId, squads }) {
    const { plans } = book(player);
    if (!squads) refuse("ParamError");
    if (!isWithin(squads.id, 1, PLANS)) refuse("Skill_SkillSquadsFull");
    if (oldId && !plans[oldId]) refuse("Skill_SkillSquadsNotFound");
    if (oldId ? oldId !== squads.id : plans[squads.id]) refuse("Skill_SkillSquadsReplaceError");
    return { squads: (plans[squads.id] = checked(player, squads)) };
  },

  attributes(player) {
    const bonuses = owned(player).map(({ ownSkill, ownSkillLevel, ownSkillPara, level }) => {
      const grown = ownSkill[0].value + ownSkillLevel[0].value * (level - 1);
      return grown * (1 - (ownSkillPara / 10_000) * (Math.min(level, 100) - 1));
    });
    return bonusAttributes(Math.floor(bonuses.reduce((sum, bonus) => sum + bonus, 0)));
  },

  measures: {
    SkillQualityCount: (player, least = 0) => owned(player).filter(({ quality }) => quality >= least).length,
  },

  items: {
    Skill: {
      // The first fragment of a skill is the skill.
      received(player, { code }) {
        const id = player.rows("t_SkillEquip").find(({ itemId }) => itemId === code)?.id;
        if (!id || book(player).levels[id]) return;
        pay(player, [item(code)], "Skill_Activate");
        book(player).levels[id] = 1;
        player.push("Skill_ActivateSkill", { skill: { id, level: 1 } });
      },
    },
  },

  prepare(player, { chapter }) {
    if (chapter < opensAt.skills) return;
    const best = qualityAt(chapter);
    const found = player.rows("t_SkillEquip").filter(({ quality }) => quality <= best);
    const levelFor = (quality: number) =>
      Math.max(1, Math.round(commonLevelAt(chapter) * (1 - (quality - 1) / (best + 1))));
    book(player).levels = Object.fromEntries(found.map(({ id, quality }) => [id, levelFor(quality)]));
    const slots = skillSlotsOpenAt.filter((opens) => opens <= chapter).length;
    const worn = found
      .filter(({ skill }) => player.row("t_skill", skill).initialDamage > 0)
      .slice(-slots)
      .reverse();
    currentPlan(player).squads = Object.fromEntries(worn.map(({ id }, pos) => [pos, { id, pos }]));
    const raised = Object.values(book(player).levels).reduce((sum: number, level = 1) => sum + level - 1, 0);
    did(player, "SkillUpLevelTimes", Math.max(0, raised - measure(player, "SkillUpLevelTimes")));
  },
});
