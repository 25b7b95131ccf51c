/*
 * Switches a red dot and a video icon according to two keys registered with `RedManager`. The
 * manager doesn't touch the view itself: it calls two markers, which record the new state and then
 * run `refresh`. `refresh` derives the video icon, the number page and the number from that state,
 * so the order in which the markers are called doesn't matter.
 */
import { KitEvent, UIComponent, type UIObject, type UIText } from "#uikit";
import type { RedKey } from "../../Consts/RedConst";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { type HomeDot, withHomeDotLimit } from "../../Manager/homeRedDots";
import { RedManager, type RedMarker } from "../../Manager/RedManager";
import { Widget } from "./Widget";

/** A red dot, optionally with a number. While it is off, an icon may show that a reward for a video is available. */
export class DoubleRed extends Widget<{ img_red: UIObject; img_ad: UIObject; txt_redNum?: UIText }> {
  private wantsVideo = false;
  private count?: () => number | string;
  private red = this.marker((isOn) => this.ui.img_red.setVisible(isOn));
  /**
   * Only records the wish, since `refresh` decides whether the icon may show. The dot needs no
   * such field: the visibility of `img_red` is its state.
   */
  private readonly video = this.marker((isOn) => (this.wantsVideo = isOn));

  override _initOnce() {
    const { img_ad } = this.ui;
    if (img_ad instanceof UIComponent) ModelManager.PrivilegeModel.setIconAd(img_ad.getChild("icon_video"));
    // Also covers changes of the dot's visibility that don't come through the marker.
    this.ui.img_red.on(KitEvent.VisibleChanged, () => this.refresh());
    this.red.setVisible(false);
  }

  /** Both markers stay off while the module is locked. */
  setData(redKey?: RedKey | "", adKey?: RedKey, moduleId?: number) {
    RedManager.register(redKey, this.red, moduleId);
    RedManager.register(adKey, this.video, moduleId);
  }

  /** Call it before `setData`. */
  limitOnHome(kind: HomeDot) {
    // `setData` registers the marker that is in `red` at that time, so a wrapper made later would
    // never reach `RedManager`.
    this.red = withHomeDotLimit(this.red, kind);
    return this;
  }

  setRedNumFn(count?: () => number | string) {
    this.count = count;
    this.refresh();
  }

  private refresh() {
    const { img_red, img_ad, txt_redNum } = this.ui;
    img_ad.visible = this.wantsVideo && !img_red.visible;
    // A count of 0 still selects the number page: only a missing function turns it off.
    this.setPage("showNum", img_red.visible && this.count !== undefined);
    if (txt_redNum && this.count) txt_redNum.text = String(this.count());
  }

  private marker(onChange: (isOn: boolean) => void): RedMarker {
    // Inside the getters below, `this` is the marker and not the widget, so the widget is reached
    // through these arrow functions.
    const isDisposed = () => this.view.isDisposed;
    const picture = () => this.ui.img_red;
    return {
      setVisible: (isOn = false) => {
        onChange(isOn);
        this.refresh();
      },
      get isDisposed() {
        return isDisposed();
      },
      get icon() {
        return picture().icon;
      },
      set icon(address) {
        picture().icon = address;
      },
    };
  }
}
