/**
 * Describes the states in which the settings windows can be displayed: a player, arguments for the
 * window, and steps that run before it opens or in place of opening it.
 */
export default {
  PlayerSettingView: {},
  "PlayerSettingView:everything": {
    player: "everything",
    async before(client) {
      await client.ask("Appearance_ChangeAppearance", { appearanceType: 1, appearanceId: 6 });
      await client.comeBack();
    },
  },
  "PlayerSettingView:fresh": { player: "fresh" },
  "PlayerSettingView:fashion": { args: { index: 1 } },
  "PlayerSettingView:worn": {
    args: { index: 1 },
    async before(client) {
      await client.give(45002, 2);
      await client.ask("Fashionable_LevelUp", { id: 2 });
      await client.ask("Fashionable_Wear", { id: 2 });
      await client.comeBack();
    },
  },
  "PlayerSettingView:system": { args: { index: 2 } },
  SoundSettingView: {
    // The sound page is a tab of SettingView, so it is reached through that window.
    async open(client) {
      await client.open("SettingView");
      await client.tap("SettingView", "tabBar.1");
    },
  },
  "NameEditView:paid": {
    async before(client) {
      // Two renames use up the free changes, so the window shows its price.
      for (const name of ["青崖", "青崖客"]) await client.ask("Player_Rename", { name });
      await client.comeBack();
    },
  },
} satisfies Examples;
