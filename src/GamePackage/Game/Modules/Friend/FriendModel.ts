/*
 * Keeps the player's relationships and answers what the friend pages, the chat and the red dots
 * ask about them. Flags for everybody related arrive with the login in `logoinPushList`, while
 * `playerList` holds the detailed entries, loaded per kind when a window asks. Requests change no
 * relationship locally: the server's pushes update the flags first and then the lists, which
 * raises `friend_updatList` and recomputes the red dots. Hearts have no list of their own and live
 * as bits in the flags of friends.
 */
import { BaseModel, Dispatcher } from "#core";
import {
  Alert,
  ConstConfiger,
  DateUtil,
  DynamicConfigData,
  EntityAttribute,
  MathUtil,
  MINUTE,
  ModelManager,
  NotifyUpdateType,
  RedManager,
  RelationshipType,
  RollTips,
  serverTime,
} from "#game";
import { type ReplyBody, RPCReq } from "#net";

declare global {
  interface EventNames {
    friend_updatList: [kind: RelationshipType];
    friend_recommendUpdate: [];
    friend_AddOrDelete: [];
    friend_RecommendCd: [];
  }
  interface Models {
    FriendModel: FriendModel;
  }
}

type Entry = Records["PRelationshipPlayer"];
export type FriendInfo = Records["FriendInfo"];
/**
 * All that a request needs, so callers with less than a full `FriendInfo` can pass their player
 * too.
 */
type Target = Pick<FriendInfo, "playerId" | "serverId">;

const { ApplyFriend, BeAppliedFriend, Friend, BlackList, BeBlackList } = RelationshipType;
const { SendHeart, ReceiveHeart, GotHeart } = RelationshipType;

/**
 * Used once the player's level is past the last step of the configuration.
 */
const MAX_HEARTS = 30;
/** Since the last logout or private message. */
const MAX_DAYS_SHOWN = 30;

/** Hearts are stored in the list of friends. */
const isHeart = (kind: RelationshipType) => [SendHeart, ReceiveHeart, GotHeart].includes(kind);

/** So that an update doesn't overwrite known values with nothing. */
const withoutUndefined = <Part extends object>(part: Part) =>
  Object.fromEntries(Object.entries(part).filter(([, value]) => value !== undefined)) as Partial<Part>;

/** Also applicants, blocked players and chat contacts. */
export class FriendModel extends BaseModel {
  /** By player id. */
  private readonly playerList: { [kind in RelationshipType]?: Record<number, Entry> } = {};
  /**
   * By player id. From the login on it has all friends, applicants and blocked players. Each kind of relationship is a
   * bit of `flag`.
   */
  private readonly logoinPushList: Record<number, { playerId: number; flag?: number }> = {};
  recommondList: FriendInfo[] = [];
  /** Friends and blocked players are loaded once and then updated by pushes. */
  private readonly requestedKinds = new Set<RelationshipType>();
  /** Other lists may contain single players from pushes. */
  private readonly loadedKinds = new Set<RelationshipType>();
  /**
   * 0 means that no waiting time is running.
   */
  private lastRecommendMs = 0;
  private todayGotHeart = 0;

  loginPlayerDataShare({ relationship }: Records["PlayerBaseData"]) {
    this.takeState(relationship);
  }

  private takeState({ lastRecommendMs = 0, todayGotHeart = 0 }: Records["FriendState"] = {}) {
    // A field missing from the state becomes 0 instead of keeping its old value.
    Object.assign(this, { lastRecommendMs, todayGotHeart });
  }

  // Relationships

  getPlayerDic(kind: RelationshipType): Record<number, Entry> {
    // For a kind without a list this is a new empty object that isn't stored, so writing to it has
    // no effect. `addPlayerInfos` creates the real one.
    return this.playerList[kind] ?? {};
  }

  isListLoaded(kind: RelationshipType) {
    // Tells an empty list from one whose answer is still on its way. Pages need this before they
    // may say that there is nobody.
    return this.loadedKinds.has(kind);
  }

  getPlayerMiniInfo(playerId: number, kind: RelationshipType): Entry | undefined {
    return this.getPlayerDic(kind)[playerId];
  }

  getPlayerKeyList(kind: RelationshipType) {
    const list = this.getPlayerDic(kind);
    const ids = Object.keys(list);
    // Only friends are ranked: those online first, then by falling combat. A friend online with
    // combat 100 comes before one offline with 900, because combat only decides when the
    // difference of the online states is 0. Combat is a string that can exceed normal numbers,
    // hence `isBigger`.
    if (kind !== Friend) return ids;
    const infoOf = (id: string) => list[Number(id)].playerInfo;
    const isOnline = (id: string) => Number(infoOf(id)?.onlineFlag ?? false);
    const combat = (id: string) => infoOf(id)?.combat ?? "0";
    return ids.sort(
      (a, b) => isOnline(b) - isOnline(a) || (MathUtil.isBigger(combat(a), combat(b)) ? -1 : 1),
    );
  }

  checkReleasion(playerId: number, kind: RelationshipType) {
    // Reads the flags from the login, so it also works for kinds whose list was never loaded. An
    // unknown player has no relationship.
    return this.getBitByIndex(this.logoinPushList[playerId]?.flag, kind);
  }

  getPlayerInfo(playerId: number, kind = Friend) {
    // Returns whether the relationship exists, not any details. Those come from
    // `getPlayerMiniInfo`.
    return this.checkReleasion(playerId, kind);
  }

  getBitByIndex(flag = 0, index: number) {
    // `index` is the position of the bit, not its value. With index 3 the mask is 8, so flag 10
    // (binary 1010) gives true and flag 5 (binary 0101) gives false. A missing flag counts as 0.
    return (flag & (2 ** index)) !== 0;
  }

  checkFlagCanSend(flag?: number) {
    // The bit is set once today's heart is sent. A missing flag therefore means that one can be
    // sent, even for a stranger, so callers have to make sure that the player is a friend.
    return !this.getBitByIndex(flag, SendHeart);
  }

  checkFlagCanGet(flag?: number) {
    // Set while a heart from this friend waits to be collected.
    return this.getBitByIndex(flag, ReceiveHeart);
  }

  /** `ms`: when the player left the game, or when a conversation's last message arrived. */
  getTimeFormat(ms: number | undefined, isOnline?: boolean) {
    const { guild_tips25, common_timejust, common_timeMoreThen } = DynamicConfigData.Desc;
    const { common_day1, common_hour, common_minuteFull } = DynamicConfigData.Desc;
    // An unknown time, 0 or undefined, is shown as online too.
    if (isOnline || !ms) return guild_tips25;
    const away = (ModelManager.ServerTimeModel.getServerTimeMS() - ms) / 1000;
    // Also catches negative values, when the given time is slightly ahead of the server's clock.
    if (away < MINUTE) return common_timejust;
    const { day, hour, min } = DateUtil.getTimeLeftInfo(away);
    // Exactly 30 days still shows as 30 days. From 31 on the text stays at 30 with the suffix for
    // more.
    if (day > MAX_DAYS_SHOWN) return MAX_DAYS_SHOWN + common_day1 + common_timeMoreThen;
    if (day >= 1) return day + common_day1;
    return hour >= 1 ? hour + common_hour : min + common_minuteFull;
  }

  getTodayGotHeartMax() {
    const steps = Object.values(DynamicConfigData.RelationshipConfig[GotHeart] ?? {});
    // Takes the first step whose level is above the player's, so the steps have to be in rising
    // order. With steps at 50 and 100, level 49 gets the first count, level 50 the second, and
    // level 100 gets `MAX_HEARTS`.
    return steps.find(({ level }) => ModelManager.PlayerModel.level < level)?.count ?? MAX_HEARTS;
  }

  getTodayGotHeart() {
    return this.todayGotHeart;
  }

  /** Seconds. */
  getRecommendLeftTime() {
    if (this.lastRecommendMs === 0) return 0;
    const wait = MINUTE * ConstConfiger.getValueByKey("RelationshipRecommendFreeCD");
    // With the last refresh at 5500 ms, a wait of 60 s and the server at second 30, this is 6 - 30
    // + 60 = 36. Rounding up avoids ending the wait too early. Later the result turns 0 or
    // negative, which callers treat as free.
    return Math.ceil(this.lastRecommendMs / 1000) - serverTime() + wait;
  }

  getFriendMap(kind: RelationshipType) {
    return isHeart(kind) ? Friend : kind;
  }

  // Requests

  reqFriendInfo(kind = Friend) {
    const isLasting = kind === Friend || kind === BlackList;
    if (isLasting && this.requestedKinds.has(kind)) return;
    // Noted before the answer comes, so that several windows opening at once cause one request.
    // Applicants are asked for anew each time.
    this.requestedKinds.add(kind);
    const take = ({ playerData = [] }: ReplyBody<"Relationship_ReqList">) => {
      // Has to come before `addPlayerInfos`, whose event makes pages redraw and ask
      // `isListLoaded`. The other way round, an empty list would be drawn as still loading.
      this.loadedKinds.add(kind);
      this.addPlayerInfos(kind, playerData);
    };
    // Without this, one refused request would keep the list unloaded for good.
    const onRefused = () => void this.requestedKinds.delete(kind);
    RPCReq.sendQuery("Relationship_ReqList", { shipType: kind }, take, onRefused);
  }

  reqRecommend(reqLast = true) {
    RPCReq.sendQuery("Relationship_ReqRecommend", { reqLast }, ({ playerDatas = [] }) => {
      // Rising combat, the opposite of the list of friends.
      this.recommondList = playerDatas.sort((a, b) =>
        MathUtil.isBigger(a.combat ?? "0", b.combat ?? "0") ? 1 : -1,
      );
      Dispatcher.dispatchEvent("friend_recommendUpdate");
    });
  }

  /** The relationship changes when the server's push arrives. */
  reqAddOrDelete(add: boolean, kind: RelationshipType, { playerId, serverId }: Target) {
    if (!playerId) return;
    RPCReq.sendConcurrently("Relationship_AddOrDelete", { shipType: kind, serverId, playerId, add }, () => {
      // The player leaves the proposals on the reply, since an application alone doesn't make them
      // a friend or blocked, the two cases in which the push removes them.
      if (kind === ApplyFriend && add) this.onApplied(playerId);
      Dispatcher.dispatchEvent("friend_AddOrDelete");
    });
  }

  askToUnblock(player: Target) {
    const onYes = () => this.reqAddOrDelete(false, BlackList, player);
    Alert.show({ text: DynamicConfigData.Desc.chatView_str29, type: "yes_no", onYes });
  }

  private onApplied(playerId: number) {
    RollTips.show(DynamicConfigData.Desc.friend_str3);
    this.removeRecommended([playerId]);
  }

  private removeRecommended(ids: readonly number[]) {
    const left = this.recommondList.filter(({ playerId }) => !ids.includes(playerId));
    // No event when nobody was removed, which spares the page a redraw. Otherwise the array is
    // replaced, not changed.
    if (left.length === this.recommondList.length) return;
    this.recommondList = left;
    Dispatcher.dispatchEvent("friend_recommendUpdate");
  }

  reqSendGotHeart(kind: RelationshipType) {
    RPCReq.send("Relationship_OneKeySendGotHeart", { shipType: kind });
  }

  private get friendFlags() {
    // Empty until the list of friends is loaded, and then neither hearts to send nor to collect
    // are reported.
    return Object.values(this.getPlayerDic(Friend)).map(({ flag }) => flag);
  }

  /** Even beyond today's maximum. */
  hasHearts() {
    return this.friendFlags.some((flag) => this.checkFlagCanSend(flag) || this.checkFlagCanGet(flag));
  }

  /** Once today's maximum is collected, further hearts wait until tomorrow. */
  canDealHearts() {
    // With the maximum reached and two hearts uncollected, this is false while `hasHearts` stays
    // true: the button is grey but a tap still reaches the server.
    return this.friendFlags.some(
      (flag) => this.checkFlagCanSend(flag) || (this.checkFlagCanGet(flag) && !this.isFull),
    );
  }

  private get isFull() {
    return this.todayGotHeart >= this.getTodayGotHeartMax();
  }

  reqOneKeySendGotHeart() {
    const flags = this.friendFlags;
    // Both requests may go out from one tap, as sending and collecting don't exclude each other.
    if (flags.some((flag) => this.checkFlagCanSend(flag))) this.reqSendGotHeart(SendHeart);
    if (flags.some((flag) => this.checkFlagCanGet(flag))) this.reqSendGotHeart(GotHeart);
  }

  // Pushes

  Relationship_PlayerInfo(_event: string, { relationships = [] }: Pushes["Relationship_PlayerInfo"]) {
    for (const entry of relationships) this.logoinPushList[entry.playerId] = entry;
    // Lets the dots appear right after the login, before any list is loaded.
    this.RedCheck();
  }

  Relationship_Notify(_event: string, { shipType, updateType, players = [] }: Pushes["Relationship_Notify"]) {
    // First of all and for every kind, because the red dots computed further down read these
    // flags.
    for (const { playerId, flag } of players) this.logoinPushList[playerId] = { playerId, flag };
    const list = this.getFriendMap(shipType);
    // Being blocked by someone is kept only as a bit and has no list.
    if (shipType === BeBlackList) return;
    if (updateType === NotifyUpdateType.Add && (shipType === Friend || shipType === BlackList))
      this.removeRecommended(players.map(({ playerId }) => playerId));
    // A used-up heart arrives as a deletion, but its list is the one of friends. Removing the
    // entry there would drop the friend, so hearts go on to the update, which only takes over the
    // new flag.
    if (updateType === NotifyUpdateType.Add) this.addPlayerInfos(list, players);
    else if (updateType === NotifyUpdateType.Delete && !isHeart(shipType))
      this.removePlayerInfos(list, players);
    else this.updatePlayerInfos(list, players);
  }

  /** An open list shows the change when it is drawn next. */
  Relationship_UpdatePlayerInfo(
    _event: string,
    { playerId, type, val, valStr, miniPlayer }: Pushes["Relationship_UpdatePlayerInfo"],
  ) {
    // Only the entry for the pushed `type` is applied, so the others may hold undefined. A type
    // without an entry changes nothing in the player's info.
    const changes: { [type in EntityAttribute]?: Partial<FriendInfo> } = {
      [EntityAttribute.Name]: { name: valStr },
      [EntityAttribute.Head]: { head: String(val) },
      [EntityAttribute.Sex]: { sex: val },
      [EntityAttribute.PlayerLevel]: { level: val },
      [EntityAttribute.LogoutMs]: { logoutMS: val },
      [EntityAttribute.Combat]: { combat: valStr },
      [EntityAttribute.MiniPlayer]: { useAppearance: miniPlayer?.useAppearance },
    };
    // The same player can be in several lists, for example as a friend and as a chat contact.
    for (const list of Object.values(this.playerList)) {
      const entry = list[playerId];
      if (!entry) continue;
      if (entry.playerInfo) Object.assign(entry.playerInfo, changes[type as EntityAttribute]);
      // Belongs to the entry and not to the player's info. 0 is ignored.
      if (type === EntityAttribute.DrugManorLevel && val) entry.drugManorLevel = val;
    }
  }

  updateProfile({ playerId, name, head, sex, level, useAppearance, onlineFlag }: Records["ChatPlayer"]) {
    // Players missing from a list are skipped by assigning to a throwaway object. No event is
    // raised.
    for (const list of Object.values(this.playerList))
      Object.assign(
        list[playerId]?.playerInfo ?? {},
        withoutUndefined({ name, head, sex, level, useAppearance, onlineFlag }),
      );
  }

  Relationship_UpdateRelationshipOdm(
    _event: string,
    { relationship }: Pushes["Relationship_UpdateRelationshipOdm"],
  ) {
    this.takeState(relationship);
    Dispatcher.dispatchEvent("friend_RecommendCd");
  }

  // Lists and red dots

  addPlayerInfos(kind: RelationshipType, entries: readonly Entry[]) {
    const list = (this.playerList[kind] ??= {});
    for (const entry of entries) {
      const known = list[entry.playerId];
      // A known entry is merged and not replaced, so fields that a short push leaves out survive.
      if (known) this.updataPRelationshipPlayer(known, entry);
      else list[entry.playerId] = entry;
    }
    this.notifyChanged(kind);
  }

  updatePlayerInfos(kind: RelationshipType, entries: readonly Entry[]) {
    const list = this.getPlayerDic(kind);
    // Never adds anybody: an update for a player outside the list is dropped.
    for (const entry of entries)
      if (list[entry.playerId]) this.updataPRelationshipPlayer(list[entry.playerId], entry);
    this.notifyChanged(kind);
  }

  removePlayerInfos(kind: RelationshipType, entries: readonly Entry[]) {
    for (const { playerId } of entries) delete this.getPlayerDic(kind)[playerId];
    this.notifyChanged(kind);
  }

  private updataPRelationshipPlayer(known: Entry, { flag, cTime, playerInfo }: Entry) {
    // Only undefined is left out, so a flag of 0 does clear all bits.
    Object.assign(known, withoutUndefined({ flag, cTime }));
    // Changes of the appearance arrive in a push of their own.
    const { useAppearance: _worn, ...info } = playerInfo ?? {};
    if (known.playerInfo) Object.assign(known.playerInfo, withoutUndefined(info));
  }

  private notifyChanged(kind: RelationshipType) {
    Dispatcher.dispatchEvent("friend_updatList", kind);
    // The two kinds that the red dots count.
    if (kind === Friend || kind === BeAppliedFriend) this.RedCheck();
  }

  /** Not computed from the lists: these are only loaded when a window shows them. */
  RedCheck() {
    const flags = Object.values(this.logoinPushList).map(({ flag }) => flag);
    const isFriend = (flag?: number) => this.getBitByIndex(flag, Friend);
    const hasHeart = (flag?: number) => this.checkFlagCanGet(flag) || this.checkFlagCanSend(flag);
    // The test for friends is essential, because `checkFlagCanSend` is also true for applicants
    // and blocked players.
    RedManager.updateValue(
      "M_friend_isCanGet",
      !this.isFull && flags.some((flag) => isFriend(flag) && hasHeart(flag)),
    );
    RedManager.updateValue(
      "M_friend_isApplay",
      flags.some((flag) => !isFriend(flag) && this.getBitByIndex(flag, BeAppliedFriend)),
    );
  }
}
