import { rowsOf } from "../../../rows";
import { table } from "../../../table";
import type { Skill } from "../skills";

export default table<Skill>({
  key: "skillId",
  refers: { skillEffect: "t_effect", hitSound: "t_SoundSkill" },
  check: ({ initialDamage, skillDesc }) =>
    initialDamage > 0 && !skillDesc.includes("%s") && 'skillDesc has no "%s" for the damage',
  rows: await rowsOf<Skill>("t_skill"),
});
