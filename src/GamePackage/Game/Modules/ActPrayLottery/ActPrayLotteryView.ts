import { StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  type EventWindowArgs,
  eventWindowOf,
  ItemConfiger,
  prizeName,
  type ResEntry,
  RollTips,
  StageBar,
  showEventFigure,
  showEventTabs,
  showTitleTag,
  titleOfItem,
  WinnerTicker,
} from "#game";
import type { Part } from "#uikit";
import { type ActPrayLotteryModel, RecruitMumType } from "./ActPrayLotteryModel";

const { one, ten } = RecruitMumType;
const SECONDS_PER_PRIZE = 3;
/** Quality from which a prize is highlighted. */
const RARE = 7;

/** The tree's crown shows the grand prizes in turn; the other prizes hang from it. */
export class ActPrayLotteryView extends eventWindowOf("ActFestival/ActPrayLotteryView") {
  override staysOpenAfterEvent = true;
  declare model: ActPrayLotteryModel;
  /** Index of the grand prize in the tree's crown. */
  private shownBig = 0;

  override _preInit(args: EventWindowArgs) {
    super._preInit(args);
    this.backgroundPath = `Bg/${this.model.getBg()}.jpg`;
  }

  override _initUI() {
    const { loader_bg, tree, top_node, bottom_node } = this.ui;
    const { model } = this;
    const { ui } = top_node;
    model.updateRecruitData();
    loader_bg.url = this.backgroundPath;
    ui.icon_title.text = this.eventName;
    BindManager.bindMoneyItem(ui.moneyItem).setData(this.price.code, this.price.type);
    ui.closeButton.addClickListener(() => this.closeView());
    ui.btn_hint.addClickListener(() =>
      RollTips.showTips(DynamicConfigData.Desc[model.getDesKey()], ui.btn_hint),
    );
    ui.loaderRate.addClickListener(() => ViewManager.open("ActPrayLotteryRateView", this.ownArgs));
    tree.ui.crown.ui.btn_chose.addClickListener(() => this.choose());
    this.showOwnFigure(tree.ui.figure);
    this.showOwnFigure(tree.ui.crown.ui.wearer);
    this.showButtons(bottom_node);
    this.refreshBtns(bottom_node);
    model.GetRecordList();
    this.refreshBigInfo();
    this.refreshUi();
    this.showRemaining(ui.lbl_time);
  }

  private get ownArgs() {
    return { activityConfig: this.activityConfig };
  }

  private get price() {
    return this.model.getCostList(one)[0];
  }

  private showButtons({ ui }: Part<"ActFestival/ActPrayLotteryView">["ui"]["bottom_node"]) {
    const { model } = this;
    BindManager.bindCostButton(ui.btn_one).setData(this.price);
    BindManager.bindCostButton(ui.btn_ten).setData(model.getCostList(ten)[0]);
    for (const [tag, draws] of [
      [ui.btn_send1, one],
      [ui.btn_send2, ten],
    ] as const) {
      const reward = model.getSendReward(draws);
      tag.visible = reward !== undefined;
      tag.ui.title.text = `+${reward?.amount ?? 0}`;
      tag.ui.icon.url = reward ? ItemConfiger.getItemIconByCode(reward.code, reward.type, true) : "";
    }
    ui.btn_one.addClickListener(() => this.draw(one, () => model.drawReward(false)));
    ui.btn_ten.addClickListener(() => this.draw(ten, () => model.drawReward(true)));
    ui.btn_auto.addClickListener(() => this.draw(ten, () => model.run.start()));
  }

  private draw(draws: RecruitMumType, send: () => void) {
    const { model } = this;
    if (model.isDrawAnimationRunning || !model.mayDraw() || !model.isCostEnough(draws, true)) return;
    send();
    this.ui.tree.ui.wishes.play(draws === ten ? "ten" : "one");
  }

  /** They lead to the event's packs, tasks and shop. */
  private refreshBtns({ ui }: Part<"ActFestival/ActPrayLotteryView">["ui"]["bottom_node"]) {
    showEventTabs([ui.btn1, ui.btn2, ui.btn3], this.model.getTabList(), {
      open: (type) => this.model.openActivity(type),
    });
  }

  ActPrayLotteryViwe_update(_event: string, gamePlayType?: number) {
    if (gamePlayType === this.gamePlayType) this.refreshUi();
  }

  activity_update(_event: string, type?: number) {
    if (type === this.activityType) this.refreshUi();
  }

  pack_item_change() {
    this.showAffordable();
  }

  ActTreasureViwe_records(_event: string, winners: readonly Records["DrawRecord"][] | undefined) {
    BindManager.addBind(WinnerTicker, this.ui.top_node.ui.list_record).setData(winners);
  }

  private showAffordable() {
    this.ui.bottom_node.setPages({ typeCtrl: this.model.isCostEnough(ten) ? "ready" : "short" });
  }

  refreshUi() {
    const { model } = this;
    const { ui } = this.ui.bottom_node;
    const { actPray_total, ActPrayLottery_tip1 } = DynamicConfigData.Desc;
    this.showAffordable();
    this.showBig();
    this.showRewards();
    ui.txt_total.text = StringUtil.format(actPray_total, model.getTotalCount());
    BindManager.addBind(StageBar, ui.list_reward).setData(model.getLimitReward(), model.getTotalCount(), () =>
      model.GetTimesReward(),
    );
    const limit = model.getLimitPond();
    ui.txt_times.visible = ui.txt_timesDes.visible = limit !== undefined;
    if (limit === undefined) return;
    ui.txt_timesDes.text = DynamicConfigData.t_RecruitPond[limit].name;
    model.setLeftDes(ui.txt_times, limit, ActPrayLottery_tip1);
  }

  private showRewards() {
    const { itemCell1, itemCell2, itemCell3, itemCell4, itemCell5, itemCell6 } = this.ui.tree.ui;
    const rewards = this.model.getShowRewardList();
    for (const [i, cell] of [itemCell1, itemCell2, itemCell3, itemCell4, itemCell5, itemCell6].entries()) {
      const reward = rewards.at(i);
      cell.visible = reward !== undefined;
      if (!reward) continue;
      BindManager.bindItemCell(cell.ui.itemCell).setEntry(reward);
      cell.setPages({ typeC: ItemConfiger.getQualityByCode(reward.code) >= RARE ? "rare" : "usual" });
    }
  }

  override _onSecond(left: number) {
    if (left % SECONDS_PER_PRIZE === 0) this.refreshBigInfo();
  }

  refreshBigInfo() {
    const count = this.model.getBigPonds().length;
    this.shownBig = count > 0 ? (this.shownBig + 1) % count : 0;
    this.showBig();
    if (count > 1) this.ui.tree.ui.crown.play("change");
  }

  private showBig() {
    const { crown } = this.ui.tree.ui;
    const { ui } = crown;
    const pond = this.model.getBigPonds().at(this.shownBig);
    const prize = pond === undefined ? undefined : this.model.getWishReward(pond);
    ui.btn_chose.visible = pond !== undefined && pond === this.model.getWishPond()?.id;
    if (pond === undefined || !prize) return;
    this.model.updateBigLeftCount(ui.txt_times_big, pond);
    ui.sign.text = prizeName(prize);
    this.refrshModel(prize);
  }

  /** A title hangs above the player's own figure. */
  private refrshModel({ code, type }: ResEntry) {
    const { itemCellBig, modeLoader, modelPic, title, wearer } = this.ui.tree.ui.crown.ui;
    const figure = this.model.getFigure(code);
    showEventFigure(modeLoader, modelPic, figure);
    showTitleTag(title, titleOfItem(code));
    wearer.visible = title.visible;
    itemCellBig.visible = !figure && !title.visible;
    itemCellBig.ui.icon.url = ItemConfiger.getItemIconByCode(code, type);
  }

  private choose() {
    const pond = this.model.getWishPond();
    if (!pond) return;
    ViewManager.open("ActPrayChoseView", {
      eventType: this.eventType,
      isLock: pond.isLocked,
      rewards: pond.items,
      choseItemCode: this.model.getWishReward(pond.id)?.code,
      tree: this.model.getBg(),
      okFun: (_place: number, { code }: ResEntry) => this.model.reqChoseBigReward(code),
    });
  }

  override _exit() {
    this.model.auto = false;
  }
}
