/** What comes in: gold and stamina by the minute, all else by the day. */
import { oneTo, roundToSignificant } from "./curves";
import { opensAt, type Unlockable } from "./openings";
import {
  CHAPTERS,
  chapterAtMinute,
  DAILY_PLAY_MINUTES,
  FIRST_DAY_PLAY_MINUTES,
  MAX_IDLE_MINUTES,
  MINUTES_A_DAY,
  minutesUntil,
  timeUntil,
} from "./pace";
import { CHAPTERS_TO_SHARE, growing } from "./strength";

// Gold

const gold = growing(240, 36_000, 1);
/** What the monsters of a chapter bring in a minute. */
export const goldPerMinute = (chapter: number) => roundToSignificant(gold(chapter));
/** The part of it that is earned while the game is closed. */
export const OFFLINE_SHARE = 0.6;
/** The part that the idle chest adds while the game is open, when the monsters pay themselves. */
export const ONLINE_SHARE = 0.2;

/** Gold for a sold piece, for a main task, and for a ticket of the gold copy. */
export const goldPerPiece = (chapter: number) => roundToSignificant(gold(chapter) / 60);
export const goldPerTask = (chapter: number) => roundToSignificant(gold(chapter) / 4);
export const goldPerCopy = (chapter: number) =>
  roundToSignificant(Math.min(25 * gold(chapter), goldBetween(chapter, chapter + 1)));
/** These, the idle chest, the tower and the flying chests add so much to what the monsters bring, and to the idle gold of a night. */
const GOLD_BESIDES = { playing: 1.7, away: 1.22 };

/** The part of the gold that the furnace takes; the rest goes into training. */
export const FURNACE_SHARE = 0.4;

// Stamina, which becomes pieces and those experience

/** From monsters, from idle time, from a day's tasks, and from a main task that pays it. */
export const staminaPerMinute = 12;
export const idleStaminaPerMinute = 2;
export const dailyTaskStamina = 200;
export const staminaPerTask = 10;
/** The part that goes into talents; one of the rest makes a piece. */
export const TALENT_SHARE = 0.1;
/** For a sold piece of the usual quality, and for a hero's pill. */
export const experiencePerPiece = 10;
export const experiencePerPill = 10;
/** For each training level. */
export const qiPerTraining = (chapter: number) => Math.round(10 + chapter);

/** What a new player has: stamina for the first pieces, gold for two training levels. */
export const STARTING_RESOURCES = { stamina: 30, gold: 10 };

// By the day

/** Every copy's tickets are refilled to so many. */
export const COPY_TICKETS = 2;

/**
 * A material begins to come in when its use opens. All its sources together pay `first` on that day and `last` on a day at the
 * last chapter; where it has two, `from` says how they divide it.
 */
const daily = {
  /** The rest of them are `DIAMONDS`. */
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
  /** Ten make one, so sixty days are enough to try every career. */
  resetFragments: { opens: "dailyTasks", first: 1, last: 1, from: { dailyTasks: 1 } },
  oldCoins: { opens: "treasures", first: 200, last: 600, from: { treasures: 1 } },
  mountFeed: { opens: "mount", first: 200, last: 1000, from: { mount: 1 } },
  tamingItems: { opens: "mount", first: 10, last: 30, from: { mount: 1 } },
  /** Twenty of a kind are a senior companion of the player's choice. */
  mountFragments: { opens: "mount", first: 10, last: 18, from: { mount: 1 } },
  weaponFragments: { opens: "hiddenWeapon", first: 11, last: 18, from: { tower: 1 } },
  backFragments: { opens: "backDecoration", first: 12, last: 19, from: { offerBoss: 1 } },
  ore: { opens: "hiddenWeapon", first: 200, last: 1000, from: { tower: 1 } },
  /** About so many: `gemsFoundAt` says which. */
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
  /** A system's own name stands for its copy, its trial, or what is broken down in it. */
  from: Partial<Record<Unlockable, number>>;
}

export type Material = keyof typeof daily;
export type Income = Material | "gold" | "stamina";

export const MATERIALS = Object.keys(daily) as Material[];

/**
 * What is played with others, or by hand, takes its part of a material's day from the sources above alike as soon as it opens.
 * Together a quarter at most, and a tenth of what main tasks ask for: who leaves it all alone is slower, never stuck.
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

/** The part of a material's day that a source pays at a chapter. */
export function sourceShare(material: Material, source: Unlockable, chapter: number) {
  const taken = (one: Unlockable) => (isRunning(one, chapter) && joining[one]?.[material]) || 0;
  const { from }: Daily = daily[material];
  const all = (Object.keys(joining) as Unlockable[]).reduce((sum, one) => sum + taken(one), 0);
  return taken(source) + (from[source] ?? 0) * (1 - all);
}

/** What events add to a day of most things. Ladders reckon with it, so that none ends too soon for who takes part. */
const EVENTS_ADD = 0.04;
/** They add nothing to what has no use for more, or a ladder that ends to the day. */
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

/** An ordinary prize of an event is this part of a day's income, as somebody in the midst of the events has it. */
const PRIZE = { part: 1 / 40, chapter: 180 };
export const eventPrize = (thing: Income) =>
  Math.max(1, Math.round(incomePerDay(thing, PRIZE.chapter) * PRIZE.part));

/** Spread over the sixty days, these and the free gifts are two fifths of the diamonds. The first days have most of them. */
export const DIAMONDS = {
  chapter: 20,
  preview: 20,
  gradeTask: (grade: number) => 10 + grade,
  /** For the day's first fight, each milestone of the server, and the ranks from the first down. */
  offerBoss: { fight: 10, milestones: [5, 5, 10], ranks: [80, 60, 40, 30, 20, 15, 10] },
  /** For a kill, and for one in some that brings something precious. */
  sceneBoss: { kill: 8, precious: 20 },
  /** For a day by place, and so many times that for a season. */
  arena: { ranks: [40, 36, 33, 30, 25, 18, 10], season: 5 },
};

/** The first win of a floor pays this part of a day's materials, which leaves so much of it for the daily reward. */
export const FLOOR_PAY = { tower: { first: 0.02, daily: 0.92 }, spirits: { first: 0.1, daily: 0.85 } };

/** The part of the merit that the guild's science takes; the rest buys things from its shop. */
export const MERIT_FOR_SCIENCE = 0.7;

/** The part of the essence that the breakthrough takes; the rest goes into high talents. */
export const BREAKTHROUGH_SHARE = 0.6;

/** The sources that pay all of a day at once. */
const ONCE_A_DAY = ["dailyTasks", "tower"] as const;

/** The chapter from which a material comes in. */
export const firstDropChapter = (material: Material) => opensAt[daily[material].opens];

/** What so many minutes of play at one chapter bring, and so many away at another. */
const goldOf = (played: number, chapter: number, away: number, left: number) =>
  GOLD_BESIDES.playing * gold(chapter) * played + GOLD_BESIDES.away * gold(left) * OFFLINE_SHARE * away;

const staminaOf = (played: number, away: number, chapter: number) =>
  played * (staminaPerMinute + (chapter > opensAt.idle ? idleStaminaPerMinute : 0)) +
  away * (idleStaminaPerMinute + dailyTaskStamina / MAX_IDLE_MINUTES);

/** The day of an opening pays in full, however little is left of it; this part of it is spent by a chapter. */
const spentOfFirstDay = (opening: number, chapter: number) =>
  Math.min(1, Math.max(0, chapter - opening) / CHAPTERS_TO_SHARE) ** 2;

function dayOf(thing: Income, chapter: number) {
  if (thing === "gold") return goldOf(DAILY_PLAY_MINUTES, chapter, MAX_IDLE_MINUTES, chapter);
  if (thing === "stamina") return staminaOf(DAILY_PLAY_MINUTES, MAX_IDLE_MINUTES, chapter);
  const { first, last } = daily[thing];
  const from = firstDropChapter(thing);
  return chapter < from ? 0 : first + ((last - first) * (chapter - from)) / (CHAPTERS - from);
}

/** What a day brings at a chapter: from all sources, or from one of a material's. 0 before its use is open. */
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

/** All that a source pays on a day at a chapter, by material. */
export function dailyIncomeFrom(source: Unlockable, chapter: number) {
  return MATERIALS.flatMap((material) => {
    const amount = roundToSignificant(dayOf(material, chapter) * sourceShare(material, source, chapter));
    return amount > 0 ? [{ material, amount }] : [];
  });
}

/** What comes in during a stretch of at most a chapter. */
function during(thing: Income, from: number, to: number) {
  const middle = (from + to) / 2;
  const [before, after] = [timeUntil(from), timeUntil(to)];
  const [played, idle] = [after.played - before.played, after.idle - before.idle];
  // Idle gold is that of the chapter in which the last sitting ended.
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

/** What comes in during whole chapters, which all ladders and ready-made players ask for again and again. */
const byChapter = new Map<string, number>();

function duringChapter(thing: Income, chapter: number) {
  const key = `${thing} ${chapter}`;
  const known = byChapter.get(key) ?? during(thing, chapter, chapter + 1);
  byChapter.set(key, known);
  return known;
}

/** What comes in while a player on time gets from one chapter to another. Not rounded. */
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

/** Pieces of a minute: while each takes two taps between all else that is new, and once the furnace works by itself. */
const REFINING = { byHand: 7, automatic: 22 };

/** Pieces that a player on time has made by a chapter. At first stamina comes faster than it can be spent. */
export function piecesUntil(chapter: number) {
  const stamina =
    STARTING_RESOURCES.stamina +
    (1 - TALENT_SHARE) * incomeBetween("stamina", 0, chapter) +
    (staminaPerTask / 2) * chapter;
  const byHand = minutesUntil(Math.min(chapter, opensAt.autoRefining));
  return Math.min(stamina, REFINING.byHand * byHand + REFINING.automatic * (minutesUntil(chapter) - byHand));
}

/** The flying chest, and the better pieces that sell for more, add so much to the experience of sales. */
const EXPERIENCE_BESIDES = 1.07;

export const experienceUntil = (chapter: number) =>
  EXPERIENCE_BESIDES * experiencePerPiece * piecesUntil(chapter) +
  experiencePerPill * incomeBetween("heroPills", 0, chapter);

/**
 * A whole day of these at once would put a player of the first hour ten chapters ahead, so they come chapter by chapter. So
 * do the feathers: the chapters in which back decorations reach their share are won in one sitting, before another day pays.
 */
const DOLED_OUT: Material[] = ["mountFeed", "tamingItems", "ore", "feathers"];
/** What the first day's tickets of the mount's copy pay besides. */
export const FIRST_MOUNT_COPIES = 0.1;

/**
 * What the main tasks pay of a material's first day: what is doled out, and what would have come from chests or a tower that
 * the player has emptied before its use opened.
 */
export const paidByTasks = () =>
  MATERIALS.flatMap((material) => {
    // These come by the minute.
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
