/*
 * Plays through the hero advice window as a client would: liking, sharing, opening a profile, and
 * loading after a lost connection. The tests run in order on one client. The sharing test taps in
 * the window that the liking test left open.
 */
import { expect, test } from "vitest";
import { Dispatcher } from "#core";
import { ModelManager } from "#game";
import { DAY, playing } from "../../../../../tests/client";

const client = playing("oneHour");
const VIEW = "HeroConfigRecommendationView";
/**
 * The like count as displayed in the first row, so a test also covers the redraw after the reply.
 */
const likes = () => Number(client.text(VIEW, "pages.ranking.leftConfigRankListView.0.tvFavourCount"));

test("each place in a hero's ranking can be liked once a day", async () => {
  const { HeroRecommendModel: model } = ModelManager;
  await client.open(VIEW, { heroId: 1 });
  await client.wait(1);
  await client.tap(VIEW, "tabs.1");
  // Two taps on the same button must count as one like.
  for (let tap = 0; tap < 2; tap++)
    await client.tap(VIEW, "pages.ranking.leftConfigRankListView.0.btnFavour");
  await client.wait(0.5);
  // A like belongs to one hero and one place, so hero 2 at place 1 and hero 1 at place 2 must stay
  // free.
  expect({ likes: likes(), other: model.isLiked(2, 1), next: model.isLiked(1, 2) }).toEqual({
    likes: 1,
    other: false,
    next: false,
  });
  await client.close(VIEW);
  await client.skip(DAY);
  await client.open(VIEW, { heroId: 1 });
  await client.wait(1);
  // The stored likes bear yesterday's day number and no longer count.
  expect(model.isLiked(1, 1)).toBe(false);
});

test("a player from the ranking is shared in the chosen channel", async () => {
  await client.tap(VIEW, "tabs.1");
  await client.tap(VIEW, "pages.ranking.leftConfigRankListView.1.btnShare");
  await client.tap(VIEW, "select.btnWorld");
  await client.wait(0.5);
  expect(client.text()).toContain("已分享");
});

test("a tap on the player's own hero in the ranking doesn't open their profile as another player's", async () => {
  const playerId = ModelManager.PlayerModel.userid;
  const serverId = ModelManager.LoginModel.getUnitServerId();
  // The event is sent directly with the player's own ids, which doesn't depend on the player being
  // in the ranking.
  Dispatcher.dispatchEvent("HeroInfo_Show", { playerInfo: { playerId, serverId }, heroArray: [], index: 1 });
  await client.wait(0.5);
  expect(client.visibleViews()).not.toContain("PlayerInfoView");
});

test("if the connection was lost, a hero's ranking is loaded as soon as the connection is back", async () => {
  await client.goHome();
  // Disconnected before the window opens, so its first requests have to outlast the gap.
  client.sandbox.game.disconnectAll();
  await client.open(VIEW, { heroId: 2 });
  // Waits for both lists, because the squads are requested only after the ranking has arrived.
  await client.until(
    () =>
      client.find(VIEW, "pages.ranking.leftConfigRankListView").numItems > 0 &&
      client.find(VIEW, "pages.masterSquads").numItems > 0,
    "the masters and their squads",
    20,
  );
});
