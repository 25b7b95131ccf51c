/** The yield of plants, calculated by the same code on client and server. */

const WHOLE = 10_000;

/** Returns the yield of a garden plant, with a bonus of `more` ten-thousandths. */
export const yieldOf = ({ amount }: { amount: number }, more: number) =>
  Math.ceil((amount * (WHOLE + more)) / WHOLE);

/** Returns how many herbs a thief takes from a garden plant. */
export const stealableOf = (plant: { amount: number; switch: number }, more: number, ratio: number) =>
  Math.ceil(((((plant.amount / plant.switch) * (WHOLE + more)) / WHOLE) * ratio) / WHOLE);
