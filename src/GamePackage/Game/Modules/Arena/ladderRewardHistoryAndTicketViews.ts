/*
 * Holds the ladder's pop-ups for claiming rewards, viewing all rewards and past duels, buying
 * tickets and revealing the rank tier. They share the arena model, which answers their questions
 * and sends their requests. A reward window that closes asks the model for the next one, so
 * several rewards follow one another. The first look at the rank tier also gives the player a
 * line-up if they have none.
 */
import { FileCacheManager, LayerDepth, Scheduler, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  GameResType,
  ItemCell,
  ItemsUtil,
  MathUtil,
  ModelManager,
  PathConfiger,
  RankType,
  type ResEntry,
  RollTips,
  showItemName,
  TimeLib,
  windowOf,
} from "#game";
import type { DuelHistory } from "./ArenaModel";
import { DuelRecordsWindow } from "./DuelRecordsWindow";
import { type BandPage, RankRewardsWindow } from "./RankRewardsWindow";
import { RankTierRevealWindow } from "./RankTierRevealWindow";

const SECONDS_BETWEEN_REWARDS = 0.1;

/** The ladder's rewards are claimed in one window after the other. */
abstract class RewardWindow extends windowOf("Arena/ArenaRewardView") {
  /**
   * Declared only for its type. A normal field could overwrite the arguments that the base class
   * holds with undefined.
   */
  declare _args: { type: number };
  override _rootDepth = LayerDepth.PopWindow;
  protected readonly model = ModelManager.ArenaModel;

  protected showReward(reward: readonly ResEntry[] | undefined) {
    ItemCell.fill(this.ui.list, reward);
    // Passed to the request as its callback, so the tap itself doesn't close the window.
    const close = this.whileOpen(() => this.closeView());
    this.ui.btn_get.addClickListener(() => this.model.reqGetReward(this._args.type, close));
  }

  override _exit() {
    // Runs on the global scheduler since this window is closing. The next reward is looked for
    // only if the player is still in one of the arena windows by then.
    Scheduler.scheduleOnce(SECONDS_BETWEEN_REWARDS, () => {
      if (["ArenaView", "ArenaMainView"].some((name) => ViewManager.isOpenView(name)))
        ModelManager.ArenaModel.checkOpenRewardView();
    });
  }
}

/** For the player's place at the end of a day. */
export class ArenaDailyRewardView extends RewardWindow {
  override _initUI() {
    const { arena_desc5, arena_desc9, arena_desc10 } = DynamicConfigData.Desc;
    const { rank = 0 } = this.model.playerInfo ?? {};
    // If no reward is found, the place itself serves as both ends. Place 7 in a band from 4 to 10
    // is described as "4 to 10", a band of one place by that place alone.
    const { min = rank, max = rank, reward } = this.model.getRankReward(rank) ?? {};
    this.ui.sign.setPages({ kind: "day" });
    this.ui.sign.ui.txt_rank.text = StringUtil.format(arena_desc5, rank);
    this.ui.txt_desc.text =
      min === max ? StringUtil.format(arena_desc10, max) : StringUtil.format(arena_desc9, min, max);
    this.showReward(reward);
  }
}

/** For the player's rank tier (dan) in a past season. */
export class ArenaRewardView extends RewardWindow {
  override _initUI() {
    // The tier of the past season, not the current one; tier 1 if none is known.
    const dan = this.model.playerInfo?.lastDan ?? 1;
    const { rank: name } = DynamicConfigData.t_Arena[dan];
    const { ui } = this.ui.sign;
    this.ui.sign.setPages({ kind: "season" });
    ui.icon.url = PathConfiger.getArenaTitlePath(dan);
    ui.txt_title.text = name;
    this.ui.txt_desc.text = StringUtil.format(DynamicConfigData.Desc.arena_desc11, name);
    this.showReward(this.model.getSeasonReward());
  }
}

/** Daily rewards by place, and season rewards by rank tier (dan). */
export class ArenaRankRewardView extends RankRewardsWindow {
  protected readonly board = RankType.Arena;
  private readonly model = ModelManager.ArenaModel;

  /** `ArenaModel.myRank` may be the place in the other arena. */
  protected get place() {
    return ModelManager.RankModel.getMyRank(this.board).rank ?? 0;
  }

  /**
   * The daily bands depend on the player's rank tier. The season list can stay empty because
   * drawSeason is overridden here and doesn't read it.
   */
  protected get bands() {
    return { daily: Object.values(DynamicConfigData.t_ArenaDailyReward[this.model.getCurBan()]), season: [] };
  }

  protected get ends() {
    return { daily: TimeLib.getNextCrossTime(), season: this.model.nextTime };
  }

  /**
   * Replaces the bands of places by one row for each rank tier. It runs at each redraw, after the
   * general notes have been set, so the ladder's own notes for both pages win.
   */
  protected override drawSeason({ ui }: BandPage) {
    const { t_Arena, t_ArenaReward, Desc } = DynamicConfigData;
    const dan = this.model.getCurBan();
    this.ui.daily.ui.txt_note.text = Desc.ladder_dailyClaim;
    ui.txt_note.text = Desc.ladder_seasonClaim;
    ui.txt_myRank.text = t_Arena[dan].rank;
    ui.txt_curRankReward.text = Desc.ladder_ownDan;
    ItemCell.fill(ui.list_own, t_ArenaReward[dan].stagereward);
    ui.list_bands.fill(Object.values(t_ArenaReward), (row, { rank, stagereward }) => {
      row.setPages({ rankCtrl: "dan" });
      // Here rank is the number of a tier, not a place, so it is compared with the player's tier.
      row.ui.slip.setPages({ own: rank === dan ? "yes" : "no" });
      row.ui.title.visible = false;
      BindManager.bindArenaTitle(row.ui.dan).setData(rank);
      ItemCell.fill(row.ui.list_reward, stagereward);
    });
  }
}

export class ArenaRecordView extends DuelRecordsWindow {
  protected load(show: (reply: DuelHistory) => void) {
    ModelManager.ArenaModel.reqRecords(show);
  }
}

/** Sells tickets one at a time. Each costs more than the one before. */
export class ArenaBuyItemView extends windowOf("Arena/ArenaBuyItemView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.ArenaModel;

  override _initUI() {
    const { buttons, itemCell, txt_desc, txt_name } = this.ui;
    const { arena_noBuyTimes } = DynamicConfigData.Desc;
    const ticket = DynamicConfigData.t_item[this.model.ticket];
    showItemName(txt_name, ticket);
    txt_desc.text = ticket.descStr;
    BindManager.bindItemCell(itemCell).setData(this.model.ticket, GameResType.Item, "");
    buttons.ui.btn_ok.addClickListener(() => this.buy());
    buttons.ui.btn_okFull.addClickListener(() => RollTips.show(arena_noBuyTimes));
    // Fills in all that changes with a purchase, by the same path as later updates.
    this.arena_buyTimesChanged();
  }

  /**
   * The table is keyed by the ticket's number for the day, from 1: with 2 bought, entry 3 is the
   * next price. Undefined once all are sold, which the callers must check.
   */
  private get price() {
    return DynamicConfigData.t_ArenaTimesBuy[this.model.getBuyTimes() + 1]?.cost[0];
  }

  /** Also called on a new day, when the first ticket is cheap again. */
  ArenaView_update() {
    this.arena_buyTimesChanged();
  }

  arena_buyTimesChanged() {
    const { arena_desc1, arena_desc2 } = DynamicConfigData.Desc;
    const { buttons, costItem, tallies, txt_held, txt_num } = this.ui;
    const prices = Object.values(DynamicConfigData.t_ArenaTimesBuy);
    // With 2 of 5 bought, the first two tallies are marked as sold and the text shows 2 and 5.
    const [bought, max] = [this.model.getBuyTimes(), prices.length];
    const isFull = bought >= max;
    tallies.fill(prices, (tally, _price, i) => tally.setPages({ sold: i < bought ? "yes" : "no" }));
    buttons.setPages({ fullCtrl: isFull ? "full" : "free" });
    txt_num.text = StringUtil.format(isFull ? arena_desc2 : arena_desc1, bought, max);
    costItem.visible = txt_held.visible = !!this.price;
    // When sold out there is no cost to draw; the cost and the amount held were hidden just above.
    if (!this.price) return;
    const { type, code, amount } = this.price;
    BindManager.bindCostItem(costItem).setData(type, code, amount, true);
    this.money_change();
  }

  /**
   * Also called at the end of each redraw, since the next ticket's currency decides which amount
   * is shown.
   */
  money_change() {
    if (!this.price) return;
    const held = MathUtil.toMoneyStr(ItemsUtil.spendableAmount(this.price));
    this.ui.txt_held.text = StringUtil.format(DynamicConfigData.Desc.bag_owned, held);
  }

  private buy() {
    // Checks the price first, so that a sold-out day never gets as far as the request.
    if (this.price && ModelManager.PlayerModel.isCostEnough([this.price])) this.model.reqBuyTimes();
  }
}

/**
 * Key of a flag saved on the device. It must stay as it is, or devices that have the flag would
 * lose it.
 */
const TEAM_SET = "arean_setTeam";

/** Opened when the player first visits the ladder, and after their rank tier (dan) has changed. */
export class ArenaTipsView extends RankTierRevealWindow {
  private readonly model = ModelManager.ArenaModel;

  override _initUI() {
    const dan = this.model.getCurBan();
    // Cleared as soon as the window opens, whether or not the player waits for the countdown.
    this.model.isNew = false;
    this.reveal(dan, DynamicConfigData.t_Arena[dan].rank);
    this.setFirstTeam();
  }

  /** Never replaces a line-up that the player has chosen, on this or another device. */
  private setFirstTeam() {
    // The flag spares later visits the check. Without it, a line-up that already exists is kept
    // and merely noted, and only an empty one is filled automatically.
    if (FileCacheManager.getBoolForKey(TEAM_SET, false)) return;
    // For a new line-up this runs as the request's callback, so the flag isn't set before then.
    const remember = () => FileCacheManager.setBoolForKey(TEAM_SET, true);
    if (this.model.getTeamData().length > 0) remember();
    else this.model.reqSetTeamData(this.model.oneKeyEquipTeam(), remember);
  }

  override _exit() {
    // Goes on with the visit to the ladder, but only if its window is still open behind this one.
    if (ViewManager.isOpenView("ArenaView")) this.model.visit();
  }
}
