/*
 * A two-state switch that flips on each tap, shows its state and reports it to one listener.
 */
import type { UIObject } from "#uikit";
import { Widget } from "./Widget";

/** 1 is on, 0 is off. */
export class SwitchButton extends Widget<{ btn_switch: UIObject }> {
  private index = 0;
  private listener?: (event: "change", index: number) => void;

  override _initUI() {
    this.ui.btn_switch.addSingleTapListener(() => this.setSelectedIndex(this.index === 1 ? 0 : 1));
  }

  /** @published */
  getSelectedIndex() {
    return this.index;
  }

  /**
   * Also notifies the listener when called from code, even if the index is unchanged.
   */
  setSelectedIndex(index: number) {
    this.index = index;
    this.setPage("switchCtrl", index);
    this.listener?.("change", index);
  }

  /**
   * Replaces the previous listener.
   */
  addChangeListener(listener: (event: "change", index: number) => void) {
    this.listener = listener;
  }
}
