/*
 * Describes example screens for a hero's role, stage and skill views and for the training panel on
 * the main screen. A key names the view, with a variant after the colon; its entry can choose the
 * player, pass arguments, cut out an area, or run steps before and after the view opens.
 */
import { Dispatcher } from "#core";
import { DynamicConfigData, FightAttrType } from "#game";
import { Gained } from "./heroDetailsAndSkillViews";

/**
 * A function, like `pills`, so that the table is read when an example runs and not while this
 * module loads.
 */
const hero = (id: number) => DynamicConfigData.t_Hero[id];
const pills = () => DynamicConfigData.t_HeroConst[0].item;

const TRAINING_PANEL: [number, number, number, number] = [0, 600, 720, 500];

export default {
  "MainUIView:firstTraining": {
    player: "fresh",
    area: TRAINING_PANEL,
    after: () => Dispatcher.dispatchEvent("Attr_Guide_CLick", FightAttrType.attack),
  },
  "MainUIView:trainingTap": {
    area: TRAINING_PANEL,
    strip: { frames: 4, every: 0.12 },
    async after(client) {
      await client.tap("MainUIView", "btn_train");
      await client.wait(0.5);
      // Fired without waiting, so that `after` ends at once and the four frames, 0.12 seconds
      // apart, can catch the start of the effect.
      client.find("MainUIView", "trainPanel.training.attUpItem_2.btn_upgrade").fireClick();
    },
  },
  "MainUIView:trained": {
    player: "everything",
    area: TRAINING_PANEL,
    after: (client) => client.tap("MainUIView", "btn_train"),
  },
  PlayerMainView: { args: { page: "PlayerRoleView" } },
  "PlayerMainView:gifts": {
    args: { page: "PlayerRoleView" },
    async after(client) {
      await client.tap("PlayerRoleView", "btn_change");
      await client.tap("PlayerRoleView", "skill.owner.0");
    },
  },
  "PlayerUpgradeView:growing": {
    // The items are handed out before the requests are sent. Both requests concern hero 2, and
    // rows count from zero, so `list_role.1` is the second row.
    async before(client) {
      await client.give(pills(), 200);
      await client.request("Role_StageUp", { id: 2 });
      await client.request("Role_LevelUp", { id: 2 });
    },
    after: (client) => client.tap("PlayerUpgradeView", "list_role.1"),
  },
  "PlayerUpgradeView:missing": { after: (client) => client.tap("PlayerUpgradeView", "list_role.3") },
  "PlayerUpgradeView:all": { player: "everything" },
  PlayerRoleStageView: { args: { curHeroId: 1 } },
  "PlayerRoleStageView:skill": { player: "everything", args: { curHeroId: 3 } },
  PlayerSkillView: { player: "everything", args: { curHeroId: 4 } },
  PlayerSkillGetView: {
    args: () => ({ showType: Gained.Bonus, skill: hero(2).ownSkill[0], heroCf: hero(2), level: 30 }),
  },
  RoleInfoView: { args: { heroId: 3 } },
} satisfies Examples;
