import { type KnownView, ViewManager } from "#core";
import { ModelManager } from "#game";
import { UIComponent, type UIObject } from "#uikit";
import type { ClientDriver } from "../driver/ClientDriver";
import type { PathIn } from "../driver/uiPaths";
import { findByPath, isShown, scrollTo, shownView, tapPointOf } from "../driver/visibleUi";

/** Seconds: between two taps, for which a covered button is waited for, and for a window to come or an answer to show. */
const PAUSE = 0.2;
const PATIENCE = 2;
export const GLANCE_SECONDS = 0.5;

export const HOME = "MainUIView";

const DOTS = ["img_red", "red_img", "red"];

/** The buttons of the page bar. */
export const PAGE = { hero: 0, pets: 1, copies: 2, territory: 3, guild: 4, shop: 5 };

/** Something has come between the finger and its button. That is no fault of the game: the player looks up and begins anew. */
export class TapBlocked extends Error {}

/** The window that a player would say they are in. The advice after a lost boss lies above all that guides see. */
export const topWindow = () =>
  (shownView("ChapterFailedView") ?? ModelManager.GuideModel.getTopView()?.window)?._viewName ?? "";

/** The page bar wanders from page to page, and stays the home screen's. */
export function pageButtons() {
  const home = ViewManager.getView("MainUIView");
  return home ? home.ui.mainBottom.ui.list_mainBtns.getRows() : [];
}

/** A thing and all that is in it. */
export const allIn = (object: UIObject): UIObject[] =>
  object instanceof UIComponent ? [object, ...object.children.flatMap(allIn)] : [object];

/** The red dot on a button. */
export function isRed(button: UIObject | undefined): boolean {
  const dot = button instanceof UIComponent && button.children.find(({ name }) => DOTS.includes(name));
  if (!dot || !isShown(dot.node)) return false;
  return dot instanceof UIComponent && dot.getChild("img_red") ? isRed(dot) : true;
}

/** All that the simulated player can do to the game: look, wait and tap. */
export class Finger {
  /** The date after which what is being done has taken too long. */
  deadline = Number.POSITIVE_INFINITY;

  constructor(readonly client: ClientDriver) {}

  wait(seconds = GLANCE_SECONDS) {
    if (Date.now() > this.deadline) throw new Error("the errand finds no end");
    return this.client.wait(seconds);
  }

  /** What a path leads to, if it is in sight. */
  see<Name extends string, Path extends string>(screen: KnownView<Name>, path: PathIn<Name, Path>) {
    const root = shownView(screen)?.view;
    const object = root ? findByPath(root, path, true) : undefined;
    return object && isShown(object.node) ? object : undefined;
  }

  /** The same where the errand counts on it. */
  find<Name extends string, Path extends string>(screen: KnownView<Name>, path: PathIn<Name, Path>) {
    if (!shownView(screen)) throw new TapBlocked(`${path} of ${screen}: ${topWindow()} has come instead`);
    return this.client.find<Name, Path>(screen, path);
  }

  seesHand() {
    return this.client.isSeen("GuideType2View", "$hand");
  }

  tap<Name extends string, Path extends string>(screen: KnownView<Name>, path: PathIn<Name, Path>) {
    return this.touch(() => this.see<Name, Path>(screen, path), `${path} of ${screen}`);
  }

  /** Taps a button for as long as it has a red dot; whatever each tap brings up is `then`'s business. */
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

  /** A tap, or a press of so many seconds. */
  async touch(find: () => UIObject | null | undefined, what: string, seconds = 0) {
    let place: ReturnType<typeof tapPointOf> = "";
    for (let waited = 0; waited < PATIENCE; waited += PAUSE) {
      const object = find();
      place = object ? tapPointOf(object) : "it isn't there";
      if (object && typeof place !== "string") {
        await this.client.longPress(object, seconds);
        return this.wait(PAUSE);
      }
      if (object) scrollTo(object);
      await this.wait(PAUSE);
    }
    throw new TapBlocked(`${what}: ${place}`);
  }

  /** Taps what opens a window, and lets that come in. */
  async enter<Name extends string, Path extends string>(screen: KnownView<Name>, path: PathIn<Name, Path>) {
    await this.tap<Name, Path>(screen, path);
    await this.wait();
  }

  /** A button of the page bar, wherever that stands. */
  async page(index: number) {
    await this.touch(() => pageButtons()[index], `page ${index + 1}`);
    await this.wait();
  }
}
