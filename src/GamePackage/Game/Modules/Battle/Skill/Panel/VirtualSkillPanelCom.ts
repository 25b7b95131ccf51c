/*
 * Casts the skills of a hero by itself, frame by frame. `setSkillData` turns the slots into a list
 * with start delays; then each update counts down the waiting time, adds to the casting time and
 * tries the slots in order, the career skill last. Cooldowns live in the battle's records and not
 * here, which is why the events that shorten them only need the hero and the skills.
 */
import { BattleConfigure } from "../../Const/BattleConfigure";
import type { ReportSide } from "../../Const/playerFightData";
import type { Entity } from "../../Entity/Entity";
import type { BattleEvents } from "../../Tools/BattleEventUtil";
import type { BattleUtil } from "../../Tools/BattleUtil";
import { type SkillRow, scrollSkill } from "../skillRows";
import {
  type CastCallback,
  careerSkill,
  type HeroSkillState,
  type StartDelays,
  skillStateOf,
} from "./HeroSkillState";

const SLOTS = [0, 1, 2, 3, 4, 5];
/** Stored in battle records in place of a skill id. */
const MARK = -2;

/** A skill panel without buttons, for heroes that no player controls: it casts each skill as soon as it is ready. */
export class VirtualSkillPanelCom {
  useSkillTarget?: Entity;
  /** Battle seconds before the first cast. */
  waitAutoTime = 0;
  /** Battle seconds in which the hero could cast skills so far. */
  runTime = 0;
  preinstallList?: StartDelays;
  private useSkillCB?: CastCallback;
  private slots: { button: number; skill: SkillRow; level: number }[] = [];
  private roleSkillConfig?: SkillRow;

  constructor(readonly battleUtil: BattleUtil) {}

  setUseTarget(cast: CastCallback) {
    this.useSkillCB = cast;
  }

  setSkillData(skills: NonNullable<ReportSide["skills"]>, careerId: number) {
    // Keys are button numbers, so slot 0 becomes 1, and a delay of 3000 becomes 3 seconds. The
    // career skill, button 0, gets none. `runTime` isn't reset here.
    this.preinstallList = Object.fromEntries(
      SLOTS.map((slot) => [slot + 1, (skills[slot]?.delay ?? 0) / 1000]),
    );
    this.roleSkillConfig = careerSkill(careerId);
    this.slots = SLOTS.flatMap((slot) => {
      const { id = 0, level = 1 } = skills[slot] ?? {};
      const skill = scrollSkill(id);
      return skill ? [{ button: slot + 1, skill, level }] : [];
    });
  }

  onTweenUpdate(dt: number) {
    if (this.waitAutoTime > 0) {
      // The frame that uses up the waiting time casts nothing yet; casting starts with the next
      // one.
      this.waitAutoTime -= dt;
      return;
    }
    this.waitAutoTime = 0;
    if (skillStateOf(this.useSkillTarget)?.canFire) this.runTime += dt;
    this.autoUseSkill();
  }

  autoUseSkill() {
    const caster = skillStateOf(this.useSkillTarget);
    if (this.waitAutoTime > 0 || !caster?.canFire) return;
    for (const { button, skill, level } of this.slots) {
      // Checked before each slot, since the cast before it may have cost the hero its target.
      if (!caster.hero.targetObj?.isValid) return;
      this.fire(caster, button, skill, level);
    }
    if (this.roleSkillConfig) this.fire(caster, 0, this.roleSkillConfig, 1);
  }

  onBattleReduceSkillCD([party, seconds]: BattleEvents["Battle_Reduce_SkillCD"][0]) {
    this.casterOf(party)?.shortenAny(this.skills, seconds, MARK);
  }

  onBattleReduceAllSkillCD([party, seconds]: BattleEvents["Battle_Reduce_All_SkillCD"][0]) {
    // Unlike the other two events, this one includes the career skill.
    this.casterOf(party)?.shortenAll(
      [...this.skills, this.roleSkillConfig].flatMap((skill) => skill ?? []),
      seconds,
    );
  }

  onBattleReduceLongSkillCD([party, rank, factor]: BattleEvents["Battle_Reduce_LongSkillCD"][0]) {
    this.casterOf(party)?.shortenLongest(this.skills, rank, factor);
  }

  private casterOf(party: number) {
    return this.useSkillTarget?.party === party ? skillStateOf(this.useSkillTarget) : undefined;
  }

  private get skills() {
    return this.slots.map(({ skill }) => skill);
  }

  private fire(caster: HeroSkillState, button: number, skill: SkillRow, level: number) {
    // Delays are compared with `runTime`, which stands still while the hero can't cast.
    if (caster.timesLeft(skill).all >= 0 || (this.preinstallList?.[button] ?? 0) > this.runTime) return;
    caster.begin(skill);
    // The cooldown has begun by now, even if the cast itself is suppressed.
    if (!BattleConfigure.HeroStopUseSkill) this.useSkillCB?.(caster.hero, skill, level);
  }
}
