/** A player with planned progress plays every day, minute by minute. */
import { DAY_MS, MINUTE_MS } from "#rules";
import {
  CHAPTERS,
  chapterAtMinute,
  DAILY_PLAY_MINUTES,
  FIRST_DAY_PLAY_MINUTES,
  MINUTES_A_DAY,
} from "../../sandbox/balance";
import { claim, fight, playGameModes, shop, unpack } from "./earning";
import { manageMagicEquipment, refine, rerollAttributes, setGems, upgradeFurnace } from "./equipment";
import { fightDreamlandBoss } from "./guild";
import type { HeadlessPlayer } from "./HeadlessPlayer";
import * as spending from "./spending";

/** `first`: on the first day. A round is one call of `useAllFeatures`. */
const MINUTES_BETWEEN_ROUNDS = { first: 2, later: 10 };

/**
 * The closing claim collects what the round's spending has completed. Training runs on both sides
 * of the furnace upgrade, with a lower number before it: at chapter 10 it gets 8, then 13.
 */
function useAllFeatures(me: HeadlessPlayer, isBetween: boolean, isLast: boolean) {
  claim(me);
  shop(me);
  playGameModes(me, isBetween, isLast);
  spending.learn(me);
  spending.research(me);
  refine(me);
  spending.train(me, me.chapter - 2);
  upgradeFurnace(me);
  spending.train(me, me.chapter + 3);
  unpack(me);
  for (const action of [
    setGems,
    rerollAttributes,
    spending.summon,
    manageMagicEquipment,
    spending.raiseHeroes,
    spending.raiseCompanions,
  ])
    action(me);
  for (const action of [spending.raiseTreasures, spending.rerollWarBanner, spending.manageSpirits, claim])
    action(me);
}

/**
 * The caller works with the player while this generator rests at a yield, so the next minute
 * starts from whatever state the caller leaves.
 */
function* playSession(
  me: HeadlessPlayer,
  day: number,
  chapterAt: (minute: number) => number,
  pauses: number[],
) {
  const [minutes, every] =
    day === 0
      ? [FIRST_DAY_PLAY_MINUTES, MINUTES_BETWEEN_ROUNDS.first]
      : [DAILY_PLAY_MINUTES, MINUTES_BETWEEN_ROUNDS.later];
  for (let minute = 0; minute <= minutes; minute++) {
    // Minute 0 plays without waiting, so a session of 30 minutes has 31 turns but skips 30 minutes
    // here.
    if (minute > 0) me.world.skip(MINUTE_MS);
    const before = me.chapter;
    // The tiny addition makes up for rounding: a due chapter of 4.9999999999 still counts as 5
    // when `fight` compares it.
    fight(me, Math.min(CHAPTERS, chapterAt(minute) + 1e-6));
    const isPause = me.chapter > before && pauses.includes(me.chapter);
    const isLeaving = minute === minutes;
    // A pause brings a round forward, so the caller sees the player after spending.
    if (minute % every === 0 || isPause)
      useAllFeatures(me, minute % DAILY_PLAY_MINUTES > 0 && !isPause, isLeaving);
    if (isPause || isLeaving) yield { day, isPause };
  }
}

/** Yields at the end of each day's session, and after winning a chapter in `pauses`. */
export function* days(me: HeadlessPlayer, pauses: number[] = []) {
  const began = me.player.now();
  yield* playSession(me, 0, chapterAtMinute, pauses);
  for (let day = 1; ; day++) {
    if (me.playsOptionalFeatures) fightDreamlandBoss(me);
    // Measured from the very first login, so the length of a session doesn't shift the start of
    // the next day.
    me.beOffline(began + day * DAY_MS - me.player.now());
    const [from, to] = [me.chapter, chapterAtMinute(day * MINUTES_A_DAY)];
    // Goes in a straight line from where the player stands to the plan: from 10 to 14, half of the
    // session gives 12.
    yield* playSession(me, day, (minute) => from + ((to - from) * minute) / DAILY_PLAY_MINUTES, pauses);
  }
}
