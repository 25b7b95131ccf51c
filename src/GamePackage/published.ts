/*
 * Gathers the classes and constants that other code looks up by name into one object, `classes`.
 * `GameMain` spreads it into its call of `publish` and adds `Desc`. The keys are what patch
 * scripts refer to, so renaming one breaks the scripts that use it; `SkeletonPool`, for example,
 * goes out as `HeroSpinePool`. The type of the object feeds the global `PublishedClasses`, so a
 * new entry is typed there without a second list.
 */
import { DownloadManager, FileCacheManager, UIPackageManager, UiKitPoolExtension, UiKitUtil } from "#core";
import { RPCReq } from "#net";
import { DynamicConfigData } from "./Configs/DynamicConfigData";
import { GameDef } from "./Configs/GameDef";
import { ReasonType } from "./Configs/GameDefType/ReasonType";
import { NickNameLib } from "./Configs/NickNameLib";
import { ConstConfiger } from "./Game/ConfigReaders/ConstConfiger";
import { ItemConfiger } from "./Game/ConfigReaders/ItemConfiger";
import { ModuleConfiger } from "./Game/ConfigReaders/ModuleConfiger";
import { NameConfiger } from "./Game/ConfigReaders/NameConfiger";
import { PackConfiger } from "./Game/ConfigReaders/PackConfiger";
import { PathConfiger } from "./Game/ConfigReaders/PathConfiger";
import { RankConfiger } from "./Game/ConfigReaders/RankConfiger";
import { TaskConfiger } from "./Game/ConfigReaders/TaskConfiger";
import { ChatObjType } from "./Game/Consts/ChatObjType";
import { ModuleId } from "./Game/Consts/ModuleId";
import { RedConst } from "./Game/Consts/RedConst";
import { BindManager } from "./Game/FMVC/Core/BindManager";
import { BindView } from "./Game/FMVC/Core/BindView";
import { ControllerManager } from "./Game/FMVC/Core/ControllerManager";
import { ModelManager } from "./Game/FMVC/Core/ModelManager";
import { MutiWindow } from "./Game/FMVC/Core/MutiWindow";
import { ReprintActivityModel, ReprintActivityView } from "./Game/LiveEvents/multiEventBases";
import { Alert } from "./Game/Manager/Alert";
import { PoolManager, SkeletonPool } from "./Game/Manager/PoolManager";
import { RedManager } from "./Game/Manager/RedManager";
import { SinglePool } from "./Game/Manager/SinglePool";
import { SpineManager } from "./Game/Manager/SpineManager";
import { CodeType } from "./Game/Types/CodeType";
import { EaseType } from "./Game/Types/EaseType";
import { EventType } from "./Game/Types/EventType";
import {
  CostBar,
  CostButton,
  CostIcon,
  CostItem,
  ItemCell,
  LihuiDisplay,
  MoneyBar,
  PlayerCell,
  SkillCell,
  TextInput,
} from "./Game/UI/Global";
import { UpgradeEffect } from "./Game/UI/Growth/UpgradeEffect";
import { RollTips } from "./Game/UI/RollTips";
import { PublicPicHelpPanel } from "./Game/UI/Tips/helpViews";
import { ActivityUtil } from "./Game/Utils/ActivityUtil";
import { BanTextUtil } from "./Game/Utils/BanTextUtil";
import { BigNumUtil } from "./Game/Utils/BigNumUtil";
import { BitUtil } from "./Game/Utils/BitUtil";
import { ColorUtil } from "./Game/Utils/ColorUtil";
import { DateUtil } from "./Game/Utils/DateUtil";
import { GlobalUtil } from "./Game/Utils/GlobalUtil";
import { GMethodUtil } from "./Game/Utils/GMethodUtil";
import { ItemsUtil } from "./Game/Utils/ItemsUtil";
import { LogUtil } from "./Game/Utils/LogUtil";
import { MathUtil } from "./Game/Utils/MathUtil";
import { ModuleUtil } from "./Game/Utils/ModuleUtil";
import { MoneyUtil } from "./Game/Utils/MoneyUtil";
import { OsUtil } from "./Game/Utils/OsUtil";
import { Queue } from "./Game/Utils/Queue";
import { SpineUtil } from "./Game/Utils/SpineUtil";
import { StringFilterUtil } from "./Game/Utils/StringFilterUtil";
import { TimeLib } from "./Game/Utils/TimeLib";
import { TweenUtil } from "./Game/Utils/TweenUtil";

/**
 * Not exported, so other code can reach it only through its entry in `classes`. Both fields are
 * public and may be changed after construction.
 */
class Point {
  /**
   * Either argument may be left out: `new Point(3)` gives x = 3 and y = 0. A null is kept as it
   * is, because defaults replace only undefined.
   */
  constructor(
    public x = 0,
    public y = 0,
  ) {}
}

// Patch scripts can extend them.
class EngineUtil {}
/**
 * Has no members of its own, so a script finds on it only what a script has added. It is separate
 * from `TimeLib`, which has its own entry in `classes`.
 */
class TimeUtils {}

/**
 * For patch scripts and the bundles loaded earlier, by name. Features publish theirs themselves, as `Battle/index.ts`
 * does.
 */
export const classes = {
  ...GameDef,
  /** Patch scripts can share data here. */
  ArrayName: {},
  ActivityUtil,
  Alert,
  BanTextUtil,
  BigNumUtil,
  BindManager,
  BindView,
  BitUtil,
  ChatObjType,
  CodeType,
  ColorUtil,
  ConstConfiger,
  ControllerManager,
  CostBar,
  CostButton,
  CostIcon,
  CostItem,
  DateUtil,
  DownloadManager,
  DynamicConfigData,
  EaseType,
  EngineUtil,
  EventType,
  FileCacheManager,
  GameDef,
  GlobalUtil,
  GMethodUtil,
  ItemCell,
  HeroSpinePool: SkeletonPool,
  ItemConfiger,
  ItemsUtil,
  LihuiDisplay,
  LogUtil,
  MathUtil,
  ModelManager,
  ModuleConfiger,
  ModuleId,
  ModuleUtil,
  MoneyBar,
  MoneyUtil,
  MutiWindow,
  NameConfiger,
  NickNameLib,
  OsUtil,
  PackConfiger,
  PathConfiger,
  PlayerCell,
  Point,
  PoolManager,
  PublicPicHelpPanel,
  Queue,
  RankConfiger,
  ReasonType,
  RedConst,
  RedManager,
  ReprintActivityModel,
  ReprintActivityView,
  RollTips,
  RPCReq,
  SkillCell,
  SinglePool,
  SpineManager,
  SpineUtil,
  StringFilterUtil,
  TaskConfiger,
  TextInput,
  TimeLib,
  TimeUtils,
  TweenUtil,
  UiKitPoolExtension,
  UiKitUtil,
  UIPackageManager,
  UpgradeEffect,
};

/**
 * Taken from the value, which has no type annotation for that reason: with one such as
 * `Record<string, unknown>`, the single names and their types would be lost.
 */
type Classes = typeof classes;

/**
 * Merges with the declarations of the same interface in other files, such as the one in
 * `GameMain.ts` that adds `GameMain`.
 */
declare global {
  // The body is empty because the members come from `Classes`. It has to be an interface, since a
  // type alias can't be merged. If another file declares a member with one of these names, its
  // type must be assignable to the one here, or compilation fails.
  interface PublishedClasses extends Classes {}
}
