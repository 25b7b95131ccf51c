/*
 * Shows an idle chest animation, chosen by number, centred in a given UI object.
 */
import { addSkeleton } from "#game";
import type { UIObject } from "#uikit";

export const DIAMOND_CHEST = 1;

const SKELETONS = ["yuanbaojuanzhou", "yuanbaojuanzhou", "juanzhoubaoxiang", "zhenqijuanzhou"];

export function showChest(holder: UIObject, kind: number) {
  // A kind outside 0 to 3 gets the skeleton at index 2.
  const name = SKELETONS[kind] ?? SKELETONS[2];
  addSkeleton(holder, `Spine/role/${name}`, { animation: "stand", isCentered: true });
}
