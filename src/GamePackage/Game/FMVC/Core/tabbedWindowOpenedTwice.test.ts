/*
 * Opens the tabbed windows found in the screen examples, first with two taps and then with one,
 * and expects the same tabs and pages both times.
 */
import { expect, test } from "vitest";
import { UIPackageManager, ViewManager } from "#core";
import { playing } from "../../../../../tests/client";
import { allScreenExamples } from "../../../../../tests/driver/ExampleTour";
import { MutiWindow } from "./MutiWindow";
import { ViewGroup } from "./ViewGroup";

const client = playing("everything");

/** The guide view has pages but no tabs, and closes by itself if no guide runs. */
const isTabbed = (name: string) =>
  name !== "GuideView" && ViewGroup.getClass(name)?.prototype instanceof MutiWindow;

test("a tabbed window keeps its tabs when the button that opens it is tapped again while it loads", async () => {
  const tabsOf = async (name: string, taps: number) => {
    await client.goHome();
    // With its assets dropped the window has to load again, so the second tap arrives during
    // loading.
    UIPackageManager.clearUnusedAssets(true);
    for (let tap = 0; tap < taps; tap++) ViewManager.openByName(name);
    const { _tabBar, _tabBarData } = (await client.screen(name)) as unknown as MutiWindow;
    const tabs = _tabBar?.getRows().map(({ text }) => text);
    return { name, tabs, pages: _tabBarData.map(({ page }) => page) };
  };
  // A screen may have several examples; the set tests it once.
  const windows = [...new Set(allScreenExamples().map(({ screen }) => screen))].filter(isTabbed);
  // With an empty list the loop below would pass without checking anything.
  expect(windows).toContain("PlayerMainView");
  for (const name of windows) expect(await tabsOf(name, 2)).toEqual(await tabsOf(name, 1));
});
