import {
  BaseModel,
  Dispatcher,
  type ScheduleHandle,
  Scheduler,
  SoundManager,
  StringUtil,
  ViewManager,
} from "#core";
import { currentTap } from "#engine";
import {
  Alert,
  BindManager,
  DynamicConfigData,
  GameResType,
  GMethodUtil,
  ItemConfiger,
  itemEntry,
  MathUtil,
  ModelManager,
  ModuleUtil,
  RedManager,
  RedUpdateManager,
  type ResEntry,
  SummonTimesType,
  SummonType,
  serverTime,
} from "#game";
import { RPCReq } from "#net";
import type { Part } from "#uikit";
import {
  BATCH_IDS,
  type BatchSize,
  constants,
  DRAW_SOUNDS,
  MODULES,
  SUMMON_KINDS,
  SummonTimesNeed,
  ticketOf,
  videoKey,
} from "./summonKindsAndBatches";

declare global {
  interface Models {
    SummonModel: SummonModel;
  }
  interface EventNames {
    Summon_LevelUp: [rise: LevelRise];
  }
  interface RedDots {
    [kind: `AD_SUMMON_${number}`]: true;
  }
}

export type SummonRecord = Records["SummonRecord"];

export interface LevelRise {
  oldLevel: number;
  newLevel: number;
}

/** `des`: text of the confirmation if money replaces missing tickets. */
export interface CostInfo {
  costList: ResEntry[];
  des: string;
}

const DEFAULT_CHANGE_LEVEL = 50;
const ICON_OFFSET = -5;

const questionKey = (suffix: string | number) => `SummonModel_doSummon${suffix}`;

/** Other features use it, too, to let players pay with money for missing items. */
export class SummonModel extends BaseModel {
  summonInfo: Record<number, SummonRecord | undefined> = {};
  /** By type: the level from before the latest summons, kept until the new one is announced. */
  private oldLevels: Record<number, number | undefined> = {};
  private newLevels: Record<number, number | undefined> = {};
  private timer?: ScheduleHandle;

  override init() {
    this.clear();
    this.timer = Scheduler.scheduleLasting(() => this.redCheck(), 1);
  }

  override clear() {
    Scheduler.unschedule(this.timer);
  }

  loginPlayerDataShare({ summon }: Records["PlayerBaseData"]) {
    this.setLoginSummonData(summon);
  }

  setLoginSummonData(summon?: Records["SummonInfo"]) {
    if (!summon) return;
    this.summonInfo = summon.summonData ?? {};
    this.redCheck();
  }

  /** The state of all summons, sent after the daily reset, and when a won chapter raises a level. */
  Summon_RefreshAdTimes(_event: string, summon?: Pushes["Summon_RefreshAdTimes"]) {
    if (!summon) return;
    this.setLoginSummonData(summon);
    Dispatcher.dispatchEvent("summon_change");
  }

  getSummonData(type: SummonType): Required<SummonRecord> {
    return {
      type,
      level: 1,
      exp: 0,
      adTimes: 0,
      adSec: 0,
      adNum: 0,
      replaceCount: 0,
      ...this.summonInfo[type],
    };
  }

  // Requests

  /** `batch`: the small (`One`) or the big button. */
  doSummon(type: SummonType, batch: SummonTimesType, onFailed?: () => void) {
    const size = batch === SummonTimesType.One ? SummonTimesNeed.One : SummonTimesNeed.Two;
    this.summon(type, this.getSummonCostShow(type, size), onFailed);
  }

  private summon(type: SummonType, draws: SummonTimesNeed, onFailed?: () => void) {
    RPCReq.purchase("Summon_Summon", { type, id: BATCH_IDS[draws] }, this.expectResult(type), onFailed);
  }

  videoSummon(type: SummonType) {
    RPCReq.sendReliably("Summon_AdvertSummon", { type }, this.expectResult(type));
  }

  /**
   * Without `summon`, the size of the batch is fixed at the tap, even if the player reaches the level for larger
   * batches during the confirmation.
   */
  buy(type: SummonType, size: BatchSize, summon?: () => void) {
    const draws = this.getSummonCostShow(type, size);
    // Until the reply to another summon, the number of remaining tickets is unknown, and so is the amount to be paid
    // with money.
    if (RPCReq.mustWaitFor("Summon_Summon", { type, id: BATCH_IDS[draws] })) return;
    const cost = this.getCostList(type, size);
    if (!ModelManager.PlayerModel.isCostEnough(cost.costList)) return;
    const begin = () => {
      SoundManager.playUISound(DRAW_SOUNDS[type]);
      if (summon) summon();
      else this.summon(type, draws);
    };
    this.buyTip(cost, begin, type);
  }

  private expectResult(type: SummonType) {
    this.oldLevels[type] ||= this.getSummonData(type).level;
    return ({ data, rewards }: Requests["Summon_Summon"]["reply"]) => {
      this.summonInfo[data.type ?? type] = data;
      this.newLevels[type] = data.level;
      ViewManager.open("SummonRewardView", { type, rewards });
      Dispatcher.dispatchEvent("summon_change");
      this.redCheck();
    };
  }

  /** Announces a new level once the results are closed: only once for several summons in a row. */
  checkShowLevelUpWin(type: SummonType) {
    const [oldLevel, newLevel] = [this.oldLevels[type], this.newLevels[type]];
    if (ViewManager.isShow("SummonRewardView") || !oldLevel || !newLevel) return;
    // The level hasn't risen yet, but a pending reply may still raise it. Keep the old one for the next check.
    if (newLevel === oldLevel) return;
    this.oldLevels[type] = 0;
    if (newLevel > oldLevel) Dispatcher.dispatchEvent("Summon_LevelUp", { oldLevel, newLevel });
  }

  // Prices

  /** For the bar that shows the player's money. */
  getListRate() {
    return SUMMON_KINDS.map((type) => ({ type: GameResType.Item, code: ticketOf(type).ticket }));
  }

  /** Player level from which the buttons offer larger batches of skills and pets. */
  getChangeLv() {
    return constants().level || DEFAULT_CHANGE_LEVEL;
  }

  /** The number of summons that a button stands for. */
  getSummonCostShow(type: SummonType, size: BatchSize): SummonTimesNeed {
    const isSmall = size === SummonTimesNeed.One;
    if (type === SummonType.GodEquip) return isSmall ? SummonTimesNeed.Four : SummonTimesNeed.Five;
    if (ModelManager.PlayerModel.level < this.getChangeLv()) return size;
    return isSmall ? SummonTimesNeed.Two : SummonTimesNeed.Three;
  }

  /** In tickets. */
  getCostNeed(draws: SummonTimesNeed): number {
    const { summonCost, summonConsume, summonConsumeMax } = constants();
    const tickets: Record<number, number | undefined> = {
      [SummonTimesNeed.One]: summonCost,
      [SummonTimesNeed.Two]: summonConsume,
      [SummonTimesNeed.Three]: summonConsumeMax,
    };
    return tickets[draws] ?? draws;
  }

  getSummonCostNeed(type: SummonType, size: BatchSize) {
    return this.getCostNeed(this.getSummonCostShow(type, size));
  }

  getCostList(type: SummonType, size: BatchSize) {
    const { ticket, price } = ticketOf(type);
    return this.getCostInfo(ticket, this.getSummonCostNeed(type, size), price, undefined, type);
  }

  /**
   * `price`: money for each missing ticket. `question`: the confirmation's text, with a "%s" for the money and, if
   * wanted, one for the tickets.
   */
  getCostInfo(
    ticket: number,
    count: number,
    price: Pick<ResEntry, "code" | "amount">,
    question = DynamicConfigData.Desc.summon_costTip,
    type?: SummonType,
  ): CostInfo {
    const tickets = (amount: number) => itemEntry(ticket, amount);
    const held = ModelManager.PackModel.getItemsFromAllPackByCode(ticket);
    const isRationUsed =
      type === SummonType.GodEquip && this.getSummonData(type).replaceCount >= constants().dayReplaceCount;
    if (held >= count || isRationUsed) return { costList: [tickets(count)], des: "" };
    const missing = count - held;
    const money = { type: GameResType.Money, code: price.code, amount: price.amount * missing };
    return {
      costList: held > 0 ? [tickets(held), money] : [money],
      des: StringUtil.format(
        question,
        `${GMethodUtil.getRichTextMoneyImgStr1(money.code, ICON_OFFSET)}${money.amount}\t`,
        GMethodUtil.getRichTextItemImgStr1(ticket) + missing,
      ),
    };
  }

  /** What a button shows as its price: the money for missing tickets, then the tickets. */
  getTypeCostInfo(type: SummonType, size: BatchSize) {
    const list = this.getCostList(type, size).costList.toReversed();
    return { isShowTwo: list.length > 1, list };
  }

  drawsTitle(draws: number) {
    return StringUtil.format(DynamicConfigData.Desc.summon_callTimes, draws);
  }

  updateBtnCost(button: Part<"Summon/SummonButton">, type: SummonType, size: BatchSize) {
    button.text = this.drawsTitle(this.getSummonCostShow(type, size));
    const [first, tickets] = this.getTypeCostInfo(type, size).list;
    BindManager.bindCostButton(button).setData(first);
    button.setPages({ costNum: tickets ? "two" : "one" });
    if (!tickets) return;
    const { icon1, txt_num1, icon2, txt_num2 } = button.ui;
    icon1.url = ItemConfiger.getItemIconByCode(first.code, first.type, true);
    txt_num1.text = MathUtil.toMoneyStr(first.amount);
    icon2.url = ItemConfiger.getItemIconByCode(tickets.code, tickets.type, true);
    txt_num2.text = MathUtil.toMoneyStr(tickets.amount);
  }

  /** Whether no confirmation is needed. */
  checkItemEnouth({ des }: CostInfo, keySuffix: string | number) {
    return des === "" || !Alert.shouldTodayAlert(questionKey(keySuffix));
  }

  buyTip(cost: CostInfo, onYes: () => void, keySuffix: string | number, check = true) {
    // The first of two quick taps may have used the last tickets.
    if (cost.des !== "" && currentTap()?.isSecond) return;
    if (cost.des !== "")
      return Alert.confirmUnlessMuted(questionKey(keySuffix), { text: cost.des, check }, onYes);
    onYes();
  }

  // Free summons, for a video

  /**
   * `draws` and `next`: summons for the next video and for the one after it. `left`: videos left today. `secondsLeft`:
   * until the next one.
   */
  videoOf(type: SummonType) {
    const { adTimes, adSec, adNum } = this.getSummonData(type);
    const { adSummon, godEquipAdSummon, adSummonCd, original, max, godEquipNum } = constants();
    const isMagic = type === SummonType.GodEquip;
    const [perDay, maxDraws] = isMagic ? [godEquipAdSummon, godEquipNum] : [adSummon, max];
    const draws = isMagic ? godEquipNum : Math.min(original + adNum, maxDraws);
    const secondsLeft = Math.max(0, adSec + adSummonCd - serverTime());
    return {
      draws,
      next: Math.min(draws + 1, maxDraws),
      max: maxDraws,
      perDay,
      left: Math.max(0, perDay - adTimes),
      secondsLeft,
    };
  }

  redCheck() {
    RedUpdateManager.regCheck(this.checkRed, this);
  }

  private checkRed() {
    for (const type of SUMMON_KINDS) {
      const video = ModuleUtil.isOpen(MODULES[type]) && this.videoOf(type);
      RedManager.updateValue(videoKey(type), video && video.left > 0 && video.secondsLeft === 0);
    }
  }
}
