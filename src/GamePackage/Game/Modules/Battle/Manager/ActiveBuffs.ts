import { CharacterState, EntityType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { BuffUtil } from "../Skill/BuffUtil";
import { type BuffTriggerType, BuffType, BuffVictim, HUNDRED_PERCENT } from "../Skill/skillEnums";
import { type BuffRow, parseNumbers } from "../Skill/skillRows";
import { BattleObjPoolUtil } from "../Tools/BattleObjPoolUtil";
import { battleLog } from "../Tools/battleLog";
import { decimal, difference, exceeds, sum } from "../Tools/bigNumberArithmetic";
import { type Buff, type BuffExtra, newBuff, repeatBuff } from "./Buff";
import { buffKinds } from "./buffKinds";

/** Combined effects of a fighter's own buffs and those of its whole side. */
export class BuffSums {
  readonly attributes = new Map<number, number>();
  /** By the pet's tag. */
  readonly petAttributes = new Map<number, Map<number, number>>();
  /** Shorten the fighter's cooldowns whenever a wave is won. */
  readonly cooldownCuts: Buff[] = [];
  /** Per second, from buffs of the kind `Deduct_Hp_Sec`. */
  lossHp = "0";
  isInvincible = false;
  /** A bonus grows over time, so the effects must be combined again every second. */
  isGrowing = false;
}

/** In battle seconds. Calls back at most once per step. */
class IntervalTimer {
  constructor(
    private readonly seconds: number,
    private readonly onInterval: () => void,
    private elapsed = 0,
  ) {}

  advance(dt: number, isRunning = true) {
    this.elapsed = isRunning ? this.elapsed + dt : 0;
    if (!isRunning || this.elapsed < this.seconds) return;
    this.elapsed -= this.seconds;
    this.onInterval();
  }
}

const STUNNING = [BuffType.KnockFly, BuffType.Benumb];

export class ActiveBuffs {
  sums = new BuffSums();
  /** Sorted by id. The list is replaced, never modified, because a buff's effect may add or end other buffs. */
  private buffs: readonly Buff[] = [];
  private readonly shieldTable = new Map<number, string>();
  private readonly timers = {
    healings: new Map<number, IntervalTimer>(),
    losses: new Map<number, IntervalTimer>(),
  };
  private readonly growthTimer = new IntervalTimer(1, () => this.evaluate());
  private readonly damageTimer = new IntervalTimer(1, () => this.holder.subHp(this.sums.lossHp));

  constructor(readonly holder: Entity) {}

  get(id: number) {
    return this.buffs.find((buff) => buff.id === id);
  }

  ofKind(kind: BuffType) {
    return this.buffs.filter(({ data }) => data.buffType === kind);
  }

  add(id: number, row: BuffRow, level: number, origin: BuffTriggerType, extra?: BuffExtra) {
    const { holder } = this;
    const now = holder.battleUtil.getRunTimeMs();
    const duration = row.duration + (row.duration * (extra?.buffTimeAddPercent ?? 0)) / HUNDRED_PERCENT;
    const known = this.get(id);
    if (known && row.sameBuffCd > 0 && now - known.startTime <= row.sameBuffCd) return;
    const buff = known ?? newBuff(id, row, level, origin, extra, now, duration);
    if (!known) this.gain(buff);
    // A skill that was cast in reaction to the buff may have removed it.
    if (!this.buffs.includes(buff)) return;
    if (buff.effectObj.length === 0) buff.effectObj = BuffUtil.addBuffEffect(holder, row.buffEffect) ?? [];
    if (repeatBuff(buff, now, duration + (extra?.stunDizzinessAdd ?? 0))) {
      const reaction = holder.collectionSkillManager.totalBuffUseSkill.get(id);
      if (reaction && buff.max >= reaction.stacks) holder.cast(reaction.skillId);
      if (!this.buffs.includes(buff)) return;
    }
    if (buffKinds[row.buffType]?.begin?.(holder, buff, this) === false) this.remove(id);
    else this.evaluate();
  }

  private gain(buff: Buff) {
    const { holder } = this;
    this.buffs = [...this.buffs, buff].sort((a, b) => a.id - b.id);
    battleLog(holder, `新增buff:${buff.id}, 总时长${buff.endTime - buff.startTime}毫秒`);
    for (const skillId of holder.collectionSkillManager.addBuffTypeUseSkill.get(buff.data.buffType) ?? [])
      holder.cast(skillId);
  }

  /**
   * Also called when a buff of the whole side ends. The fighter may not have it itself, but its attributes must be
   * recalculated.
   */
  remove(id: number) {
    const buff = this.get(id);
    if (buff) this.lose(buff);
    if (this.shieldTable.delete(id)) this.holder.hpObj?.updateBarShield();
    this.timers.healings.delete(id);
    this.timers.losses.delete(id);
    this.evaluate();
    const reaction = this.holder.collectionSkillManager.BuffDelUseSkill.get(id);
    if (reaction) this.holder.cast(reaction);
  }

  removeWhere(matches: (buff: Buff) => boolean) {
    for (const buff of this.buffs) if (matches(buff) && this.buffs.includes(buff)) this.remove(buff.id);
  }

  private lose(buff: Buff) {
    const { holder } = this;
    for (const effect of buff.effectObj) BattleObjPoolUtil.returnSpine(effect);
    this.buffs = this.buffs.filter((other) => other !== buff);
    const isStun = ({ data }: Buff) => STUNNING.includes(data.buffType);
    if (!isStun(buff) || this.buffs.some(isStun)) return;
    holder.after(0, () => this.removeWhere(({ data }) => data.buffType === BuffType.Aizzy_Add_Attr));
    if (holder.isControlledState()) holder.stateMachine.setState(CharacterState.Standby);
  }

  /**
   * When a side gets a buff, each fighter who can be hit gets a copy, except of attribute bonuses (`Add_Attr`). A buff
   * and its copy count once.
   */
  evaluate() {
    const { holder } = this;
    const sums = new BuffSums();
    const ofCamp = [...(holder.battleUtil.getCampBuffBag(holder.campType)?.values() ?? [])];
    const shared = ofCamp.filter(({ id, data }) => data.buffType === BuffType.Add_Attr || !this.get(id));
    for (const buff of [...this.buffs, ...shared])
      buffKinds[buff.data.buffType]?.evaluate?.(sums, buff, this);
    this.sums = sums;
    holder.isInvincible = sums.isInvincible;
  }

  /** Until the buff ends. */
  repeat(kind: "healings" | "losses", { id }: Buff, seconds: number, onInterval: () => void, isDue = false) {
    if (!this.timers[kind].has(id))
      this.timers[kind].set(id, new IntervalTimer(seconds, onInterval, isDue ? seconds : 0));
  }

  update(dt: number) {
    const now = this.holder.battleUtil.getRunTimeMs();
    if (this.buffs.length > 0) this.removeWhere(({ endTime }) => endTime <= now);
    for (const timer of this.timers.healings.values()) timer.advance(dt);
    for (const timer of this.timers.losses.values()) timer.advance(dt);
    this.growthTimer.advance(dt, this.sums.isGrowing);
    this.damageTimer.advance(dt, this.sums.lossHp !== "0");
  }

  // Shields

  setShield(id: number, amount: string) {
    this.shieldTable.set(id, amount);
    this.holder.hpObj?.updateBarShield();
  }

  get shield() {
    return [...this.shieldTable.values()].reduce(sum, "0");
  }

  /** Returns the damage that remains. A shield that is used up ends its buff. */
  absorb(damage: string) {
    let left = damage;
    for (const { id } of this.shieldTable.size > 0 ? this.buffs : []) {
      const shield = this.shieldTable.get(id);
      if (shield === undefined) continue;
      if (exceeds(shield, left)) {
        this.shieldTable.set(id, difference(shield, left));
        return "0";
      }
      left = difference(left, shield);
      this.remove(id);
    }
    return left;
  }

  // At certain events

  cutCooldownsAfterWave() {
    for (const { numbers } of this.sums.cooldownCuts) {
      const [ratio, skillId] = numbers;
      this.holder.cooldowns.scale(skillId, ratio / HUNDRED_PERCENT);
    }
  }

  healAfterCounter() {
    const { holder } = this;
    for (const { numbers } of this.ofKind(BuffType.Recover_Hp_BeaBack)) {
      const lost = Number(difference(holder.getMaxHp(), holder.getHp()));
      if (lost > 0) holder.addHp(decimal(Math.floor((lost * numbers[0]) / HUNDRED_PERCENT)));
    }
  }

  /** Extra damage of a hit that stuns. */
  stunHarm(damage: string | number) {
    const ratio = this.ofKind(BuffType.Stun_Harm).reduce((all, { numbers }) => all + numbers[0], 0);
    return (Number(damage) * ratio) / HUNDRED_PERCENT;
  }

  spendCooldownCuts() {
    const { battleUtil, party } = this.holder;
    for (const { id, numbers } of this.ofKind(BuffType.Skill_Cut_CD)) {
      battleUtil.eventUtil.emit("Battle_Reduce_All_SkillCD", [party, numbers[0] / 1000]);
      this.remove(id);
    }
  }

  /** Whether a buff instantly kills the target, which was just hit. */
  crushes(target: Entity) {
    if (target.entityType !== EntityType.Monster) return false;
    return this.ofKind(BuffType.Kill_Instantly).some((buff) => {
      const [forBosses, threshold] = buff.numbers;
      const victims = parseNumbers(buff.data.buffEffect3);
      if (target.isBoss !== (forBosses === 1)) return false;
      if (target.isBoss && victims.length > 0 && !victims.includes(BuffVictim.Boss)) return false;
      if (++buff.effectiveTimes === buff.data.effectiveTimes) this.remove(buff.id);
      return isBelow(target, threshold);
    });
  }

  tryLastResort() {
    const { holder } = this;
    const buff = this.ofKind(BuffType.Invincible_Ex1).find(({ data }) => {
      const [fightType = holder.battleUtil.fightType] = parseNumbers(data.buffEffect2);
      return fightType === holder.battleUtil.fightType;
    });
    if (!buff || !isBelow(holder, buff.numbers[0])) return;
    this.remove(buff.id);
    holder.cast(buff.numbers[1]);
  }
}

const isBelow = (fighter: Entity, tenThousandths: number) =>
  Number(fighter.getHp()) / Number(fighter.getMaxHp()) < tenThousandths / HUNDRED_PERCENT;
