/*
 * Greys out the icon of each blessing that `BlessModel` reports as inactive, and keeps the whole
 * widget hidden until the Bless module is open.
 */
import { binderOf, ModelManager, ModuleId, ModuleUtil, RedManager } from "#game";

declare global {
  interface Binders {
    MainUIBless: MainUIBless;
  }
}

/** The icons of the three blessings. No screen of the sandbox contains them. */
export class MainUIBless extends binderOf("MainUI/MainUIBless") {
  override _initOnce() {
    this.addClickListener(() => ModuleUtil.openModule(ModuleId.Bless));
    // No event handler here reacts to a blessing that starts or ends, so the icons are polled.
    this.schedule(() => this.refresh(), 1);
  }

  override _initUI() {
    RedManager.register("V_Bless", this.ui.img_red);

    this.refresh();
    this.ModuleOpen_CheckFinish();
  }

  /**
   * Can only show the widget; `ModuleOpen_CheckFinish` also hides it.
   */
  module_open(_event: string, id: number) {
    if (id === ModuleId.Bless.id) this.setVisible(true);
  }

  ModuleOpen_CheckFinish() {
    this.setVisible(ModuleUtil.isOpen(ModuleId.Bless.id));
  }

  private refresh() {
    for (const blessing of [1, 2, 3] as const)
      this.ui[`img_buff${blessing}`].grayed = !ModelManager.BlessModel.getIsActive(blessing)[0];
  }
}
