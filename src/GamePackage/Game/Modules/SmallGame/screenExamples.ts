/*
 * Describes how to reach the screens of both small games. The activity examples first start an
 * activity of the wanted type by command, then open the enter view with its config and tap through
 * to the game. The `:front` examples use a fresh player and pass no activity.
 */
import { ActivityMap, ActivityType } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { leadWater, playCards } from "./testing";

const startEvent = (type: ActivityType) => ({
  player: "everything" as const,
  before: (client: ClientDriver) => client.command("Activity", type, 2),
  // A function, so that the config is looked up when the screen is opened and not when this module
  // loads.
  args: () => ({ activityConfig: ActivityMap.actConfigByActType[type] }),
});
const cards = startEvent(ActivityType.SmallGame2);

const river = startEvent(ActivityType.SmallGame1);

const start = (game: typeof cards) => async (client: ClientDriver) => {
  await client.open("SGameEnterView", game.args());
  await client.tap("SGameEnterView", "btn_chanllenge");
  await client.wait(1.5);
};

export default {
  SGameEnterView: cards,
  Match3GameView: { ...cards, open: start(cards) },
  "Match3GameView:playing": {
    ...cards,
    open: async (client) => {
      await start(cards)(client);
      // Taps at most seven cards.
      await playCards(client, 7);
    },
  },
  "SGameEnterView:front": { player: "fresh" },
  "Match3GameView:front": {
    player: "fresh",
    open: async (client) => {
      await client.open("SGameEnterView");
      await client.tap("SGameEnterView", "btn_chanllenge");
      await client.wait(1.5);
    },
  },
  "SGameEnterView:river": river,
  YuGameView: { ...river, open: start(river) },
  "YuGameView:flowing": {
    ...river,
    open: async (client) => {
      await start(river)(client);
      // Handles only solution tiles 1 to 3, as the loop in `leadWater` stops before 4.
      await leadWater(client, 4);
    },
  },
} satisfies Examples;
