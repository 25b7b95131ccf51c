/*
 * Checks both sides of the moment from which a running speed-up no longer blocks the next one.
 */
import { expect, test } from "vitest";
import { SECOND_MS } from "#rules";
import { TestWorld } from "../../servers/testWorld";

test("the next speed-up can start as soon as the client's countdown has ended", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  const speedUp = () => {
    hero.request("Activity_SpeedPrivilege_GetSpeedUp", {});
    return hero.last("Activity_UpdateData")?.speedPrivilege?.expireSec ?? 0;
  };
  const end = speedUp();
  // Stops 1.5 seconds before the end, where a request is refused. One second later, 0.5 seconds
  // remain and it succeeds.
  world.skip(end * SECOND_MS - 1.5 * SECOND_MS - hero.player.now());
  expect(speedUp).toThrow("SpeedPrivilege_UnderSpeedUp");
  world.skip(SECOND_MS);
  expect(speedUp()).toBeGreaterThan(end);
});
