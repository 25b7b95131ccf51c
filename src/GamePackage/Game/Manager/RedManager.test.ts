/*
 * Exercises the red-dot manager with fake markers and a clock that the tests drive by hand.
 * Changed values are queued and applied on a later tick, so a test changes values, calls frames
 * and then looks at the markers or at getTips. The manager's state is static, which is why every
 * test begins with fresh storage and a start, and ends with a clear. The last tests put the home
 * screen's limit between manager and markers, and finally mark their dots as disposed so that
 * these don't count in later tests.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { FileCacheManager } from "#core";
import { Clock } from "#engine";
import { memoryStore, setStorage } from "#host";
import { ModuleId } from "../Consts/ModuleId";
import type { RedKey } from "../Consts/RedConst";
import { HomeDot, MAX_HOME_DOTS, refreshHomeDots, withHomeDotLimit } from "./homeRedDots";
import { RedManager } from "./RedManager";

/**
 * Adds keys beginning with test_ to the global interface, so that the tests can use keys of their
 * own.
 */
declare global {
  interface RedDots {
    [test: `test_${string}`]: true;
  }
}

beforeEach(() => {
  setStorage(memoryStore());
  RedManager.start();
});

afterEach(() => {
  RedManager.clear();
  // Some tests replace this static function, so it is put back to treating every module as open.
  RedManager.isModuleOpen = () => true;
  vi.useRealTimers();
});

/**
 * Registers a fake marker that keeps its last state and counts the calls. Registering already
 * shows the key's state once, so the counter is reset afterwards.
 */
function marker(key: RedKey, moduleId?: number) {
  const dot = {
    isDisposed: false,
    visible: undefined as boolean | undefined,
    changes: 0,
    setVisible(visible?: boolean) {
      dot.visible = visible;
      dot.changes++;
    },
  };
  RedManager.register(key, dot, moduleId);
  dot.changes = 0;
  return dot;
}

/**
 * Queued changes wait for the clock, so nothing reaches a marker until a test calls this.
 */
function frames(count: number) {
  for (let frame = 0; frame < count; frame++) Clock.tick(0.02);
}

test("a lit red dot lights all its parents, which go out with their last lit child", () => {
  const dots = (["V_MAIL_NEW", "M_MAIL", "M_PLAYER"] as const).map((key) => marker(key));
  RedManager.updateValue("V_MAIL_NEW", 1);
  RedManager.updateValue("V_MAIL_REWARD", true);
  expect(dots.map(({ visible }) => visible)).toEqual([false, false, false]);
  frames(1);
  expect(dots.map(({ visible }) => visible)).toEqual([true, true, true]);
  RedManager.updateValue("V_MAIL_NEW", 0);
  frames(1);
  // Only the key's own dot goes out: V_MAIL_REWARD is still on and keeps both parents lit.
  expect(dots.map(({ visible }) => visible)).toEqual([false, true, true]);
  RedManager.updateValue("V_MAIL_REWARD", undefined);
  frames(1);
  expect(dots.map(({ visible }) => visible)).toEqual([false, false, false]);
});

test("a red-dot key with three parents lights all three", () => {
  // The flag is set on the child, so it has to climb through V_Fashion to reach the keys checked
  // below.
  RedManager.addMap("V_Fashion", ["V_Fashion_7"]);
  RedManager.updateValue("V_Fashion_7", true);
  frames(1);
  expect(
    (["M_PLAYER", "M_PlayBarHead", "M_CAREER", "M_MainPlayer"] as const).map(RedManager.getTips),
  ).toEqual(Array(4).fill(true));
});

test("a red-dot flag that changes back before it is applied, or doesn't change, leaves the marker alone", () => {
  const dot = marker("test_A");
  RedManager.updateValue("test_A", false);
  frames(1);
  RedManager.updateValue("test_A", true);
  RedManager.updateValue("test_A", false);
  frames(1);
  // Three updates in two ticks lead to a single call.
  expect(dot.changes).toBe(1);
  expect(dot.visible).toBe(false);
});

test("many changed red dots at once are spread over several ticks", () => {
  const lit = () => Object.values(RedManager._tipsValue).filter(Boolean).length;
  for (let key = 0; key < 180; key++) RedManager.updateValue(`test_${key}`, true);
  const counts = [1, 2, 3].map(() => {
    frames(1);
    return lit();
  });
  // Running totals: the ticks apply 100, 50 and the remaining 30 changes.
  expect(counts).toEqual([100, 150, 180]);
});

test("the keys of a locked module stay off and don't light their parents until it is unlocked", () => {
  let isOpen = false;
  // Reads isOpen at each call, so changing the variable is enough to unlock module 140.
  RedManager.isModuleOpen = (moduleId) => moduleId !== 140 || isOpen;
  const dot = marker("V_FISH");
  const parent = marker("M_Territory");
  // Gets its module from the argument, whereas V_FISH is registered without one and has to stay
  // off all the same.
  const leaf = marker("test_V_PATH", 140);
  RedManager.updateValue("V_FISH_LEVEL", true);
  RedManager.updateValue("test_V_PATH", true);
  frames(2);
  expect([dot.visible, parent.visible, leaf.visible]).toEqual([false, false, false]);
  isOpen = true;
  // The values were set while the module was locked and aren't set again, so this call has to
  // bring them to light.
  RedManager.openModuleTips(140);
  frames(2);
  expect([dot.visible, parent.visible, leaf.visible]).toEqual([true, true, true]);
});

test("a page's button in the bottom bar isn't lit by a locked tab", () => {
  RedManager.isModuleOpen = (moduleId) => moduleId !== ModuleId.Career.id;
  RedManager.addMap("V_Fashion", ["V_Fashion_7"]);
  RedManager.updateValue("V_Fashion_7", true);
  frames(2);
  // M_PlayBarHead shows that the flag itself is on; only M_MainPlayer stays off while Career is
  // locked.
  expect((["M_PlayBarHead", "M_MainPlayer"] as const).map(RedManager.getTips)).toEqual([true, false]);
});

test("a red-dot marker belongs to one key, shows its state at once, and is dropped when its screen is gone", () => {
  RedManager.updateValue("test_A", true);
  frames(1);
  const dot = marker("test_A");
  expect(dot.visible).toBe(true);
  // Moves the marker to another key, whose state, off, is shown at once.
  RedManager.register("test_B", dot);
  expect(dot.visible).toBe(false);
  RedManager.updateValue("test_A", false);
  frames(1);
  // The one call came from registering for test_B; turning off test_A no longer reaches the
  // marker.
  expect(dot.changes).toBe(1);
  RedManager.updateValue("test_B", true);
  frames(1);
  expect(dot.visible).toBe(true);
  RedManager.register("", dot);
  expect(dot.visible).toBe(false);
  dot.changes = 0;
  RedManager.updateValue("test_B", false);
  frames(1);
  expect(dot.changes).toBe(0);

  const gone = marker("test_C");
  // From here on the manager must leave the marker alone, even though its key lights up.
  gone.isDisposed = true;
  RedManager.updateValue("test_C", true);
  frames(1);
  expect(gone.changes).toBe(0);
});

test("a parent red dot that gets new children is no longer lit by the old ones", () => {
  RedManager.updateValue("test_new", true);
  frames(1);
  RedManager.addMap("test_parent", ["test_old"]);
  // Replaces the earlier children instead of adding to them. test_new was lit before it became a
  // child and counts nevertheless.
  RedManager.addMap("test_parent", ["test_new"]);
  frames(1);
  expect(RedManager.getTips("test_parent")).toBe(true);
  RedManager.updateValue("test_new", false);
  RedManager.updateValue("test_old", true);
  frames(1);
  expect(RedManager.getTips("test_parent")).toBe(false);

  RedManager.updateValue("test_new", true);
  frames(1);
  RedManager.removeMap("test_parent");
  RedManager.updateValue("test_new", false);
  // The former child ends up lit, so a parent that was still linked to it would be lit too.
  RedManager.updateValue("test_new", true);
  frames(1);
  expect(RedManager.getTips("test_parent")).toBe(false);
});

test("the state of a parent red dot is up to date before its marker is", () => {
  const dot = marker("M_MAIL");
  // Together with V_MAIL_NEW this queues 50 changes. After one tick the parent's state is already
  // on, while its marker follows a tick later.
  for (let key = 1; key < 50; key++) RedManager.updateValue(`test_${key}`, true);
  RedManager.updateValue("V_MAIL_NEW", true);
  frames(1);
  expect([RedManager.getTips("M_MAIL"), dot.visible]).toEqual([true, false]);
  frames(1);
  expect(dot.visible).toBe(true);
});

test("an error in one red-dot marker doesn't affect the others", () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const broken = marker("test_A");
  // Replaced only after registering, which calls setVisible itself, so that the error occurs
  // during the tick.
  broken.setVisible = () => {
    throw new Error("broken");
  };
  RedManager.updateValue("test_A", true);
  RedManager.updateValue("test_B", true);
  frames(1);
  expect(RedManager.getTips("test_B")).toBe(true);
  // The error is logged once and doesn't escape from the tick.
  expect(log).toHaveBeenCalledOnce();
  log.mockRestore();
});

test("red-dot changes that are queued at a restart don't reach the next player", () => {
  RedManager.updateValue("test_A", true);
  // No tick has passed, so the change to test_A is still waiting when the manager is cleared.
  RedManager.clear();
  RedManager.start();
  RedManager.updateValue("test_B", true);
  frames(1);
  expect([RedManager.getTips("test_A"), RedManager.getTips("test_B")]).toEqual([false, true]);
});

test("red dots for daily things light once a day, those for one-time things until their screen was opened", () => {
  // One hour before midnight at UTC+8. Only Date is faked, and the ticks still come from frames.
  vi.useFakeTimers({ toFake: ["Date"], now: Date.parse("2024-06-03T23:00+08:00") });
  const check = (key: RedKey, clear?: boolean) => {
    RedManager.checkDayRed(key, clear);
    frames(1);
    return RedManager.getTips(key);
  };
  // The calls run in order: the first lights the dot, the second clears it, and the third finds it
  // cleared for this day.
  expect([check("test_day"), check("test_day", true), check("test_day")]).toEqual([true, false, false]);
  vi.setSystemTime(Date.parse("2024-06-04T00:00+08:00"));
  expect(check("test_day")).toBe(true);

  RedManager.checkOnceRed("test_once");
  frames(1);
  expect(RedManager.getTips("test_once")).toBe(true);
  // Clears through checkDayRed as well. Afterwards something is stored under the key, and
  // checkOnceRed leaves the dot off.
  check("test_once", true);
  RedManager.checkOnceRed("test_once");
  frames(1);
  expect(RedManager.getTips("test_once")).toBe(false);
  expect(FileCacheManager.getStringForKey("test_once", "")).not.toBe("");
});

test("news shows as the badge 新 up to the home screen, unless something is also waiting there", () => {
  // The marker needs an icon here, because news is told from an ordinary dot by an icon address
  // that ends in "New".
  const dot = Object.assign(marker("M_PLAYER"), { icon: "" });
  const turn = (change: () => void) => {
    change();
    frames(2);
    return { isLit: dot.visible, isNews: dot.icon.endsWith("New") };
  };
  expect(turn(() => RedManager.updateNews("V_Fashion_ACTIVE_2", true))).toEqual({
    isLit: true,
    isNews: true,
  });
  expect(turn(() => RedManager.updateValue("V_MAIL_NEW", true))).toEqual({ isLit: true, isNews: false });
  expect(turn(() => RedManager.updateValue("V_MAIL_NEW", false))).toEqual({ isLit: true, isNews: true });
  // An ordinary value on the same key takes precedence over its news.
  expect(turn(() => RedManager.updateValue("V_Fashion_ACTIVE_2", true))).toEqual({
    isLit: true,
    isNews: false,
  });
  // Taking back the news also puts out the ordinary value set under this key just before.
  expect(turn(() => RedManager.updateNews("V_Fashion_ACTIVE_2", false)).isLit).toBe(false);
});

test("the home screen shows its five most urgent red dots, and the next one when one of them goes out", () => {
  // Six lit dots for five places: one Growth, one Offer and four Ready.
  const kinds = [HomeDot.Growth, HomeDot.Offer, ...Array(MAX_HOME_DOTS - 1).fill(HomeDot.Ready)];
  const dots = kinds.map((kind, i) => {
    const dot = { isDisposed: false, visible: false, setVisible: (isOn = true) => void (dot.visible = isOn) };
    RedManager.register(`test_home${i}`, withHomeDotLimit(dot, kind));
    RedManager.updateValue(`test_home${i}`, true);
    return dot;
  });
  const shown = () => dots.map(({ visible }) => visible);
  frames(1);
  // The four Ready dots and the Growth one fill the places, so the Offer, the least urgent, is
  // left out.
  expect(shown()).toEqual([true, false, true, true, true, true]);
  // The home screen reuses buttons, so the kind of a red dot can change.
  withHomeDotLimit(dots[1], HomeDot.Ready);
  // Wrapping a mark again changes its kind without adding a second mark. The first dot is now the
  // only Offer among five Ready ones and loses its place.
  withHomeDotLimit(withHomeDotLimit(dots[0], HomeDot.Ready), HomeDot.Offer).setVisible();
  expect(shown()).toEqual([false, true, true, true, true, true]);
  RedManager.updateValue("test_home3", false);
  frames(1);
  // With the fourth dot out, a place is free and the Offer moves up.
  expect(shown()).toEqual([true, true, true, false, true, true]);
  for (const dot of dots) dot.isDisposed = true;
});

test("the same home buttons keep their red dots when the row is rearranged", () => {
  const dots = Array.from({ length: MAX_HOME_DOTS + 1 }, () => ({
    isDisposed: false,
    visible: false,
    setVisible(isOn = true) {
      this.visible = isOn;
    },
  }));
  // Gives the buttons new keys in the given order and returns the letters of those whose dot
  // shows, from first to last.
  const fillRow = (keys: string[]) => {
    const row = dots.map((dot) => withHomeDotLimit(dot, HomeDot.Ready));
    for (const mark of row) RedManager.register("", mark);
    for (const [i, key] of keys.entries()) RedManager.register(`test_row${key}`, row[i]);
    return keys.filter((_, i) => dots[i].visible).join("");
  };
  for (const key of "abcdef") RedManager.updateValue(`test_row${key}`, true);
  frames(1);
  expect(fillRow([..."abcdef"])).toBe("abcde");
  // The same five keys stay lit in their new order, and f, which was left out before, stays out
  // even on the first button.
  expect(fillRow([..."fbdace"])).toBe("bdace");
  for (const dot of dots) dot.isDisposed = true;
});

test("a red dot on a hidden button doesn't count towards the home screen's limit", () => {
  let isUp = false;
  const dots = Array.from({ length: MAX_HOME_DOTS + 1 }, (_, i) => {
    const dot = { isDisposed: false, visible: false, setVisible: (isOn = true) => void (dot.visible = isOn) };
    // The first dot is lit, but isUp reports its button as hidden, so the other five take all the
    // places.
    withHomeDotLimit(dot, HomeDot.Ready, i === 0 ? () => isUp : undefined).setVisible();
    return dot;
  });
  const shown = () => dots.map(({ visible }) => visible);
  expect(shown()).toEqual([false, true, true, true, true, true]);
  isUp = true;
  // Changing isUp alone notifies nobody, so the choice has to be made again explicitly. The first
  // dot then takes a place, and the last of the equally urgent ones loses its own.
  refreshHomeDots();
  expect(shown()).toEqual([true, true, true, true, true, false]);
  for (const dot of dots) dot.isDisposed = true;
});
