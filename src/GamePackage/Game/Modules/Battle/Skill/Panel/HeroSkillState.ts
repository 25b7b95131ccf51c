import { DynamicConfigData, FightAttrType } from "#game";
import { BattleConfigure } from "../../Const/BattleConfigure";
import { BattleRecordMarkType, CharacterState } from "../../Const/enums";
import type { Entity } from "../../Entity/Entity";
import { FormulaUtil } from "../../Tools/FormulaUtil";
import { HUNDRED_PERCENT } from "../skillEnums";
import { type SkillRow, skillRow } from "../skillRows";

export type CastCallback = (hero: Entity, skill: SkillRow, level: number) => void;

/** Seconds before the first automatic cast of each skill, by button: 0 is the career skill, then come the slots. */
export type StartDelays = { readonly [button: number]: number | undefined };

export type SkillPhase = "ready" | "inUse" | "cooling";

/** Seconds. */
const USE_TIME = 1;
/** In seconds, when all of a hero's cooldowns are shortened. */
const MIN_COOLDOWN = 0.1;

export const careerSkill = (careerId: number) => skillRow(DynamicConfigData.t_Career[careerId]?.selfSkill[0]);

/** For the skill panels: whether a hero can cast, and the cooldown of each skill. Times are battle seconds. */
export class HeroSkillState {
  constructor(readonly hero: Entity) {}

  get canFire() {
    const target = this.hero.liveTarget;
    return !!target && target.x <= BattleConfigure.SceneLength && !this.hero.isControlledState();
  }

  /** While the target is walking onto the field, a skill would hit it half out of sight. */
  get awaitsTarget() {
    const { liveTarget: target, x, AttackRange } = this.hero;
    const isComing = target?.state === CharacterState.Walking && target.attr(FightAttrType.moveSpeed) < 0;
    return isComing && target.x > x + AttackRange;
  }

  cooldownOf({ skillId }: SkillRow) {
    return this.hero.battleUtil.getCommonSkillCDData(this.hero.party, skillId);
  }

  /** Until the end of the skill's use, and until it is ready again. Negative if that time has passed. */
  timesLeft(skill: SkillRow) {
    const record = this.cooldownOf(skill);
    const use = record[0] + record[1] - this.hero.battleUtil.getRunTime();
    return { use, all: use + record[2] };
  }

  phaseOf(skill: SkillRow): SkillPhase {
    const { use, all } = this.timesLeft(skill);
    return use > 0 ? "inUse" : all > 0 ? "cooling" : "ready";
  }

  begin({ skillId, coolDown }: SkillRow, useTime = USE_TIME) {
    const { hero } = this;
    const hastened = coolDown / 1000 / (hero.attr(FightAttrType.skillCdReduce) / HUNDRED_PERCENT + 1);
    const seconds = Math.max(
      BattleConfigure.AttrMinimum,
      hero.collectionSkillManager.getSkillCD(skillId, hastened),
    );
    hero.battleUtil.updateCommonSkillCDData(hero.party, skillId, [
      hero.battleUtil.getRunTime(),
      useTime,
      seconds,
    ]);
  }

  changeCooldown(skill: SkillRow, change: (seconds: number) => number) {
    const { battleUtil, party } = this.hero;
    battleUtil.updateCommonSkillCD(party, skill.skillId, change(this.cooldownOf(skill)[2]));
  }

  shortenAll(skills: readonly SkillRow[], seconds: number) {
    for (const skill of skills)
      this.changeCooldown(skill, (left) => Math.max(left - seconds, Math.min(left, MIN_COOLDOWN)));
  }

  /** Chosen at random. The choice is stored in the battle record under `recordKey`, so that a replay repeats it. */
  shortenAny(skills: readonly SkillRow[], seconds: number, recordKey: number) {
    const cooling = this.cooling(skills);
    if (cooling.length === 0) return;
    const key = { target: this.hero, type: BattleRecordMarkType.effect_6, skillId: recordKey };
    const pick = (recordedAs?: typeof key) =>
      cooling[FormulaUtil.getRandomNum(cooling.length - 1, recordedAs)];
    this.changeCooldown(pick(key) ?? pick(), (coolDown) => coolDown - seconds);
  }

  shortenLongest(skills: readonly SkillRow[], sparedRank: number, factor: number) {
    const [longest] = this.cooling(skills)
      .filter(({ skillRank }) => skillRank !== sparedRank)
      .sort((a, b) => this.timesLeft(b).all - this.timesLeft(a).all);
    if (longest) this.changeCooldown(longest, (coolDown) => coolDown * factor);
  }

  private cooling(skills: readonly SkillRow[]) {
    return skills.filter((skill) => this.phaseOf(skill) === "cooling");
  }
}

export const skillStateOf = (hero: Entity | undefined) =>
  hero?.isValid ? new HeroSkillState(hero) : undefined;
