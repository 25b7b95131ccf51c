/*
 * Shows what a hero gains and pays for the next stage, and sends the request when the player
 * confirms. The price guard draws the pop-up through `draw`, which returns the price it has shown,
 * and the button pays through the same guard. Stage and price are read from the model each time,
 * so a redraw follows the current data. At the last stage the price is empty and the pop-up closes
 * itself.
 */
import { LayerDepth } from "#core";
import { BindManager, DynamicConfigData, ModelManager, PathConfiger, ShownPriceGuard, windowOf } from "#game";
import { stageBonus, stagePrice, stageSkill } from "./heroStages";
import { showHero, showStage, showStageSkill } from "./heroWidgets";

/** A hero's next stage (promotion). */
export class PlayerRoleStageView extends windowOf("PlayerRole/PlayerRoleStageView") {
  declare _args: { curHeroId: number };
  override _rootDepth = LayerDepth.PopWindow;
  private readonly priceGuard = new ShownPriceGuard(this, () => this.draw());
  /** The pop-up shrinks by this height if the next stage has no skill. */
  private skillRoom = 0;

  override _initUI() {
    const { skill, costTitle, btn_stage } = this.ui;
    // Measured from the untouched layout, so this has to come before the first drawing, which may
    // already move `costTitle`.
    this.skillRoom = costTitle.y - skill.y;
    btn_stage.addClickListener(() => this.priceGuard.pay(() => this.raise()));
    this.priceGuard.show();
  }

  private get hero() {
    return DynamicConfigData.t_Hero[this._args.curHeroId];
  }

  private get stage() {
    return ModelManager.PlayerRoleModel.getRoleStage(this.hero.id);
  }

  /**
   * Empty at the maximum stage, which `draw` takes as the sign that there is nothing left to
   * raise.
   */
  private get price() {
    const { hero, stage } = this;
    return stage < hero.maxStage ? stagePrice(hero, stage) : [];
  }

  private draw() {
    const { ui, hero, stage, price } = this;
    const { Desc, t_HeroStage } = DynamicConfigData;
    if (price.length === 0) {
      this.closeView();
      return price;
    }
    // The row for the next stage is read only after the check above, when the hero is still below
    // the maximum stage.
    const { needLevel, maxLevel } = t_HeroStage[stage + 1];
    const [gain, skill] = [stageBonus(hero, stage + 1), stageSkill(hero, stage + 1)];
    showHero(ui.show.ui.model, hero);
    showStage(ui.show.ui.stagecmp, stage);
    BindManager.bindAttrRow(ui.levelLine).setTexts(
      PathConfiger.getBaseItemIcon("experience"),
      Desc.role_levelCap,
      `${needLevel} → ${maxLevel}${Desc.common_level_1}`,
    );
    ui.effectLine.visible = !!gain;
    // A hero whose present stage has no bonus starts from 0, so the row still shows a change.
    if (gain)
      BindManager.bindAttrRow(ui.effectLine).setData({
        id: gain.id,
        value: stageBonus(hero, stage)?.value ?? 0,
        next: gain.value,
      });
    if (skill) showStageSkill(ui.skill, skill, stage + 1);
    this.setSkillVisible(!!skill);
    BindManager.bindCostRow(ui.costList).setData(price);
    return price;
  }

  private raise() {
    const { PlayerModel, PlayerRoleModel } = ModelManager;
    const close = this.whileOpen(() => this.closeView());
    if (PlayerModel.isCostEnough(this.price)) PlayerRoleModel.reqRoleStageUp(this.hero.id, close);
  }

  /**
   * The moves are relative, so a call that changes nothing must return early or the parts would
   * drift. If `skillRoom` is 100 and the skill is hidden, the frame loses 100 in height, the upper
   * parts move down by 50 and the lower ones up by 50, which closes the gap around the same
   * centre.
   */
  private setSkillVisible(isVisible: boolean) {
    const { frame, show, levelLine, effectLine, skill, costTitle, costList, btn_stage } = this.ui;
    if (skill.visible === isVisible) return;
    const room = isVisible ? this.skillRoom : -this.skillRoom;
    skill.visible = isVisible;
    frame.height += room;
    for (const part of [frame, show, levelLine, effectLine]) part.y -= room / 2;
    for (const part of [costTitle, costList, btn_stage]) part.y += room / 2;
  }
}
