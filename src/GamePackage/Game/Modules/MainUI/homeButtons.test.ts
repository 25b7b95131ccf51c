/** Checks that every home button opens a screen that can be closed again, or tells the player why it doesn't. */
import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { UIComponent, type UIObject } from "#uikit";
import { playing } from "../../../../../tests/client";
import { shownView, tapPointOf } from "../../../../../tests/driver/visibleUi";

const client = playing("fresh");

const front = () => ModelManager.GuideModel.getTopView()?.window;
const isInReach = (object: UIObject) => typeof tapPointOf(object) !== "string";
const below = (object: UIObject): UIObject[] => [
  object,
  ...(object instanceof UIComponent ? object.children.flatMap(below) : []),
];
const WAYS_BACK = ["closeButton", "btn_close", "btnClose", "btnSuo", "btn_back"];

/** For each screen whose buttons are checked: a function that opens the screen and returns its buttons. */
const halls: Record<string, () => Promise<UIObject[]>> = {
  async home() {
    const { ui } = await client.screen("MainUIView");
    const [sky, head, shelf] = [ui.MainUIMutual.ui, ui.MainUIAvatar.ui, ui.equipPanel.ui];
    const bar = ui.mainBottom.ui;
    return [
      ...[sky.list_center, sky.list_showMutual, sky.list_btns, sky.list_fixed, bar.list_mainBtns].flatMap(
        (list) => list.children,
      ),
      ...[
        head.avatar.ui.avatorBtn,
        head.money1,
        head.money2,
        ui.titlePanel,
        ui.btnAttrs,
        ui.btnPlan,
        bar.MainUIChat.ui.chatCom,
      ],
      ...[
        shelf.mainEquipBigItem1,
        shelf.mainEquipBigItem2,
        shelf.mainEquipBigItem3,
        shelf.equipTemp1,
        shelf.equipTemp2,
      ],
      ...ui.equipMakeItem.children.filter(({ name }) => /^btn|LevelBtn$/.test(name)),
    ];
  },
  async menu() {
    const { ui } = await client.open("PlayerLeftBarView");
    return [ui.headInfo, ...ui.list_menu.children];
  },
  async territory() {
    const { ui } = await client.open("TerritoryView");
    return ui.cmp.children.filter(({ name }) => name.startsWith("btn_"));
  },
};

/** Taps a button and returns what is wrong, if anything. */
async function walkThrough(door: UIObject, home: Views["MainUIView"]) {
  const [before, read] = [front(), client.texts()];
  await client.tap(door);
  await client.wait(0.6);
  if (front() === before)
    return shownView("RollTipsView") && client.texts("RollTipsView").some((text) => !read.includes(text))
      ? undefined
      : "does nothing";
  for (let taps = 0; front()?._viewName !== "MainUIView"; taps++) {
    const { view, _viewName: name } = front() ?? {};
    const bar = home.ui.mainBottom;
    const parts = [view, bar].flatMap((part) => (part ? below(part) : []));
    const chosenPage = parts.find(
      (part) => part instanceof UIComponent && part.getController("chooseCtrl")?.selectedIndex === 1,
    );
    const back = [...parts.filter((part) => WAYS_BACK.includes(part.name)), chosenPage].find(
      (part) => part && isInReach(part),
    );
    if (!back || taps > 2) return `has no way back from ${name}`;
    await client.tap(back);
    await client.wait(0.3);
  }
  return isInReach(home.ui.mainBottom.ui.list_mainBtns) ? undefined : "has lost the bottom bar";
}

test.each([
  ["fresh", "home"],
  ["fresh", "menu"],
  ["everything", "home"],
  ["everything", "menu"],
  ["everything", "territory"],
])("all buttons work for the player %s on the screen %s", async (player, hall) => {
  const home = await client.enter(player);
  await client.stopFighting();
  await client.wait(1);
  const faults: string[] = [];
  let walked = 0;
  for (let place = 0, doors = await halls[hall](); place < doors.length; place++) {
    const door = doors[place];
    if (!isInReach(door)) continue;
    const name = `${place} ${door.name} ${door.text}`;
    const fault = await walkThrough(door, home);
    if (fault) faults.push(`${name} ${fault}`);
    walked++;
    await client.goHome();
    await client.until(() => !client.isSeen("RollTipsView", "node_root"), "the toast to go");
    doors = await halls[hall]();
  }
  expect(faults).toEqual([]);
  expect(walked).toBeGreaterThan(2);
});
