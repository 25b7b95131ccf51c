/*
 * Small drawing functions that the hero windows share, and the poses of a hero who is tapped. The
 * functions keep no state: they take a part of the window and fill it from the config tables and
 * the player's model. `Poses` does keep state, so each figure that should run through its own
 * sequence needs its own instance.
 */
import { type SpineObj, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  describeSkill,
  Face,
  type FigureStage,
  ModelManager,
  SpineUtil,
  showComplete,
  showProgress,
} from "#game";
import type { Part } from "#uikit";
import type { Hero } from "./heroStages";

const ACTIONS = ["stand", "run", "attack"];

/** On a pedestal with a ring in the colour of the hero's quality. */
export function showHero(figureStage: FigureStage["view"], { name, quality, model }: Hero) {
  const bound = BindManager.bindFigureStage(figureStage);
  bound.setData({ name, quality, skeleton: `${SpineUtil.roleDefaultPath}/${model}` });
  // Returned so that the caller can go on to change the figure, for example its skin.
  return bound;
}

/**
 * Stage 0 hides the seal. The title is then set as well, to an empty text if the table has no such
 * stage, so a reused row keeps no old tag.
 */
export function showStage(seal: Part<"PlayerRole/StageSeal">, stage: number) {
  seal.visible = stage > 0;
  seal.ui.title.text = DynamicConfigData.t_HeroStage[stage]?.tag ?? "";
}

export function showLevel({ ui }: Part<"PlayerRole/RoleLevelRow">, heroId: number, isAtTop: boolean) {
  const { Desc, t_HeroLevel } = DynamicConfigData;
  const role = ModelManager.PlayerRoleModel.getRole(heroId);
  ui.level.text = Desc.common_level + (role?.level ?? 0);
  // Ownership is checked first, since the other cases need a role. A hero who isn't owned gets an
  // empty bar with a note, even if `isAtTop` is set.
  if (!role) showProgress(ui.exp_progress, 0, 0, Desc.skillTips_notOwned);
  else if (isAtTop) showComplete(ui.exp_progress, Desc.common_maxlevel);
  else showProgress(ui.exp_progress, role.exp, t_HeroLevel[role.level].process);
}

/** `stage`: the one that unlocks the skill, 0 for none. */
export function showStageSkill(row: Part<"PlayerRole/StageSkillRow">, skill: Tables["t_skill"], stage = 0) {
  BindManager.bindSkillCell(row.ui.skillCell).setData(skill.skillId);
  row.ui.title.text = skill.skillName;
  row.ui.desc.text = describeSkill(skill);
  showStage(row.ui.stage, stage);
}

export const openSkills = ({ id }: Hero) => ViewManager.open("PlayerSkillView", { curHeroId: id });

/** For a hero who is tapped repeatedly: running, attacking, smiling, and standing again. */
export class Poses {
  private action = 0;
  private isSmiling = false;

  next(): { action: string; skin: string } {
    // Ends the smile without moving on, so the hero stands calmly for one tap.
    if (this.isSmiling) this.isSmiling = false;
    else {
      this.action = (this.action + 1) % ACTIONS.length;
      // Coming round to index 0 starts the smile. From the start, the calls give index 1, 2, 0
      // with a smile, 0 without, and then 1 again.
      this.isSmiling = this.action === 0;
    }
    return { action: ACTIONS[this.action], skin: this.isSmiling ? Face.hurt : Face.calm };
  }

  showNextOn(figure?: SpineObj) {
    // The sequence advances even when there is no figure to show it on.
    const { action, skin } = this.next();
    figure?.setSkin(skin);
    figure?.setAnimation(0, action, true);
  }
}
