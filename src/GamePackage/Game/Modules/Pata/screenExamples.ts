/*
 * Describes example states of the tower's windows: a `before` hook brings the player to a floor,
 * and an `after` hook acts on the window or waits for the moment to show. `climb` and `lastFloor`
 * dispatch the win event themselves, so no fight has to be played for them.
 */
import { Dispatcher } from "#core";
import { DynamicConfigData, ModelManager } from "#game";

/** Monsters are stronger above it. */
function floorLimitToday() {
  const today: Tables["t_PataLonely"] | undefined =
    DynamicConfigData.t_PataLonely[ModelManager.ServerTimeModel.getOpenDay() + 1];
  // A day without a row gives 0, so `tooDeep` then asks for floor 6; a limit of 50 makes it 56.
  return today?.layer ?? 0;
}

export default {
  PataView: {},
  "PataView:tooDeep": { before: (client) => client.command("Tower", floorLimitToday() + 6) },
  "PataView:top": { player: "everything" },
  "PataView:prizes": { player: "everything", before: (client) => client.command("Tower", 110) },
  "PataView:climb": {
    after: () => Dispatcher.dispatchEvent("PataView_updateWin"),
    strip: { frames: 6, every: 0.22 },
  },
  "PataView:lastFloor": {
    before: (client) => client.command("Tower", Object.keys(DynamicConfigData.t_Pata).length),
    after() {
      // Raised before the event goes out, so that its listeners already read the new level.
      ModelManager.PataModel.level++;
      Dispatcher.dispatchEvent("PataView_updateWin");
    },
    strip: { frames: 6, every: 0.22 },
  },
  PataTeamView: {},
  "PataTeamView:all": {
    player: "everything",
    async before(client) {
      await client.command("Tower", 60);
      await client.request("Tower_EndChallenge", { failed: true, deadRoles: [2] });
      await client.comeBack();
    },
  },
  PataFightView: { before: (client) => client.command("Tower", 21), after: (client) => client.wait(3) },
  "PataFightView:squad": {
    player: "everything",
    before: (client) => client.command("Tower", 291),
    after: (client) => client.wait(0.4),
  },
  "PataFightView:chief": {
    before: (client) => client.command("Tower", 20),
    after: (client) => client.wait(2.4),
  },
} satisfies Examples;
