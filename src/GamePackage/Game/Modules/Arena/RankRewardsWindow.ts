/*
 * Shows an arena's daily and season rewards on two pages, each with the player's own reward, the
 * reward bands and the players who hold those places. Subclasses supply the ranking board, the
 * player's place, the bands and the end times. The pages are drawn at once from the ranking
 * already held, and again when a requested one arrives. The countdowns are redrawn each second,
 * apart from the pages.
 */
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

/**
 * Places from min to max, both included.
 */
export interface RankBand {
  min: number;
  max: number;
  reward: readonly ResEntry[];
  /** Id of a player title; 0 for none. */
  titleReward?: number;
}

/** Dashes if it is over. */
export const timeLeftText = (seconds: number) =>
  seconds > 0 ? TimeLib.GetTimeFormatDay1(seconds) : DynamicConfigData.Desc.arena_desc15;

/** Portraits that fit beside a reward of one item, or of several. */
const HEADS = { one: 5, several: 3 };

/** An arena's rewards for each place or rank tier, and the player's own. */
export abstract class RankRewardsWindow extends windowOf("Arena/ArenaRankRewardView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = "UI/Arena/rewards.png";

  protected abstract readonly board: RankType;
  /** 0 without a place. */
  protected abstract get place(): number;
  protected abstract get bands(): { daily: readonly RankBand[]; season: readonly RankBand[] };
  /** Of the countdowns, in seconds of the server's time. */
  protected abstract get ends(): { daily: number; season: number };

  override _initUI() {
    const { daily, list_tab, season } = this.ui;
    for (const { ui } of [daily, season]) {
      ui.board.ui.loader_title.url = this.backgroundPath;
      ui.list_bands.setArrow({ bottomArrowp: ui.more });
    }
    this.drawPages();
    // With no ranking held, the pages have just been drawn without holders; this asks for it and
    // draws them again.
    if (this.holders.length === 0) this.Rank_outdated();
    // The tabs must be in the order of the pages, as a tab's index is used as the page.
    for (const [page, tab] of list_tab.getRows().entries())
      tab.addClickListener(() => this.setPages({ typeCtrl: page }));
    list_tab.selectedIndex = 0;
    this.drawTimes();
    this.schedule(() => this.drawTimes(), 1);
  }

  Rank_outdated() {
    ModelManager.RankModel.reqGetRankData(
      this.board,
      this.whileOpen(() => this.drawPages()),
    );
  }

  /**
   * Read anew at each drawing, so that a reply's redraw shows the new ranking.
   */
  private get holders() {
    return ModelManager.RankModel.getRankList(this.board);
  }

  /**
   * Sets both notes before the season page is drawn, so that an override of drawSeason can replace
   * them.
   */
  private drawPages() {
    const { arena_dailyMail, arena_seasonMail } = DynamicConfigData.Desc;
    this.ui.daily.ui.txt_note.text = arena_dailyMail;
    this.ui.season.ui.txt_note.text = arena_seasonMail;
    drawPage(this.ui.daily, this.bands.daily, this.place, this.holders);
    this.drawSeason(this.ui.season);
  }

  /** Overridden by arenas whose season reward doesn't depend on the place. */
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

/**
 * A place of 0 stands for none: the player then sees the last place that is rewarded, the highest
 * max of the bands. The bands must not be empty, or that maximum would be -Infinity.
 */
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
    // Relies on a ranking sorted by place without gaps. For places 4 to 10 it takes indexes 3 to
    // 9, which are seven players; drawHolders then shortens the list.
    drawHolders(row, band, holders.slice(band.min - 1, band.max));
  });
}

function drawBand(row: Part<"Arena/RewardBand">, band: RankBand, index: number) {
  const { txt_rank, list_reward, title } = row.ui;
  // Medals go by the band's position in the list, not by its min. This fits as long as the bands
  // with medals cover one place each; a later band shows its range, such as "4-10".
  const place = index + 1;
  showMedal(row, place);
  txt_rank.text = hasMedal(place) ? `${place}` : isOne(band) ? `${band.min}` : `${band.min}-${band.max}`;
  ItemCell.fill(list_reward, band.reward);
  showTitleTag(title, band.titleReward);
}

/** If the reward includes a title, there is no space for them. */
function drawHolders({ ui }: Part<"Arena/RewardBand">, band: RankBand, holders: readonly RankRow[]) {
  const seen = band.titleReward ? [] : holders.slice(0, band.reward.length > 1 ? HEADS.several : HEADS.one);
  ui.txt_holder.text = isOne(band) ? displayName(seen[0]) : "";
  ui.list_holders.fill(seen, (head, holder) => showClickablePlayerHead(head.ui.playerCell, holder));
  // An empty list would cover the rewards and catch their taps.
  ui.list_holders.resizeToFit();
}
