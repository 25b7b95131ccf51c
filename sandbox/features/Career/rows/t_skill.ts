import { careers } from "../careers";
import { skillsOf } from "../skills";

export default careers.flatMap(({ id, stage }) =>
  Object.values(skillsOf(id, stage)).filter((skill) => skill),
);
