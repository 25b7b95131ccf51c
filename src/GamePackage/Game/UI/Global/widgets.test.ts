/*
 * Runs the shared widgets in a playing client and checks what their designs then show. `show`
 * builds a design and puts it on a layer of the screen; a test binds a widget to it, feeds it
 * data, taps or events, and compares texts, visibility and controller pages. Most tests gather
 * these in a small function such as `looks`, so that the same things are read again after each
 * change. Parts made by `show` are disposed after each test, while the one client serves the whole
 * file.
 */
import { afterEach, beforeAll, expect, test, vi } from "vitest";
import { ConfigManager, Dispatcher, LayerDepth, UIPackageManager, UiKitUtil, ViewManager } from "#core";
import { published } from "#engine";
import {
  BindManager as Bind,
  CostText,
  DynamicConfigData,
  FightAttrType,
  GameResType,
  ModelManager,
  MoneyType,
  RedManager,
} from "#game";
import { host, type MiniGameAppApi, setHost } from "#host";
import { createPart, type DesignPath, editing, UIComponent, type UIObject } from "#uikit";
import { removeItems } from "../../../../../sandbox/servers/core/bags";
import { sendLoginData } from "../../../../../sandbox/servers/core/sendLoginData";
import { playing } from "../../../../../tests/client";

const client = playing("fresh");
const { Money, Item } = GameResType;
const { Gold, Diamond } = MoneyType;
const [ORE, FEED, FRAGMENT, COAL] = [53003, 53001, 46001, 51002];
const made: UIObject[] = [];

function show<A extends DesignPath>(address: A) {
  const part = createPart(address);
  // Noted as soon as it is on the layer, so that `afterEach` can dispose of it even if the test
  // fails halfway.
  made.push(ViewManager.getParentLayer(LayerDepth.PopWindow).addChild(part));
  part.setPosition(60, 300);
  return part;
}

/**
 * The model changes before the event goes out, so a listener that reads the model finds the new
 * amount. Amounts too large for an exact number are passed as strings.
 */
function setMoney(money: MoneyType, amount: number | string) {
  ModelManager.PlayerModel.updateMoney(money, amount);
  Dispatcher.dispatchEvent("money_change", { [money]: true });
}

beforeAll(() => {
  // Taken before the spy is set, or the mock would call itself for the other tables.
  const { get } = ConfigManager;
  // ORE is an item's code and, through this row, also a mount's key, so one code can test both
  // kinds of cell.
  const mounts = { [ORE]: { color: 5, model: "horse" } };
  vi.spyOn(ConfigManager, "get").mockImplementation((name) =>
    name === "t_MountsModel" ? mounts : get(name),
  );
});

afterEach(async () => {
  // `splice(0)` empties the list while returning its parts, so none is disposed of twice.
  for (const part of made.splice(0)) part.dispose();
  await client.goHome();
});

test("a reused item cell shows nothing of its previous item", async () => {
  const view = show("UIPublic/ItemCell");
  const { iconLoader, frameLoader, txt_num, effectLoaderDown } = view.ui;
  const cell = Bind.bindItemCell(view);
  // Animated figures are told from the icon's other children by their `setAnimation`.
  const figures = () => iconLoader.node.children.filter((child) => "setAnimation" in child);
  const looks = () => [
    frameLoader.url.split("/").at(-1),
    txt_num.text,
    effectLoaderDown.visible,
    figures().length,
  ];

  // A fragment comes first because it sets a frame, a number, a glow and the split page, all of
  // which the next item must clear. The number is cut, not rounded: 234567 is 23.4567万 and shows
  // as 23.4万.
  cell.setData(FRAGMENT, Item, 234_567);
  await client.wait(0.2);
  expect([...looks(), view.pageOf("splitCtrl")]).toEqual(["itemFrame_7.png", "23.4万", true, 0, "yes"]);
  const fragment = iconLoader.texture;
  // Without an amount the cell shows 1. The old texture must be gone at once, so there is no wait
  // before the check.
  cell.setData(ORE);
  expect(iconLoader.texture).not.toBe(fragment);
  expect([...looks(), view.pageOf("splitCtrl")]).toEqual(["itemFrame_4.png", "1", false, 0, "no"]);

  cell.setMountData(ORE);
  const [mount] = figures();
  // The same mount again must keep its figure, not build a second one.
  cell.setMountData(ORE);
  expect([...looks(), iconLoader.url, figures()[0] === mount]).toEqual([
    "MountFrame_5.png",
    "",
    false,
    1,
    "",
    true,
  ]);
  cell.setWeaponData(ORE);
  expect([...looks(), iconLoader.url]).toEqual(["WeaponFrame_4.png", "", false, 0, "Icon/item/ore.png"]);
  // For this code the cell is expected to fall back to the help icon and the lowest frame, yet
  // still show the amount.
  cell.setData(987_654, Item, 3);
  expect([...looks(), iconLoader.url]).toEqual(["itemFrame_1.png", "3", false, 0, "ui://UIPublic/icon_help"]);
  cell.setData(0);
  expect([...looks(), iconLoader.visible]).toEqual(["emptyCell", "", false, 0, false]);
});

test("a tap on an item's cell first calls the cell's own handler, then opens the item's description, or reaches the parent", async () => {
  const row = show("UIPublic/Cell96");
  const onRow = vi.fn();
  row.addClickListener(onRow);
  const cell = Bind.bindItemCell(row.ui.itemCell);
  cell.setData(70001);
  // The first tap passes through the cell to the row. It is the only one that `onRow` counts, as
  // the two later taps end at the cell.
  cell.setClickable(false);
  await client.tap(row);
  cell.setClickable(true);
  // A handler that returns true has dealt with the tap, so no description opens; false lets it
  // open.
  cell.onClick = () => true;
  await client.tap(row);
  // Gives a window time to appear, since otherwise its absence would prove nothing.
  await client.wait(0.5);
  expect(client.isSeen("ChoseInfoView")).toBe(false);
  cell.onClick = () => false;
  await client.tap(row);
  const { win } = (await client.screen("ChoseInfoView")).ui;
  expect([win.ui.list_icon.numItems, onRow.mock.calls.length]).toEqual([3, 1]);
});

// Frames stop at 10: quality 12 has the frame of 10 and two stars for the rest.
test.each([
  [5, "colorBg5", "0", false],
  [12, "colorBg10", "2", true],
])("frame, stars and glow of a cell with equipment of quality %i", (quality, frame, stars, glows) => {
  const view = show("UIPublic/EquipItemCell");
  // Takes the first row of that quality instead of a fixed ID; the table must have one, or reading
  // `id` throws.
  const [{ id }] = Object.values(DynamicConfigData.t_Equip).filter((row) => row.quality === quality);
  const cell = Bind.bindEquipItemCell(view);
  const looks = () => [
    view.ui.frameLoader.url,
    view.pageOf("starCtrl"),
    view.ui.effectLoaderDown.visible,
    view.ui.txt_num.text,
  ];
  cell.setWearData({ id, type: 1, level: 7 });
  expect(looks()).toEqual([`Icon/equipItemFrame/${frame}.png`, stars, glows, "Lv.7"]);
  cell.setWearData(null);
  expect(looks()).toEqual(["Icon/equipItemFrame/colorBg0.png", "0", false, ""]);
});

// Each colour covers five points. A rating of 10 is the last of the second colour, with 10 - 5 = 5
// stars, and 11 starts the third with 11 - 10 = 1. Ratings of 0 and 16 lie just outside the range
// and show none.
test.each([
  [0, []],
  [2, ["gold", "gold"]],
  [10, Array(5).fill("cinnabar")],
  [11, ["violet"]],
  [16, []],
])("number and colour of the stars for a rating of %i", (rating, stars) => {
  const view = show("UIPublic/StarCom");
  Bind.bindStarCom(view).setData(rating);
  expect(view.ui.list.getRows().map((star) => star.pageOf("typeCtrl"))).toEqual(stars);
});

// The options are, in order, `needOnly`, `haveOnly`, `staysNormal` and the order of the two
// amounts. In the last row the player has 10^40 and needs one more, a difference that ordinary
// numbers would lose; 万亿 is 10^12, so three of them after 10000 make 10^40.
test.each([
  [12_000, 500, [], "500/12000", "enough"],
  [500, 500, [false, false, false, CostText.HeldFirst], "500/500", "enough"],
  [300, 500, [true], "500", "short"],
  [300, 500, [false, true, true], "300", "enough"],
  [300, 0, [], "0", "enough"],
  [`1${"0".repeat(40)}`, `1${"0".repeat(39)}1`, [false, true], "10000万亿万亿万亿", "short"],
] as const)(
  "the text and colour of a cost when the player has %s of %s",
  (held, need, options, text, colour) => {
    const view = show("UIPublic/CostItem");
    const [needOnly, haveOnly, staysNormal, order] = options;
    Bind.bindCostItem(view).setData(Money, Gold, need, needOnly, haveOnly, staysNormal, order);
    // The money changes after `setData`, so the cost must also have followed the event.
    setMoney(Gold, held);
    expect([view.ui.txt_num.text, view.pageOf("colorCtrl")]).toEqual([text, colour]);
  },
);

test("a tap on a price shows a description, but a price on a button lets the tap reach the button", () => {
  const [alone, onButton] = [show("UIPublic/CostItem"), show("UIPublic/EventPack").ui.btn_cost.ui.cost];
  // Both get the same data, so the difference can come only from where the price stands.
  for (const cost of [alone, onButton]) Bind.bindCostItem(cost).setData(Item, ORE, 5);
  expect([alone.touchable, onButton.touchable]).toEqual([true, false]);
});

test("costs are updated when their item changes, also if other items changed too", () => {
  const [button, row, money] = [
    show("UIPublic/CostButton"),
    show("UIPublic/CostRow"),
    show("UIPublic/MoneyItem"),
  ];
  const price = { type: Item, code: ORE, amount: 5 };
  Bind.bindCostButton(button).setData(price);
  Bind.bindCostRow(row).setData([price]);
  const held = Bind.bindMoneyItem(money);
  held.setData(ORE, Item);
  held.setMaxNum(5);
  const looks = () => [
    button.pageOf("colorCtrl"),
    row.ui.list.getItem(0)?.pageOf("colorCtrl"),
    money.ui.txt_num.text,
  ];
  expect(looks()).toEqual(["short", "short", "0/5"]);
  // ORE comes second, so a widget that looked just at the first change would stay at "short".
  const itemOpers = [FEED, ORE].map((code, id) => ({
    operType: 1,
    bagType: 1,
    item: { id, type: Item, code, amount: 5 },
  }));
  Dispatcher.dispatchEvent("Bag_ItemOpers", { reasonType: 0, itemOpers });
  expect(looks()).toEqual(["enough", "enough", "5/5"]);
});

test("a window's currency bar is updated, and a tap on the gold shows where to get more", async () => {
  const window = await client.open("BagView");
  // Reads the rows anew on each call, as `setMoneyType` changes which ones there are.
  const pills = () => window.ui.frame.ui.moneyComp.ui.list_money.getRows();
  const looks = () => pills().map(({ ui }) => [ui.title.text, ui.btn_add.visible]);
  setMoney(Gold, 234_567);
  setMoney(Diamond, 8);
  expect(looks()).toEqual([
    ["23.4万", true],
    ["8", true],
  ]);
  await client.tap(pills()[0].ui.icon);
  await client.screen("ItemNotEnoughView");
  expect(client.isSeen("ItemTipsView")).toBe(false);
  // Here the number of `Gold` is read as an item's code, not as a currency: the player has 0 of
  // it, and there is no button to get more.
  window.setMoneyType([{ type: Item, code: Gold }]);
  expect(looks()).toEqual([["0", false]]);
});

test("an attribute row shows what the next upgrade adds or removes, in the attribute's unit", () => {
  const view = show("UIPublic/AttrRow");
  // For this attribute 100 points are one percent: 1250 - 1000 = 250 gives +2.5%, and 900 - 1000 =
  // -100 gives -1%. An equal value leaves the text empty, hence the leading space in " none".
  const gains = [1250, 900, 1000].map((next) => {
    Bind.bindAttrRow(view).setData({ id: FightAttrType.crit, value: 1000, next });
    return `${view.ui.txt_gain.text} ${view.pageOf("change")}`;
  });
  expect(gains).toEqual(["+2.5% better", "-1% worse", " none"]);
});

test("a button's red dot hides its video icon, and can show a number", async () => {
  const view = show("UIPublic/DoubleRed");
  const dot = Bind.bindDoubleRed(view);
  dot.setData("test_red", "test_video");
  dot.setRedNumFn(() => 3);
  // Sets both sources, then waits a moment before reading what the dot shows. The number's page
  // goes with the red dot, not with the video icon.
  const setDots = async (red: boolean, video: boolean) => {
    RedManager.updateValue("test_red", red);
    RedManager.updateValue("test_video", video);
    await client.wait(0.1);
    return [view.ui.img_red.visible, view.ui.img_ad.visible, view.pageOf("showNum")];
  };
  expect([...(await setDots(true, true)), view.ui.txt_redNum.text]).toEqual([true, false, "yes", "3"]);
  expect(await setDots(false, true)).toEqual([false, true, "no"]);
  expect(await setDots(false, false)).toEqual([false, false, "no"]);
});

test("a switch reports taps and changes made in code", async () => {
  const view = show("UIPublic/SwitchButton");
  const [toggle, onChange] = [Bind.bindSwitchButton(view), vi.fn()];
  // The page is read inside the listener, so "1,on" also proves that the design had already
  // changed when the listener was called.
  toggle.addChangeListener((_event, index) => onChange(index, view.pageOf("switchCtrl")));
  await client.tap(view);
  await client.tap(view);
  toggle.setSelectedIndex(1);
  expect(onChange.mock.calls.join(" ")).toBe("1,on 0,off 1,on");
});

// Only the field at y 1000 is expected to raise `input_start`; the one at 300 raises just the
// other two.
test.each([
  [300, ["input_change", "input_end"]],
  [1000, ["input_start", "input_change", "input_end"]],
])("a line break ends the input in a field at y %i", (y, events) => {
  const view = show("UIPublic/TextArea");
  const { txt_input, title, txt_show } = view.ui;
  // A set keeps the order of first appearance and drops repeats, so several `input_change` events
  // count once.
  const [field, raised, listener] = [Bind.bindTextInput(view), new Set<string>(), { name: "keyboard" }];
  for (const event of ["input_start", "input_change", "input_end"])
    Dispatcher.addEventListener(event, (name) => raised.add(name), listener);
  const { editor } = editing;
  editing.editor = { open: () => ({ close() {} }) };
  view.y = y;
  field.setEnterExit(true);
  txt_input.requestFocus();
  txt_input.typed("abc\n");
  editing.editor = editor;
  Dispatcher.removeAllEventListener(listener);
  expect([field.getText(), txt_input.focused, title.visible, txt_show.visible]).toEqual([
    "abc",
    false,
    false,
    true,
  ]);
  expect([...raised]).toEqual(events);
});

test("buttons shown again return to their place in the row", () => {
  const view = show("UIPublic/ButtonList");
  const { btn_left, btn_right, list_btn } = view.ui;
  Bind.bindButtonList(view);
  btn_left.visible = false;
  expect(list_btn.children).toEqual([btn_right]);
  btn_left.visible = true;
  // The order matters: a button merely added at the end would come after `btn_right`.
  expect(list_btn.children.map(({ name }) => name)).toEqual(["btn_left", "btn_right"]);
});

test("a figure is built once per hero, is shown when complete, and opens the profile only of other players", async () => {
  const view = show("UIPublic/RoleModelItem");
  const { roleModel } = view.ui;
  const figure = Bind.bindRoleModelItem(view);
  figure.setData("jianke");
  const [body] = roleModel.node.children;
  // The same hero with other details keeps its body, and the figure is still transparent because
  // it isn't complete yet.
  figure.setData("jianke", 0, 7);
  expect([roleModel.node.children[0] === body, roleModel.alpha]).toEqual([true, 0]);
  // With the last argument true the body is replaced: the old one is no longer valid, and exactly
  // one child remains.
  figure.setData("jianke", 0, 0, undefined, true);
  await client.wait(1);
  expect([body.isValid, roleModel.node.children.length, roleModel.alpha]).toEqual([false, 1, 1]);

  const open = vi.spyOn(ModelManager.PlayerModel, "openPlayerInfo").mockImplementation(() => {});
  // The player's own ID and 0 must not open a profile, so the single call expected is the one for
  // 77.
  for (const player of [ModelManager.PlayerModel.userid, 0, 77]) {
    figure.setPlayer(1, player);
    await client.tap(view);
  }
  expect(open.mock.calls).toEqual([[1, 77]]);
});

test("the battery level is only read where the host app provides it, and only until the widget is removed", async () => {
  const elsewhere = show("UIPublic/BatteryInfoIcon");
  Bind.bindBatteryInfoIcon(elsewhere);
  expect(elsewhere.visible).toBe(false);

  // Each reading takes one level from the list. The first, -1, shows as 0; 80 follows after some
  // five seconds; 70 must still be there at the end, since the widget was disposed of before the
  // next reading.
  const [browser, view, levels] = [host, show("UIPublic/BatteryInfoIcon"), [-1, 80, 70]];
  const getBatteryInfo: MiniGameAppApi["getBatteryInfo"] = ({ success }) =>
    success?.({ level: levels.shift() ?? 0, isCharging: true });
  setHost({ ...browser, kind: "wechat", app: { getBatteryInfo } });
  Bind.bindBatteryInfoIcon(view);
  expect([view.ui.pg_level.value, view.ui.img_chargeIcon.visible]).toEqual([0, true]);
  await client.wait(5.2);
  expect(view.ui.pg_level.value).toBe(80);
  view.dispose();
  await client.wait(6);
  setHost(browser);
  expect(levels).toEqual([70]);
});

test("a player whose picture is missing in the storage has the default avatar", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const { iconLoader } = Bind.bindPlayerCell(show("UIPublic/PlayerCell")).setHead("lost.jpg").ui;
  await client.until(() => iconLoader.url === "Icon/head/10006.png", "the default avatar");
});

test("patch scripts can reach the widgets", () => {
  const names = ["CostBar", "CostButton", "CostIcon", "CostItem", "ItemCell", "ItemsUtil"] as const;
  const more = ["LihuiDisplay", "MoneyBar", "PlayerCell", "SkillCell", "TextInput"] as const;
  // Names that fail stay in the array, so a failure says which widgets can't be reached.
  expect([...names, ...more].filter((name) => published(name)?.name !== name)).toEqual([]);
});

test("patch scripts can create components by the names of their package and design", () => {
  const url = UIPackageManager.getUIURL("UIPublic", "ItemCell");
  for (const cell of [
    UIPackageManager.createGComponent("UIPublic", "ItemCell"),
    UiKitUtil.createObjectFromURL(url),
  ]) {
    expect(cell).toBeInstanceOf(UIComponent);
    cell?.dispose();
  }
});

test("after a reconnect, widgets show the server's amounts again", async () => {
  await client.setAmount(COAL, 7);
  await client.wait(0.5);
  const [cost, bar] = [show("UIPublic/CostItem"), show("UIPublic/MoneyBar")];
  Bind.bindCostItem(cost).setData(Item, COAL, 5);
  Bind.bindMoneyBar(bar).setData([{ type: Money, code: Diamond }]);
  const texts = () => [cost.ui.txt_num.text, bar.ui.list_money.getItem(0)?.ui.title.text];
  // Changes the diamonds only in the client. The login data then bring back the server's 0, while
  // the coal goes from 7 to 7 - 4 = 3.
  setMoney(Diamond, 4321);
  expect(texts()).toEqual(["5/7", "4321"]);
  client.onServer((player) => {
    removeItems(player, COAL, 4);
    sendLoginData(player);
  });
  await client.wait(0.5);
  expect(texts()).toEqual(["5/3", "0"]);
});

test("the seal of completion comes down only before the eyes of a player who has just reached it", () => {
  const view = show("UIPublic/CompletionSeal");
  const seal = Bind.bindCompletionSeal(view);
  const flourish = vi.spyOn(view.getTransition("set")!, "play");
  // The sword is complete when first seen, and later follows the incomplete shield; neither is an
  // achievement just made. Only the step after the loop, where the shield itself goes from
  // incomplete to complete, plays the transition.
  for (const [isComplete, subject] of [
    [true, "sword"],
    [false, "shield"],
    [true, "sword"],
    [false, "shield"],
  ] as const) {
    seal.setData(isComplete, subject);
    expect(view.visible).toBe(isComplete);
  }
  expect(flourish).not.toHaveBeenCalled();
  seal.setData(true, "shield");
  expect(flourish).toHaveBeenCalledOnce();
});
