/*
 * Helpers that give pieces to a test account, find them and put them on.
 */
import { ViewManager } from "#core";
import { type MagicEquipType, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { pieceId } from "./magicPieces";

/**
 * Slot 2, stage 3 and 1 star give 600000 + 2000 + 20 + 1 = 602021.
 */
export const codeAt = (slot: MagicEquipType, stage: number, stars: number) =>
  600_000 + 1000 * slot + 10 * (stage - 1) + stars;

/** Also closes the comparison that opens for them. */
export async function stock(client: ClientDriver, ...codes: number[]) {
  for (const code of codes) await client.give(code, 1);
  await client.wait(0.5);
  ViewManager.close("MagicEquipComparisonView");
}

/** Only unworn pieces count. */
export const newest = (slot: MagicEquipType) =>
  ModelManager.MagicEquipModel.getEquipTempList(slot).slice(-1)[0];

/**
 * Relies on the piece just given being the last in the unsorted list. If the slot has no unworn
 * piece, `pieceId` throws.
 */
export async function wear(client: ClientDriver, slot: MagicEquipType, stage: number, stars: number) {
  await stock(client, codeAt(slot, stage, stars));
  await client.request("GodEquip_Wear", { itemId: pieceId(newest(slot)) });
}
