import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { TOKEN } from "../EventParts/drawTokens";
import { packsOf } from "../EventParts/packs";

/** Card flip tokens in the free pack. With the daily tasks that makes 16, a whole layer, on the first day. */
const FREE = 4;

export const packs = packsOf(ActivityType.Flop, TOKEN.flip, { free: FREE });
