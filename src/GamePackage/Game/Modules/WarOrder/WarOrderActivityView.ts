/*
 * Shows a battle pass that rewards progress: a tab for each edition, the list of rewards, and
 * buttons to claim and to buy. `getM` gives the model that handles all editions, and `getModel`
 * the instance of the edition on the selected tab. The tabs are fetched once when the window
 * opens; after that, each update event redraws everything from the models. Claims and purchases
 * are only sent from here, and their results come back through the same update.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  BindManager,
  DynamicConfigData,
  ModelManager,
  MoneyUtil,
  RedManager,
  RollTips,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import type { PassScroll } from "./PassScroll";
import type { PassTab, WarOrderActivityModel } from "./WarOrderActivityModel";

/**
 * Space between two tabs.
 */
const GAP = 8;

/** A battle pass that rewards progress, with a tab for each edition. */
export class WarOrderActivityView extends windowOf("WarOrder/WarOrderActivityView") {
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * Fetched only in `_initUI`, so an edition that is completed while the window is open keeps its
   * tab until the window is opened again.
   */
  private tabs: PassTab[] = [];
  private place = 0;
  private scroll!: PassScroll;

  /** Handles all editions. */
  getM(): WarOrderActivityModel {
    return ModelManager.WarOrderActivityModel;
  }

  /**
   * Needs at least one tab. `_initUI` closes the window without any, and
   * `WarOrderActivityView_update` returns early.
   */
  getActType() {
    return this.tabs[this.place].actType;
  }

  getModel() {
    return this.getM().getMo(this.getActType())!;
  }

  getData() {
    return this.getModel().record ?? {};
  }

  getRound() {
    return this.getModel().getRound();
  }

  getUiRound() {
    return this.getM().getBaseRound();
  }

  getBannerBg() {
    return `${this.getM().getPath()}bannerBg${this.getUiRound()}.png`;
  }

  getLvFormat() {
    return this.getM().getLvFormat();
  }

  override _initUI() {
    this.tabs = this.getM().getTabs();
    if (this.tabs.length === 0) return this.closeView();
    const { head, btn_getReward, buycmp, scroll } = this.ui;
    const activity = ModelManager.ActivityModel.getActityByType(this.tabs[0].actType);
    this.place = this.getStartIndex();
    this.scroll = BindManager.bindPassScroll(scroll);
    head.ui.txt_title.text = activity ? (activity.name ?? "") : "";
    head.ui.btn_close.addClickListener(() => this.closeView());
    btn_getReward.addClickListener(() => this.claim());
    // A single tap listener, so that a double tap doesn't run `clickBuy` a second time and show
    // its tip about a pass already bought.
    buycmp.addSingleTapListener(() => this.clickBuy());
    this.refreshUi();
  }

  /**
   * Prefers the first edition with rewards to claim, then the first unlocked one. If neither
   * exists, `findIndex` gives -1, which becomes the first tab.
   */
  private getStartIndex() {
    const { tabs } = this;
    const reached = this.getM().getBaseLv();
    const waiting = tabs.findIndex(({ actType }) => this.getM().getMo(actType)?.getIsHaveReward());
    if (waiting >= 0) return waiting;
    return Math.max(
      0,
      tabs.findIndex(({ limitLv }) => limitLv <= reached),
    );
  }

  private drawTabs() {
    const { tabBar } = this.ui;
    this.setPages({ showTab: this.tabs.length > 1 ? "several" : "single" });
    // The n tabs share the bar with n - 1 gaps between them. A bar of 664 gives three tabs (664 +
    // 8) / 3 - 8 = 216 each, and 3 × 216 + 2 × 8 = 664. The limit keeps a few tabs from growing
    // too wide.
    const width = Math.min(328, (tabBar.width + GAP) / this.tabs.length - GAP);
    tabBar.fill(this.tabs, (item, tab, index) => {
      item.width = width;
      this.refreshTab(index, item, tab);
    });
    tabBar.selectedIndex = this.place;
  }

  private refreshTab(index: number, item: Part<"WarOrder/PassTab">, { title, limitLv, actType }: PassTab) {
    const isLocked = this.getM().getBaseLv() < limitLv;
    item.ui.title.text = item.ui.title1.text = title;
    item.setPages({ lock: isLocked ? "locked" : "open" });
    RedManager.register(this.getM().getRedReward(actType), item.ui.img_red);
    item.addClickListener(() => {
      if (isLocked) {
        RollTips.show(this.getM().getLockTip(limitLv));
        // The tap has moved the bar's selection to the locked tab, so it is set back to the
        // edition still shown.
        this.ui.tabBar.selectedIndex = this.place;
      } else if (index !== this.place) {
        this.place = index;
        // Another edition has its own list, so the scroll must not keep the position of the
        // previous one.
        this.scroll.rollUp();
        this.refreshUi();
      }
    });
  }

  private refreshUi() {
    this.ui.bannerBg.url = this.getBannerBg();
    this.WarOrderActivityView_update();
  }

  chapter_up() {
    this.WarOrderActivityView_update();
  }

  WarOrderActivityView_update() {
    // The event can arrive while the window without tabs is closing, when there is neither a model
    // nor a bound scroll.
    if (this.tabs.length === 0) return;
    const model = this.getModel();
    this.drawTabs();
    this.ui.head.ui.txt_reached.text = this.getM().getProgressText();
    this.ui.img_red.visible = model.getIsHaveReward();
    this.ui.btn_getReward.grayed = !model.getIsHaveReward();
    this.updateBuy();
    this.scroll.setData({
      steps: model.getLevelConfigs().map(({ chapter, freeReward, reward }) => ({
        threshold: chapter,
        unit: this.getLvFormat(),
        free: freeReward,
        premium: reward,
      })),
      pass: this.getData(),
      reached: model.getCurLevel(),
      // Bound to the edition drawn here, as is the rest of this data.
      claim: () => model.reqGetLevelReward(),
      buy: () => this.clickBuy(true),
    });
  }

  private updateBuy() {
    const { buycmp } = this.ui;
    const { warorder_title4, warorder_unlock } = DynamicConfigData.Desc;
    const isBought = !!this.getData().isSenior;
    const round = this.getModel().getRoundConfig();
    buycmp.grayed = isBought;
    // Without a row for the round there is no price to show, so the text is the same as after the
    // purchase.
    buycmp.text =
      isBought || !round ? warorder_title4 : StringUtil.format(warorder_unlock, MoneyUtil.labelOf(round));
  }

  private claim() {
    if (this.getModel().getIsHaveReward()) this.getModel().reqGetLevelReward();
    else RollTips.show(DynamicConfigData.Desc.AccRecharge_desc1);
  }

  private clickBuy(showTip = false) {
    const { AccRecharge_desc7, warorder_txt1 } = DynamicConfigData.Desc;
    const round = this.getModel().getRoundConfig();
    if (this.getData().isSenior || !round) return RollTips.show(AccRecharge_desc7);
    // The round serves as the id of the purchase, because each round has its own prices.
    ModelManager.RechargeModel.buy({ ...round, activityType: this.getActType(), id: this.getRound() });
    if (showTip) RollTips.show(warorder_txt1);
  }
}

/**
 * This class and those below change only the model. Tabs, texts, banner, progress and red dots all
 * follow from `getM`.
 */
export class LevelWarOrderView extends WarOrderActivityView {
  override getM() {
    return ModelManager.LevelWarOrderModel;
  }
}

export class FurnaceWarOrderView extends WarOrderActivityView {
  override getM() {
    return ModelManager.FurnaceWarOrderModel;
  }
}

export class BattleFlagFundView extends WarOrderActivityView {
  override getM() {
    return ModelManager.BattleFlagFundModel;
  }
}

export class TreasureFundView extends WarOrderActivityView {
  override getM() {
    return ModelManager.TreasureFundModel;
  }
}

export class WarriorWarOrderView extends WarOrderActivityView {
  override getM() {
    return ModelManager.WarriorWarOrderModel;
  }
}
