import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { TOKEN } from "../EventParts/drawTokens";
import { packsOf } from "../EventParts/packs";

/**
 * Tokens in the free pack. With those from the daily tasks, the player gets 16 on the first day: enough for a whole
 * layer of cards.
 */
const FREE = 4;

export const packs = packsOf(ActivityType.Flop, TOKEN.flip, { free: FREE });
