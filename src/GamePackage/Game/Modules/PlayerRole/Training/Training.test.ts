/*
 * Checks the price formula directly and the training panel through a simulated client with taps,
 * holds and guide events. The tests share one client, so levels and gold carry over from one to
 * the next and their order matters. Spies on the sound, the popup and the requests show what a
 * touch set off. The last test enters as another player.
 */
import { afterEach, beforeAll, expect, test, vi } from "vitest";
import { Dispatcher, SoundManager, UISoundType } from "#core";
import { DynamicConfigData, FightAttrType, MoneyType, RollTips } from "#game";
import { RPCReq } from "#net";
import { playing } from "../../../../../../tests/client";
import { AttributeTraining } from "./AttributeTraining";
import { priceInBand } from "./trainingPrice";

/**
 * Running a test alone or moving it can change its result, because later tests rely on what
 * earlier ones bought.
 */
const client = playing("fresh");
const { attack, hp, hpRecover } = FightAttrType;
const card = (id: 1 | 2 | 3) => client.find("MainUIView", `trainPanel.training.attUpItem_${id}`);
/**
 * A new object each time is enough, as the level is read from the model.
 */
const level = (id: FightAttrType) => new AttributeTraining(id).level;
const setGold = async (amount: number) => {
  await client.command("Bag", 4, MoneyType.Gold);
  await client.give("Gold", amount);
};
beforeAll(() => client.stopFighting());
// Above all, the faked `RPCReq.send` must not reach the tests that follow it.
afterEach(() => vi.restoreAllMocks());

// Row two takes two steps from level 1: 999 × 1.001² = 1000.998…, which gives 1000. Row four
// doubles three times, hence the factor 8, and its last digit would be lost in a plain number.
test.each([
  ["the first level of a price range", 500n, 11_000, 1, 500n],
  ["the price is rounded down", 999n, 10_010, 3, 1000n],
  ["a base price of 10000 never grows", 10_000n, 12_000, 9, 10_000n],
  ["a price too large for a number", 10n ** 22n + 1n, 20_000, 4, 8n * 10n ** 22n + 8n],
])("price of a training level: %s", (_case, base, costGoldParam, level, price) =>
  expect(priceInBand(base, { minLevel: 1, costGoldParam }, level)).toBe(price),
);

test("a guide's hand at a training card disappears with the first tap; taps buy levels while there is gold", async () => {
  // The event carries the id as a string, which the panel has to convert.
  Dispatcher.dispatchEvent("Attr_Guide_CLick", String(attack));
  await client.wait(0.5);
  expect(card(attack).ui.hand.visible).toBe(true);
  const [before, power] = [card(attack).ui.txt_name.text, client.power()];
  // The taps go on until the gold is gone, so the expectation below covers both bought levels and
  // the "short" colour.
  for (let taps = 0; taps < 3; taps++) await client.tap(card(attack).ui.btn_upgrade);
  expect([level(attack), client.money("Gold"), card(attack).ui.hand.visible]).toEqual([3, 0, false]);
  expect(card(attack).pageOf("colorCtrl")).toBe("short");
  expect(card(attack).ui.txt_name.text).not.toBe(before);
  expect(client.power()).toBeGreaterThan(power);
  expect(client.text("MainUIView", "trainPanel.training.fire.txt_percent")).not.toBe("0.0%");
});

// Relies on the levels bought in the test before: attack is ahead of hit points by now.
test("a guide that names no attribute points at the training of the basic attribute with the lowest level", async () => {
  Dispatcher.dispatchEvent("Attr_Guide_CLick", 0);
  await client.wait(0.5);
  // Attack has a higher level, and recovery is still locked.
  expect([1, 2, 3].filter((id) => card(id as 1 | 2 | 3).ui.hand.visible)).toEqual([hp]);
});

test("without gold a tap on a training card plays the error sound once, however long it is", async () => {
  // The spy still calls the real method and only records it.
  const sound = vi.spyOn(SoundManager, "playUISound");
  // Longer than the hold delay, so the first step runs, buys nothing and stays silent. The sound
  // comes from the tap that the touch then counts as.
  await client.longPress(card(attack).ui.btn_upgrade, 0.4);
  expect(sound.mock.calls.filter(([kind]) => kind === UISoundType.Click_Up_Fail)).toHaveLength(1);
});

test("a locked training card explains why, also after a long tap", async () => {
  await client.longPress(card(hpRecover).ui.btn_upgrade, 0.2);
  // The text must appear twice: as the label on the card, and as the message that the tap shows.
  // `[\s\S]*` also spans line breaks between them.
  expect(client.text()).toMatch(/生命10级时解锁[\s\S]*生命10级时解锁/);
});

test("holding a training card buys levels until the gold is used up, and one popup shows the total change", async () => {
  // Exactly the price of twelve levels. Hit points are at level 1 here, so the hold must end at
  // level 13 with no gold left.
  await setGold(Number(new AttributeTraining(hp).getCostGold(12)));
  const popup = vi.spyOn(RollTips, "showPlayerAddFightPointNew");
  await client.longPress(card(hp).ui.btn_upgrade, 2);
  expect([level(hp), client.money("Gold")]).toEqual([13, 0]);
  expect(popup).toHaveBeenCalledOnce();
  // Recovery needs hit points at level 10, and 13 is past that.
  expect(card(hpRecover).pageOf("stateCtrl")).toBe("open");
});

test("on a slow connection the popup about purchased training levels waits for the last reply", async () => {
  await setGold(1e12);
  // Kept as a string, the form in which the popup receives it.
  const power = String(client.power());
  const popup = vi.spyOn(RollTips, "showPlayerAddFightPointNew");
  client.sandbox.setFaults({ slow: 300 });
  await client.longPress(card(hp).ui.btn_upgrade, 2);
  // Gives the delayed replies time to arrive before the popup is checked.
  await client.wait(1);
  client.sandbox.setFaults({ slow: 0 });
  // One call that spans the whole change; a popup before the last reply would show a lower final
  // power.
  expect(popup.mock.calls).toEqual([[power, String(client.power())]]);
});

test("holding a training card for longer buys two and then three levels at a time, and stops when the finger is lifted", async () => {
  await setGold(1e15);
  const sent = vi.spyOn(RPCReq, "send");
  // Has to last beyond five seconds, when the steps begin to buy three levels.
  await client.longPress(card(hp).ui.btn_upgrade, 6);
  // Requests without a `level` field are dropped.
  const counts = sent.mock.calls.flatMap(([, body]) => ("level" in body ? body.level : []));
  // Keeps a count only where it differs from the one before: 1, 1, 2, 2, 3 becomes 1, 2, 3. The
  // first is always kept, since there is nothing before it.
  expect(counts.filter((count, i) => count !== counts[i - 1])).toEqual([1, 2, 3]);
  const reached = level(hp);
  // A hold that kept running would raise the level during this second.
  await client.wait(1);
  expect(level(hp)).toBe(reached);
});

test("if the server rejects a request while a training card is held, the purchases stop", async () => {
  // Refuses every request at once, without a reply from the server. The card needs gold left from
  // the tests before, or it would send no request at all.
  const send = vi.spyOn(RPCReq, "send").mockImplementation((_name, _body, _onOk, onRefused) => {
    onRefused?.({} as never);
  });
  await client.longPress(card(attack).ui.btn_upgrade, 1);
  expect(send.mock.calls.filter(([name]) => name === "Role_AttrLevelUp")).toHaveLength(1);
});

test("the purchases of a held training card stop when the finger slides off it, and when the panel closes", async () => {
  const boughtBy = async (touch: () => Promise<void>) => {
    const before = level(attack);
    await touch();
    return level(attack) - before;
  };
  const button = card(attack).ui.btn_upgrade;
  // A small move stays on the button and serves as the measure for the move that leaves it.
  const stayed = await boughtBy(() => client.drag(button, { x: 0, y: 20 }));
  expect(await boughtBy(() => client.drag(button, { x: 0, y: -170 }))).toBeLessThan(stayed);
  // Closes the panel early in the four-second hold below, so only a few purchases can happen.
  setTimeout(() => client.find("MainUIView", "trainPanel.btn_close").fireClick(), 400);
  expect(await boughtBy(() => client.longPress(button, 4))).toBeLessThan(10);
});

test("the hand that points at a training card for a main task appears with the task, and disappears with it", async () => {
  await client.enter("fresh2");
  // Task 2 is skipped because the panel shows no hand for it.
  const task = Object.values(DynamicConfigData.t_Task).find(({ id, tag }) => id > 2 && tag === attack);
  // The task after it must take the hand away from the attack card.
  for (const [id, isShown] of [
    [task?.id ?? 0, true],
    [(task?.id ?? 0) + 1, false],
  ] as const) {
    await client.command("Task", id);
    await client.wait(0.5);
    expect([id, card(attack).ui.hand.visible]).toEqual([id, isShown]);
  }
});
