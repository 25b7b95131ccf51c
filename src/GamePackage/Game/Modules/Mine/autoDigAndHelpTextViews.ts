/*
 * Holds the mine's smaller windows, above all the choice of an automatic mode and the result of
 * such digging. The choice is written to the model and stored on the device, and starting it sends
 * the request through the model and closes the window. The result window is opened by the model
 * with the rewards and both depths, and can be shown again with a new result while it exists.
 */
import { FileCacheManager, LayerDepth, viewOf } from "#core";
import {
  BOMB,
  countUp,
  heightOfRows,
  ModelManager,
  playCelebration,
  Reveal,
  ROCKET,
  resizeToFitPart,
  rewardsToShow,
  SHOVEL,
  showRewardCell,
  toolEntry,
  windowOf,
} from "#game";
import { type AutoMiningResult, MineAutoType } from "./MineModel";

const { k_Normal, k_down, k_downReward } = MineAutoType;
const MODE_KEY = "mine_auto_save";

export class MineAutoView extends windowOf("Mine/MineAuto") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.MineModel;

  override _initUI() {
    const { win } = this.ui;
    const { btn_down, btn_down2, btn_downReward, btn_downReward2, btn_refreshOrGet } = win.ui;
    // Returns a listener for one mode. Tapping the selected mode again switches to k_Normal, and
    // that is stored too.
    const toggle = (type: MineAutoType) => () => {
      this.choose(this.model.autoType === type ? k_Normal : type);
      FileCacheManager.setIntForKey(MODE_KEY, this.model.autoType);
    };
    win.setPages({ viewType: "mine" });
    // Each mode has two buttons that act alike, but choose marks only the first of the pair.
    for (const option of [btn_down, btn_down2]) option.addSingleTapListener(toggle(k_down));
    for (const option of [btn_downReward, btn_downReward2]) option.addSingleTapListener(toggle(k_downReward));
    btn_refreshOrGet.addClickListener(() => this.begin());
    const usual = this.model.isDeep ? k_downReward : k_down;
    // A stored k_Normal is 0 and falls through to the usual mode just like a missing entry, so the
    // window opens with a mode selected even if the player had switched it off.
    this.choose(FileCacheManager.getIntForKey(MODE_KEY, k_Normal) || usual);
  }

  private choose(type: MineAutoType) {
    this.model.autoType = type;
    this.ui.win.ui.btn_down.selected = type === k_down;
    this.ui.win.ui.btn_downReward.selected = type === k_downReward;
  }

  private begin() {
    const { PlayerModel } = ModelManager;
    // One kind of tool is enough. The shovel check comes last and runs only if neither a bomb nor
    // a rocket can be paid.
    const isReady =
      PlayerModel.canPay([toolEntry(BOMB)]) ||
      PlayerModel.canPay([toolEntry(ROCKET)]) ||
      PlayerModel.checkCostEnough(toolEntry(SHOVEL));
    // With k_Normal the model sends nothing, yet the window closes all the same.
    if (isReady) this.model.reqAutoMine(this.model.autoType);
    this.closeView();
  }
}

const PER_ROW = 4;
const MAX_ROWS = 4;

export class MineAutoSucessView extends windowOf("Mine/MineAutoSucessView") {
  /**
   * Only narrows the type: declare creates no field, which could otherwise overwrite the arguments
   * already set.
   */
  declare _args: AutoMiningResult;
  override _rootDepth = LayerDepth.PopWindow;
  private reveal?: Reveal;
  private isCelebrated = false;

  override _initUI() {
    const { win } = this.ui;
    win.ui.btn_ok.addClickListener(() => this.closeView());
    this.present();
  }

  override _onUIShowAgain(args: this["_args"]) {
    // The new result must be stored first, because present reads it from there.
    this._args = args;
    this.present();
  }

  private present() {
    const { win } = this.ui;
    const { list_item, txt_depth } = win.ui;
    const { reward, depth, newDepth } = this._args;
    const entries = rewardsToShow(reward);
    win.setPages({ rewardCtrl: entries.length > 0 ? "some" : "none" });
    if (entries.length > 0) this.celebrateOnce();
    // Created once and started anew for each result, so _exit has a single one to stop.
    const reveal = (this.reveal ??= new Reveal(list_item));
    reveal.start(entries.length, () =>
      list_item.fill(entries, (cell, entry, index) => reveal.cell(cell, index, showRewardCell(cell, entry))),
    );
    // The window's height follows the list, which is measured for four rewards a row and at most
    // four rows.
    resizeToFitPart(win, list_item, heightOfRows(list_item, PER_ROW, MAX_ROWS));
    // A change from 1200 to 1368 ends as "1200m → 1368m"; with equal depths only "1200m" is shown.
    const start = depth === newDepth ? "" : `${depth}m → `;
    countUp(txt_depth, depth, newDepth, (metres) => `${start}${metres.toString()}m`);
  }

  private celebrateOnce() {
    // A second result in the same window doesn't repeat the celebration. A result without rewards
    // leaves the flag unset, so a later one can still celebrate.
    if (!this.isCelebrated) playCelebration(this.ui.effectLoader);
    this.isCelebrated = true;
  }

  override _exit() {
    this.reveal?.stop();
  }
}

export class MineHelpView extends windowOf("Mine/MineHelpView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    this.ui.btn_ok.addClickListener(() => this.closeView());
  }
}

export class MineClickView extends viewOf("Mine/MineClickView") {
  override _rootDepth = LayerDepth.OverGame;
}
