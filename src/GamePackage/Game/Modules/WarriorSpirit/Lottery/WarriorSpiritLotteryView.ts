/*
 * Shows the altar where lanterns are spent on wishes, and a second window with the chances. A tap
 * leads through the cost check and the confirmation to the model, which sends the wish; its event
 * then brings the progress bar up to date. The altar is built in layers, and its showpieces are
 * hung up only when the front layer has loaded. The preview takes its qualities, rates and spirits
 * from the same model.
 */
import { LayerDepth, type SpineObj, StringUtil, ViewManager } from "#core";
import {
  addSkeleton,
  BindManager,
  DynamicConfigData,
  Face,
  ItemCell,
  ModelManager,
  qualityName,
  RollTips,
  showProgress,
  windowOf,
} from "#game";
import { createPart, type Part } from "#uikit";
import { setIconInfo } from "../spiritCellsAndFilters";
import { LARGE_BATCH } from "./WarriorSpiritLotteryModel";

const ALTAR = "Spine/UI/p7_zhanhunqiyuan";
const KEEPER_SCALE = 0.42;
/** A spirit displayed above the altar. */
const SHOWPIECE = { x: -58, y: -70, scale: 0.8 };

/** Each lantern gives a random warrior spirit. */
export class WarriorSpiritLotteryView extends windowOf("WarriorSpirit/WarriorSpiritLotteryView") {
  protected override backgroundPath = "UI/WarriorSpirit/lake.jpg";
  private readonly model = ModelManager.WarriorSpiritLotteryModel;
  private readonly costs = ModelManager.WarriorSpiritModel.getCostConfig();
  /**
   * Cells made by this window itself, kept so that _exit can dispose of them.
   */
  private readonly showpieces: Part<"UIPublic/ItemCell">[] = [];

  override _initUI() {
    const { ui } = this;
    const {
      consume: [lantern],
      consume2,
    } = this.costs;
    ui.bg.url = this.backgroundPath;
    this.buildAltar();
    // The second currency is optional, and slice adds nothing when there is none.
    this.setMoneyType([lantern, ...consume2.slice(0, 1)]);
    BindManager.bindCostItem(ui.cost1).setData(lantern.type, lantern.code, 1, true);
    BindManager.bindCostItem(ui.cost2).setData(lantern.type, lantern.code, LARGE_BATCH, true);
    ui.btn_one.addClickListener(() => this.wish(1));
    ui.btn_ten.addClickListener(() => this.wish(LARGE_BATCH));
    ui.btn_hint.addClickListener(() =>
      RollTips.showTips(DynamicConfigData.Desc.WarriorSpirit_str20, ui.btn_hint),
    );
    ui.btn_reward.addClickListener(() => ViewManager.open("WarriorSpiritLotteryPreView"));
    // Also the handler of the event after a wish; called here for the first drawing.
    this.WarriorSpirit_WarriorSpiritWish();
  }

  override _exit() {
    for (const cell of this.showpieces) cell.dispose();
  }

  WarriorSpirit_WarriorSpiritWish() {
    const [score, maxScore] = [this.model.getScore(), this.costs.scoreMax];
    const text = StringUtil.format(DynamicConfigData.Desc.WarriorSpirit_blessing, score, maxScore);
    showProgress(this.ui.progress, score, maxScore, text);
  }

  private buildAltar() {
    const { effectLoader2 } = this.ui;
    // The keeper is added between the two parts of the altar, so the order of these calls sets who
    // stands before whom.
    addSkeleton(effectLoader2, ALTAR, { animation: "down" });
    const keeper = { animation: "stand", scale: KEEPER_SCALE };
    addSkeleton(effectLoader2, "Spine/role/p7_caishen", keeper).setSkin(Face.calm);
    // The showpieces hang on bones of this skeleton, which can be looked up only once it has
    // loaded.
    addSkeleton(effectLoader2, ALTAR, { animation: "up2", at: { x: 0, y: 48 } }).setLoadCompleteCallBack(
      this.whileOpen((front) => this.hangShowpieces(front)),
    );
  }

  private hangShowpieces(front: SpineObj) {
    const { item1, item2, item3, item4, item5, item6 } = this.ui;
    for (const [place, { reward }] of this.model.getShowRewardDic()) {
      const slot = `tb${place}`;
      if (!front.findBone(slot)) {
        // One missing place is reported and skipped, and the other spirits still appear. No cell
        // has been made for it yet.
        console.error(`${ALTAR} has no slot ${slot}`);
        continue;
      }
      const view = createPart("UIPublic/ItemCell");
      view.belong = this.SymbolId;
      // Noted before it is attached, so that it is disposed of with the rest.
      this.showpieces.push(view);
      front.addChildToSlot(slot, view, place);
      view.setPosition(SHOWPIECE.x, SHOWPIECE.y);
      view.setScale(SHOWPIECE.scale);
      const cell = BindManager.bindItemCell(view);
      cell.setColorEffectShow(false);
      cell.setEntry(reward[0]);
      cell.setNoAmount(true);
      view.setPages({ iconSize: "large" });
      cell.setEffectShow(false);
      cell.setFrameShow(false);
      // Places count from 1, so place 1 belongs to item1. Beyond the sixth there is no target, and
      // the spirit is shown but cannot be tapped.
      const target = [item1, item2, item3, item4, item5, item6].at(place - 1);
      target?.addClickListener(() => ItemCell.showClickItem(reward[0], target));
    }
  }

  private wish(times: number) {
    // A tap before the reply is ignored, as the cost below would be worked out from outdated
    // numbers.
    if (this.model.isWishing) return;
    const { SummonModel, PlayerModel } = ModelManager;
    const {
      consume: [lantern],
      consume2: [price],
    } = this.costs;
    // With a second currency in the config, SummonModel works out the cost from both. Without one,
    // it is simply one lantern for each wish.
    const cost = price
      ? SummonModel.getCostInfo(lantern.code, times, price)
      : { costList: [{ ...lantern, amount: times }], des: "" };
    // The wish is sent only from the callback of buyTip, so nothing is requested when the cost
    // cannot be met.
    if (PlayerModel.isCostEnough(cost.costList))
      SummonModel.buyTip(cost, () => this.model.reqWish(times), "WarriorSpiritLottery");
  }
}

/** By how much the lanterns hang lower, the further they are from the middle. */
const ARC = 11;

/** The chance of each quality, and its spirits. */
export class WarriorSpiritLotteryPreView extends windowOf("WarriorSpirit/WarriorSpiritLotteryPreView") {
  override _rootDepth = LayerDepth.WindowUI;
  private readonly model = ModelManager.WarriorSpiritLotteryModel;

  override _initUI() {
    const { loader_bg } = this.ui.frame.ui.view.ui;
    loader_bg.url = "UI/WarriorSpirit/lake.jpg";
    loader_bg.setSize(632, 640);
    loader_bg.x = -9;
    // Opens on the first quality in the list, which is the lowest.
    this.showQuality(this.model.getQualityList()[0]);
  }

  /**
   * Draws both lists anew for the chosen quality. A tap on a lantern comes back here with its own
   * quality.
   */
  private showQuality(shown: number) {
    const { model } = this;
    const { list, list_quality } = this.ui;
    const qualities = model.getQualityList();
    list_quality.fill(qualities, (row, quality, index) => {
      const { touchLoad: lantern } = row.ui;
      // The drop grows with the square of the distance from the middle. With five lanterns it is
      // 44, 11, 0, 11 and 44; with four, no lantern is in the middle, and it is 24.75, 2.75, 2.75
      // and 24.75.
      lantern.y = ARC * (index - (qualities.length - 1) / 2) ** 2;
      lantern.setPages({ state: quality === shown ? "unfolded" : "folded" });
      lantern.ui.txt_quality.text = qualityName(quality);
      lantern.ui.txt_percent.text = model.getQualityRate(quality);
      lantern.addClickListener(() => this.showQuality(quality));
    });
    // Filled with ids alone; the icon and the item window each look up the spirit by its id.
    list.fill(model.getQualityIdList(shown), (cell, id) => {
      setIconInfo(id, cell.ui.iconUi);
      cell.addClickListener(() =>
        ViewManager.open("WarriorSpiritItemView", { id, depth: LayerDepth.AlertWindow }),
      );
    });
  }
}
