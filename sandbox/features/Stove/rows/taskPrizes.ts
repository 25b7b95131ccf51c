import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { opensAt } from "../../../balance";
import type { TaskPrize } from "../../MainTask/prizes";
import { furnaceFigures } from "../figures";

const [, forOpening, ...later] = furnaceFigures.map(({ item }) => ({
  type: GameResType.Item,
  code: item,
  amount: 1,
}));

export default [
  { chapter: opensAt.furnaceFigures, reward: [forOpening] },
  { from: opensAt.furnaceFigures, inTurn: later },
] satisfies TaskPrize[];
