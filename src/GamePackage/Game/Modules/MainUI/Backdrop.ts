import { LayerDepth, ViewManager } from "#core";
import { tween } from "#engine";
import { UILoader } from "#uikit";

const PICTURE = { url: "Bg/behind_windows.jpg", width: 720, height: 1760 };
/** Seconds; as long as a window takes to darken it. */
const APPEARING = 0.18;

/** Mountains that stand in for the home screen while a window hides it, so that no window floats in a void. */
export class Backdrop {
  private loader?: UILoader;

  show() {
    const layer = ViewManager.getParentLayer(LayerDepth.Zero);
    this.loader ??= layer.addChild(Object.assign(new UILoader(), { touchable: false }));
    const { loader } = this;
    loader.setSize(PICTURE.width, PICTURE.height);
    loader.setPosition(0, layer.height - layer.y - PICTURE.height);
    Object.assign(loader, { fill: "scaleFree" as const, url: PICTURE.url, visible: true, alpha: 0 });
    tween(loader).to(APPEARING, { alpha: 1 }).start();
  }

  hide() {
    this.loader?.setVisible(false);
  }

  dispose() {
    this.loader?.dispose();
  }
}
