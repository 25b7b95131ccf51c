import { BaseModel, Dispatcher, type ScheduleHandle, Scheduler, StringUtil } from "#core";
import { runOutsideTap } from "#engine";
import {
  ActivityType,
  Alert,
  AttrbuteConfiger,
  ColorUtil,
  DynamicConfigData,
  earnByVideo,
  type GameResType,
  MathUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  PrivilegeAddType,
  RedManager,
  RedUpdateManager,
  type ResEntry,
  ResearchEffectType,
  RollTips,
  serverTime,
  startGuideOnce,
  VideoPurpose,
  watchVideo,
} from "#game";
import { type ReplyBody, RPCReq } from "#net";

declare global {
  interface EventNames {
    research_change: [isReload?: boolean];
  }
  interface Models {
    ResearchModel: ResearchModel;
  }
  interface RedDots {
    V_researching: true;
    [node: `V_Research_Upgrade_${number}`]: true;
  }
}

type NodeRecord = Records["ResearchNodeRecord"];
type Price = { type: number; code: number; amount: number };

enum SpeedUpMethod {
  Video = 1,
  Payment = 2,
}

export enum ResearAutoType {
  k_Normal = 0,
  /** Uses speed-up items, but no diamonds. */
  k_down = 1,
  /** Also uses diamonds, after a confirmation. */
  k_downReward = 2,
}

/** Seconds between two requests for the result: by the server's clock, the research may still be running. */
const PAUSE = 1;

/** Starts when the player has more crystals than `crystals`, while the first node (`id`) is below `level`. */
const GUIDE = { id: 101, level: 2, crystals: 200 };

export const nodeKey = (id: number) => `V_Research_Upgrade_${id}` as const;

/** When the running research's time is over, the client asks the server for the result. */
export class ResearchModel extends BaseModel {
  serverData: Record<number, NodeRecord> = {};
  adTimes = 0;
  nowData: NodeRecord | false = false;
  autoType = ResearAutoType.k_Normal;
  /** From finished research, by attribute. */
  researchAttrMap: Record<number, number> = {};
  /** By `ResearchEffectType`. Kept apart from the attributes, because some effects have the same numbers. */
  private effectMap: Record<number, number> = {};
  private floors?: number[][];
  private completion?: ScheduleHandle;
  private recheck?: ScheduleHandle;
  private pause?: ScheduleHandle;
  private isWantedAfterPause = false;
  private followUps: (() => void)[] = [];

  // Events and requests

  loginPlayerDataShare({ research }: Records["PlayerBaseData"]) {
    this.setLoginData(research);
  }

  Research_Refresh(_event: string, { research }: Pushes["Research_Refresh"]) {
    this.setLoginData(research);
  }

  /** Guild members have shortened the running research. */
  Research_Hastened(_event: string, { data }: Pushes["Research_Hastened"]) {
    this.takeCurrent(data);
  }

  Research_RefreshAdTimes(_event: string, { adTimes = 0 }: Pushes["Research_RefreshAdTimes"]) {
    this.adTimes = adTimes;
    this.redCheck();
    Dispatcher.dispatchEvent("research_videoTimeChange");
  }

  pack_item_change() {
    const crystals = Number(ModelManager.PlayerModel.getMoneyByType(MoneyType.Crystal));
    if (this.getLevelById(GUIDE.id) < GUIDE.level && crystals > GUIDE.crystals)
      startGuideOnce("researchLock");
  }

  money_change(_event: string, changed: Record<number, boolean> = {}) {
    if (changed[MoneyType.Crystal]) this.redCheck();
  }

  /** A privilege card can add to the effects of research. */
  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) Dispatcher.dispatchEvent("research_attrChange");
  }

  setLoginData(block?: Records["ResearchRecord"]) {
    if (!block) return;
    this.serverData = block.data ?? {};
    this.adTimes = block.adTimes ?? 0;
    this.setNowData(block.nowData ?? false);
    this.sumEffects();
    this.redCheck();
    Dispatcher.dispatchEvent("research_change", true);
  }

  updateTalent(id: number, record: NodeRecord) {
    this.serverData[id] = record;
    this.sumEffects();
    this.redCheck();
    Dispatcher.dispatchEvent("research_change");
  }

  setNowData(record: NodeRecord | false) {
    this.nowData = record;
    if (!record) return;
    const left = this.getTimeLeft();
    Scheduler.unschedule(this.completion);
    if (left > 0) this.completion = Scheduler.scheduleByDate(left + 1, () => this.getLastResearch());
    else this.getLastResearch();
  }

  /** The running research, or one that has just ended. */
  takeCurrent(record: NodeRecord) {
    const { nowData: former } = this;
    // Only one research runs at a time, so the former one has ended.
    if (former && former.id !== record.id) this.serverData[former.id] = { ...former, sec: undefined };
    this.updateTalent(record.id, record);
    this.setNowData(record);
  }

  reqResearch(id: number, onBegun: () => void) {
    RPCReq.send("Research_Research", { id }, ({ data }) => {
      this.takeCurrent(data);
      onBegun();
    });
  }

  /** With items or diamonds. */
  reqReduceTime(payment: { type: GameResType; amount: number }, then: () => void) {
    RPCReq.sendOrder("Research_ReduceTime", { ...payment, opType: SpeedUpMethod.Payment }, ({ data }) => {
      this.takeCurrent(data);
      then();
    });
  }

  /** The research may end during the video. */
  reduceTimeByVideo(then: () => void) {
    earnByVideo(
      (onWatched) => watchVideo(VideoPurpose.Research, () => this.getTimeLeft() > 0 && onWatched()),
      "Research_ReduceTime",
      { opType: SpeedUpMethod.Video },
      ({ data }) => {
        this.adTimes++;
        this.takeCurrent(data);
        then();
      },
    );
  }

  reqBuySpeedUps(amount: number, onBought: () => void) {
    RPCReq.purchase("Research_QuickBuy", { type: 1, amount }, () => {
      onBought();
      RollTips.show(DynamicConfigData.Desc.research_buySuccess);
    });
  }

  reqAuto(opType: ResearAutoType, then: (spent: readonly ResEntry[]) => void) {
    RPCReq.send("Research_ResearchAuto", { opType, show: false }, ({ consume = [] }) => then(consume));
  }

  reqAutoPrice(opType: ResearAutoType, then: (price: readonly ResEntry[]) => void) {
    RPCReq.send("Research_ResearchAuto", { opType, show: true }, ({ consume = [] }) => then(consume));
  }

  /** `then` isn't called if no research is running or has just ended. */
  getLastResearch(then?: () => void) {
    if (then) this.followUps.push(then);
    if (this.pause) this.isWantedAfterPause = true;
    if (this.pause || RPCReq.isPending("Research_GetLastResearch")) return;
    const onReply = ({ last }: ReplyBody<"Research_GetLastResearch">) => {
      const followUps = this.followUps.splice(0);
      if (!last) return;
      this.pause = Scheduler.scheduleOnce(PAUSE, () => this.endPause());
      this.takeCurrent(last);
      for (const followUp of new Set(followUps)) followUp();
    };
    // The window also asks when a tap opens it. That mustn't delay the player's next tap, which may start research.
    runOutsideTap(() => RPCReq.send("Research_GetLastResearch", {}, onReply));
  }

  private endPause() {
    this.pause = undefined;
    if (!this.isWantedAfterPause) return;
    this.isWantedAfterPause = false;
    this.getLastResearch();
  }

  private sumEffects() {
    this.researchAttrMap = {};
    this.effectMap = {};
    for (const { id, timeSec } of Object.values(this.serverData)) {
      const row = this.getAttrConfigById(id, this.getLevelById(id));
      if (!row || (timeSec && timeSec >= serverTime())) continue;
      const isAttribute = row.type === ResearchEffectType.Attr;
      const [key, value] = isAttribute ? row.para : [row.type, row.para[0]];
      const totals = isAttribute ? this.researchAttrMap : this.effectMap;
      totals[key] = (totals[key] ?? 0) + value;
    }
    Dispatcher.dispatchEvent("research_attrChange");
  }

  // Reading

  getConfigById(id: number) {
    return DynamicConfigData.t_Research[id];
  }

  getAttrConfigById(id: number, level: number): Tables["t_ResearchData"][number] | undefined {
    return DynamicConfigData.t_ResearchData[id]?.[level];
  }

  /** Finished levels only. */
  getLevelById(id: number) {
    const level = this.serverData[id]?.level ?? 0;
    return level > 0 && this.getSecById(id) ? level - 1 : level;
  }

  getSecById(id: number) {
    return this.serverData[id]?.sec ?? 0;
  }

  getMaxLevelById(id: number) {
    return Object.keys(DynamicConfigData.t_ResearchData[id] ?? {}).length;
  }

  getIsFullById(id: number) {
    const maxLevel = this.getMaxLevelById(id);
    if (maxLevel === 0) console.log("config not found", id);
    return maxLevel > 0 && this.getLevelById(id) >= maxLevel;
  }

  getIsUnlockedById(id: number) {
    return this.missingFor(id).length === 0;
  }

  getUnlockDes(id: number) {
    const { research_tip1, research_tip2 } = DynamicConfigData.Desc;
    const requirements = this.missingFor(id).map(
      ({ id, level }) =>
        this.getConfigById(id).name +
        StringUtil.format(research_tip1, ColorUtil.formatColorString(String(level), "#FF0000")),
    );
    return requirements.length > 0 ? requirements.join(",") + research_tip2 : "";
  }

  private missingFor(node: number) {
    return this.getConfigById(node).lock.filter(({ id, level }) => this.getLevelById(id) < level);
  }

  /** When the running research ends, in seconds; 0 once its result has arrived. */
  private get end() {
    return this.nowData ? (this.nowData.sec ?? 0) : 0;
  }

  getTimeLeft() {
    return Math.max(0, this.end - serverTime());
  }

  /** Identifies the running research in a request for the guild's help. */
  getLevelId() {
    return this.nowData ? 1000 * this.nowData.id + this.getLevelById(this.nowData.id) : 0;
  }

  /** `type`: a `ResearchEffectType` or, if no effect has this number, an attribute. */
  getAttrByType(type: number) {
    const isAxes = type === ResearchEffectType.IronAxeLimit;
    const byCards = isAxes ? ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.MineItemAdd) : 0;
    const totals = type in ResearchEffectType ? this.effectMap : this.researchAttrMap;
    return (totals[type] ?? 0) + byCards;
  }

  getAttrShowStr(type: number, p0: number, p1?: number) {
    if (p1) return AttrbuteConfiger.getAttrShowStr(p0, p1);
    if (type === 0) return MathUtil.toShortBigStr(p0);
    const isShare = type in ResearchEffectType && type !== ResearchEffectType.IronAxeLimit;
    return isShare ? `${Math.round(p0 / 100)}%` : String(p0);
  }

  describe(id: number, level: number) {
    const row = this.getAttrConfigById(id, level);
    return row ? StringUtil.format(row.text, this.getAttrShowStr(row.type, row.para[0], row.para[1])) : "";
  }

  /** By floor number. Floors begin at 1, so element 0 is missing. */
  getFloorData() {
    if (!this.floors) {
      this.floors = [];
      for (const { id, floor } of Object.values(DynamicConfigData.t_Research))
        (this.floors[floor] ??= []).push(id);
    }
    return this.floors;
  }

  /**
   * Diamonds pay for missing items, after a question that the player can mute if `canSilence`. If there are too few
   * diamonds, calls `onShortage` or, without it, offers to buy more. Returns the alert, if any.
   */
  checkNeed(
    code: number,
    count: number,
    price: Price,
    confirm: () => void,
    alertKey: string,
    canSilence: boolean,
    question: string,
    showsTips: boolean,
    onShortage?: () => void,
  ) {
    const { SummonModel, PlayerModel } = ModelManager;
    const cost = SummonModel.getCostInfo(code, count, price, question);
    if (PlayerModel.isCostEnough(cost.costList, showsTips))
      return SummonModel.buyTip(cost, confirm, alertKey, canSilence);
    if (onShortage) return void onShortage();
    const offerMore = () => {
      PlayerModel.tipItem(price, true);
      ModuleUtil.openModule(ModuleId.Recharge);
    };
    return Alert.show({ text: cost.des, type: "yes_no", onYes: offerMore });
  }

  // Red dots

  redCheck() {
    RedUpdateManager.regCheck(this._redCheck, this);
  }

  private _redCheck() {
    const left = this.getTimeLeft();
    Scheduler.unschedule(this.recheck);
    RedManager.updateValue("V_researching", left > 0);
    if (left > 0) this.recheck = Scheduler.scheduleByDate(left + 1, () => this.redCheck());
    else if (this.end) return RedManager.updateValue("V_Research_Upgrade", true);
    const nodes = this.getFloorData().flat();
    const lit = left > 0 ? [] : nodes.filter((id) => this.canResearch(id));
    for (const id of nodes) RedManager.updateValue(nodeKey(id), lit.includes(id));
    RedManager.updateValue("V_Research_Upgrade", lit.length > 0);
  }

  private canResearch(id: number) {
    const next = this.getAttrConfigById(id, this.getLevelById(id) + 1);
    return !!next && this.getIsUnlockedById(id) && ModelManager.PlayerModel.canPay(next.cost);
  }
}
