/*
 * Describes example screens of the equipment views: the arguments to open each with and, for some,
 * a player preset and steps to run before or after. A key with a colon is a further case of the
 * view named before the colon. Arguments that depend on the player's state are functions, so that
 * the models are read when they are called and not when this module loads.
 */
import { EquipType, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const BY_CODE = 1;
const ARMOUR = 20500;
const SWORD = 20100;
const RUBY = 35100;
const GEM_BOX = 36003;

/**
 * Falls back to a minimal level 1 piece, so that the examples also work for a player who wears no
 * clothing.
 */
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

/**
 * The ids of EquipBatchSuccessView are computed from the quality: quality 3 gives 20100 + 101 * 3
 * = 20403, and quality 8 gives 20908.
 */
export default {
  EquipBatchSuccessView: {
    args: [3, 4, 5, 6, 7, 8].map((quality) => ({ id: SWORD + 101 * quality, old: 8, new: 9 })),
  },
  EquipNewTipsView: { player: "everything", args: { jump: true, isMe: true } },
  "EquipNewTipsView:early": { args: () => ({ isMe: true, data: armour() }) },
  EquipGemView: { player: "everything", before: loseGem, args: armour },
  "EquipGemView:early": { args: armour },
  EquipGemSelectView: {
    player: "everything",
    // Gives 4 each of 35103, 35105 and 36003, one after the other, and finishes only when the last
    // has been given.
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
  "EquipView:weapons": { before: (client) => client.command("Equip", BY_CODE, SWORD + 6) },
  "EquipView:empty": { player: "fresh" },
  EquipInfoView: { args: { id: SWORD + 6 } },
  EquipTipsView: { args: { code: ARMOUR + 7 } },
} satisfies Examples;
