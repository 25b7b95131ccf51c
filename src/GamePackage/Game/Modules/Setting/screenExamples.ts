/** The longest name that the server accepts from WeChat. */
const withLongName = (words: string): Examples["GameSettingView"] => ({
  player: "everything",
  async before(client) {
    // Four characters repeated eight times give a name of 32 characters.
    await client.request("Player_SetPlayerInfo", { name: words.repeat(8), head: `${"0".repeat(32)}.jpg` });
    await client.comeBack();
  },
});

export default {
  PlayerSettingView: {},
  "PlayerSettingView:everything": {
    player: "everything",
    // Changes the appearance on the server first; comeBack follows so that the window opens with
    // the new state.
    async before(client) {
      await client.request("Appearance_ChangeAppearance", { appearanceType: 1, appearanceId: 6 });
      await client.comeBack();
    },
  },
  "PlayerSettingView:fresh": { player: "fresh" },
  "PlayerSettingView:longName": withLongName("山高水长"),
  "PlayerSettingView:fashion": { args: { index: 1 } },
  "PlayerSettingView:worn": {
    args: { index: 1 },
    // The item is given before the level-up, and the fashion is worn last.
    async before(client) {
      await client.give(45002, 2);
      await client.request("Fashionable_LevelUp", { id: 2 });
      await client.request("Fashionable_Wear", { id: 2 });
      await client.comeBack();
    },
  },
  "PlayerSettingView:system": { args: { index: 2 } },
  SoundSettingView: {
    // Replaces the usual opening: the sound page is the second tab of SettingView, at index 1.
    async open(client) {
      await client.open("SettingView");
      await client.tap("SettingView", "tabBar.1");
    },
  },
  GameSettingView: {},
  "GameSettingView:longName": withLongName("云淡风轻"),
  "NameEditView:paid": {
    // After these two free renames the next one costs diamonds, which is the state to be shown.
    async before(client) {
      for (const name of ["青崖", "青崖客"]) await client.request("Player_Rename", { name });
      await client.comeBack();
    },
  },
} satisfies Examples;
