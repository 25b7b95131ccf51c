/*
 * Opens a view with a sample text, listed under the view's name.
 */
import { DynamicConfigData, RollTips } from "#game";

export default {
  RollTipsView: { open: () => RollTips.show(DynamicConfigData.Desc.Ad_Tip2) },
} satisfies Examples;
