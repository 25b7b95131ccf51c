import { BRANCHING, careers } from "../careers";
import { skillsOf } from "../skills";

export default careers.flatMap((career) => {
  const { attack, own, gift } = skillsOf(career);
  return [own, gift ?? [], career.stage <= BRANCHING ? attack : []].flat();
});
