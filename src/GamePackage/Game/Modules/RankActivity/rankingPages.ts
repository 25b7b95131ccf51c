/*
 * Draws the ranking and the rewards by rank, as tabs of a race's window. The ranking page builds
 * on `RankView` and waits for the data that the window requests. The two reward pages read the
 * same table rows and share `drawBands`; they differ only in which reward field they pass to it.
 */
import { withDesign } from "#core";
import {
  DynamicConfigData,
  hasMedal,
  ItemCell,
  MathUtil,
  ModelManager,
  type RankType,
  type ResEntry,
  showMedal,
  showTitleTag,
  tabPageOf,
} from "#game";
import type { ListOf, Part, UIObject } from "#uikit";
import type { RankRow } from "../Rank/RankModel";
import { RankView } from "../Rank/RankView";
import { activityTypeOf, boardOf, drawPortrait, type RaceArgs } from "./raceInfo";

type RaceRow = Part<"RankActivity/RaceRow">;

/** From the fourth place on. The first three players stand on the window's stage. */
export class RankActivityRankView extends withDesign(RankView<RaceRow>, "RankActivity/RankActivityRankView") {
  declare _args: RankView["_args"] & RaceArgs;
  override _isFullScreen = false;
  override isAutoSizeToParent = true;
  protected override changeFrameTitle = false;

  override _initUI() {
    // The args carry an activity type, but `RankView` works with a ranking type. It is set before
    // `super._initUI()` so that the base class finds it there.
    this._args.type = boardOf(activityTypeOf(this._args)).rankType;
    this.ui.list_rank.setArrow({ bottomArrowp: this.ui.more });
    super._initUI();
  }

  /** The window requests the ranking for its podium whenever the tab changes, so this page only draws it. */
  protected override updateRankData() {
    this.drawBoard(this._openType);
  }

  Rank_GetRankData(_event: string, type: RankType) {
    this.drawBoard(type);
  }

  protected override updateItemAttr(item: RaceRow, _place: number, { value = 0 }: RankRow) {
    item.ui.txt_attrName.text = `${DynamicConfigData.Desc.Rank_txt6}${this.board.attrName2}:`;
    item.ui.txt_attr1.text = MathUtil.toShortBigStr(value);
  }

  protected override updateItemSpec(item: RaceRow, _place: number, row: RankRow) {
    item.setPages({ c2: row.rank === this._myRank ? "own" : "other" });
    drawPortrait(item, this._openType, row);
    // `&&=` can only hide the head: one that is already hidden stays so, even if the board allows
    // heads.
    item.ui.headItem.visible &&= this.board.showHero !== 1;
    ModelManager.RankModel.setClick(item, row, this._openType);
  }
}

/**
 * A range of ranks with the same reward, shown as `limit` to `rankLimit`.
 */
interface Band {
  limit: number;
  rankLimit: number;
  reward: readonly ResEntry[];
  reward2?: readonly ResEntry[];
  /** Id of a title; 0: none. */
  titleReward?: number;
}

function bandsOf(args: RaceArgs): Band[] {
  const type = activityTypeOf(args);
  const moduleId = ModelManager.ActivityModel.getModuleIdByActivityType(type);
  // A race without reward rows gives an empty list, not an error.
  return Object.values(DynamicConfigData.t_RankReward[type]?.[moduleId] ?? {});
}

/** Each rank with a medal has its own row. */
function placesOf({ limit, rankLimit }: Band, i: number, count: number) {
  // The order of the checks decides the text. A medal row shows its position, whatever its limits
  // say; the last row is open-ended, so a limit of 101 reads "101+". In between, 4 and 10 read
  // "4-10", and equal limits read as a single number.
  if (hasMedal(i + 1)) return `${i + 1}`;
  if (i === count - 1) return `${limit}+`;
  return limit === rankLimit ? `${limit}` : `${limit}-${rankLimit}`;
}

function drawBands(
  list: ListOf<"RankActivity/RaceBand">,
  more: UIObject,
  bands: readonly Band[],
  rewardsOf: (band: Band) => readonly ResEntry[],
) {
  list.setArrow({ bottomArrowp: more });
  list.fill(bands, (row, band, i) => {
    // The row's position stands for the rank here, which holds as long as each medal rank has a
    // row of its own at the top.
    showMedal(row, i + 1);
    row.ui.txt_rank.text = placesOf(band, i, bands.length);
    ItemCell.fill(row.ui.list_reward, rewardsOf(band));
    showTitleTag(row.ui.title, band.titleReward);
  });
}

export class RankRewardView extends tabPageOf("RankActivity/RankRewardView") {
  declare _args: RaceArgs;

  override _initUI() {
    drawBands(this.ui.list_rankReward, this.ui.more, bandsOf(this._args), ({ reward }) => reward);
  }
}

/** The extra rewards for guild leaders. */
export class RankGuildRewardView extends tabPageOf("RankActivity/RankGuildRewardView") {
  declare _args: RaceArgs;

  override _initUI() {
    // A band without extra rewards keeps its row, with an empty reward list.
    drawBands(this.ui.list_rankReward, this.ui.more, bandsOf(this._args), ({ reward2 = [] }) => reward2);
  }
}
