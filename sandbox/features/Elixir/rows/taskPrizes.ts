import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { opensAt } from "../../../balance";
import type { TaskPrize } from "../../MainTask/prizes";
import { elixirs } from "../elixirs";

/** Idle time brings the next ones only by the morning. */
const first = elixirs
  .filter(({ grade }) => grade === 1)
  .map(({ code }) => ({ type: GameResType.Item, code, amount: 3 }));

export default [{ chapter: opensAt.elixirs, reward: first }] satisfies TaskPrize[];
