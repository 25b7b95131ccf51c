import { ViewManager } from "#core";
import { BindView, HomeDot, playEffect, RedManager, type RedMarker, withHomeDotLimit } from "#game";
import type { UIObject } from "#uikit";

/** Changes that happen behind a window are shown when the player returns to the home screen. */
export abstract class WornSlotsPanel extends BindView {
  private needInit = true;
  private waitChange = false;

  /** `isFirst`: nothing must be animated as new. */
  protected abstract drawSlots(isFirst: boolean): void;

  /** The normal and the magic equipment are never shown together. */
  protected abstract areSlotsVisible(): boolean;

  protected registerSlot(redKey: keyof RedDots, dot: RedMarker) {
    RedManager.register(
      redKey,
      withHomeDotLimit(dot, HomeDot.Growth, () => this.areSlotsVisible()),
    );
  }

  view_close() {
    if (this.waitChange) this.refresh();
  }

  protected refresh() {
    this.waitChange = !this.needInit && !ViewManager.isInMainUIView();
    if (this.waitChange) return;
    this.drawSlots(this.needInit);
    this.needInit = false;
  }

  /** `holder`: an empty component with the same parent as the slots. */
  protected flash(holder: UIObject, slot: UIObject) {
    holder.setPosition(slot.x + slot.width / 2, slot.y + slot.height / 2);
    playEffect(holder, "Spine/UI/p7_zhangbei_chuandai", "animation");
  }
}
