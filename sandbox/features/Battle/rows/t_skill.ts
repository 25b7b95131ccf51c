import { catalogue } from "../skills/catalogue";
import { foeSkills } from "../skills/foes";

export default [...foeSkills, ...catalogue];
