/*
 * Three popup windows about heroes: one for a newly gained bonus or skill, one for the own skill
 * at its stages, and one with a hero's details. Each gets its subject through `_args`, looks up
 * the rest in the config tables and the player's model, and draws it once in `_initUI`. The
 * drawing itself is left to the shared functions in `heroWidgets` and to `RoleSkillBlock`.
 */
import { LayerDepth } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  DynamicConfigData,
  describeSkill,
  Face,
  ItemConfiger,
  ModelManager,
  PathConfiger,
  playCelebration,
  windowOf,
} from "#game";
import { type Hero, type LevelBonus, stageSkill } from "./heroStages";
import { showHero, showLevel, showStageSkill } from "./heroWidgets";
import { RoleSkillBlock } from "./RoleSkillBlock";

export enum Gained {
  Bonus = 1,
  Skill = 2,
}

/** Opens when pills have raised a hero to a level that unlocks a bonus or the hero's own skill. */
export class PlayerSkillGetView extends windowOf("PlayerRole/PlayerSkillGetView") {
  /**
   * `showType` decides what `skill` holds: the bonus itself, or the id of a skill. Checking it
   * narrows the type, so both branches below work without casts.
   */
  declare _args: { heroCf: Hero; level: number } & (
    | { showType: Gained.Bonus; skill: LevelBonus }
    | { showType: Gained.Skill; skill: number }
  );
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { _args: args } = this;
    const { icon, txt_name, txt_effect } = this.ui.gain.ui;
    playCelebration(this.ui.effectLoader);
    // The figure is optional, so without one the window still shows the gain.
    showHero(this.ui.model, args.heroCf).figure?.setSkin(Face.hurt);
    txt_name.text = `${DynamicConfigData.Desc.common_level}${args.level} ${args.heroCf.name}`;
    if (args.showType === Gained.Skill) {
      const skill = DynamicConfigData.t_skill[args.skill];
      icon.url = PathConfiger.getSkillIcon(skill.icon);
      txt_effect.text = describeSkill(skill);
    } else {
      icon.url = ItemConfiger.getEffectIconByCode(args.skill.type, true);
      txt_effect.text = AttrbuteConfiger.getGainStr(args.skill.type, args.skill.value);
    }
    this.ui.btn_ok.addClickListener(() => this.closeView());
  }
}

/** A hero's own skill at all stages. */
export class PlayerSkillView extends windowOf("PlayerRole/PlayerSkillView") {
  declare _args: { curHeroId: number };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { t_Hero, t_HeroStage, t_skill } = DynamicConfigData;
    const hero = t_Hero[this._args.curHeroId];
    const reached = ModelManager.PlayerRoleModel.getRoleStage(hero.id);
    // `stageSkill` finds nothing for a stage that doesn't change the skill, and such a stage gets
    // no row. If only stages 2 and 4 have one, the list has two rows.
    const skills = Object.values(t_HeroStage).flatMap(({ stage }) => {
      const skill = stageSkill(hero, stage);
      return skill ? [{ stage, skill }] : [];
    });
    showHero(this.ui.model, hero);
    // The skill as it is before any stage; without a stage argument its seal stays hidden.
    showStageSkill(this.ui.stageSkill, t_skill[hero.selfSkill]);
    this.ui.list_stage.fill(skills, (row, { stage, skill }) => {
      showStageSkill(row, skill, stage);
      // Stages are cumulative: at stage 3, the rows of stages 1 to 3 are all marked as reached.
      row.setPages({ state: reached >= stage ? "reached" : "waiting" });
    });
  }
}

/** Opened by a link in a text, or by a tap on a hero in a recommendation. */
export class RoleInfoView extends windowOf("PlayerRole/RoleInfoView") {
  declare _args: { heroId: number };
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;

  override _initUI() {
    const hero = DynamicConfigData.t_Hero[this._args.heroId];
    const level = ModelManager.PlayerRoleModel.getRoleLevel(hero.id);
    const skills = BindManager.addBind(RoleSkillBlock, this.ui.skillInfo);
    showHero(this.ui.role, hero);
    // The top is reached when the table has no next level: if it ends at 100, a hero at 100 finds
    // no entry for 101.
    showLevel(this.ui.levelRow, hero.id, !DynamicConfigData.t_HeroLevel[level + 1]);
    // Without the stage, the list holds just the hero's own bonuses and the button for all stages
    // is hidden.
    skills.setData(hero, false);
    // A tap elsewhere in the window closes the bubble. Taps on the bonus rows don't get here,
    // because the rows stop them.
    this.view?.addClickListener(() => skills.hideTips());
  }
}
