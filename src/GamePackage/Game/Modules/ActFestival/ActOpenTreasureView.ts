/*
 * Holds the three windows of the casket game: the board, the choice of mode for automatic opening,
 * and the odds. The board sends taps to the model and redraws prizes and caskets in refreshUi. The
 * mode window writes the choice into that same model and starts the run through the board's
 * callback. The odds window lists what the model's pools contain.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  EventOddsView,
  ModelManager,
  type ResEntry,
  RollTips,
  windowOf,
} from "#game";
import { oddsOf } from "./ActEggView";
import { type ActOpenTreasureModel, OpenTreasureAutoType } from "./ActOpenTreasureModel";
import type { OpenedPrize } from "./HiddenPrizesModel";
import { hiddenPrizesViewOf } from "./HiddenPrizesView";

const BACKGROUND = "Bg/ActFestival_caskets.jpg";
const { k_down, k_downReward } = OpenTreasureAutoType;

export class ActOpenTreasureView extends hiddenPrizesViewOf("ActThreeFestival/ActOpenTreasureView") {
  declare model: ActOpenTreasureModel;
  override _rootDepth = LayerDepth.Window;
  protected override backgroundPath = BACKGROUND;

  override _initUI() {
    const { bottom_node, egg_node, loader_bg, top_node } = this.ui;
    const { btn_close, btn_rate, icon_title, moneyComp, time_node } = top_node.ui;
    const { btn_auto_ten, btn_oneKey, btn_refresh, checkBox } = bottom_node.ui;
    const { btn_hint, txt_leftTime } = time_node.ui;
    const { model } = this;
    // Either may be undefined: opening can be free, and a refresh can have no configured cost. The
    // money display or the button's price is then left unbound.
    const [key] = model.getCostList();
    const [refill] = model.getRefreshCost();
    loader_bg.url = this.backgroundPath;
    icon_title.text = this.eventName;
    if (key) BindManager.bindMoneyItem(moneyComp).setData(key.code, key.type);
    if (refill) BindManager.bindCostButton(btn_refresh).setData(refill);
    const { egg1, egg2, egg3, egg4, egg5, egg6, egg7, egg8, egg9 } = egg_node.ui;
    this.bindCells([egg1, egg2, egg3, egg4, egg5, egg6, egg7, egg8, egg9]);
    btn_close.addClickListener(() => this.closeView());
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.Open_Treasure_Desc, btn_hint));
    btn_rate.addClickListener(() =>
      ViewManager.open("ActOpenTreasureRateView", { activityConfig: this.activityConfig }),
    );
    btn_oneKey.addClickListener(() => {
      // The checkbox decides whether opening goes on after a grand prize. openAll checks for
      // itself that there is at least one key.
      if (!this.isBusy && model.mayDraw()) model.openAll(checkBox.selected);
    });
    btn_refresh.addSingleTapListener(() => {
      if (this.isBusy || !model.mayDraw()) return;
      // sendRefresh doesn't check the price, so it has to be checked before the call.
      if (ModelManager.PlayerModel.isCostEnough(model.getRefreshCost())) model.sendRefresh();
    });
    btn_auto_ten.addSingleTapListener(() => {
      // Stopping is tested before isBusy, so that a run can be ended while caskets are still being
      // opened. Starting needs an idle board and one key, and the run begins only once the mode
      // window calls begin.
      if (model.auto) this.toggleAuto();
      else if (!this.isBusy && model.isCostEnough(1, true))
        ViewManager.open("ActTreasureAutoView", { model, begin: () => this.beginRun() });
    });
    this.showRemaining(txt_leftTime);
    this.refreshUi();
    this.refreshAuto();
  }

  protected refreshUi() {
    const { list_reward, txt_shown } = this.ui.top_node.ui;
    const { openTreasure_shown, openTreasure_shownGreat } = DynamicConfigData.Desc;
    const prizes = this.model.getRewardList();
    // True while a grand prize is still in a closed casket. It turns false once all of them are
    // found, and is false for an empty board too.
    const hidesGreat = prizes.some(({ isFound, isGreat }) => isGreat && !isFound);
    this.refreshCells();
    txt_shown.text = hidesGreat ? openTreasure_shownGreat : openTreasure_shown;
    list_reward.fill(prizes, (cell, { isFound, isGreat, prize }) => {
      BindManager.bindItemCell(cell.ui.itemCell).setEntry(prize);
      cell.setPages({ getCtrl: isFound ? "found" : "hidden", rank: isGreat ? "great" : "usual" });
    });
  }

  protected refreshAuto() {
    this.ui.bottom_node.setPages({ isAutoCtrl: this.model.auto ? "yes" : "no" });
  }

  protected needsPopup(opened: readonly OpenedPrize[]) {
    // One usual prize gets no popup; two prizes or a single grand prize do. The id is the place on
    // the board, which isGreat looks up in poolInfos, so the model must store the reply before it
    // reports the opened prizes.
    return opened.length > 1 || opened.some(({ id }) => this.model.isGreat(id));
  }

  protected showOpened(rewards: readonly ResEntry[]) {
    this.model.showOpened(rewards, true, DynamicConfigData.Desc.Open_Treasure_Tip1);
  }
}

/** Asks when automatic opening gets new caskets. */
export class ActTreasureAutoView extends windowOf("Mine/MineAuto") {
  declare _args: { model: ActOpenTreasureModel; begin(): void };
  override _rootDepth = LayerDepth.PopWindow;

  /**
   * The arguments hold no type of their own, so the model's is used.
   */
  override get eventType() {
    return this._args.model.activityType;
  }

  override _initUI() {
    const { win } = this.ui;
    const { btn_down, btn_down2, btn_downReward, btn_downReward2, btn_refreshOrGet } = win.ui;
    win.setPages({ viewType: "lottery" });
    // Both buttons of a pair choose the same mode, but choose marks only btn_down and
    // btn_downReward as selected.
    for (const option of [btn_down, btn_down2]) option.addClickListener(() => this.choose(k_down));
    for (const option of [btn_downReward, btn_downReward2])
      option.addClickListener(() => this.choose(k_downReward));
    btn_refreshOrGet.addClickListener(() => {
      // The price depends on the chosen mode: after a grand prize, only one of them needs new caskets.
      if (!this._args.model.canRun()) return;
      this._args.begin();
      this.closeView();
    });
    // Each opening starts from k_down and so overwrites the mode that an earlier run left in the
    // model.
    this.choose(k_down);
  }

  /**
   * Writes the mode at once and not on confirmation, because the model's step cost depends on it.
   * With the grand prize found and other caskets still closed, k_down costs a key plus the
   * refresh, while k_downReward costs only the key.
   */
  private choose(type: OpenTreasureAutoType) {
    const { btn_down, btn_downReward } = this.ui.win.ui;
    this._args.model.autoType = type;
    btn_down.selected = type === k_down;
    btn_downReward.selected = type === k_downReward;
  }
}

export class ActOpenTreasureRateView extends EventOddsView {
  override actConfigViewName = "ActOpenTreasureView";
  declare model: ActOpenTreasureModel;
  /** The prizes stand on the stall's shelves. */
  protected readonly place = {
    background: BACKGROUND,
    top: 221,
    lift: -44,
    foreground: 160,
    ground: "flat",
  } as const;

  protected override get note() {
    return DynamicConfigData.Desc.openTreasure_odds;
  }

  protected odds() {
    const { openTreasure_great, openTreasure_rare, openTreasure_common } = DynamicConfigData.Desc;
    // A pool's name follows from its position in the configured list: the first is great, the
    // second rare, the third common. Any further pool counts as common as well. The rows of all
    // pools go to oddsOf as one list.
    const names = [openTreasure_great, openTreasure_rare, openTreasure_common];
    const pools = this.model.getPools();
    return oddsOf(
      pools.flatMap((rows, i) =>
        rows.map(({ weight1, reward }) => ({
          name: names[i] ?? openTreasure_common,
          weight: weight1,
          reward,
        })),
      ),
    );
  }
}
