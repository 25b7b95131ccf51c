/** Gold and stamina are planned per minute, all other resources per day. */

import { opensAt, type Unlockable } from "./featureUnlocks";
import { oneTo, roundToSignificant } from "./mathFunctions";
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

// Gold

const gold = growing(240, 36_000, 1);
/** From the chapter's monsters. */
export const goldPerMinute = (chapter: number) => roundToSignificant(gold(chapter));
/** Of that: what the idle chest collects instead while the game is closed, and in addition while it is open. */
export const OFFLINE_SHARE = 0.6;
export const ONLINE_SHARE = 0.2;

/** For a sold piece of equipment, a main task that pays gold, and a ticket of the gold dungeon. */
export const goldPerPiece = (chapter: number) => roundToSignificant(gold(chapter) / 60);
export const goldPerTask = (chapter: number) => roundToSignificant(gold(chapter) / 4);
export const goldPerCopy = (chapter: number) =>
  roundToSignificant(Math.min(25 * gold(chapter), goldBetween(chapter, chapter + 1)));
/** They add gold from other sources: `playing` to that from monsters, `away` to the idle gold of a night. */
const GOLD_FACTORS = { playing: 1.7, away: 1.22 };

// Stamina: the furnace turns it into equipment, which gives experience when sold.

/** `staminaPerMinute`: from monsters. `staminaPerTask`: from a main task that pays stamina. */
export const staminaPerMinute = 12;
export const idleStaminaPerMinute = 2;
export const dailyTaskStamina = 200;
export const staminaPerTask = 10;
/** For selling a piece of the quality that the furnace makes most often. */
export const experiencePerPiece = 10;
export const experiencePerPill = 10;
/** Qi is the experience with which the player reaches the next grade. */
export const qiPerTraining = (chapter: number) => Math.round(10 + chapter);

/** Stamina for the first pieces of equipment, gold for two training levels. */
export const STARTING_RESOURCES = { stamina: 30, gold: 10 };

// Resources with two uses: the share for the first one.

/** Gold: the furnace, and training. */
export const FURNACE_SHARE = 0.4;
/** Stamina: talents, and equipment (one unit per piece). */
export const TALENT_SHARE = 0.1;
/** Merit: the guild's talents, and its shop. */
export const MERIT_FOR_SCIENCE = 0.7;
/** Essence: meridian points (`PullThrough`), and the second tree of talents (`highTalents`). */
export const BREAKTHROUGH_SHARE = 0.6;

// Materials

/** Each dungeon's tickets are refilled to this number every day. Some privilege cards raise it for single dungeons. */
export const COPY_TICKETS = 2;

/** `first`: amount on the day on which the feature `opens` unlocks. `last`: on a day in the last chapter. */
const daily = {
  /** Further ones, from one-time and multiplayer sources, are in `DIAMONDS`. */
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
  /** Ten make an item that resets the career. */
  resetFragments: { opens: "dailyTasks", first: 1, last: 1, from: { dailyTasks: 1 } },
  oldCoins: { opens: "treasures", first: 200, last: 600, from: { treasures: 1 } },
  mountFeed: { opens: "mount", first: 200, last: 1000, from: { mount: 1 } },
  tamingItems: { opens: "mount", first: 10, last: 30, from: { mount: 1 } },
  /** Twenty of one kind make a senior companion (one with stars) of the player's choice. */
  mountFragments: { opens: "mount", first: 10, last: 18, from: { mount: 1 } },
  weaponFragments: { opens: "hiddenWeapon", first: 11, last: 18, from: { tower: 1 } },
  backFragments: { opens: "backDecoration", first: 12, last: 19, from: { offerBoss: 1 } },
  ore: { opens: "hiddenWeapon", first: 200, last: 1000, from: { tower: 1 } },
  /** Approximate; `gemsFoundAt` computes the exact number. */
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
  /** The share that each feature pays, as rewards or for items that players dismantle there. */
  from: Partial<Record<Unlockable, number>>;
}

export type Material = keyof typeof daily;
export type ResourceName = Material | "gold" | "stamina";

export const MATERIALS = Object.keys(daily) as Material[];

/**
 * What multiplayer features, minigames and events take over from the other sources when they unlock: together at most a
 * quarter of a material, and at most a tenth of one that players must keep spending for main tasks. So players who
 * ignore these features progress more slowly, but never get stuck.
 */
// biome-ignore format: a table
const takenOverShares: Partial<Record<Unlockable, Partial<Record<Material, number>>>> = {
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

export function sourceShare(material: Material, source: Unlockable, chapter: number) {
  const taken = (one: Unlockable) => (isRunning(one, chapter) && takenOverShares[one]?.[material]) || 0;
  const { from }: Daily = daily[material];
  const all = (Object.keys(takenOverShares) as Unlockable[]).reduce((sum, one) => sum + taken(one), 0);
  return taken(source) + (from[source] ?? 0) * (1 - all);
}

/**
 * Of the daily income. Upgrade prices take events into account, so that players who take part in them don't reach the
 * last upgrade too early.
 */
const EVENT_SHARE = 0.04;
/** Players need no more of these, or would complete their upgrades earlier than planned. */
const NOT_BY_EVENTS: ResourceName[] = [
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
const addedByEvents = (resource: ResourceName, chapter: number) =>
  isRunning("festivals", chapter) && !NOT_BY_EVENTS.includes(resource) ? EVENT_SHARE : 0;

const PRIZE = { part: 1 / 40, chapter: 180 };
export const eventPrize = (resource: ResourceName) =>
  Math.max(1, Math.round(incomePerDay(resource, PRIZE.chapter) * PRIZE.part));

/**
 * From one-time and multiplayer sources. Over sixty days they and the free gifts make about two fifths of all diamonds.
 */
export const DIAMONDS = {
  chapter: 20,
  preview: 20,
  gradeTask: (grade: number) => 10 + grade,
  /** `fight`: for the first one of the day. `milestones`: reached by the whole server. `ranks`: best first. */
  offerBoss: { fight: 10, milestones: [5, 5, 10], ranks: [80, 60, 40, 30, 20, 15, 10] },
  /** `precious`: the rare additional reward. */
  sceneBoss: { kill: 8, precious: 20 },
  /** Per day. The reward at the end of a season is `season` times as much. */
  arena: { ranks: [40, 36, 33, 30, 25, 18, 10], season: 5 },
};

/**
 * As shares of a day's materials. `first`: for the first win of a floor; on a typical day, all of these together pay
 * about what `daily` leaves.
 */
export const FLOOR_PAY = { tower: { first: 0.02, daily: 0.92 }, spirits: { first: 0.1, daily: 0.85 } };

/**
 * Players who have already claimed one of these when a feature unlocks get none of the feature's materials from it on
 * that day.
 */
const ONCE_A_DAY = ["dailyTasks", "tower"] as const;

export const firstDropChapter = (material: Material) => opensAt[daily[material].opens];

/** `played` and `away` in minutes. */
const goldOf = (played: number, chapter: number, away: number, stoppedIn: number) =>
  GOLD_FACTORS.playing * gold(chapter) * played + GOLD_FACTORS.away * gold(stoppedIn) * OFFLINE_SHARE * away;

const staminaOf = (played: number, away: number, chapter: number) =>
  played * (staminaPerMinute + (chapter > opensAt.idle ? idleStaminaPerMinute : 0)) +
  away * (idleStaminaPerMinute + dailyTaskStamina / MAX_IDLE_MINUTES);

/**
 * Share of a material's first daily amount that players have used by this chapter. They get that amount in full,
 * however late in the day the feature unlocks.
 */
const spentOfFirstDay = (opening: number, chapter: number) =>
  Math.min(1, Math.max(0, chapter - opening) / CHAPTERS_TO_SHARE) ** 2;

function dailyAmountOf(resource: ResourceName, chapter: number) {
  if (resource === "gold") return goldOf(DAILY_PLAY_MINUTES, chapter, MAX_IDLE_MINUTES, chapter);
  if (resource === "stamina") return staminaOf(DAILY_PLAY_MINUTES, MAX_IDLE_MINUTES, chapter);
  const { first, last } = daily[resource];
  const from = firstDropChapter(resource);
  return chapter < from ? 0 : first + ((last - first) * (chapter - from)) / (CHAPTERS - from);
}

/** Without events. `from`: only from this source of a material. */
export function incomePerDay(resource: ResourceName, chapter: number): number;
export function incomePerDay<M extends Material>(
  material: M,
  chapter: number,
  from: keyof (typeof daily)[M]["from"],
): number;
export function incomePerDay(resource: ResourceName, chapter: number, from?: PropertyKey) {
  const part =
    from && resource !== "gold" && resource !== "stamina"
      ? sourceShare(resource, from as Unlockable, chapter)
      : 1;
  return roundToSignificant(dailyAmountOf(resource, chapter) * part);
}

export function dailyIncomeFrom(source: Unlockable, chapter: number) {
  return MATERIALS.flatMap((material) => {
    const amount = roundToSignificant(
      dailyAmountOf(material, chapter) * sourceShare(material, source, chapter),
    );
    return amount > 0 ? [{ material, amount }] : [];
  });
}

/** `from` and `to`: chapters, possibly with fractions, and at most one apart. */
function incomeDuring(resource: ResourceName, from: number, to: number) {
  const middle = (from + to) / 2;
  const [before, after] = [timeUntil(from), timeUntil(to)];
  const [played, idle] = [after.played - before.played, after.idle - before.idle];
  // The gold from idle time depends on the chapter in which the player's last session ended.
  const stoppedIn = Math.max(
    chapterAtMinute(FIRST_DAY_PLAY_MINUTES),
    chapterAtMinute(minutesUntil(middle) - MINUTES_A_DAY / 2),
  );
  if (resource === "gold") return goldOf(played, middle, idle, stoppedIn);
  const firstDay = (opening: number) => spentOfFirstDay(opening, to) - spentOfFirstDay(opening, from);
  if (resource === "stamina")
    return staminaOf(played, idle, middle) + dailyTaskStamina * firstDay(opensAt.dailyTasks);
  const days = (minutesUntil(to) - minutesUntil(from)) / MINUTES_A_DAY;
  return (
    dailyAmountOf(resource, middle) * days + daily[resource].first * firstDay(firstDropChapter(resource))
  );
}

const byChapter = new Map<string, number>();

function duringChapter(resource: ResourceName, chapter: number) {
  const key = `${resource} ${chapter}`;
  const known = byChapter.get(key) ?? incomeDuring(resource, chapter, chapter + 1);
  byChapter.set(key, known);
  return known;
}

/** Not rounded. */
export function incomeBetween(resource: ResourceName, from: number, to: number) {
  let sum = 0;
  for (let at = from; at < to; at = Math.floor(at) + 1) {
    const isWhole = Number.isInteger(at) && at + 1 <= to;
    const amount = isWhole
      ? duringChapter(resource, at)
      : incomeDuring(resource, at, Math.min(to, Math.floor(at) + 1));
    sum += (1 + addedByEvents(resource, at)) * amount;
  }
  return sum;
}

export const goldBetween = (from: number, to: number) => incomeBetween("gold", from, to);

/** Pieces of equipment per minute. */
const REFINING = { byHand: 7, automatic: 22 };

export function piecesUntil(chapter: number) {
  const stamina =
    STARTING_RESOURCES.stamina +
    (1 - TALENT_SHARE) * incomeBetween("stamina", 0, chapter) +
    (staminaPerTask / 2) * chapter;
  const byHand = minutesUntil(Math.min(chapter, opensAt.autoRefining));
  return Math.min(stamina, REFINING.byHand * byHand + REFINING.automatic * (minutesUntil(chapter) - byHand));
}

/**
 * Flying chests give stamina for additional pieces, and better pieces sell for more than those of the usual quality.
 */
const EXPERIENCE_FACTOR = 1.07;

export const experienceUntil = (chapter: number) =>
  EXPERIENCE_FACTOR * experiencePerPiece * piecesUntil(chapter) +
  experiencePerPill * incomeBetween("heroPills", 0, chapter);

/** By main tasks, chapter by chapter. */
const PAID_IN_PARTS: Material[] = ["mountFeed", "tamingItems", "ore", "feathers"];
/**
 * What each of the first two levels of the mount dungeon pays, as a share of a day's income. Later levels pay more:
 * while players fight the first two, main tasks pay mount feed too.
 */
export const FIRST_MOUNT_COPIES = 0.1;

/**
 * After a feature unlocks. Materials that aren't in `PAID_IN_PARTS` come once, to make up for what the sources in
 * `ONCE_A_DAY` no longer pay on that day.
 */
export const paidByTasks = () =>
  MATERIALS.flatMap((material) => {
    // Players get these continuously from idle time.
    if (material === "gems" || material === "elixirs") return [];
    const { first, from }: Daily = daily[material];
    const opening = firstDropChapter(material);
    if (PAID_IN_PARTS.includes(material))
      return oneTo(CHAPTERS_TO_SHARE).map((later) => {
        const chapter = opening + later;
        return { material, chapter, amount: Math.ceil(incomeBetween(material, chapter - 1, chapter)) };
      });
    const missed = ONCE_A_DAY.filter((source) => opensAt[source] < opening);
    const amount = Math.round(first * missed.reduce((sum, source) => sum + (from[source] ?? 0), 0));
    return amount > 0 ? [{ material, chapter: opening, amount }] : [];
  });
