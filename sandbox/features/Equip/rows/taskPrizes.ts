import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { opensAt } from "../../../balance";
import { amountOf } from "../../../catalogue";
import type { TaskPrize } from "../../MainTask/prizes";
import { GEMS_TO_MERGE, gems } from "../gems";

const firstGems = gems
  .filter(({ level }) => level === 1)
  .map(({ code }) => ({ type: GameResType.Item, code, amount: GEMS_TO_MERGE }));

export default [
  { chapter: opensAt.gems, reward: firstGems },
  { chapter: opensAt.washing, reward: [amountOf("washStones", 100)] },
] satisfies TaskPrize[];
