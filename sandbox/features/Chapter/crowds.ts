/** Which monsters stand in which chapter. */
import type { MonsterKind } from "../../art/figures/monsters";

/** A new one in each chapter. */
const FIRST: MonsterKind[] = [
  "strawman",
  "gourd",
  "boar",
  "crow",
  "toad",
  "bandit",
  "snake",
  "lantern",
  "ghost",
  "golem",
];

/** A new one every dozen chapters. */
const LATER: MonsterKind[] = [
  "shoot",
  "crab",
  "wolf",
  "teapot",
  "hedgehog",
  "mantis",
  "snail",
  "spider",
  "stump",
  "pangolin",
  "bat",
  "clam",
  "millstone",
  "kite",
  "urn",
  "centipede",
  "drum",
  "cloud",
  "ram",
  "parasol",
  "bear",
  "lion",
];
const [LATER_FROM, DOZEN] = [36, 12];

const arrivals = [
  ...FIRST.map((kind, i) => ({ kind, chapter: i + 1 })),
  ...LATER.map((kind, i) => ({ kind, chapter: LATER_FROM + DOZEN * i })),
];

/** Older ones no longer appear. */
const RECENT = 8;

/** Three kinds, in the first two chapters fewer. The first one, also the boss's, is new if any is. */
export function crowdOf(chapter: number) {
  const known = arrivals.filter((arrival) => arrival.chapter <= chapter).toReversed();
  const recent = known.slice(0, RECENT);
  const turn = chapter - known[0].chapter;
  return [0, 1, 2].map((i) => recent[(turn + i) % recent.length].kind);
}
