/*
 * Tells how example screens of the profile are reached. Another player is picked from the chapter
 * ranking and their profile opened; further taps lead on to the windows above it.
 */
import { ModelManager, RankType } from "#game";

/**
 * The player's own row is left out first. Negative places count from the end, so -1 takes the last
 * player. With only two others, place 2 finds nobody and the first one is taken; the ranking must
 * contain at least one other player.
 */
const panelAt = (place: number): Examples["PlayerInfoView"] => ({
  async open(client) {
    const { rankData = [] } = await client.request("Rank_GetRankData", { rankType: RankType.Chapter });
    const others = rankData.filter(({ id }) => id !== ModelManager.PlayerModel.userid);
    const { id, miniPlayer } = others.at(place) ?? others[0];
    ModelManager.PlayerModel.openPlayerInfo(miniPlayer?.serverId, id);
  },
});

export default {
  PlayerInfoView: panelAt(2),
  "PlayerInfoView:beginner": panelAt(-1),
  "PlayerInfoView:magic": {
    ...panelAt(0),
    player: "everything",
    after: (client) => client.tap("PlayerInfoView", "gear.btn_switch"),
  },
  "MagicEquipNewTipsView:other": {
    player: "everything",
    async open(client) {
      await panelAt(0)?.open?.(client);
      await client.screen("PlayerInfoView");
      await client.tap("PlayerInfoView", "gear.btn_switch");
      await client.tap("PlayerInfoView", "gear.magicEquips.0.itemCell");
    },
  },
  AttsCompareView: { args: { attrs: { 1: 92_000, 2: 310_000, 4: 120, 5: 18_000, 8: 10_400 } } },
} satisfies Examples;
