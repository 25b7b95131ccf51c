/*
 * Holds the player's own manor, sends its requests and keeps its red dots and timers up to date.
 * Pushes and replies are written into `drugManor` and `manorInfo` first; then the red dots are
 * checked and events tell the views to read the new state. Data of other players' gardens are
 * passed to callbacks and not stored. Three timers drive what happens without a tap: the next
 * change of a red dot, the result of the player's theft, and the request for a level-up. Times are
 * server times in seconds, and ids of beds and buildings start at 1 while their arrays start at 0.
 */
import { BaseModel, Dispatcher, FileCacheManager, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import {
  ActivityType,
  AttrbuteConfiger,
  type BagChangeRecord,
  BigNumUtil,
  DynamicConfigData,
  ModelManager,
  MoneyType,
  PrivilegeAddType,
  RedManager,
  RedUpdateManager,
  RollTips,
  serverTime,
  startGuideOnce,
} from "#game";
import { type ReplyBody, RPCReq } from "#net";
import { showDuel } from "../Battle/Duel/DuelWindow";
import { describeEntry, isOwnTheft } from "./logTexts";
import { risingPrice } from "./risingPrice";
import { isNews, ManorLogType } from "./sharedWithServer";

type Land = Records["ManorLandRecord"];
type Building = Records["ManorBuildingRecord"];
type Entry = Records["ManorStealEntry"];

/**
 * Adds the model, its events and its red dot to the game-wide interfaces, so that the compiler
 * checks their names and arguments wherever they are used.
 */
declare global {
  interface Models {
    ManorModel: ManorModel;
  }
  interface EventNames {
    /** Another player's garden may have changed since it was loaded. */
    manor_outdated: [playerId: number];
    /**
     * The owner of a garden is fighting the player who steals there, so the theft ends later. `until` is the new end,
     * `before` the old one, in seconds.
     */
    manor_theftDelayed: [until: number, before: number];
    /**
     * Sent when an upgrade has been accepted and starts, not when the new level is reached.
     */
    manor_buildingLevelUp: [id: number];
    /**
     * `plantId` and `isLoop` may be left out. In this model only plucking asks for a loop.
     */
    manor_playLandEffect: [land: number, kind: LandEffect, plantId?: number, isLoop?: boolean];
    manor_gainDrunEffect: [land: number, plantId: number, amount: number];
  }
  interface RedDots {
    V_Manor_NewRecord: true;
  }
}

/** The values are animation names; that of `Grown` is followed by the plant's id. */
export enum LandEffect {
  Planted = 2,
  Grown = 3,
  Ripe = 4,
  Plucking = 5,
  Hastened = 6,
}

/** `Number`: the limit of free manure. Kinds that aren't listed here raise an attribute. */
export enum BuildingEffect {
  /**
   * For this kind `effect1` is a plain number, for `Harvest` it is a share in ten-thousandths.
   */
  Number = 1,
  Harvest = 2,
}

export const LANDS = 6;
export const BUILDINGS = 3;
/**
 * Seconds. `theft`: from the end of a theft to the request for its result. `harvest`: from a harvest until reward boxes
 * in the bag open by themselves again. `experience`: from a gain of experience to the request for a level-up.
 */
const DELAYS = { theft: 1, harvest: 0.5, experience: 1.2 };

/**
 * Serves both as the name of the request and as the key under which the opening of boxes is
 * paused, so pause and release must use the same constant.
 */
const HARVEST = "DrugManor_GainDrug";

/**
 * Requests whose `id` is a bed of the player's own. `DrugManor_StealDrug` must stay out, since its
 * `id` is a bed in another garden and would block the player's bed of the same number.
 */
const BED_REQUESTS = [
  "DrugManor_PlantSeed",
  "DrugManor_SpeedUp",
  "DrugManor_PluckDrug",
  HARVEST,
  "DrugManor_StartChallenge",
] as const;

const GARDENS = ["ManorView", "ManorOtherView"] as const;

/** Also sends the requests about other players' manors. */
export class ManorModel extends BaseModel {
  /**
   * Level, running upgrade and video counts. The answer to `QueryDrugManor` doesn't replace this
   * record; it comes with a push, and replies change single fields.
   */
  drugManor?: Records["DrugManorRecord"];
  /**
   * Beds, buildings, log and the player's current theft. Undefined until a push or a query has
   * brought it.
   */
  manorInfo?: Records["ManorInfo"];
  /** When the next free manure comes, in seconds since 1970. */
  itemSec?: number;
  /**
   * Purchases by ware id. A ware that isn't listed hasn't been bought.
   */
  exchangeShop: Record<number, Records["GiftCount"]> = {};
  /** Server times in seconds at which each bed was planted and harvested on this device. */
  plantTime: Record<number, number> = {};
  collectTime: Record<number, number> = {};
  private redTimer?: ScheduleHandle;
  private stealTimer?: ScheduleHandle;
  private levelTimer?: ScheduleHandle;

  /**
   * A timer left running would still send a query or set red dots after the model has been
   * cleared.
   */
  override clear() {
    Scheduler.unschedule(this.redTimer);
    Scheduler.unschedule(this.stealTimer);
    Scheduler.unschedule(this.levelTimer);
  }

  // Pushes and events

  DrugManor_SyncMyManorInfo(_event: string, { drugManor, info }: Pushes["DrugManor_SyncMyManorInfo"]) {
    // Must be set before `checkUpdateLevel`, which reads the level from it.
    this.drugManor = drugManor;
    this.takeManor(info);
    this.checkUpdateLevel();
    this.changed();
    this.checkStealEnd();
    Dispatcher.dispatchEvent("manorBuildInfo_change");
  }

  DrugManor_SyncLandInfo(_event: string, { land }: Pushes["DrugManor_SyncLandInfo"]) {
    if (!land) return;
    this.takeLand(land);
    this.changed();
  }

  DrugManor_SyncAllLandInfo(_event: string, { land }: Pushes["DrugManor_SyncAllLandInfo"]) {
    // Without a loaded manor there is nothing to put the beds into; they come along with the whole
    // manor later.
    if (!land || !this.manorInfo) return;
    this.manorInfo.land = land;
    this.changed();
  }

  DrugManor_RefreshItemSec(_event: string, { itemSec }: Pushes["DrugManor_RefreshItemSec"]) {
    this.itemSec = itemSec;
  }

  DrugManor_RefreshAdTimes(_event: string, { seedAd, manureAd }: Pushes["DrugManor_RefreshAdTimes"]) {
    // A count missing from the push overwrites the old one with undefined, which `getAdTimes`
    // reads as 0. The totals aren't touched.
    if (this.drugManor) Object.assign(this.drugManor, { seedAd, manureAd });
    this.changed();
  }

  /**
   * The push serves only as a signal. The new entry itself comes with the log in the answer to the
   * query.
   */
  DrubManor_NewRecordInfo() {
    this.QueryDrugManor();
  }

  Activity_UpdateData(_event: string, { type, exchangeShop = {} }: Pushes["Activity_UpdateData"]) {
    // A push without `exchangeShop` empties the record, so the prices start again at the first
    // stage.
    if (type === ActivityType.DrugManorShop) this.exchangeShop = exchangeShop;
  }

  /** A privilege card adds a garden bed. */
  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege && this.manorInfo) this.QueryDrugManor();
  }

  money_change(_event: string, changed: Record<number, unknown>) {
    // Experience may bring a new level and takes the delayed way; building points only affect
    // which upgrades can be paid for.
    if (changed[MoneyType.DrugManorExp]) this.awaitLevel();
    else if (changed[MoneyType.BuildingPoint]) this.redCheck();
  }

  pack_item_change(_event: string, changes: BagChangeRecord[]) {
    const { seed } = DynamicConfigData.t_ManorConst[0];
    if (changes.some(({ itemCode }) => seed.includes(itemCode))) this.redCheck();
  }

  private changed() {
    this.redCheck();
    Dispatcher.dispatchEvent("manor_infoChange");
  }

  /** Also tells the player how their theft has ended. */
  private takeManor(info: Records["ManorInfo"] | undefined) {
    // Has to be read before the next line replaces the record, as the comparison of old and new is
    // the only sign of a theft that was delayed or has ended.
    const wasStealing = this.manorInfo?.stealSec;
    this.manorInfo = info;
    const stealsUntil = info?.stealSec;
    // An end that moves back means the owner has started a fight. If it was 1000 and is now 1060,
    // the event carries 1060 and 1000.
    if (wasStealing && stealsUntil && stealsUntil > wasStealing)
      Dispatcher.dispatchEvent("manor_theftDelayed", stealsUntil, wasStealing);
    // The theft has ended if the old record had a time and the new one has none. The result is
    // shown only while one of the gardens is open, so it doesn't pop up elsewhere in the game.
    if (!wasStealing || info?.stealSec || !GARDENS.some((view) => ViewManager.isShow(view))) return;
    const description = this.lastTheft && describeEntry(this.lastTheft);
    if (description) RollTips.show(description.text);
  }

  /**
   * Sorts a copy by time, because the order of the log isn't relied on. Undefined if the log has
   * no theft by the player.
   */
  get lastTheft() {
    return this.getLogRecord()
      .filter(isOwnTheft)
      .toSorted((a, b) => b.sec - a.sec)
      .at(0);
  }

  private takeLand(land: Land) {
    if (!this.manorInfo) return;
    this.manorInfo.land ??= [];
    // Bed 3 goes to index 2. A bed stored beyond the present end leaves gaps, so readers must
    // expect undefined entries.
    this.manorInfo.land[land.id - 1] = land;
  }

  // Requests

  QueryDrugManor(): void;
  /**
   * For the player's own manor the callback gets no data: the model has already stored them when
   * it is called.
   */
  QueryDrugManor(playerId: undefined, callback: () => void): void;
  QueryDrugManor(
    playerId: number | undefined,
    callback: (build?: Building[], info?: Records["ManorInfo"]) => void,
  ): void;
  QueryDrugManor(playerId?: number, callback?: (build?: Building[], info?: Records["ManorInfo"]) => void) {
    RPCReq.sendQuery("DrugManor_QueryDrugManor", { playerId }, ({ build, info }) => {
      // Another player's garden goes to the caller only. Storing it would replace the player's own
      // manor.
      if (playerId) return callback?.(build, info);
      this.takeManor(info);
      this.redCheck();
      // Comes after `takeManor`, since the timer is set from the new end of the theft.
      this.checkStealEnd();
      Dispatcher.dispatchEvent("manorBuildInfo_change");
      callback?.();
    });
  }

  /**
   * May be called for several beds in a row without waiting, so each reply is matched to its bed
   * through the `id` of its own call.
   */
  PlantSeed(id: number, seedId: number) {
    RPCReq.sendConcurrently("DrugManor_PlantSeed", { id, seedId }, ({ land }) => {
      this.plantTime[id] = serverTime();
      this.landChanged(land, LandEffect.Planted);
    });
  }

  SpeedUp(id: number, code: number, amount: number, callback?: (land: Land) => void) {
    RPCReq.send("DrugManor_SpeedUp", { code, id, amount }, ({ land }) => {
      this.landChanged(land, LandEffect.Hastened);
      // Called once the bed has been stored, so the caller can already read the new state from the
      // model.
      callback?.(land);
    });
  }

  /**
   * Stores the bed and sends the event itself instead of using `landChanged`, because this effect
   * has to be marked as a loop.
   */
  PluckDrug(id: number) {
    RPCReq.sendConcurrently("DrugManor_PluckDrug", { id }, ({ land }) => {
      this.collectTime[id] = serverTime();
      this.takeLand(land);
      this.redCheck();
      Dispatcher.dispatchEvent("manor_playLandEffect", land.id, LandEffect.Plucking, undefined, true);
    });
  }

  /**
   * While bed 3 is being planted this is true for 3 and false for 2, so a caller can ignore taps
   * on the busy bed and leave the others usable.
   */
  hasPendingRequest(landId: number) {
    return BED_REQUESTS.some((name) => RPCReq.pendingBodies(name).some((order) => order.id === landId));
  }

  /**
   * The bed is stored before the event goes out, so that listeners find the new state.
   */
  private landChanged(land: Land, effect: LandEffect) {
    this.takeLand(land);
    this.redCheck();
    Dispatcher.dispatchEvent("manor_playLandEffect", land.id, effect);
  }

  /** Pauses the opening of reward boxes in the bag: their popup would cover the herbs that fly to their counter. */
  GainDrug(id: number) {
    const { PackModel } = ModelManager;
    const onHarvested = ({ land, plantId, amount }: ReplyBody<"DrugManor_GainDrug">) => {
      this.takeLand(land);
      this.redCheck();
      Dispatcher.dispatchEvent("manor_gainDrunEffect", land.id, plantId, amount);
      startGuideOnce("Exercises");
      // The pause outlasts the reply by half a second, which gives the herbs time to fly to their
      // counter.
      Scheduler.scheduleOnce(DELAYS.harvest, () => PackModel.setPauseOpenBox(false, HARVEST));
    };
    // Set before the request is sent, since a box could arrive before the reply is handled. Each
    // way out has to lift the pause again: the delayed call after a harvest, or the last argument
    // below if it fails.
    PackModel.setPauseOpenBox(true, HARVEST);
    RPCReq.sendConcurrently(HARVEST, { id }, onHarvested, () => PackModel.setPauseOpenBox(false, HARVEST));
  }

  /** If the server refuses, for example because another player was faster, the garden's data are loaded again. */
  StealDrug(playerId: number, id: number, callback: (land: Land) => void) {
    const onStolen = ({ land }: ReplyBody<"DrugManor_StealDrug">) => {
      // Notes the theft locally, so that its countdown runs at once. A player without a manor has
      // no record to note it in, and `checkStealEnd` then sets no timer.
      if (this.manorInfo) {
        this.manorInfo.stealPlantId = land.plantId;
        this.manorInfo.stealSec = land.playerInfo?.sec;
      }
      callback(land);
      this.checkStealEnd();
    };
    const onRefused = () => Dispatcher.dispatchEvent("manor_outdated", playerId);
    RPCReq.sendOrUndo("DrugManor_StealDrug", { playerId, id }, onStolen, onRefused);
  }

  /**
   * `playerId` is the thief and `id` the player's own bed where the thief is at work.
   */
  StartChallenge(playerId: number, id: number) {
    RPCReq.beginFight(
      "DrugManor_EndChallenge",
      "DrugManor_StartChallenge",
      { playerId, id },
      ({ battleInfo }) => showDuel("ManorFightView", battleInfo),
    );
  }

  /**
   * Of a fight with a thief. If the report comes too late, for example after the device has slept, a thief who is a
   * real player has got away.
   */
  reqEndChallenge(result: boolean, callback: (isDrivenOff: boolean) => void) {
    // The manor is queried again after either outcome, because the fight changes the bed and the
    // log. The callback doesn't wait for that answer.
    const onResult = (isDrivenOff: boolean) => {
      this.QueryDrugManor();
      callback(isDrivenOff);
    };
    RPCReq.sendReliably(
      "DrugManor_EndChallenge",
      { result },
      () => onResult(result),
      () => {
        // A refusal counts as an escape even if the fight was won on this device. Returning false
        // keeps the server's refusal from being shown as an error.
        onResult(false);
        return false;
      },
    );
  }

  QueryStealList(type: number, callback: (enemies?: Entry[], nearby?: Entry[]) => void) {
    // The field names, including the spelling of `ememyList`, are those of the protocol and have
    // to match it.
    RPCReq.sendQuery("DrugManor_QueryStealList", { type }, ({ ememyList, nearbyList }) =>
      callback(ememyList, nearbyList),
    );
  }

  reqQueryFriendList(callback: (friends?: Entry[]) => void) {
    RPCReq.sendQuery("DrugManor_QueryStealList", { type: 4 }, ({ friendList }) => callback(friendList));
  }

  BuildingLevelUp(id: number) {
    // The reply may bring a new level, whose price the player hasn't seen.
    if (RPCReq.mustWaitFor("DrugManor_QueryDrugManor")) return;
    RPCReq.send("DrugManor_BuildingLevelUp", { id }, ({ upId, sec }) => {
      // Only the running upgrade and its end are noted. The level stays as it is until later data
      // bring the new one.
      if (this.drugManor) Object.assign(this.drugManor, { upId, sec });
      this.redCheck();
      Dispatcher.dispatchEvent("manor_buildingLevelUp", id);
      Dispatcher.dispatchEvent("manorBuildInfo_change");
    });
  }

  reqBuildSpeedUp(amount: number) {
    RPCReq.send("DrugManor_BuildingLevelSpeedUp", { amount }, ({ sec = 0, build }) => {
      RollTips.show(DynamicConfigData.Desc.Roll_Tip17);
      if (this.drugManor) this.drugManor.sec = sec;
      // `build` is present if the speed-up has finished the upgrade. The assignment works on the
      // record stored in `manorInfo`, which `getBuildingInfo` hands out directly.
      if (build && this.drugManor && this.manorInfo) {
        this.drugManor.upId = 0;
        this.getBuildingInfo(build.id).level = build.level;
      }
      this.redCheck();
      Dispatcher.dispatchEvent("manorBuildInfo_change");
      ViewManager.close("UseItemView");
    });
  }

  private ManorLevelUp() {
    RPCReq.sendOrder("DrugManor_ManorLevelUp", {}, ({ level, land = [] }) => {
      if (this.drugManor) this.drugManor.level = level;
      // A new level may open beds, so the beds in the reply are stored before the views are told.
      for (const one of land) this.takeLand(one);
      this.changed();
      // The player may have enough experience for yet another level.
      this.checkUpdateLevel();
    });
  }

  GetAdReward(type: ManorVideo, callback: () => void) {
    RPCReq.sendReliably("DrugManor_GetAdReward", { type }, () => {
      // The reward for a video grows with the total.
      const [today, all] = this.getAdTimes(type).map((times) => times + 1);
      // The reply isn't read, so both counts are raised here: 2 today and 9 in all become 3 and
      // 10. They are stored before the callback runs, which may already show the next reward.
      const times =
        type === ManorVideo.Seeds ? { seedAd: today, seedNum: all } : { manureAd: today, manureNum: all };
      if (this.drugManor) Object.assign(this.drugManor, times);
      callback();
    });
  }

  // Reading

  getLandInfo(id: number): Land | undefined {
    // Undefined for a bed without a record, and for every bed while the manor isn't loaded.
    return this.manorInfo?.land?.[id - 1];
  }

  getBuildingInfo(id: number): Building {
    // A building without a record counts as level 1. That fallback is a new object, so changes to
    // it aren't kept.
    return this.manorInfo?.building?.[id - 1] ?? { id, level: 1 };
  }

  getManorLevel() {
    // 0 stands for no manor, or for one whose data haven't arrived. Other methods rely on this to
    // do nothing.
    return this.drugManor?.level ?? 0;
  }

  /** Manor level at which this bed opens. */
  levelOfLand(id: number) {
    // The number of beds that the privilege shifts forward. With 1, bed 4 opens at the level
    // listed for bed 3; bed 1 can't go lower and keeps its own row.
    const early = ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.PreUnlockLand, false);
    return DynamicConfigData.t_ManorLand[Math.max(1, id - early)].lock;
  }

  /**
   * The seconds become negative once the end has passed and new data haven't come yet. Callers
   * should compare with 0 and not expect it exactly.
   */
  getUpBuildingInfo(): [id: number, secondsLeft: number] {
    const { upId = 0, sec } = this.drugManor ?? {};
    return [upId, sec ? sec - serverTime() : 0];
  }

  /**
   * Gives the end as a server time instead of the time left, and zeros if no upgrade is running.
   */
  getUpdatingBuildInfo(): [id: number, end: number] {
    const { upId = 0, sec = 0 } = this.drugManor ?? {};
    return upId ? [upId, sec] : [0, 0];
  }

  getStealingLeftTime(): [secondsLeft: number, plantId?: number] {
    const { stealSec, stealPlantId } = this.manorInfo ?? {};
    // 0 without a theft, and negative between its end and the query that clears it.
    return [stealSec ? stealSec - serverTime() : 0, stealPlantId];
  }

  getAdTimes(type: ManorVideo): [today: number, all: number] {
    const { seedAd = 0, seedNum = 0, manureAd = 0, manureNum = 0 } = this.drugManor ?? {};
    return type === ManorVideo.Seeds ? [seedAd, seedNum] : [manureAd, manureNum];
  }

  getLogRecord() {
    return this.manorInfo?.record ?? [];
  }

  /** Herbs, as far as the log goes back. */
  stolenBy(thiefId: number) {
    // The first parameter of such an entry is the amount of herbs; an entry without parameters
    // adds 0.
    return this.getLogRecord()
      .filter(({ id, playerId }) => id === ManorLogType.WasRobbed && playerId === thiefId)
      .reduce((sum, { params: [herbs = 0] = [] }) => sum + herbs, 0);
  }

  /** About thieves, or about the player's own thefts. */
  get hasNewRecord() {
    const seen = Number(FileCacheManager.getStringForKey(this.seenKey, "0"));
    // Strictly later than the newest entry seen, so that entry itself is no longer news.
    return this.getLogRecord().some((entry) => isNews(entry) && entry.sec > seen);
  }

  markRecordsSeen() {
    // The 0 covers an empty log, for which `Math.max` would give minus infinity.
    const newest = Math.max(0, ...this.getLogRecord().map(({ sec }) => sec));
    FileCacheManager.setStringForKey(this.seenKey, `${newest}`);
    this.redCheck();
  }

  private get seenKey() {
    // The user id keeps accounts on the same device from marking each other's entries as seen.
    return `Manor_record${ModelManager.PlayerModel.userid}`;
  }

  /** The bonus for harvests is in ten-thousandths. */
  getBuildEffectValue(kind: BuildingEffect, buildings = this.manorInfo?.building ?? []) {
    const { t_ManorBuilding, t_ManorBuildingEffect } = DynamicConfigData;
    const card =
      kind === BuildingEffect.Harvest
        ? ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.StealDrugGain, false)
        : 0;
    // Goes from each building's level to its effect ids and then to their rows. The privilege card
    // is the starting value of the sum: a card of 500 with harvest effects of 300 and 200 gives
    // 1000, which is 10 %.
    return buildings
      .flatMap(({ id, level = 1 }) => t_ManorBuilding[id][level].type)
      .map((id) => t_ManorBuildingEffect[id])
      .reduce((sum, { type, effect1 }) => sum + (type === kind ? effect1 : 0), card);
  }

  getBuildingEffectInfo(id: number): [name: string, value: string] {
    const { type, effect1, effect2, desc } = DynamicConfigData.t_ManorBuildingEffect[id];
    if (type === BuildingEffect.Number) return [desc, `${effect1}`];
    const [attribute] = effect2;
    // With `effect1` at 0 the effect is an attribute, shown through the attribute's own format.
    if (effect1 === 0 && attribute)
      return [desc, AttrbuteConfiger.getAttrShowStr(attribute.id, attribute.value)];
    // Ten-thousandths become whole percent, rounded down: 550 is shown as 5%.
    return [desc, `${Math.floor(effect1 / 100)}%`];
  }

  // Herb shop

  private stagesOf(id: number) {
    // One row for each purchase with a price of its own; an unknown ware has none.
    return DynamicConfigData.t_ActivityShopExt[ActivityType.DrugManorShop][id] ?? [];
  }

  private timesOf(id: number) {
    return this.exchangeShop[id]?.times ?? 0;
  }

  getCurStagePrice(id: number) {
    return this.getShopStagePrice(id, this.timesOf(id), 1);
  }

  getShopStagePrice(id: number, bought: number, count: number) {
    // Uses only the first item of each price, so a ware is paid for in a single currency.
    const prices = this.stagesOf(id).map(({ price }) => price[0].amount);
    return risingPrice(prices, bought, count);
  }

  /** `held`: the player's herbs. */
  getCanBuyMax(held: number, id: number) {
    const stages = this.stagesOf(id).length;
    if (stages === 0) return 0;
    const bought = this.timesOf(id);
    let count = 0;
    // Adds pieces one by one while the sum for all of them can be paid. With prices 10, 20 and 30,
    // one piece bought and 100 herbs, it checks 20, then 50, and stops at two pieces because the
    // stages are used up.
    while (bought + count < stages && this.getShopStagePrice(id, bought, count + 1) <= held) count++;
    // Stages remain, so the herbs were the limit and no division is needed.
    if (bought + count < stages) return count;
    // Beyond the last stage the price is taken as constant. If it stays at 30 in the example
    // above, the 50 herbs left buy one more piece, three in all.
    const last = this.getShopStagePrice(id, stages, 1);
    return count + Math.floor((held - this.getShopStagePrice(id, bought, count)) / last);
  }

  // Delayed requests and red dots

  /** A reward for the new level would cover the flying herbs. */
  private awaitLevel() {
    // Each gain starts the delay anew, so several in quick succession lead to one check after the
    // last.
    Scheduler.unschedule(this.levelTimer);
    this.levelTimer = Scheduler.scheduleOnce(DELAYS.experience, () => this.checkUpdateLevel());
  }

  private checkUpdateLevel() {
    const level = this.getManorLevel();
    // Level 0 has no manor to raise. The table has one row for each level, so with ten rows level
    // 10 is the last.
    if (level === 0 || level >= Object.keys(DynamicConfigData.t_ManorLevel).length) return;
    const held = ModelManager.PlayerModel.getMoneyByType(MoneyType.DrugManorExp);
    // The row of the current level holds the experience needed to leave it, and having exactly
    // that much is enough. The amounts are compared as big numbers.
    if (BigNumUtil.BigNumCompare(DynamicConfigData.t_ManorLevel[level].exp, held) > 0) return;
    this.ManorLevelUp();
  }

  /** When the player's theft has ended, the manor's log contains the result. */
  private checkStealEnd() {
    const [left] = this.getStealingLeftTime();
    if (left <= 0) return;
    // Replaces the earlier timer, so a theft that the owner's fight prolongs is asked about after
    // its new end only. With 60 seconds left the query goes out after 61.
    Scheduler.unschedule(this.stealTimer);
    this.stealTimer = Scheduler.scheduleByDate(left + DELAYS.theft, () => this.QueryDrugManor());
  }

  redCheck() {
    RedUpdateManager.regCheck(this._redCheck, this);
  }

  private _redCheck() {
    // Collects the seconds until each coming change that could alter a dot.
    const delays: number[] = [];
    this.checkBuildings(delays);
    const lands = (this.manorInfo?.land ?? []).filter((land) => land !== undefined);
    // A plant with `num` has been plucked and no longer grows, so it affects neither the ripe dot
    // nor the timer.
    const growing = lands.filter(({ plantId, num }) => plantId && !num);
    // A plant without a time counts as 0 seconds and thus as ripe.
    const left = growing.map(({ sec }) => (sec ? sec - serverTime() : 0));
    delays.push(...left.filter((seconds) => seconds > 0));
    const { seed } = DynamicConfigData.t_ManorConst[0];
    // A function, so that the bags are only searched if a bed is free.
    const hasSeed = () =>
      seed.some((code) => Number(ModelManager.PackModel.getItemsFromAllPackByCode(code)) > 0);
    RedManager.updateValue("V_Manor_NewRecord", this.hasNewRecord);
    RedManager.updateValue("V_Manor_CanPlant", lands.some(({ plantId }) => !plantId) && hasSeed());
    RedManager.updateValue(
      "V_Manor_CanCollect",
      left.some((seconds) => seconds <= 0),
    );
    // Cancelled even if no delay is left, since the old timer belongs to a state that no longer
    // holds.
    Scheduler.unschedule(this.redTimer);
    // The earliest change is enough: with delays of 300 and 45 the check runs after 45 seconds and
    // then sets the timer for the rest.
    if (delays.length > 0)
      this.redTimer = Scheduler.scheduleByDate(Math.min(...delays), () => this.redCheck());
  }

  private checkBuildings(delays: number[]) {
    const [upgradingId, left] = this.getUpBuildingInfo();
    if (left > 0) delays.push(left);
    // `as const` makes the dot names below literals that the compiler can check.
    for (const id of [1, 2, 3] as const) {
      const { cost } = DynamicConfigData.t_ManorBuilding[id][this.getBuildingInfo(id).level];
      // An empty cost list gives undefined, and the comparison with 0 is then false, so a building
      // without a further price gets no dot.
      const canPay = () =>
        cost[0]?.amount > 0 && ModelManager.PlayerModel.canPay(cost) && this.getManorLevel() > 0;
      // The dot needs both no upgrading building and no time left. `canPay` comes last and is
      // skipped while an upgrade runs.
      RedManager.updateValue(`Manor_upBuilding_${id}`, upgradingId === 0 && left <= 0 && canPay());
    }
  }
}

/**
 * The values are sent to the server as `type`, so they can't be renumbered here alone.
 */
export enum ManorVideo {
  Seeds = 1,
  Manure = 2,
}
