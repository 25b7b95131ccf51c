// What the heroes' windows draw alike.
import { type SpineObj, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  describeSkill,
  type FigureStage,
  ModelManager,
  SpineUtil,
} from "#game";
import type { Part } from "#uikit";
import type { Hero } from "./heroes";

const ACTIONS = ["stand", "run", "attack"];

/** The hero, calm, on a stone of its quality. */
export function showHero(stage: FigureStage["view"], { name, quality, model }: Hero) {
  const bound = BindManager.bindFigureStage(stage);
  bound.setData({ name, quality, skeleton: `${SpineUtil.roleDefaultPath}/${model}` });
  bound.figure?.setSkin("kong");
  return bound;
}

/** Before the first stage there is no seal. */
export function showStage(seal: Part<"PlayerRole/StageSeal">, stage: number) {
  seal.visible = stage > 0;
  seal.ui.title.text = DynamicConfigData.t_HeroStage[stage]?.tag ?? "";
}

/** A hero whom the player doesn't own is at level 0. */
export function showLevel({ ui }: Part<"PlayerRole/RoleLevelRow">, heroId: number, isAtTop: boolean) {
  const { Desc, t_HeroLevel } = DynamicConfigData;
  const { level = 0, exp = 0 } = ModelManager.PlayerRoleModel.getRole(heroId) ?? {};
  const needed = t_HeroLevel[level]?.process ?? 0;
  const bar = ui.exp_progress;
  ui.level.text = Desc.common_level + level;
  bar.max = isAtTop ? 1 : needed;
  bar.value = isAtTop ? 1 : exp;
  bar.ui.title.text = isAtTop ? Desc.common_maxlevel : `${exp}/${needed}`;
}

/** A skill and the stage that brings it, 0 for none. */
export function showSkill(row: Part<"PlayerRole/StageSkillRow">, skill: Tables["t_skill"], stage = 0) {
  BindManager.bindSkillCell(row.ui.skillCell).setData(skill.skillId);
  row.ui.title.text = skill.skillName;
  row.ui.desc.text = describeSkill(skill);
  showStage(row.ui.stage, stage);
}

export const openSkills = ({ id }: Hero) => ViewManager.open("PlayerSkillView", { curHeroId: id });

/** What a hero shows who is tapped again and again: running, a blow, a smile, and calm again. */
export class Poses {
  private action = 0;
  private isSmiling = false;

  next(): { action: string; skin: string } {
    if (this.isSmiling) this.isSmiling = false;
    else {
      this.action = (this.action + 1) % ACTIONS.length;
      this.isSmiling = this.action === 0;
    }
    return { action: ACTIONS[this.action], skin: this.isSmiling ? "biaoqing" : "kong" };
  }

  showNextOn(figure?: SpineObj) {
    const { action, skin } = this.next();
    figure?.setSkin(skin);
    figure?.setAnimation(0, action, true);
  }
}
