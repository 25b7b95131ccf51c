/*
 * Turns the passes' chat bubbles into appearance rows, whose `icon` has to match the `bubble_`
 * names under which the bubble pictures are registered.
 */
import { AppearanceType } from "../../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import type { AppearanceRow } from "../../Appearance/appearanceCatalogue";
import { chatBubbles, sourceOfBubble } from "../passes";

export default chatBubbles.map(({ id, name, color, picture, itemId }) => ({
  type: AppearanceType.Bubble,
  id,
  name,
  color,
  itemId,
  icon: `bubble_${picture}`,
  obtainDesc: sourceOfBubble(itemId),
})) satisfies AppearanceRow[];
