// Steps that the tests and the examples of magic equipment share.
import { ViewManager } from "#core";
import { type MagicEquipType, ModelManager } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";
import { idOf } from "./pieces";

export const codeAt = (slot: MagicEquipType, stage: number, stars: number) =>
  600_000 + 1000 * slot + 10 * (stage - 1) + stars;

/** These pieces come into the bag, and the player doesn't look at them. */
export async function stock(client: Visitor, ...codes: number[]) {
  for (const code of codes) await client.give(code, 1);
  await client.pass(0.5);
  ViewManager.close("MagicEquipComparisonView");
}

/** The piece of a slot that has come last. */
export const newest = (slot: MagicEquipType) =>
  ModelManager.MagicEquipModel.getEquipTempList(slot).slice(-1)[0];

export async function wear(client: Visitor, slot: MagicEquipType, stage: number, stars: number) {
  await stock(client, codeAt(slot, stage, stars));
  await client.ask("GodEquip_Wear", { itemId: idOf(newest(slot)) });
}
