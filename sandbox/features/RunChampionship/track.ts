import { BattleType } from "../../../src/GamePackage/Configs/GameDefType/BattleType";
import { CHAPTERS, goldPerMinute, oneTo } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import type { Encounter } from "../Battle/fightRows";
import { monsterId } from "../Battle/monsters";

export const SEGMENT_METRES = 100;
/** The first segment suits players at chapter `first`, and each further one is `step` chapters harder. */
const SEGMENT_CHAPTERS = { first: 30, step: 5 };

export const expectedMetresAt = (chapter: number) =>
  SEGMENT_METRES * (1 + (chapter - SEGMENT_CHAPTERS.first) / SEGMENT_CHAPTERS.step);

/** Reward for each distance mark. */
const GOLD_MINUTES = 2;
const STAMINA = 10;

export const segments = oneTo(
  Math.floor((CHAPTERS - SEGMENT_CHAPTERS.first) / SEGMENT_CHAPTERS.step) + 1,
).map((place) => {
  const chapter = SEGMENT_CHAPTERS.first + SEGMENT_CHAPTERS.step * (place - 1);
  return {
    id: place - 1,
    chapter,
    meter: SEGMENT_METRES * place,
    fightId: 201_000 + place,
    reward: [amountOf("gold", GOLD_MINUTES * goldPerMinute(chapter)), amountOf("stamina", STAMINA)],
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

/** That a typical player fights in a segment, without the runs. */
const SECONDS = { first: 13, each: 1 / 25 };

/** `cost` is only the HP that the hero loses to the monsters: the heat also costs HP. */
export const encounterAt = (chapter: number): Encounter => ({
  battleType: BattleType.Chase,
  landscape: LANDSCAPE,
  limit: 90,
  cost: 0.25,
  seconds: SECONDS.first + SECONDS.each * chapter,
  waves: WAVES,
});
/** One before each wave, and one to the distance mark. */
export const RUNS_PER_SEGMENT = WAVES.length + 1;

/** HP that the hero loses per second between `timeMin` and `timeMax`, in ten-thousandths of the maximum. */
export const heat = [
  [0, 20, 100],
  [21, 30, 200],
  [31, 40, 400],
  [41, 600, 1000],
].map(([timeMin, timeMax, percentage], i) => ({ id: i + 1, timeMin, timeMax, percentage }));

const RANKS: [name: string, meter: number][] = [
  ["徒步", SEGMENT_METRES],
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

/** The last place of each band, its box, and the tickets of each kind in the box at the lowest rank. */
const BANDS = [
  [1, 4, 16],
  [3, 3, 12],
  [10, 2, 8],
  [9999, 1, 4],
];
const TICKETS_PER_RANK = 2;
export const boxes = ranks.map(({ dan }) =>
  BANDS.map(([max, box, tickets]) => {
    const amount = tickets + TICKETS_PER_RANK * (dan - 1);
    return {
      max,
      icon: `box_${box}`,
      reward: [amountOf("skillTickets", amount), amountOf("petTickets", amount)],
    };
  }),
);

/** Template for an unclaimed reward box. */
export const BOX_MAIL = 841;
