import { memory } from "./memory";
import type { Player } from "./Player";
import { SECOND_MS } from "./time";

/** So many numbers belong to each stay, the higher ones to the later stay. */
const NUMBERS = 1_000_000;
/** Words that have counted, and whose answers nobody had heard. Whoever brings one that is older than all of these comes too late. */
const REMEMBERED = { counted: 300, unheard: 10 };

/**
 * What players have earned, they tell until it is answered, if need be after the next login. A word's number says to which
 * stay it belongs, from one login to the next, and by it a word counts once.
 */
const book = memory("core.words", () => ({ stay: 0, counted: [] as number[], unheard: [] as number[] }));

const sessionOf = (word: number) => Math.floor(word / NUMBERS);

/** At a login, with which all ends that the last stay has left open. A stay goes by the second in which it begins. */
export function beginSession(player: Player) {
  const state = book(player);
  state.stay = Math.max(state.stay + 1, player.nowInSeconds());
}

/** Earned by a character of the same id, in a world that the host has deleted since. */
const isOfEarlierWorld = ({ record }: Player, word: number) =>
  sessionOf(word) < Math.floor(record.createdAt / SECOND_MS);

/** The number before those of the stay's words. */
export const lastReportNumber = (player: Player) => book(player).stay * NUMBERS;

export function mayCountReport(player: Player, word: number) {
  const { counted, stay } = book(player);
  const isForgotten = counted.length === REMEMBERED.counted && word < counted[0];
  const isOwn = Number.isSafeInteger(word) && sessionOf(word) <= stay && !isOfEarlierWorld(player, word);
  return isOwn && !isForgotten && !counted.includes(word);
}

export function countReport(player: Player, word: number) {
  const { counted } = book(player);
  counted.push(word);
  counted.sort((a, b) => a - b);
  counted.splice(0, counted.length - REMEMBERED.counted);
}

/** Who tells a word before the login has never heard its answer, also if the word had arrived. */
export function noteUnacknowledged(player: Player, word: number) {
  const { unheard } = book(player);
  unheard.push(word);
  unheard.splice(0, unheard.length - REMEMBERED.unheard);
}

export const isUnacknowledged = (player: Player, word: number) => book(player).unheard.includes(word);

/** What is being told belongs to a stay before the last one, with which all had ended that was open. */
export const isStaleReport = (player: Player) =>
  player.world.word !== undefined && sessionOf(player.world.word) < book(player).stay;
