import type { UIComponent } from "#uikit";

/** Switches that a patch script may set. */
const switches = globalThis as {
  CloseBatching?: boolean;
  closeManualBatching?: boolean;
  CloseSubBatching?: boolean;
};

/** Marks lists whose items may be drawn together. The renderer batches all it can anyway, so the mark changes no picture. */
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
