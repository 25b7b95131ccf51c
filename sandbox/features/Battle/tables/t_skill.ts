import { rowsOf } from "../../../rows";
import { table } from "../../../table";
import type { Skill } from "../skills";

export default table<Skill>({
  key: "skillId",
  refers: { skillEffect: "t_effect" },
  rows: await rowsOf<Skill>("t_skill"),
});
