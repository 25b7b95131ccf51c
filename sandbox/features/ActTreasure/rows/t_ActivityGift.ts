import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { packsOf } from "../../EventParts/packs";
import { TOKEN } from "../../EventParts/tokens";

export default [
  ...packsOf(ActivityType.Dunhuang, TOKEN.hunt, 1),
  ...packsOf(ActivityType.Dunhuang2, TOKEN.hunt, 2),
];
