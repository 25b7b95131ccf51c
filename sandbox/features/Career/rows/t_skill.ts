/*
 * Rows for the skills of all careers; past the branching stage the attack is left out, because its
 * id repeats that of stage 2.
 */
import { BRANCHING_STAGE, careers } from "../careers";
import { skillsOf } from "../skills";

export default careers.flatMap((career) => {
  const { attack, own, gift } = skillsOf(career);
  return [own, gift ?? [], career.stage <= BRANCHING_STAGE ? attack : []].flat();
});
