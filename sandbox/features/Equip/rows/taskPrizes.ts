import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { GEMS_TO_MERGE, opensAt } from "../../../balance";
import type { TaskPrize } from "../../MainTask/prizes";
import { gems } from "../gems";

const firstGems = gems
  .filter(({ level }) => level === 1)
  .map(({ code }) => ({ type: GameResType.Item, code, amount: GEMS_TO_MERGE }));

export default [{ chapter: opensAt.gems, reward: firstGems }] satisfies TaskPrize[];
