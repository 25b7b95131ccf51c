import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { GEMS_TO_MERGE, opensAt } from "../../../balance";
import type { TaskPrize } from "../../MainTask/prizes";
import { gems } from "../gems";

const firstGems = gems
  .filter(({ level }) => level === 1)
  .map(({ code }) => ({ type: GameResType.Item, code, amount: GEMS_TO_MERGE }));

/** Gems for the first holes, and for the first merging: idle time brings more only by the morning. */
const LATER = [0, 8];

export default LATER.map((later) => ({
  chapter: opensAt.gems + later,
  reward: firstGems,
})) satisfies TaskPrize[];
