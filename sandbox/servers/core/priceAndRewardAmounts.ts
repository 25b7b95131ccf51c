/*
 * Builds, checks and combines the amounts that prices and rewards consist of. Calculations use
 * BigInt throughout, and amounts become plain numbers again only when entries for messages or
 * stored state are made. Every amount read from outside passes the same check, which refuses
 * fractions, negative values and text that isn't all digits.
 */
import { GameResType, MoneyType, type UpdateCode } from "./enums";
import { refuse } from "./refusal";

/** As in tables and messages. `type`: a `GameResType`, or 1 for experience. */
export interface ResourceAmount {
  type: number;
  code: number;
  amount: number | bigint;
  /** The exact amount, if it may be too large for `amount`. */
  amountStr?: string;
}

/** Why money or items change. The client is told. */
export type Reason = keyof typeof UpdateCode;

export function moneyAmount(name: keyof typeof MoneyType, amount: number | bigint = 1): ResourceAmount {
  return { type: GameResType.Money, code: MoneyType[name], amount };
}

export function itemAmount(code: number, amount = 1): ResourceAmount {
  return { type: GameResType.Item, code, amount };
}

export function parseAmount(amount: number | bigint | string) {
  const isWhole =
    typeof amount === "number" ? Number.isInteger(amount) && amount >= 0 : /^\d+$/.test(`${amount}`);
  return isWhole ? BigInt(amount) : refuse("ParamError");
}

/**
 * The text wins over the number, which may have been capped.
 */
export const exactAmount = ({ amount, amountStr }: ResourceAmount) => parseAmount(amountStr ?? amount);

/**
 * A multiplier of 0 is accepted and gives entries of 0, which disappear when merged.
 */
export function multiplyAmounts(resources: readonly ResourceAmount[], times: number) {
  return resources.map((resource) => ({
    type: resource.type,
    code: resource.code,
    amount: exactAmount(resource) * parseAmount(times),
  }));
}

/**
 * Adds up entries with the same type and code, in the order of their first appearance, and drops
 * sums of 0.
 */
export function mergeAmounts(resources: readonly ResourceAmount[]) {
  const sums = new Map<string, { type: number; code: number; amount: bigint }>();
  for (const resource of resources) {
    const { type, code } = resource;
    const key = `${type} ${code}`;
    sums.set(key, { type, code, amount: (sums.get(key)?.amount ?? 0n) + exactAmount(resource) });
  }
  return [...sums.values()].filter(({ amount }) => amount > 0n);
}

/** As in messages and stored state. */
export function resEntries(resources: readonly ResourceAmount[]): Records["ResEntry"][] {
  return resources.map((resource) => {
    const { type, code } = resource;
    const exact = exactAmount(resource);
    // An exact 10 ** 20 is capped at 9007199254740991 here, and amountStr carries the full number.
    // Gold gets the text even when it is small.
    const amount = Math.min(Number(exact), Number.MAX_SAFE_INTEGER);
    const isGold = type === GameResType.Money && code === MoneyType.Gold;
    return isGold || amount < exact ? { type, code, amount, amountStr: `${exact}` } : { type, code, amount };
  });
}
