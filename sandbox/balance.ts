/**
 * The balance sheet: how a player's sixty days go. Tables and rules take their numbers from here; change a line, and
 * everything that leans on it follows.
 *
 * Everything is measured against the player *on time*, who plays two hours on the first day and half an hour on each
 * day after it, watches no video but the flying chest's, buys nothing, and spends what comes in. Chapters may be fractions.
 *
 *   opensAt.mount                     the chapter whose win opens it
 *   pointsOf("mount", 80)             { attack, hp, defense } that it gives such a player at chapter 80
 *   bonusOf("pets", 80)               the same for a system that gives percent, in ten-thousandths
 *   perDay("mountFeed", 80)           what all sources of a material pay together on a day at that chapter
 *   ladder("mount", 100, "mountFeed") a hundred steps, each with its chapter, its price and all that it gives
 *   monsterHp(80), monsterAttack(80)  an enemy that suits that player
 *
 * Its pages in balance/, in the order in which they are best read:
 *
 *   pace       how far the game reaches, and when each chapter is won
 *   openings   what opens when
 *   strength   attack, life and defense by chapter, and every system's share of them
 *   damage     what becomes of the attack in a fight: critical hits and the like, skills, pets
 *   monsters   what is set against that
 *   income     what comes in
 *   ladders    steps that cost the income and give the shares; grades, furnace, copies, tower
 *   training, summons, gems, fishing, systems
 *              what is particular to each system
 *   fellows    how the computer's players get on
 *   curves     the arithmetic
 */

export * from "./balance/bots";
export * from "./balance/curves";
export * from "./balance/damage";
export * from "./balance/fishing";
export * from "./balance/gems";
export * from "./balance/income";
export * from "./balance/monsters";
export * from "./balance/openings";
export * from "./balance/pace";
export * from "./balance/strength";
export * from "./balance/summons";
export * from "./balance/systems";
export * from "./balance/training";
export * from "./balance/upgradeSteps";
