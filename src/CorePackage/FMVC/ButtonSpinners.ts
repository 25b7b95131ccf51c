import { currentTap, type Node, type Tap } from "#engine";
import { type UIComponent, UIRoot } from "#uikit";
import { Scheduler } from "../Extends/Scheduler";
import { UiKitUtil } from "../Utils/UiKitUtil";
import type { LoadingSign } from "./LoadingSign";

/** Seconds from the tap. On a good connection the reply comes sooner. */
const SHOW_DELAY = 0.35;
/**
 * Until the loading sign appears instead, if the button is gone or covered. Longer than `SHOW_DELAY`, because the
 * player has already seen that the tap had an effect.
 */
const LOADING_SIGN_DELAY = 1;

/** Shows a spinner on a tapped button if the reply to its request takes long. */
export class ButtonSpinners {
  /** By request. */
  private readonly pending = new Map<object, Tap>();
  private readonly spinners = new Map<Tap, UIComponent>();

  constructor(private readonly loadingSign: LoadingSign) {}

  /** Call `forget` when the request is finished. */
  expect(request: object) {
    const tap = currentTap();
    if (!tap) return;
    if (!this.isPending(tap)) Scheduler.scheduleOnce(SHOW_DELAY, () => this.show(tap));
    this.pending.set(request, tap);
  }

  forget(request: object) {
    const tap = this.pending.get(request);
    this.pending.delete(request);
    if (tap && !this.isPending(tap)) this.hide(tap);
  }

  waitFor(promise: Promise<unknown>) {
    this.expect(promise);
    void promise.finally(() => this.forget(promise));
  }

  forgetAll() {
    for (const request of [...this.pending.keys()]) this.forget(request);
  }

  private isPending(tap: Tap) {
    return [...this.pending.values()].includes(tap);
  }

  private show(tap: Tap) {
    if (!this.isPending(tap) || this.spinners.has(tap)) return;
    const { target } = tap;
    if (!target || !canBeTapped(target)) return this.loadingSign.expect(tap, LOADING_SIGN_DELAY - SHOW_DELAY);
    if (!UiKitUtil.hasPackage("UIPublic")) return;
    const spinner = UiKitUtil.createObjectByView("UIPublic", "ButtonSpinner");
    if (!spinner) return;
    const { width, height } = target;
    spinner.setPosition((width - spinner.width) / 2, (height - spinner.height) / 2);
    spinner.touchable = false;
    target.addChild(spinner.node);
    this.spinners.set(tap, spinner);
  }

  private hide(tap: Tap) {
    this.loadingSign.forget(tap);
    this.spinners.get(tap)?.dispose();
    this.spinners.delete(tap);
  }
}

function canBeTapped(node: Node) {
  if (!node.activeInHierarchy) return false;
  const middle = { x: (0.5 - node.anchorX) * node.width, y: (0.5 - node.anchorY) * node.height };
  const { x, y } = node.localToGlobal(middle);
  return UIRoot.instance.stage.touches.nodesAt(x, y).includes(node);
}
