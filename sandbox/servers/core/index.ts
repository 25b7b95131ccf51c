/** Everything that features' rules may import from the core: `import { pay, rules } from "#rules"`. */

export { byId } from "../../table";
export { alarmAt, clearAlarm, setAlarm } from "./alarms";
export {
  approximatePower,
  attribute,
  attributes,
  lastPower,
  power,
  sendAttributes as pushAttributes,
} from "./attributes";
export { type Bag, type Item, itemsIn, putInBag, takeFromBag } from "./bags";
export {
  botPlace,
  chapterOfBot,
  chapterOfBotAgainst,
  chapterOfBotAt,
  letBotsCatchUp,
  randomPlayerName,
  repeatableDice,
  sortByBotPreference,
} from "./bots";
export { increaseCounter, measure, raiseCounterTo } from "./counters";
export { type Dice, dice, newId, seededDice } from "./dice";
export * from "./enums";
export { realmState, sessionState, stateById, storedState } from "./featureState";
export {
  BURST_SECONDS,
  battleSpeedFactor,
  checkFight,
  MAX_FIGHT_MS,
  maxDamagePerSecond,
} from "./fightChecks";
export { claimable, goalRecords, markClaimed, progressSinceRestart, restartGoals } from "./goals";
export * from "./hooks";
export { onlineJob } from "./jobsWhileOnline";
export { experienceOf, gainExp, levelOf } from "./level";
export { looksIdentical, requireValidName } from "./nameChecks";
export * from "./numbersAndLists";
export type { Player, Realm } from "./Player";
export { boxContents, canPay, grant, ownedAmount, pay, showReward } from "./payAndGrant";
export { startingChapter } from "./playerSetup";
export {
  isActivePlayer,
  isOnline,
  lastLogoutAt,
  nearestInPower,
  offlineSince,
  pickInRotation,
  pickRealPlayers,
  timeWhenBotIsOnline,
} from "./presenceAndMatching";
export {
  itemAmount,
  mergeAmounts,
  moneyAmount,
  multiplyAmounts,
  parseAmount,
  type Reason,
  type ResourceAmount,
  resEntries,
} from "./priceAndRewardAmounts";
export { profileOf, shortProfileOf } from "./profile";
export { pushUntilReceived } from "./pushUntilReceived";
export { rulesOf } from "./RuleRegistry";
export { type ErrorName, Refusal, refuse } from "./refusal";
export { earnedSince, isResentReport, isStaleReport, isUnacknowledged } from "./resentReports";
export * from "./time";
export { isOpen, meetsConditions, requireOpen } from "./unlockConditions";
