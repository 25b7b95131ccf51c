import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { packsOf } from "../EventParts/packs";
import { TOKEN } from "../EventParts/tokens";

/** With the day's tasks that makes a whole board on the first day. */
const FREE = 4;

export const packs = packsOf(ActivityType.Flop, TOKEN.flip, { free: FREE });
