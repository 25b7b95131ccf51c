/** Income: gold and stamina per minute, everything else per day. */
import { oneTo, roundToSignificant } from "./curves";
import { opensAt, type Unlockable } from "./featureUnlocks";
import {
  CHAPTERS,
  chapterAtMinute,
  DAILY_PLAY_MINUTES,
  FIRST_DAY_PLAY_MINUTES,
  MAX_IDLE_MINUTES,
  MINUTES_A_DAY,
  minutesUntil,
  timeUntil,
} from "./progressSpeed";
import { CHAPTERS_TO_SHARE, growing } from "./strength";

// Income of gold

const gold = growing(240, 36_000, 1);
/** Gold per minute from the monsters of a chapter. */
export const goldPerMinute = (chapter: number) => roundToSignificant(gold(chapter));
/** Gold per minute while the game is closed, as a share of the gold from monsters. */
export const OFFLINE_SHARE = 0.6;
/**
 * Additional gold of the idle chest while the game is open and monsters pay directly, as a share of the gold from
 * monsters.
 */
export const ONLINE_SHARE = 0.2;

/** Gold for a sold piece of equipment, for a main task, and for a ticket of the gold dungeon. */
export const goldPerPiece = (chapter: number) => roundToSignificant(gold(chapter) / 60);
export const goldPerTask = (chapter: number) => roundToSignificant(gold(chapter) / 4);
export const goldPerCopy = (chapter: number) =>
  roundToSignificant(Math.min(25 * gold(chapter), goldBetween(chapter, chapter + 1)));
/**
 * Factors by which the idle chest, the tower and the flying chests raise the income from monsters, and the idle gold of
 * a night.
 */
const GOLD_BESIDES = { playing: 1.7, away: 1.22 };

/** Share of the gold that is spent on the furnace; the rest is for training. */
export const FURNACE_SHARE = 0.4;

// Stamina: the furnace turns it into equipment, which gives experience when sold

/**
 * Stamina per minute from monsters and from idle time, per day from daily tasks, and from each main task that pays it.
 */
export const staminaPerMinute = 12;
export const idleStaminaPerMinute = 2;
export const dailyTaskStamina = 200;
export const staminaPerTask = 10;
/** Share of the stamina that is spent on talents. The rest produces equipment, one piece per unit. */
export const TALENT_SHARE = 0.1;
/** Experience for selling a piece of the usual quality, and for a hero pill. */
export const experiencePerPiece = 10;
export const experiencePerPill = 10;
/** Qi, the experience of the player's grade, per training level. */
export const qiPerTraining = (chapter: number) => Math.round(10 + chapter);

/** Resources of a new player: stamina for the first pieces of equipment, gold for two training levels. */
export const STARTING_RESOURCES = { stamina: 30, gold: 10 };

// Daily income of all materials

/** Each dungeon's tickets are refilled to this number every day. */
export const COPY_TICKETS = 2;

/**
 * Daily income of each material. It begins when its use unlocks: `first` is the amount on that day, `last` on a day in
 * the last chapter. `from` says how several sources share it.
 */
const daily = {
  /** These are the regular diamonds; the others are listed in `DIAMONDS`. */
  diamonds: {
    opens: "equipment",
    first: 600,
    last: 600,
    from: { dailyTasks: 0.3, bossCopy: 0.2, flyingChest: 0.1 },
  },
  skillTickets: { opens: "skills", first: 60, last: 120, from: { bossCopy: 0.5, dailyTasks: 0.5 } },
  petTickets: { opens: "pets", first: 60, last: 120, from: { bossCopy: 0.5, dailyTasks: 0.5 } },
  heroPills: { opens: "roles", first: 60, last: 300, from: { idle: 1 } },
  furnaceHaste: { opens: "dailyTasks", first: 6, last: 6, from: { dailyTasks: 1 } },
  /** Ten fragments make one reset, so sixty days are enough to try every career. */
  resetFragments: { opens: "dailyTasks", first: 1, last: 1, from: { dailyTasks: 1 } },
  oldCoins: { opens: "treasures", first: 200, last: 600, from: { treasures: 1 } },
  mountFeed: { opens: "mount", first: 200, last: 1000, from: { mount: 1 } },
  tamingItems: { opens: "mount", first: 10, last: 30, from: { mount: 1 } },
  /** Twenty fragments of a kind make a senior companion of the player's choice. */
  mountFragments: { opens: "mount", first: 10, last: 18, from: { mount: 1 } },
  weaponFragments: { opens: "hiddenWeapon", first: 11, last: 18, from: { tower: 1 } },
  backFragments: { opens: "backDecoration", first: 12, last: 19, from: { offerBoss: 1 } },
  ore: { opens: "hiddenWeapon", first: 200, last: 1000, from: { tower: 1 } },
  /** An approximate number of gems; `gemsFoundAt` computes the exact one. */
  gems: { opens: "gems", first: 36, last: 36, from: { idle: 1 } },
  contractPoints: { opens: "contract", first: 400, last: 1200, from: { contract: 1 } },
  crystals: { opens: "research", first: 300, last: 1500, from: { tower: 1 } },
  researchHaste: { opens: "research", first: 60, last: 60, from: { dailyTasks: 1 } },
  elixirs: { opens: "elixirs", first: 12, last: 24, from: { idle: 1 } },
  washStones: { opens: "washing", first: 300, last: 600, from: { dailyTasks: 1 } },
  washLocks: { opens: "washing", first: 10, last: 20, from: { dailyTasks: 1 } },
  feathers: { opens: "backDecoration", first: 200, last: 1000, from: { dailyTasks: 0.5, offerBoss: 0.5 } },
  essence: { opens: "breakthrough", first: 200, last: 800, from: { tower: 0.5, spirits: 0.5 } },
  wishItems: { opens: "spirits", first: 10, last: 20, from: { spirits: 1 } },
  spiritDust: { opens: "spirits", first: 400, last: 2000, from: { spirits: 1 } },
  merit: { opens: "guild", first: 200, last: 200, from: { guild: 1 } },
  manuals: { opens: "highScience", first: 30, last: 30, from: { guildBoss: 5 / 6, guild: 1 / 6 } },
  fishCoins: { opens: "fishing", first: 200, last: 600, from: { fishing: 1 } },
  magicTickets: { opens: "magicEquipment", first: 15, last: 21, from: { dailyTasks: 1 } },
  magicDust: {
    opens: "magicEquipment",
    first: 200,
    last: 1000,
    from: { dailyTasks: 0.75, magicEquipment: 0.25 },
  },
} satisfies Record<string, Daily>;

interface Daily {
  opens: Unlockable;
  first: number;
  last: number;
  /** The sources and their shares. A feature's name stands for its dungeon, its trial, or what is dismantled there. */
  from: Partial<Record<Unlockable, number>>;
}

export type Material = keyof typeof daily;
export type Income = Material | "gold" | "stamina";

export const MATERIALS = Object.keys(daily) as Material[];

/**
 * Shares of a material's daily income that multiplayer features and minigames take over from the sources above when
 * they unlock. At most a quarter in all, and a tenth of what main tasks require, so players who ignore these features
 * progress more slowly but never get stuck.
 */
// biome-ignore format: a table
const joining: Partial<Record<Unlockable, Partial<Record<Material, number>>>> = {
  arena: { washLocks: 0.1 },
  mine: { crystals: 0.25 },
  guild: { skillTickets: 0.05, petTickets: 0.05, mountFeed: 0.05, ore: 0.05, researchHaste: 0.1 },
  teamCopy: { washStones: 0.25, washLocks: 0.15, gems: 0.2 },
  manor: { heroPills: 0.05, mountFeed: 0.05, tamingItems: 0.05 },
  fishing: { gems: 0.05 },
  parking: { tamingItems: 0.05, feathers: 0.05, essence: 0.05 },
  sceneBoss: { mountFragments: 0.15, weaponFragments: 0.15, backFragments: 0.15 },
  festivals: { mountFragments: 0.05, weaponFragments: 0.05, backFragments: 0.05 },
};

const isRunning = (source: Unlockable, chapter: number) => chapter >= opensAt[source];

/** Share of a material's daily income that a source pays in a chapter. */
export function sourceShare(material: Material, source: Unlockable, chapter: number) {
  const taken = (one: Unlockable) => (isRunning(one, chapter) && joining[one]?.[material]) || 0;
  const { from }: Daily = daily[material];
  const all = (Object.keys(joining) as Unlockable[]).reduce((sum, one) => sum + taken(one), 0);
  return taken(source) + (from[source] ?? 0) * (1 - all);
}

/**
 * Additional daily income from events, as a share. Upgrade prices include it, so that players of events don't reach the
 * last step too early.
 */
const EVENTS_ADD = 0.04;
/** Events don't add resources for which there is no further use, or whose upgrades are planned to the day. */
const NOT_BY_EVENTS: Income[] = [
  "diamonds",
  "furnaceHaste",
  "resetFragments",
  "gems",
  "elixirs",
  "mountFragments",
  "weaponFragments",
  "backFragments",
  "merit",
  "manuals",
];
const addedByEvents = (thing: Income, chapter: number) =>
  isRunning("festivals", chapter) && !NOT_BY_EVENTS.includes(thing) ? EVENTS_ADD : 0;

/** An ordinary event prize is this part of a day's income in this chapter, which lies in the middle of the events. */
const PRIZE = { part: 1 / 40, chapter: 180 };
export const eventPrize = (thing: Income) =>
  Math.max(1, Math.round(incomePerDay(thing, PRIZE.chapter) * PRIZE.part));

/**
 * Diamonds from one-time and competitive sources. Over sixty days they and the free gifts make two fifths of all
 * diamonds, most of them in the first days.
 */
export const DIAMONDS = {
  chapter: 20,
  preview: 20,
  gradeTask: (grade: number) => 10 + grade,
  /** Diamonds for the first fight of the day, for each milestone of the whole server, and by rank, best first. */
  offerBoss: { fight: 10, milestones: [5, 5, 10], ranks: [80, 60, 40, 30, 20, 15, 10] },
  /** Diamonds for defeating a scene boss, and the number that comes with an especially valuable reward. */
  sceneBoss: { kill: 8, precious: 20 },
  /** Daily diamonds by rank; the season's reward is `season` times as much. */
  arena: { ranks: [40, 36, 33, 30, 25, 18, 10], season: 5 },
};

/**
 * Share of a day's materials that the first win of each floor pays, and what therefore remains for the daily reward.
 */
export const FLOOR_PAY = { tower: { first: 0.02, daily: 0.92 }, spirits: { first: 0.1, daily: 0.85 } };

/** Share of the merit points that is spent on the guild's science; the rest is for its shop. */
export const MERIT_FOR_SCIENCE = 0.7;

/** Share of the essence that is spent on breakthroughs; the rest is for high talents. */
export const BREAKTHROUGH_SHARE = 0.6;

/** Sources that pay the whole daily amount at once. */
const ONCE_A_DAY = ["dailyTasks", "tower"] as const;

/** The chapter from which a material is available. */
export const firstDropChapter = (material: Material) => opensAt[daily[material].opens];

/** Gold from `played` minutes of play in one chapter, and `away` minutes of idle time in the chapter `left`. */
const goldOf = (played: number, chapter: number, away: number, left: number) =>
  GOLD_BESIDES.playing * gold(chapter) * played + GOLD_BESIDES.away * gold(left) * OFFLINE_SHARE * away;

const staminaOf = (played: number, away: number, chapter: number) =>
  played * (staminaPerMinute + (chapter > opensAt.idle ? idleStaminaPerMinute : 0)) +
  away * (idleStaminaPerMinute + dailyTaskStamina / MAX_IDLE_MINUTES);

/**
 * How much of an unlocking day's income has been spent by a chapter. That day pays in full, however late in it the
 * feature unlocks.
 */
const spentOfFirstDay = (opening: number, chapter: number) =>
  Math.min(1, Math.max(0, chapter - opening) / CHAPTERS_TO_SHARE) ** 2;

function dayOf(thing: Income, chapter: number) {
  if (thing === "gold") return goldOf(DAILY_PLAY_MINUTES, chapter, MAX_IDLE_MINUTES, chapter);
  if (thing === "stamina") return staminaOf(DAILY_PLAY_MINUTES, MAX_IDLE_MINUTES, chapter);
  const { first, last } = daily[thing];
  const from = firstDropChapter(thing);
  return chapter < from ? 0 : first + ((last - first) * (chapter - from)) / (CHAPTERS - from);
}

/** Daily income in a chapter: from all sources, or from one source of a material. 0 before its use is unlocked. */
export function incomePerDay(thing: Income, chapter: number): number;
export function incomePerDay<M extends Material>(
  material: M,
  chapter: number,
  from: keyof (typeof daily)[M]["from"],
): number;
export function incomePerDay(thing: Income, chapter: number, from?: PropertyKey) {
  const part =
    from && thing !== "gold" && thing !== "stamina" ? sourceShare(thing, from as Unlockable, chapter) : 1;
  return roundToSignificant(dayOf(thing, chapter) * part);
}

/** Everything that a source pays per day in a chapter, by material. */
export function dailyIncomeFrom(source: Unlockable, chapter: number) {
  return MATERIALS.flatMap((material) => {
    const amount = roundToSignificant(dayOf(material, chapter) * sourceShare(material, source, chapter));
    return amount > 0 ? [{ material, amount }] : [];
  });
}

/** Income while a typical player advances by at most one chapter. */
function during(thing: Income, from: number, to: number) {
  const middle = (from + to) / 2;
  const [before, after] = [timeUntil(from), timeUntil(to)];
  const [played, idle] = [after.played - before.played, after.idle - before.idle];
  // Idle gold depends on the chapter in which the last session ended.
  const left = Math.max(
    chapterAtMinute(FIRST_DAY_PLAY_MINUTES),
    chapterAtMinute(minutesUntil(middle) - MINUTES_A_DAY / 2),
  );
  if (thing === "gold") return goldOf(played, middle, idle, left);
  const firstDay = (opening: number) => spentOfFirstDay(opening, to) - spentOfFirstDay(opening, from);
  if (thing === "stamina")
    return staminaOf(played, idle, middle) + dailyTaskStamina * firstDay(opensAt.dailyTasks);
  const days = (minutesUntil(to) - minutesUntil(from)) / MINUTES_A_DAY;
  return dayOf(thing, middle) * days + daily[thing].first * firstDay(firstDropChapter(thing));
}

/** Cached income of whole chapters, which is needed very often. */
const byChapter = new Map<string, number>();

function duringChapter(thing: Income, chapter: number) {
  const key = `${thing} ${chapter}`;
  const known = byChapter.get(key) ?? during(thing, chapter, chapter + 1);
  byChapter.set(key, known);
  return known;
}

/** Income while a typical player gets from one chapter to another, not rounded. */
export function incomeBetween(thing: Income, from: number, to: number) {
  let sum = 0;
  for (let at = from; at < to; at = Math.floor(at) + 1) {
    const isWhole = Number.isInteger(at) && at + 1 <= to;
    const amount = isWhole ? duringChapter(thing, at) : during(thing, at, Math.min(to, Math.floor(at) + 1));
    sum += (1 + addedByEvents(thing, at)) * amount;
  }
  return sum;
}

export const goldBetween = (from: number, to: number) => incomeBetween("gold", from, to);

/** Pieces of equipment produced per minute: by hand, with two taps each, and by the automatic furnace. */
const REFINING = { byHand: 7, automatic: 22 };

/**
 * Number of pieces that a typical player has produced by a chapter. At first there is more stamina than time to spend
 * it.
 */
export function piecesUntil(chapter: number) {
  const stamina =
    STARTING_RESOURCES.stamina +
    (1 - TALENT_SHARE) * incomeBetween("stamina", 0, chapter) +
    (staminaPerTask / 2) * chapter;
  const byHand = minutesUntil(Math.min(chapter, opensAt.autoRefining));
  return Math.min(stamina, REFINING.byHand * byHand + REFINING.automatic * (minutesUntil(chapter) - byHand));
}

/** Factor for experience from flying chests and from better pieces, which sell for more. */
const EXPERIENCE_BESIDES = 1.07;

export const experienceUntil = (chapter: number) =>
  EXPERIENCE_BESIDES * experiencePerPiece * piecesUntil(chapter) +
  experiencePerPill * incomeBetween("heroPills", 0, chapter);

/**
 * Materials that main tasks pay in small amounts, chapter by chapter. A whole day's amount at once would put a new
 * player ten chapters ahead. Feathers are included, because the chapters in which back decorations matter most are won
 * in one session.
 */
const DOLED_OUT: Material[] = ["mountFeed", "tamingItems", "ore", "feathers"];
/** What the first day's tickets of the mount dungeon pay in addition, as a share of the daily income. */
export const FIRST_MOUNT_COPIES = 0.1;

/**
 * Materials that main tasks pay after a feature unlocks: those that come chapter by chapter, and the share of daily
 * chests and the tower, which the player may have emptied before.
 */
export const paidByTasks = () =>
  MATERIALS.flatMap((material) => {
    // Gems and elixirs come continuously from idle time.
    if (material === "gems" || material === "elixirs") return [];
    const { first, from }: Daily = daily[material];
    const opening = firstDropChapter(material);
    if (DOLED_OUT.includes(material))
      return oneTo(CHAPTERS_TO_SHARE).map((later) => {
        const chapter = opening + later;
        return { material, chapter, amount: Math.ceil(incomeBetween(material, chapter - 1, chapter)) };
      });
    const missed = ONCE_A_DAY.filter((source) => opensAt[source] < opening);
    const amount = Math.round(first * missed.reduce((sum, source) => sum + (from[source] ?? 0), 0));
    return amount > 0 ? [{ material, chapter: opening, amount }] : [];
  });
