import type { JourneyContext } from "./JourneyContext";

/** The guides need fewer. */
const MAX_TAPS = 14;
/** Milliseconds. High, because the game is rendered in software. */
const FIRST_CHAPTER_TIMEOUT = 300_000;

/** Removes methods that Chromium 87, the oldest supported one, lacks. */
const REMOVE_NEWER_METHODS = `{
  const lists = [Array.prototype, Object.getPrototypeOf(Uint8Array.prototype)];
  for (const name of ["at", "findLast", "findLastIndex", "toReversed", "toSorted", "toSpliced", "with"])
    for (const list of lists) delete list[name];
  delete String.prototype.at;
  delete Object.hasOwn;
  delete Object.groupBy;
  delete Map.groupBy;
  delete Promise.withResolvers;
  delete AbortSignal.any;
  delete AbortSignal.timeout;
  delete URL.canParse;
  delete Crypto.prototype.randomUUID;
  delete globalThis.structuredClone;
  delete globalThis.scheduler;
}`;

/**
 * In an old browser, a new player who only taps where the guide's hand points makes and wears equipment, trains, claims
 * the first tasks and wins the first chapter.
 */
export default async function firstMinute(context: JourneyContext) {
  const page = await context.blankPage();
  await page.addInitScript({ content: REMOVE_NEWER_METHODS });
  await page.goto(context.sandbox.address);
  await context.enter(page, "fresh");
  for (let tap = 1; ; tap++) {
    if (tap > MAX_TAPS) throw new Error(`the guide is not finished after ${MAX_TAPS} taps`);
    await page.waitForFunction(nextTapTarget);
    // The guide's hand may already appear during the window's opening animation.
    await page.waitForTimeout(700);
    const target = await (await page.waitForFunction(nextTapTarget)).jsonValue();
    if (!target || target === "done") break;
    await context.picture(page, `tap${tap}`);
    await page.mouse.click(target.x, target.y);
    await page.waitForTimeout(300);
  }
  await page.waitForFunction(() => (globalThis as any).ModelManager.MainTaskModel.isFinished, null, {
    timeout: FIRST_CHAPTER_TIMEOUT,
  });
  await context.picture(page, "won");
}

/** Runs in the page. "done" when the guides have reached the chapter's task. */
function nextTapTarget() {
  const { ViewManager, ModelManager } = globalThis as any;
  const guide = ViewManager.getView("GuideView");
  if (!guide) return ModelManager.MainTaskModel.getCurMainTaskId() === 3 && ("done" as const);
  const hand = guide.view?.getChild("pages.GuideType2View.$hand");
  if (!hand?.node.activeInHierarchy) return false;
  const { x, y } = hand.localToGlobal();
  return { x: x as number, y: y as number };
}
