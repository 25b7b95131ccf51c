import { beforeAll, describe, expect, test, vi } from "vitest";
import { Dispatcher, type ScheduleHandle, Scheduler, type View, ViewManager } from "#core";
import { MutiWindow, ViewGroup } from "#game";
import { UIComponent, type UIObject } from "#uikit";
import { featureOf } from "../../tools/picture/featureOfScreen";
import { playing } from "../client";
import { OPENING_SECONDS } from "../driver/ClientDriver";
import { allScreenExamples, byPlayer, ExampleTour, pages, type ScreenExample } from "../driver/ExampleTour";
import { isShown, rawTexts, shownViews, squashedPictures } from "../driver/visibleUi";

/** After this time a closed screen must have left nothing behind. */
const CLEANUP_SECONDS = 3;

const origins = new WeakMap<ScheduleHandle, Error>();

function noteOrigins() {
  const { schedule } = Scheduler;
  vi.spyOn(Scheduler, "schedule").mockImplementation((...parts) => {
    const timer = schedule(...parts);
    origins.set(timer, new Error());
    return timer;
  });
}

/** A timer counts as a screen's if it was started in the file that is named like the screen's class. */
function leftBehind(views: View[]) {
  const starters = [...Scheduler.stack.values()].flatMap(
    (timer) =>
      origins
        .get(timer)
        ?.stack?.split("\n")
        .find((line) => /\/src\/(?!.*Scheduler)/.test(line)) ?? [],
  );
  return [
    ...views.filter((view) => view.isValid).map((view) => `${view._viewName} itself`),
    ...starters.filter((line) => views.some((view) => line.includes(`/${view.constructor.name}.ts`))),
    ...Dispatcher.owners.filter(isGone).map((owner) => `listeners of ${owner.constructor.name}`),
  ];
}

/** The one in front, if there are several. */
const closeButtonOf = ({ view }: View) =>
  view &&
  partsOf(view).findLast(({ node, packageItem }) => isShown(node) && packageItem?.name?.endsWith("Close"));

const partsOf = (part: UIObject): UIObject[] =>
  part instanceof UIComponent ? [part, ...part.children.flatMap(partsOf)] : [part];

const isGone = (owner: object) =>
  ("isValid" in owner && !owner.isValid) || ("__isExited" in owner && owner.__isExited === true);

/**
 * Each part of the features has its own test file and servers, so that the parts can run at the same time, and no
 * server has hundreds of players.
 */
export function visitScreens(part: number, parts: number) {
  const client = playing("oneHour");
  beforeAll(noteOrigins);
  const tour = new ExampleTour(client);
  const examples = allScreenExamples().map((example) => ({ ...example, feature: featureOf(example) }));
  const features = [...new Set(examples.map(({ feature }) => feature))].sort();
  const own = features.filter((_, i) => i % parts === part);
  const seen = new Set<string>();

  /** Calls `look` for the screen, and in its main example also for each unlocked tab. */
  async function explore(example: ScreenExample, look: () => void) {
    const view = await tour.visit(example);
    const views = new Set([view]);
    const lookAround = () => {
      for (const page of shownViews()) if (page._parentWin === view) views.add(page);
      look();
    };
    lookAround();
    if (example.name === example.screen) for await (const _page of tour.turnTabs(view)) lookAround();
    for (const one of views) seen.add(one.constructor.name);
    return [...views];
  }

  /** Taps where the window's content may lie over the button. The window may ask whether to close. */
  async function tapCloseButton(window: View) {
    const button = closeButtonOf(window);
    const opened = client.visibleViews();
    if (!button || opened.at(-1) !== window._viewName) return;
    const isIdle = () => isShown(button.node) && client.visibleViews().length === opened.length;
    // The first tap may only close an open list, or come before the window takes taps.
    for (let taps = 0; taps < 2 && isIdle(); taps++) {
      await client.tapAt(button.localToGlobal(0.4 * button.width, 0.6 * button.height));
      if (isIdle()) await client.wait(OPENING_SECONDS);
    }
    expect(isIdle(), "the close button does nothing").toBe(false);
  }

  describe.each(own)("%s", (feature) => {
    for (const example of examples.filter((one) => one.feature === feature).sort(byPlayer))
      test(`${example.name} opens, can be read and closed, and leaves nothing behind`, async () => {
        const views = await explore(example, () =>
          expect({ raw: rawTexts(), squashed: squashedPictures() }).toEqual({ raw: [], squashed: [] }),
        );
        if (["MainUIView", "LoginView"].includes(example.screen)) return;

        const window = views[0]._parentWin ?? views[0];
        await tapCloseButton(window);
        if (!window._isClosing) ViewManager.close(window._viewName, false, window, true);
        await client.wait(CLEANUP_SECONDS);
        expect(leftBehind(views)).toEqual([]);
      });
  });

  test("a tab or an example leads to every page", async () => {
    const unseen = () =>
      pages().filter((page) => own.includes(featureOf({ screen: page })) && !seen.has(page));
    // Some pages are only reached from tabs in other features' windows.
    for (const example of examples.filter(({ feature }) => !own.includes(feature)))
      if (hasTabs(example) && unseen().length > 0) await explore(example, () => {});
    expect(unseen()).toEqual([]);
  });
}

const hasTabs = ({ name, screen }: ScreenExample) =>
  name === screen && ViewGroup.getClass(screen)?.prototype instanceof MutiWindow;
