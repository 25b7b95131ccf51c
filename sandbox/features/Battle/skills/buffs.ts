/** Shares are in percent. */
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import {
  BuffType,
  BuffVictim,
  DamageFormula,
  KNOCK_UP_BUFF,
  STUN_BUFF,
} from "../../../../src/GamePackage/Game/Modules/Battle/Skill/skillEnums";
import { type BuffDesign, FOREVER, percent } from "./skillFormat";

export type Attribute = keyof typeof FightAttrType;
type More = Partial<BuffDesign>;

export const LABEL = { burn: "burn", poison: "poison", chill: "chill", control: "control", shield: "shield" };
/** Cleansing removes them. */
export const AILMENTS = [LABEL.burn, LABEL.poison, LABEL.chill];

export const SPARES_BOSSES = [BuffVictim.Common, BuffVictim.Player];

/** `share` may be negative. `perLevel` is added for each level of the skill after the first. */
export const boost = (
  attribute: Attribute,
  share: number,
  seconds: number,
  { perLevel = 0, ...more }: More & { perLevel?: number } = {},
): BuffDesign => ({
  buffType: BuffType.Add_Attr,
  to: "self",
  seconds,
  values: [FightAttrType[attribute], percent(share), percent(perLevel)],
  ...more,
});

export const permanentBoost = (attribute: Attribute, share: number) => boost(attribute, share, FOREVER);

export const permanentBuff = (buffType: BuffType, values: BuffDesign["values"], more?: More): BuffDesign => ({
  buffType,
  to: "self",
  seconds: FOREVER,
  values,
  ...more,
});

export const chill = (share: number, seconds: number, more?: More) =>
  boost("attackSpeedPercent", -share, seconds, {
    to: "target",
    label: LABEL.chill,
    shows: "chilled",
    ...more,
  });

export const slow = (share: number, seconds: number, more?: More) =>
  boost("moveSpeedPercent", -share, seconds, { to: "target", label: LABEL.chill, ...more });

export const expose = (share: number, seconds: number, more?: More) =>
  boost("injureDamageAdd", share, seconds, { to: "target", shows: "exposed", ...more });

/** `share`: of the caster's attack, per second. The duration is a bit longer, so that the last second counts too. */
export const burn = (share: number, seconds: number, more?: More): BuffDesign => ({
  buffType: BuffType.Deduct_Attack_Sec,
  to: "target",
  seconds: seconds + 0.1,
  values: [percent(share), DamageFormula.Ordinary],
  label: LABEL.burn,
  shows: "burning",
  ...more,
});

/** Like `burn`, but the attack of all pets on the caster's side counts too. */
export const poison = (share: number, seconds: number, more?: More) =>
  burn(share, seconds, {
    buffType: BuffType.Deduct_Hp_Sec,
    values: [percent(share)],
    label: LABEL.poison,
    shows: "poisoned",
    ...more,
  });

export const stun = (seconds: number, more?: More): BuffDesign => ({
  buffType: BuffType.KnockFly,
  to: "target",
  seconds,
  values: [0],
  label: LABEL.control,
  shows: "stunned",
  ...more,
});

export const knockUp = (height: number, seconds: number, more?: More) =>
  stun(seconds, { values: [height], shows: undefined, ...more });

export const freeze = (seconds: number, more?: More) =>
  stun(seconds, { buffType: BuffType.Benumb, values: [], shows: "frozen", ...more });

/** `share`: of the fighter's hit points. */
export const shield = (share: number, seconds: number, more?: More): BuffDesign => ({
  buffType: BuffType.Shield,
  to: "self",
  seconds,
  values: [percent(share)],
  label: LABEL.shield,
  shows: "shielded",
  ...more,
});

/** `share`: of the fighter's hit points, per second. */
export const healOverTime = (share: number, seconds: number): BuffDesign => ({
  buffType: BuffType.DrawCard_Skill,
  to: "self",
  seconds: seconds + 0.1,
  values: [percent(share)],
  shows: "mending",
});

export const invincible = (seconds: number): BuffDesign => ({
  buffType: BuffType.Invincible,
  to: "self",
  seconds,
  shows: "invincible",
});

/** Of the equipped skills; "all" includes the career's skill. */
export const shortenCooldown = (seconds: number, which: "one" | "all"): BuffDesign => ({
  buffType: which === "one" ? BuffType.Recover_Hp_Sec : BuffType.Skill_Cut_CD,
  to: "self",
  seconds: 0,
  values: [1000 * seconds],
});

/** A normal attack adds them if the attacker's attributes for stunning or for knocking up take effect. */
export const FIXED_BUFFS = [
  { ...knockUp(70, 0.6), id: KNOCK_UP_BUFF },
  { ...stun(1), id: STUN_BUFF },
];
