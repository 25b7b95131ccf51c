/** The hunt for the wanted one: its hours, its levels, and how it gets harder as a server grows old. */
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
import { amountOf, dailyPay } from "../../catalogue";
import { copyFightId } from "../Copy/copies";

export const COPY = CopyType.BossReward;
export const FIGHT = copyFightId(COPY, 1);
export const SECONDS = 60;
/** Other players who stand on the field too. */
export const COMPANIONS = 5;

/** So many of the keenest fellows hunt; half of them at the first hour, the others spread over the day. */
export const HUNTERS = 24;
/** A fellow's damage, in percent of what their strength promises with pets, who stay away here. */
export const FORM = [65, 95] as const;

/** It shows itself for the first minutes of these hours. The client has the same. */
export const HOURS = { first: 9, last: 22, minutes: 20 };

/** The templates of its mails. */
export enum OfferMail {
  Rank = 601,
  Milestones = 602,
}

const BOUNTY = DIAMONDS.offerBoss;

const inOneFight = (chapter: number) => SECONDS * damageAt(chapter);

/** The chapter of a party that deals so much. */
const partyChapter = piecewiseLinear(
  oneTo(2 * CHAPTERS).map((chapter) => [COMPANIONS * inOneFight(chapter), chapter]),
);

const LEVELS = { count: 50, first: inOneFight(opensAt.offerBoss) / 20, growth: 1.5 };
/** Whoever is of a party that reaches a level can take so many of its blows. */
const BLOWS = 25;

const levels = oneTo(LEVELS.count).map((num) => {
  const healthValue = roundToSignificant(LEVELS.first * LEVELS.growth ** (num - 1));
  const chapter = partyChapter(healthValue);
  return { num, healthValue, attcackValue: roundToSignificant(defenseAt(chapter) + hpAt(chapter) / BLOWS) };
});

/** The server's days on which the difficulties begin, and what is said of the boss from then on. */
const AGES = [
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

/** What the fellows deal together on a day of the server. */
function botDamage(day: number) {
  const keenest = bestBotChapter((day - 0.5) * MINUTES_A_DAY);
  const promised = oneTo(HUNTERS).map((rank) =>
    inOneFight(botChapterAtPlace(BOTS_PER_REALM + 1 - rank, keenest)),
  );
  return (promised.reduce((sum, damage) => sum + damage) * (FORM[0] + FORM[1])) / 200;
}

/** As parts of that on a difficulty's first day: the last takes real players, or the fellows' further growth. */
const MILESTONES = [0.4, 0.85, 1.4];

export const difficulties = AGES.map(([fromDay, desc], i) => {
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

/** The last rank of each row, with its stamina. */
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
