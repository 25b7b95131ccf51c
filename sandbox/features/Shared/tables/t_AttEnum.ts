/*
 * Expands a compact list of attributes into table rows that say how each is named, explained,
 * grouped, formatted and weighed in combat power. An entry uses readable keys, which the export at
 * the end translates into numbers through `FightAttrType`, `kinds` and `groups`. The position in
 * the list becomes the sort number, so moving an entry changes the order on screen but not the
 * attribute's id. Explanations come from `meanings`; an attribute without one there shows its name
 * instead.
 */
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { table } from "../../../table";

/** How a value is shown. Percentages and factors are stored in units of 1/10,000, seconds in milliseconds. */
const kinds = { amount: 1, percent: 2, factor: 3, minutes: 4, seconds: 5 };

/** Sections of the attribute window. */
const groups = { base: 1, advanced: 2, final: 3, hidden: 0 };

/**
 * The fields are positional, so an entry with a power must also state its group. Without a group
 * an attribute is hidden, and without powers it adds nothing to combat power. Powers count for
 * each stored unit, not for each percent shown: 10 % of `crit` is stored as 1,000, which at 0.2
 * gives 200 combat power, and its 0.01 adds another 10 per player level. That is why the powers of
 * percentages look small beside the 2 of `finalDefense`, a plain amount.
 */
type Description = [
  attribute: keyof typeof FightAttrType,
  name: string,
  kind: keyof typeof kinds,
  group?: keyof typeof groups,
  /** Combat power for each point of the attribute, and its increase per player level. */
  power?: number,
  powerPerLevel?: number,
];

/** In the order in which players see them. */
const attributes: Description[] = [
  ["attack", "攻击", "amount", "base"],
  ["hp", "生命", "amount", "base"],
  ["defense", "防御", "amount", "base"],
  ["hpRecover", "生命恢复", "amount", "base", 0.5],
  ["attackSpeed", "攻速", "factor", "base"],
  ["finalAttack", "最终攻击", "amount", "final", 1],
  ["finalHp", "最终生命", "amount", "final", 0.1],
  ["finalDefense", "最终防御", "amount", "final", 2],
  ["finalHpRecover", "最终生命恢复", "percent", "final"],
  ["finalAttackSpeed", "最终攻速", "factor", "final"],
  ["crit", "暴击", "percent", "advanced", 0.2, 0.01],
  // At low levels a point of critical damage adds little combat power: everybody has 150 % from the start, which would
  // otherwise hide what the first equipment adds.
  ["critDamage", "暴击伤害", "percent", "advanced", 0, 0.005],
  ["doubleAttack", "连击", "percent", "advanced", 0.2, 0.01],
  ["tribleAttack", "三连击", "percent", "advanced", 0.3, 0.015],
  ["beaBackProb", "反击", "percent", "advanced", 0.2, 0.01],
  ["stun", "击晕", "percent", "advanced", 0.2, 0.01],
  ["dodge", "闪避", "percent", "advanced", 0.2, 0.01],
  ["hit", "命中", "percent", "advanced", 0.2, 0.01],
  ["cureProb", "吸血", "percent", "advanced", 0.2, 0.01],
  ["strikeToFly", "击飞", "percent", "advanced", 0.2, 0.01],
  ["resistCrit", "抗暴击", "percent", "advanced", 0.2, 0.01],
  ["ignorePelt", "抗连击", "percent", "advanced", 0.2, 0.01],
  ["ignoreBeaBack", "抗反击", "percent", "advanced", 0.2, 0.01],
  ["ignoreStun", "抗击晕", "percent", "advanced", 0.2, 0.01],
  ["ignoreStrikeToFly", "抗击飞", "percent", "advanced", 0.2, 0.01],
  ["skillCrit", "法术暴击", "percent", "advanced", 0.2, 0.01],
  ["skillCritHurt", "法术暴伤", "percent", "advanced", 0.1, 0.005],
  ["skillAddHurt", "法术增伤", "percent", "advanced", 0.1, 0.005],
  ["skillReduceHurt", "法术减伤", "percent", "advanced", 0.1, 0.005],
  ["skillCdReduce", "法术急速", "percent", "advanced", 0.2, 0.01],
  ["petDamageAdd", "同伴增伤", "percent", "advanced", 0.1, 0.005],
  ["petReduceHit", "同伴减伤", "percent", "advanced", 0.1, 0.005],
  ["bossDamage", "首领增伤", "percent", "advanced", 0.1, 0.005],
  ["bossReduceHit", "首领减伤", "percent", "advanced", 0.1, 0.005],
  ["hurtAdd", "伤害加成", "percent", "advanced", 0.2, 0.01],
  ["hurtReduce", "伤害减免", "percent", "advanced", 0.2, 0.01],
  ["attackPercent", "攻击加成", "percent"],
  ["hpPercent", "生命加成", "percent"],
  ["attackAdd", "基础攻击加成", "percent"],
  ["attackSpeedPercent", "攻速加成", "percent"],
  ["moveSpeedPercent", "移速加成", "percent"],
  ["petAttackPercent", "同伴攻击加成", "percent"],
  ["petSpeedPercent", "同伴攻速加成", "percent"],
  ["petAttackSpeed", "同伴攻速", "factor"],
  ["moveSpeed", "移动速度", "amount"],
  ["attackDistance", "攻击距离", "amount"],
  ["normalDamageAdd", "普攻增伤", "percent"],
  ["attackReduceHit", "普攻减伤", "percent"],
  ["attackAddHurt", "攻击增伤", "percent"],
  ["injureDamageAdd", "易伤", "percent"],
  ["inbornSkillDamageAdd", "本命法术增伤", "percent"],
  ["skillCoefficient", "法术系数", "percent"],
  ["attackCoefficient", "普攻系数", "percent"],
  ["petAttCoefficient", "同伴系数", "percent"],
  ["PeltCoefficient", "连击系数", "percent"],
  ["PeltReduceHit", "连击减伤", "percent"],
  ["beaBackCoefficient", "反击系数", "percent"],
  ["beaBackReduceHit", "反击减伤", "percent"],
  ["beaBackInterval", "反击间隔", "seconds"],
  ["beaBackCd", "反击急速", "percent"],
  ["stunDizzinessAdd", "击晕时间", "percent"],
  ["cureWeight", "吸血系数", "percent"],
  ["critDamageResist", "暴伤减免", "percent"],
  ["resistCritHit", "抗暴伤", "percent"],
  ["pvpReduce", "对战减伤", "percent"],
  ["pvpDefBuff", "对战防御", "percent"],
  ["defenseAcc", "防御加成", "percent"],
  ["attackEx", "额外攻击", "amount"],
  ["hpEx", "额外生命", "amount"],
  ["finalAttackAdd", "最终攻击加成", "percent"],
  ["finalHpAdd", "最终生命加成", "percent"],
  ["finalDefenseAdd", "最终防御加成", "percent"],
  ["finalAttackSpeedAdd", "最终攻速加成", "percent"],
  ["finalHpRecoverAdd", "最终生命恢复加成", "percent"],
  ["goldAdd", "金币加成", "percent"],
  ["hangRewardAdd", "挂机收益", "percent"],
  ["hangLimitAdd", "挂机时长", "minutes"],
  ["roleExpAdd", "经验加成", "percent"],
  ["fightLimit", "战斗时长", "seconds"],
  ["FakeCombat", "战力", "amount"],
];

/** Of the special attributes of equipment. */
const meanings: { [Attribute in keyof typeof FightAttrType]?: string } = {
  crit: "攻击时有概率造成暴击",
  doubleAttack: "有概率追加一次攻击",
  beaBackProb: "受击时有概率还击",
  stun: "有概率击晕敌人",
  dodge: "有概率躲开敌人的攻击",
  cureProb: "攻击时有概率恢复生命",
  strikeToFly: "有概率将敌人击飞",
};

/**
 * For example, `crit` is the eleventh entry and becomes type 2, sort 11, show 0, numType 2 and
 * decimal 2, with the coefficients 200,000 and 10,000. Powers are multiplied by a million so that
 * small ones such as 0.005 become whole numbers, here 5,000. Percentages get two decimals because
 * one stored unit is 0.01 %: 1,234 is 12.34 %. An attribute with no group gets type 0 but show 1,
 * like the base ones, so `show` alone doesn't tell whether it has a section in the attribute
 * window.
 */
export default table({
  key: "att",
  rows: attributes.map(([attribute, name, kind, group = "hidden", power = 0, powerPerLevel = 0], i) => ({
    att: FightAttrType[attribute],
    name,
    desc: meanings[attribute] ?? name,
    type: groups[group],
    sort: i + 1,
    // 0: the hero window lists the attribute.
    show: group === "final" || group === "advanced" ? 0 : 1,
    numType: kinds[kind],
    decimal: kind === "percent" ? 2 : 0,
    coefficientPro: power * 1_000_000,
    UpCoefficientPro: powerPerLevel * 1_000_000,
  })),
});
