import { BaseModel, Dispatcher, ViewManager } from "#core";
import {
  ArenaStatus,
  type BagChangeRecord,
  DynamicConfigData,
  GamePlayType,
  ModelManager,
  PrivilegeAddType,
  RedManager,
  RollTips,
  refreshHomeDots,
  serverTime,
} from "#game";
import { RPCReq } from "#net";
import type { DuelOutcome } from "../Battle/Duel/BattleDuel";
import { showDuel } from "../Battle/Duel/DuelWindow";

declare global {
  interface Models {
    ArenaModel: ArenaModel;
  }

  interface EventNames {
    /** The player's arena data or the season's phase has changed. */
    ArenaView_update: [];
    /** An arena's ranking may have changed through a fight, a new day or a new season. */
    arena_updateRank: [];
    /** The player has bought a ticket for the ladder. */
    arena_buyTimesChanged: [];
  }
}

/** For the ladder, by slot: the hero in slot 1 fights, the others help. */
export type ArenaLineup = Record<number, { pos: number; id: number } | undefined>;
export const LINEUP_SLOTS = [1, 2, 3, 4, 5, 6] as const;

/** For the place at the end of a day, and for the rank tier (dan) in a season. */
export enum LadderClaim {
  Day = 1,
  Season = 2,
}

export type DuelHistory = { records?: readonly Records["DuelRecord"][] };
export type DuelParties = Requests["SingleArena_EndChallenge"]["reply"]["players"];
type Rewards = Requests["SingleArena_EndChallenge"]["reply"]["rewards"];
export type OnPaid = (players: DuelParties, rewards: Rewards) => void;

const ARENA_VIEWS = ["ArenaMainView", "ArenaView", "ArenaResultView"] as const;

/** In "SingleArena", fights end this long before the season does. */
export const CLOSED_BEFORE_SETTLING_SECONDS = 1800;

/** Two arenas: the cross-server ladder ("Arena") and that of the player's own server ("SingleArena"). */
export class ArenaModel extends BaseModel {
  /** On the ladder; missing until the server has sent it. */
  playerInfo?: Records["ArenaPlayerRecord"];
  /** The player hasn't seen their current rank tier (dan) on the ladder yet. */
  isNew = false;
  status = ArenaStatus.Reward;
  /** When the ladder's phase ends, in seconds of the server's time. */
  nextTime = 0;
  /** Offered again when the player next opens an arena. */
  private refused = new Set<LadderClaim>();

  singleStatus = ArenaStatus.Reward;
  /** When the season ends, in seconds of the server's time. */
  singleNextTime = 0;
  /** Left today. `singleBuyTimes`: tickets already bought today. */
  singleFreeTimes = 0;
  singleBuyTimes = 0;
  /** 0 without a place. `myRank` is for the ranking that was loaded last, of either arena. */
  mySingleRank = 0;
  myRank = 0;
  /** For developers: lets players leave every duel at any time. */
  isArenaTest = false;

  Arena_SyncPlayerInfo(_event: string, { playerInfo, isNew = false }: Pushes["Arena_SyncPlayerInfo"]) {
    this.playerInfo = playerInfo;
    this.isNew = isNew;
    this.updateLadder();
  }

  Arena_SyncActInfo(_event: string, { status, nextTime }: Pushes["Arena_SyncActInfo"]) {
    this.status = status;
    this.nextTime = nextTime;
    // While rewards are being calculated, the ladder is closed, so the player couldn't clear the red dot.
    if (status === ArenaStatus.Reward) RedManager.updateValue("V_ACTIVITY_25_DAY", false);
    else RedManager.checkDayRed("V_ACTIVITY_25_DAY");
    this.updateLadder();
  }

  Arena_RefreshTimes(_event: string, { buyTimes = 0 }: Pushes["Arena_RefreshTimes"]) {
    if (!this.playerInfo) return;
    this.playerInfo.buyTimes = buyTimes;
    Dispatcher.dispatchEvent("arena_buyTimesChanged");
  }

  SingleArena_SyncActInfo(_event: string, { status, nextTime }: Pushes["SingleArena_SyncActInfo"]) {
    this.singleStatus = status;
    this.singleNextTime = nextTime;
    this.update();
    // Also sent each day, when the bots' scores change.
    Dispatcher.dispatchEvent("arena_updateRank");
  }

  SingleArena_SyncPlayerInfo(_event: string, push: Pushes["SingleArena_SyncPlayerInfo"]) {
    const { freeTimes = 0, useFreeTimes = 0, buyTimes = 0 } = push;
    // After a privilege card has expired, more may have been used than are free now.
    this.singleFreeTimes = Math.max(0, freeTimes - useFreeTimes);
    this.singleBuyTimes = buyTimes;
    this.update();
  }

  pack_item_change(_event: string, changes: readonly BagChangeRecord[]) {
    const hasChanged = (ticket: number) => changes.some(({ itemCode }) => itemCode === ticket);
    if (hasChanged(this.singleTicket)) this.updateSingleRed();
    if (hasChanged(this.ticket)) this.updateTicketRed();
  }

  Battle_BattleRecordData(_event: string, { battleInfo }: Pushes["Battle_BattleRecordData"]) {
    if (battleInfo.gamePlayType === GamePlayType.SingleArena) showDuel("SingleArenaFightView", battleInfo);
  }

  // "SingleArena"

  get singleTicket() {
    return DynamicConfigData.SingleArenaConst[0].itemId;
  }

  getSingleArenaTimes() {
    const tickets = ModelManager.PackModel.getItemsFromAllPackByCode(this.singleTicket);
    return Number(tickets) + this.singleFreeTimes;
  }

  /** Per day. */
  get singleTries() {
    const bonusTries = ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.ChallengeTicket, false);
    return DynamicConfigData.SingleArenaConst[0].freeTimes + bonusTries;
  }

  /** Seconds in which fights are still allowed this season. */
  get singleTimeLeft() {
    return Math.max(0, this.singleNextTime - CLOSED_BEFORE_SETTLING_SECONDS - serverTime());
  }

  reqSingleOpponents(then: (reply: Requests["SingleArena_GetChallengeList"]["reply"]) => void) {
    RPCReq.sendQuery("SingleArena_GetChallengeList", {}, then);
  }

  reqSingleChallenge(playerId: number) {
    RPCReq.beginFight(
      "SingleArena_EndChallenge",
      "SingleArena_StartChallenge",
      { playerId },
      ({ battleInfo }) => showDuel("SingleArenaFightView", battleInfo),
    );
  }

  reqBuySingleTimes(num: number, onBought: () => void) {
    const purchase = { curTimes: this.singleBuyTimes + 1, num };
    RPCReq.purchase("SingleArena_BuyTimes", purchase, ({ buyTimes }) => {
      this.singleBuyTimes = buyTimes;
      onBought();
    });
  }

  reqSingleRecords(then: (reply: DuelHistory) => void) {
    RPCReq.sendQuery("SingleArena_QueryBattleRecord", {}, then);
  }

  /** The push `Battle_BattleRecordData` brings the fight. */
  reqReplay(recordId: string) {
    RPCReq.send("Battle_GetBattleRecord", { recordId });
  }

  reqEndSingleChallenge({ win, rand }: DuelOutcome, callback: OnPaid) {
    this.pauseBoxOpening();
    const report = { result: win, battleRand: rand };
    RPCReq.sendReliably(
      "SingleArena_EndChallenge",
      report,
      ({ players, rewards }) => callback(players, rewards),
      this.onReportFailed,
    );
  }

  // Reward boxes

  private pauseBoxOpening() {
    ModelManager.PackModel.setPauseOpenBox(true, "ArenaModel");
  }

  openBoxes() {
    if (ARENA_VIEWS.every((name) => !ViewManager.getView(name)))
      ModelManager.PackModel.setPauseOpenBox(false, "ArenaModel");
  }

  /** No result window follows that would open them. */
  private readonly onReportFailed = () => this.openBoxes();

  // Cross-server ladder, and the red dots of both arenas

  get ticket() {
    return DynamicConfigData.t_ArenaConst[0].itemId;
  }

  get tickets() {
    return Number(ModelManager.PackModel.getItemsFromAllPackByCode(this.ticket));
  }

  /** Seconds. */
  get timeLeft() {
    return Math.max(0, this.nextTime - serverTime());
  }

  getCurBan() {
    return this.playerInfo?.dan ?? 1;
  }

  getBuyTimes() {
    return this.playerInfo?.buyTimes ?? 0;
  }

  danOfSlot(slot: number) {
    return slot === 1 ? 1 : DynamicConfigData.t_ArenaAssist[slot - 1].rank;
  }

  isSlotOpen(slot: number) {
    return this.getCurBan() >= this.danOfSlot(slot);
  }

  getTeamData() {
    const { roleId, assist = {} } = this.playerInfo ?? {};
    const helpers = Object.values(assist).filter((one) => one !== undefined);
    return [
      ...(roleId ? [{ pos: 1, roleId }] : []),
      ...helpers.map(({ pos, roleId: id }) => ({ pos: pos + 1, roleId: id })),
    ];
  }

  get heroes() {
    const { t_Hero } = DynamicConfigData;
    const roles = Object.values(ModelManager.PlayerRoleModel.roleInfo.roleData);
    return roles.sort((a, b) => b.level - a.level || t_Hero[b.id].quality - t_Hero[a.id].quality);
  }

  oneKeyEquipTeam(): ArenaLineup {
    const open = LINEUP_SLOTS.filter((slot) => this.isSlotOpen(slot));
    return Object.fromEntries(
      this.heroes.slice(0, open.length).map(({ id }, i) => [open[i], { pos: open[i], id }]),
    );
  }

  getRankReward(place: number) {
    const { lastDan, dan = 1 } = this.playerInfo ?? {};
    const bands = Object.values(DynamicConfigData.t_ArenaDailyReward[lastDan ?? dan]);
    return bands.find(({ min, max }) => min <= place && place <= max);
  }

  getSeasonReward() {
    return DynamicConfigData.t_ArenaReward[this.playerInfo?.lastDan ?? 1].stagereward;
  }

  /** Called when the player opens either arena. */
  visit() {
    this.refused.clear();
    this.checkOpenRewardView();
  }

  checkOpenRewardView() {
    const { rank, lastDan } = this.playerInfo ?? {};
    const { Day, Season } = LadderClaim;
    const isOffered = (type: LadderClaim) =>
      !this.refused.has(type) && !RPCReq.isPending("Arena_GetArenaReward", { type });
    if (rank && isOffered(Day)) ViewManager.open("ArenaDailyRewardView", { type: Day });
    else if (lastDan && isOffered(Season)) ViewManager.open("ArenaRewardView", { type: Season });
  }

  reqSetTeamData(lineup: ArenaLineup, callback?: () => void) {
    const roleId = lineup[1]?.id ?? 0;
    const helpers = LINEUP_SLOTS.slice(1).flatMap((slot) => {
      const id = lineup[slot]?.id;
      return id ? [[slot - 1, { pos: slot - 1, roleId: id }] as const] : [];
    });
    const assist = Object.fromEntries(helpers);
    RPCReq.sendQueued("Arena_SetRoleInfo", { roleId, assist }, () => {
      this.playerInfo = { ...this.playerInfo, roleId, assist };
      this.updateLadderRed();
      callback?.();
    });
  }

  /** Without `playerId` the server chooses the opponent. */
  reqStartChallenge(playerId?: number) {
    RPCReq.beginFight("Arena_EndChallenge", "Arena_StartChallenge", { playerId }, ({ battleInfo }) =>
      showDuel("ArenaFightView", battleInfo),
    );
  }

  reqBuyTimes() {
    RPCReq.purchase("Arena_BuyTimes", {}, () => RollTips.show(DynamicConfigData.Desc.arena_buySuccess));
  }

  reqRecords(then: (reply: DuelHistory) => void) {
    RPCReq.sendQuery("Arena_QueryBattleRecord", {}, then);
  }

  reqEndChallenge({ win }: DuelOutcome, callback: OnPaid) {
    this.pauseBoxOpening();
    RPCReq.sendReliably(
      "Arena_EndChallenge",
      { result: win },
      ({ players, rewards }) => callback(players, rewards),
      this.onReportFailed,
    );
  }

  /** `onEnd` is called even if the request fails. */
  reqGetReward(type: LadderClaim, onEnd: () => void) {
    const claimed = () => {
      this.playerInfo = { ...this.playerInfo, [type === LadderClaim.Day ? "rank" : "lastDan"]: undefined };
      this.updateLadderRed();
      onEnd();
    };
    const refused = () => {
      this.refused.add(type);
      onEnd();
    };
    RPCReq.sendOrUndo("Arena_GetArenaReward", { type }, claimed, refused);
  }

  private updateLadder() {
    this.updateLadderRed();
    Dispatcher.dispatchEvent("ArenaView_update");
  }

  private updateLadderRed() {
    const isOn = this.status !== ArenaStatus.Reward;
    const { rank, lastDan } = this.playerInfo ?? {};
    const open = LINEUP_SLOTS.filter((slot) => this.isSlotOpen(slot));
    const filled = this.getTeamData().filter(({ pos }) => this.isSlotOpen(pos));
    const hasRoom = filled.length < Math.min(this.heroes.length, open.length);
    RedManager.updateValue("V_ACTIVITY_25_RANKREWARD", isOn && !!(rank || lastDan));
    RedManager.updateValue("V_ACTIVITY_25_TEAM", isOn && !!this.playerInfo && hasRoom);
    this.updateTicketRed();
  }

  private updateTicketRed() {
    const isOn = this.status !== ArenaStatus.Reward;
    RedManager.updateValue("V_ACTIVITY_25_hasTimes", isOn && this.tickets > 0);
  }

  private update() {
    this.updateSingleRed();
    Dispatcher.dispatchEvent("ArenaView_update");
  }

  private updateSingleRed() {
    RedManager.updateValue("V_SingleArena", this.singleTimeLeft > 0 && this.getSingleArenaTimes() > 0);
    // The home button's dot shows the number of fights, which changes while the dot stays lit.
    refreshHomeDots();
  }
}
