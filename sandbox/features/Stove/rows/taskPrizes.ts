import { opensAt } from "../../../balance";
import { things } from "../../../catalogue";
import type { TaskPrize } from "../../MainTask/prizes";
import { furnaceFigures } from "../figures";

const [, forOpening, ...later] = furnaceFigures.map(({ item }) => things(item));

export default [
  { chapter: opensAt.furnaceFigures, reward: [forOpening] },
  { from: opensAt.furnaceFigures, inTurn: later },
] satisfies TaskPrize[];
