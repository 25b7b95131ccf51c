/*
 * Draws the page where stages are bought and breakthroughs attempted. A tap is checked against
 * condition and price, then sent through the model, which stores the reply, runs the page's
 * callback and dispatches `Event_PullThrough`, on which the page draws itself anew. Changes of
 * money, grade or sex redraw it as well. The page keeps no progress of its own: everything is
 * derived from the model's `info`.
 */
import { type SpineObj, StringUtil, ViewManager } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  DynamicConfigData,
  ItemConfiger,
  MathUtil,
  ModelManager,
  PlayerFigure,
  playEffect,
  RedManager,
  RollTips,
  requirementsText,
  tabPageOf,
} from "#game";
import { type StageRow, stageAt } from "./PullThroughModel";

/**
 * Numbers of the `ball` elements and also indexes into a cycle's stages. Index 8, the
 * breakthrough, has no ball.
 */
const MARKS = [0, 1, 2, 3, 4, 5, 6, 7] as const;

/**
 * Table values are hundredths of a percent: 250 becomes "2.5%".
 */
const percent = (value: number) => `${value / 100}%`;
/**
 * `draw` needs the stages in ascending order. `Object.values` gives that for integer keys.
 */
const stagesOf = (cycle: number) =>
  Object.values(DynamicConfigData.t_PullThroughConfig).filter((stage) => stage.cycle === cycle);

/** The player on a stone, surrounded by the eight points before the next breakthrough. */
export class PullThroughView extends tabPageOf("PullThrough/PullThroughView") {
  private readonly model = ModelManager.PullThroughModel;
  private body?: SpineObj;

  override _initUI() {
    const { btn_upgrade, btn_autoUpgrade, btn_breakthrough, btn_help } = this.ui;
    const { common_tips, PullThrough_Help } = DynamicConfigData.Desc;
    btn_upgrade.addClickListener(() => this.buyStages());
    btn_autoUpgrade.addSingleTapListener(() => this.buyStages(true));
    btn_breakthrough.addClickListener(() => this.breakThrough());
    btn_help.addClickListener(() => RollTips.showHelp(common_tips, PullThrough_Help));
    this.Appearance_UpdateView();
    // Shows what the model already knows; the reply to `reqInfo` then redraws the page through
    // `Event_PullThrough`.
    this.draw();
    this.model.reqInfo();
  }

  override _addRed() {
    for (const { ui } of this.buttons) RedManager.register("M_PULLTHROUGH", ui.img_red);
  }

  private get buttons() {
    const { btn_upgrade, btn_autoUpgrade, btn_breakthrough } = this.ui;
    return [btn_upgrade, btn_autoUpgrade, btn_breakthrough];
  }

  Event_PullThrough() {
    this.draw();
  }

  Grade_updateData() {
    this.draw();
  }

  money_change() {
    this.draw();
  }

  PlayerSetting_SexUpdate() {
    this.draw();
  }

  /** Figure and career can change in other windows while this page is open. */
  Appearance_UpdateView() {
    // The old body has to go first, or a second figure would stand in the same place. On the first
    // call there is none.
    this.body?.destroy();
    this.body = PlayerFigure.addOwnBody(this.ui.figure);
  }

  update_careerInfo() {
    this.Appearance_UpdateView();
  }

  /**
   * With 8 stages reached, `now` is stage 8 and `next` is 9, the last of its cycle, so the
   * breakthrough is offered and all balls are lit. With 9 reached, the next cycle is shown with no
   * ball lit. After the table's last stage `next` is undefined, and the finished cycle stays on
   * display.
   */
  private draw() {
    const reached = this.model.info?.id ?? 0;
    const [now, next] = [stageAt(reached), stageAt(reached + 1)];
    const shown = next ?? now;
    if (!shown) return;
    const { PullThrough_Desc2, PullThrough_Desc8 } = DynamicConfigData.Desc;
    const cycle = stagesOf(shown.cycle);
    // Rows are compared by identity, which works because both come from the same table. Without a
    // next stage the comparison is false.
    this.setPages({
      isMaxLevelCtrl: next ? "no" : "yes",
      canBreakthrough: next === cycle.at(-1) ? "yes" : "no",
    });
    BindManager.bindCompletionSeal(this.ui.seal).setData(!next);
    this.ui.nowTitle.text = next
      ? StringUtil.format(PullThrough_Desc2, StringUtil.transNumToChnNum(next.cycle), next.name)
      : PullThrough_Desc8;
    for (const index of MARKS) {
      const mark = this.ui[`ball${index}`];
      mark.ui.title.text = cycle[index].name;
      mark.setPages({ isActivate: reached >= cycle[index].id ? "yes" : "no" });
    }
    // The two stages' attributes are matched by index, not by id, so neighbouring rows must list
    // them in the same order. If `now` has 250 and `next` 300, the texts are "2.5%" and "0.5%".
    // Before the first stage the current value counts as 0.
    this.ui.attrList.fill(shown.attr, ({ ui }, { id, value }, index) => {
      const current = now?.attr[index].value ?? 0;
      ui.icon.url = ItemConfiger.getEffectIconByCode(id);
      ui.name1.text = AttrbuteConfiger.getAttrName(id);
      ui.v1.text = percent(current);
      ui.c1.text = percent(value - current);
      ui.c1.visible = ui.arrow.visible = !!next;
    });
    if (next) this.drawDemands(next);
  }

  private drawDemands(stage: StageRow) {
    const [price] = stage.expend;
    const { PlayerModel } = ModelManager;
    const { common_red, common_costNumGreenNoSize } = DynamicConfigData.Desc;
    // Gray stands for an unmet condition only; lack of money shows in the price's colour. Gray
    // buttons still take taps, which lead the player to what is missing.
    for (const button of this.buttons) button.grayed = !this.model.conditionCheck(stage);
    this.ui.upgradeTips.text = requirementsText(stage.condition);
    const owned = MathUtil.toMoneyStr(PlayerModel.getMoneyByType(price.code));
    const color = PlayerModel.canPay([price]) ? common_costNumGreenNoSize : common_red;
    this.ui.txt_consume.text = `${StringUtil.format(color, owned)}/${price.amount}`;
    this.ui.goldicon.url = ItemConfiger.getItemIconByCode(price.code, price.type);
  }

  /** If not, the player is told what is missing. */
  private canBuyNext() {
    // The condition comes before the price, so a player who lacks both hears only about the
    // condition.
    const { next } = this.model;
    return (
      !!next &&
      this.model.conditionCheck(next, true) &&
      ModelManager.PlayerModel.checkCostEnough(next.expend[0])
    );
  }

  private buyStages(oneKey?: boolean) {
    // The reply may come after the page has closed, when there is nothing left to play the effect
    // on.
    const onBought = this.whileOpen(() => {
      playEffect(this.ui.effect, "Spine/UI/tupo_texiao", "up");
      this.play("risen");
    });
    if (this.canBuyNext()) this.model.reqUpdate(oneKey, onBought);
  }

  private breakThrough() {
    const { model } = this;
    // Not bound to the open page, because the result has to appear even if the player has left.
    // The model has already stored the reply, so `id` is 9 after a success at the first
    // breakthrough and still 8 after a failure.
    const onResult = (succ: boolean) => {
      const outcome = { id: model.info?.id ?? 0, succ };
      if (!this._isClosing) return void ViewManager.open("PullThroughAnimationView", outcome);
      ViewManager.open("PullThroughSuccessView", outcome);
      // Normally the animation releases the power notice when it closes. Here it is skipped, so
      // the notice would stay held back without this call.
      model.resumePowerNotice();
    };
    if (this.canBuyNext()) model.reqPullThrough(onResult);
  }
}
