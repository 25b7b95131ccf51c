import type { UIObject } from "#uikit";
import { MINUTE } from "../../driver/ClientDriver";
import { scrollTo, shownView, tapPointOf } from "../../driver/visibleUi";
import { allIn, type Finger, HOME, isRed, pageButtons, topWindow } from "../Finger";
import { handleTopWindow } from "../windowHandlers";
import type { Routine } from "./Routine";
import { task } from "./rewards";

const MAX_STEPS = 200;
/** Skipped, because the balance plan expects almost no videos. */
const VIDEO = /video|^btn_?ad/i;
/** These buttons have no red dot themselves, but do what the red dot on a cell or tab points to. */
const ACTION_BUTTON = /^(btn_unlock|btn_use|btndress|btn_getReward)$/;

const pathOf = (object: UIObject): string =>
  object.parent ? `${pathOf(object.parent)}.${object.name || object.parent.getChildIndex(object)}` : "";

const isTab = (object: UIObject) => /tab/i.test(object.parent?.name ?? "");

/** In the top window. Tabs come last, so that everything on the current one is tapped first. */
function firstInReach(isWanted: (object: UIObject) => boolean) {
  const root = shownView(topWindow())?.view;
  const pages: readonly UIObject[] = topWindow() === HOME ? [] : pageButtons();
  return (root ? allIn(root) : [])
    .filter((one) => isWanted(one) && !pages.includes(one))
    .sort((a, b) => Number(isTab(a)) - Number(isTab(b)))
    .find((one) => {
      if (typeof tapPointOf(one) === "string") scrollTo(one);
      return typeof tapPointOf(one) !== "string";
    });
}

/** Taps each red dot once. A button of the home screen is tapped again while there are new dots behind it. */
async function followDots(finger: Finger) {
  const tapped = new Set<string>();
  let [homeButton, tab] = ["", ""];
  // The same list cell shows something else on each tab.
  const nameOf = (one: UIObject) => pathOf(one) + (isTab(one) || topWindow() === HOME ? "" : tab);
  for (let steps = 0; steps < MAX_STEPS && !finger.seesHand(); steps++) {
    if (topWindow() === HOME && task.isDue(finger)) await task.run(finger);
    const window = topWindow();
    const next = firstInReach((one) => isRed(one) && !VIDEO.test(one.name) && !tapped.has(nameOf(one)));
    if (!next) {
      if (window === HOME) return;
      await handleTopWindow(finger);
      continue;
    }
    const place = nameOf(next);
    if (window === HOME) [homeButton, tab] = [place, ""];
    else tapped.delete(homeButton);
    if (isTab(next)) tab = place;
    tapped.add(place);
    const tapActionButton = async () => {
      const button = topWindow() === window && firstInReach(({ name }) => ACTION_BUTTON.test(name));
      if (button) await finger.touch(() => button, button.name);
      return !!button;
    };
    // The red dot lies directly in the window, not on a button.
    const isWindow = next === shownView(window)?.view;
    if (isWindow && (await tapActionButton())) continue;
    await finger.touch(() => next, place);
    await finger.wait();
    await tapActionButton();
    // An appearance needs two taps: the first unlocks it, the second puts it on.
    if (isRed(next)) await tapActionButton();
  }
}

/** For everything that no other routine covers. */
export const redDots: Routine = {
  module: "DailyTask",
  every: 20 * MINUTE,
  isDue: () => true,
  run: followDots,
};
