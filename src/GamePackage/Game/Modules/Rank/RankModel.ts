/*
 * Keeps the latest rows of each ranking and answers who stands where. A reply stores the list and
 * the player's own row, then dispatches an event for the screens, which read the data back through
 * the getters. Places are worked out from the list on first demand and dropped when a new list
 * arrives. The model also sets what a tap on a row opens and words the score of some rankings.
 */
import { BaseModel, Dispatcher, Scheduler, StringUtil, ViewManager } from "#core";
import {
  DynamicConfigData,
  KEEP_OPENER_VISIBLE,
  MathUtil,
  ModelManager,
  openProfileOnTap,
  PlayerFigure,
  playerRow,
  RankConfiger,
  RankType,
  ROW_TAP,
  SETTLING,
} from "#game";
import { RPCReq } from "#net";
import type { UIObject } from "#uikit";

declare global {
  interface Models {
    RankModel: RankModel;
  }

  interface EventNames {
    Rank_GetRankData: [type: RankType];
    /** A new day has begun, which changes many rankings. Open screens request theirs again. */
    Rank_outdated: [];
  }
}

export type RankRow = Records["RankRow"];

/** Not used in this repository. */
export const RankServerType = {
  k_Level: RankType.Chapter,
  k_guild: RankType.GuildCombat,
  k_arena: RankType.SingleArena,
} as const;

/** Seconds. The server's clock may be slightly late. */
const MIDNIGHT_MARGIN = 2;

/** The static functions are for patch scripts. */
export class RankModel extends BaseModel {
  /**
   * These are copied once, when the class is evaluated, so `PlayerFigure` must be loaded by then.
   * Called as `RankModel.x()`, they run with `RankModel` as `this`.
   */
  static readonly getSpineName = PlayerFigure.getSpineName;
  static readonly getAppearanceId = PlayerFigure.getAppearanceId;
  static readonly getAppearanceLevel = PlayerFigure.getAppearanceLevel;
  static readonly addSpines = PlayerFigure.addSpines;
  static readonly addPlayer = PlayerFigure.addPlayer;
  static readonly addMount = PlayerFigure.addMount;
  static readonly addHiddenWeapons = PlayerFigure.addHiddenWeapons;
  static readonly addBackDecoration = PlayerFigure.addBackDecoration;
  static readonly addGodEquip = PlayerFigure.addGodEquip;
  static readonly setScales = PlayerFigure.setScales;
  static readonly addCompleteFun = PlayerFigure.addCompleteFun;

  /**
   * In the server's order, which decides the places. The rows have already passed through
   * `getRankItem`.
   */
  private rankInfosDic = new Map<RankType, RankRow[]>();
  /**
   * Undefined is stored if the last reply had no row for the player.
   */
  private myRankInfosDic = new Map<RankType, RankRow | undefined>();
  /** By ranking and player id. Stored because the chat needs a rank for every message. */
  private playerRankDic = new Map<RankType, Map<number, number>>();

  serverTime_crossDay() {
    // A request sent at once could still be answered with the old day's rankings.
    Scheduler.scheduleOnce(MIDNIGHT_MARGIN, () => Dispatcher.dispatchEvent("Rank_outdated"));
  }

  /**
   * Both parts are stored before the event and the callback, so whoever reacts to them reads the
   * new list together with the new own row.
   */
  reqGetRankData(rankType: RankType, callback?: () => void) {
    RPCReq.sendQuery("Rank_GetRankData", { rankType }, ({ rankData, myRankData }) => {
      this.setRankDataList(rankType, rankData);
      this.setMyRankData(rankType, myRankData);
      Dispatcher.dispatchEvent("Rank_GetRankData", rankType);
      callback?.();
    });
  }

  /**
   * A reply without rows empties the ranking instead of keeping the old list.
   */
  setRankDataList(type: RankType, rows: RankRow[] = []) {
    this.rankInfosDic.set(
      type,
      rows.map((row) => this.getRankItem(row, type)),
    );
    // Without this, `getPlayerRank` would go on answering from the previous list.
    this.playerRankDic.delete(type);
  }

  /**
   * A missing row replaces an older one, so an outdated rank doesn't survive. A type of 0 is
   * ignored.
   */
  setMyRankData(type: RankType, row?: RankRow) {
    if (type) this.myRankInfosDic.set(type, row && this.getRankItem(row, type));
  }

  getRankList(type: RankType) {
    return this.rankInfosDic.get(type) ?? [];
  }

  /**
   * Without `onlyStored` there is always a row, if need be one made up from the player's own data.
   */
  getMyRank(type: RankType): RankRow;
  getMyRank(type: RankType, onlyStored: boolean): RankRow | undefined;
  getMyRank(type: RankType, onlyStored = false) {
    const row = this.myRankInfosDic.get(type) ?? (onlyStored ? undefined : rowWithoutScore(type));
    // A rank from the server stays; only 0 or a missing one is looked up in the list. If the
    // server sent 0 and the player is second in the list, the rank becomes 2 and remains in the
    // stored row until the next `setMyRankData`. Guild rankings are left out, because their rows
    // carry guild ids, among which a player's id has no meaning.
    if (row && !RankConfiger.isOfGuilds(type))
      row.rank ||= this.getPlayerRank(ModelManager.PlayerModel.userid, type);
    return row;
  }

  /** From 1; 0 if the player isn't in this ranking. */
  getPlayerRank(playerId?: number, type?: RankType) {
    // 0 is no valid id or type, so nothing is looked up or stored for it.
    if (!playerId || !type) return 0;
    const places =
      this.playerRankDic.get(type) ?? new Map(this.getRankList(type).map(({ id }, index) => [id, index + 1]));
    // The list is walked once, and later calls only read the map. Rows with ids 6 and 5 give
    // places 1 and 2, whatever `rank` they carry. If an id occurs twice, its later place counts.
    this.playerRankDic.set(type, places);
    return places.get(playerId) ?? 0;
  }

  getRankItem(row: RankRow, type?: RankType) {
    return playerRow(row, type);
  }

  setClick(target: UIObject, row?: RankRow, type = RankType.GuildCopyDamage) {
    if (!RankConfiger.isOfGuilds(type)) return openProfileOnTap(target, row);
    // List items are reused for other rows, so the previous tap has to go first, or one tap would
    // open several guilds. It is removed even if the new row gets none.
    target.removeClickListener(ROW_TAP);
    // Neither a row without an id nor the player's own guild reacts to taps.
    if (row?.id && row.id !== ModelManager.GuildModel.getGuildId())
      target.addClickListener(
        () => ViewManager.open("GuildDetailView", { guildId: row.id, ...KEEP_OPENER_VISIBLE }),
        ROW_TAP,
      );
  }

  /** The value by which the ranking is sorted, as text. Empty for rankings that `RankServerView` doesn't show. */
  getAttrrName({ value = 0, valueStr }: RankRow, type: RankType) {
    const { Rank_txt1, Rank_txt2, Rank_txt3 } = DynamicConfigData.Desc;
    if (type === RankType.Chapter) return StringUtil.format(Rank_txt1, value);
    if (type === RankType.SingleArena) return StringUtil.format(Rank_txt2, value);
    // This ranking is worded from `valueStr` instead of `value`; an empty or missing text counts
    // as "0".
    if (type === RankType.GuildCombat)
      return StringUtil.format(Rank_txt3, MathUtil.toShortBigStr(valueStr || "0"));
    const name = type === RankType.WarriorSpirit ? RankConfiger.getAttrName2(type) : "";
    // An empty name is returned as it is, so no lone ":0" appears.
    return name && `${name}:${value}`;
  }

  /** @published */
  getRoleSpineDelay() {
    return SETTLING;
  }
}

/**
 * Stands in for an own row that the server hasn't sent. It is built anew on each call, so
 * `getMyRank` can write a rank into it without changing stored data. The rank 0 makes `getMyRank`
 * search the list. For guild rankings, id and name are the guild's, with a fixed text if there is
 * no name.
 */
function rowWithoutScore(type: RankType): RankRow {
  const { userid, username, head, level, useAppearance } = ModelManager.PlayerModel;
  const isGuild = RankConfiger.isOfGuilds(type);
  const { GuildModel } = ModelManager;
  return {
    id: isGuild ? GuildModel.getGuildId() : userid,
    name: isGuild ? GuildModel.getGuildName() || DynamicConfigData.Desc.Rank_txt4 : username,
    combat: ModelManager.PlayerRoleModel.combat,
    head,
    level,
    miniPlayer: { useAppearance },
    value: 0,
    valueStr: "0",
    rank: 0,
    fashionable: 0,
    serverId: 0,
    guildIcon: 0,
  };
}
