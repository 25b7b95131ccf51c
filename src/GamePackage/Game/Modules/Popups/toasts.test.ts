/*
 * Checks the short messages called toasts, the texts made from server errors, and the pop-ups
 * about changed attributes. The tests share one client, and `closeAll` runs after each of them,
 * because a toast left over would be counted in the next one. Most of them show something, wait
 * for part of a second or more, and compare what is visible then, so the waits are tuned to how
 * long a toast stays.
 */
import { afterEach, expect, test } from "vitest";
import { RollTipsUtil } from "#core";
import { Alert, DynamicConfigData, ErrorCode, MoneyType, RollTips } from "#game";
import { playing } from "../../../../../tests/client";
import { serverErrorText } from "../../UI/Toasts/serverErrors";

const client = playing("oneHour");
afterEach(() => RollTipsUtil.closeAll());

/**
 * The game may show texts of its own, so the messages to be counted start with this word.
 */
const toasts = () => client.texts().filter((text) => text.startsWith("toast"));

test("the text of a server error depends on its code, its details and the request", () => {
  const { ShowItemNotEnough, Common_NotOpen, ParamError } = ErrorCode;
  const { desc } = DynamicConfigData.ErrorCodeDict[ShowItemNotEnough];
  // Numeric details are taken as an item's code, and its name is put before the description. A
  // code without an item, as in the next case, is returned as it came.
  expect(serverErrorText({ repError: ShowItemNotEnough, repErrorStr: String(MoneyType.Gold) })).toBe(
    `金币${desc}`,
  );
  expect(serverErrorText({ repError: ShowItemNotEnough, repErrorStr: "987654" })).toBe("987654");
  // Without details, this error has no text at all.
  expect(serverErrorText({ repError: Common_NotOpen })).toBeUndefined();
  expect(serverErrorText({ repError: Common_NotOpen, repErrorStr: "x" })).toBeDefined();
  expect(serverErrorText({ repError: ParamError, rpcName: "Bag_UseItem" })).toBe("参数错误__Bag_UseItem");
  // For a code that isn't in the table, the details are dropped and the number is shown.
  expect(serverErrorText({ repError: 987_654, repErrorStr: "x" })).toBe("erroe code = 987654");
});

test("a toast that is shown again while it is still visible appears once, but stays longer", async () => {
  // The repeats span 2.1 seconds in all, and the one toast must still be there at the end.
  for (let taps = 0; taps < 3; taps++) {
    RollTips.show("toast locked");
    await client.wait(0.7);
  }
  expect(toasts()).toEqual(["toast locked"]);
  RollTips.show("toast other");
  RollTips.show("toast locked");
  await client.wait(0.2);
  // A repeat is merged only with the newest toast. Once another one came in between, the same text
  // appears a second time.
  expect(toasts()).toEqual(["toast locked", "toast other", "toast locked"]);
});

test("over a window, a toast stands below the window's picture, and at the foot it stays on the screen", async () => {
  // Returns the toast's top and bottom edge on the stage. It closes the toast afterwards, so that
  // the next call can't find the old one.
  const place = async (show: () => void) => {
    show();
    await client.wait(1);
    const toast = client.find("RollTipsView", "node_root")!;
    const { y } = toast.localToGlobal(0, 0);
    RollTipsUtil.closeAll();
    return { top: y, foot: y + toast.height };
  };
  const atHome = await place(() => RollTips.show("toast"));
  await client.open("BagView");
  const overWindow = await place(() => RollTips.show("toast"));
  const below = await place(() => RollTips.showAtFoot("toast"));
  await client.goHome();
  const { height } = (await client.screen("MainUIView")).view!;
  expect(atHome.foot).toBeLessThan(height / 2);
  expect(overWindow.top).toBeGreaterThan(atHome.foot);
  expect(below.top).toBeGreaterThan(overWindow.foot);
  expect(below.foot).toBeLessThanOrEqual(height);
});

test("queued toasts are shown at fixed intervals, the first one at once, also after the queue was cleared", async () => {
  // Toast 2 is due at 0.3 seconds. At 0.4 only toast 3 is still waiting, so clearing drops just
  // that one, and the toasts already on the screen stay.
  RollTips.setRollTipsQueueInterval(0.3);
  for (const text of ["toast 1", "toast 2", "toast 3"]) RollTips.add2RollTipsQueue(text);
  await client.wait(0.2);
  expect(toasts()).toEqual(["toast 1"]);
  await client.wait(0.2);
  RollTips.clearRollTipsQueue();
  RollTips.add2RollTipsQueue("toast 4");
  await client.wait(0.5);
  expect(toasts()).toEqual(["toast 1", "toast 2", "toast 4"]);
});

test("a list of toasts keeps the newest fifteen, accepts more while it is open, and closes after the last one", async () => {
  RollTips.showTipsList(Array.from({ length: 16 }, (_, i) => `toast ${i + 1}`));
  await client.wait(1);
  // Of sixteen entries, the oldest, "toast 1", is dropped.
  expect([toasts().length, toasts()[0]]).toEqual([15, "toast 2"]);
  // An entry can also be a list of texts, shown side by side in one toast. It must outlast the
  // first fifteen, which are gone 1.6 seconds later.
  RollTips.showTipsList([["toast", "late"]]);
  await client.wait(1.6);
  expect(client.texts("RollTipsListView")).toEqual(["toast", "late"]);
  await client.wait(1);
  expect(client.isSeen("RollTipsListView")).toBe(false);
});

test("pop-ups about changed attributes only show the first ten attributes", async () => {
  // Attribute 11 is past the first ten, so the window doesn't even open.
  RollTips.showAttrTips({}, { 11: { value: 5 } });
  expect(client.isSeen("AttrTipsView")).toBe(false);
  // The old values come first, then the new ones. Attribute 1 had none and counts from 0, so it
  // shows +4. Attribute 2 is unchanged and left out, and 3 falls from 100 to 90.
  RollTips.showAttrTips(
    { 2: { value: 7 }, 3: { value: 100 } },
    { 1: { value: 4 }, 2: { value: 7 }, 3: { value: 90 } },
  );
  await client.wait(0.5);
  expect(client.texts("AttrTipsView")).toEqual(["攻击 +4", "生命恢复 -10"]);
  await client.wait(2);
  expect(client.isSeen("AttrTipsView")).toBe(false);
});

test("a toast doesn't cover a question, whichever opens first", async () => {
  await client.open("BagView");
  // The result is dropped, not awaited, since nobody answers the question here.
  const ask = () => void Alert.show({ text: "question", type: "yes_no" });
  const tell = () => RollTips.show("toast");
  for (const steps of [
    [ask, tell],
    [tell, ask],
  ]) {
    for (const step of steps) {
      step();
      await client.wait(0.3);
    }
    const toast = client.find("RollTipsView", "node_root")!;
    const { top } = client.find("AlertView", "frame");
    // The toast's lower edge on the stage must not reach below the top of the question's frame.
    expect(toast.localToGlobal(0, toast.height).y).toBeLessThanOrEqual(top);
    RollTipsUtil.closeAll();
    await client.close("AlertView");
  }
  await client.goHome();
});
