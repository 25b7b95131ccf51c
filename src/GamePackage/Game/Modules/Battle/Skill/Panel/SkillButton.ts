/*
 * Shows one skill slot and keeps its last known phase, which the panel reads to decide on taps and
 * automatic casts. `setSkill` assumes that a skill is ready; the next `update` compares this with
 * the caster's cooldown record and corrects it.
 */
import { PathConfiger, playEffect } from "#game";
import type { Part } from "#uikit";
import type { SkillRow } from "../skillRows";
import type { HeroSkillState, SkillPhase } from "./HeroSkillState";

type State = "locked" | "empty" | SkillPhase;

export class SkillButton {
  skill?: SkillRow;
  level = 1;
  state: State = "locked";
  private hasLight = false;

  constructor(readonly part: Part<"BattleScene/SkillButton">) {}

  setSkill(skill: SkillRow | undefined, level: number, isOpen: boolean) {
    this.skill = skill;
    this.level = level;
    // A skill counts even if the slot isn't open; `isOpen` only tells an empty slot from a locked
    // one.
    this.state = skill ? "ready" : isOpen ? "empty" : "locked";
    this.part.setPages({ state: this.state });
    if (!skill) return;
    this.part.ui.loader_icon.url = PathConfiger.getSkillIcon(skill.icon);
    this.part.ui.ring.url = `ui://BattleScene/skillRing_${skill.skillRank}`;
  }

  /** A bar is only redrawn if it changes by a pixel. */
  update(caster: HeroSkillState) {
    const { skill, part } = this;
    if (!skill) return;
    const phase = caster.phaseOf(skill);
    if (phase !== this.state) this.enter(phase, caster.cooldownOf(skill));
    if (phase === "ready" || !part.node.activeInHierarchy) return;
    const left = caster.timesLeft(skill);
    const bar = phase === "inUse" ? part.ui.pb_use : part.ui.pb_cd;
    const seconds = phase === "inUse" ? left.use : left.all;
    // With a height of 80 and a maximum of 20 seconds, the bar moves after a change of 0.25
    // seconds.
    if (Math.abs(bar.value - seconds) * bar.height >= bar.max) bar.value = seconds;
  }

  /** The cooldown bar keeps its scale if the cooldown is shortened later, so that the player sees it jump. */
  private enter(phase: SkillPhase, [, useTime, coolDown]: readonly number[]) {
    const { part } = this;
    // Must be read before `state` is overwritten.
    const hasCooled = this.state === "cooling" && phase === "ready";
    this.state = phase;
    part.setPages({ state: phase });
    part.ui.pb_use.value = part.ui.pb_use.max = useTime;
    part.ui.pb_cd.value = part.ui.pb_cd.max = coolDown;
    if ((hasCooled || phase === "inUse") && part.node.activeInHierarchy) part.play("flash");
    // The light is started once per button and not again when another skill is put in.
    if (phase !== "inUse" || this.hasLight) return;
    this.hasLight = true;
    playEffect(part.ui.loader_spine, "Spine/UI/jinengtubiao_texiao", "animation", true);
  }
}
