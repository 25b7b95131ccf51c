import { ModelManager, SpineUtil } from "#game";
import type { UIComponent } from "#uikit";

/** Lets a furnace burn on a holder, in place of the one before: the player's own, unless another look is named. */
export function showFurnace(holder: UIComponent, { spine, spine4 } = ModelManager.EquipModel.figure) {
  for (const before of [...holder.node.children]) before.destroy();
  for (const name of [spine4, spine])
    SpineUtil.createSpineObj(holder, { x: 0, y: 0 }, "daiji", "Spine/UI", name);
}
