/*
 * Describes how to bring each view of the feature into a state worth showing, keyed by view name
 * with an optional variant after a colon. An entry can name a player, prepare the account in
 * before, supply arguments and act on the open view in after. Arguments that depend on the bag are
 * functions, so the model is read when they are called and not when the module loads.
 */
import { ModelManager } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";

const player = "everything";
const RED_BOX = 81_907;

async function opened(client: Visitor) {
  await client.command("Chapters", 92);
  await client.comeBack();
}

/**
 * Best first, so the entry at 0 is the best spirit, with or without those in slots.
 */
const uids = (withInlaid: boolean) => ModelManager.WarriorSpiritModel.getAllCellUidList(withInlaid);

async function withReds(client: Visitor) {
  for (const code of [81_012, 81_023, 81_043, 81_062]) await client.give(code, 1);
}

async function tapCells(client: Visitor, page: "WarriorSpiritDecomposeView" | "WarriorSpiritMixView") {
  // Positions in the list, counted from 0; the third cell is left out.
  for (const place of [0, 1, 3]) await client.tap(page, `win.list_icon.${place}`);
}

function box() {
  const model = ModelManager.WarriorSpiritModel;
  // Boxes are listed before spirits, so the first uid is a box if the player has one. Otherwise
  // the lookup fails and the error is thrown.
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
  WarriorSpiritItemView: { player, args: () => ({ uid: uids(false)[0] }) },
  "WarriorSpiritItemView:highest": { player, args: () => ({ uid: uids(true)[0] }) },
  "WarriorSpiritItemView:preview": { args: { id: 81_003 } },
  WarriorSpiritSetPreView: {},
  WarriorSpiritAttributeReView: { player },
  WarriorSpiritChoseView: { player, before: (client) => client.give(RED_BOX, 1), args: box },
  WarriorSpiritGetView: {},
  WarriorSpiritLotteryView: { player },
  WarriorSpiritLotteryPreView: {},
  WarriorSpiritCopyView: { before: opened },
  "WarriorSpiritCopyView:top": { player },
  WarriorSpiritFightView: { before: opened, after: (client) => client.pass(2) },
} satisfies Examples;
