import { equipSkills, STONE_GUARD } from "../../Battle/skills/catalogue/scrolls";

export default [...equipSkills.map(({ design }) => design), STONE_GUARD.attack];
