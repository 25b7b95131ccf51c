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
    /** A claim of any pass has succeeded. */
    refreshUiWarOrder_Enter: [];
  }
  interface RedDots {
    [activity: `V_ACTIVITY_${number}_REWARD`]: true;
  }
}

export type PassRecord = Records["ProgressPass"];

/** A row by which the premium side is sold. */
export interface PassRound {
  name: string;
  showName1: string;
  /** How far the player must be for this edition. */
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

const TRACKED = "complete_premium_pass";

/** The platform hears of the first pass that is bought. */
export function trackPremium(isSenior = false) {
  if (!isSenior || FileCacheManager.getIntForKey(TRACKED, 0)) return;
  FileCacheManager.setIntForKey(TRACKED, 1);
  SDKUtil.eventTrack(TRACKED);
}

/** The round, or the table's last for one that it doesn't know. */
export const roundIn = (table: Table<unknown>, round = 0) =>
  table[round] ? round : Number(Object.keys(table).at(-1) ?? 1);

/**
 * The pass for chapters, and the base of all passes that pay for progress. Each edition of a pass is an activity with an
 * instance of its own; the one that the game starts with has no type, and answers for all editions.
 */
export class WarOrderActivityModel extends BaseActModel {
  /** What the server keeps; nothing before it has told. */
  record?: PassRecord;
  private editions?: Map<number, number>;

  // What tells the passes apart

  /** One for each edition. */
  protected readonly types: readonly ActivityType[] = [
    ActivityType.ChapterWarOrder,
    ActivityType.ChapterWarOrder2,
    ActivityType.ChapterWarOrder3,
  ];
  protected readonly module: number = ModuleId.WarOrderActivity.id;
  protected readonly table: string = "t_ChapterWarOrder";
  protected readonly folder: string = "WarOrderChapter";
  /** Tells who isn't there yet when an edition opens. */
  protected readonly lock: keyof Texts = "WarOrder_unlockDesc3";
  /** Says how far the player is. */
  protected readonly standing: keyof Texts = "warorder_reached";
  /** Below the number of a threshold. */
  protected readonly unit: keyof Texts = "warorder_chapter";

  /** How far the player is, in the measure of the thresholds. */
  getBaseLv() {
    const { ChapterMaxId } = ModelManager.ChapterModel;
    // Who has won them all is past the last one.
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
    return textOf(this.lock);
  }

  getLvFormat() {
    return textOf(this.unit);
  }

  getStanding() {
    return StringUtil.format(textOf(this.standing), this.getBaseLv());
  }

  /** The part of all thresholds, of every edition, that is reached. */
  getShare() {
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

  /** The table of this edition; none for the instance that answers for all. */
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

  /** The highest threshold that is reached. */
  getCurLevel() {
    const reached = this.getBaseLv();
    return this.getLevelConfigs().findLast(({ chapter }) => chapter <= reached)?.chapter ?? 0;
  }

  getIsHaveReward() {
    const { commonLevel = 0, seniorLevel = 0, isSenior = false } = this.record ?? {};
    const reached = this.getCurLevel();
    return commonLevel < reached || (isSenior && seniorLevel < reached);
  }

  /** A pass of which all is claimed is no longer shown. */
  getIsFinishClose() {
    return true;
  }

  getTaskData() {
    const { commonLevel, seniorLevel } = this.record ?? {};
    const last = this.getLevelConfigs().at(-1)?.chapter;
    const isFinished = last !== undefined && commonLevel === last && seniorLevel === last;
    return isFinished && this.getIsFinishClose() ? undefined : this.record;
  }

  // The server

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

  /** News of progress reach every instance; the one without a type passes them on. */
  refreshAllRed() {
    if (this.activityType) return;
    for (const type of this.getActList()) this.getMo(type)?.redCheck();
    Dispatcher.dispatchEvent("WarOrderActivityView_update");
  }

  chapter_up() {
    this.redCheck();
  }

  /** A pass may open long after the server has told of it. */
  module_open(_event: string, id: number) {
    if (id === this.module) this.refreshAllRed();
  }

  // All editions

  getMo(type: number) {
    const model = ModelManager.ActivityEnterModel.getWarModel(type);
    return model instanceof WarOrderActivityModel ? model : undefined;
  }

  /** The editions that run and hold something yet. */
  getTabs() {
    return this.getActList().flatMap((actType) => {
      const model = this.getMo(actType);
      if (!model?.getTaskData() || !this.hasActivity(actType)) return [];
      const { name = "", condition = 0 } = model.getRoundConfig() ?? {};
      return { title: name, limitLv: condition, actType };
    });
  }

  getLockTip(value: number) {
    return StringUtil.format(this.getLockFormat(), value);
  }
}

export type PassTab = ReturnType<WarOrderActivityModel["getTabs"]>[number];

/** The entries of a pass's editions, by the ids of their modules. */
export const editionsOf = (
  view: string,
  model: new () => WarOrderActivityModel,
  types: Record<number, ActivityType>,
): Record<number, ActivityEntry> =>
  Object.fromEntries(Object.entries(types).map(([id, actType]) => [id, { view, actType, model }]));
