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

/** Seconds, while a ticket is due. */
const REQUEST_INTERVAL = 5;

/** The guild's trial, in which members win boxes for the whole guild. */
export class GuildBossModel extends BaseModel {
  /** Tickets. A fight costs one, unless the player leaves it. */
  bossTimes = 0;
  bossTimesRefresh = 0;
  /** When the next ticket comes back, in seconds since 1970; 0 if none is missing. */
  bossTimesNextRefresh = 0;
  bossMaxDamage = 0;
  /** Normal and high boxes that the player has opened today. */
  nBoxRewardTimes = 0;
  hBoxRewardTimes = 0;
  boxNumDic: Records["TrialBoxCount"][] = [];
  /** Fights that have won boxes for the guild, newest first. */
  boxRecordList: Records["TrialBoxRecord"][] = [];
  /** The member who has won the newest high box. */
  fromName = "";
  rankInfo?: { rankData: RankRow[]; myRankData?: RankRow };
  /** For the player's last fight. */
  rewardItemMap: Records["ResEntry"][] = [];
  private requestedAt = 0;

  // Events

  loginPlayerDataShare({ guild }: Records["PlayerBaseData"]) {
    this.bossTimes = guild?.bossTimes ?? 0;
  }

  loginPlayerDataFinish() {
    this.load();
  }

  /** `GuildModel` handles this push first, so `guildHave` is already up to date. */
  Guild_SyncPlayerGuildInfo(_event: string, { guild }: Pushes["Guild_SyncPlayerGuildInfo"]) {
    if (!guild) return;
    this.bossTimes = guild.bossTimes ?? 0;
    this.redCheck();
    Dispatcher.dispatchEvent("GuildBoss_update");
  }

  /** A higher guild level lets members open more boxes. */
  GuildInfo_update() {
    this.redCheck();
  }

  /** A member has won boxes for the guild. */
  Guild_GuildBossBoxInfo(_event: string, info: BoxInfo) {
    this.updateBoxes(info);
  }

  Guild_createSuccess() {
    this.load();
  }

  /** Shortly after midnight: on a fast clock, the server would still reply with yesterday's counts. */
  Rank_outdated() {
    this.load();
  }

  /** Otherwise the red dots would only be right once a window has asked for these data. */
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

  /** Tickets left. The server takes one when it gets a fight's result. */
  getFightTime() {
    return this.bossTimes - RPCReq.pendingBodies("Guild_EndGuildBoss").length;
  }

  /**
   * The last fight's result must be shown before the next fight. While it is pending, this also shows a "one moment"
   * toast.
   */
  isResultPending() {
    return RPCReq.mustWaitFor("Guild_EndGuildBoss");
  }

  getLimit() {
    return DynamicConfigData.t_FactionConst[0].ticketMax;
  }

  /** Won by the guild today. */
  getBoxNum(kind: GuildBoxType) {
    return this.boxNumDic.find(({ key }) => key === kind)?.value ?? 0;
  }

  getOpened(kind: GuildBoxType) {
    return kind === GuildBoxType.k_Big ? this.hBoxRewardTimes : this.nBoxRewardTimes;
  }

  getGuildConfig() {
    return DynamicConfigData.t_Faction[ModelManager.GuildModel.level || 1];
  }

  /** How many a member may open per day. */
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

  /** Members can't open boxes on the day on which they join. */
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

  /** Called once a second while a ticket is due but hasn't arrived. */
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

function onePerCode(entries: readonly Records["ResEntry"][]) {
  const byCode = new Map<number, Records["ResEntry"]>();
  for (const entry of entries) {
    const first = byCode.get(entry.code);
    if (!first) byCode.set(entry.code, { ...entry });
    else if (entry.amountEx) first.amount += entry.amount;
  }
  return [...byCode.values()];
}
