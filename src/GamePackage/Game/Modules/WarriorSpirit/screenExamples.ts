/*
 * Lists states in which windows of the spirit feature, and screens that lead to them, can be
 * shown. A key is a window's name, with an optional variant after a colon; its entry names the
 * player, what happens `before`, the `args`, a custom way to `open`, and the steps `after`. The
 * helpers above the table stock the player's bag or tap cells, so several entries can share a
 * setup. Where `args` is a function, it reads the models when called, because uids exist only once
 * a player's data is there.
 */
import { ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const player = "everything";
const RED_BOX = 81_907;

async function opened(client: ClientDriver) {
  await client.command("Chapters", 92);
  await client.comeBack();
}

/**
 * Evaluated when called, so it reflects whatever spirits the player holds at that moment.
 */
const uids = (withInlaid: boolean) => ModelManager.WarriorSpiritModel.getAllCellUidList(withInlaid);

/**
 * Gives the items one after another, each awaited, so all four have been handed over before the
 * window is shown.
 */
async function withReds(client: ClientDriver) {
  for (const code of [81_012, 81_023, 81_043, 81_062]) await client.give(code, 1);
}

/**
 * Marks three cells and leaves place 2 out, so the picture has a plain cell between marked ones.
 */
async function tapCells(client: ClientDriver, page: "WarriorSpiritDecomposeView" | "WarriorSpiritMixView") {
  for (const place of [0, 1, 3]) await client.tap(page, `win.list_icon.${place}`);
}

function box() {
  const model = ModelManager.WarriorSpiritModel;
  // Takes the first uid of the list, then fails loudly if it leads to no item, instead of opening
  // the window without its box.
  const found = model.getChoseCellData(model.getAllCellAndChoseUidList()[0]);
  if (!found) throw new Error("the box hasn't arrived");
  return { box: found };
}

export default {
  WarriorSpiritMainView: { player, before: (client) => client.give(RED_BOX, 2) },
  "WarriorSpiritMainView:new": { before: opened },
  "WarriorSpiritMainView:resolving": {
    player,
    args: { page: "WarriorSpiritDecomposeView" },
    after: (client) => tapCells(client, "WarriorSpiritDecomposeView"),
  },
  "WarriorSpiritMainView:blending": {
    player,
    before: withReds,
    args: { page: "WarriorSpiritMixView" },
    after: (client) => tapCells(client, "WarriorSpiritMixView"),
  },
  "WarriorSpiritMainView:blended": {
    player,
    before: withReds,
    args: { page: "WarriorSpiritMixView" },
    // Marks four cells, one more than `tapCells`, then presses the button and accepts the question
    // that follows.
    async after(client) {
      for (const place of [0, 1, 2, 3]) await client.tap("WarriorSpiritMixView", `win.list_icon.${place}`);
      await client.tap("WarriorSpiritMixView", "win.btn_ok");
      await client.tap("AlertView", "yesBtn");
    },
    strip: { frames: 4, every: 0.25 },
  },
  "WarriorSpiritItemView:inlaid": {
    player,
    // Goes through the main screen and the slot window, so the item window gets its arguments from
    // a real tap and not from this table.
    async open(client) {
      await client.tap("MainUIView", "equipPanel.equipTemp2");
      await client.tap("WarriorSpiritSetView", "win.list_equip.1");
    },
  },
  WarriorSpiritItemView: { player, args: () => ({ uid: uids(false)[0] }) },
  "WarriorSpiritItemView:highest": { player, args: () => ({ uid: uids(true)[0] }) },
  "WarriorSpiritItemView:preview": { args: { id: 81_003 } },
  WarriorSpiritSetPreView: {},
  WarriorSpiritAttributeReView: { player },
  WarriorSpiritChoseView: { player, before: (client) => client.give(RED_BOX, 1), args: box },
  "WarriorSpiritChoseView:orange": { player, before: (client) => client.give(RED_BOX - 1, 1), args: box },
  WarriorSpiritGetView: {},
  WarriorSpiritLotteryView: { player },
  "WarriorSpiritLotteryView:first": {
    before: opened,
    async open(client) {
      await client.tap("MainUIView", "equipPanel.equipTemp2");
      await client.tap("WarriorSpiritSetView", "win.empty.btn_go");
    },
  },
  "WarriorSpiritLotteryView:granted": {
    player,
    async after(client) {
      await client.tap("WarriorSpiritLotteryView", "btn_ten");
      await client.wait(2);
    },
  },
  WarriorSpiritLotteryPreView: {},
  WarriorSpiritCopyView: { before: opened },
  "WarriorSpiritCopyView:top": { player },
  "RankMainView:trial": {
    player,
    async open(client) {
      await client.open("WarriorSpiritCopyView");
      await client.tap("WarriorSpiritCopyView", "btn_rank");
    },
  },
  "MainUICopyView:trial": {
    player,
    // The row in question is at the end of the list; a list without a scroll pane is left as it
    // is.
    after: async (client) => (await client.screen("MainUICopyView")).ui.list_copy.scrollPane?.scrollBottom(),
  },
  "MainUIView:spirit": { player, area: [0, 600, 720, 260] },
  WarriorSpiritFightView: { before: opened, after: (client) => client.wait(2) },
} satisfies Examples;
