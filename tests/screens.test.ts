/*
 * Opens the stops of a tour in one client, grouped by feature, and checks that no raw text is
 * shown and that closing leaves nothing running. `tour` brings the client to a stop, `look`
 * gathers the pages inside the window, and `leftBehind` searches for views, timers and listeners
 * after the close. The tests share `seen`, so the last one can only pass when the others have run
 * before it.
 */
import { describe, expect, test, vi } from "vitest";
import { Dispatcher, type ScheduleHandle, Scheduler, type View, ViewManager } from "#core";
import { featureOf } from "../tools/picture/features";
import { playing } from "./client";
import { shownViews } from "./visitor/sight";
import { allStops, pages, Tour } from "./visitor/Tour";

/** Seconds within which a closed screen has given back all that it took. */
const AFTERLIFE = 3;

const client = playing("oneHour");
const tour = new Tour(client);
const stops = allStops().map((stop) => ({ ...stop, feature: featureOf(stop) }));
const seen = new Set<string>();

/** The calls that have started timers. */
const origins = new WeakMap<ScheduleHandle, Error>();
/**
 * Kept before the spy is set, since the mock needs the real function, which it calls without a
 * `this`.
 */
const { schedule } = Scheduler;
vi.spyOn(Scheduler, "schedule").mockImplementation((...parts) => {
  const timer = schedule(...parts);
  origins.set(timer, new Error());
  return timer;
});

/** What closed screens have left running: their timers, and listeners of whatever has been destroyed. */
function leftBehind(views: View[]) {
  // Finds for each timer the first stack line in `/src/` that doesn't mention Scheduler, as the
  // code that asked for it. Timers without such a line are dropped.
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

const isGone = (owner: object) =>
  ("isValid" in owner && !owner.isValid) || ("__isExited" in owner && owner.__isExited === true);

describe.each([...new Set(stops.map(({ feature }) => feature))])("%s", (feature) => {
  for (const stop of stops.filter((one) => one.feature === feature))
    test(`${stop.name} opens, can be read, and leaves nothing behind`, async () => {
      const view = await tour.visit(stop);
      const views = new Set([view]);
      const look = () => {
        for (const page of shownViews()) if (page._parentWin === view) views.add(page);
        expect(tour.rawTexts()).toEqual([]);
      };
      look();
      // Only the example named like its screen goes through the tabs, so other examples of that
      // screen don't repeat them.
      if (stop.name === stop.screen) for await (const _page of tour.turnTabs(view)) look();
      for (const one of views) seen.add(one.constructor.name);
      if (["MainUIView", "LoginView"].includes(stop.screen)) return;

      const window = view._parentWin ?? view;
      if (!window._isClosing) ViewManager.close(window._viewName, false, window, true);
      await client.pass(AFTERLIFE);
      expect(leftBehind([...views])).toEqual([]);
    });
});

test("a tab or an example leads to every page", () => {
  expect(pages().filter((page) => !seen.has(page))).toEqual([]);
});
