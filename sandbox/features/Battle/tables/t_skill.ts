/*
 * Builds the skill, buff and trigger tables from one shared set of rows, so that they belong
 * together.
 */
import { table } from "../../../table";
import { FIXED_BUFFS } from "../skills/buffs";
import { allRows } from "../skills/skillFormat";

const rows = await allRows();
// Fixed buffs keep their own ids, and join before `rows.buffs` becomes a table.
for (const buff of FIXED_BUFFS) rows.addBuff(buff, buff.id);

export default table({
  key: "skillId",
  byColumn: true,
  refers: {
    skillEffect: "t_effect",
    castSound: "t_SoundSkill",
    bulletSound: "t_SoundSkill",
    hitSound: "t_SoundSkill",
  },
  // Yields the message only if both conditions hold, otherwise false.
  check: ({ activeSkill, skillDesc }) =>
    activeSkill === 0 &&
    skillDesc.includes("%s") &&
    '"%s" in its text is only replaced for active skills: write the number itself',
  rows: rows.skills,
});

export const t_buff = table({
  key: "buffId",
  byColumn: true,
  refers: { buffEffect: "t_effect" },
  rows: rows.buffs,
});

export const t_SkillTrigger = table({ key: "id", rows: rows.triggers });
