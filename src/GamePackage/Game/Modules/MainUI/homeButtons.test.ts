/** Each button in `screens` opens a screen that can be closed again, or tells the player why it doesn't. */
import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { UIComponent, type UIObject } from "#uikit";
import { playing } from "../../../../../tests/client";
import { shownView, tapPointOf } from "../../../../../tests/driver/visibleUi";

const client = playing("fresh");

/**
 * Compared by identity before and after a tap to see whether a window has opened or closed.
 */
const front = () => ModelManager.GuideModel.getTopView()?.window;
/**
 * For an object that can't be tapped, `tapPointOf` gives a string instead of a point.
 */
const isInReach = (object: UIObject) => typeof tapPointOf(object) !== "string";
const withDescendants = (object: UIObject): UIObject[] => [
  object,
  ...(object instanceof UIComponent ? object.children.flatMap(withDescendants) : []),
];
/**
 * Back buttons are recognized by these names alone, wherever they are nested in a window.
 */
const BACK_BUTTONS = ["closeButton", "btn_close", "btnClose", "btnSuo", "btn_back"];

/**
 * Each function fetches its buttons anew. The test goes through them by index, so the order must
 * stay the same from call to call.
 */
const screens: Record<string, () => Promise<UIObject[]>> = {
  async home() {
    const { ui } = await client.screen("MainUIView");
    const [buttonArea, head, equipment] = [ui.MainUIMutual.ui, ui.MainUIAvatar.ui, ui.equipPanel.ui];
    const bar = ui.mainBottom.ui;
    return [
      ...[
        buttonArea.list_center,
        buttonArea.list_showMutual,
        buttonArea.list_btns,
        buttonArea.list_fixed,
        bar.list_mainBtns,
      ].flatMap((list) => list.children),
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
        equipment.mainEquipBigItem1,
        equipment.mainEquipBigItem2,
        equipment.mainEquipBigItem3,
        equipment.equipTemp1,
        equipment.equipTemp2,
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

/** Returns what is wrong, if anything. */
async function checkButton(button: UIObject, home: Views["MainUIView"]) {
  // The texts are read before the tap, so that a toast counts as an answer only if it says
  // something that wasn't there yet.
  const [before, read] = [front(), client.texts()];
  await client.tap(button);
  await client.wait(0.6);
  if (front() === before)
    return shownView("RollTipsView") && client.texts("RollTipsView").some((text) => !read.includes(text))
      ? undefined
      : "does nothing";
  // Up to three taps may lead back, which leaves room for windows that lie on each other. If home
  // isn't in front after the third, the button is at fault.
  for (let taps = 0; front()?._viewName !== "MainUIView"; taps++) {
    const { view, _viewName: name } = front() ?? {};
    const bar = home.ui.mainBottom;
    const parts = [view, bar].flatMap((part) => (part ? withDescendants(part) : []));
    // A page of the bottom bar may have no back button. Then its chosen tab is tapped, but as the
    // last resort, after the named buttons.
    const chosenPage = parts.find(
      (part) => part instanceof UIComponent && part.getController("chooseCtrl")?.selectedIndex === 1,
    );
    const back = [...parts.filter((part) => BACK_BUTTONS.includes(part.name)), chosenPage].find(
      (part) => part && isInReach(part),
    );
    if (!back || taps > 2) return `has no way back from ${name}`;
    await client.tap(back);
    await client.wait(0.3);
  }
  // Home can be in front again while its bottom bar is hidden or covered, which would leave the
  // player stuck.
  return isInReach(home.ui.mainBottom.ui.list_mainBtns) ? undefined : "has lost the bottom bar";
}

test.each([
  ["fresh", "home"],
  ["fresh", "menu"],
  ["everything", "home"],
  ["everything", "menu"],
  ["everything", "territory"],
])("all buttons work for the player %s on the screen %s", async (player, screen) => {
  const home = await client.enter(player);
  await client.stopFighting();
  await client.wait(1);
  // Faults are collected and compared at the end, so one run names every broken button.
  const faults: string[] = [];
  let checked = 0;
  // `buttons` is replaced after each check, and the loop's end follows the length of the new list.
  for (let place = 0, buttons = await screens[screen](); place < buttons.length; place++) {
    const button = buttons[place];
    if (!isInReach(button)) continue;
    const name = `${place} ${button.name} ${button.text}`;
    const fault = await checkButton(button, home);
    if (fault) faults.push(`${name} ${fault}`);
    checked++;
    await client.goHome();
    // If the old toast were still there, the same message from the next button wouldn't count as
    // new.
    await client.until(() => !client.isSeen("RollTipsView", "node_root"), "the toast to go");
    buttons = await screens[screen]();
  }
  expect(faults).toEqual([]);
  // Without this, a screen on which no button can be reached would pass.
  expect(checked).toBeGreaterThan(2);
});
