/*
 * Defines what the kinds of buffs do to a fighter, as a table looked up by `buffType`.
 * `ActiveBuffs.add` calls `begin` once the stacks are counted, and removes the buff if the result
 * is false. `evaluate` runs for the fighter's own buffs in order of id, then for those shared by
 * its side, and adds to a fresh `BuffSums`. As this is repeated at every change, effects over time
 * aren't started anew there: they register with `bag.repeat`, which ignores an id that already has
 * a timer.
 */
import { BigNumUtil, FightAttrType } from "#game";
import { CharacterState, FightType, FlyTextKind } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { BuffType, BuffVictim, HUNDRED_PERCENT } from "../Skill/skillEnums";
import { parseNumbers } from "../Skill/skillRows";
import { share, sum } from "../Tools/bigNumberArithmetic";
import type { ActiveBuffs, BuffSums } from "./ActiveBuffs";
import type { Buff } from "./Buff";

/** Kinds that aren't in `buffKinds` take effect only when a hit checks for them. */
interface BuffBehaviour {
  /** Called whenever the buff is added. If it returns false, the fighter resists the buff. */
  begin?(holder: Entity, buff: Buff, bag: ActiveBuffs): unknown;
  /** Called whenever the effects of all the fighter's buffs are combined. */
  evaluate?(sums: BuffSums, buff: Buff, bag: ActiveBuffs): void;
}

/** Damage that buffs base on the target's full hit points is at most this share of the attacker's own. */
export const MAX_SHARE_OF_OWN_HP = 0.2;

const attributeBonus: BuffBehaviour = {
  evaluate({ attributes }, buff) {
    const [attribute] = buff.numbers;
    const before = attributes.get(attribute) ?? 0;
    // Slowdowns are multiplied, so that several weak ones never stop a fighter completely.
    const damping = attribute === FightAttrType.moveSpeedPercent ? 1 - Math.abs(before) / HUNDRED_PERCENT : 1;
    // Two slowdowns of -3000 give -3000, then -3000 + 0.7 * -3000 = -5100, which leaves 49% of the
    // pace, the same as 0.7 * 0.7. Other attributes are simply added up.
    attributes.set(attribute, before + damping * bonusOf(buff));
  },
};

export const buffKinds: Record<number, BuffBehaviour | undefined> = {
  [BuffType.Add_Attr]: attributeBonus,
  [BuffType.Aizzy_Add_Attr]: attributeBonus,

  [BuffType.Add_Pet_Attr]: {
    evaluate({ petAttributes }, buff) {
      const [attribute] = buff.numbers;
      // The same bonus goes to every tag listed in `buffEffect2`, and adds to what other buffs
      // gave that tag.
      for (const tag of parseNumbers(buff.data.buffEffect2)) {
        const ofTag = petAttributes.get(tag) ?? new Map<number, number>();
        petAttributes.set(tag, ofTag.set(attribute, (ofTag.get(attribute) ?? 0) + bonusOf(buff)));
      }
    },
  },

  [BuffType.Cut_CD]: {
    // Just collected here. `cutCooldownsAfterWave` applies them later.
    evaluate: (sums, buff) => sums.cooldownCuts.push(buff),
  },

  [BuffType.Invincible]: {
    evaluate: (sums) => (sums.isInvincible = true),
  },

  [BuffType.Add_Attr_Sec]: {
    evaluate(sums, buff, { holder }) {
      const [attribute, perSecond = 0, highest = 0] = buff.numbers;
      const now = holder.battleUtil.getRunTimeMs();
      // The first evaluation sets the start, so growth begins at 0 and rises in whole seconds.
      // With 200 per second and a limit of 1000, it is 600 after 3.4 seconds and stays at 1000
      // from the fifth on.
      const seconds = Math.floor((now - (buff.tempData ??= now)) / 1000);
      sums.attributes.set(
        attribute,
        (sums.attributes.get(attribute) ?? 0) + Math.min(perSecond * seconds, highest),
      );
      sums.isGrowing = true;
    },
  },

  [BuffType.Deduct_Hp_Sec]: {
    // The bag's damage timer runs while this sum isn't "0", so all buffs of this kind share one
    // hit per second.
    evaluate: (sums, { extraData }) => (sums.lossHp = sum(sums.lossHp, extraData?.lossHp)),
  },

  [BuffType.Recover_Hp_Sec]: {
    begin({ battleUtil, party }, { numbers: [milliseconds] }) {
      if (milliseconds) battleUtil.eventUtil.emit("Battle_Reduce_SkillCD", [party, milliseconds / 1000]);
    },
  },

  [BuffType.DrawCard_Skill]: healing((holder, { numbers: [ratio] }) => ({
    seconds: 1,
    heal: () => ratio && holder.addHpByRatio(ratio),
  })),

  [BuffType.Recover_Hp_Ex1]: healing((holder, { data, numbers: [seconds, ratio] }) => ({
    seconds,
    // The fight type is checked at each healing, and in other fights the buff does nothing.
    heal() {
      const [fightType] = parseNumbers(data.buffEffect2);
      if (ratio && fightType === holder.battleUtil.fightType) holder.addLoseHpByRatio(ratio);
    },
  })),

  [BuffType.Deduct_Attack_Sec]: {
    evaluate(_sums, buff, bag) {
      // Calculated at each hit, so stacks gained later count although the timer is registered
      // once. A loss of 50 with 3 stacks is 150.
      const loss = () => BigNumUtil.BigNumMul(buff.extraData?.lossHp, buff.max).toString();
      bag.repeat("losses", buff, 1, () => bag.holder.subHp(loss()));
    },
  },

  [BuffType.Deduct_Hp_Ex1]: {
    begin(holder, buff, bag) {
      const caster = buff.extraData?.skillTarget;
      const level = holder.battleUtil.bossLevel ?? caster?.stageNumber ?? 1;
      // One ratio per level, and the last one serves all higher levels. With three ratios, level 5
      // takes the third and level 0 the first.
      const ratio = buff.numbers[Math.min(buff.numbers.length, Math.max(level, 1)) - 1];
      const cap = Math.floor(MAX_SHARE_OF_OWN_HP * Number(caster?.getCurHp() ?? 0));
      // The last argument makes the first loss due at the next step instead of after a second.
      // Ratio and cap stay as they were when the timer was registered, even if the buff is added
      // again.
      if (ratio) bag.repeat("losses", buff, 1, () => holder.subFinalHpByRatio(ratio, cap), true);
    },
  },

  [BuffType.Shield]: {
    begin(holder, { id, numbers: [ratio] }, bag) {
      // Replaces the amount left from an earlier cast of the same buff. Shields with different ids
      // add up.
      bag.setShield(
        id,
        share(holder.hpObj ? holder.getMaxHp() : holder.getAttr(FightAttrType.finalHp), ratio),
      );
    },
  },

  [BuffType.KnockFly]: {
    begin(holder, buff) {
      // A fighter already under control isn't knocked up again, but keeps the buff, as the result
      // isn't false.
      if (holder.isControlledState()) return;
      if (isImmune(holder, buff)) return false;
      const [height] = buff.numbers;
      holder.stateMachine.setState(CharacterState.KnockFly);
      if (height) holder.figure.knockUp(height, buff.data.duration / 1000);
      else holder.showNotice(FlyTextKind.Stunned);
    },
  },

  [BuffType.Benumb]: {
    // No immunity is checked, unlike for `KnockFly`.
    begin(holder) {
      if (holder.isAlive) holder.stateMachine.setState(CharacterState.KnockFly);
    },
  },

  [BuffType.Skill_Cut_CD]: {
    // The buff is used up at once: the bag announces the cut and removes it before `add` goes on.
    begin: (_holder, _buff, bag) => bag.spendCooldownCuts(),
  },
};

/**
 * A base of 500 with a step of 50 gives (500 + 2 * 50) * 2 = 1200 at level 3 with two stacks. A
 * level of 0 counts as 1.
 */
function bonusOf({ numbers: [, base = 0, step = 0], level, max }: Buff) {
  return (base + (Math.max(level, 1) - 1) * step) * max;
}

/**
 * Without a duration the cure happens once, when the buff is added. Otherwise it repeats, first
 * after a full interval. That is registered in `evaluate` because buffs of the side, which the
 * fighter may not hold itself, reach it there but not in `begin`.
 */
function healing(cureOf: (holder: Entity, buff: Buff) => { seconds: number; heal(): void }): BuffBehaviour {
  return {
    begin(holder, buff) {
      if (buff.data.duration === 0) cureOf(holder, buff).heal();
    },
    evaluate(_sums, buff, bag) {
      const { seconds, heal } = cureOf(bag.holder, buff);
      if (buff.data.duration > 0) bag.repeat("healings", buff, seconds, heal);
    },
  };
}

/**
 * If `buffEffect3` lists victims, that list alone decides, and the fighter's resistance attributes
 * don't matter. The dead can't be knocked up or stunned.
 */
function isImmune(holder: Entity, { data, numbers: [height] }: Buff) {
  if (!holder.isAlive) return true;
  const victims = parseNumbers(data.buffEffect3);
  if (victims.length === 0)
    return (
      holder.attr(height ? FightAttrType.ignoreStrikeToFly : FightAttrType.ignoreStun) >= HUNDRED_PERCENT
    );
  if (holder.battleUtil.fightType === FightType.Pvp) return !victims.includes(BuffVictim.Player);
  return !victims.includes(holder.isBoss ? BuffVictim.Boss : BuffVictim.Common);
}
