/*
 * Example scenes for pictures of the furnace's views and of the main view. An entry can name a
 * player, prepare the game in before, replace the way its view is opened, and act in after once
 * the scene is there; strip and area ask for several frames of one part of the screen. The helpers
 * at the top build the states that several scenes share: a sword in the furnace, a running
 * upgrade, waiting pieces and a filter that counts as too low.
 */
import { Dispatcher } from "#core";
import { EquipType, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const FURNACE: [number, number, number, number] = [120, 640, 480, 460];
const SWORD = 20100;
const ARMOUR = 20500;
const BY_CODE = 1;

/**
 * Sets the sword in the model first and then sends the event, so that its listeners find the
 * piece. The quality is added to the code: quality 7 gives 20107.
 */
const forging = (quality: number, every: number) => ({
  after() {
    const sword = { id: SWORD + quality, type: EquipType.Attack, level: 56 };
    ModelManager.EquipModel.equipAutoStoveInfo = { sellList: [sword], passList: [] };
    Dispatcher.dispatchEvent("Stove_Show_Sell");
  },
  strip: { frames: 12, every },
  area: FURNACE,
});

/** The upgrade has already been running for this many seconds. */
const upgrading = (seconds: () => number) => async (client: ClientDriver) => {
  await client.give("Gold", 1e7);
  // All stages have to be bought before the level-up can be requested. The gold given above pays
  // for them.
  for (let stage = 0; stage < ModelManager.EquipModel.furnaceLevel.consumeStage; stage++)
    await client.request("Furnace_UpStage", {});
  // The reply is put into the model here, so that secondsLeft is already right when seconds() is
  // called below.
  ModelManager.EquipModel.UpdateFurnaceData((await client.request("Furnace_LevelUp", {})).furnace);
  // Called only now, because the length of the countdown isn't known before the upgrade starts. If
  // 600 seconds are left, the scene "risen" skips 598 of them.
  await client.skip(seconds());
};

/** Pieces that wait to be worn or sold. */
const waiting =
  (...codes: number[]) =>
  async (client: ClientDriver) => {
    // One after the other, so the pieces arrive in the order of the codes.
    for (const code of codes) await client.command("Equip", BY_CODE, code);
  };

/** So often that the filter counts as too low. */
function stopForWeaker() {
  for (const _stop of "123") ModelManager.StoveModel.noteStop(false);
}

export default {
  EquipComparisonView: { before: waiting(ARMOUR + 7) },
  "EquipComparisonView:worse": { before: waiting(SWORD + 2) },
  "EquipComparisonView:filterLow": {
    async before(client) {
      // The piece has to wait before the stops are noted, as the view is opened only after both.
      await waiting(SWORD + 2)(client);
      stopForWeaker();
    },
  },
  "EquipComparisonView:first": {
    player: "fresh",
    // Gets to the view by refining a piece, as a new player does, instead of opening it directly.
    open: (client) => client.tap("MainUIView", "equipMakeItem.equipMakeBtn"),
  },
  EquipHasView: {
    player: "everything",
    before: (client) => client.request("Furnace_GetEquipByCount", { count: 10 }),
  },
  "EquipHasView:filterLow": {
    player: "everything",
    async before(client) {
      await client.request("Furnace_GetEquipByCount", { count: 10 });
      stopForWeaker();
    },
  },
  "MainUIView:oneTap": {
    player: "fresh",
    after: (client) => client.tap("MainUIView", "equipMakeItem.equipMakeBtn"),
    strip: { frames: 12, every: 0.14 },
    area: [0, 560, 720, 540],
  },
  "MainUIView:wearing": {
    before: waiting(ARMOUR + 7),
    async after(client) {
      // The view is opened and the piece put on within after, so that the strip starts with the
      // tap on the button.
      await client.open("EquipComparisonView");
      await client.tap("EquipComparisonView", "btnReplace");
    },
    strip: { frames: 8, every: 0.12 },
    area: [0, 440, 720, 660],
  },
  "MainUIView:lookLater": {
    async after(client) {
      await client.tap("MainUIView", "equipMakeItem.equipMakeBtn");
      // Opened right after the tap, so that the piece is finished while the main view is covered.
      // The scene then shows what the player finds on coming back.
      await client.open("BagView");
      await client.wait(3);
      await client.close("BagView");
    },
  },
  "MainUIView:commonPiece": forging(3, 0.09),
  "MainUIView:rarePiece": forging(7, 0.18),
  "MainUIView:otherFurnace": {
    player: "everything",
    async after(client) {
      await client.open("StoveChangeView");
      await client.tap("StoveChangeView", "itemList.2");
      await client.tap("StoveChangeView", "foot.btn_Get");
      // The furnace is changed in its own view, but the picture is of the main view.
      await client.goHome();
    },
  },
  StoveAutoEquipView: {},
  "StoveAutoEquipView:conditions": { after: (client) => client.tap("StoveAutoEquipView", "conditions.head") },
  "StoveAutoEquipView:quality": { after: (client) => client.tap("StoveAutoEquipView", "colorSelButton") },
  "StoveAutoEquipView:batch": { after: (client) => client.tap("StoveAutoEquipView", "comboBox5") },
  StoveUpgradeView: { after: (client) => client.tap("StoveUpgradeView", "btn_Buy") },
  "StoveUpgradeView:new": { player: "fresh" },
  "StoveUpgradeView:running": { before: upgrading(() => 100) },
  "StoveUpgradeView:highest": { player: "everything" },
  StoveChangeView: { after: (client) => client.tap("StoveChangeView", "itemList.1") },
  "StoveChangeView:lacking": { after: (client) => client.tap("StoveChangeView", "itemList.5") },
  "StoveUpgradeView:risen": {
    before: upgrading(() => ModelManager.StoveModel.secondsLeft - 2),
    // The skip leaves about two seconds, which pass here, so that the strip begins close to the
    // moment of the rise.
    after: (client) =>
      client.until(() => ModelManager.StoveModel.secondsLeft === 0, "the end of the countdown"),
    strip: { frames: 8, every: 0.1 },
  },
} satisfies Examples;
