import { BaseModel, Dispatcher, Scheduler, ViewManager } from "#core";
import {
  ArenaStatus,
  autoOpen,
  type BagChangeRecord,
  canAutoOpen,
  DynamicConfigData,
  GamePlayType,
  ModelManager,
  PrivilegeAddType,
  RedManager,
  RollTips,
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
    /** The server has told of the player, or of the season. */
    ArenaView_update: [];
    /** The scores have moved: a fight has done it, or a new day or season. */
    arena_updateRank: [];
    /** The player has bought a ticket of the ladder. */
    arena_buyTimesChanged: [];
  }
}

/** By slot: 1 is who fights, 2 to 6 are those who help. */
export type ArenaLineup = Record<number, { pos: number; id: number } | undefined>;
export const LINEUP_SLOTS = [1, 2, 3, 4, 5, 6] as const;

/** What waits to be claimed from the ladder. */
export enum LadderClaim {
  Day = 1,
  Season = 2,
}

/** A player's last duels. */
export type DuelHistory = { records?: readonly Records["DuelRecord"][] };
export type DuelParties = Requests["SingleArena_EndChallenge"]["reply"]["players"];
type Rewards = Requests["SingleArena_EndChallenge"]["reply"]["rewards"];
type OnPaid = (players: DuelParties, rewards: Rewards) => void;

const ARENA = ["ArenaMainView", "ArenaView", "ArenaResultView"] as const;

/** Seconds from a screen's closing until the player hears of an earlier duel; a reward that follows comes first. */
const PAUSE = 0.1;

/** Seconds before a settling from which nobody fights any more. */
export const CLOSED_BEFORE_SETTLING_SECONDS = 1800;

/** The player's season, tries and place in the arenas: the ladder between servers, and the server's own. */
export class ArenaModel extends BaseModel {
  /** The player on the ladder, once the server has told of them. */
  playerInfo?: Records["ArenaPlayerRecord"];
  /** The player hasn't seen their dan yet. */
  isNew = false;
  status = ArenaStatus.Reward;
  /** Server seconds at which the ladder's present phase ends. */
  nextTime = 0;
  /** What was refused isn't offered again before the next visit. */
  private refused = new Set<LadderClaim>();

  singleStatus = ArenaStatus.Reward;
  /** Server seconds at which the season ends. */
  singleNextTime = 0;
  /** What is left of the day's free tries. */
  singleFreeTimes = 0;
  singleBuyTimes = 0;
  /** 0 for a player who isn't on the board. */
  mySingleRank = 0;
  myRank = 0;
  /** For developers: every duel can be left. */
  isArenaTest = false;
  /** Duels from before the login, of whose end the player hasn't heard. */
  private unheard: Pushes["Battle_DuelEnded"][] = [];

  Arena_SyncPlayerInfo(_event: string, { playerInfo, isNew = false }: Pushes["Arena_SyncPlayerInfo"]) {
    this.playerInfo = playerInfo;
    this.isNew = isNew;
    this.updateLadder();
  }

  Arena_SyncActInfo(_event: string, { status, nextTime }: Pushes["Arena_SyncActInfo"]) {
    this.status = status;
    this.nextTime = nextTime;
    // Who is kept out while a season is settled couldn't put it out.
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
    // It comes with each new day, on which the others fare differently.
    Dispatcher.dispatchEvent("arena_updateRank");
  }

  SingleArena_SyncPlayerInfo(_event: string, push: Pushes["SingleArena_SyncPlayerInfo"]) {
    const { freeTimes = 0, useFreeTimes = 0, buyTimes = 0 } = push;
    // A card with more of them may have ended.
    this.singleFreeTimes = Math.max(0, freeTimes - useFreeTimes);
    this.singleBuyTimes = buyTimes;
    this.update();
  }

  pack_item_change(_event: string, changes: readonly BagChangeRecord[]) {
    const isTold = (ticket: number) => changes.some(({ itemCode }) => itemCode === ticket);
    if (isTold(this.singleTicket)) this.updateSingleRed();
    if (isTold(this.ticket)) this.updateTicketRed();
  }

  /** Somebody wants to see a fight again. */
  Battle_BattleRecordData(_event: string, { battleInfo }: Pushes["Battle_BattleRecordData"]) {
    if (battleInfo.gamePlayType === GamePlayType.SingleArena) showDuel("SingleArenaFightView", battleInfo);
  }

  // What became of duels behind a lost line

  Battle_DuelEnded(_event: string, end: Pushes["Battle_DuelEnded"]) {
    // A login anew in the same page tells again what the player hasn't read yet.
    if (!end.id || this.unheard.every(({ id }) => id !== end.id)) this.unheard.push(end);
  }

  TransitionView_exit() {
    this.tellUnheard();
  }

  view_close() {
    if (this.unheard.length > 0) Scheduler.scheduleOnce(PAUSE, () => this.tellUnheard());
  }

  /** Once the player is at home. */
  private tellUnheard() {
    const end = ModelManager.LoginModel.hadEnterGame && canAutoOpen() ? this.unheard.shift() : undefined;
    if (!end) return;
    const { players, rewards, hasLeft, id } = end;
    const note = DynamicConfigData.Desc[hasLeft ? "duel_left" : "duel_unheard"];
    // Until then each login tells of it again.
    const read = () => id && RPCReq.sendReliably("Battle_ReadDuelEnd", { id });
    if (players)
      autoOpen("ArenaResultView", { players, rewards, note }, () => this.unheard.unshift(end), read);
    else {
      RollTips.show(note);
      read();
    }
  }

  get singleTicket() {
    return DynamicConfigData.SingleArenaConst[0].itemId;
  }

  /** How many challenges the player has left. */
  getSingleArenaTimes() {
    const tickets = ModelManager.PackModel.getItemsFromAllPackByCode(this.singleTicket);
    return Number(tickets) + this.singleFreeTimes;
  }

  /** Free tries of a day. */
  get singleTries() {
    const more = ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.ChallengeTicket, false);
    return DynamicConfigData.SingleArenaConst[0].freeTimes + more;
  }

  /** Seconds for which one can still fight this season. */
  get singleTimeLeft() {
    return Math.max(0, this.singleNextTime - CLOSED_BEFORE_SETTLING_SECONDS - serverTime());
  }

  /** Players whom the server proposes to challenge. */
  reqSingleOpponents(then: (reply: Requests["SingleArena_GetChallengeList"]["reply"]) => void) {
    RPCReq.sendQuery("SingleArena_GetChallengeList", {}, then);
  }

  /** The server counts the tries. */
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

  /** The server pushes the fight, and the contest that it belongs to shows it. */
  reqReplay(recordId: string) {
    RPCReq.send("Battle_GetBattleRecord", { recordId });
  }

  reqEndSingleChallenge({ win, rand }: DuelOutcome, callback: OnPaid) {
    this.holdBoxes();
    const report = { result: win, battleRand: rand };
    RPCReq.sendReliably(
      "SingleArena_EndChallenge",
      report,
      ({ players, rewards }) => callback(players, rewards),
      this.notPaid,
    );
  }

  // Boxes that a fight brings

  private holdBoxes() {
    ModelManager.PackModel.setPauseOpenBox(true, "ArenaModel");
  }

  /** They wait until the arena has closed; for who has left it before the end, until the result has. */
  openBoxes() {
    if (ARENA.every((name) => !ViewManager.getView(name)))
      ModelManager.PackModel.setPauseOpenBox(false, "ArenaModel");
  }

  /** No result follows a report that is refused, of which the player reads. */
  private readonly notPaid = () => {
    this.openBoxes();
    return true;
  };

  // The ladder

  get ticket() {
    return DynamicConfigData.t_ArenaConst[0].itemId;
  }

  get tickets() {
    return Number(ModelManager.PackModel.getItemsFromAllPackByCode(this.ticket));
  }

  /** Seconds until the ladder's season goes on to its next phase. */
  get timeLeft() {
    return Math.max(0, this.nextTime - serverTime());
  }

  getCurBan() {
    return this.playerInfo?.dan ?? 1;
  }

  getBuyTimes() {
    return this.playerInfo?.buyTimes ?? 0;
  }

  /** The dan that opens a slot. */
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

  /** All heroes, the strongest first. */
  get heroes() {
    const { t_Hero } = DynamicConfigData;
    const roles = Object.values(ModelManager.PlayerRoleModel.roleInfo.roleData);
    return roles.sort((a, b) => b.level - a.level || t_Hero[b.id].quality - t_Hero[a.id].quality);
  }

  /** The strongest heroes in the open slots. */
  oneKeyEquipTeam(): ArenaLineup {
    const open = LINEUP_SLOTS.filter((slot) => this.isSlotOpen(slot));
    return Object.fromEntries(
      this.heroes.slice(0, open.length).map(({ id }, i) => [open[i], { pos: open[i], id }]),
    );
  }

  /** What a day pays for a place. */
  getRankReward(place: number) {
    const { lastDan, dan = 1 } = this.playerInfo ?? {};
    const bands = Object.values(DynamicConfigData.t_ArenaDailyReward[lastDan ?? dan]);
    return bands.find(({ min, max }) => min <= place && place <= max);
  }

  getSeasonReward() {
    return DynamicConfigData.t_ArenaReward[this.playerInfo?.lastDan ?? 1].stagereward;
  }

  /** The player comes to the ladder: what waits is offered, also what was refused on the last visit. */
  visit() {
    this.refused.clear();
    this.checkOpenRewardView();
  }

  checkOpenRewardView() {
    const { rank, lastDan } = this.playerInfo ?? {};
    const { Day, Season } = LadderClaim;
    // What is on its way has been claimed.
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

  /** Without a choice, somebody whom the server picks. */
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
    this.holdBoxes();
    RPCReq.sendReliably(
      "Arena_EndChallenge",
      { result: win },
      ({ players, rewards }) => callback(players, rewards),
      this.notPaid,
    );
  }

  /** `onEnd` comes after a refusal too. */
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
  }
}
