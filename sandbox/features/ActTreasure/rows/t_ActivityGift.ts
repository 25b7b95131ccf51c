import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { packsOf } from "../../EventParts/packs";
import { TOKEN } from "../../EventParts/tokens";

export default [
  ...packsOf(ActivityType.Dunhuang, TOKEN.hunt, { forCard: true }),
  ...packsOf(ActivityType.Dunhuang2, TOKEN.hunt, { variant: 2, forCard: true }),
];
