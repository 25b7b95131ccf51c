/*
 * Checks that a fellow's panel is filled in, and that it is found only under the id of their own
 * server.
 */
import { expect, test } from "vitest";
import { profileOf } from "#rules";
import { TestWorld } from "../../servers/testWorld";

test("the keenest fellow shows what they wear and fight with, to players of their own server only", () => {
  const hero = new TestWorld().enter("oneHour");
  const { realm } = hero.player;
  // The fellow with the highest id is the one looked at.
  const playerId = Math.max(...realm.record.fellows.map(({ id }) => id));
  const { panelData } = hero.ask("Player_GetPlayerPanelInfos", { serverId: realm.id, playerId });
  expect(Object.keys(panelData?.equips ?? {})).toHaveLength(10);
  // A foreign server id isn't refused; the answer just lacks the panel.
  expect(
    hero.ask("Player_GetPlayerPanelInfos", { serverId: realm.id + 1, playerId }).panelData,
  ).toBeUndefined();
  hero.act((player) => {
    const [{ skills, pets }] = player.realm.players.filter(({ id }) => id === playerId).map(profileOf);
    // An empty or missing line-up fails here too, as its first value is undefined.
    for (const lineUp of [skills, pets]) expect(Object.values(lineUp ?? {})[0].level).toBeGreaterThan(0);
  });
});
