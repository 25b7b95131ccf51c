/*
 * Connects the player's requests, login data, profile and items with `ownedSkills`, which keeps
 * levels and plans. Two things are worked out here: whether casting delays are acceptable, and how
 * large the attribute bonus of all owned skills is. Delays are checked before a plan is updated,
 * so a refused request leaves the plan as it was.
 */
import { isIntegerWithin, type Player, refuse, rules } from "#rules";
import { bonusAttributes } from "../../attributesFromBalance";
import { SLOTS } from "../SkillsAndPets/LevelsAndPlans";
import { ownedSkills as skills } from "./ownedSkills";

/** In a chat message that shares a loadout. Milliseconds: first the career skill's, then those of the slots. */
const DELAYS = /^\[(\d{1,5}(,\d{1,5}){0,5})?\]$/;

/**
 * Returns the list as it came, or refuses the request at the first entry that doesn't fit. A
 * missing list counts as empty.
 */
function checkedDelays(player: Player, { id, skillDelay = [] }: Records["SquadRecord"]) {
  const delays = player.row("t_const", "Skillreleasepreset_time").valueArray ?? [];
  // Sent again with each change of the loadout, even if the table no longer offers them.
  const kept = skills.plansOf(player)[id]?.skillDelay ?? [];
  // A slot named twice makes the set smaller than the list: keys 1 and 1 give a set of 1 for a
  // list of 2.
  if (new Set(skillDelay.map(({ key }) => key)).size < skillDelay.length) refuse("ParamError");
  for (const { key, value = 0 } of skillDelay) {
    // A kept delay counts only for the slot that had it; it can't move to another one.
    const isOffered = delays.includes(value) || kept.some((old) => old.key === key && old.value === value);
    if (!isIntegerWithin(key, 0, SLOTS) || !isOffered) refuse("ParamError");
  }
  return skillDelay;
}

export default rules({
  Login_PlayerDataEx(player) {
    const { records, plans, current } = skills.loginData(player);
    return { skill: { skillData: records, skillSquads: plans, currentSquadId: current } };
  },

  Skill_SkillEquip: (player, slot) => skills.place(player, slot),
  Skill_LevelUp: (player, { id }) => ({ skill: skills.raise(player, id) }),
  Skill_LevelUpBatch: (player) => ({ skillData: skills.raiseAll(player) }),
  Skill_SkillSquadEquip: (player, { id }) => skills.usePlan(player, id),

  Skill_UpdateSkillSquad(player, { oldId, squads }) {
    // Without `squads` there is nothing to check, and `skillDelay` stays undefined.
    const skillDelay = squads && checkedDelays(player, squads);
    return { squads: skills.updatePlan(player, oldId, squads, { skillDelay }) };
  },

  profile: (player) => ({
    skills: skills.lineUp(player),
    skillData: skills.loginData(player).records,
  }),

  attributes(player) {
    // A first value of 100 and a step of 10 give 140 at level 5. An `ownSkillPara` of 50 would
    // take off 0.5% for each level above the first, 2% here, leaving 137.2. The reduction stops
    // growing at level 100.
    const bonuses = skills.owned(player).map(({ ownSkill, ownSkillLevel, ownSkillPara, level }) => {
      const grown = ownSkill[0].value + ownSkillLevel[0].value * (level - 1);
      return grown * (1 - (ownSkillPara / 10_000) * (Math.min(level, 100) - 1));
    });
    // Rounded down only after adding up, so that fractions count: 10.5 and 10.5 make 21, not 20.
    return bonusAttributes(Math.floor(bonuses.reduce((sum, bonus) => sum + bonus, 0)));
  },

  chatShares: {
    SkillShare(player, request) {
      const { shareParams, exInfo } = skills.share(player, request);
      // The third entry holds the delays as text. If it is missing, "[]" takes its place and
      // passes the pattern.
      const delays = request.exInfo?.[2]?.data ?? "[]";
      if (!DELAYS.test(delays)) refuse("Chat_DataError");
      return { shareParams, exInfo: [...exInfo, { data: delays }] };
    },
  },

  measures: {
    SkillQualityCount: (player, minQuality = 0) => skills.countOfQuality(player, minQuality),
  },

  items: {
    Skill: {
      received(player, { code }) {
        // The client is told only if `activate` returns a skill.
        const skill = skills.activate(player, code);
        if (skill) player.push("Skill_ActivateSkill", { skill });
      },
    },
  },

  fastForward: (player, { chapter }) =>
    skills.prepare(player, chapter, ({ skill }) => player.row("t_skill", skill).initialDamage > 0),
});
