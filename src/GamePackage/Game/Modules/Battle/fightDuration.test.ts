/*
 * Plays whole bounty hunts at different frame rates and checks that the result appears after a
 * similar number of simulated seconds.
 */
import { expect, test } from "vitest";
import { playing } from "../../../../../tests/client";
import { openOfferFight, unlockOfferBoss } from "../OfferRewardBoss/testing";

const client = playing("oneHour");

/** A bounty hunt lasts a minute. */
test.each([40, 75, 100])("a fight takes the same time as usual at %d frames per second", async (frames) => {
  await client.enterNew("oneHour");
  await unlockOfferBoss(client);
  await client.open("OfferEnterView");
  await openOfferFight(client);
  let seconds = 0;
  // Waits in whole seconds and gives up at 120, which then fails the upper limit.
  for (; seconds < 120 && !client.isSeen("OfferResultView"); seconds++) await client.wait(1, 1 / frames);
  expect(seconds).toBeGreaterThan(55);
  expect(seconds).toBeLessThan(68);
});
