import { BaseModel, Dispatcher } from "#core";
import { DynamicConfigData, ModelManager, RankType, RedManager, serverTime } from "#game";
import { type ReplyBody, RPCReq } from "#net";

declare global {
  interface Models {
    GuildBossModel: GuildBossModel;
  }
}

export enum GuildBoxType {
  k_Normal = 1,
  k_Big = 2,
}

type BoxInfo = Pushes["Guild_GuildBossBoxInfo"];
type RankRow = Records["RankRow"];

/**
 * If a ticket for the guild's trial is due but hasn't arrived, the client asks the server for it, at most once in this
 * many seconds.
 */
const REQUEST_INTERVAL = 5;

/** The guild's trial: the player's tickets and best fight, and the boxes that members have won for the guild today. */
export class GuildBossModel extends BaseModel {
  /** Number of the player's tickets for the guild's trial. Each fight costs one. */
  bossTimes = 0;
  bossTimesRefresh = 0;
  /** When the player gets the next ticket for the guild's trial back, in seconds since 1970; 0 if none is missing. */
  bossTimesNextRefresh = 0;
  bossMaxDamage = 0;
  /** Normal and high boxes of the guild's trial that the player has opened today. */
  nBoxRewardTimes = 0;
  hBoxRewardTimes = 0;
  boxNumDic: Records["TrialBoxCount"][] = [];
  /** Fights in the guild's trial that have won boxes for the guild, newest first. */
  boxRecordList: Records["TrialBoxRecord"][] = [];
  /** Name of the guild member who has won the newest high box (the better of the two kinds) in the guild's trial. */
  fromName = "";
  rankInfo?: { rankData: RankRow[]; myRankData?: RankRow };
  /** The player's rewards for their last fight in the guild's trial. */
  rewardItemMap: Records["ResEntry"][] = [];
  private requestedAt = 0;

  // Data from the server

  loginPlayerDataShare({ guild }: Records["PlayerBaseData"]) {
    this.bossTimes = guild?.bossTimes ?? 0;
  }

  loginPlayerDataFinish() {
    this.load();
  }

  /**
   * Push: the player's own guild data. `GuildModel` handles this push first, so that `guildHave` is already up to date
   * here.
   */
  Guild_SyncPlayerGuildInfo(_event: string, { guild }: Pushes["Guild_SyncPlayerGuildInfo"]) {
    if (!guild) return;
    this.bossTimes = guild.bossTimes ?? 0;
    this.redCheck();
    Dispatcher.dispatchEvent("GuildBoss_update");
  }

  /** Updates the red dots, because a higher guild level lets members open more boxes of the guild's trial. */
  GuildInfo_update() {
    this.redCheck();
  }

  /** Push: a member has won boxes for the guild. */
  Guild_GuildBossBoxInfo(_event: string, info: BoxInfo) {
    this.updateBoxes(info);
  }

  Guild_createSuccess() {
    this.load();
  }

  serverTime_crossDay() {
    this.load();
  }

  /** Loads the player's tickets and the boxes of the guild's trial, so that the red dots are right after a login. */
  private load() {
    if (!ModelManager.GuildModel.guildHave) return this.redCheck();
    this.reqGuildBossInfo();
    this.reqGuildGetBoxInfo();
  }

  private updateBoxes({ boxInfo = [], boxRecordInfo = [] }: BoxInfo) {
    this.boxNumDic = boxInfo;
    this.boxRecordList = boxRecordInfo.toSorted((a, b) => b.sec - a.sec);
    const isHigh = ({ box = [] }: Records["TrialBoxRecord"]) =>
      box.some(({ boxId }) => boxId === GuildBoxType.k_Big);
    this.fromName = this.boxRecordList.find(isHigh)?.name ?? "";
    this.redCheck();
    Dispatcher.dispatchEvent("Guild_GuildGetBoxInfo");
  }

  // Reading

  /**
   * Number of tickets for the guild's trial that are left. The ticket of a fight whose result is still being sent
   * counts as used.
   */
  getFightTime() {
    return this.bossTimes - RPCReq.pendingBodies("Guild_EndGuildBoss").length;
  }

  /**
   * Whether the result of the last fight in the guild's trial hasn't arrived yet. It must be shown before the next
   * fight. If it hasn't arrived, a tap also shows a "one moment" toast.
   */
  isResultPending() {
    return RPCReq.mustWaitFor("Guild_EndGuildBoss");
  }

  getLimit() {
    return DynamicConfigData.t_FactionConst[0].ticketMax;
  }

  /** Number of boxes of this kind that the guild has won in its trial today. */
  getBoxNum(kind: GuildBoxType) {
    return this.boxNumDic.find(({ key }) => key === kind)?.value ?? 0;
  }

  getOpened(kind: GuildBoxType) {
    return kind === GuildBoxType.k_Big ? this.hBoxRewardTimes : this.nBoxRewardTimes;
  }

  getGuildConfig() {
    return DynamicConfigData.t_Faction[ModelManager.GuildModel.level || 1];
  }

  /** Maximum number of boxes of this kind from the guild's trial that a member may open per day. */
  getBoxLimit(kind: GuildBoxType) {
    const { highBoxMax, normalBoxMax } = this.getGuildConfig();
    return kind === GuildBoxType.k_Big ? highBoxMax : normalBoxMax;
  }

  getBoxTypes() {
    return [GuildBoxType.k_Big, GuildBoxType.k_Normal];
  }

  getBoxHistorys() {
    return this.boxRecordList;
  }

  getHurtRanks() {
    return this.rankInfo?.rankData ?? [];
  }

  /**
   * The player's row in the damage ranking of the guild's trial. If the server hasn't sent it, it is made from the
   * player's own data.
   */
  getMyHurtRankInfo(): RankRow {
    const { username, userid, head, level, useAppearance } = ModelManager.PlayerModel;
    const row = this.rankInfo?.myRankData ?? {
      id: userid,
      name: username,
      level,
      value: 0,
      valueStr: "0",
      rank: 0,
      combat: ModelManager.PlayerRoleModel.combat,
      head,
      miniPlayer: { useAppearance },
    };
    row.rank ||= this.getHurtRanks().findIndex(({ id }) => id === userid) + 1;
    return row;
  }

  /**
   * Whether the player has joined the guild today. New members can't open the boxes of the guild's trial until
   * tomorrow, and get no red dots.
   */
  private get isNewcomer() {
    const joined = ModelManager.GuildModel.getJoinGuildTime();
    return joined === 0 || ModelManager.ServerTimeModel.getDay(joined) === 0;
  }

  private redCheck() {
    const takesPart = ModelManager.GuildModel.guildHave && !this.isNewcomer;
    const canOpen = (kind: GuildBoxType) =>
      Math.min(this.getBoxNum(kind), this.getBoxLimit(kind)) > this.getOpened(kind);
    RedManager.updateValue("M_GUILD_boxReward", takesPart && this.getBoxTypes().some(canOpen));
    RedManager.updateValue("M_GUILD_fightNum", takesPart && this.bossTimes > 0);
  }

  // Requests

  reqGuildBossInfo(onReply?: () => void) {
    RPCReq.sendQuery(
      "Guild_GuildBossInfo",
      {},
      ({ bossMaxDamage = 0, bossTimesNextRefresh = 0, ...counts }) => {
        Object.assign(this, counts, { bossMaxDamage, bossTimesNextRefresh });
        this.redCheck();
        onReply?.();
        Dispatcher.dispatchEvent("GuildMain_update");
        Dispatcher.dispatchEvent("GuildBoss_update");
      },
    );
  }

  /**
   * Loads the number of tickets for the guild's trial. Called repeatedly once the countdown to the next ticket has
   * ended, because the server's clock may be slightly behind; sends at most one request every few seconds.
   */
  reloadTickets() {
    const now = serverTime();
    if (now - this.requestedAt < REQUEST_INTERVAL || RPCReq.isPending("Guild_GuildBossInfo")) return;
    this.requestedAt = now;
    this.reqGuildBossInfo();
  }

  reqEnterGuildBoss(damage: string, level: number, battleTime: number, onPaid: () => void) {
    const onReply = (reply: ReplyBody<"Guild_EndGuildBoss">) => {
      this.bossTimes = reply.challengeCount;
      this.bossMaxDamage = reply.bossMaxDamage;
      this.bossTimesRefresh = reply.bossTimesRefresh || this.bossTimesRefresh;
      this.bossTimesNextRefresh = reply.bossTimesNextRefresh || this.bossTimesNextRefresh;
      this.rewardItemMap = onePerCode(reply.reward ?? []);
      onPaid();
      this.reqGuildBossInfo();
      this.reqGuildBossRank(RankType.GuildCopyDamage);
      this.redCheck();
    };
    RPCReq.sendReliably("Guild_EndGuildBoss", { battleTime, score: Number(damage) || 0, id: level }, onReply);
  }

  reqGuildGetBoxRewared(type: GuildBoxType) {
    RPCReq.sendConcurrently("Guild_GuildBossRewared", { type }, (opened) => {
      Object.assign(this, opened);
      this.redCheck();
      Dispatcher.dispatchEvent("Guild_GuildGetBoxInfo");
    });
  }

  reqGuildGetBoxInfo() {
    RPCReq.sendQuery("Guild_GuildGetBoxInfo", {}, (info) => this.updateBoxes(info));
  }

  reqGuildBossRank(rankType: RankType) {
    const { RankModel } = ModelManager;
    RankModel.reqGetRankData(rankType, () => {
      this.rankInfo = {
        rankData: RankModel.getRankList(rankType),
        myRankData: RankModel.getMyRank(rankType, true),
      };
      Dispatcher.dispatchEvent("GuildBossRank_update");
    });
  }
}

/**
 * Merges rewards with the same item code into one entry. A further reward's amount is only added if it has an extra
 * amount (`amountEx`); otherwise the reward is left out.
 */
function onePerCode(entries: readonly Records["ResEntry"][]) {
  const byCode = new Map<number, Records["ResEntry"]>();
  for (const entry of entries) {
    const first = byCode.get(entry.code);
    if (!first) byCode.set(entry.code, { ...entry });
    else if (entry.amountEx) first.amount += entry.amount;
  }
  return [...byCode.values()];
}
