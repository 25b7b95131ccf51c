import { EquipType, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const BY_CODE = 1;
const ARMOUR = 20500;
const SWORD = 20100;
const RUBY = 35100;
const GEM_BOX = 36003;

/** Gives the player new pieces of equipment with these codes, which then wait to be worn or sold. */
const waiting =
  (...codes: number[]) =>
  async (client: ClientDriver) => {
    for (const code of codes) await client.command("Equip", BY_CODE, code);
  };

/** Simulates that automatic refining has stopped three times in a row for pieces worse than the worn ones. */
function stopForWeaker() {
  for (const _stop of "123") ModelManager.StoveModel.noteStop(false);
}

const armour = () =>
  ModelManager.EquipModel.getWearEquipByType(EquipType.Clothing) ?? {
    id: ARMOUR + 1,
    type: EquipType.Clothing,
    level: 1,
  };
const firstGem = () => ModelManager.EquipGemModel.getEquipHole(EquipType.Attack)?.gems?.[1];

async function loseGem(client: ClientDriver) {
  ModelManager.EquipGemModel.reqEquipDressGem(EquipType.Clothing, 3);
  await client.wait();
}

export default {
  EquipComparisonView: { before: waiting(ARMOUR + 7) },
  "EquipComparisonView:worse": { before: waiting(SWORD + 2) },
  "EquipComparisonView:filterLow": {
    async before(client) {
      await waiting(SWORD + 2)(client);
      stopForWeaker();
    },
  },
  "EquipComparisonView:first": {
    player: "fresh",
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
  EquipBatchSuccessView: {
    args: [3, 4, 5, 6, 7, 8].map((quality) => ({ id: SWORD + 101 * quality, old: 8, new: 9 })),
  },
  EquipNewTipsView: { player: "everything", args: { jump: true, isMe: true } },
  "EquipNewTipsView:early": { args: () => ({ isMe: true, data: armour() }) },
  EquipGemView: { player: "everything", before: loseGem, args: armour },
  "EquipGemView:early": { args: armour },
  EquipGemSelectView: {
    player: "everything",
    async before(client) {
      for (const code of [RUBY + 3, RUBY + 5, GEM_BOX]) await client.give(code, 4);
    },
    args: () => ({ type: EquipType.Attack, pos: 1, gem: firstGem() }),
  },
  "EquipGemSelectView:empty": { player: "fresh", args: { type: EquipType.Attack, pos: 1 } },
  EquipGemUpView: { args: () => ({ data: armour(), gem: { pos: 1, code: RUBY + 2 } }) },
  EquipRefreshView: {
    player: "everything",
    args: armour,
    after: (client) => client.tap("EquipRefreshView", "refreshlist.1.lock"),
  },
  "EquipRefreshView:unwashed": { args: armour },
  EquipPlanMainView: { player: "everything" },
  "EquipPlanMainView:empty": {
    player: "everything",
    after: (client) => client.tap("EquipPlanView", "tabBar.1"),
  },
  EquipView: { args: { type: 2 } },
  "EquipView:weapons": { before: waiting(SWORD + 6) },
  "EquipView:empty": { player: "fresh" },
  EquipInfoView: { args: { id: SWORD + 6 } },
  EquipTipsView: { args: { code: ARMOUR + 7 } },
  "MainUIView:oneTap": {
    player: "fresh",
    after: (client) => client.tap("MainUIView", "equipMakeItem.equipMakeBtn"),
    strip: { frames: 12, every: 0.14 },
    area: [0, 560, 720, 540],
  },
  "MainUIView:wearing": {
    before: waiting(ARMOUR + 7),
    async after(client) {
      await client.open("EquipComparisonView");
      await client.tap("EquipComparisonView", "btnReplace");
    },
    strip: { frames: 8, every: 0.12 },
    area: [0, 440, 720, 660],
  },
  "MainUIView:lookLater": {
    async after(client) {
      await client.tap("MainUIView", "equipMakeItem.equipMakeBtn");
      await client.open("BagView");
      await client.wait(3);
      await client.close("BagView");
    },
  },
} satisfies Examples;
