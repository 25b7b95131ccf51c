/*
 * Gathers the designs of the equippable skills and `STONE_GUARD.attack`.
 */
import { equipSkills, STONE_GUARD } from "../../Battle/skills/equippableSkills";

export default [...equipSkills.map(({ design }) => design), STONE_GUARD.attack];
