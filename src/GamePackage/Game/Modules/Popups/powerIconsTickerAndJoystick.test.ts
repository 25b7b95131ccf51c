/*
 * Plays the animated parts that lie over other screens, among them the combat power pop-up, flying
 * icons and the joystick, and checks what they show at given moments. Most tests create a part
 * with `onTop`, hand it to its binder or module, let time pass on the client and then read
 * positions, texts or calls. The waits are chosen just before and just after an expected change,
 * so a changed duration in an effect can break a test.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { CacheManager, LayerDepth, SoundManager, UISoundType, ViewManager } from "#core";
import {
  BindManager,
  CodeType,
  FightAttrType,
  type FlightLayer,
  IconFlyUtil,
  JoystickModule,
  MoneyType,
  RollTips,
} from "#game";
import { createPart, type DesignPath, type Part } from "#uikit";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");

/**
 * Puts a part on the top layer without a view around it. The disposal is registered here, so it
 * also happens when the test fails, and the next test finds the layer without it.
 */
function onTop<A extends DesignPath>(address: A): Part<A> {
  const part = createPart(address);
  part.belong = "IconFlyUtil";
  ViewManager.getParentLayer(LayerDepth.Top).addChild(part);
  onTestFinished(() => part.dispose());
  return part;
}

/** Requested skeletons never finish loading. */
function loseSkeletons() {
  // Kept before the spy takes its place; calling `CacheManager.getCacheData` inside the mock would
  // call the mock again without end. Other kinds of data still load as usual.
  const { getCacheData } = CacheManager;
  const loading = vi
    .spyOn(CacheManager, "getCacheData")
    .mockImplementation((path, kind, ...more) =>
      kind === "skeleton" ? () => {} : getCacheData(path, kind, ...more),
    );
  onTestFinished(() => loading.mockRestore());
}

const power = () => client.texts("FightPointAddView");

test("the combat power pop-up and the level-up effect continue even if their animation never loads", async () => {
  loseSkeletons();
  const settled = vi.fn();
  const effect = BindManager.bindUpgradeEffect(onTop("UIPublic_Window/UpgradeEffect"));
  effect.setCompleteCallBack(settled);
  effect.run({ runTransitionClose: () => 3 }, "UI/UpLevel/title.png");
  RollTips.showPlayerAddFightPointNew(1, 2);
  // Both effects have to last beyond 1.9 seconds and end by 2.9, though no animation ever reports
  // that it has finished.
  await client.wait(1.9);
  expect([client.isSeen("FightPointAddView"), settled.mock.calls.length]).toEqual([true, 0]);
  await client.wait(1);
  expect([client.isSeen("FightPointAddView"), settled.mock.calls.length]).toEqual([false, 1]);
});

test("combat power counts up with a sound and down without; the pop-up stays until the last change has been shown", async () => {
  const sounds = vi.spyOn(SoundManager, "playUISound");
  // Equal values, here given as strings, open nothing, and the call says so with false.
  expect(RollTips.showPlayerAddFightPointNew("1000", "1000")).toBe(false);
  RollTips.showPlayerAddFightPointNew("99999", "100001");
  await client.until(
    () => client.isSeen("FightPointAddView") && power().length > 2,
    "the text of the pop-up",
  );
  // The texts are the label, the number as it counts, and the size of the change: 100001 - 99999 =
  // 2. The count still stands at its start.
  expect(power()).toEqual(["战力", "99999", "2"]);
  await client.wait(1.2);
  // The end value 100001 is shortened to units of ten thousand, which gives 10万.
  expect(power()).toEqual(["战力", "10万", "2"]);
  // Arrives while the pop-up is still open, which then shows the fall as 1000 without a sign. The
  // one recorded sound belongs to the rise before it.
  RollTips.showPlayerAddFightPointNew("5000", "4000");
  await client.wait(1.2);
  expect(power()).toEqual(["战力", "4000", "1000"]);
  expect(sounds.mock.calls).toEqual([[UISoundType.Fight_Point_Add]]);
  await client.wait(0.6);
  expect(client.isSeen("FightPointAddView")).toBe(false);
});

test("a player whose combat power has increased sees the pop-up", async () => {
  // No pop-up is requested here, unlike above: it has to follow from the changed attribute alone.
  await client.command("AddAttr", FightAttrType.attack, 100_000);
  await client.screen("FightPointAddView");
  expect(client.find("FightPointAddView", "fightPoint.fightPoint").pageOf("upCtrl")).toBe("rise");
});

test("a level-up effect ignores taps at first, and calls back only once", async () => {
  const [host, settled] = [{ runTransitionClose: vi.fn(() => 1) }, vi.fn()];
  const effect = BindManager.bindUpgradeEffect(onTop("UIPublic_Window/UpgradeEffect"));
  effect.setCompleteCallBack(settled);
  effect.run(host, "UI/UpLevel/title.png");
  expect(effect.ui.$mask.touchable).toBe(false);
  // Lands while the mask can't be touched, so it must not close the effect. The effect then ends
  // by itself, and neither the host nor the callback may be called a second time.
  await client.tap(effect.ui.$mask);
  await client.wait(3);
  expect([host.runTransitionClose.mock.calls.length, settled.mock.calls.length]).toEqual([1, 1]);
});

test("flying icons reach their target, and nothing remains on their layer, also if they are cancelled", async () => {
  const layer: FlightLayer = onTop("UIPublic_Window/RollTipsListView");
  // The first child belongs to the layout itself; whatever comes after it is an icon in flight.
  const icons = () => layer.children.slice(1);
  // Counts icons, timers and tweens, since a forgotten timer or tween could still act on the layer
  // after the icons are gone.
  const left = () => [icons().length, layer.timerMap?.size, layer.tweenMap?.size];
  // Measures the icon's centre during the callback, because the icon has left the layer by the
  // time the test looks.
  const landed = vi.fn(() => icons()[0].localToGlobal(icons()[0].width / 2, icons()[0].height / 2));
  IconFlyUtil.flyAIconToPos(
    CodeType.MONEY,
    MoneyType.Gold,
    { x: 0, y: 900 },
    { x: 500, y: 40 },
    50,
    landed,
    layer,
  );
  await client.wait(0.9);
  expect(landed).not.toHaveBeenCalled();
  await client.wait(0.3);
  expect(landed.mock.results[0].value).toEqual({ x: 500, y: 40 });
  expect(left()).toEqual([0, 0, 0]);

  IconFlyUtil.flySpade(5, { x: 0, y: 900 }, 20, layer, true, { x: 0, y: 0 });
  await client.wait(0.5);
  expect(icons()).toHaveLength(5);
  IconFlyUtil.cancel(layer);
  expect(left()).toEqual([0, 0, 0]);

  // Cancelled at once this time, before any delay has passed. The short wait that follows would
  // reveal an icon that a leftover timer still adds.
  IconFlyUtil.flySpade(5, { x: 0, y: 900 }, 20, layer, true, { x: 0, y: 0 });
  IconFlyUtil.cancel(layer);
  await client.wait(0.2);
  expect(left()).toEqual([0, 0, 0]);
});

test("the ticker doesn't move with four lines, scrolls with five, and escapes markup in names", async () => {
  const board = BindManager.bindScrollRecordBoard(onTop("UIPublic/ScrollRecordBoard"));
  const add = (...names: string[]) => board.addRecord(names.map((playerName) => ({ playerName, code: 1 })));
  // Takes what stands before the first space of each line, so the names in this test can't contain
  // spaces. "[size=99]c" only comes back whole if its markup is shown as text.
  const names = () =>
    client
      .texts()
      .flatMap((text) => (text.includes(" 结识了") ? text.split(" ")[0] : []))
      .join(" ");
  add("a", "b", "[size=99]c", "d");
  await client.wait(2);
  expect(names()).toBe("a b [size=99]c d");
  add("e");
  await client.wait(2.9);
  // The letter right before the closing colour tag identifies a line, which turns "[size=99]c"
  // into c. After one step of 32, a has moved from the top to the end: bcdea.
  const lines = board.ui.list_desc.getRows().map(({ ui }) => ui.n0.text.match(/(\w)\[\/color/)?.[1]);
  expect([lines.join(""), board.ui.list_desc.scrollPane?.posY]).toEqual(["bcdea", 32]);
});

test.each([
  [{ x: 300, y: 0 }, 0, { x: 150, y: 0 }],
  [{ x: 0, y: 100 }, 90, { x: 0, y: 100 }],
])(
  "the joystick follows a drag of %o within its radius, and returns to its initial position",
  async (drag, angle, offset) => {
    const view = onTop("UIPublic/Joystick");
    const { joystick, joystick_touch } = view.ui;
    const home = { x: joystick.x, y: joystick.y };
    // Used as the body of the `moved` mock, so each event stores the knob's offset at that moment;
    // after the release it would be zero again. A drag of 300 is cut to 150, one of 100 stays as
    // it is. Downwards gives 90 degrees, since y grows towards the bottom.
    const away = () => ({ x: Math.round(joystick.x - home.x), y: Math.round(joystick.y - home.y) });
    const stick = new JoystickModule(view);
    const [moved, released] = [vi.fn(away), vi.fn()];
    stick.on(JoystickModule.JoystickMoving, moved);
    stick.on(JoystickModule.JoystickUp, released);
    await client.drag(joystick_touch, drag);
    await client.wait(0.4);
    expect([moved.mock.lastCall, moved.mock.results.at(-1)?.value]).toEqual([[angle], offset]);
    expect([released.mock.calls.length, away(), joystick.selected]).toEqual([1, { x: 0, y: 0 }, false]);
  },
);
