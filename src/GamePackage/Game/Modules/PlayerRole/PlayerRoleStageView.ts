import { LayerDepth } from "#core";
import { BindManager, DynamicConfigData, ModelManager, PathConfiger, windowOf } from "#game";
import { stageGain, stagePrice, stageSkill } from "./heroes";
import { showHero, showSkill, showStage } from "./heroParts";

/** What a hero's next stage brings and costs. */
export class PlayerRoleStageView extends windowOf("PlayerRole/PlayerRoleStageView") {
  declare _args: { curHeroId: number };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { ui } = this;
    const { PlayerModel, PlayerRoleModel } = ModelManager;
    const { Desc, t_Hero, t_HeroStage } = DynamicConfigData;
    const hero = t_Hero[this._args.curHeroId];
    const stage = PlayerRoleModel.getRoleStage(hero.id);
    const { needLevel, maxLevel } = t_HeroStage[stage + 1];
    const [gain, skill] = [stageGain(hero, stage + 1), stageSkill(hero, stage + 1)];
    const price = stagePrice(hero, stage);
    showHero(ui.show.ui.model, hero);
    showStage(ui.show.ui.stagecmp, stage);
    BindManager.bindAttrRow(ui.levelLine).setWords(
      PathConfiger.getBaseItemIcon("experience"),
      Desc.role_levelCap,
      `${needLevel} → ${maxLevel}${Desc.common_level_1}`,
    );
    ui.effectLine.visible = !!gain;
    if (gain)
      BindManager.bindAttrRow(ui.effectLine).setData({
        id: gain.id,
        value: stageGain(hero, stage)?.value ?? 0,
        next: gain.value,
      });
    if (skill) showSkill(ui.skill, skill, stage + 1);
    else this.leaveOutSkill();
    BindManager.bindCostRow(ui.costList).setData(price);
    ui.btn_stage.addClickListener(() => {
      if (PlayerModel.isCostEnough(price))
        PlayerRoleModel.reqRoleStageUp(
          hero.id,
          this.whileOpen(() => this.closeView()),
        );
    });
  }

  /** The pop-up closes up around its middle. */
  private leaveOutSkill() {
    const { frame, show, levelLine, effectLine, skill, costTitle, costList, btn_stage } = this.ui;
    const room = costTitle.y - skill.y;
    skill.visible = false;
    frame.height -= room;
    for (const part of [frame, show, levelLine, effectLine]) part.y += room / 2;
    for (const part of [costTitle, costList, btn_stage]) part.y -= room / 2;
  }
}
