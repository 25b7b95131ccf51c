/*
 * Shows one race: a podium for the first three places, the player's own row, a countdown and the
 * tab pages. `init` picks the tabs and the start page from the activity type, and `_initUI` fills
 * the frame and starts one timer for the countdown and one for the cheering. Tab changes,
 * reactivation and the start of the fishing contest only request the ranking. The answer comes
 * back as `Rank_GetRankData`, which redraws the podium, the own row and the card button together.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  ActivityType,
  BindManager,
  ConstConfiger,
  countUp,
  DynamicConfigData,
  displayName,
  ModelManager,
  openTaskModule,
  PODIUM,
  type PodiumPlace,
  PrivilegeCardType,
  podiumScale,
  RankType,
  RollTips,
  showPlayerBody,
  type Tab,
  TimeLib,
  tabbedWindowOf,
} from "#game";
import type { RankRow } from "../Rank/RankModel";
import {
  activityTypeOf,
  boardOf,
  drawPortrait,
  entranceOf,
  isBetweenRaces,
  isComplete,
  obstacleOf,
  type RaceArgs,
  scoreText,
} from "./raceInfo";

const { ChapterRank, GuildCostRank, FishGameRank } = ActivityType;
/**
 * Passed to `podiumScale` along with the row, so the first place gets a larger base than the other
 * two.
 */
const FIGURES: Record<PodiumPlace, number> = { 1: 0.42, 2: 0.34, 3: 0.34 };
/** Seconds. */
const CHEER_INTERVAL = 2.2;

/**
 * The order matters, because `init` opens the first tab during a race and the last one between
 * fishing contests. For the fishing contest the last tab is the pack page, the one with something
 * to offer while no contest runs.
 */
function tabsOf(type: ActivityType): Tab[] {
  const board: Tab = { title: "RankActivity_btn3", page: "RankActivityRankView" };
  if (type === ChapterRank) return [{ title: "RankActivity_btn2", page: "RankRewardView" }, board];
  if (type === GuildCostRank)
    return [
      { title: "RankActivity_btn5", page: "RankRewardView" },
      { title: "RankActivity_btn6", page: "RankGuildRewardView" },
      board,
    ];
  return [
    { title: "RankActivity_btn1", page: "RankTaskView", red: `RankTask_reward_${type}` },
    { title: "RankActivity_btn2", page: "RankRewardView" },
    board,
    { title: "RankActivity_btn4", page: "RankGiftView", red: `RankGift_free${type}` },
  ];
}

/** A single race. */
export class RankActivityMainView extends tabbedWindowOf("RankActivity/RankActivityMainView") {
  declare _args: RaceArgs;
  override _rootDepth = LayerDepth.PopWindow;
  override _tabBarName = "win.tabBar";
  override staysOpenAfterEvent = true;
  protected override backgroundPath = "Bg/RankActivity.jpg";
  /**
   * For each place, the row that its figure was last built from, as JSON with the score set to 0.
   * `drawWinner` compares against it to avoid needless rebuilding.
   */
  private readonly shownLooks: Partial<Record<PodiumPlace, string>> = {};
  /**
   * Counts the ticks of the cheering timer and is never reset; `cheer` takes the remainder to find
   * whose turn it is.
   */
  private cheers = 0;

  private get type() {
    return activityTypeOf(this._args);
  }

  override get eventType() {
    return this.type;
  }

  /**
   * Writes the tabs and the start page into the passed args object. With `FishGameRank` and no
   * running contest, the page becomes "RankGiftView"; with `ChapterRank` it is "RankRewardView",
   * the first of its two tabs.
   */
  override init(args: RaceArgs) {
    const tabs = tabsOf(activityTypeOf(args));
    args.viewData = tabs;
    args.page = (isBetweenRaces(activityTypeOf(args)) ? tabs.at(-1) : tabs[0])?.page;
  }

  override _initUI() {
    const { type, ui } = this;
    const { content, btn_close, btn_hint, btn_fight, own, plaque } = ui.win.ui;
    const race = ModelManager.ActivityModel.getActityByType(type);
    this._pageNode = content;
    ui.bg.url = this.backgroundPath;
    // Between fishing contests there is no activity to take a name from, so the board's name
    // stands in. Because of `||`, an activity with an empty name falls back in the same way.
    plaque.text = (race ? race.name : undefined) || boardOf(type).name;
    ui.win.setPages({ timeCtrl: isBetweenRaces(type) ? "resting" : "running" });
    btn_close.addClickListener(() => this.closeView());
    btn_hint.visible = type !== FishGameRank;
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.RankActivity_help1, btn_hint));
    btn_fight.addClickListener(() => ModelManager.PrivilegeModel.openModule(PrivilegeCardType.k_Fight));
    own.ui.btn_go.addClickListener(() => this.go());
    ModelManager.RankActivityModel.redCheck();
    // Drawn once at once, so that the countdown doesn't depend on the first tick of the timer
    // below.
    this.showTime();
    this.schedule(() => this.showTime(), 1);
    this.schedule(() => this.cheer(), CHEER_INTERVAL);
  }

  override _viewChangeCallBack() {
    this.Rank_outdated();
  }

  /** The ranking may have changed while another screen was open. */
  override _onActived() {
    super._onActived();
    this.Rank_outdated();
  }

  /** The fishing contest starts at midnight, possibly while its window is open. */
  activity_open(_event: string, type: ActivityType) {
    // The event is sent for other activities too; only the start of this window's own race may
    // switch the page.
    if (type !== this.type) return;
    this.ui.win.setPages({ timeCtrl: "running" });
    this.Rank_outdated();
  }

  /**
   * Sends the request and draws nothing itself. Whatever is on screen stays until
   * `Rank_GetRankData` arrives.
   */
  Rank_outdated() {
    ModelManager.RankModel.reqGetRankData(this.board);
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) this.drawCardButton();
  }

  private showTime() {
    // A resting contest has no end to count down to, and a left time of 0 would make the last line
    // close a window that may be open between contests.
    if (isBetweenRaces(this.type)) return;
    const left = ModelManager.ActivityModel.getLeftTimeSec(this.type);
    // A tick can come after the end, so a negative rest is shown as 0 before the windows of the
    // event are closed.
    this.ui.win.ui.pill.ui.txt_time.text = TimeLib.GetTimeFormatDay1(Math.max(0, left));
    if (left <= 0) ModelManager.ActivityModel.closeEventWindows(this.type);
  }

  private get board() {
    return boardOf(this.type).rankType as RankType;
  }

  Rank_GetRankData(_event: string, board: RankType) {
    // Rankings of other boards arrive through the same event and must not be drawn on this podium.
    if (board !== this.board) return;
    const rows = ModelManager.RankModel.getRankList(board);
    // Place 1 reads index 0. If the list is shorter than the podium, `at` gives undefined and the
    // place is drawn as vacant.
    for (const place of PODIUM) this.drawWinner(place, rows.at(place - 1));
    this.drawOwn();
    this.drawCardButton();
  }

  private drawWinner(place: PodiumPlace, row?: RankRow) {
    const winner = this.ui.win.ui[`rankRole_${place}`];
    const { txt_name, txt_attr, roleModel, touch } = winner.ui;
    winner.setPages({ state: row ? "taken" : "vacant" });
    txt_name.text = row ? displayName(row) : DynamicConfigData.Desc.Rank_txt5;
    txt_attr.text = row ? scoreText(this.type, row.value ?? 0) : "";
    // The score is set to 0 here so that a player who only gains points keeps the figure already
    // standing there. A vacant place gives {"value":0}, which differs from the initial undefined,
    // so it too is drawn once.
    const looks = JSON.stringify({ ...row, value: 0 });
    // A figure that is built again is invisible for a moment.
    if (looks !== this.shownLooks[place]) showPlayerBody(roleModel, row, podiumScale(row, FIGURES[place]));
    this.shownLooks[place] = looks;
    if (row) drawPortrait(winner, this.board, row);
    else winner.setPages({ iconType: "player" });
    ModelManager.RankModel.setClick(touch, row, this.board);
  }

  /**
   * Places take turns by the remainder: with three entries in `PODIUM`, counter values 0, 1, 2 and
   * 3 give indexes 0, 1, 2 and 0. A vacant place uses up its turn without an animation.
   */
  private cheer() {
    const winner = this.ui.win.ui[`rankRole_${PODIUM[this.cheers++ % PODIUM.length]}`];
    if (winner.pageOf("state") === "taken") winner.play("cheer");
  }

  private drawOwn() {
    const { type, board } = this;
    const { own } = this.ui.win.ui;
    const row = ModelManager.RankModel.getMyRank(board);
    // A rank of 0 means that the player isn't listed; the texts, the `listed` page and the
    // animation below all rely on it.
    const { rank = 0, value = 0 } = row;
    const { Desc } = DynamicConfigData;
    const tip = ModelManager.ActivityModel.getRankActivityTip(type);
    const entrance = entranceOf(type);
    const obstacle = obstacleOf(type);
    own.ui.txt_rank.text = rank ? String(rank) : "";
    own.ui.txt_unit.text = rank ? Desc.race_place : Desc.race_none;
    own.ui.txt_name.text = displayName(row);
    own.ui.txt_attr1.text = scoreText(type, value);
    // An obstacle replaces the hint about the next place, since the player can't act on that hint.
    // The leader is the exception and still sees the lead over second place.
    own.ui.txt_next.text = (rank !== 1 && obstacle) || this.nextPlace(rank, value);
    own.ui.txt_tip.text = tip;
    own.ui.btn_go.text = entrance?.verb ?? "";
    own.setPages({
      listed: rank ? "yes" : "no",
      tipCtrl: tip ? "yes" : "no",
      go: entrance && !obstacle ? "yes" : "no",
    });
    BindManager.bindCompletionSeal(own.ui.seal).setData(isComplete(type));
    drawPortrait(own, board, row);
    // Reads the old rank and stores the new one in a single step, so it may run only once for each
    // drawing; a second call would return the new rank and the rise would be lost.
    const before = ModelManager.RankActivityModel.replaceShownRank(type, rank);
    // Nothing is played on the first drawing (undefined), for an unlisted player or when the rank
    // is equal or worse. Going from 7 to 4 plays the rise and counts from 7 to 4; going from 4 to
    // 7 does nothing. Coming from 0 plays the rise without counting, as there is no earlier number
    // to start from.
    if (rank === 0 || before === undefined || (before > 0 && before <= rank)) return;
    own.play("rise");
    if (before > 0) countUp(own.ui.txt_rank, before, rank);
  }

  private nextPlace(rank: number, value: number) {
    const { race_join, race_next, race_first } = DynamicConfigData.Desc;
    const rows = ModelManager.RankModel.getRankList(this.board);
    if (rank === 0) return StringUtil.format(race_join, scoreText(this.type, 1));
    // The leader is compared with second place at index 1, others with the place directly above:
    // rank 5 reads index 3, which is fourth place.
    const other = rows.at(rank === 1 ? 1 : rank - 2);
    // A leader who is alone on the board has nobody to be compared with, so the text stays empty.
    if (!other) return "";
    const distance = Math.abs((other.value ?? 0) - value);
    if (rank === 1) return StringUtil.format(race_first, scoreText(this.type, distance));
    // The bare gap would only draw level, so one point is added: with 100 points against 120, the
    // text asks for 21.
    return StringUtil.format(race_next, scoreText(this.type, distance + 1), rank - 1);
  }

  /**
   * The answer depends on the card and on the ranking list, so this runs both when privileges
   * change and when a ranking arrives. An empty list keeps the button hidden.
   */
  private drawCardButton() {
    const { PrivilegeModel, RankModel } = ModelManager;
    const { btn_fight } = this.ui.win.ui;
    const lastDay = ConstConfiger.getValueByKey("CombatPrivileges");
    const isOnSale = PrivilegeModel.btnCardTypeVisible(btn_fight, PrivilegeCardType.k_Fight, lastDay);
    btn_fight.visible =
      isOnSale && this.board === RankType.ChapterRank && RankModel.getRankList(this.board).length > 0;
  }

  private go() {
    const entrance = entranceOf(this.type);
    if (entrance) openTaskModule(entrance.windowId);
  }
}
