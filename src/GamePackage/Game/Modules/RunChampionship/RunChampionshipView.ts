/*
 * Shows the season's ranking, with three winners as figures, the others in a list and the player's
 * own row apart, and a reward box for every row drawn. All data comes from the model:
 * `RunChampionshipRank_update` draws the ranks it holds now, while `RunChampionshipView_update`
 * requests new ones and draws the player's rank and the season's state. `drawBox` is shared by the
 * three kinds of row and returns the page that its caller must set.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  displayName,
  isOwnRow,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  ownDisplayName,
  PODIUM,
  PrivilegeCardType,
  playCelebration,
  podiumScale,
  RollTips,
  showClickablePlayerHead,
  showPlayer,
  showWholeRows,
  windowOf,
} from "#game";
import { KitEvent, type Part, type UIObject } from "#uikit";

type RankRow = Records["RankRow"];

const FIGURE_SCALE = 0.36;
const GLOW_SCALE = 0.22;
/**
 * Indexed by place, with 0 for a player without one. Place 4 and later fall outside, and the
 * reader falls back to "none".
 */
const PLACES = ["none", "first", "second", "third"] as const;

export class RunChampionshipView extends windowOf("RunChampionship/RunChampionshipView") {
  override _rootDepth = LayerDepth.Window;
  override showMoneyType = this._commonMoneyType;
  private readonly model = ModelManager.RunChampionshipModel;

  override _initUI() {
    const { ui, model } = this;
    ui.banner.url = "UI/RunChampionship/banner1.jpg";
    ui.listEmptyLabel.text = DynamicConfigData.Desc.runChampionshipView_desc13;
    ui.btn_go.addClickListener(() => this.run(false));
    ui.btn_auto.addClickListener(() => this.startAutoRun());
    ui.btn_me.addClickListener(() => this.findMe());
    ui.btn_hint.addClickListener(() =>
      RollTips.showTips(DynamicConfigData.Desc.help_runChampionshipDesc, ui.btn_hint),
    );
    ui.btn_close.addClickListener(() => this.closeView());
    this.view.on(KitEvent.SizeChanged, this.layRows);
    this.layRows();
    ui.rankList.setArrow({ bottomArrowp: ui.more });
    model.markSeen();
    // Draws the ranks the model already holds; the next call then requests newer ones.
    this.RunChampionshipRank_update();
    this.RunChampionshipView_update();
    this.schedule(this.drawTime, 1);
    if (!model.isNew) return;
    // Cleared before the window opens, so the rank is announced once and not at each later
    // opening.
    model.isNew = false;
    ViewManager.open("RunChampionshipTipsView", KEEP_OPENER_VISIBLE);
  }

  RunChampionshipView_update() {
    const { ui, model } = this;
    model.reqRank();
    ui.curIcon.url = model.getDanIcon();
    ui.curTitle.text = DynamicConfigData.t_RunChampionshipConfig[model.dan].rank;
    ui.txt_best.text = `${model.playerInfo?.maxValue ?? 0}M`;
    this.setPages({ state: model.isRunning ? "running" : "rest" });
    this.drawTime();
  }

  RunChampionshipRank_update() {
    const { rankInfo } = this.model;
    const { player1, player2, player3, rankList, listEmptyLabel } = this.ui;
    for (const [i, winner] of [player1, player2, player3].entries())
      this.drawWinner(winner, i + 1, rankInfo?.[i]);
    this.setPages({ c1: PLACES[this.model.place] ?? "none" });
    this.drawOwn();
    // Without a ranking the list and its label stay as they are, but the winners' places have
    // already been drawn as vacant and the own row is up to date.
    if (!rankInfo) return;
    const others = rankInfo.slice(PODIUM.length);
    listEmptyLabel.visible = others.length === 0;
    // The list starts after the podium: with three places there, row 0 is place 0 + 3 + 1 = 4.
    rankList.fill(others, (row, other, i) => this.drawRow(row, i + PODIUM.length + 1, other));
  }

  /**
   * An arrow function in a field, because it is passed as a listener and must keep its `this`. The
   * same holds for `drawTime`.
   */
  private readonly layRows = () => showWholeRows(this.ui.rankList);

  private readonly drawTime = () => {
    this.ui.txt_time.text = this.model.getLeftTime() || "";
    this.ui.txt_timeL.text = this.model.getXiuxiLeftTime() || "";
  };

  private startAutoRun() {
    if (this.model.isVip()) this.run(true);
    else ViewManager.open("PrivilegeCardView", { id: PrivilegeCardType.k_Fire });
  }

  private run(isAutomatic: boolean) {
    if (this.model.isResultPending()) return;
    ViewManager.open("RunChampionshipFightView");
    this.model.autoBattle = isAutomatic;
  }

  private findMe() {
    const { rankList } = this.ui;
    // Place 5 is row 5 - 1 - 3 = 1 when the podium has three places. Winners and players without a
    // place get a negative row, and places beyond the list are too high, so neither scrolls.
    const row = this.model.place - 1 - PODIUM.length;
    if (row >= 0 && row < rankList.numItems) rankList.scrollToView(row, true);
  }

  private drawOwn() {
    const { model } = this;
    const { own } = this.ui;
    const { box, heroCell, red_img, txt_dist, txt_name, txt_next, txt_rank } = own.ui;
    const { myRankData, place, playerInfo } = model;
    txt_rank.text = place > 0 ? `${place}` : DynamicConfigData.Desc.guild_tips10;
    txt_name.text = ownDisplayName();
    txt_dist.text = `${playerInfo?.maxValue ?? 0}M`;
    txt_next.text = this.distanceText;
    BindManager.bindPlayerCell(heroCell).showOwn();
    box.visible = place > 0;
    own.setPages({ c2: this.drawBox(box, red_img, place, myRankData) });
  }

  private get distanceText() {
    const { isRankRewardDue, isRunning, myRankData, place, rankInfo = [] } = this.model;
    const { run_boxWaits, run_closed, run_leads, run_next, run_noPlace } = DynamicConfigData.Desc;
    // Between seasons there is nobody to overtake: a player with a place and an unclaimed reward
    // is pointed to the box, and anyone else reads that the run is closed.
    if (!isRunning) return isRankRewardDue && place > 0 ? run_boxWaits : run_closed;
    if (place < 2) return place === 1 ? run_leads : run_noPlace;
    // Players below the listed ones are told how far it is into the list.
    const next = Math.min(place - 1, rankInfo.length);
    // At place 5 `next` is 4, which is index 3. If that row has 1200 and the player 1164, the text
    // says 1200 - 1164 + 1 = 37, one more than a tie needs. A missing row or value counts as 0.
    const [before, own] = [rankInfo[next - 1], myRankData].map((row) => Number(row?.value ?? 0));
    return StringUtil.format(run_next, before - own + 1, next);
  }

  private drawWinner(winner: Part<"RunChampionship/RunWinner">, place: number, given?: RankRow) {
    const { box, red_img, roleModel, txt_attr, txt_name } = winner.ui;
    const row = given && asShown(given);
    winner.setPages({ state: row ? "taken" : "vacant", who: isOwnRow(row) ? "own" : "other" });
    txt_name.text = displayName(row);
    txt_attr.text = `${row?.value ?? 0}M`;
    showPlayer(roleModel, row, podiumScale(row, FIGURE_SCALE));
    winner.setPages({ c1: this.drawBox(box, red_img, place, row) });
  }

  private drawRow(item: Part<"RunChampionship/RunRow">, place: number, given: RankRow) {
    const { box, boxeffect, heroCell, red_img, stage, txt_dist, txt_name, txt_rank } = item.ui;
    const row = asShown(given);
    item.setPages({ c1: "other", selfCtrl: isOwnRow(row) ? "own" : "other" });
    txt_rank.text = `${place}`;
    txt_name.text = displayName(row);
    txt_dist.text = `${row.value ?? 0}M`;
    showClickablePlayerHead(heroCell, row);
    BindManager.bindDutyName(stage).setData(row.grade || 1);
    // A row may be drawn again for another player, so the old glow must go first. The loop runs
    // over a copy because destroying a child can change the live array.
    for (const child of [...boxeffect.node.children]) child.destroy();
    item.setPages({ c2: this.drawBox(box, red_img, place, row) });
    // `drawBox` has just set the dot, so this line must come after it. The glow thus marks the
    // player's own unclaimed reward.
    if (!red_img.visible) return;
    boxeffect.setScale(GLOW_SCALE, GLOW_SCALE);
    playCelebration(boxeffect);
  }

  /**
   * Fills the box for a place and returns its page. Whether a tap claims the reward or shows the
   * contents is settled at drawing time, so the box has to be drawn again once the reward is
   * claimed.
   */
  private drawBox(box: Part<"RunChampionship/RunBox">, dot: UIObject, place: number, row?: RankRow) {
    const { model } = this;
    const [gicon, rewards] = model.getBoxRewardIcon(place);
    const isMine = isOwnRow(row);
    const isDue = isMine && !!rewards && model.isRankRewardDue;
    box.ui.icon.url = gicon;
    dot.visible = isDue;
    // Removed even if no rewards follow, so that a box drawn earlier for another place doesn't
    // keep that place's action.
    box.removeClickListener();
    if (rewards)
      box.addClickListener(() => {
        if (isDue) model.reqGetReward();
        else ViewManager.open("RunChampionshipRewardView", { rewards, gicon, ...KEEP_OPENER_VISIBLE });
      });
    return isMine && !model.isRunning && model.playerInfo?.rankReward ? "claimed" : "open";
  }
}

/**
 * Robots have negative ids, which are also their keys in the table: row -3 takes name, grade and
 * model from entry -3 and keeps its value. The result is a copy, so the model's row isn't changed.
 * Without an entry the row is returned as it came.
 */
function asShown(row: RankRow): RankRow {
  const robot = row.id < 0 ? DynamicConfigData.t_RunChampionshipRobot[row.id] : undefined;
  return robot ? { ...row, name: robot.name, grade: robot.grade, model: robot.model } : row;
}
