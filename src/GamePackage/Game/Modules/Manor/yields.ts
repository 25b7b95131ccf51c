/** Also used by the server. */

const HUNDRED_PERCENT = 10_000;

/**
 * The bonus is in ten-thousandths: 100 with a bonus of 2000 gives 120.
 */
export const yieldOf = ({ amount }: { amount: number }, bonus: number) =>
  Math.ceil((amount * (HUNDRED_PERCENT + bonus)) / HUNDRED_PERCENT);

/**
 * Rounds once, at the end: amount 100, `switch` 10, bonus 0 and ratio 3000 give 3.
 */
export const stealableOf = (plant: { amount: number; switch: number }, bonus: number, ratio: number) =>
  Math.ceil(
    ((((plant.amount / plant.switch) * (HUNDRED_PERCENT + bonus)) / HUNDRED_PERCENT) * ratio) /
      HUNDRED_PERCENT,
  );
