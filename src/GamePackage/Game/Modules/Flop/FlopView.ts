/*
 * Shows a layer of covered cards, lets the player turn them for a cost, and moves on to the next
 * layer once the grand prize is found. A tap goes through `onCardTapped` to the model's request;
 * the reply runs `onDrawn`, then `reveal` after a short delay, then `onCardTurned`. `isFlipping`
 * holds back further taps and the prize button's refresh during that chain, and `pendingPrize`
 * keeps a grand prize until its popup is shown. The methods starting with `FlopView_` redraw parts
 * of the screen from the model.
 */
import { Dispatcher, LayerDepth, StringUtil, ViewManager } from "#core";
import {
  ActivityType,
  Alert,
  BindManager,
  DynamicConfigData,
  eventWindowOf,
  ItemConfiger,
  MathUtil,
  ModelManager,
  playEffect,
  RedManager,
  type ResEntry,
  RollTips,
  showGoal,
  startGuideOnce,
  TaskState,
  upTo,
} from "#game";
import { createPart, KitEvent, type Part, type UIComponent } from "#uikit";
import { CARDS_PER_LAYER } from "./sharedWithServer";

/** Seconds from the server's reply until the card turns, and from then until a grand prize's popup opens. */
const [FLIP_TIME, PRIZE_DISPLAY_TIME] = [0.3, 0.7];
/** Screens of at least this height have room for a picture of a supper below the cards. */
const TALL = 1440;
/**
 * The backs repeat after this many layers: layers 1 to 4 use flopBack_0 to flopBack_3, and layer 5
 * starts over with flopBack_0.
 */
const CARD_BACKS = 4;

export class FlopView extends eventWindowOf("Flop/FlopView") {
  override _rootDepth = LayerDepth.Window;
  protected override backgroundPath = "Bg/Flop_bg.jpg";
  private readonly flop = ModelManager.FlopModel;
  /** Last shown. */
  private layer = 0;
  /** From the server's reply until the card begins to turn, or until the popup of a grand prize opens. */
  private isFlipping = false;
  /**
   * A grand prize whose popup hasn't been shown yet. `showPendingPrize` clears it, so one win
   * gives one popup even though several paths ask for it.
   */
  private pendingPrize?: ResEntry;
  /** Prize pictures on this layer, by place. Lost when the screen closes. */
  private icons = new Map<number, string>();
  /**
   * Prize pictures still in motion, kept so that `_exit` can dispose of those whose animation
   * hasn't ended.
   */
  private readonly prizeEffects = new Set<UIComponent>();

  override get shownType() {
    return ActivityType.Flop;
  }

  override _initUI() {
    const { btn_close, btn_hint, btn_shop, costItem, icon_title, loader_bg, rewardBtn, txt_time } = this.ui;
    const [{ type, code }] = this.flop.getCostList();
    loader_bg.url = this.backgroundPath;
    this.view.on(KitEvent.SizeChanged, this.updateSupper);
    // The event only tells of later changes, so the size at opening is handled here.
    this.updateSupper();
    icon_title.text = this.eventName;
    this.flop.noteVisit();
    RedManager.register("V_ACTIVITY_23_FREE", btn_shop.ui.img_red);
    BindManager.bindMoneyItem(costItem).setData(code, type);
    btn_close.addClickListener(() => this.closeView());
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.help_FlopDesc, btn_hint));
    btn_shop.addClickListener(() => ViewManager.open("FlopShopView"));
    const choose = () => ViewManager.open("FlopRewardView");
    // Without a choice the button opens the selection, and after the prize is found it leads to
    // the next layer. In between, a tap does nothing here.
    rewardBtn.addClickListener(() => {
      if (!this.flop.chosen) choose();
      else if (this.flop.getIsOpenBigRewards() && !this.isFlipping) this.openNextLayer();
    });
    rewardBtn.ui.btn_refresh.addClickListener(choose);
    costItem.addClickListener(() => RollTips.showItemTips({ type, code }));
    this.FlopView_updateGrid();
    this.FlopView_updateBigRewards();
    this.FlopView_updateTimes();
    this.showRemaining(txt_time);
    if (!this.flop.chosen && !ModelManager.GuideModel.IsGuiding()) startGuideOnce("flopCards");
  }

  /**
   * An arrow function, so that `this` is still the view when the event calls it.
   */
  private readonly updateSupper = () => {
    this.ui.supper.url = this.view.height >= TALL ? "UI/Flop/supper.png" : "";
  };

  /**
   * Places count from 1 but the grid's children from 0, so place 16 is child 15.
   */
  private cell(place: number) {
    return this.ui.grid.getItem(place - 1) as Part<"Flop/FlopCell">;
  }

  /**
   * Redraws the cards from the model: a place without an entry in `lottery` is still covered.
   * Without task data this gives layer 1 with no card turned.
   */
  FlopView_updateGrid() {
    const { layer = 1, lottery = {} } = this.flop.getTaskData() ?? {};
    // `this.layer` is 0 before the first draw, so opening the screen plays no transition. On a
    // real change the pictures must go, or they would turn up on the new layer's cards at the same
    // places.
    if (this.layer && this.layer !== layer) {
      this.icons.clear();
      playEffect(this.ui.yunEffctLoader, "Spine/UI/Ef_guochangyun", "animation");
    }
    this.layer = layer;
    this.ui.grid.isAsyncInit = false;
    this.ui.grid.fill(upTo(CARDS_PER_LAYER), (cell, place) => {
      const record = lottery[place];
      // Only cards turned since the screen was opened have a picture here. A grand prize found
      // earlier gets its picture from `showGrandPrize`.
      cell.ui.icon.url = this.icons.get(place) ?? "";
      cell.ui.back.url = `ui://Flop/flopBack_${(layer - 1) % CARD_BACKS}`;
      cell.setPages({ state: record?.big ? "big" : record ? "small" : "covered" });
      if (record?.big) this.showGrandPrize(cell);
      else cell.ui.front.setPages({ big: "no" });
      cell.addClickListener(() => this.onCardTapped(place));
    });
  }

  private showGrandPrize(cell: Part<"Flop/FlopCell">) {
    const { chosen } = this.flop;
    if (chosen) cell.ui.icon.url = iconOf(chosen.reward[0]);
    cell.ui.front.setPages({ big: "yes" });
    playEffect(cell.ui.effect, "Spine/UI/heimuya_teiao", "animation", true);
  }

  /**
   * The order of the checks matters. A found grand prize leads on to the next layer and any other
   * turned card does nothing; only a covered card needs a chosen prize and enough to pay with.
   */
  private onCardTapped(place: number) {
    const { flop } = this;
    const { Flop_desc4, Flop_desc5 } = DynamicConfigData.Desc;
    const record = flop.getTaskData()?.lottery[place];
    if (this.isFlipping) return;
    if (record?.big) return this.openNextLayer();
    if (record) return;
    if (!flop.chosen) return RollTips.show(Flop_desc5);
    if (!ModelManager.PlayerModel.isCostEnough(flop.getCostList())) return;
    const turnCard = () => flop.reqFlopLottery(place, (prize, isBig) => this.onDrawn(place, prize, isBig));
    // Once the grand prize is found the remaining cards can still be turned, but the player has to
    // agree first.
    if (flop.getIsOpenBigRewards())
      Alert.show({ about: this, text: Flop_desc4, type: "yes_no", onYes: turnCard });
    else turnCard();
  }

  /** Only called once this layer's grand prize was found. */
  private openNextLayer() {
    if (this.flop.getIsHaveBigRewards()) this.flop.reqNextLayer();
    else RollTips.show(DynamicConfigData.Desc.Flop_desc7);
  }

  private onDrawn(place: number, prize: ResEntry, isBig: boolean) {
    // Stored before the check for closing, because that path shows the popup too.
    if (isBig) this.pendingPrize = prize;
    // If the player has left before the reply, still show the popup of a grand prize. If they have opened the game
    // again, also turn the card.
    if (this._isClosing) {
      Dispatcher.dispatchEvent("FlopView_updateGrid");
      return this.showPendingPrize();
    }
    const { grid, gridEffctLoader } = this.ui;
    const cell = this.cell(place);
    // Centres the effect on the card: with the grid at x 100 and a card 80 wide at x 50 inside it,
    // the effect goes to x 190.
    gridEffctLoader.setPosition(grid.x + cell.x + cell.width / 2, grid.y + cell.y + cell.height / 2);
    playEffect(gridEffctLoader, "Spine/UI/szg_texiao", "animation");
    this.isFlipping = true;
    this.scheduleOnce(() => this.reveal(place, prize, isBig), FLIP_TIME);
  }

  /**
   * Changes just the turned card and notes its picture in `icons`, so that later redraws of the
   * grid keep it. A small prize ends the flip at once, while a grand prize holds it for
   * PRIZE_DISPLAY_TIME so that the card can be seen before the popup covers it.
   */
  private reveal(place: number, prize: ResEntry, isBig: boolean) {
    // The player has already moved on to the next layer.
    if (!this.flop.getTaskData()?.lottery[place]) return this.onCardTurned();
    const cell = this.cell(place);
    this.icons.set(place, iconOf(prize));
    cell.ui.icon.url = iconOf(prize);
    cell.setPages({ state: isBig ? "big" : "small" });
    cell.play("turn");
    this.showPrizeEffect(cell, prize);
    if (!isBig) return this.onCardTurned();
    this.showGrandPrize(cell);
    this.scheduleOnce(() => this.onCardTurned(), PRIZE_DISPLAY_TIME);
  }

  private onCardTurned() {
    // This has to come first, because `FlopView_updateBigRewards` returns early while the flag is
    // set.
    this.isFlipping = false;
    this.FlopView_updateBigRewards();
    this.showPendingPrize();
  }

  private showPendingPrize() {
    if (this.pendingPrize) RollTips.showReward([this.pendingPrize]);
    this.pendingPrize = undefined;
  }

  private showPrizeEffect(cell: UIComponent, prize: ResEntry) {
    const { flyEffctLoader, grid } = this.ui;
    const effect = flyEffctLoader.addChild(createPart("Flop/itemAddEff"));
    effect.ui.icon.url = iconOf(prize);
    effect.ui.txt_num.text = `+${MathUtil.toShortBigStr(prize.amount)}`;
    flyEffctLoader.setPosition(grid.x + cell.x, grid.y + cell.y);
    this.prizeEffects.add(effect);
    effect.play("start", () => {
      // Taken out of the set first, so that `_exit` doesn't dispose of it a second time.
      this.prizeEffects.delete(effect);
      effect.dispose();
    });
  }

  FlopView_updateBigRewards() {
    // `onCardTurned` calls this again.
    if (this.isFlipping) return;
    const { rewardBtn } = this.ui;
    const { chosen } = this.flop;
    const isFound = this.flop.getIsOpenBigRewards();
    const cell = BindManager.bindItemCell(rewardBtn.ui.itemCell);
    if (chosen) cell.setEntry(chosen.reward[0]);
    // Once the prize is found, a tap on it opens the next layer instead of its description.
    cell.setClickable(!isFound);
    rewardBtn.setPages({ stateCtrl: !chosen ? "none" : isFound ? "found" : "chosen" });
  }

  /**
   * Shows the progress towards the next stage's reward. With `times` at 12 and a stage at 20 the
   * bar stands at 12 of 20, and from 20 on the reward is ready to claim. When no stage is left,
   * the last one is shown with a full bar and as claimed.
   */
  FlopView_updateTimes() {
    const { timeItem, txt_level } = this.ui;
    const { flop } = this;
    const { layer = 1, times = 0 } = flop.getTaskData() ?? {};
    const { Flop_desc3, Flop_desc6 } = DynamicConfigData.Desc;
    const { nextStage: next } = flop;
    const stage = next ?? flop.stages.at(-1);
    txt_level.text = StringUtil.format(Flop_desc3, layer);
    // With no stages at all, only the layer's text can be filled in.
    if (!stage) return;
    const isReady = next !== undefined && times >= next.times;
    showGoal(timeItem.ui.pbar, next ? times : stage.times, stage.times);
    BindManager.bindClaimCell(timeItem.ui.itemCell).setData(
      stage.reward[0],
      !next ? TaskState.Claimed : isReady ? TaskState.Ready : TaskState.Open,
      () => flop.reqGetTimesReward(stage.times),
    );
    timeItem.addClickListener(() => !next && RollTips.show(Flop_desc6));
  }

  override _exit() {
    for (const effect of this.prizeEffects) effect.dispose();
    // If the screen closes between the server's reply and the popup of a grand prize, the popup is
    // shown now.
    this.showPendingPrize();
  }
}

const iconOf = ({ code, type }: ResEntry) => ItemConfiger.getItemIconByCode(code, type);
