import type { UIComponent } from "#uikit";

/** Set by patch scripts. */
const switches = globalThis as {
  CloseBatching?: boolean;
  closeManualBatching?: boolean;
  CloseSubBatching?: boolean;
};

/**
 * Marks lists whose items can be batched. The renderer batches as much as possible anyway, so this has no visible
 * effect.
 */
export class UIBatchUtil {
  static addListBatching(list: UIComponent, force = false) {
    if (switches.CloseBatching || (switches.closeManualBatching && !force)) return;
    list.isBatched = true;
  }

  /** @published */
  static addSubListBatching(list: UIComponent) {
    if (!switches.CloseSubBatching) UIBatchUtil.addListBatching(list);
  }
}
