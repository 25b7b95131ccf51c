/** What a plant gives. The server reckons with the same lines as the windows. */

const WHOLE = 10_000;

/** All that a bed gives with so many ten-thousandths more. */
export const yieldOf = ({ amount }: { amount: number }, more: number) =>
  Math.ceil((amount * (WHOLE + more)) / WHOLE);

/** The herbs that a thief takes of it. */
export const stealableOf = (plant: { amount: number; switch: number }, more: number, ratio: number) =>
  Math.ceil(((((plant.amount / plant.switch) * (WHOLE + more)) / WHOLE) * ratio) / WHOLE);
