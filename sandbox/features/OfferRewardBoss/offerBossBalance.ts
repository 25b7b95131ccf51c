/**
 * All players' damage to the bounty boss adds up to rewards for everybody who fought. The boss gets harder with the
 * server's age.
 */
import { CopyType } from "../../../src/GamePackage/Configs/GameDefType/CopyType";
import {
  BOTS_PER_REALM,
  bestBotChapter,
  botChapterAtPlace,
  CHAPTERS,
  chapterAtMinute,
  DIAMONDS,
  damageAt,
  defenseAt,
  hpAt,
  MINUTES_A_DAY,
  oneTo,
  opensAt,
  piecewiseLinear,
  roundToSignificant,
} from "../../balance";
import { amountOf, dailyPay } from "../../currenciesAndMaterials";
import { copyFightId } from "../Copy/dungeons";

export const COPY = CopyType.BossReward;
export const FIGHT = copyFightId(COPY, 1);
export const FIGHT_SECONDS = 60;
/** Other players whose figures fight beside the player. */
export const COMPANIONS = 5;

/** Each day: half of them in the first hour, the others spread over the day. */
export const FIGHTING_BOTS = 24;
/** Of the damage that a player with the same attack deals in other fights: pets can't take part in this one. */
export const BOT_DAMAGE_PERCENT = [65, 95] as const;

/**
 * The boss appears for the first `minutes` minutes of every hour, from `first` to `last` o'clock. The client has the
 * same times.
 */
export const HOURS = { first: 9, last: 22, minutes: 20 };

/** Template ids. */
export enum OfferMail {
  Rank = 601,
  Milestones = 602,
}

const BOUNTY = DIAMONDS.offerBoss;

const inOneFight = (chapter: number) => FIGHT_SECONDS * damageAt(chapter);

/** The chapter in which `COMPANIONS` players with normal progress together deal this much damage in a fight. */
const partyChapter = piecewiseLinear(
  oneTo(2 * CHAPTERS).map((chapter) => [COMPANIONS * inOneFight(chapter), chapter]),
);

const LEVELS = { count: 50, first: inOneFight(opensAt.offerBoss) / 20, growth: 1.5 };
/** Hits that a player survives whose party deals the level's HP in one fight. */
const SURVIVED_HITS = 25;

const levels = oneTo(LEVELS.count).map((num) => {
  const healthValue = roundToSignificant(LEVELS.first * LEVELS.growth ** (num - 1));
  const chapter = partyChapter(healthValue);
  return {
    num,
    healthValue,
    attcackValue: roundToSignificant(defenseAt(chapter) + hpAt(chapter) / SURVIVED_HITS),
  };
});

/** The server's day from which each difficulty applies, and the boss's description. */
const DIFFICULTY_DAYS = [
  [1, "初到此地，每升一级就更凶一分"],
  [2, "抡棒震地，会把人震晕"],
  [3, "皮糙肉厚，越战越勇"],
  [5, "专盯一人猛打，小心生命"],
  [7, "旧伤已愈，一出场就更强"],
  [10, "怒气更盛，棒下地动山摇"],
  [14, "占山为王，无人敢近"],
  [21, "凶名远播，赏格又涨了"],
  [30, "修行日深，寻常刀剑难伤"],
  [45, "已成一方大患，须众人合力"],
] as const;

/** Of all fighting bots together, on this day of the server. */
function botDamage(day: number) {
  const bestChapter = bestBotChapter((day - 0.5) * MINUTES_A_DAY);
  const expectedDamages = oneTo(FIGHTING_BOTS).map((rank) =>
    inOneFight(botChapterAtPlace(BOTS_PER_REALM + 1 - rank, bestChapter)),
  );
  return (
    (expectedDamages.reduce((sum, damage) => sum + damage) *
      (BOT_DAMAGE_PERCENT[0] + BOT_DAMAGE_PERCENT[1])) /
    200
  );
}

/**
 * For each reward that all players share: the total damage that unlocks it, as a multiple of the bots' damage on the
 * first day of a difficulty. The last reward needs real players, or the stronger bots of later days.
 */
const MILESTONES = [0.4, 0.85, 1.4];

export const difficulties = DIFFICULTY_DAYS.map(([fromDay, desc], i) => {
  const chapter = Math.max(opensAt.offerBoss, chapterAtMinute(fromDay * MINUTES_A_DAY));
  return {
    id: i + 1,
    fromDay,
    chapter,
    desc,
    levels: levels.slice(2 * i),
    firstReward: [amountOf("diamonds", BOUNTY.fight), ...dailyPay("offerBoss", chapter, 0.7)],
    milestones: MILESTONES.map((share, k) => ({
      stage: roundToSignificant(share * botDamage(fromDay)),
      reward: [amountOf("diamonds", BOUNTY.milestones[k]), ...dailyPay("offerBoss", chapter, 0.1)],
    })),
  };
});

/** The last rank that gets each reward, and its amount of stamina. */
const RANKS = [
  [1, 100],
  [2, 80],
  [3, 70],
  [10, 60],
  [20, 50],
  [50, 40],
  [999, 30],
];

export const rankRewards = RANKS.map(([last, stamina], i) => ({
  id: i + 1,
  rank: [(RANKS[i - 1]?.[0] ?? 0) + 1, last],
  reward: [amountOf("diamonds", BOUNTY.ranks[i]), amountOf("stamina", stamina)],
}));
