/*
 * Tests how modules are unlocked, announced and opened, using small made-up tables and models
 * instead of the game's data. Before each test the tables and models are set up again, the static
 * state of `ModuleUtil` is cleared and toasts are diverted into an array. The tests then change
 * the player's level, the list of closed modules or the running activity, and compare texts,
 * events, stored ids and opened windows.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { BaseModel, Dispatcher, FileCacheManager, ViewManager } from "#core";
import { SDKUtil } from "#login";
import { ModuleOpenConditionType as Type } from "../../Configs/GameDefType/ModuleOpenConditionType";
import { useTables } from "../../Configs/testTables";
import type { OpenCondition } from "../ConfigReaders/ModuleConfiger";
import { ModuleId } from "../Consts/ModuleId";
import { ActivityMap } from "../FMVC/Core/ActivityMap";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { RedManager } from "../Manager/RedManager";
import { RollTips } from "../UI/RollTips";
import { ModuleUtil } from "./ModuleUtil";
import "../Modules";

const Desc = {
  moduleOpen_NoOpen: "never",
  moduleOpen_or: " or ",
  moduleOpen_and: " and ",
  moduleOpen_tips0: " opens ",
  moduleOpen_tips1: "not yet",
  moduleOpen_tips3: "pass %s",
  moduleOpen_tips4: "mine %d",
  moduleOpen_tips8: "level %d",
  moduleOpen_tips10: "%s tasks",
  moduleOpen_tips11: "grade %s",
  activity_txt1: " is not on",
  Chapter_Name: "chapter %s",
};
/**
 * An `openType` of 1 requires all conditions. Rows below without it, or with 2, need only one.
 */
const needs = (...condition: OpenCondition[]) => ({ name: "the mine", condition, openType: 1 });
const level = (value: number) => ({ type: Type.RoleLevel, value });

/**
 * The fakes are laid over a real `BaseModel`, so they also have whatever the base class provides.
 */
const registerModel = (name: string, model: object) =>
  ModelManager.register(name, Object.assign(new BaseModel(), model));
let toasts: string[];

beforeEach(() => {
  vi.restoreAllMocks();
  // At level 5 the player has module 25, lacks four levels for 26, and can never get 27.
  useTables({
    Desc,
    t_module: { 25: needs(level(5)), 26: needs(level(9)), 27: needs({ type: -1 }) },
    t_Grade: { 3: { name: "jade" } },
  });
  registerModel("PlayerModel", { userid: 7, level: 5, sex: 1 });
  registerModel("GradeModel", { getCurLevel: () => 1 });
  registerModel("ChapterModel", { ChapterMaxId: 12 });
  registerModel("MainTaskModel", { getCurMainTaskId: () => 4 });
  // The opened, closed and locked sets are static and would otherwise carry over from one test to
  // the next.
  ModuleUtil.clear();
  toasts = [];
  vi.spyOn(RollTips, "show").mockImplementation((text) => void toasts.push(String(text)));
});

// Each case has a name, a row and the expected text, where null means unlocked. Met conditions are
// left out of the text, and progress is subtracted: the player is at main task 4, so a condition
// of 6 leaves "2 tasks".
test.each([
  ["there are no conditions", {}, null],
  ["all conditions are met", needs(level(5), { type: Type.Chapter, val: 11 }), null],
  [
    "not all of several conditions are met",
    needs(level(5), level(8), { type: Type.MainTask, value: 6 }),
    "level 8 and 2 tasks",
  ],
  ["the required chapter is the current one", needs({ type: Type.Chapter, val: 12 }), "pass "],
  ["any chapter is enough", needs({ type: Type.Chapter, val: 0 }), null],
  ["one met condition is enough", { condition: [level(8), level(5)] }, null],
  [
    "one condition would be enough but none is met",
    { condition: [level(8), { type: Type.Grade, value: 3 }], openType: 2 },
    "level 8 or grade jade",
  ],
  [
    "one met condition is enough, even if another can never be met",
    { condition: [{ type: -1 as const }, level(1)] },
    null,
  ],
  ["conditions of this kind are ignored", needs({ type: Type.Career, value: 99 }), null],
  ["the player has no progress in the feature yet", needs({ type: Type.MineLevel, value: 3 }), "mine 3"],
])("%s", (_case, row, tip) => expect(ModuleUtil.getConditionTip(row)[0]).toBe(tip));

test("the texts of unlock conditions don't depend on what the player has reached", () => {
  const row = needs({ type: Type.MainTask, value: 6 }, { type: Type.Chapter, val: 3 }, level(2));
  // In full, although the player is at task 4 and has passed level 2: neither is subtracted or
  // left out.
  expect(ModuleUtil.getConditionTip2(row)).toEqual(["6 tasks and pass  and level 2"]);
  expect(ModuleUtil.getConditionTip2(needs({ type: -1 }))).toEqual(["never", -1]);
});

test("a locked module says what is missing, one closed by the server that it is closed", () => {
  const areOpen = [25, 26, 27, 4711].map((id) => ModuleUtil.moduleOpen(id));
  // An id without a table row, such as 4711, counts as open.
  expect(areOpen).toEqual([true, false, false, true]);
  // The texts for 26 and 27 differ in form: one that can never be met stands alone, without the
  // module's name.
  expect(toasts).toEqual(["level 9 opens the mine", "never"]);
  ModuleUtil.setCloseModuleId([25]);
  // Anything but an array is ignored, so 25 stays closed.
  ModuleUtil.setCloseModuleId("nonsense");
  expect([ModuleUtil.moduleOpen(25), ModuleUtil.isOpen(25), ModuleUtil.hasModuleOpen(25)]).toEqual([
    false,
    false,
    false,
  ]);
  // Module 25 meets its conditions, so there is no missing condition to name and the toast
  // consists of two fixed texts. The two silent checks add no toast.
  expect(toasts.slice(2)).toEqual(["not yet opens "]);
  expect(ModuleUtil.getModuleOpenTips(25)).toBe("not yet");
  ModuleUtil.setCloseModuleId([]);
  expect(ModuleUtil.moduleOpen(25)).toBe(true);
});

test("newly unlocked modules are announced once, but not on a device where the player is new", () => {
  // An empty string isn't valid JSON, which is treated like a device without stored ids.
  let stored = "";
  vi.spyOn(FileCacheManager, "getStringForKey").mockImplementation(() => stored);
  vi.spyOn(FileCacheManager, "setStringForKey").mockImplementation((key, value) => {
    expect(key).toBe("saveOpenId7");
    stored = value;
  });
  const unlocked: number[] = [];
  Dispatcher.addEventListener("module_open", (_event, id) => unlocked.push(id), { name: "test" });
  // Clearing first makes the next check a full one, which compares with the stored ids as after a
  // real login.
  const login = (level: number) => {
    ModuleUtil.clear();
    Object.assign(ModelManager.PlayerModel, { level });
    ModuleUtil.checkModuleOpen(0, 0, true);
  };
  // Before the first full check, an ordinary one does nothing and stores nothing.
  ModuleUtil.checkModuleOpen();
  expect(stored).toBe("");
  login(5);
  expect([unlocked, stored]).toEqual([[], '["25"]']);
  // 25 was already stored, so only 26 is announced.
  login(9);
  expect([unlocked, stored]).toEqual([[26], '["25","26"]']);
  // Losing a module causes no event, but the stored list shrinks, so 26 can be announced again
  // later.
  login(5);
  expect([unlocked, stored, ModuleUtil.hasModuleOpen(26)]).toEqual([[26], '["25"]', false]);
  // Without clearing, so the checks below look only at the modules still locked. The first takes
  // 26 out of that set, and the second finds nothing new.
  Object.assign(ModelManager.PlayerModel, { level: 9 });
  const redDots = vi.spyOn(RedManager, "openModuleTips");
  ModuleUtil.checkModuleOpen();
  ModuleUtil.checkModuleOpen();
  expect(redDots.mock.calls).toEqual([[26]]);
  expect([unlocked, stored, ModuleUtil.hasModuleOpen(26)]).toEqual([[26, 26], '["25","26"]', true]);
});

test("a module opens its screen, an activity the window of the running event", () => {
  const opened: [string, object][] = [];
  const open = (name: string, args = {}) => void opened.push([name, args]);
  vi.spyOn(ViewManager, "open").mockImplementation(open);
  vi.spyOn(ViewManager, "doOpen").mockImplementation(open);
  vi.spyOn(ViewManager, "isShow").mockReturnValue(false);

  // The page and module id come from the module's own entry, the index from the caller.
  expect(ModuleUtil.openModule(ModuleId.SkillEquip, true, { index: 2 })).toBe(true);
  // Module 26 is still locked at level 5. With tips off it fails silently, as the list of toasts
  // further down confirms.
  expect(ModuleUtil.openModule(26, false)).toBeUndefined();
  expect(opened).toEqual([
    [
      "PlayerMainView",
      { page: "SkillEquipView", moduleId: 3, extraParams: undefined, index: 2, moduleOpen: true },
    ],
  ]);

  const FEAST = 900;
  useTables({ Desc, t_module: { [FEAST]: { name: "the feast" } } });
  // Gives the first window opened by this call alone, or undefined if there was none.
  const windowFor = (id: number) => {
    opened.length = 0;
    ModuleUtil.openModule(id);
    return opened[0];
  };
  const window = { view: "FeastView", actType: 70 };
  // `actWinMap` is shared, so the entries are removed even if an expectation fails.
  onTestFinished(() => {
    for (const id of [FEAST, ModuleId.BackDecoration.id]) delete ActivityMap.actWinMap[id];
  });
  ActivityMap.actWinMap[FEAST] = ActivityMap.actWinMap[ModuleId.BackDecoration.id] = window;
  registerModel("ActivityModel", { getActityByModuleId: () => null });
  expect(windowFor(FEAST)).toBeUndefined();
  // The last argument asks for quiet. The one toast expected below comes from the call before
  // this.
  ModuleUtil.openModule(FEAST, true, {}, undefined, undefined, true);
  expect(toasts).toEqual(["the feast is not on"]);
  const feast = { id: 1, type: 70, showContent: { moduleOpen: FEAST } };
  registerModel("ActivityModel", { getActityByModuleId: () => feast });
  expect(windowFor(FEAST)).toEqual([
    "FeastView",
    { actData: feast, winData: { moduleOpen: true }, extraParams: undefined },
  ]);
  // A feature whose module id is also that of an activity opens its own screen, even while the activity is running.
  expect(windowFor(ModuleId.BackDecoration.id)?.[0]).toBe("BackDecorationView");
});

test("while an app store reviews the client on iOS, nothing opens the purchases", () => {
  const open = vi.spyOn(ViewManager, "doOpen").mockReturnValue(undefined);
  const isReviewed = vi.spyOn(SDKUtil, "isVerifyApp").mockReturnValue(true);
  vi.spyOn(SDKUtil, "isIos").mockReturnValue(true);
  ModuleUtil.openModule(ModuleId.Recharge);
  expect(open).not.toHaveBeenCalled();
  // The device still counts as iOS, so `isVerifyApp` alone makes the difference.
  isReviewed.mockReturnValue(false);
  ModuleUtil.openModule(ModuleId.Recharge);
  expect(open).toHaveBeenCalledOnce();
});
