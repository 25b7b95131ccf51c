import { ViewManager } from "#core";
import { BindView, HomeDot, playEffect, RedManager, type RedMarker, withHomeDotLimit } from "#game";
import type { UIObject } from "#uikit";

/** Ten worn pieces on the main screen. What changes behind a window is shown when the player is back to see it. */
export abstract class WornSlotsPanel extends BindView {
  private needInit = true;
  private waitChange = false;

  /** `isFirst` while it has shown nothing yet: what comes then is no news. */
  protected abstract drawSlots(isFirst: boolean): void;

  /** Of the two shelves one is turned up. */
  protected abstract isUp(): boolean;

  protected registerSlot(redKey: keyof RedDots, dot: RedMarker) {
    RedManager.register(
      redKey,
      withHomeDotLimit(dot, HomeDot.Growth, () => this.isUp()),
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

  /** A flash on the slot that has a new piece; `holder` is an empty sibling of the slots. */
  protected flash(holder: UIObject, slot: UIObject) {
    holder.setPosition(slot.x + slot.width / 2, slot.y + slot.height / 2);
    playEffect(holder, "Spine/UI/p7_zhangbei_chuandai", "animation");
  }
}
