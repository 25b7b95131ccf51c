import { SpineUtil } from "#game";
import type { UIObject } from "#uikit";

export const DIAMOND_CHEST = 1;

const SKELETONS = ["yuanbaojuanzhou", "yuanbaojuanzhou", "juanzhoubaoxiang", "zhenqijuanzhou"];

/** Shows a flying chest of this kind with flapping wings, in the middle of `holder`. */
export function showChest(holder: UIObject, kind: number) {
  const name = SKELETONS[kind] ?? SKELETONS[2];
  SpineUtil.createSpineObj(holder, { x: 0, y: 0 }, "stand", "Spine/role", name, name, true, true);
}
