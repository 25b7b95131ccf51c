/*
 * Describes states of the mount windows for pictures, some of them as strips of frames that follow
 * an animation. `before` prepares the player, and `after` acts on the open window, by a tap or by
 * dispatching an event.
 */
import { Dispatcher } from "#core";
import { ModelManager } from "#game";

export default {
  MountView: {},
  "MountView:risen": { after: (client) => client.tap("MountUpgradeView", "btn_onkey") },
  "MountView:fed": {
    after() {
      // Changes the model directly and asks the page to redraw, so the progress moves without a
      // request or a rise in level.
      ModelManager.MountModel.exp++;
      Dispatcher.dispatchEvent("MountUpgradeView_update");
    },
    strip: { frames: 6, every: 0.04 },
  },
  "MountView:taming": {
    args: { page: "MountInfusionView" },
    after: (client) => client.tap("MountInfusionView", "btn_onkey"),
    strip: { frames: 6, every: 0.12 },
  },
  "MountView:failure": {
    args: { page: "MountInfusionView" },
    // Dispatched by hand, because the outcome of a real attempt depends on chance.
    after: () => Dispatcher.dispatchEvent("MountInfusionView_playAni", false),
    strip: { frames: 6, every: 0.15 },
  },
  "MountView:unlocked": {
    args: { page: "MountSeniorView" },
    before: async (client) => {
      await client.give(47_101, 5);
      await client.give(47_103, 1);
      for (let star = 1; star <= 3; star++) {
        // The method returns nothing to wait for, so the pause gives each answer time to arrive
        // before the next request.
        ModelManager.MountModel.reqStarUpSenior(201);
        await client.wait(0.1);
      }
    },
  },
  "MainUIView:riding": {
    player: "everything",
    area: [0, 100, 720, 520],
    strip: { frames: 9, every: 0.5 },
  },
  "MountView:locked": {
    after: (client) =>
      client.tap("MountUpgradeView", "btn_right").then(() => client.tap("MountUpgradeView", "btn_right")),
  },
  "MountView:last": { player: "everything" },
  "MountView:tamed": { player: "everything", args: () => ({ page: "MountInfusionView" }) },
  "MountView:stars": { player: "everything", args: () => ({ page: "MountSeniorView" }) },
  MountStarUpgradeView: { args: () => ({ level: 10 }) },
  MountSelectView: {
    player: "everything",
    args: () => ({ mountId: ModelManager.MountModel.wornId, eqType: 1 }),
  },
  MountModifyView: { player: "everything" },
} satisfies Examples;
