/*
 * Holds each player's moneys and changes them. Totals are stored and sent as decimal text, since
 * JSON has no BigInt, and turned into BigInt for the arithmetic, so large amounts stay exact.
 */
import { MoneyType, UpdateCode } from "./enums";
import { storedState } from "./featureState";
import type { Player } from "./Player";
import type { Reason } from "./priceAndRewardAmounts";
import { refuse } from "./refusal";

/** As decimal text, by `MoneyType`. */
const purse = storedState("core.moneys", (): Record<number, string> => ({}));

export function moneyOf(player: Player, type: MoneyType) {
  return BigInt(purse(player)[type] ?? 0);
}

export function changeMoneys(player: Player, changes: { code: number; amount: bigint }[], reason: Reason) {
  if (changes.length === 0) return;
  const moneyUpdateInfo = changes.map(({ code: type, amount }) => {
    if (!(type in MoneyType)) refuse("ParamError");
    // Reads what the previous change has just written, so changes of one type add up: with 5
    // owned, two changes of -3 are refused at the second, which finds 2.
    const total = moneyOf(player, type) + amount;
    if (total < 0n) refuse("Money_NotEnough");
    purse(player)[type] = `${total}`;
    return { type, amount: `${total}` };
  });
  player.push("Money_Update", { moneyUpdateInfo, updateCode: UpdateCode[reason] });
}

export function allMoneys(player: Player): Record<number, Records["Money"]> {
  // Object keys come back as text, hence the `Number(type)` below.
  const moneys = Object.entries(purse(player));
  return Object.fromEntries(moneys.map(([type, amount]) => [type, { type: Number(type), amount }]));
}
