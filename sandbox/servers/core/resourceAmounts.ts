import { GameResType, MoneyType, type UpdateCode } from "./enums";
import { refuse } from "./refusal";

/**
 * An amount of one resource in a price or reward, as in tables and messages. `type` is a `GameResType`, or 1 for
 * experience.
 */
export interface ResourceAmount {
  type: number;
  code: number;
  amount: number | bigint;
  /** The exact amount as decimal text, for numbers too large for `amount`. */
  amountStr?: string;
}

/** Names the reason for a change of money or items, which the client is told. */
export type Reason = keyof typeof UpdateCode;

export function moneyAmount(name: keyof typeof MoneyType, amount: number | bigint = 1): ResourceAmount {
  return { type: GameResType.Money, code: MoneyType[name], amount };
}

export function itemAmount(code: number, amount = 1): ResourceAmount {
  return { type: GameResType.Item, code, amount };
}

/** Converts an amount to a bigint. Refuses negative numbers and fractions. */
export function parseAmount(amount: number | bigint | string) {
  const isWhole =
    typeof amount === "number" ? Number.isInteger(amount) && amount >= 0 : /^\d+$/.test(`${amount}`);
  return isWhole ? BigInt(amount) : refuse("ParamError");
}

export const exactAmount = ({ amount, amountStr }: ResourceAmount) => parseAmount(amountStr ?? amount);

export function multiplyAmounts(lines: readonly ResourceAmount[], times: number) {
  return lines.map((line) => ({
    type: line.type,
    code: line.code,
    amount: exactAmount(line) * parseAmount(times),
  }));
}

/** Adds up amounts of the same resource, and removes empty ones. */
export function mergeAmounts(lines: readonly ResourceAmount[]) {
  const sums = new Map<string, { type: number; code: number; amount: bigint }>();
  for (const line of lines) {
    const { type, code } = line;
    const key = `${type} ${code}`;
    sums.set(key, { type, code, amount: (sums.get(key)?.amount ?? 0n) + exactAmount(line) });
  }
  return [...sums.values()].filter(({ amount }) => amount > 0n);
}

/** Converts amounts to the form used in messages and stored state. */
export function resEntries(lines: readonly ResourceAmount[]): Records["ResEntry"][] {
  return lines.map((line) => {
    const { type, code } = line;
    const exact = exactAmount(line);
    const amount = Math.min(Number(exact), Number.MAX_SAFE_INTEGER);
    const isGold = type === GameResType.Money && code === MoneyType.Gold;
    return isGold || amount < exact ? { type, code, amount, amountStr: `${exact}` } : { type, code, amount };
  });
}
