/*
 * Builds the packs of the koi draw around its lamp token.
 */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { TOKEN } from "../EventParts/drawTokens";
import { packsOf } from "../EventParts/packs";

const FREE = 6;

export const packs = packsOf(ActivityType.KoiDraw, TOKEN.lamp, { free: FREE });
