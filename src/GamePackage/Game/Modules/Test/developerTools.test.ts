/*
 * Tests the tools for developers: keyboard shortcuts, test buttons in item descriptions and the
 * window for help texts. The client runs on a fake device whose `onKey` collects the game's
 * listeners, and `press` calls them as a real keyboard would. Since listeners are added at login,
 * tests that depend on this log in again with `comeBack`.
 */
import { afterEach, expect, test, vi } from "vitest";
import { ViewManager } from "#core";
import { Clock } from "#engine";
import { GlobalUtil, ModelManager, RollTips } from "#game";
import type { KeyPress } from "#host";
import { playing } from "../../../../../tests/client";
import { AppConfig } from "../../../../main/AppConfig";
import { globals } from "../../../../main/globals";

/**
 * Holds the listeners that are registered now. The game removes its own through the function that
 * `onKey` returns.
 */
const listeners = new Set<(press: KeyPress) => boolean>();

const client = playing("oneHour", {
  device: {
    onKey(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  },
});

afterEach(() => {
  vi.restoreAllMocks();
  return client.goHome();
});

/** Returns whether the game has handled the key. */
function press(key: string, held: Partial<KeyPress> = {}) {
  const results = [...listeners].map((listener) => listener({ key, alt: false, ctrl: false, ...held }));
  return results.includes(true);
}

test("keys open the tools, go back and change the game's speed, also after a second login", async () => {
  // If the first login's listener survived this, each key would act twice and the list of toasts
  // below would be longer.
  await client.comeBack();
  press("F1");
  await client.screen("CardTestView");
  press("Escape");
  await client.wait(0.5);
  press("F2");
  // Counted from 0, row 4 of the menu is the one for help texts.
  await client.tap("GMView", "btlist.4");
  await client.screen("GameHelpTestView");
  // The menu closes itself when a tool is chosen.
  expect(ViewManager.getView("GMView")).toBe(false);

  const toasts = vi.spyOn(RollTips, "show");
  for (const key of ["F8", "F8", "F7", "F7", "F7"]) press(key);
  // At 1 the step is 0.1, above it 1. The third F7 would lead from 1 to 0.9, and the second from
  // 1.1 to 0.1; both end at the limit of 1.
  expect(toasts.mock.calls.flat()).toEqual(["倍速x1.1", "倍速x2.1", "倍速x1.1", "倍速x1", "倍速x1"]);
  expect(Clock.timeScale).toBe(1);

  const log = vi.spyOn(console, "log").mockReturnValue();
  press("F2", { alt: true });
  press("F2", { alt: true });
  // Filtered, because other code may log in the meantime.
  expect(log.mock.calls.flat().filter((line) => /消息打印/.test(line))).toEqual([
    "开启消息打印",
    "关闭消息打印",
  ]);
  // Two presses have switched the log off again. "g" counts as handled even though no guide is
  // running, while "x" belongs to no shortcut.
  expect([AppConfig.printMsg, press("g"), press("x")]).toEqual([false, true, false]);
});

test("a release build ignores shortcuts, and its item descriptions have no test buttons", async () => {
  // The flag has to be set before the login, because the controller reads it once, in `init`.
  globals.__IS_RELEASE__ = true;
  await client.comeBack();
  expect(press("F1")).toBe(false);
  await client.open("SkillTipsView", { code: skill() });
  expect(client.isSeen("SkillTipsView", "testAdd.btn_add1")).toBe(false);
  // The flag is global, so the following tests would find no test buttons if it stayed on.
  globals.__IS_RELEASE__ = false;
  await client.comeBack();
});

/**
 * Finds an item of a skill that the account doesn't own yet. The account must lack at least one,
 * or this throws.
 */
const skill = () =>
  Object.values(ModelManager.SkillEquipModel.rows).find(({ itemId }) => client.ownedAmount(itemId) === 0)!
    .itemId;

test("the test buttons in an item's description give more of the item", async () => {
  const code = skill();
  await client.open("SkillTipsView", { code });
  await client.tap("SkillTipsView", "testAdd.btn_add2");
  await client.until(
    () => ModelManager.SkillEquipModel.owned.length > 0 && client.text().includes("执行成功"),
  );
  await client.open("ItemTipsView", { type: 2, code: 2 });
  // Read before the tap, as the account already has some diamonds; the third button adds 100 of
  // them.
  const diamonds = client.money("Diamond");
  await client.tap("ItemTipsView", "testAdd.btn_add3");
  await client.until(() => client.money("Diamond") === diamonds + 100);
});

test("a help text is copied in the format of the tables", async () => {
  const copied = vi.spyOn(GlobalUtil, "copyTextToClipboard").mockResolvedValue();
  await client.open("GameHelpTestView");
  (await client.screen("GameHelpTestView")).ui.field.ui.txt_content.text = "一\n二";
  await client.tap("GameHelpTestView", "list_btn.1");
  // The copy holds a backslash and an "n" in place of the line break.
  expect(copied.mock.calls[0][0]).toBe("一\\n二");
  await client.tap("GameHelpTestView", "list_btn.0");
  // The preview gets the text with its real line break.
  expect((await client.screen("GameHelpView"))._args.desc).toBe("一\n二");
});
