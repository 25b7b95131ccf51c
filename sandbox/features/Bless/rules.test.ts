/*
 * Plays blessings in a test world whose clock is skipped forward, and checks bonus, levels,
 * purchase and renewal through the requests and pushes of a client.
 */
import { expect, test } from "vitest";
import { ActivityType, attribute, DAY_MS, MINUTE_MS, measure, SECOND_MS } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { payFor } from "../Recharge/testing";

test("a blessing gives its bonus while it is active and gains levels with use; a purchased pack keeps all three active, also on days without a running server", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const gold = () => hero.inTransaction((player) => Number(attribute(player, "goldAdd")));
  const before = gold();
  const gainAt = (level: number) => hero.player.row("t_Wish", 1)[level].att[0].value;
  hero.request("Wish_GetWish", { type: 1 });
  expect(() => hero.request("Wish_GetWish", { type: 1 })).toThrow("Wish_WishOnGoing");
  expect(gold()).toBe(before + gainAt(1));
  // One minute more than a blessing lasts, so that its end has passed.
  world.skip(31 * MINUTE_MS);
  expect(hero.received).toContain("Role_UpdateAttr");
  expect(gold()).toBe(before);
  // Level 1 needs 2 experience: the first activation gave 1, this one completes the level and
  // resets the count.
  expect(hero.request("Wish_GetWish", { type: 1 }).info).toMatchObject({ level: 2, exp: 0 });
  payFor(hero, ActivityType.WishGift, 1);
  const countActivations = () => hero.all("Wish_RefreshVipInfo").length;
  const activationsBefore = countActivations();
  world.skip(DAY_MS);
  // The pack activates the three blessings again each day. Each activation raises the VIP experience, which the server
  // pushes.
  expect(countActivations() - activationsBefore).toBe(3);
  // The daily activations may have raised the level further, hence only a lower bound.
  world.skip(40 * DAY_MS);
  expect(gold()).toBeGreaterThanOrEqual(before + gainAt(2));

  const activations = measure(hero.player, "GetBless");
  // The missed days are made up for at the next login: 16 days with three activations each.
  world.restart(16 * DAY_MS);
  expect(measure(world.enter("oneHour").player, "GetBless") - activations).toBe(16 * 3);
});

test("a blessing can be renewed as soon as the client's countdown has ended", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const renew = () => hero.request("Wish_GetWish", { type: 1 }).info.expireSec ?? 0;
  const end = renew();
  // Stops 1.5 seconds before the end. One second later, half a second is still left on the server,
  // yet renewal must work.
  world.skip(end * SECOND_MS - 1.5 * SECOND_MS - hero.player.now());
  expect(renew).toThrow("Wish_WishOnGoing");
  world.skip(SECOND_MS);
  expect(renew()).toBeGreaterThan(end);
});
