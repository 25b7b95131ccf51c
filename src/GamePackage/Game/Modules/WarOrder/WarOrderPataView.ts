/*
 * Shows the tower pass: banners, remaining time, the reward track and the bar that leads to the
 * premium offer. What never changes while the window is open is set once at the start; the rest is
 * drawn by WarOrderPata_update, which the model raises after each new record. Claiming goes back
 * through the model to the server.
 */
import { StringUtil } from "#core";
import { ActivityType, BindManager, DynamicConfigData, ModelManager, textOf, windowOf } from "#game";
import type { PassScroll } from "./PassScroll";
import { openPremiumOffer, showPremiumPrice } from "./premiumOffer";

const BANNERS = ["bannerBg", "bannerHero"] as const;

export class WarOrderPataView extends windowOf("WarOrder/WarOrderPataView") {
  private readonly model = ModelManager.WarOrderPataModel;
  private scroll!: PassScroll;

  override _initUI() {
    const { model, ui } = this;
    for (const banner of BANNERS) ui[banner].url = `${model.getPath()}${banner}${model.getRound()}.png`;
    this.scroll = BindManager.bindPassScroll(ui.scroll);
    ui.head.ui.txt_title.text = DynamicConfigData.Desc.patawaroder_tips1;
    ui.head.ui.btn_close.addClickListener(() => this.closeView());
    ui.buycmp.addClickListener(() => this.buy());
    // The name stands after the spread, so it replaces a name from the round's config.
    showPremiumPrice(ui.buycmp, {
      ...model.getRoundConfig()!,
      name: DynamicConfigData.Desc.patawaroder_tips1,
    });
    const showTime = () => {
      ui.txt_time.text = model.getLeftTime();
    };
    // The direct call after this one fills in the time without waiting for a tick.
    this.schedule(showTime, 1);
    showTime();
    // The first drawing is done by hand and needs the scroll bound above.
    this.WarOrderPata_update();
  }

  private buy() {
    openPremiumOffer(ActivityType.TowerWarOrder);
  }

  WarOrderPata_update() {
    const { model, ui } = this;
    const { patawaroder_round, WarriorSpirit_str23 } = DynamicConfigData.Desc;
    ui.head.ui.txt_reached.text = model.getProgressText();
    ui.txt_round.text = StringUtil.format(
      patawaroder_round,
      textOf(`common_${model.getRound()}` as "common_1"),
    );
    ui.buycmp.visible = !model.taskData.isSenior;
    // Each side of a step shows just its first reward, and slice copes with an empty list.
    this.scroll.setData({
      steps: model.getLevelConfigs().map(({ chapter, freeReward, reward }) => ({
        threshold: chapter,
        unit: WarriorSpirit_str23,
        free: freeReward.slice(0, 1),
        premium: reward.slice(0, 1),
      })),
      pass: model.taskData,
      reached: model.getCurLevel(),
      claim: () => model.reqGetLevelReward(),
      buy: () => this.buy(),
    });
  }
}
