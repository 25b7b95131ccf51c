/*
 * Builds the lamp event's packs around its token, with six as the `free` setting.
 */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { packsOf } from "../EventParts/packs";
import { TOKEN } from "../EventParts/tokens";

const FREE = 6;

export const packs = packsOf(ActivityType.KoiDraw, TOKEN.lamp, { free: FREE });
