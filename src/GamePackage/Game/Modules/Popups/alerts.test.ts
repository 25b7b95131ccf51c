/*
 * Puts questions to a running client through `Alert.show` and checks when they open, close, call
 * back or stay muted. `ask` shows a question, gives it half a second, and returns the first open
 * view of the expected class, whose `ui` the tests then tap. The tests share one client, so
 * whatever alert a test leaves open is closed before the next begins.
 */
import { afterEach, expect, test, vi } from "vitest";
import { type View, ViewManager } from "#core";
import { Alert, GameResType, ModelManager, MoneyType, type Question } from "#game";
import { UIComponent } from "#uikit";
import { DAY, playing } from "../../../../../tests/client";
import { AlertInputComfirmView, AlertView, AlertViewCost } from "../../UI/Alerts/alertViews";

const client = playing("oneHour");
afterEach(() => Alert.closeAll());

async function ask<Kind extends View>(kind: new () => Kind, question: Question) {
  Alert.show(question);
  await client.wait(0.5);
  const [alert] = ViewManager.viewsOf(kind);
  return alert;
}

test("a question is only muted by ticking the box and confirming, and only for the day", async () => {
  const question = { text: "?", type: "yes_no", check: true, alertType: "rare", onYes: vi.fn() };
  // The box is ticked in both rounds. That the alert opens again in the second proves that
  // refusing doesn't mute it; only the second round calls `onYes`, with true for the ticked box.
  for (const button of ["noBtn", "yesBtn"] as const) {
    const { ui } = await ask(AlertView, question);
    await client.tap(ui.checkBox);
    await client.tap(ui[button]);
  }
  expect(question.onYes.mock.calls).toEqual([[true]]);
  expect([Alert.show(question), Alert.isShowView()]).toEqual([undefined, false]);
  await client.skip(DAY);
  expect(Alert.show(question)).toBeDefined();
});

test("only one alert with the same id can be open; after it has closed in any way, the id can be used again", async () => {
  const question = { text: "?", id: 7, onClose: vi.fn() };
  const first = await ask(AlertView, question);
  expect(Alert.show(question)).toBe(first);
  ViewManager.closeTopView();
  expect([Alert.isShowView(), question.onClose.mock.calls.length]).toEqual([false, 1]);

  const second = await ask(AlertView, question);
  Alert.close(second._viewName);
  // Still 1: `closeTopView` called `onClose`, but closing by name through `Alert.close` doesn't.
  expect([Alert.isShowView(), question.onClose.mock.calls.length]).toEqual([false, 1]);

  Alert.show(question);
  await client.comeBack();
  expect(Alert.isShowView()).toBe(false);
});

test("closing the server's notice also removes it from the player's model", async () => {
  ModelManager.PlayerModel.TipsNotifyId = Alert.show("notice") ?? false;
  // Closing an unrelated alert must leave the notice's entry in the model alone.
  Alert.show("other")?.[0].closeView();
  expect(ModelManager.PlayerModel.TipsNotifyId).not.toBe(false);
  await client.tap(ViewManager.viewsOf(AlertView)[0].ui.okBtn);
  expect(ModelManager.PlayerModel.TipsNotifyId).toBe(false);
});

test("the alert grows with its text; one too long for the screen scrolls, and its buttons stay usable", async () => {
  const { frame, label } = (await ask(AlertView, { text: "line\n".repeat(8) })).ui;
  // The frame adds a fixed 182 around the text, so a label 200 high needs a frame of 382.
  expect(frame.height).toBe(label.height + 182);
  Alert.closeAll();

  const onOk = vi.fn();
  const { ui } = await ask(AlertView, { text: "line\n".repeat(200), onOk });
  const scrollArea = ui.label.parent ?? new UIComponent();
  expect(ui.frame.y).toBeGreaterThan(0);
  expect(scrollArea.y + scrollArea.height).toBeLessThan(ui.okBtn.y);
  await client.drag(scrollArea, { x: 0, y: -300 });
  expect(scrollArea.scrollPane?.posY).toBeGreaterThan(200);
  await client.tap(ui.okBtn);
  expect(onOk).toHaveBeenCalled();
});

test("a question with a price opens a cost alert, which has closed when it calls back", async () => {
  const cost = [{ type: GameResType.Money, code: MoneyType.Diamond, amount: 123 }];
  // Records whether an alert is still showing at the moment of the call; checking after the tap
  // couldn't tell which came first.
  const onYes = vi.fn(() => Alert.isShowView());
  const { ui } = await ask(AlertViewCost, {
    text: "?",
    type: "yes_no",
    cost,
    needCostBar: true,
    input: true,
    onYes,
  });
  expect(client.texts()).toContain("123");
  await client.tap(ui.yesBtn);
  expect(onYes).toHaveReturnedWith(false);
});

test("an input alert is only confirmed with exactly the digits shown, including leading zeros", async () => {
  const onYes = vi.fn();
  const chance = vi.spyOn(Math, "random").mockReturnValue(0);
  // Not awaited yet: `ask` runs up to its first `await` right away, so the digits are drawn while
  // `Math.random` gives 0. The real function is back before any time passes for the rest of the
  // client.
  const asked = ask(AlertInputComfirmView, { text: "type %s", type: "yes_no", input: true, onYes });
  chance.mockRestore();
  const { ui } = await asked;
  expect(ui.label.text).toBe("type 0000");
  for (const typed of ["", "0", " 0000", "0000"]) {
    // Checked before each attempt, so it also proves that the attempt before was refused. The
    // space in " 0000" must not be trimmed away, and "0" must not count as the number 0000.
    expect([onYes.mock.calls, Alert.isShowView()]).toEqual([[], true]);
    ui.txt_input.typed(typed);
    await client.tap(ui.yesBtn);
  }
  expect(onYes).toHaveBeenCalledOnce();
  expect(client.text()).toContain("数字不对");
});
