/**
 * The balance plan: how a player progresses over sixty days. Tables and rules take their numbers from here.
 *
 * The plan describes a *typical player*, who plays two hours on the first day and half an hour on each later day,
 * watches no video except for the flying chest, buys nothing, and spends all income. Chapters may be fractions.
 *
 *   opensAt.mount                           the chapter with which mounts unlock
 *   pointsOf("mount", 80)                   { attack, hp, defense } that mounts give a typical player in chapter 80
 *   bonusOf("pets", 80)                     the same for a feature that gives a percentage, in units of 1/10,000
 *   incomePerDay("mountFeed", 80)           daily income of a material in chapter 80, without events
 *   upgradeSteps("mount", 100, "mountFeed") a hundred upgrades, each with its chapter, price and total effect
 *   monsterHp(80), monsterAttack(80)        a suitable enemy for a typical player in chapter 80
 *
 * The files in balance/, in a good order for reading:
 *
 *   progressSpeed   when a typical player wins each chapter, and at which level
 *   featureUnlocks  when features unlock
 *   strength        attack, HP and defense by chapter, and each feature's share of them
 *   damage          damage in a fight: critical hits and the like, skills, pets
 *   monsters        strength of the enemies
 *   income          daily income of all resources
 *   upgradeSteps    upgrades that cost the income and give the planned strength; grades, furnace, dungeons, tower
 *   training, summons, skillsPetsAndHandbook, gems, fishing, otherFeatures
 *                   values of single features
 *   bots            progress of the bots
 *   mathFunctions   curves, rounding, chances
 */

export * from "./balance/bots";
export * from "./balance/damage";
export * from "./balance/featureUnlocks";
export * from "./balance/fishing";
export * from "./balance/gems";
export * from "./balance/income";
export * from "./balance/mathFunctions";
export * from "./balance/monsters";
export * from "./balance/otherFeatures";
export * from "./balance/progressSpeed";
export * from "./balance/skillsPetsAndHandbook";
export * from "./balance/strength";
export * from "./balance/summons";
export * from "./balance/training";
export * from "./balance/upgradeSteps";
