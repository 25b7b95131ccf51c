import { ActivityEvent } from "./GameDefType/ActivityEvent";
import { ActivityType } from "./GameDefType/ActivityType";
import { BagType } from "./GameDefType/BagType";
import { ErrorCode } from "./GameDefType/ErrorCode";
import { GamePlayType } from "./GameDefType/GamePlayType";
import { GameResType } from "./GameDefType/GameResType";
import { ItemType } from "./GameDefType/ItemType";
import { MoneyType } from "./GameDefType/MoneyType";
import { RankType } from "./GameDefType/RankType";
import { RecordType } from "./GameDefType/RecordType";
import { ShopType } from "./GameDefType/ShopType";
import { StatFuncType } from "./GameDefType/StatFuncType";
import { StatType } from "./GameDefType/StatType";
import { TaskCategory } from "./GameDefType/TaskCategory";
import { TestType } from "./GameDefType/TestType";
import { TestTypeDict } from "./GameDefType/TestTypeDict";
import { UpdateCode } from "./GameDefType/UpdateCode";

/** Published for patch scripts. */
export const GameDef = {
  ActivityEvent,
  ActivityType,
  BagType,
  ErrorCode,
  GamePlayType,
  GameResType,
  ItemType,
  MoneyType,
  RankType,
  RecordType,
  ShopType,
  StatFuncType,
  StatType,
  TaskCategory,
  TestType,
  TestTypeDict,
  UpdateCode,
};
