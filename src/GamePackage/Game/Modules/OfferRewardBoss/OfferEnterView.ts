/*
 * Shows the boss, its rewards, the players' common damage goals and the best player, and starts
 * the fight. Everything is read from OfferRewardBossModel: the window draws at once with what the
 * model holds, then requests the ranking and the day's info and draws again as they arrive.
 * Opening, the end of a fight and a change of tickets all take this path, while a timer refreshes
 * just the hours and tries.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  ActivityType,
  BigNumUtil,
  DynamicConfigData,
  displayName,
  GMethodUtil,
  ModelManager,
  RollTips,
  showFigure,
  showPlayer,
  windowOf,
} from "#game";
import { hoursText, showOwnStanding, traitText } from "./bountyBossTexts";

const SCALE = { boss: 0.4, best: 0.29 };
const ICON_OFFSET = -5;

export class OfferEnterView extends windowOf("OfferRewardBoss/OfferEnterView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { btnrank, btnreward } = this.ui.stage.ui;
    const { Desc } = DynamicConfigData;
    this.ui.btn_challenge.addClickListener(() => this.challenge());
    btnrank.addClickListener(() => ViewManager.open("OfferRankView"));
    btnreward.addClickListener(() =>
      ViewManager.open("GetHelpView", { text: Desc.help_OfferReward, title: Desc.Offer_Reward_Tip1 }),
    );
    // The boss may appear or leave while the window is open.
    this.schedule(() => this.showAvailability(), 1);
    this.offerbattle_exitWin();
  }

  /** The number of tickets has changed, which also happens when a new day begins. */
  Activity_UpdateData(_event: string, { type }: Pushes["Activity_UpdateData"]) {
    if (type === ActivityType.BossReward) this.offerbattle_exitWin();
  }

  offerbattle_exitWin() {
    const { OfferRewardBossModel: model } = ModelManager;
    // After a login the model may still hold defaults such as difficulty 1. This draw keeps the
    // window from staying empty until the reply to reqGetInfo corrects them.
    this.draw();
    model.reqRankData();
    model.reqGetInfo(this.whileOpen(() => this.draw()));
  }

  offerReward_rankUpdate() {
    const { Desc } = DynamicConfigData;
    const { txtbest, bestModel } = this.ui.stage.ui;
    const [best] = ModelManager.OfferRewardBossModel.rankData;
    txtbest.text = Desc.Offer_Best_Tip1 + (displayName(best) || Desc.Offer_Reward_Tip6);
    showPlayer(bestModel, best, SCALE.best);
    showOwnStanding(this.ui.own, ModelManager.OfferRewardBossModel.myRankData, Desc.Offer_Hurt_Name);
  }

  private draw() {
    const { OfferRewardBossModel: model } = ModelManager;
    const { stage, own, txtdesc, txtreward } = this.ui;
    showFigure(stage.ui.bossModel, `Spine/${model.getTodayBoss().model}`, -SCALE.boss);
    txtdesc.text = traitText();
    const rewards = model.copyLevel.rewardList.map(
      ({ code, amount }) => `${amount}${GMethodUtil.getRichTextItemImgStr1(code, ICON_OFFSET)}  `,
    );
    txtreward.text = StringUtil.format(DynamicConfigData.Desc.Offer_Enter_Reward, rewards.join(""));
    showOwnStanding(own, model.myRankData, DynamicConfigData.Desc.Offer_Hurt_Name);
    this.showMilestones();
    this.showAvailability();
  }

  private showMilestones() {
    const { copyLv, allScore } = ModelManager.OfferRewardBossModel;
    const { Desc } = DynamicConfigData;
    const { hurt1, hurt2, hurt3, hurtbar, txttotal } = this.ui.goals.ui;
    // The loops below index three rows, so each difficulty needs at least three goals. The last
    // row sets the length of the bar.
    const milestones = Object.values(DynamicConfigData.t_BRServerReward[copyLv]);
    for (const [i, marker] of [hurt1, hurt2, hurt3].entries()) {
      const { stage, reward } = milestones[i];
      marker.ui.num.text = StringUtil.transNumToChnNum(i + 1);
      marker.setPages({ state: allScore >= stage ? "passed" : "ahead" });
      const note = StringUtil.format(Desc.Offer_goal, ...[allScore, stage].map(BigNumUtil.bigToStr));
      marker.addClickListener(() => ViewManager.open("RewardShowView", { rewards: reward, note }));
    }
    hurtbar.max = milestones[milestones.length - 1].stage;
    // The total can pass the last goal, so it is capped to keep the percentage at 100 or less.
    hurtbar.value = Math.min(allScore, hurtbar.max);
    // Rounded down, so that 100% doesn't appear early: 199 of 200 gives 99%.
    txttotal.text = `${Math.floor((100 * hurtbar.value) / hurtbar.max)}%`;
    // Centres each marker on its share of the bar, for which max must be set already. With the bar
    // at x 50 and 400 wide, a goal at a quarter of max lies at 150, and a marker 40 wide gets x
    // 130.
    for (const [i, marker] of [hurt1, hurt2, hurt3].entries())
      marker.x = hurtbar.x + (hurtbar.width * milestones[i].stage) / hurtbar.max - marker.width / 2;
  }

  private showAvailability() {
    const { triesLeft, isBossThere } = ModelManager.OfferRewardBossModel;
    const { caption, hours } = hoursText();
    this.ui.txthours.text = caption + hours;
    const { btn_challenge } = this.ui;
    btn_challenge.ui.txttimes.text = StringUtil.format(DynamicConfigData.Desc.arena_triesLeft, triesLeft);
    // Grayed but with its listener kept, so that a tap can still tell the player the reason.
    btn_challenge.grayed = triesLeft <= 0 || !isBossThere;
  }

  private challenge() {
    const { OfferRewardBossModel: model } = ModelManager;
    // Tickets come first: without tickets and without a boss, the player is told about the
    // tickets.
    if (model.triesLeft <= 0) RollTips.show(DynamicConfigData.Desc.guild_tips35);
    else if (!model.isBossThere) RollTips.show(DynamicConfigData.Desc.Offer_Enter_Tip1);
    else model.reqGetBattleInfos(this.whileOpen(() => ViewManager.open("OfferBattleView")));
  }
}
