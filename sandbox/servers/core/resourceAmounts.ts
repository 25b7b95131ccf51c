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
  /** The exact amount as a decimal number in text form, for amounts too large for `amount`. */
  amountStr?: string;
}

/** Why a player's money or items change, by name. The client is told the reason. */
export type Reason = keyof typeof UpdateCode;

export function moneyAmount(name: keyof typeof MoneyType, amount: number | bigint = 1): ResourceAmount {
  return { type: GameResType.Money, code: MoneyType[name], amount };
}

export function itemAmount(code: number, amount = 1): ResourceAmount {
  return { type: GameResType.Item, code, amount };
}

/** Converts an amount of money or items to a bigint. Refuses the request if it is negative or a fraction. */
export function parseAmount(amount: number | bigint | string) {
  const isWhole =
    typeof amount === "number" ? Number.isInteger(amount) && amount >= 0 : /^\d+$/.test(`${amount}`);
  return isWhole ? BigInt(amount) : refuse("ParamError");
}

export const exactAmount = ({ amount, amountStr }: ResourceAmount) => parseAmount(amountStr ?? amount);

export function multiplyAmounts(resources: readonly ResourceAmount[], times: number) {
  return resources.map((resource) => ({
    type: resource.type,
    code: resource.code,
    amount: exactAmount(resource) * parseAmount(times),
  }));
}

/** Adds up amounts that are of the same currency or item, and removes those that are 0. */
export function mergeAmounts(resources: readonly ResourceAmount[]) {
  const sums = new Map<string, { type: number; code: number; amount: bigint }>();
  for (const resource of resources) {
    const { type, code } = resource;
    const key = `${type} ${code}`;
    sums.set(key, { type, code, amount: (sums.get(key)?.amount ?? 0n) + exactAmount(resource) });
  }
  return [...sums.values()].filter(({ amount }) => amount > 0n);
}

/** Converts amounts of money and items to the form in which messages and stored state contain them. */
export function resEntries(resources: readonly ResourceAmount[]): Records["ResEntry"][] {
  return resources.map((resource) => {
    const { type, code } = resource;
    const exact = exactAmount(resource);
    const amount = Math.min(Number(exact), Number.MAX_SAFE_INTEGER);
    const isGold = type === GameResType.Money && code === MoneyType.Gold;
    return isGold || amount < exact ? { type, code, amount, amountStr: `${exact}` } : { type, code, amount };
  });
}
