/** The sittings of a player on time, minute by minute. */
import { DAY, MINUTE } from "#rules";
import { CHAPTERS, chapterAfter, DAILY_SITTING, FIRST_SITTING, MINUTES_A_DAY } from "../../sandbox/balance";
import { claim, fight, unpack, visit } from "./earning";
import { raiseFurnace, refine, setGems, tendMagic, wash } from "./equipment";
import { Steward } from "./Steward";
import * as spending from "./spending";

/** Minutes between two rounds of all the systems: in the first sitting, and later. */
const ROUND = { first: 2, later: 10 };

/**
 * Claims at both ends, so that rewards can be spent in this round and what the spending completes
 * is collected too. Training gets a lower number before the furnace is raised than after it, such
 * as 8 and 13 at chapter 10.
 */
function round(me: Steward, isLast: boolean) {
  claim(me);
  visit(me, isLast);
  spending.learn(me);
  spending.research(me);
  refine(me);
  spending.train(me, me.chapter - 2);
  raiseFurnace(me);
  spending.train(me, me.chapter + 3);
  unpack(me);
  for (const chore of [
    setGems,
    wash,
    spending.summon,
    tendMagic,
    spending.raiseHeroes,
    spending.raiseCompanions,
  ])
    chore(me);
  for (const chore of [spending.raiseTreasures, spending.sign, spending.tendSpirits, claim]) chore(me);
}

function sit(me: Steward, minutes: number, every: number, chapterAt: (minute: number) => number) {
  for (let minute = 0; minute <= minutes; minute++) {
    if (minute > 0) me.world.skip(MINUTE);
    // The tiny addition keeps a chapter that is due exactly now from being missed through
    // rounding.
    fight(me, Math.min(CHAPTERS, chapterAt(minute) + 1e-6));
    if (minute % every === 0) round(me, minute === minutes);
  }
}

/** Stops after each day's sitting. */
export function* days(last: number) {
  // One player lives through all days and is yielded again each time, so read what you need before
  // asking for the next day.
  const me = new Steward();
  const began = me.player.now();
  sit(me, FIRST_SITTING, ROUND.first, chapterAfter);
  yield { day: 0, me };
  // `last` is included: 2 yields the days 0, 1 and 2.
  for (let day = 1; day <= last; day++) {
    me.stayAway(began + day * DAY - me.player.now());
    const [from, to] = [me.chapter, chapterAfter(day * MINUTES_A_DAY)];
    sit(me, DAILY_SITTING, ROUND.later, (minute) => from + ((to - from) * minute) / DAILY_SITTING);
    yield { day, me };
  }
}
