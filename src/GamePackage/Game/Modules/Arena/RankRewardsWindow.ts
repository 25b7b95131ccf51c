import { LayerDepth, StringUtil } from "#core";
import {
  DynamicConfigData,
  displayName,
  hasMedal,
  ItemCell,
  ModelManager,
  type RankType,
  type ResEntry,
  serverTime,
  showClickablePlayerHead,
  showMedal,
  showTitleTag,
  TimeLib,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import type { RankRow } from "../Rank/RankModel";

/** What some places of a board pay. */
export interface RankBand {
  min: number;
  max: number;
  reward: readonly ResEntry[];
  /** The title that comes with it; 0 for none. */
  titleReward?: number;
}

/** What is left of a time, or dashes. */
export const timeLeftText = (seconds: number) =>
  seconds > 0 ? TimeLib.GetTimeFormatDay1(seconds) : DynamicConfigData.Desc.arena_desc15;

/** So many heads have room beside a reward of one thing, and of several. */
const HEADS = { one: 5, several: 3 };

/** Base of the windows that tell what each place of an arena pays, and what the player's would. */
export abstract class RankRewardsWindow extends windowOf("Arena/ArenaRankRewardView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = "UI/Arena/rewards.png";

  protected abstract readonly board: RankType;
  /** 0 for a player who isn't on the board. */
  protected abstract get place(): number;
  protected abstract get bands(): { daily: readonly RankBand[]; season: readonly RankBand[] };
  /** Server seconds of the two settlings. */
  protected abstract get ends(): { daily: number; season: number };

  override _initUI() {
    const { daily, list_tab, season } = this.ui;
    const { RankModel } = ModelManager;
    for (const { ui } of [daily, season]) {
      ui.board.ui.loader_title.url = this.backgroundPath;
      ui.list_bands.setArrow({ bottomArrowp: ui.more });
    }
    this.drawPages();
    if (this.holders.length === 0)
      RankModel.reqGetRankData(
        this.board,
        this.whileOpen(() => this.drawPages()),
      );
    for (const [page, tab] of list_tab.getRows().entries())
      tab.addClickListener(() => this.setPages({ typeCtrl: page }));
    list_tab.selectedIndex = 0;
    this.drawTimes();
    this.schedule(() => this.drawTimes(), 1);
  }

  /** Who has the places now. */
  private get holders() {
    return ModelManager.RankModel.getRankList(this.board);
  }

  private drawPages() {
    const { arena_dailyMail, arena_seasonMail } = DynamicConfigData.Desc;
    this.ui.daily.ui.txt_note.text = arena_dailyMail;
    this.ui.season.ui.txt_note.text = arena_seasonMail;
    drawPage(this.ui.daily, this.bands.daily, this.place, this.holders);
    this.drawSeason(this.ui.season);
  }

  /** A contest whose season doesn't pay by place shows what it does pay by. */
  protected drawSeason(page: BandPage) {
    drawPage(page, this.bands.season, this.place, this.holders);
  }

  private drawTimes() {
    const now = serverTime();
    for (const term of ["daily", "season"] as const)
      this.ui[term].ui.txt_time.text = timeLeftText(this.ends[term] - now);
  }
}

export type BandPage = Part<"Arena/BandPage">;

const isOne = ({ min, max }: RankBand) => min === max;

function drawPage({ ui }: BandPage, bands: readonly RankBand[], place: number, holders: readonly RankRow[]) {
  const { arena_desc4, arena_desc5, arena_desc8, arena_desc13 } = DynamicConfigData.Desc;
  const own = bands.find(({ min, max }) => min <= place && place <= max);
  const last = Math.max(...bands.map(({ max }) => max));
  ui.txt_myRank.text = place > 0 ? StringUtil.format(arena_desc5, place) : "";
  ui.txt_noRank.text = place > 0 ? "" : StringUtil.format(arena_desc8, last);
  ui.txt_curRankReward.text = own
    ? StringUtil.format(isOne(own) ? arena_desc13 : arena_desc4, own.min, own.max)
    : "";
  ItemCell.fill(ui.list_own, own?.reward);
  ui.list_bands.fill(bands, (row, band, index) => {
    drawBand(row, band, index);
    row.ui.slip.setPages({ own: band === own ? "yes" : "no" });
    drawHolders(row, band, holders.slice(band.min - 1, band.max));
  });
}

/** The first three have medals, whatever their places. */
function drawBand(row: Part<"Arena/RewardBand">, band: RankBand, index: number) {
  const { txt_rank, list_reward, title } = row.ui;
  const place = index + 1;
  showMedal(row, place);
  txt_rank.text = hasMedal(place) ? `${place}` : isOne(band) ? `${band.min}` : `${band.min}-${band.max}`;
  ItemCell.fill(list_reward, band.reward);
  showTitleTag(title, band.titleReward);
}

/** Whose places these are, where no title fills the row. */
function drawHolders({ ui }: Part<"Arena/RewardBand">, band: RankBand, holders: readonly RankRow[]) {
  const seen = band.titleReward ? [] : holders.slice(0, band.reward.length > 1 ? HEADS.several : HEADS.one);
  ui.txt_holder.text = isOne(band) ? displayName(seen[0]) : "";
  ui.list_holders.fill(seen, (head, holder) => showClickablePlayerHead(head.ui.playerCell, holder));
  // What holds nobody lies over the rewards.
  ui.list_holders.resizeToFit();
}
