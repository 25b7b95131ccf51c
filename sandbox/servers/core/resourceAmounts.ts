import { GameResType, MoneyType, type UpdateCode } from "./enums";
import { refuse } from "./refusal";

/** A line of a price or a reward, as tables and messages have them. `type` is a `GameResType`, or 1 for experience. */
export interface ResourceAmount {
  type: number;
  code: number;
  amount: number | bigint;
  /** The exact amount, where there is one. */
  amountStr?: string;
}

/** Why moneys or items change. */
export type Reason = keyof typeof UpdateCode;

export function moneyAmount(name: keyof typeof MoneyType, amount: number | bigint = 1): ResourceAmount {
  return { type: GameResType.Money, code: MoneyType[name], amount };
}

export function itemAmount(code: number, amount = 1): ResourceAmount {
  return { type: GameResType.Item, code, amount };
}

/** Refuses what is negative or broken. */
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

/** One line for each thing, and none for nothing. */
export function mergeAmounts(lines: readonly ResourceAmount[]) {
  const sums = new Map<string, { type: number; code: number; amount: bigint }>();
  for (const line of lines) {
    const { type, code } = line;
    const key = `${type} ${code}`;
    sums.set(key, { type, code, amount: (sums.get(key)?.amount ?? 0n) + exactAmount(line) });
  }
  return [...sums.values()].filter(({ amount }) => amount > 0n);
}

/** Lines as messages and memories hold them. */
export function resEntries(lines: readonly ResourceAmount[]): Records["ResEntry"][] {
  return lines.map((line) => {
    const { type, code } = line;
    const exact = exactAmount(line);
    const amount = Math.min(Number(exact), Number.MAX_SAFE_INTEGER);
    const isGold = type === GameResType.Money && code === MoneyType.Gold;
    return isGold || amount < exact ? { type, code, amount, amountStr: `${exact}` } : { type, code, amount };
  });
}
