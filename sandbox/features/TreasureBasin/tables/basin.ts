export {
  treasureBasin as t_TreasureBasin,
  treasureBasinTasks as t_TreasureBasinTask,
} from "../stakesAndMultipliers";
