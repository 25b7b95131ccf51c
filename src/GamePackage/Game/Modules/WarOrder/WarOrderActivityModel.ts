import { Dispatcher, FileCacheManager, StringUtil } from "#core";
import {
  type ActivityEntry,
  ActivityType,
  BaseActModel,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  RedManager,
  type ResEntry,
  textOf,
} from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";

declare global {
  interface Models {
    WarOrderActivityModel: WarOrderActivityModel;
  }
  interface EventNames {
    WarOrderActivityView_update: [];
    /** Rewards of a battle pass were claimed. Not raised by the passes with tasks and the tower's pass. */
    refreshUiWarOrder_Enter: [];
  }
  interface RedDots {
    [activity: `V_ACTIVITY_${number}_REWARD`]: true;
  }
}

export type PassRecord = Records["ProgressPass"];

/** The prices are those of the premium track. */
export interface PassRound {
  name: string;
  showName1: string;
  /** Progress at which this edition of the pass is unlocked, in the unit of its thresholds. */
  condition: number;
  price: number;
  newPrice: number;
}

export interface PassLevel {
  chapter: number;
  freeReward: readonly ResEntry[];
  reward: readonly ResEntry[];
}

type Table<Row> = Record<number, Row>;

const FIRST_PREMIUM_EVENT = "complete_premium_pass";

/** Not called for the tower's pass. */
export function trackPremium(isSenior = false) {
  if (!isSenior || FileCacheManager.getIntForKey(FIRST_PREMIUM_EVENT, 0)) return;
  FileCacheManager.setIntForKey(FIRST_PREMIUM_EVENT, 1);
  SDKUtil.eventTrack(FIRST_PREMIUM_EVENT);
}

/** Each round has its own prices and rewards. Rounds that the table lacks have those of its last one. */
export const roundIn = (table: Table<unknown>, round = 0) =>
  table[round] ? round : Number(Object.keys(table).at(-1) ?? 1);

/**
 * The battle pass for chapters, and the base class of all others that reward progress, except the tower's. Each
 * edition of a pass is an activity with its own instance; the instance without activity type handles all editions
 * together.
 */
export class WarOrderActivityModel extends BaseActModel {
  /** Undefined until the data have arrived. */
  record?: PassRecord;
  private editions?: Map<number, number>;

  // What differs between battle passes

  protected readonly types: readonly ActivityType[] = [
    ActivityType.ChapterWarOrder,
    ActivityType.ChapterWarOrder2,
    ActivityType.ChapterWarOrder3,
  ];
  protected readonly module: number = ModuleId.WarOrderActivity.id;
  protected readonly table: string = "t_ChapterWarOrder";
  protected readonly folder: string = "WarOrderChapter";
  protected readonly lockTextKey: keyof Texts = "WarOrder_unlockDesc3";
  protected readonly progressTextKey: keyof Texts = "warorder_reached";
  /** Shown below the number of a threshold. */
  protected readonly unitTextKey: keyof Texts = "warorder_chapter";

  /** The player's progress in the unit of the thresholds, such as chapters. */
  getBaseLv() {
    const { ChapterMaxId } = ModelManager.ChapterModel;
    // Once all chapters are won, `ChapterMaxId` has no table row.
    return DynamicConfigData.t_Chapter[ChapterMaxId] ? ChapterMaxId : Math.max(0, ChapterMaxId - 1);
  }

  override getActList(): number[] {
    return [...this.types];
  }

  override getActModuleIdList() {
    return this.types.map(() => this.module);
  }

  getPath() {
    return `UI/Activity/${this.folder}/`;
  }

  getLockFormat() {
    return textOf(this.lockTextKey);
  }

  getLvFormat() {
    return textOf(this.unitTextKey);
  }

  getProgressText() {
    return StringUtil.format(textOf(this.progressTextKey), this.getBaseLv());
  }

  /** Share of the thresholds of all editions that the player has reached. */
  getProgressFraction() {
    const reached = this.getBaseLv();
    const all = this.getActList().flatMap((type) => this.getMo(type)?.getLevelConfigs() ?? []);
    return all.filter(({ chapter }) => chapter <= reached).length / Math.max(1, all.length);
  }

  // Tables

  getActType() {
    return this.activityType;
  }

  getConfig(): Table<PassRound> {
    return this.getConfigAdd(this.table);
  }

  getLevelConfig(): Table<Table<PassLevel>> {
    return this.getConfigAdd(`${this.table}Level`);
  }

  /** This edition's table; empty for the instance that handles all editions. */
  getConfigAdd<Row>(base: string): Table<Row> {
    this.editions ??= new Map(this.getActList().map((type, i) => [type, i + 1]));
    const edition = this.editions.get(this.activityType ?? 0);
    const table = edition && Reflect.get(DynamicConfigData, base + edition);
    if (!edition) console.error("找不到配置", base, this.activityType);
    else if (!table) console.error("DynamicConfigData 没定义配置", base + edition);
    return table || {};
  }

  getBaseRound() {
    return 1;
  }

  getRound() {
    return roundIn(this.getConfig(), this.record?.round);
  }

  getRoundConfig() {
    return this.getConfig()[this.getRound()];
  }

  getLevelConfigs(): PassLevel[] {
    return Object.values(this.getLevelConfig()[this.getRound()] ?? {});
  }

  // Progress

  getCurLevel() {
    const reached = this.getBaseLv();
    return this.getLevelConfigs().findLast(({ chapter }) => chapter <= reached)?.chapter ?? 0;
  }

  getIsHaveReward() {
    const { commonLevel = 0, seniorLevel = 0, isSenior = false } = this.record ?? {};
    const reached = this.getCurLevel();
    return commonLevel < reached || (isSenior && seniorLevel < reached);
  }

  /** Whether an edition disappears once all of its rewards are claimed. */
  getIsFinishClose() {
    return true;
  }

  getTaskData() {
    const { commonLevel, seniorLevel } = this.record ?? {};
    const last = this.getLevelConfigs().at(-1)?.chapter;
    const isFinished = last !== undefined && commonLevel === last && seniorLevel === last;
    return isFinished && this.getIsFinishClose() ? undefined : this.record;
  }

  // Requests and pushes

  override upateActData({ type, chapterWarOrder = {} }: Pushes["Activity_UpdateData"]) {
    if (type !== this.activityType) return;
    this.record = chapterWarOrder;
    trackPremium(chapterWarOrder.isSenior);
    this.redCheck();
    Dispatcher.dispatchEvent("WarOrderActivityView_update");
  }

  reqGetLevelReward() {
    RPCReq.send("Activity_ChapterWarOrder_GetLevelReward", { activityType: this.activityType ?? 0 }, () =>
      Dispatcher.dispatchEvent("refreshUiWarOrder_Enter"),
    );
  }

  // Red dots

  getRedReward(type = this.activityType ?? 0) {
    return `V_ACTIVITY_${type}_REWARD` as const;
  }

  redCheck() {
    const type = this.activityType;
    if (type && this.record && this.hasActivity(type))
      RedManager.updateValue(this.getRedReward(), this.getIsHaveReward());
  }

  /** Also called on each edition's instance. */
  refreshAllRed() {
    if (this.activityType) return;
    for (const type of this.getActList()) this.getMo(type)?.redCheck();
    Dispatcher.dispatchEvent("WarOrderActivityView_update");
  }

  chapter_up() {
    this.redCheck();
  }

  /** The pass may be unlocked long after its data have arrived. */
  module_open(_event: string, id: number) {
    if (id === this.module) this.refreshAllRed();
  }

  // All editions together

  getMo(type: number): WarOrderActivityModel | undefined {
    const model = ModelManager.getActModelByActType(type);
    return model instanceof WarOrderActivityModel ? model : undefined;
  }

  /** Running editions whose rewards aren't all claimed. */
  getTabs() {
    return this.getActList().flatMap((actType) => {
      const model = this.getMo(actType);
      if (!model?.getTaskData() || !this.hasActivity(actType)) return [];
      const { name = "", condition = 0 } = model.getRoundConfig() ?? {};
      return { title: name, limitLv: condition, actType };
    });
  }

  get hasOffer() {
    return this.getTabs().length > 0;
  }

  getLockTip(value: number) {
    return StringUtil.format(this.getLockFormat(), value);
  }
}

export type PassTab = ReturnType<WarOrderActivityModel["getTabs"]>[number];

export const editionsOf = (
  view: string,
  model: new () => WarOrderActivityModel,
  typeByModule: Record<number, ActivityType>,
): Record<number, ActivityEntry> =>
  Object.fromEntries(Object.entries(typeByModule).map(([id, actType]) => [id, { view, actType, model }]));
