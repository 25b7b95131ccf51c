import { BaseModel, Dispatcher, LayerDepth, Scheduler, StringUtil, ViewManager } from "#core";
import {
  ActivityType,
  Alert,
  CopyType,
  DynamicConfigData,
  MINUTE,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeAddType,
  RedManager,
  RollTips,
  serverTime,
} from "#game";
import { storage } from "#host";
import { RPCReq } from "#net";
import { bossName, bossRow } from "./bossDisplay";
import { SceneBossBattleModel } from "./SceneBossBattleModel";
import { SceneBossSceneModel } from "./SceneBossSceneModel";
import { FIRST_KILLS } from "./sharedWithServer";

declare global {
  interface Models {
    SceneBossMainModel: SceneBossMainModel;
  }
  interface EventNames {
    refreshRebornTimes: [];
    /** The auto-fight leads the player to a valley boss, so an open map or entrance screen of the valleys closes. */
    SceneBossAutoFightMode: [];
  }
}

/** Boss valleys of the player's own server (none exist yet), and those shared by several servers. */
export enum SceneType {
  Own = 1,
  Cross = 3,
}

export interface BossStatus {
  bossId: number;
  /** Seconds until the boss wakes; 0 while it is awake. */
  resurrectionTime: number;
  /** The player follows the boss, to be notified a minute before it wakes. */
  concern: boolean;
  reborn?: number;
}

/** In `followInfos`, if the boss is awake. Not 0, which would count as not followed. */
const ALIVE = 1;
const FOLLOW_MAX = 5;
const RED_DOT_TIERS = [1, 2];

const isChatting = () => ViewManager.isShow("ChatView");

/**
 * The day's rewarded kills, when the bosses wake, which ones the player follows, and the auto-fight, which takes the
 * player to those.
 */
export class SceneBossMainModel extends BaseModel {
  readonly sceneModel = new SceneBossSceneModel();
  readonly battleModel = new SceneBossBattleModel();
  sceneinfos: NonNullable<Records["SceneBossSummary"]["sceneInfos"]> = {};
  followNum = 0;
  /** Followed bosses by valley: the time at which each wakes, or `ALIVE`. */
  followInfos = new Map<number, Map<number, number>>();
  rebornTime = new Map<number, Map<number, number>>();
  selectAutoFight = false;
  /** The auto-fight is leading the player to a boss, is about to, or has led to the present fight. */
  autoFighting = false;
  mainView?: unknown;
  private isLoginPopupRegistered = false;
  /** A followed boss has woken while the player was in the chat. */
  private isBossWaiting = false;

  override initListeners() {
    super.initListeners();
    this.sceneModel.initListeners();
    this.battleModel.initListeners();
  }

  override clear() {
    this.sceneModel.clear();
    this.battleModel.clear();
  }

  private get autoKey() {
    return `${ModelManager.PlayerModel.userid}-SceneBossAutoFight`;
  }

  loginPlayerDataShare({ sceneBoss }: Records["PlayerBaseData"]) {
    if (sceneBoss) this.take(sceneBoss);
  }

  loginPlayerDataFinish() {
    this.selectAutoFight = storage.getItem(this.autoKey) === "true";
    if (!this.isLoginPopupRegistered) ModelManager.GiftModel.loginPopupSources.push(() => this.loginPopups());
    this.isLoginPopupRegistered = true;
    this.redCheck();
  }

  module_open() {
    this.redCheck();
  }

  /** One of the privilege cards allows more rewarded kills. */
  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) this.redCheck();
  }

  SceneBoss_SyncOdmData(_event: string, { sceneBoss }: Pushes["SceneBoss_SyncOdmData"]) {
    this.take(sceneBoss);
    this.redCheck();
  }

  private take({ sceneInfos = {}, followNum = 0, followInfos }: Records["SceneBossSummary"]) {
    this.sceneinfos = sceneInfos;
    this.followNum = followNum;
    this.cacheFollowInfos(followInfos);
  }

  private cacheFollowInfos(follows: Records["SceneBossSummary"]["followInfos"] = []) {
    const now = serverTime();
    const timeOf = (time: number) => (time > now ? time : ALIVE);
    this.followInfos = new Map(
      follows.map(({ sceneType: sceneId, followInfo = [] }) => [
        sceneId,
        new Map(followInfo.map(({ key, value }) => [key, timeOf(value)])),
      ]),
    );
  }

  private redCheck() {
    RedManager.updateValue(`M_COPY_${CopyType.SceneBossCopy}`, this.hasRed());
  }

  // Reading

  getServerState(type: SceneType) {
    return { lock: type === SceneType.Own };
  }

  getSceneLevelCfgs(type: SceneType) {
    return Object.values(DynamicConfigData.t_SceneBossConfig).filter(({ sceneType }) => sceneType === type);
  }

  getBossStatus(sceneId: number, bossId: number): BossStatus {
    const reborn = this.rebornTime.get(sceneId)?.get(bossId);
    // `serverTime` rounds up: with it, the boss would wake here before it can be challenged.
    const now = ModelManager.ServerTimeModel.getServerTimeMS() / 1000;
    return {
      bossId,
      reborn,
      concern: !!this.followInfos.get(sceneId)?.get(bossId),
      resurrectionTime: reborn ? Math.max(0, Math.ceil(reborn - now)) : 0,
    };
  }

  getConcernedCount(sceneId: number) {
    return [...(this.followInfos.get(sceneId)?.values() ?? [])].filter(Boolean).length;
  }

  /** The reward for the player's first kill of this boss. */
  isFirstKillPaid(bossIndex: number) {
    return !!this.sceneinfos[FIRST_KILLS]?.timesInfos?.[bossIndex];
  }

  get hasCard() {
    return ModelManager.PrivilegeModel.hadPrivilege(PrivilegeAddType.SceneBossDrop);
  }

  /** The reward tier for the next defeated boss, and for how many more bosses it is valid. */
  getCurRewardRaiseInfo(type: SceneType) {
    const { hasCard } = this;
    for (const [tier, row] of Object.entries(DynamicConfigData.SceneBossTimes[type] ?? {})) {
      const used = this.sceneinfos[type]?.timesInfos?.[Number(tier)]?.times ?? 0;
      const total = row.times + (hasCard ? row.vipAddTimes : 0);
      if (used < total) return { id: row.level, total, leaving: total - used, title: row.name };
    }
    return { id: 0, total: -1, leaving: -1, title: DynamicConfigData.Desc.SceneBoss_Desc25 };
  }

  rewardText(type: SceneType) {
    const { title, leaving, total } = this.getCurRewardRaiseInfo(type);
    return total === -1 ? title : `${title}：${leaving}/${total}`;
  }

  hasRewardsLeft(type: SceneType) {
    const { id, leaving } = this.getCurRewardRaiseInfo(type);
    return RED_DOT_TIERS.includes(id) && leaving > 0 && !this.getServerState(type).lock;
  }

  hasRed() {
    if (!ModuleUtil.isOpen(ModuleId.SceneBoss.id)) return false;
    return [SceneType.Own, SceneType.Cross].some((type) => this.hasRewardsLeft(type));
  }

  autoFightable() {
    return this.selectAutoFight && this.hasCard;
  }

  chooseAutoFight(isChosen: boolean) {
    this.selectAutoFight = isChosen;
    storage.setItem(this.autoKey, `${isChosen}`);
  }

  // Requests

  concernBoss(sceneId: number, bossIndex: number, onDone?: () => void) {
    const followMax = DynamicConfigData.SceneBossConstConfig[0]?.followMax || FOLLOW_MAX;
    if (this.getConcernedCount(sceneId) >= followMax) {
      RollTips.show(StringUtil.format(DynamicConfigData.Desc.SceneBoss_Desc8, followMax));
      return onDone?.();
    }
    const onFollowed = () => {
      if (Alert.shouldTodayAlert("SceneBossConcern")) ViewManager.open("ConcertAlertView");
      this.reqGetRebornTimes(sceneId, onDone);
      this.triggerAutoFight(0.3);
    };
    RPCReq.sendConcurrently("SceneBoss_Follow", { sceneId, bossIndex }, onFollowed, () => onDone?.());
  }

  unConcernBoss(sceneId: number, bossIndex: number, onDone?: () => void) {
    const onUnfollowed = () => this.reqGetRebornTimes(sceneId, onDone);
    RPCReq.sendConcurrently("SceneBoss_Unfollow", { sceneId, bossIndex }, onUnfollowed, () => onDone?.());
  }

  reqGetRebornTimes(sceneId: number, onDone?: () => void) {
    const onReply = ({ rebornTimes = [], followInfos }: Requests["SceneBoss_GetRebornTimes"]["reply"]) => {
      this.cacheFollowInfos(followInfos);
      this.rebornTime.set(sceneId, new Map(rebornTimes.map(({ key, value }) => [key, value])));
      onDone?.();
      Dispatcher.dispatchEvent("refreshRebornTimes");
    };
    const endAutoFight = () => {
      this.autoFighting = false;
    };
    // Requests without `onDone` come from screens that need the data, so they are repeated if lost. Those with
    // `onDone`, such as the auto-fight's, aren't: the auto-fight ends instead.
    if (onDone) RPCReq.sendOrUndo("SceneBoss_GetRebornTimes", { sceneId }, onReply, endAutoFight);
    else RPCReq.sendQuery("SceneBoss_GetRebornTimes", { sceneId }, onReply, endAutoFight);
  }

  reqDropRecord(sceneId: number, onReply: (reply: Requests["SceneBoss_GetDropRecord"]["reply"]) => void) {
    RPCReq.sendQuery("SceneBoss_GetDropRecord", { sceneId }, onReply);
  }

  // Auto-fight

  triggerAutoFight(delay = 0) {
    if (!this.autoFightable() || this.autoFighting) return;
    this.autoFighting = true;
    // If the player touches the map during the delay, the auto-fight ends.
    if (delay) Scheduler.scheduleOnce(delay, () => this.autoFighting && this.directToFight());
    else this.directToFight();
  }

  directToFight() {
    this.reqGetRebornTimes(this.firstScene, () => {
      const [next] = this.followedAlive().sort((a, b) => b.bossIndex - a.bossIndex);
      if (!next) {
        this.autoFighting = false;
        return;
      }
      RollTips.show(DynamicConfigData.Desc.SceneBoss_Desc27);
      Dispatcher.dispatchEvent("SceneBossAutoFightMode");
      this.goTo(next.sceneId, next.bossIndex);
    });
  }

  /** Called after the boss's defeat, even if the player came without the auto-fight. */
  continueAutoFight() {
    this.autoFighting = false;
    this.triggerAutoFight(0.5);
  }

  /** Opens the valley's map, on which the player walks to the boss. */
  goTo(sceneId: number, bossIndex: number) {
    this.reqGetRebornTimes(sceneId, () => {
      const { sceneType } = DynamicConfigData.t_SceneBossConfig[sceneId];
      ViewManager.open("SceneBossPlayerView", [sceneType, sceneId, bossIndex]);
    });
  }

  private get firstScene() {
    return Math.min(...Object.keys(DynamicConfigData.t_SceneBossConfig).map(Number));
  }

  private followedAlive() {
    return [...this.followInfos]
      .flatMap(([sceneId, bosses]) =>
        [...bosses].flatMap(([bossIndex, time]) => (time <= ALIVE ? { sceneId, bossIndex } : [])),
      )
      .sort((a, b) => a.sceneId - b.sceneId || a.bossIndex - b.bossIndex);
  }

  private loginPopups() {
    const [first] = this.followedAlive();
    if (!first) return [];
    return [{ view: "SceneBossFuncView" as const, args: first, actKey: "" }];
  }

  /** @published */
  triggerConcernTip(force = false) {
    if (!force && this.autoFightable()) return;
    this.reqGetRebornTimes(this.firstScene, () => {
      const [first] = this.followedAlive();
      if (first) ViewManager.open("SceneBossFuncView", first);
    });
  }

  SceneBoss_RebornFollow(_event: string, notice: Pushes["SceneBoss_RebornFollow"]) {
    if (notice.rebornNow) return this.tryAutoFight();
    const { battleView, arenaView } = this.battleModel;
    if (ViewManager.isInBattleView() || this.sceneModel.playerView || battleView || arenaView) return;
    const { sceneId, bossIndex } = notice;
    // A window would usually wait unseen behind the chat.
    if (isChatting()) RollTips.show(bossName(bossRow(bossIndex)) + DynamicConfigData.Desc.SceneBoss_soon);
    else ViewManager.open("SceneBossFuncView", { sceneId, bossIndex, wakes: serverTime() + MINUTE });
  }

  /** Also while the power-saving screen is in front, or the notice that the boss wakes soon. */
  private tryAutoFight() {
    const inFront = ViewManager.getAllLayerTopWindow(["PowerSavingView", "SceneBossFuncView"]);
    const front = inFront.get(LayerDepth.Window)?.window;
    const isHome = !front && !inFront.get(LayerDepth.PopMainUI);
    const isNear = ["SceneBossMainView", "SceneBossPlayerView"].includes(front?._viewName ?? "");
    this.isBossWaiting = isChatting();
    if ((isHome || isNear) && !this.isBossWaiting) this.triggerAutoFight(1);
  }

  view_close() {
    if (this.isBossWaiting && !isChatting()) this.tryAutoFight();
  }
}
