import { expect } from "vitest";

/** Correct odds fail about once in 2,000 times. */
export function expectShare(count: number, share: number, all: number, name?: string) {
  const deviation = Math.sqrt(all * share * (1 - share));
  expect(Math.abs(count - share * all), name).toBeLessThan(3.5 * deviation + 1);
}
