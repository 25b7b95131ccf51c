/** All that a feature's rules stand on: `import { pay, rules } from "#rules"`. */
export { alarmAt, clearAlarm, setAlarm } from "./alarms";
export { attribute, power } from "./attributes";
export { type Bag, type Item, itemsIn, put, rewrite, take } from "./bags";
export * from "./calendar";
export { did, measure } from "./deeds";
export { type Dice, dice, newId } from "./dice";
export * from "./enums";
export { checkFight } from "./fights";
export { isOpen, meets, requireOpen } from "./gates";
export { claim, claimable, records, restart } from "./goals";
export { amountOf, canPay, contentsOf, grant, pay, showReward } from "./goods";
export * from "./hooks";
export { experienceOf, gainExp, levelOf } from "./level";
export { entries, item, type Line, money, type Reason, scaled, summed } from "./lines";
export { memory, shared } from "./memory";
export type { Player, Realm } from "./Player";
export { profileOf } from "./profile";
export { Refusal, refuse } from "./refusal";
