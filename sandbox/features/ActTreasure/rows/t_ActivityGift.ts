/*
 * Lists the packs for the hunt token in both treasure hunts, the second with variant 2.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { TOKEN } from "../../EventParts/drawTokens";
import { packsOf } from "../../EventParts/packs";

export default [
  ...packsOf(ActivityType.Dunhuang, TOKEN.hunt, { forCard: true }),
  ...packsOf(ActivityType.Dunhuang2, TOKEN.hunt, { variant: 2, forCard: true }),
];
