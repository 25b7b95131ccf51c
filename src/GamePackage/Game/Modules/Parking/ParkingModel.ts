/*
 * Keeps the client's copy of parking yards, the player's own mounts, the favourite yards and the
 * robbery in progress, and exchanges them with the server. Several requests store their reply here
 * and then dispatch an event such as parking_refresh_data, so that listeners read the new state
 * from the model. Yards are cached by owner id, and showPlayerId picks the one on display. A
 * robbery runs from startChallenge, which remembers the challenge, to reqEndChallenge, which reads
 * it back to report the result. The model also matches replays to the request that asked for them
 * and sets the red dots for idle mounts and new fights.
 */
import { BaseModel, Dispatcher, FileCacheManager, ViewManager } from "#core";
import {
  DynamicConfigData,
  GamePlayType,
  HOUR,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  RedUpdateManager,
  RelationshipType,
  RollTips,
  serverTime,
} from "#game";
import { type ReplyBody, RPCReq } from "#net";
import type { ReportSide } from "../Battle/Const/playerFightData";
import type { DuelOutcome } from "../Battle/Duel/BattleDuel";
import { showDuel } from "../Battle/Duel/DuelWindow";
import { MAX_PARKED } from "./sharedWithServer";

/**
 * Partial because the model creates yards holding only an owner id and an empty parking map when a
 * slot or a rule arrives before the yard itself. Code that reads a yard must expect the other
 * fields to be absent.
 */
export type Yard = Partial<Records["ParkingLotRecord"]>;
export type ParkingSlot = Records["ParkingSlotRecord"];
export type ParkingMount = Records["ParkingMountRecord"];
type Buff = Records["ParkingBuffEntry"];

declare global {
  interface Models {
    ParkingModel: ParkingModel;
  }
}

/** Effects on an attacked mount, on a player who robs mounts, and on a mount whose owner pays the yard's fee. */
export enum ParkingBuff {
  Mount = 1,
  Plunder = 2,
  Slot = 3,
}
/** Set by a yard's owner for guests. */
export enum ParkingRule {
  Fee = 1,
  Admission = 2,
}
/**
 * The value of the Admission rule is compared with these numbers, so their order matters: Anyone
 * is 0 and Both is 3. A new member belongs at the end.
 */
enum Admission {
  Anyone,
  Guild,
  Friends,
  Both,
}

/**
 * Rates measured against this are in ten-thousandths: 1500 means 15%.
 */
const HUNDRED_PERCENT = 10_000;
/** Storage key: time of the latest fight when the player last opened the log. */
const LAST_SEEN_KEY = "Parking_Msg_Sec";

export const ownId = () => ModelManager.PlayerModel.userid;
const constants = () => DynamicConfigData.t_ParkingConst[0];

/** Yards in which players park their mounts. */
export class ParkingModel extends BaseModel {
  /**
   * Keyed by the owner's player id. An entry stays until a newer one replaces it, so it can be
   * older than what the server knows.
   */
  private readonly yards: Record<number, Yard> = {};
  showPlayerId?: number;
  private mounts: Records["ParkingMountInfo"] = {};
  /**
   * The robbery being fought. It is filled when the fight begins and supplies the ids and the
   * position that reqEndChallenge sends back.
   */
  private challenge: Partial<Records["ParkingChallenge"]> = {};
  collectList: Records["ParkingOwnerEntry"][] = [];
  /**
   * Seconds of parking per day at the full rate; remainFull is in hours. It is computed once, when
   * the model is created, so the config tables must be loaded by then.
   */
  readonly dayMaxSec = HOUR * constants().remainFull;
  // The fight whose replay was requested: the record's id, the defender's HP, and the effects on attacker and defender
  // at the beginning.
  enemyRecordId?: string;
  enemyHp?: number;
  enemyBuff?: Buff;
  enemyToBuff?: Buff;

  loginPlayerDataFinish() {
    this.redCheck();
  }

  module_open(_event: string, id: number) {
    if (id === ModuleId.Parking.id) this.redCheck();
  }

  // Yards

  get parkingInfoMap(): Record<number, Yard> {
    return this.yards;
  }
  /**
   * Takes a single yard although the getter returns the whole map: it stores that yard under its
   * owner and makes it the one shown. A yard without an owner id isn't stored, and shownYard is
   * then undefined.
   */
  set parkingInfoMap(yard: Yard) {
    this.showPlayerId = yard.playerId;
    if (yard.playerId) this.yards[yard.playerId] = yard;
    Dispatcher.dispatchEvent("parking_refresh_data");
  }

  get shownYard() {
    return this.showPlayerId === undefined ? undefined : this.yards[this.showPlayerId];
  }

  gotoParking(playerId?: number) {
    this.reqYard(playerId, (yard) => {
      this.parkingInfoMap = yard;
    });
  }

  /** Doesn't change which yard is shown. */
  reload(playerId: number, then?: (yard: Records["ParkingLotRecord"]) => void) {
    this.reqYard(playerId, (yard) => {
      // Stored before the event and the callback, so both find the new yard in the model.
      // Listeners are told only if this yard is on display.
      this.yards[playerId] = yard;
      if (playerId === this.showPlayerId) Dispatcher.dispatchEvent("parking_refresh_data");
      then?.(yard);
    });
  }

  reqYard(playerId: number | undefined, then: (yard: Records["ParkingLotRecord"]) => void) {
    RPCReq.sendQuery("Parking_Info", { playerId }, ({ parkingInfo }) => then(parkingInfo));
  }

  reqFriendsYards(playerIds: number[], then: (yards: readonly Yard[]) => void) {
    RPCReq.sendQuery("Parking_GetFriendParkingInfo", { playerIds }, ({ parkingInfos = [] }) =>
      then(parkingInfos),
    );
  }

  /** Other players' yards with free places. */
  reqSpareYards(then: (yards: readonly Records["ParkingOwnerEntry"][]) => void) {
    RPCReq.sendQuery("Parking_GetSpareParking", {}, ({ spareParkingList = [] }) => then(spareParkingList));
  }

  refreshMyParking() {
    this.reload(ownId());
  }

  refreshAnyParkingInfo(playerId: number, slot: ParkingSlot) {
    // If the yard was never loaded, a stub with no slots is created so that the pushed or returned
    // slot isn't lost.
    const yard = (this.yards[playerId] ??= { playerId, parking: {} });
    // Only the slot at this position is replaced. The parking map is copied rather than changed,
    // so a map that somebody took earlier keeps its old contents.
    yard.parking = { ...yard.parking, [slot.pos]: slot };
    Dispatcher.dispatchEvent("parking_refresh_data");
  }

  Parking_RefreshParkingPosInfo(_event: string, { parkingInfo }: Pushes["Parking_RefreshParkingPosInfo"]) {
    // The push carries a slot without an owner, and it is filed under the player's own yard. The
    // fights are queried again because the change may come from a robbery.
    this.refreshAnyParkingInfo(ownId(), parkingInfo);
    RedUpdateManager.regCheck(this.checkFights, this);
  }

  getParkingRecords() {
    return this.yards[ownId()]?.records ?? [];
  }

  /** A yard takes only one mount per player. */
  canParkByPlayerId(ownerId: number) {
    return !Object.values(this.yards[ownerId]?.parking ?? {}).some(({ playerId }) => playerId === ownId());
  }

  latestOf(stay: ParkingSlot, ownerId = ownId()) {
    // Position alone doesn't identify a stay, because another mount may have taken the place
    // since. Only a slot with the same player and the same start time counts as newer data for
    // this stay; otherwise the caller gets its own copy back.
    const slot = this.yards[ownerId]?.parking?.[stay.pos];
    return slot && slot.playerId === stay.playerId && slot.startTime === stay.startTime ? slot : stay;
  }

  /** As far as the client knows. */
  isStillParked({ pos, playerId, mountId = 0, startTime }: ParkingSlot, ownerId = ownId()) {
    if (playerId === ownId()) {
      // For the player's own mounts the mount list decides, not the yard, so this works even if
      // the yard isn't loaded. An unknown mount counts as still parked.
      const mount: ParkingMount | undefined = this.mounts.mountData?.[mountId];
      return !mount || mount.status === 1;
    }
    // For other players' mounts the cached slot decides. A yard or slot that isn't loaded proves
    // nothing, so the answer is then yes; a different player or start time means that the earlier
    // stay is over.
    const slot = this.yards[ownerId]?.parking?.[pos];
    return !slot || (slot.playerId === playerId && slot.startTime === startTime);
  }

  // Rules for guests

  reqSetRules(manage: { key: ParkingRule; value: number }[]) {
    RPCReq.sendQueued("Parking_SetManageInfo", { manage }, (reply) =>
      this.refreshParkingManage(reply.manage),
    );
  }

  refreshParkingManage(manage: Yard["manage"]) {
    // The whole list of rules is replaced, not merged, so a rule missing from the list is no
    // longer set.
    (this.yards[ownId()] ??= { playerId: ownId(), parking: {} }).manage = manage;
  }

  getMyParkingManage() {
    return this.getParkingManage(ownId());
  }

  getParkingManage(playerId: number) {
    return this.yards[playerId]?.manage;
  }

  ruleOf(playerId: number, rule: ParkingRule) {
    // Undefined means that the owner hasn't set the rule or that the yard isn't loaded, which
    // differs from a rule set to 0.
    return this.getParkingManage(playerId)?.find(({ key }) => key === rule)?.value;
  }

  getParkingPrice(playerId: number) {
    return this.ruleOf(playerId, ParkingRule.Fee) ?? constants().overhead[0].low;
  }

  /** Whether the owner offers not to rob this player's mount, in return for a fee. */
  checkHasParkingManage(ownerId: number) {
    // An owner without any settings counts as offering. The same holds for a yard that isn't
    // loaded, so load it before relying on the answer.
    if (!this.getParkingManage(ownerId)?.length) return true;
    // Settings without a fee mean no offer, whatever the admission rule says. A fee of 0 is still
    // an offer, because only undefined is turned down here.
    if (this.ruleOf(ownerId, ParkingRule.Fee) === undefined) return false;
    const { GuildModel, FriendModel } = ModelManager;
    // Reading the yard without a check is possible because the first line of the method has
    // returned unless the yard exists and has settings.
    const isMate = () => GuildModel.isInSameGuild(this.yards[ownerId].miniPlayer);
    const isFriend = () => FriendModel.checkReleasion(ownerId, RelationshipType.Friend);
    switch (this.ruleOf(ownerId, ParkingRule.Admission) ?? Admission.Anyone) {
      case Admission.Anyone:
        return true;
      case Admission.Guild:
        return isMate();
      case Admission.Friends:
        return isFriend();
      case Admission.Both:
        return isMate() && isFriend();
      default:
        return false;
    }
  }

  // Favourite yards

  refreshCollect() {
    RPCReq.sendQuery("Parking_GetCollect", {}, ({ collectList = [] }) => {
      this.collectList = collectList;
      Dispatcher.dispatchEvent("parking_refresh_collect");
    });
  }

  reqCollect(playerId: number, onRefused: () => void) {
    // Read before the request goes out, because the reply replaces collectList. It decides both
    // the operation sent (1 adds, 2 removes) and the message shown afterwards.
    const wasCollected = this.hasCollect(playerId);
    const { Parking_tips3: added, Parking_tips11: removed } = DynamicConfigData.Desc;
    const onReply = ({ collectList = [] }: ReplyBody<"Parking_OpCollect">) => {
      this.collectList = collectList;
      RollTips.show(wasCollected ? removed : added);
    };
    RPCReq.sendConcurrently(
      "Parking_OpCollect",
      { type: wasCollected ? 2 : 1, playerId },
      onReply,
      onRefused,
    );
  }

  hasCollect(playerId?: number) {
    return this.collectList.some(({ miniPlayer }) => miniPlayer.playerId === playerId);
  }

  // Mounts

  get mountInfo() {
    return this.mounts;
  }
  set mountInfo(info: Records["ParkingMountInfo"]) {
    this.mounts = info;
    Dispatcher.dispatchEvent("parking_refresh_mount");
  }

  get parkedMounts() {
    return Object.values(this.mounts.mountData ?? {}).filter(({ status }) => status === 1);
  }

  /** Those that can be parked now, the best kinds first. */
  get restingMounts() {
    const atHome = Object.values(this.mounts.mountData ?? {}).filter(({ status }) => status !== 1);
    // Mount ids are integer keys, which JavaScript lists in ascending order, so reversing puts the
    // highest id first. The list is then cut to the places left: with a limit of 3 and 2 mounts
    // out, one mount is offered, and at the limit none.
    return atHome.toReversed().slice(0, Math.max(0, MAX_PARKED - this.parkedMounts.length));
  }

  /** If the server refuses, the yard may be out of date: the fee has changed, or somebody else has taken the place. */
  reqPark(data: Requests["Parking_StartParking"]["request"]["data"]) {
    const { opplayerId: hostId, pos } = data;
    const onParked = ({ parking }: ReplyBody<"Parking_StartParking">) => {
      ViewManager.close("ParkingMyManageView");
      this.refreshAnyParkingInfo(hostId, parking);
      this.refreshMyMount();
    };
    const onRefused = () =>
      this.reload(hostId, ({ parking }) => {
        // The window closes only if the reloaded yard shows the place taken. If just the fee has
        // changed, it stays open and the player can try again.
        if (parking[pos]?.playerId) ViewManager.close("ParkingMyManageView");
      });
    RPCReq.sendOrUndo("Parking_StartParking", { data }, onParked, onRefused);
  }

  /** Also sends the mount home. */
  reqCollectFire(data: Requests["Parking_ManualRevenue"]["request"]["data"]) {
    RPCReq.sendConcurrently("Parking_ManualRevenue", { data }, ({ parking }) => {
      // Close the window first: otherwise it would show a message that the mount has left.
      ViewManager.close("ParkingIncomeView");
      this.refreshAnyParkingInfo(data.parkingPlayerId, parking);
      this.refreshMyMount();
      if (data.opplayerId !== ownId()) RollTips.show(DynamicConfigData.Desc.Parking_tips9);
    });
  }

  /** If so, the player needn't be told that the mount has left. */
  get isCollecting() {
    return RPCReq.isPending("Parking_ManualRevenue");
  }

  refreshMyMount() {
    RPCReq.sendQuery("Parking_MountInfo", {}, ({ mountInfo }) => {
      this.mountInfo = mountInfo;
      // This only switches the red dot off. Switching it on is left to initRedPoint, which
      // compares the number of parked mounts with the number owned.
      if (this.restingMounts.length === 0) RedManager.updateValue("M_PARKING_CAN_PARKING", false);
    });
  }

  Parking_RefreshMountData(_event: string, { mountInfo: mount }: Pushes["Parking_RefreshMountData"]) {
    const mountData = (this.mounts.mountData ??= {});
    // Must be read before the next line overwrites it, because what follows depends on the change
    // of status. For a mount not seen before there is nothing to compare, so no yard is reloaded.
    const before: ParkingMount | undefined = mountData[mount.id];
    mountData[mount.id] = mount;
    if (before && before.status !== mount.status) {
      this.refreshMyParking();
      // The player's own yard has just been requested, so the yard on display is reloaded only if
      // it is somebody else's.
      if (this.showPlayerId && this.showPlayerId !== ownId()) this.reload(this.showPlayerId);
    }
    // A mount that has come home can be parked again: check that red dot too, unless the player has just sent it home.
    const isBack = before?.status === 1 && mount.status !== 1 && !this.isCollecting;
    RedUpdateManager.regCheck(isBack ? this.initRedPoint : this.checkFights, this);
    Dispatcher.dispatchEvent("parking_refresh_mount");
  }

  /** Today, in seconds. */
  getMountTotalParkingTime(mountId: number) {
    const mount: ParkingMount | undefined = this.mounts.mountData?.[mountId];
    if (!mount) return 0;
    const { parkingAccSec = 0, syncTime = 0, status } = mount;
    // While the mount is parked, the time since the last sync is added: 3600 seconds counted up to
    // a sync 600 seconds ago make 4200. The inner maximum keeps a sync time slightly ahead of the
    // clock from reducing the total.
    return Math.max(0, parkingAccSec + (status === 1 ? Math.max(0, serverTime() - syncTime) : 0));
  }

  /** Income per minute. */
  getSpeedResult(reward: number, _mountId: number, secondsToday: number, startTime: number) {
    const minutes = (serverTime() - startTime) / 60;
    const band = Object.values(DynamicConfigData.t_ParkingTime).find(
      ({ lowInterval, upInterval }) => lowInterval < minutes && minutes < upInterval,
    );
    // The band depends on how long this stay has lasted, and its rate is in ten-thousandths.
    // Without a matching band the base reward is unchanged.
    const factor = band ? band.rateAlter / HUNDRED_PERCENT : 1;
    // Once the day's full-rate time is used up, only a part of the income remains. Unlike
    // rateAlter, remainRate is in hundredths.
    const part = secondsToday >= this.dayMaxSec ? constants().remainRate / 100 : 1;
    // Rounded down once, at the end: a reward of 61 at a rateAlter of 15000 and a remainRate of 50
    // gives 61 × 1.5 × 0.5 = 45.75, so 45.
    return Math.floor(reward * factor * part);
  }

  speedOf({ mountId = 0, level = 1, parkingAccSec = 0, parkingStartAccSec = 0, startTime = 0 }: ParkingSlot) {
    const { reward } = DynamicConfigData.t_Parking[mountId][level];
    // The slot holds the seconds counted up to parkingStartAccSec; the time since then is added
    // here. Call this only for an occupied slot, since the reward is looked up by mount and level
    // without a fallback.
    const today = parkingAccSec + Math.max(0, serverTime() - parkingStartAccSec);
    return this.getSpeedResult(reward, mountId, today, startTime);
  }

  // Fights

  get battleInfo() {
    return this.challenge;
  }
  set battleInfo(fields: Partial<Records["ParkingChallenge"]>) {
    // Merges into the existing object, so fields that the new value lacks keep what they had.
    Object.assign(this.challenge, fields);
  }

  /** Meanwhile a tap on a mount that can be robbed opens nothing, because the mount may be gone after the duel. */
  get isChallenging() {
    return RPCReq.isPending("Parking_StartChallenge");
  }

  startChallenge(data: Records["ParkingChallenge"]) {
    const begin = ({
      battleInfo,
      toHp,
      buff,
      toMountBuff,
      ...about
    }: ReplyBody<"Parking_StartChallenge">) => {
      this.battleInfo = about.data ?? data;
      // The sides are changed in place and returned as the same object. The attributes altered
      // here and the HP set below therefore reach showDuel through battleInfo.
      const sides: Record<number, ReportSide> = this.initBattleInfos(
        battleInfo.battleInfos,
        buff?.[ParkingBuff.Plunder],
        toMountBuff?.[ParkingBuff.Mount],
      );
      sides[2]._leftOver = toHp;
      showDuel("ParkingFightView", battleInfo);
    };
    // The mount may have left.
    const onRefused = () => this.reload(data.parkingPlayerId);
    const request = { pos: data.pos, data };
    RPCReq.beginFight("Parking_EndChallenge", "Parking_StartChallenge", request, begin, onRefused);
  }

  reqEndChallenge(
    { win, rand }: DuelOutcome,
    reduceHp: number,
    then: (reply: ReplyBody<"Parking_EndChallenge">) => void,
  ) {
    // Taken from the challenge stored when the fight began, so startChallenge must have succeeded
    // first. The zeros only stand in for absent fields.
    const { parkingPlayerId = 0, opplayerId = 0, pos = 0 } = this.challenge;
    const data = { result: win, battleRand: rand, parkingPlayerId, opplayerId, pos, reduceHp };
    RPCReq.sendReliably("Parking_EndChallenge", { data }, (reply) => {
      // Both yards are brought up to date before the callback runs: the robbed slot from the reply
      // at once, the player's own yard by a new request.
      this.refreshAnyParkingInfo(parkingPlayerId, reply.parking);
      this.refreshMyParking();
      then(reply);
    });
  }

  reqFights(then: (fights: Records["ParkingFightRecord"][]) => void) {
    RPCReq.sendQuery("Parking_QueryBattleRecord", {}, ({ records = [] }) => then(records));
  }

  /** Applies the effects to the attributes. */
  initBattleInfos(sides: Record<number, Records["BattleSide"]>, attacker?: Buff, defender?: Buff) {
    for (const [side, buff] of [
      [1, attacker],
      [2, defender],
    ] as const) {
      // A missing buff, or one without a row in the table, has no effects and leaves the side as
      // it is.
      const effects = (buff && DynamicConfigData.t_ParkingBuff[buff.type]?.[buff.num]?.buffAttr) ?? [];
      for (const { id, value } of effects) {
        const { attrs } = sides[side];
        // Read anew for each effect, so two effects on the same attribute compound: 2000 raised by
        // 10% twice becomes 2200 and then 2420.
        const own = Number(attrs[id]?.value ?? 0);
        // Attribute values are strings. Going through BigInt writes large numbers in plain digits,
        // where a Number from 1e21 upwards would turn into exponent notation; it accepts only
        // whole numbers, hence the rounding.
        attrs[id] = { id, value: `${BigInt(Math.round(own + (own * value) / HUNDRED_PERCENT))}` };
      }
    }
    return sides;
  }

  Battle_BattleRecordData(_event: string, { battleInfo, recordId }: Pushes["Battle_BattleRecordData"]) {
    if (battleInfo.gamePlayType !== GamePlayType.Parking) return;
    // Copied first because forgetReplay clears the fields. The request is dropped even if the
    // record turns out to be a different one, so each call of watch opens at most one replay.
    const { enemyRecordId, enemyHp, enemyBuff, enemyToBuff } = this;
    this.forgetReplay();
    if (!recordId || recordId !== enemyRecordId) return;
    const sides: Record<number, ReportSide> = this.initBattleInfos(
      battleInfo.battleInfos,
      enemyBuff,
      enemyToBuff,
    );
    // An HP of 0 is treated like an absent one: the defender keeps the value that came with the
    // record.
    if (enemyHp) sides[2]._leftOver = enemyHp;
    showDuel("ParkingFightView", battleInfo);
  }

  watch(recordId: string, hp?: number, [buff, toBuff]: (Buff | undefined)[] = []) {
    // Otherwise the replay that is on its way would be dropped.
    if (RPCReq.mustWaitFor("Battle_GetBattleRecord", { recordId })) return;
    // Must be set before sending, because the push handler compares its record id with this one
    // and ignores a record that nobody asked for.
    Object.assign(this, { enemyRecordId: recordId, enemyHp: hp, enemyBuff: buff, enemyToBuff: toBuff });
    RPCReq.send("Battle_GetBattleRecord", { recordId });
  }

  private forgetReplay() {
    this.enemyRecordId = this.enemyHp = this.enemyBuff = this.enemyToBuff = undefined;
  }

  // Red dots

  redCheck() {
    RedUpdateManager.regCheck(this.initRedPoint, this);
  }

  initRedPoint() {
    if (!ModuleUtil.isOpen(ModuleId.Parking.id)) return;
    RPCReq.sendQuery("Parking_MountInfo", {}, ({ mountInfo }) => {
      this.mountInfo = mountInfo;
      const all = Object.keys(mountInfo.mountData ?? {}).length;
      const out = this.parkedMounts.length;
      // The dot needs both a mount at home and a place left under the limit: with 4 mounts, 2 of
      // them out and a limit of 3 it is on; with 3 out it is off.
      RedManager.updateValue("M_PARKING_CAN_PARKING", out < all && out < MAX_PARKED);
    });
    this.checkFights();
  }

  private checkFights() {
    this.reqFights((fights) => this.refeshRecordRed(fights));
  }

  refeshRecordRed(records: readonly Records["ParkingFightRecord"][]) {
    // The leading 0 covers an empty log, for which Math.max would otherwise return -Infinity. With
    // no fights the dot stays off.
    const newest = Math.max(0, ...records.map(({ sec }) => sec));
    RedManager.updateValue("M_PARKING_NEW_RECORD", newest > this.lastSeenFight);
  }

  get lastSeenFight() {
    return FileCacheManager.getIntForKey(LAST_SEEN_KEY, 0);
  }

  markFightsSeen(newest: number) {
    FileCacheManager.setIntForKey(LAST_SEEN_KEY, newest);
    RedManager.updateValue("M_PARKING_NEW_RECORD", false);
  }
}
