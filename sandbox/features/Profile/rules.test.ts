/*
 * Requests profiles of players on the same server, on another one, and of an id that doesn't
 * exist.
 */
import { expect, test } from "vitest";
import { profileOf } from "#rules";
import { TestWorld } from "../../servers/testWorld";

test("a bot's profile shows equipment and skills, and players on other servers have profiles, too", () => {
  const hero = new TestWorld().enter("oneHour");
  const { realm } = hero.player;
  const playerId = Math.max(...realm.record.fellows.map(({ id }) => id));
  const { panelData } = hero.request("Player_GetPlayerPanelInfos", { serverId: realm.id, playerId });
  expect(Object.keys(panelData?.equips ?? {})).toHaveLength(10);
  // The whole profile later serves as the request, because it contains the `serverId` and
  // `playerId` that are needed.
  const stranger = hero.inTransaction(({ world }) => profileOf(world.league.players[1]));
  const { baseInfo } = hero.request("Player_GetPlayerPanelInfos", stranger).panelData ?? {};
  expect(baseInfo).toMatchObject({ playerId: stranger.playerId, serverId: stranger.serverId });
  // An unknown player gives an empty answer, not an error.
  expect(hero.request("Player_GetPlayerPanelInfos", { serverId: 1, playerId: 5 }).panelData).toBeUndefined();
  hero.inTransaction((player) => {
    // Checks the first skill and the first pet of the same player.
    const [{ skills, pets }] = player.realm.players.filter(({ id }) => id === playerId).map(profileOf);
    for (const lineUp of [skills, pets]) expect(Object.values(lineUp ?? {})[0].level).toBeGreaterThan(0);
  });
});
