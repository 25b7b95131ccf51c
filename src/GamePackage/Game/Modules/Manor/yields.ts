/** The yield of plants, calculated by the same code on client and server. */

const HUNDRED_PERCENT = 10_000;

/** Returns the yield of a garden plant. `bonus` is in ten-thousandths. */
export const yieldOf = ({ amount }: { amount: number }, bonus: number) =>
  Math.ceil((amount * (HUNDRED_PERCENT + bonus)) / HUNDRED_PERCENT);

/** Returns how many herbs a thief takes from a garden plant. */
export const stealableOf = (plant: { amount: number; switch: number }, bonus: number, ratio: number) =>
  Math.ceil(
    ((((plant.amount / plant.switch) * (HUNDRED_PERCENT + bonus)) / HUNDRED_PERCENT) * ratio) /
      HUNDRED_PERCENT,
  );
