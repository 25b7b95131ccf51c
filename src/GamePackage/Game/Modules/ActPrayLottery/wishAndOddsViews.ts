import { LayerDepth } from "#core";
import {
  BindManager,
  EventOddsView,
  type EventPopupArgs,
  ItemConfiger,
  type ResEntry,
  windowOf,
} from "#game";
import type { ActPrayLotteryModel } from "./ActPrayLotteryModel";

const NONE = -1;

export class ActPrayChoseView extends windowOf("ActFestival/ActPrayChoseView") {
  declare _args: EventPopupArgs & {
    /** The player can't make a wish yet: the window only shows the items. */
    isLock: boolean;
    rewards: readonly ResEntry[];
    choseItemCode?: number;
    /** Name of the tree's background. */
    tree: string;
    okFun(place: number, reward: ResEntry): void;
  };
  override _rootDepth = LayerDepth.PopWindow;
  private chosen = 0;

  override _initUI() {
    const { isLock, rewards, choseItemCode, tree, okFun } = this._args;
    const { win } = this.ui;
    if (choseItemCode) this.chosen = isLock ? NONE : rewards.findIndex(({ code }) => code === choseItemCode);
    win.ui.loader_bg.url = `UI/ActFestival/crown_${tree}.png`;
    win.setPages({ showType: isLock ? "locked" : "choosing" });
    win.ui.btn_close.addClickListener(() => this.closeView());
    win.ui.btn_ok.addClickListener(() => {
      const reward = rewards.at(this.chosen);
      if (this.chosen !== NONE && reward) okFun(this.chosen, reward);
      this.closeView();
    });
    this.showChoices();
  }

  showChoices() {
    const { isLock, rewards } = this._args;
    this.ui.win.ui.list_icon.fill(rewards, (row, reward, index) => {
      const cell = BindManager.bindItemCell(row.ui.hung.ui.itemCell);
      cell.setEntry(reward);
      cell.setClickable(isLock);
      row.ui.hung.ui.title.text = ItemConfiger.getItemNameByCode(reward.code, reward.type);
      row.setPages({
        showCtrl: index === this.chosen ? "yes" : "no",
        cord: index % 2 ? "long" : "short",
      });
      row.addClickListener(() => {
        if (isLock) return;
        this.chosen = index;
        this.showChoices();
      });
    });
  }
}

export class ActPrayLotteryRateView extends EventOddsView {
  override actConfigViewName = "ActPrayLotteryView";
  declare model: ActPrayLotteryModel;

  protected get place() {
    return {
      background: `Bg/${this.model.getBg()}.jpg`,
      top: 205,
      lift: 160,
      foreground: 10,
      ground: "cloud",
    } as const;
  }

  protected odds() {
    return this.model.getOdds();
  }
}
