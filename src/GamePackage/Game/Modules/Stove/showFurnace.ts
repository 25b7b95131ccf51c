/*
 * Replaces the holder's children with two idle skeletons and returns the one for `spine`.
 */
import { addSkeleton, ModelManager } from "#game";
import type { UIComponent } from "#uikit";

const IDLE = "daiji";

export function showFurnace(holder: UIComponent, { spine, spine4 } = ModelManager.EquipModel.figure) {
  for (const before of [...holder.node.children]) before.destroy();
  const [, pot] = [spine4, spine].map((name) => addSkeleton(holder, `Spine/UI/${name}`, { animation: IDLE }));
  // After a one-off animation the pot idles again.
  pot.setCompleteListener(() => pot.getIsLoop() || pot.setAnimation(0, IDLE, true));
  return pot;
}
