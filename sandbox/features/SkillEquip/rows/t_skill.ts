import { equipSkills, STONE_GUARD } from "../scrolls";

export default [...equipSkills.map(({ design }) => design), STONE_GUARD.attack];
