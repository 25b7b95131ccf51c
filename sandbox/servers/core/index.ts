/** All that a feature's rules stand on: `import { pay, rules } from "#rules"`. */

export { byId } from "../../table";
export { onAgenda } from "./agenda";
export { alarmAt, clearAlarm, setAlarm } from "./alarms";
export { attribute, power } from "./attributes";
export { type Bag, type Item, itemsIn, put, take } from "./bags";
export { bornAt } from "./birth";
export * from "./calendar";
export { did, didInAll, measure } from "./deeds";
export { type Dice, dice, newId, seededDice } from "./dice";
export * from "./enums";
export {
  chapterAt,
  chapterFacing,
  chapterOf,
  fellowPlace,
  nameFor,
  preferred,
  spurFellows,
  tasteOf,
} from "./fellows";
export { BURST_SECONDS, battleClock, checkFight, LONGEST_FIGHT, mostDamage } from "./fights";
export { isOpen, meets, requireOpen } from "./gates";
export { claim, claimable, doneSince, records, restart } from "./goals";
export { amountOf, canPay, contentsOf, grant, pay, showReward } from "./goods";
export * from "./hooks";
export { experienceOf, gainExp, levelOf } from "./level";
export { item, type Line, money, type Reason, resEntries, scaled, summed, whole } from "./lines";
export { entries, memory, shared, told } from "./memory";
export { looksLike, typedName } from "./names";
export {
  awaySince,
  dealt,
  happenedBy,
  isThere,
  leftBefore,
  nearestTo,
  playingAt,
  plays,
  realOnes,
} from "./others";
export type { Player, Realm } from "./Player";
export { faceOf, profileOf } from "./profile";
export { type Ground, Refusal, refuse } from "./refusal";
export * from "./values";
export { isLate, isUnheard } from "./words";
