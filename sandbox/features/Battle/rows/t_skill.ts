/*
 * Joins the monsters' skills and the catalogue into one table.
 */
import { catalogue } from "../skills/catalogue";
import { monsterSkills } from "../skills/monsterSkills";

export default [...monsterSkills, ...catalogue];
