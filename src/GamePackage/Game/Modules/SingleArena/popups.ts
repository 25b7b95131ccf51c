import { LayerDepth, StringUtil } from "#core";
import {
  AppearanceType,
  BindManager,
  CountChooser,
  DynamicConfigData,
  GameResType,
  ItemCell,
  ItemsUtil,
  ModelManager,
  PathConfiger,
  type ResEntry,
  RollTips,
  showName,
  TimeLib,
  windowOf,
} from "#game";
import { RPCReq } from "#net";
import type { Part } from "#uikit";
import { DuelRecords } from "../Arena/DuelRecords";

export class SingleArenaRecordView extends DuelRecords {
  protected load(show: (reply: { records?: Records["DuelRecord"][] }) => void) {
    RPCReq.send("SingleArena_QueryBattleRecord", {}, show);
  }
}

type Band = Tables["SingleArenaReward"][number];

enum Term {
  Day = 1,
  Season = 2,
}

/** Seconds before a settling from which one can't count on another fight. */
const LAST_CALL = 1800;
const MEDALS = 3;

/** What each place pays, by the day and by the season, and what the player's would. */
export class SingleArenaRankRewardView extends windowOf("Arena/ArenaRankRewardView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { daily, season, list_tab } = this.ui;
    drawPage(daily, Term.Day);
    drawPage(season, Term.Season);
    for (const [page, tab] of list_tab.getRows().entries())
      tab.addClickListener(() => this.turn({ typeCtrl: page }));
    list_tab.selectedIndex = 0;
    this.drawTimes();
    this.schedule(() => this.drawTimes(), 1);
  }

  private drawTimes() {
    const { daily, season } = this.ui;
    const untilMidnight =
      TimeLib.getNextCrossTime() - LAST_CALL - ModelManager.ServerTimeModel.getServerTime();
    daily.ui.txt_time.text = timeText(untilMidnight);
    season.ui.txt_time.text = timeText(ModelManager.ArenaModel.singleTimeLeft);
  }
}

export const timeText = (left: number) =>
  left > 0 ? TimeLib.GetTimeFormatDay1(left) : DynamicConfigData.Desc.arena_desc15;

const rangeOf = ({ min, max }: Band) => (min === max ? `${min}` : `${min}-${max}`);

function drawPage({ ui }: Part<"Arena/BandPage">, term: Term) {
  const { arena_desc4, arena_desc5, arena_desc8, arena_desc13 } = DynamicConfigData.Desc;
  const { mySingleRank: place } = ModelManager.ArenaModel;
  const bands = Object.values(DynamicConfigData.SingleArenaReward[term]);
  const own = bands.find(({ min, max }) => min <= place && place <= max);
  const last = Math.max(...bands.map(({ max }) => max));
  ui.txt_myRank.text = place > 0 ? StringUtil.format(arena_desc5, place) : "";
  ui.txt_noRank.text = place > 0 ? "" : StringUtil.format(arena_desc8, last);
  ui.txt_curRankReward.text = !own
    ? ""
    : own.min === own.max
      ? StringUtil.format(arena_desc13, own.min)
      : StringUtil.format(arena_desc4, own.min, own.max);
  ItemCell.fill(ui.list_own, own?.reward);
  ui.list_bands.fill(bands, drawBand);
}

function drawBand(row: Part<"Arena/RewardBand">, band: Band, index: number) {
  const { ui } = row;
  const place = index + 1;
  const hasMedal = place <= MEDALS;
  row.turn({ rankCtrl: hasMedal ? place : "other" });
  if (hasMedal) ui.rankIcon.url = `UI/Rank/Rank_img_${place}.png`;
  ui.txt_rank.text = hasMedal ? `${place}` : rangeOf(band);
  ItemCell.fill(ui.list_reward, band.reward);
  const title =
    band.titleReward && DynamicConfigData.AppearanceActive[AppearanceType.Title][band.titleReward];
  ui.title.visible = !!title;
  if (!title) return;
  ui.title.ui.titleIcon.url = PathConfiger.getApperanceIcon(title.icon);
  ui.title.ui.txt_title.text = title.name;
}

/** Further tickets, each dearer than the one before. */
export class SingleArenaBuyItemView extends CountChooser {
  private readonly bought = ModelManager.ArenaModel.singleBuyTimes;
  private readonly prices = Object.values(DynamicConfigData.SingleArenaPurchase)
    .slice(this.bought)
    .map(({ cost }) => cost[0]);

  override _initUI() {
    const row = DynamicConfigData.t_item[ModelManager.ArenaModel.singleTicket];
    BindManager.bindItemCell(this.ui.itemCell).setData(row.code, GameResType.Item, "");
    showName(this.ui.txt_name, row);
    this.ui.txt_desc.text = row.descStr;
    this.offer(this.affordable);
  }

  protected get price(): ResEntry {
    return this.prices[0] ?? DynamicConfigData.SingleArenaPurchase[1].cost[0];
  }

  /** Of so many, each at its own price. */
  private priceOf(count: number) {
    return this.prices.slice(0, count).reduce((sum, { amount }) => sum + amount, 0);
  }

  protected override get affordable() {
    const held = Number(ItemsUtil.held(this.price));
    return this.prices.filter((_, i) => this.priceOf(i + 1) <= held).length;
  }

  protected override get total() {
    return { ...this.price, amount: `${this.priceOf(this.count)}` };
  }

  protected buy() {
    const { arena_desc14, research_buySuccess } = DynamicConfigData.Desc;
    if (this.prices.length === 0) {
      RollTips.show(arena_desc14);
      return this.closeView();
    }
    if (!ModelManager.PlayerModel.isCostEnough([this.total])) return;
    const close = this.whileOpen(() => this.closeView());
    RPCReq.purchase(
      "SingleArena_BuyTimes",
      { curTimes: this.bought + 1, num: this.count },
      ({ buyTimes }) => {
        close();
        ModelManager.ArenaModel.singleBuyTimes = buyTimes;
        RollTips.show(research_buySuccess);
      },
    );
  }
}
