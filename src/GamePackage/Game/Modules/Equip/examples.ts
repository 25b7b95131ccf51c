/*
 * Describes how to bring windows of the equipment module onto the screen with fitting data. An
 * entry can pick a player, prepare the game in `before`, pass `args`, or open the window by a tap.
 */
import { EquipType, ModelManager } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";

const BY_CODE = 1;
const ARMOUR = 20500;
/**
 * Codes are built by adding to these bases: with quality 3, a batch entry gets 20100 + 303 =
 * 20403.
 */
const SWORD = 20100;

/** Pieces of these codes wait. */
const waiting =
  (...codes: number[]) =>
  async (client: Visitor) => {
    for (const code of codes) await client.command("Equip", BY_CODE, code);
  };

/**
 * A function, because worn pieces exist only once a player is in the game.
 */
const worn = (slot: EquipType) => ModelManager.EquipModel.getWearEquipByType(slot);

export default {
  EquipComparisonView: { before: waiting(ARMOUR + 7) },
  "EquipComparisonView:worse": { before: waiting(SWORD + 2) },
  "EquipComparisonView:first": {
    player: "fresh",
    open: (client) => client.tap("MainUIView", "equipMakeItem.equipMakeBtn"),
  },
  EquipHasView: {
    player: "everything",
    before: (client) => client.ask("Furnace_GetEquipByCount", { count: 10 }),
  },
  EquipBatchSuccessView: {
    args: [3, 4, 5, 6, 7, 8].map((quality) => ({ id: SWORD + 101 * quality, old: 8, new: 9 })),
  },
  EquipNewTipsView: { player: "everything", args: { jump: true, isMe: true } },
  "EquipNewTipsView:early": { args: () => ({ isMe: true, data: worn(EquipType.Clothing) }) },
} satisfies Examples;
