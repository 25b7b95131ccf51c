import { type Tween, tween } from "#engine";
import type { UIComponent } from "#uikit";
import type { LayerDepth } from "../Consts/LayerDepthType";
import { AlertBase } from "../Extends/AlertBase";
import { RollTipsView } from "../Extends/RollTipsView";
import { ViewManager } from "../FMVC/ViewManager";

const MAX_TOASTS = 5;
/** Vertical distance between two toasts. */
const STEP = 70;
/**
 * Where toasts start. `BELOW_MIDDLE`: while a window is open, so that they don't cover its title and picture.
 * `BOTTOM_MARGIN`: minimum, from their upper edge.
 */
const BELOW_MIDDLE = 30;
const BOTTOM_MARGIN = 42;
const SECONDS = { rise: 0.5, stay: 1, fade: 1 };

interface Tip {
  view: RollTipsView;
  move?: Tween;
  leave?: Tween;
  /** Its time can't be extended any more: it is fading out, or a newer toast has pushed it up. */
  isLeaving: boolean;
}

ViewManager.register({ RollTipsView });

/**
 * Shows toasts: short texts that disappear by themselves. A new one pushes the others up, and the previous one stays
 * another second.
 */
export class RollTipsUtil {
  /** Oldest first. */
  private static readonly tips: Tip[] = [];
  private static nextId = 0;

  static show(text: string | number, time = 1, _rootDepth?: LayerDepth, offset = 0) {
    RollTipsUtil.open("RollTipsView", text, { time, _rootDepth }, offset);
  }

  /** For the time before the game's UI is loaded. */
  static loginShow(text: string | number, time = 1, _rootDepth?: LayerDepth, offset = 0) {
    RollTipsUtil.open("LoginRollTipsView", text, { time, _rootDepth }, offset);
  }

  static extendIfRepeated(text: string | number) {
    const newest = RollTipsUtil.tips.at(-1);
    const root = newest?.view.view;
    if (!root || newest.isLeaving || newest.view._args.text !== text) return false;
    rise(newest, root, 0);
    return true;
  }

  static close(viewName: string) {
    const index = RollTipsUtil.tips.findIndex(({ view }) => view._viewName === viewName);
    if (index >= 0) RollTipsUtil.tips.splice(index, 1);
    ViewManager.close(viewName);
  }

  static closeAll() {
    for (const { view } of [...RollTipsUtil.tips].reverse()) RollTipsUtil.close(view._viewName);
  }

  static closeLastView() {
    const [oldest] = RollTipsUtil.tips;
    if (oldest) RollTipsUtil.close(oldest.view._viewName);
  }

  private static open(className: string, text: string | number, args: object, offset: number) {
    if (!text || !["string", "number"].includes(typeof text)) return;
    const id = RollTipsUtil.nextId++;
    const viewName = className + id;
    ViewManager.openByName(viewName, { ...args, id, text, className, viewName }, (view) => {
      if (view instanceof RollTipsView) RollTipsUtil.add(view, offset);
    });
  }

  private static add(view: RollTipsView, offset: number) {
    const { tips } = RollTipsUtil;
    if (view.view && view.ui.node_root) setStartHeight(view.view, view.ui.node_root, offset);
    for (const alert of ViewManager.viewsOf(AlertBase)) if (alert.view) view.stayAbove(alert);
    tips.push({ view, isLeaving: false });
    while (tips.length > MAX_TOASTS) RollTipsUtil.closeLastView();
    let below: number | undefined;
    for (const [index, tip] of [...tips].reverse().entries()) {
      const root = tip.view.view;
      if (!root) continue;
      if (below !== undefined) root.y = Math.min(root.y, below - STEP);
      below = root.y;
      rise(tip, root, index);
    }
  }
}

function setStartHeight({ height }: UIComponent, toast: UIComponent, offset: number) {
  const defaultY = ViewManager.isInMainUIView() ? toast.y : height / 2 + BELOW_MIDDLE;
  toast.y = Math.min(defaultY + offset, height - BOTTOM_MARGIN);
}

/** `place` is 0 for the newest toast. Also schedules the toast's end. */
function rise(tip: Tip, root: UIComponent, place: number) {
  const y = -STEP * (place + 1);
  tip.move?.stop();
  tip.move = tween(root)
    .to(((root.y - y) / STEP) * SECONDS.rise, { y })
    .start();
  if (tip.isLeaving) return;
  tip.isLeaving = place > 0;
  tip.leave?.stop();
  tip.leave = tween(root)
    .delay(place > 0 ? SECONDS.stay : SECONDS.rise + SECONDS.stay)
    .call(() => (tip.isLeaving = true))
    .to(SECONDS.fade, { alpha: 0 })
    .call(() => RollTipsUtil.close(tip.view._viewName))
    .start();
}
