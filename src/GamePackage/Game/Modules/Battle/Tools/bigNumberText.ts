import { type BigNumLike, BigNumUtil, FightAttrType } from "#game";
import { WHOLE } from "../Skill/skillEnums";

const WHOLE_DIGITS = 4;

/** Decimal text without an exponent, however large. */
export const decimal = (value: number) => (Math.abs(value) < 1e21 ? String(value) : BigInt(value).toString());

/** So many ten-thousandths of an amount; never less than 1. */
export const share = (amount: BigNumLike, tenThousandths: BigNumLike, digits = WHOLE_DIGITS) =>
  BigNumUtil.BitOffset(BigNumUtil.BigNumMul(amount, tenThousandths), digits).toString();

/** An amount with a bonus, or a cut, in ten-thousandths. */
export const raised = (amount: BigNumLike, bonus: number) =>
  bonus === 0 ? BigNumUtil.strToBig(amount).toString() : share(amount, WHOLE + bonus);

export const sum = (a: BigNumLike, b: BigNumLike) => BigNumUtil.BigNumAdd(a, b).toString();

/** Never less than 0. */
export const difference = (a: BigNumLike, b: BigNumLike) => BigNumUtil.BigNumSub(a, b).toString();

export const exceeds = (a: BigNumLike, b: BigNumLike) => BigNumUtil.BigNumCompare(a, b) > 0;

/** No more than the cap, if there is one. */
export const capped = (amount: string, cap?: BigNumLike) =>
  cap && exceeds(amount, cap) ? BigNumUtil.strToBig(cap).toString() : amount;

/** Every attribute with its name, which is that of its column in the monsters' tables. */
export const ATTRIBUTES = Object.entries(FightAttrType).filter(
  (entry): entry is [string, FightAttrType] => typeof entry[1] === "number",
);
