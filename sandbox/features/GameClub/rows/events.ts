/*
 * Lists one permanent-looking event row, type-checked against TimedEvent without widening it.
 */
import type { TimedEvent } from "../../Activity/event";

export default [
  { name: "游戏圈", module: "GameClub", members: { GameCommunity: {} } },
] satisfies TimedEvent[];
