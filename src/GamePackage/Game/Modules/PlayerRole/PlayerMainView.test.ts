/*
 * Tests which page and tab `PlayerMainView` shows when it opens, when tabs are tapped and when a
 * module unlocks. The pages themselves are replaced by blank ones, and `closed` decides which
 * modules count as locked.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { Dispatcher } from "#core";
import { ModuleId, ModuleUtil, RedManager, tabPageOf, ViewGroup } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");
/**
 * Shared by both tests: the first one empties it, so the second runs with every tab unlocked.
 */
const closed = new Set<number>([ModuleId.PullThrough.id]);
const state = async () => {
  const view = await client.screen("PlayerMainView");
  return [view.pageOf("viewCtrl"), view.ui.tabList1.selectedIndex];
};

beforeAll(() => {
  class BlankPage extends tabPageOf("PlayerRole/RoleLevelRow") {}
  const pages = ["CareerInfoView", "SkillEquipView", "ElixirView", "PullThroughView", "TalentView"];
  // The real classes must be collected before the blank ones take their names; the returned
  // function puts them back after the tests.
  const own = Object.fromEntries(pages.map((name) => [name, ViewGroup.getClass(name)!]));
  ViewGroup.addClasses(Object.fromEntries(pages.map((name) => [name, BlankPage])));
  vi.spyOn(ModuleUtil, "moduleOpen").mockImplementation((id) => !closed.has(id));
  return () => ViewGroup.addClasses(own);
});

test("the player's window opens on the first unlocked tab with a red dot; a tap on a locked tab does nothing", async () => {
  // Tabs 2 and 3 have a red dot but 3 is locked, so the window opens on 2.
  vi.spyOn(RedManager, "getTips").mockImplementation((key) => ["M_ELIXIR", "M_PULLTHROUGH"].includes(key));
  await client.open("PlayerMainView");
  expect(await state()).toEqual(["ElixirView", 2]);
  await client.tap("PlayerMainView", "tabList1.3");
  expect(await state()).toEqual(["ElixirView", 2]);
  closed.clear();
  Dispatcher.dispatchEvent("module_open", ModuleId.PullThrough.id);
  expect(client.find("PlayerMainView", "tabList1").getItem(3)?.pageOf("lock")).toBe("open");
  await client.tap("PlayerMainView", "tabList1.3");
  expect(await state()).toEqual(["PullThroughView", 3]);
});

// `TalentView` isn't among the tabs, so the search gives -1, which is raised to 0.
test("for a page of the player's window without a tab, the first tab is highlighted", async () => {
  await client.open("PlayerMainView", { page: "TalentView" });
  expect(await state()).toEqual(["TalentView", 0]);
  await client.tap("PlayerMainView", "tabList1.1");
  expect(await state()).toEqual(["SkillEquipView", 1]);
});
