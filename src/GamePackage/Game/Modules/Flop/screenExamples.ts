/*
 * Describes the states in which the event's windows can be shown, keyed by window name with an
 * optional variant after a colon. Each entry names a player and a `before` step that starts the
 * event through the client driver; the playing variant also taps cards once the screen is open.
 */
import { ActivityType, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const startEvent = async (client: ClientDriver) => {
  await client.command("Activity", ActivityType.Flop, 2);
  await client.give(58006, 30);
};
const turnSomeCards = async (client: ClientDriver) => {
  await startEvent(client);
  await client.request("Activity_Flop_ChooseBigReward", { id: 12 });
  // Places count from 1 in requests but from 0 in the `grid` paths below, so `grid.0` is place 1.
  for (const pos of [2, 7, 9, 16]) await client.request("Activity_Flop_Lottery", { pos });
  await client.comeBack();
};

export default {
  FlopView: { player: "everything", before: startEvent },
  "FlopView:playing": {
    player: "everything",
    before: turnSomeCards,
    after: async (client) => {
      for (const place of [0, 4, 5, 11, 13]) {
        // After the grand prize, a tap on a covered card would open a question instead of turning
        // it.
        if (ModelManager.FlopModel.getIsOpenBigRewards()) break;
        await client.tap("FlopView", `grid.${place}` as "grid.0");
        await client.wait(0.5);
      }
      // The popup may not be open, so a failure to close it is ignored.
      await client.close("AwardShowView").catch(() => {});
    },
  },
  FlopRewardView: { player: "everything", before: startEvent },
  FlopShopView: { player: "everything", before: startEvent },
} satisfies Examples;
