/** How guides are written: a place, what the bubble says there, and what else the record needs. */
import type { Guide, GuideRecord } from "../../../src/GamePackage/Game/Modules/Guide/records";
import { byPosition } from "../../table";

type More = Partial<GuideRecord>;

/** A thing in a window. */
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

/** In a page of a tabbed window. */
export const onPage = (view: string, page: string, node: string) =>
  at(view, `frame/contentNode/${page}/${node}`);

/** A button of the page bar, from 1, while the bar stands in that window. */
export const pageButton = (number: number, view = HOME): Place => ({
  ...itemOf(view, "bottomBtnBar/mainBottom/list_mainBtns", number - 1),
  pointNode: "0.5,0.3",
});

const LONGEST_TEXT = 12;
const BUBBLE = {
  letter: 26,
  padding: 56,
  height: 68,
  above: -148,
  aboveHand: -176,
  aboveFacts: -218,
  below: 112,
};
/** Attempts after which a target counts as missing: some four seconds. */
const PATIENCE = 7;

/**
 * Points at a place and waits for the tap. It gives up when its window, or the home screen instead of it, is there
 * without the target; behind any other window it waits, and leaves the screen to the player.
 */
export function tap(place: Place, text?: string, more: More = {}): GuideRecord {
  if (text && text.length > LONGEST_TEXT) throw new Error(`"${text}" is too long for a bubble`);
  const width = BUBBLE.padding + BUBBLE.letter * (text?.length ?? 0);
  // At the page bar the hand comes from above.
  const top = place.node.endsWith("list_mainBtns") ? BUBBLE.aboveHand : BUBBLE.above;
  return {
    type: 2,
    desc: text ?? place.node.split("/").at(-1),
    pointType: 1,
    // At home the fight can still be followed. In a window the hand leaves the button's word free, and all can be read.
    ...(place.view === HOME
      ? { pointNode: "0.5,0.5", viewAlpha: 0.35 }
      : { pointNode: "0.8,0.6", viewAlpha: 0.2 }),
    winRect: "1,0,0,1,1",
    checkNext: `3,${PATIENCE},${place.view},${HOME}`,
    ...(text && { text, textRect: `${-width / 2},${top},${width},${BUBBLE.height}` }),
    ...place,
    ...more,
  };
}

/** The hole takes in the red dot on a button's corner, which its frame would cut through. */
export const holeWithDot = (kind = 1) => ({ winRect: `${kind},-0.05,-0.13,1.1,1.26` });

const withBubbleAt =
  (top: number) =>
  (place: Place, text: string, more: More = {}) => {
    const record = tap(place, text, more);
    return { ...record, textRect: record.textRect?.replace(`,${BUBBLE.above},`, `,${top},`) };
  };

/** For a place near the top of the screen, or below what must be read: the bubble hangs below the hand. */
export const tapHigh = withBubbleAt(BUBBLE.below);

/** For a place at a window's foot, below what must be read: the bubble leaves two lines free. */
export const tapUnderFacts = withBubbleAt(BUBBLE.aboveFacts);

/** Points at nothing and moves on by itself. */
export const passing = (place: Place, more: More) =>
  tap(place, undefined, {
    pointType: 0,
    winRect: "4,0,0,1,1",
    doNode: "a_hide",
    viewAlpha: 0,
    noclick: true,
    ...more,
  });

/** Once this record is done, a step that is resumed skips all up to its level. */
export const DONE = { ed: 1 };

/** Shows the way and blocks nothing; any tap puts it away. */
export const WEAK = { isWeak: 1, tounchDelegate: "0" };

/** After a reload a guide goes on with the first record of its step, so every step begins at home. */
export const guide = (...steps: GuideRecord[][]): Guide => byPosition(steps.map(byPosition));

/** A weak guide along some places. Who leaves its way is not waited for. */
export const weakGuide = (...records: GuideRecord[]) =>
  guide(records.map((record, i) => ({ ...record, ...WEAK, ...(i > 0 && { checkNext: "1,1.5" }) })));
