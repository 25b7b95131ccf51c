/*
 * Describes example states of the hero windows: which window to open, with which arguments and for
 * which player, plus steps to run before or after. A suffix after the colon tells apart several
 * examples of the same window. `satisfies` checks the entries against `Examples` but keeps their
 * exact types.
 */
import { DynamicConfigData } from "#game";
import { Gained } from "./skillViews";

const hero = (id: number) => DynamicConfigData.t_Hero[id];
/**
 * Read from the table on each call, so that the example follows the configured item.
 */
const pills = () => DynamicConfigData.t_HeroConst[0].item;

export default {
  PlayerMainView: { args: { page: "PlayerRoleView" } },
  "PlayerMainView:gifts": {
    args: { page: "PlayerRoleView" },
    async after(client) {
      await client.tap("PlayerRoleView", "btn_change");
      // Taps the first bonus row, which opens its bubble.
      await client.tap("PlayerRoleView", "skill.owner.0");
    },
  },
  "PlayerUpgradeView:growing": {
    async before(client) {
      // The pills must be in the bag before the level is raised with them.
      await client.give(pills(), 200);
      await client.ask("Role_StageUp", { id: 2 });
      await client.ask("Role_LevelUp", { id: 2 });
    },
    after: (client) => client.tap("PlayerUpgradeView", "list_role.1"),
  },
  "PlayerUpgradeView:missing": { after: (client) => client.tap("PlayerUpgradeView", "list_role.3") },
  "PlayerUpgradeView:all": { player: "everything" },
  PlayerRoleStageView: { args: { curHeroId: 1 } },
  "PlayerRoleStageView:skill": { player: "everything", args: { curHeroId: 3 } },
  PlayerSkillView: { player: "everything", args: { curHeroId: 4 } },
  PlayerSkillGetView: {
    // A function, so the hero table is read when the arguments are needed and not when this module
    // loads.
    args: () => ({ showType: Gained.Bonus, skill: hero(2).ownSkill[0], heroCf: hero(2), level: 30 }),
  },
  RoleInfoView: { args: { heroId: 3 } },
} satisfies Examples;
