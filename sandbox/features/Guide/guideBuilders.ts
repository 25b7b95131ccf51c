/** Each step of a tutorial guide has records, its single actions. */
import type { Guide, GuideRecord } from "../../../src/GamePackage/Game/Modules/Guide/guideTableTypes";
import { byPosition } from "../../table";

type More = Partial<GuideRecord>;

/** An element in a window that a guide can point at. */
export type Place = Omit<More, "view" | "node"> & { view: string; node: string };

export const HOME = "MainUIView";

export const at = (view: string, node: string, more: More = {}): Place => ({
  nodeType: 1,
  ...more,
  view,
  node,
});

export const itemOf = (view: string, list: string, index: number): Place =>
  at(view, list, { nodeType: 2, listParam: String(index) });

/** In a window with tabs. */
export const onPage = (view: string, page: string, node: string) =>
  at(view, `frame/contentNode/${page}/${node}`);

/** A button of the home screen's bottom bar, numbered from 1. `view` is the window that currently shows the bar. */
export const pageButton = (number: number, view = HOME): Place => ({
  ...itemOf(view, "bottomBtnBar/mainBottom/list_mainBtns", number - 1),
  pointNode: "0.5,0.3",
});

const MAX_TEXT_LENGTH = 12;
const BUBBLE = {
  letter: 26,
  padding: 56,
  height: 68,
  above: -148,
  aboveHand: -176,
  aboveFacts: -218,
  below: 112,
};
/** For `checkNext`: a guide gives up the search for its target after about four seconds. */
const MAX_SEARCHES = 7;

/**
 * Points at a place and waits for the player's tap. If the target is missing although its window, or the home screen,
 * is in front, the guide skips the record. While another window is in front, it waits, and blocks the player only for a
 * moment.
 */
export function tap(place: Place, text?: string, more: More = {}): GuideRecord {
  if (text && text.length > MAX_TEXT_LENGTH) throw new Error(`"${text}" is too long for a bubble`);
  const width = BUBBLE.padding + BUBBLE.letter * (text?.length ?? 0);
  // At the bottom bar the hand points from above, so the bubble needs more distance.
  const top = place.node.endsWith("list_mainBtns") ? BUBBLE.aboveHand : BUBBLE.above;
  return {
    type: 2,
    desc: text ?? place.node.split("/").at(-1),
    pointType: 1,
    // On the home screen the darkening leaves the fight visible. In windows it is lighter, and the hand points beside
    // the button's text, so that everything can be read.
    ...(place.view === HOME
      ? { pointNode: "0.5,0.5", viewAlpha: 0.35 }
      : { pointNode: "0.8,0.6", viewAlpha: 0.2 }),
    winRect: "1,0,0,1,1",
    checkNext: `3,${MAX_SEARCHES},${place.view},${HOME}`,
    ...(text && { text, textRect: `${-width / 2},${top},${width},${BUBBLE.height}` }),
    ...place,
    ...more,
  };
}

/** Red dots extend beyond a button's corner. */
export const holeWithDot = (kind = 1) => ({ winRect: `${kind},-0.05,-0.13,1.1,1.26` });

const withBubbleAt =
  (top: number) =>
  (place: Place, text: string, more: More = {}) => {
    const record = tap(place, text, more);
    return { ...record, textRect: record.textRect?.replace(`,${BUBBLE.above},`, `,${top},`) };
  };

/**
 * With the speech bubble below the hand: for targets near the top of the screen, or below text that must stay visible.
 */
export const tapHigh = withBubbleAt(BUBBLE.below);

/** For a target at the bottom of a window: the speech bubble leaves the two lines of text above the target visible. */
export const tapUnderFacts = withBubbleAt(BUBBLE.aboveFacts);

/** Points at nothing and continues by itself. */
export const passing = (place: Place, more: More) =>
  tap(place, undefined, {
    pointType: 0,
    winRect: "4,0,0,1,1",
    doNode: "a_hide",
    viewAlpha: 0,
    noclick: true,
    ...more,
  });

/**
 * Makes a record a checkpoint. If the game is reloaded after the player has passed it, the step continues with those of
 * its records whose `level` is higher than the checkpoint's.
 */
export const DONE = { ed: 1 };

/** Only a hint, which blocks nothing. Any tap closes it. */
export const WEAK = { isWeak: 1, tounchDelegate: "0" };

/**
 * A strong guide's steps must also work from the home screen, because they may start again after a reload of the page.
 */
export const guide = (...steps: GuideRecord[][]): Guide => byPosition(steps.map(byPosition));

/** Ends if the player does something else. */
export const weakGuide = (...records: GuideRecord[]) =>
  guide(records.map((record, i) => ({ ...record, ...WEAK, ...(i > 0 && { checkNext: "1,1.5" }) })));
