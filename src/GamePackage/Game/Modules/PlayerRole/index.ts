/*
 * Registers this folder's model, views and binder with the game in a single call that runs on
 * import. The same `views` object feeds both the registration and the global `Views` type, so the
 * two can't drift apart.
 */
import { registerFeature } from "#game";
import { PlayerSkillGetView, PlayerSkillView, RoleInfoView } from "./heroDetailsAndSkillViews";
import { PlayerMainView } from "./PlayerMainView";
import { PlayerRoleModel } from "./PlayerRoleModel";
import { PlayerRoleStageView } from "./PlayerRoleStageView";
import { PlayerRoleView } from "./PlayerRoleView";
import { PlayerUpgradeView } from "./PlayerUpgradeView";
import { MainPlayerUpgrade } from "./Training/MainPlayerUpgrade";

const views = {
  PlayerMainView,
  PlayerRoleView,
  PlayerUpgradeView,
  PlayerRoleStageView,
  PlayerSkillView,
  PlayerSkillGetView,
  RoleInfoView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PlayerRoleModel }, views, binders: { MainPlayerUpgrade } });
