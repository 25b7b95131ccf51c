/** All that a feature's rules stand on: `import { pay, rules } from "#rules"`. */

export { byId } from "../../table";
export { onlineJob } from "./onlineJobs";
export { alarmAt, clearAlarm, setAlarm } from "./alarms";
export { attribute, power } from "./attributes";
export { type Bag, type Item, itemsIn, putInBag, takeFromBag } from "./bags";
export { startingChapter } from "./playerSetup";
export * from "./time";
export { increaseCounter, raiseCounterTo, measure } from "./counters";
export { type Dice, dice, newId, seededDice } from "./dice";
export * from "./enums";
export {
  chapterOfBotAt,
  chapterOfBotAgainst,
  chapterOfBot,
  botPlace,
  randomPlayerName,
  sortByBotPreference,
  letBotsCatchUp,
  repeatableDice,
} from "./bots";
export { BURST_SECONDS, battleSpeedFactor, checkFight, MAX_FIGHT_MS, maxDamagePerSecond } from "./fights";
export { isOpen, meetsConditions, requireOpen } from "./moduleOpening";
export { markClaimed, claimable, progressSinceRestart, goalRecords, restartGoals } from "./goals";
export { ownedAmount, canPay, boxContents, grant, pay, showReward } from "./payAndGrant";
export * from "./hooks";
export { experienceOf, gainExp, levelOf } from "./level";
export { itemAmount, type ResourceAmount, moneyAmount, type Reason, resEntries, multiplyAmounts, mergeAmounts, parseAmount } from "./resourceAmounts";
export { keyedMemory, memory, realmMemory, sessionMemory } from "./memory";
export { looksIdentical, requireValidName } from "./names";
export {
  offlineSince,
  pickInRotation,
  happenedBy,
  isOnline,
  lastLogoutAt,
  nearestInPower,
  timeWhenBotIsOnline,
  isActivePlayer,
  pickRealPlayers,
} from "./otherPlayers";
export type { Player, Realm } from "./Player";
export { shortProfileOf, profileOf } from "./profile";
export { type ErrorName, Refusal, refuse } from "./refusal";
export * from "./numbers";
export { isStaleReport, isUnacknowledged } from "./reports";
