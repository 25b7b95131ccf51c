import type { UIObject } from "#uikit";
import { MINUTE } from "../../driver/ClientDriver";
import { scrollTo, shownView, tapPointOf } from "../../driver/visibleUi";
import { allIn, type Finger, HOME, isRed, pageButtons, topWindow } from "../Finger";
import { handleTopWindow } from "../windowHandlers";
import type { Routine } from "./Routine";
import { task } from "./rewards";

const MOST_STEPS = 200;
/** A player on time watches no videos for these. */
const VIDEO = /video|^btn_?ad/i;
/** Buttons without a dot of their own, which do what a dot on a cell or tab has asked for. */
const DEED = /^(btn_unlock|btn_use|btndress|btn_getReward)$/;

/** Names and places from the window down. */
const placeOf = (object: UIObject): string =>
  object.parent ? `${placeOf(object.parent)}.${object.name || object.parent.getChildIndex(object)}` : "";

const isTab = (object: UIObject) => /tab/i.test(object.parent?.name ?? "");

/** The first in the window on top that can be tapped after scrolling there; what leads away from its page comes last. */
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

/** Taps every dot once, and goes through a door again for as long as there is something new behind it. */
async function followDots(finger: Finger) {
  const tapped = new Set<string>();
  let [door, tab] = ["", ""];
  // The cells of a list are other things on each tab.
  const nameOf = (one: UIObject) => placeOf(one) + (isTab(one) || topWindow() === HOME ? "" : tab);
  for (let steps = 0; steps < MOST_STEPS && !finger.seesHand(); steps++) {
    if (topWindow() === HOME && task.isDue(finger)) await task.run(finger);
    const window = topWindow();
    const next = firstInReach((one) => isRed(one) && !VIDEO.test(one.name) && !tapped.has(nameOf(one)));
    if (!next) {
      if (window === HOME) return;
      await handleTopWindow(finger);
      continue;
    }
    const place = nameOf(next);
    if (window === HOME) [door, tab] = [place, ""];
    else tapped.delete(door);
    if (isTab(next)) tab = place;
    tapped.add(place);
    const doTheDeed = async () => {
      const deed = topWindow() === window && firstInReach(({ name }) => DEED.test(name));
      if (deed) await finger.touch(() => deed, deed.name);
      return !!deed;
    };
    // A dot that stands in the window itself belongs to the button beside it.
    const isWindow = next === shownView(window)?.view;
    if (isWindow && (await doTheDeed())) continue;
    await finger.touch(() => next, place);
    await finger.wait();
    await doTheDeed();
    // A look that is unlocked keeps its dot until it is worn.
    if (isRed(next)) await doTheDeed();
  }
}

/** This is how the player meets what no other errand knows of. */
export const redDots: Routine = {
  module: "DailyTask",
  every: 20 * MINUTE,
  isDue: () => true,
  run: followDots,
};
