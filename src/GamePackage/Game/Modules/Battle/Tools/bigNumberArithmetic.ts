import { type BigNumLike, BigNumUtil, FightAttrType } from "#game";
import { HUNDRED_PERCENT } from "../Skill/skillEnums";

const WHOLE_DIGITS = 4;

/** Without an exponent, however large the number is. */
export const decimal = (value: number) => (Math.abs(value) < 1e21 ? String(value) : BigInt(value).toString());

/** At least 1. */
export const share = (amount: BigNumLike, tenThousandths: BigNumLike, digits = WHOLE_DIGITS) =>
  BigNumUtil.BitOffset(BigNumUtil.BigNumMul(amount, tenThousandths), digits).toString();

/** `bonus` is in ten-thousandths. */
export const raised = (amount: BigNumLike, bonus: number) =>
  bonus === 0 ? BigNumUtil.strToBig(amount).toString() : share(amount, HUNDRED_PERCENT + bonus);

export const sum = (a: BigNumLike, b: BigNumLike) => BigNumUtil.BigNumAdd(a, b).toString();

/** At least 0. */
export const difference = (a: BigNumLike, b: BigNumLike) => BigNumUtil.BigNumSub(a, b).toString();

export const exceeds = (a: BigNumLike, b: BigNumLike) => BigNumUtil.BigNumCompare(a, b) > 0;

export const capped = (amount: string, cap?: BigNumLike) =>
  cap && exceeds(amount, cap) ? BigNumUtil.strToBig(cap).toString() : amount;

/** Some columns of the monster tables have these names. */
export const ATTRIBUTES = Object.entries(FightAttrType).filter(
  (entry): entry is [string, FightAttrType] => typeof entry[1] === "number",
);
