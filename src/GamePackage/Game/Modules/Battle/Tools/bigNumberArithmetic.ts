import { type BigNumLike, BigNumUtil, FightAttrType } from "#game";
import { HUNDRED_PERCENT } from "../Skill/skillEnums";

const WHOLE_DIGITS = 4;

/** Returns a number as decimal text without an exponent, however large it is. */
export const decimal = (value: number) => (Math.abs(value) < 1e21 ? String(value) : BigInt(value).toString());

/** Returns a share of an amount, given in ten-thousandths; at least 1. */
export const share = (amount: BigNumLike, tenThousandths: BigNumLike, digits = WHOLE_DIGITS) =>
  BigNumUtil.BitOffset(BigNumUtil.BigNumMul(amount, tenThousandths), digits).toString();

/** Returns an amount raised by a bonus, which is given in ten-thousandths. A negative bonus lowers the amount. */
export const raised = (amount: BigNumLike, bonus: number) =>
  bonus === 0 ? BigNumUtil.strToBig(amount).toString() : share(amount, HUNDRED_PERCENT + bonus);

export const sum = (a: BigNumLike, b: BigNumLike) => BigNumUtil.BigNumAdd(a, b).toString();

/** Returns `a` minus `b`, at least 0. */
export const difference = (a: BigNumLike, b: BigNumLike) => BigNumUtil.BigNumSub(a, b).toString();

export const exceeds = (a: BigNumLike, b: BigNumLike) => BigNumUtil.BigNumCompare(a, b) > 0;

/** Returns the smaller of two big numbers: the amount, or its cap if there is one. */
export const capped = (amount: string, cap?: BigNumLike) =>
  cap && exceeds(amount, cap) ? BigNumUtil.strToBig(cap).toString() : amount;

/** Names and numbers of all attributes. The monster tables have columns with the same names. */
export const ATTRIBUTES = Object.entries(FightAttrType).filter(
  (entry): entry is [string, FightAttrType] => typeof entry[1] === "number",
);
