import { type KnownView, ViewManager } from "#core";
import { ModelManager } from "#game";
import { UIComponent, type UIObject } from "#uikit";
import type { ClientDriver } from "../driver/ClientDriver";
import type { PathIn } from "../driver/uiPathTypes";
import { findByPath, isShown, scrollTo, shownView, tapPointOf } from "../driver/visibleUi";

/** Seconds: between two taps, to wait for a covered button, and until a window or reaction appears. */
const PAUSE = 0.2;
const TAP_TIMEOUT = 2;
export const GLANCE_SECONDS = 0.5;

export const HOME = "MainUIView";

const DOTS = ["img_red", "red_img", "red"];

/** Indexes in the home screen's bottom bar. */
export const PAGE = { hero: 0, pets: 1, copies: 2, territory: 3, guild: 4, shop: 5 };

/**
 * A button was covered or gone before the simulated player could tap it. That is no error: the player looks again.
 */
export class TapBlocked extends Error {}

/**
 * The advice after a lost boss fight (`ChapterFailedView`) lies above all other windows, but `getTopView` leaves it
 * out.
 */
export const topWindow = () =>
  (shownView("ChapterFailedView") ?? ModelManager.GuideModel.getTopView()?.window)?._viewName ?? "";

/** The bar is moved from page to page, but belongs to the home screen. */
export function pageButtons() {
  const home = ViewManager.getView("MainUIView");
  return home ? home.ui.mainBottom.ui.list_mainBtns.getRows() : [];
}

export const allIn = (object: UIObject): UIObject[] =>
  object instanceof UIComponent ? [object, ...object.children.flatMap(allIn)] : [object];

export function isRed(button: UIObject | undefined): boolean {
  const dot = button instanceof UIComponent && button.children.find(({ name }) => DOTS.includes(name));
  if (!dot || !isShown(dot.node)) return false;
  return dot instanceof UIComponent && dot.getChild("img_red") ? isRed(dot) : true;
}

export class Finger {
  deadline = Number.POSITIVE_INFINITY;

  constructor(readonly client: ClientDriver) {}

  wait(seconds = GLANCE_SECONDS) {
    if (Date.now() > this.deadline) throw new Error("the routine takes too long");
    return this.client.wait(seconds);
  }

  see<Name extends string, Path extends string>(screen: KnownView<Name>, path: PathIn<Name, Path>) {
    const root = shownView(screen)?.view;
    const object = root ? findByPath(root, path, true) : undefined;
    return object && isShown(object.node) ? object : undefined;
  }

  /** Also finds a hidden element. */
  find<Name extends string, Path extends string>(screen: KnownView<Name>, path: PathIn<Name, Path>) {
    if (!shownView(screen)) throw new TapBlocked(`${path} of ${screen}: ${topWindow()} has opened instead`);
    return this.client.find<Name, Path>(screen, path);
  }

  seesHand() {
    return this.client.isSeen("GuideType2View", "$hand");
  }

  tap<Name extends string, Path extends string>(screen: KnownView<Name>, path: PathIn<Name, Path>) {
    return this.touch(() => this.see<Name, Path>(screen, path), `${path} of ${screen}`);
  }

  /** `then` handles what a tap has opened. */
  async tapWhileRed<Name extends string, Path extends string>(
    screen: KnownView<Name>,
    path: PathIn<Name, Path>,
    then: () => Promise<unknown> = () => this.wait(),
  ) {
    for (let taps = 0; taps < 50 && isRed(this.see<Name, Path>(screen, path)); taps++) {
      await this.tap<Name, Path>(screen, path);
      await then();
    }
  }

  async touch(find: () => UIObject | null | undefined, what: string, holdSeconds = 0) {
    let place: ReturnType<typeof tapPointOf> = "";
    for (let waited = 0; waited < TAP_TIMEOUT; waited += PAUSE) {
      const object = find();
      place = object ? tapPointOf(object) : "it isn't there";
      if (object && typeof place !== "string") {
        await this.client.longPress(object, holdSeconds);
        return this.wait(PAUSE);
      }
      if (object) scrollTo(object);
      await this.wait(PAUSE);
    }
    throw new TapBlocked(`${what}: ${place}`);
  }

  async enter<Name extends string, Path extends string>(screen: KnownView<Name>, path: PathIn<Name, Path>) {
    await this.tap<Name, Path>(screen, path);
    await this.wait();
  }

  /** `index`: from `PAGE`. Works on every page. */
  async page(index: number) {
    await this.touch(() => pageButtons()[index], `page ${index + 1}`);
    await this.wait();
  }
}
