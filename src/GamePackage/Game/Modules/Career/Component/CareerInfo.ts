/*
 * Fills the panel with a career's figure, texts, skills and the player's level, both on the
 * player's own page and in the details of another career. `setData` draws everything, while later
 * changes of level or name update only their own part. The figure is kept as long as its look
 * stays the same.
 */
import { type SpineObj, ViewManager } from "#core";
import {
  BindManager,
  binderOf,
  DynamicConfigData,
  ModelManager,
  ownDisplayName,
  SpineUtil,
  showComplete,
  showProgress,
} from "#game";
import { appearanceInCareer, type Career, careerQuality, careerTypePage } from "../careers";

declare global {
  interface Binders {
    CareerInfo: CareerInfo;
  }
}

/** Leaves room for the headgear of the highest careers. */
const FIGURE_SCALE = 0.92;

export class CareerInfo extends binderOf("Career/CareerInfo") {
  private shown?: { look: string; figure: SpineObj };

  /**
   * `isOwn` decides on the button to the career tree and on the figure's clothes. Name and level
   * are the player's in either case.
   */
  setData(career: Career, isOwn: boolean) {
    const { attgroup, btnprevire } = this.ui;
    btnprevire.visible = isOwn;
    btnprevire.addClickListener(() => ViewManager.open("CareerPreView"));
    this.player_updateName();
    attgroup.ui.txtcareer.text = career.name;
    attgroup.ui.txtweapon.text = career.weaponName;
    attgroup.ui.txtdingwei.text = career.careerPosition;
    attgroup.ui.txtcareerdesc.text = career.careerDesc;
    attgroup.setPages({ careerTypeCtrl: careerTypePage(career) });
    this.skills.setData(career);
    this.showLevel();
    this.showFigure(career, isOwn);
  }

  player_updateRoleInfo() {
    this.showLevel();
  }

  player_updateName() {
    this.ui.name.text = ownDisplayName();
  }

  hideTip() {
    this.skills.hideTip();
  }

  private get skills() {
    return BindManager.bindCareerSkillPanel(this.ui.skillInfo);
  }

  private showLevel() {
    const { Desc, t_HeroLevel } = DynamicConfigData;
    const { level, exp } = ModelManager.PlayerModel;
    this.ui.level.text = Desc.common_level + level;
    // A missing row for the next level means that the highest level is reached. Otherwise the bar
    // compares the experience with what the current level needs.
    if (t_HeroLevel[level + 1]) showProgress(this.ui.expBar, exp, t_HeroLevel[level].process);
    else showComplete(this.ui.expBar, Desc.common_maxlevel);
  }

  private showFigure(career: Career, isOwn: boolean) {
    const worn = isOwn ? ModelManager.PlayerModel.useAppearance : appearanceInCareer(career);
    // Everything that affects the figure goes into this key. Gaining experience leaves it equal,
    // so the figure isn't rebuilt and its animation goes on, while a change of clothes replaces
    // it.
    const look = JSON.stringify([career.spine, career.equip, worn]);
    if (look === this.shown?.look) return;
    const stage = BindManager.bindFigureStage(this.ui.roleModel);
    stage.setData({ quality: careerQuality(career) });
    this.ui.roleModel.ui.scene.url = "Bg/career_yard.png";
    this.shown?.figure.destroy();
    const figure = SpineUtil.createPlayerObj(stage.holder, "stand", career.id, worn);
    figure.setScale(stage.heroScale * FIGURE_SCALE, stage.heroScale * FIGURE_SCALE);

    this.shown = { look, figure };
  }
}
