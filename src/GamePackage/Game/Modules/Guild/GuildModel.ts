/*
 * Keeps what the client knows of the player's guild in two records: the player's own membership
 * data, which comes at login and by push, and the full guild record, which is queried or pushed
 * separately. Either may be missing, so the getters fall back to neutral values. Replies and
 * pushes first write into these records, then recompute the red dots and dispatch the events by
 * which views redraw. Requests change the local copy only once the server has replied, either by
 * patching it or by querying the guild again.
 */
import { Dispatcher, Scheduler } from "#core";
import {
  DynamicConfigData,
  ErrorCode,
  type GuildHelpType,
  GuildPosition,
  GuildPrivilegeType,
  MINUTE,
  ModelManager,
  ModuleId,
  RedManager,
  RollTips,
  serverTime,
  TimeLib,
} from "#game";
import { type ReplyBody, RPCReq } from "#net";
import * as calendar from "./activityHoursAndReminder";
import { GuildHelpModel } from "./GuildHelpModel";
import { DONATIONS_PER_DAY } from "./sharedWithServer";

declare global {
  interface Models {
    GuildModel: GuildModel;
  }
  interface EventNames {
    GuildList_refresh: [guilds: Records["GuildBrief"][]];
    GuildLog_refresh: [days: LogEntry[][]];
    GuildApplyView_update: [];
    /** The player no longer belongs to a guild. */
    Guild_close: [];
    /** The player's own guild data has changed. */
    Guild_refresh: [];
  }
}

export type JoinInfo = Records["GuildJoinCondition"];
/** Date and time of day are in the device's time zone. */
export type LogEntry = Records["GuildLogEntry"] & { date: string; time: string };

const REMIND_EVERY = 3;
/**
 * The `result` of the reply to `Guild_JoinGuildReq`: either the player is in at once, or the guild
 * has yet to answer the application.
 */
enum JoinResult {
  Joined = 1,
  Applied = 2,
}

export class GuildModel extends GuildHelpModel {
  /**
   * A missing record and a `guildId` of 0 both mean that the player has no guild.
   */
  private guildData?: Records["GuildPlayerData"];
  /** A login doesn't bring it, only `guildData`. */
  private guildInfo?: Records["GuildRecord"];
  /**
   * Lives as long as the model, because it remembers between two checks which reminders are
   * showing.
   */
  private readonly reminder = new calendar.GuildReminder();
  private timer?: ReturnType<typeof Scheduler.scheduleLasting>;

  /**
   * These functions don't use `this`, so they can be offered on the model as plain fields.
   */
  getGuidEnterViewData = calendar.getGuidEnterViewData;
  getActIsOpen = calendar.getActIsOpen;
  getActIsOpens = calendar.getActIsOpens;
  getActIsOpensCheck = calendar.getActIsOpensCheck;

  // From the server

  loginPlayerDataShare({ guild }: Records["PlayerBaseData"]) {
    // Drops what an earlier login may have left. Until the guild's record is loaded again, `level`
    // falls back to `guildData` and `isLeader` answers false.
    this.guildInfo = undefined;
    this.helpData = [];
    this.takeOwnData(guild);
  }

  loginPlayerDataFinish() {
    this.redCheck();
    // A repeated login keeps the running timer instead of starting a second one. The callback
    // reads `guildHave` at each run, so joining or leaving shows at the next check.
    this.timer ??= Scheduler.scheduleLasting(() => this.reminder.check(this.guildHave), REMIND_EVERY);
  }

  Guild_SyncPlayerGuildInfo(_event: string, { guild }: Pushes["Guild_SyncPlayerGuildInfo"]) {
    // A push without the record changes nothing. Having left a guild shows as a record without a
    // guild id, which leads to `forget` below.
    if (!guild) return;
    // Must come before the test of `guildHave`, which reads the data stored here.
    this.takeOwnData(guild);
    if (this.guildHave) {
      this.reqGuildInfo();
      Dispatcher.dispatchEvent("GuildApplyView_update");
      Dispatcher.dispatchEvent("GuildInfo_update");
    } else this.forget();
    Dispatcher.dispatchEvent("guild_change");
    Dispatcher.dispatchEvent("Guild_refresh");
    this.notifyHelpChanged();
  }

  private takeOwnData(guild?: Records["GuildPlayerData"]) {
    this.guildData = guild;
    this.setHelpData(guild);
    // Decides which view the guild module has: the main view for members, the list of guilds for
    // others. It has to be set again whenever the membership may have changed.
    ModuleId.Guild.view = this.guildHave ? "GuildMainView" : "GuildListView";
  }

  private forget() {
    // Cleared before the event goes out, so that a listener which reads the model no longer finds
    // the former guild.
    this.guildInfo = undefined;
    this.forgetRequests();
    Dispatcher.dispatchEvent("Guild_close");
  }

  Guild_SyncGuildInfo(_event: string, { guild }: Pushes["Guild_SyncGuildInfo"]) {
    // Replaces the whole object, so a reference to the former record goes stale. Read it through
    // `getGuildInfo` each time.
    this.guildInfo = guild;
    this.redCheck();
    Dispatcher.dispatchEvent("GuildInfo_update");
    Dispatcher.dispatchEvent("guild_updateMembers");
    Dispatcher.dispatchEvent("GuildApplyView_update");
  }

  /** Whether the player may answer the applicants depends on the guild's data, so load it. */
  Guild_SyncGuildApplyInfo(_event: string, { applyInfo }: Pushes["Guild_SyncGuildApplyInfo"]) {
    // The applicants live inside the guild's record. Without it the red check below finds none,
    // and the reply to the query runs that check again.
    if (this.guildInfo) this.guildInfo.applyInfo = applyInfo;
    else this.reqGuildInfo();
    this.redCheck();
    Dispatcher.dispatchEvent("GuildApplyView_update");
  }

  // Membership, help and rights

  get guildHave() {
    return this.getGuildId() !== 0;
  }

  canAskForHelp(kind: GuildHelpType, level: number) {
    return this.guildHave && !this.hasRequestHelp(kind, level);
  }

  /**
   * Tests the same conditions as `canAskForHelp`, but tells the player which one failed. In both
   * of these cases `onAsked` is not called.
   */
  askForHelp(kind: GuildHelpType, level: number, onAsked: () => void) {
    const { guild_tips34, guild_help_record } = DynamicConfigData.Desc;
    if (!this.guildHave) RollTips.show(guild_tips34);
    else if (this.hasRequestHelp(kind, level)) RollTips.show(guild_help_record);
    else this.sendHelp(kind, level, onAsked);
  }

  getGuildId() {
    return this.guildData?.guildId ?? 0;
  }

  getGuildName() {
    return this.guildData?.name ?? "";
  }

  /** Without having to wait before joining another guild. */
  get leavesFreely() {
    return this.guildData?.leavesFreely === true;
  }

  /** If so, shows a toast with the remaining minutes. */
  isInJoinCooldown() {
    // Rounds up, so a minute and a half shows as 2 and the last seconds as 1; 0 is reached only
    // when the time is up. A missing `freeSec` counts as long past.
    const left = Math.ceil(((this.guildData?.freeSec ?? 0) - serverTime()) / MINUTE);
    if (left <= 0) return false;
    RollTips.showError({ repError: ErrorCode.Guild_JoinGuildInCd, repErrorStr: String(left) });
    return true;
  }

  get level() {
    // The guild's record goes first, since donations and queries update it. The player's own data
    // serves until that is loaded, and 0 means that neither is there.
    return this.guildInfo?.level ?? this.guildData?.level ?? 0;
  }

  /** Seconds since 1970. */
  getJoinGuildTime() {
    // The server's value is in milliseconds. It is rounded up, so 1500 gives 2, and a missing
    // value gives 0.
    return Math.ceil((this.guildData?.joinGuildTime ?? 0) / 1000);
  }

  /** @published */
  getUserGuildData() {
    return this.guildData;
  }

  getGuildInfo() {
    return this.guildInfo;
  }

  get donations() {
    return this.guildData?.todayDonateCount ?? 0;
  }

  get donationsLeft() {
    // Doesn't fall below 0 even if the server counts more donations than the limit, so callers can
    // test for 0.
    return Math.max(0, DONATIONS_PER_DAY - this.donations);
  }

  isLeader() {
    // Also false as long as the guild's record isn't loaded.
    return this.guildInfo?.leaderId === ModelManager.PlayerModel.userid;
  }

  /** Guilds of two servers may have the same id. */
  isInSameGuild({ guildId, serverId }: Pick<Records["PPublic_MiniPlayerInfo"], "guildId" | "serverId"> = {}) {
    const isHere = serverId === ModelManager.LoginModel.getUnitServerId();
    // `guildHave` is needed because players without a guild share the id 0 and would otherwise
    // pass for members of the same one.
    return this.guildHave && isHere && guildId === this.getGuildId();
  }

  getPlayerPosition(playerId: number): GuildPosition {
    // An unknown player, or a record that isn't loaded yet, counts as an ordinary member. The
    // methods below therefore grant that position's rights, not an empty list.
    return this.guildInfo?.memberMap[playerId]?.position ?? GuildPosition.Member;
  }

  getPlayerLimitArr(playerId: number): readonly number[] {
    return DynamicConfigData.t_FactionPosition[this.getPlayerPosition(playerId)].privilegeList;
  }

  getMyLimitById(right: GuildPrivilegeType) {
    return this.getPlayerLimitArr(ModelManager.PlayerModel.userid).includes(right);
  }

  mayAcceptApplicants() {
    // The leader may do so whatever the table of positions lists.
    return this.isLeader() || this.getMyLimitById(GuildPrivilegeType.ApplyOper);
  }

  hasApplicants() {
    // `applyInfo` is an object with one key per applicant; a missing one counts as empty.
    return this.mayAcceptApplicants() && Object.keys(this.guildInfo?.applyInfo ?? {}).length > 0;
  }

  getPlayerNumbyPos(position: GuildPosition) {
    const members = Object.values(this.guildInfo?.memberMap ?? {});
    return members.filter((member) => member.position === position).length;
  }

  protected get helpLimit() {
    // Level 0 means that no record has told the level yet; the limit of level 1 applies until
    // then.
    return DynamicConfigData.t_Faction[this.level || 1].helpLimit;
  }

  /**
   * Computes all three red dots from the current state, so it may run at any time. Whoever changes
   * the donations, the help requests, the applicants or the membership has to call it afterwards,
   * or the dots go stale.
   */
  protected redCheck() {
    RedManager.updateValue("M_GUILD_DONATE", this.guildHave && this.donationsLeft > 0);
    RedManager.updateValue("M_GUILD_HELP", this.guildHave && this.canGetHelpReward());
    RedManager.updateValue("M_GUILD_APPLY", this.hasApplicants());
  }

  // Finding, founding and joining

  reqGuildList(id?: number) {
    // Both ways end in `GuildList_refresh` with an array. Without an id the server recommends
    // guilds; with one, the list holds that guild alone, or is empty after a toast if there is no
    // such guild.
    if (id === undefined)
      return RPCReq.sendQuery("Guild_GetRecommendGuild", {}, ({ infos }) => {
        if (infos) Dispatcher.dispatchEvent("GuildList_refresh", infos);
      });
    this.reqQueryGuild(id, (guild) => {
      if (!guild) RollTips.show(DynamicConfigData.Desc.guild_tips1);
      Dispatcher.dispatchEvent("GuildList_refresh", guild ? [guild] : []);
    });
  }

  reqQueryGuild(id: number, onFound: (guild?: Records["GuildBrief"]) => void) {
    RPCReq.sendQuery("Guild_QueryGuildById", { id }, ({ guildInfo }) => onFound(guildInfo));
  }

  reqGetAllGuildMiniInfo(onReply: (guilds: Records["GuildBrief"][]) => void) {
    RPCReq.sendQuery("Guild_GetAllGuildMiniInfo", {}, ({ infos = [] }) => onReply(infos));
  }

  reqCreateGuild(name: string, icon: number, joinInfo: JoinInfo, onCreated: () => void) {
    RPCReq.send("Guild_CreateGuild", { name, icon, joinInfo }, ({ guildInfo }) => {
      if (guildInfo) {
        // Only the guild's record is set here. `guildHave` turns true once `takeOwnData` receives
        // the player's new data.
        this.guildInfo = guildInfo;
        Dispatcher.dispatchEvent("guild_change");
      }
      onCreated();
      Dispatcher.dispatchEvent("Guild_createSuccess");
    });
  }

  /**
   * `onDone` gets true after a reply, whether the player joined or only applied, and false if the
   * request is undone. With result 2 the player reads that the guild must answer first; with
   * result 1 the same event as after founding a guild goes out.
   */
  reqJoinGuild(id: number, onDone?: (hasApplied: boolean) => void) {
    const { guild_waitResult, guild_joinSuccess } = DynamicConfigData.Desc;
    const onReply = ({ result }: ReplyBody<"Guild_JoinGuildReq">) => {
      if (result === JoinResult.Applied) RollTips.show(guild_waitResult);
      if (result === JoinResult.Joined) {
        RollTips.show(guild_joinSuccess);
        Dispatcher.dispatchEvent("Guild_createSuccess");
      }
      onDone?.(true);
    };
    RPCReq.sendOrUndo("Guild_JoinGuildReq", { id }, onReply, () => onDone?.(false));
  }

  // The player's own guild

  reqGuildInfo() {
    // The common way to refresh after a change whose effects the client can't work out itself. An
    // empty reply leaves the old record in place; otherwise the record is stored first, since the
    // red dots and the listeners read it.
    RPCReq.sendQuery("Guild_QueryGuildInfo", {}, ({ guildInfo }) => {
      if (!guildInfo) return;
      this.guildInfo = guildInfo;
      this.redCheck();
      Dispatcher.dispatchEvent("GuildMain_update");
      Dispatcher.dispatchEvent("GuildApplyView_update");
      Dispatcher.dispatchEvent("GuildInfo_update");
      Dispatcher.dispatchEvent("guild_updateMembers");
      Dispatcher.dispatchEvent("guild_change");
    });
  }

  reqLeaveGuild() {
    RPCReq.send("Guild_LeaveGuild", {}, ({ result }) => {
      if (result) this.goHome(DynamicConfigData.Desc.guild_quitStr);
    });
  }

  reqDissolveGuild() {
    RPCReq.send("Guild_DissolveGuild", {}, ({ result }) => {
      if (result) this.goHome(DynamicConfigData.Desc.guild_dissolveStr);
    });
  }

  /**
   * Leaves both records alone. They change when `Guild_SyncPlayerGuildInfo` reports that the
   * player has no guild.
   */
  private goHome(text: string) {
    Dispatcher.dispatchEvent("Guild_close");
    RollTips.show(text);
    Dispatcher.dispatchEvent("MainUIView_TypeChange", "attr");
  }

  reqSignUp(onDonated: () => void) {
    RPCReq.purchase("Guild_SignUp", {}, ({ rewards, donateCount, level, exp }) => {
      // Without rewards nothing was donated, so neither the count nor the window may change.
      if (!rewards) return;
      // Must precede `onDonated`: the donation window reads `donationsLeft` there to decide
      // whether to close.
      if (this.guildData) Object.assign(this.guildData, { todayDonateCount: donateCount, isSign: true });
      if (this.guildInfo) Object.assign(this.guildInfo, { level, exp });
      this.reqGuildInfo();
      onDonated();
      // Uses the count patched above, so the red dot needn't wait for the reply to the query.
      this.redCheck();
    });
  }

  reqGuildMemberRecord() {
    RPCReq.sendQuery("Guild_GetGuildMemberRecord", {}, ({ recordInfo = [] }) => {
      // A map keeps the order of insertion, so with entries sorted from new to old, the days come
      // out newest first as well.
      const days = new Map<string, LogEntry[]>();
      // The sort is stable, so the reversal decides between entries of the same second: A and B at
      // 10 and C at 12 become C, B, A; without it, C, A, B. It also makes a copy, which leaves the
      // reply's array as it was.
      for (const entry of recordInfo.toReversed().sort((a, b) => b.sec - a.sec)) {
        const [date, time] = ["%m-%d", "%H:%M:%S"].map((part) => TimeLib.dateText(1000 * entry.sec, part));
        days.set(date, [...(days.get(date) ?? []), { ...entry, date, time }]);
      }
      Dispatcher.dispatchEvent("GuildLog_refresh", [...days.values()]);
    });
  }

  // For officers

  reqChangeNotice(notice: string, onChanged?: () => void) {
    this.change({ notice }, onChanged);
  }

  reqChangeHead(icon: number, onChanged?: () => void) {
    this.change({ icon }, onChanged);
  }

  /** Each tap sends a request at once; the last one counts. If it fails, the window shows the former setting again. */
  reqChangeJoin(joinInfo: JoinInfo, onChanged?: () => void) {
    // The local copy changes only after success, so a redraw from the model is enough to show the
    // former setting.
    RPCReq.sendNow(
      "Guild_SetGuildInfo",
      { joinInfo },
      () => this.applySettings({ joinInfo }, onChanged),
      () => Dispatcher.dispatchEvent("GuildApplyView_update"),
    );
  }

  reqEditGuild(newSettings: Partial<Settings>, onEnd: (hasChanged: boolean) => void) {
    // Collects only what differs from the guild's record and what the player has the right to
    // change. If notice and icon are given but the guild already has that icon, only the notice is
    // sent. If nothing remains, `onEnd` gets false and no request goes out.
    const changed: Partial<Settings> = {};
    const { notice, icon } = newSettings;
    if (
      notice !== undefined &&
      notice !== (this.guildInfo?.notice ?? "") &&
      this.getMyLimitById(GuildPrivilegeType.Notice)
    )
      changed.notice = notice;
    if (icon !== undefined && icon !== this.guildInfo?.icon && this.getMyLimitById(GuildPrivilegeType.Icon))
      changed.icon = icon;
    if (Object.keys(changed).length === 0) return onEnd(false);
    this.change(changed, () => onEnd(true));
  }

  /** Sends only the given settings: another officer may have changed the others meanwhile. */
  private change(settings: Partial<Settings>, onChanged?: () => void) {
    RPCReq.sendQueued("Guild_SetGuildInfo", settings, () => this.applySettings(settings, onChanged));
  }

  private applySettings(settings: Partial<Settings>, onChanged?: () => void) {
    // The fields have the same names in the request and in the guild's record, so they can be
    // copied over directly.
    if (this.guildInfo) Object.assign(this.guildInfo, settings);
    Dispatcher.dispatchEvent("guild_change");
    Dispatcher.dispatchEvent("GuildInfo_update");
    onChanged?.();
  }

  reqGuildRename(name: string, onRenamed?: () => void) {
    RPCReq.send("Guild_GuildRename", { name }, () => {
      if (this.guildInfo) this.guildInfo.name = name;
      onRenamed?.();
      Dispatcher.dispatchEvent("GuildEditView_updateHead");
      Dispatcher.dispatchEvent("GuildInfo_update");
    });
  }

  /** `type`: 1 accepts, 2 refuses. */
  reqApplyOperate(id: number, type: 1 | 2) {
    RPCReq.sendConcurrently(
      "Guild_ApplyOperate",
      { id, type },
      ({ result }) => {
        // A failed request reloads too, so that the list shows the applicants the server still
        // has.
        if (result) this.reqGuildInfo();
      },
      () => this.reqGuildInfo(),
    );
  }

  reqPositionOper(memberId: number, position: GuildPosition, onChanged?: () => void) {
    RPCReq.send("Guild_PositionOper", { memberId, position }, () => {
      // The record may have been replaced while the request was under way, so the member is looked
      // up only now and may be gone.
      const member = this.guildInfo?.memberMap[memberId];
      if (member) member.position = position;
      onChanged?.();
      Dispatcher.dispatchEvent("GuildInfo_update");
      Dispatcher.dispatchEvent("guild_updateMembers");
    });
  }

  reqTransferLeader(playerId: number, onDone?: () => void) {
    RPCReq.send("Guild_TransferLeader", { playerId }, ({ result }) => {
      if (!result) return;
      // Leadership and rights are read from the guild's record, so it is loaded anew. `onDone`
      // doesn't wait for that and may still find the former leader in the model.
      this.reqGuildInfo();
      onDone?.();
    });
  }

  reqKickMember(playerId: number, onDone?: () => void) {
    RPCReq.send("Guild_KickMember", { playerId }, ({ result }) => {
      if (!result) return;
      this.reqGuildInfo();
      onDone?.();
    });
  }
}

/**
 * Taken from the request's type, so a setting added there can pass through `change` and
 * `applySettings` without further declarations.
 */
type Settings = Requests["Guild_SetGuildInfo"]["request"];
