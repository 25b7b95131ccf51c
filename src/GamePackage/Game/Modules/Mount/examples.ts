/*
 * Lists states of the mount windows by player, arguments and taps.
 */
import { ModelManager } from "#game";

export default {
  MountView: {},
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
    // A function, because `wornId` can be read only once the player's data is in the model, not
    // when this module loads.
    args: () => ({ mountId: ModelManager.MountModel.wornId, eqType: 1 }),
  },
  MountModifyView: { player: "everything" },
} satisfies Examples;
