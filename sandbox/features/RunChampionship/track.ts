/** The track through the heat: its segments, the ranks of its riders, and what they are paid. */
import { BattleType } from "../../../src/GamePackage/Configs/GameDefType/BattleType";
import { CHAPTERS, goldPerMinute, oneTo } from "../../balance";
import { amountOf } from "../../catalogue";
import type { Encounter } from "../Battle/fightRows";
import { monsterId } from "../Battle/monsters";

/** Metres of a segment. */
export const SEGMENT = 100;
/** The first one suits a player on time at this chapter, each further one so many chapters later. */
const SUITS = { first: 30, step: 5 };

/** How far somebody gets who is on time for a chapter. */
export const reachAt = (chapter: number) => SEGMENT * (1 + (chapter - SUITS.first) / SUITS.step);

/** The first time that a season's rider gets through a segment pays so many minutes of gold, and this. */
const MINUTES = 2;
const STAMINA = 10;

export const segments = oneTo(Math.floor((CHAPTERS - SUITS.first) / SUITS.step) + 1).map((place) => {
  const chapter = SUITS.first + SUITS.step * (place - 1);
  return {
    id: place - 1,
    chapter,
    meter: SEGMENT * place,
    fightId: 201_000 + place,
    reward: [amountOf("gold", MINUTES * goldPerMinute(chapter)), amountOf("stamina", STAMINA)],
  };
});

export const LANDSCAPE = "desert";
const [scorpion, urn] = (["scorpion", "urn"] as const).map((kind) => monsterId(kind, "common"));

const WAVES = [
  [scorpion, scorpion],
  [urn, scorpion],
  [scorpion, scorpion, urn],
  [monsterId("scorpion", "elite"), scorpion],
];

/** Later heroes recover faster, so they are held up for longer. */
const SECONDS = { first: 13, each: 1 / 25 };

/** The heat takes more than the monsters do. */
export const encounterAt = (chapter: number): Encounter => ({
  battleType: BattleType.Chase,
  landscape: LANDSCAPE,
  limit: 90,
  cost: 0.25,
  seconds: SECONDS.first + SECONDS.each * chapter,
  waves: WAVES,
});
/** Each wave is reached by a run, and the mark by another. */
export const RUNS = WAVES.length + 1;

/** Seconds of a run, and the ten-thousandths of their life that each costs. */
export const heat = [
  [0, 20, 100],
  [21, 30, 200],
  [31, 40, 400],
  [41, 600, 1000],
].map(([timeMin, timeMax, percentage], i) => ({ id: i + 1, timeMin, timeMax, percentage }));

/** The ranks, each with the metres of a season that lead to it. */
const RANKS: [name: string, meter: number][] = [
  ["徒步", SEGMENT],
  ["快马", 1200],
  ["飞骑", 2200],
  ["千里", 3200],
  ["逐日", 4400],
];
export const ranks = RANKS.map(([rank, meter], i) => ({
  dan: i + 1,
  icon: `dan_${i + 1}`,
  rank,
  team: i + 1,
  meter,
}));

/** The last place of each band, its box, and the tickets of each kind that lie in it; every rank adds some. */
const BANDS = [
  [1, 4, 16],
  [3, 3, 12],
  [10, 2, 8],
  [60, 1, 4],
];
const MORE = 2;
export const boxes = ranks.map(({ dan }) =>
  BANDS.map(([max, box, tickets]) => {
    const amount = tickets + MORE * (dan - 1);
    return {
      max,
      icon: `box_${box}`,
      reward: [amountOf("skillTickets", amount), amountOf("petTickets", amount)],
    };
  }),
);

/** The template of the letter that brings a box which nobody has claimed. */
export const BOX_MAIL = 841;
