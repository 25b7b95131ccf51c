/*
 * Checks the windows and bubbles that explain things to the player: item sources, item details,
 * hints, help texts, skill descriptions and the skill preview. The tests share one client, started
 * from the "fresh" state and sent home after each test. Most of them open a real screen through it
 * and read back texts, positions or pages, while the tests of `sectionsOf` and `describeSkill`
 * call the function directly. What a test changes outside the client, such as the host or the
 * stage's size, it has to restore itself. The expected texts and pixel numbers depend on the
 * config tables and on a stage of 720 by 1280.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { ConfigManager, ViewManager } from "#core";
import {
  DynamicConfigData,
  describeSkill,
  GameResType,
  ItemsUtil,
  ItemTips,
  ItemType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  RollTips,
} from "#game";
import { host, setHost } from "#host";
import { playing } from "../../../../../tests/client";
import { stage } from "../../../../main/stage";
import { sectionsOf } from "../../UI/Tips/helpViews";

const client = playing("fresh");
afterEach(() => client.goHome());

/**
 * The amount has to exceed what the fresh player owns, or the window would not speak of a
 * shortage.
 */
const gold = { type: GameResType.Money, code: MoneyType.Gold, amount: 1e12 };
/**
 * The first item of that type in the table stands for the whole type. If the table has none, the
 * code is 0.
 */
const itemOf = (kind: ItemType) => ({
  type: GameResType.Item,
  code: Object.values(DynamicConfigData.t_item).find(({ type }) => type === kind)?.code ?? 0,
});

test("a player without enough gold sees its sources: a locked one says why, an unlocked one opens its screen", async () => {
  const { t_item, t_itemSource } = DynamicConfigData;
  const sources = (t_item[gold.code].source ?? []).map((id) => t_itemSource[id]);
  // Takes an index into `sources`. The window may list its rows in another order, so the row is
  // found by the source's name before its button is tapped.
  const go = (index: number) => {
    const place = sources.findIndex((_, row) =>
      client.texts("ItemNotEnoughView", `win.list_source.${row}`).includes(sources[index].name),
    );
    return client.tap("ItemNotEnoughView", `win.list_source.${place}.btn_go`);
  };
  // A locked source is one whose module gives a text here. The table must hold at least one, as
  // the next line reads the entry at this index.
  const locked = sources.findIndex(({ module }) => ModuleUtil.getModuleOpenTips(module));
  const why = ModuleUtil.getModuleOpenTips(sources[locked].module);

  ModelManager.PlayerModel.isCostEnough([gold]);
  await client.screen("ItemNotEnoughView");
  await client.wait(0.5);
  expect(client.texts("ItemNotEnoughView")).toEqual(
    expect.arrayContaining(["金币不足，可在以下途径获取", why]),
  );
  await go(locked);
  // A tap on the locked source closes the window too, but leads to a message with the reason
  // instead of a screen.
  expect([client.isSeen("ItemNotEnoughView"), client.text().includes(`${why}开启`)]).toEqual([false, true]);

  // The hint lies under the sources when the main window is chosen. Going there has to close it as
  // well, and must run the callback exactly once.
  const callFunc = vi.fn();
  await client.open("GameHintView", { desc: "stands before the furnace" });
  await client.open("ItemNotEnoughView", { ...gold, callFunc });
  await go(sources.findIndex(({ module }) => module === ModuleId.mainWindow.id));
  expect([client.isSeen("GameHintView"), callFunc.mock.calls.length]).toEqual([false, 1]);
});

test("event times are shown in the player's own time zone, both in windows and in text bubbles", async () => {
  const home = host;
  // Runs even if an expectation fails. Otherwise the later tests would go on with a changed time
  // zone.
  onTestFinished(() => setHost(home));
  // The texts are read from `Desc` again after the host was replaced, because the times in them
  // depend on the zone in force when they are read.
  const read = (hoursFromUtc: number) => {
    setHost({ ...home, hoursFromUtc: () => hoursFromUtc });
    const { help_ArenaDesc, arena_dailyMail, WarriorSpirit_str20 } = DynamicConfigData.Desc;
    return [help_ArenaDesc, arena_dailyMail, WarriorSpirit_str20].map((text) => text.slice(0, 24));
  };
  // The server's times are those at UTC+8. At UTC+1 they are seven hours earlier, so 23:59 becomes
  // 16:59, while the third text must stay as it is.
  const atServer = read(8);
  expect(read(1)).toEqual([
    "1.每周两轮：周日23:00至周三17:00，周",
    atServer[1].replace("23:59", "16:59"),
    atServer[2],
  ]);
  // UTC-5 is 13 hours behind the server, so the times expected below are 12:30 and 21:00 there.
  // 12:30 falls on the evening before, at 23:30.
  setHost({ ...home, hoursFromUtc: () => -5 });
  await client.open("GuildActivityEnterView");
  expect(client.text("GuildActDayView")).toContain("23:30 和 8:00");
  client.close("GuildActivityEnterView");
});

test("the window with an item's sources says that it is missing only if it is, not if the player just asks where to get more", async () => {
  const headlines: string[] = [];
  // The first call passes the huge amount too, but through the function that just shows an item,
  // so its headline must not mention a shortage. Of the two direct calls, amount 0 can't be short
  // and the other one is.
  for (const ask of [
    () => RollTips.showItemTips(gold),
    () => ViewManager.open("ItemNotEnoughView", { ...gold, amount: 0 }),
    () => ViewManager.open("ItemNotEnoughView", gold),
  ]) {
    ask();
    await client.wait(0.5);
    // `showItemTips` picks the window itself, so the name is taken from the last visible view. The
    // cast only serves the typed path to the headline.
    const view = client.visibleViews().at(-1) as "ItemNotEnoughView";
    headlines.push(client.text(view, "win.txt_headline"));
    await client.close(view);
  }
  const [open, short] = ["金币可在以下途径获取", "金币不足，可在以下途径获取"];
  expect(headlines).toEqual([open, open, short]);
  // Owning none of an item is the hardest case: even then, a mere look at it must not call it
  // missing. The item needs sources, or there would be no such headline.
  const unowned = Object.values(DynamicConfigData.t_item).find(
    ({ code, source }) =>
      source?.length && Number(ItemsUtil.ownedAmount({ type: GameResType.Item, code })) === 0,
  )!;
  RollTips.showItemTips({ type: GameResType.Item, code: unowned.code });
  await client.wait(0.5);
  expect(client.text("NewItemTipsView", "win.txt_headline")).toBe(`${unowned.name}可在以下途径获取`);
  await client.close("NewItemTipsView");
});

test("a tap on an item opens the window registered for its type, or else the standard one", async () => {
  const own = vi.fn();
  // A registered function takes the place of a window. It gets the item as it was passed, and an
  // object about it of which only the type is compared here.
  ItemTips.register(ItemType.RolePieces, own);
  ItemTips.show(itemOf(ItemType.RolePieces));
  expect(own.mock.calls).toMatchObject([[itemOf(ItemType.RolePieces), { type: ItemType.RolePieces }]]);
  for (const [type, screen] of [
    [ItemType.Skill, "SkillTipsView"],
    [ItemType.Role, "PlayerTipsView"],
    [ItemType.Normal, "ItemTipsView"],
  ] as const) {
    ItemTips.show(itemOf(type));
    await client.screen(screen);
    await client.close(screen);
  }
});

// The last two targets are so close to an edge that a centred bubble would stick out of the
// screen.
test.each([
  ["below a target in the upper half", { x: 360, y: 200 }, "up"],
  ["above a target in the lower half, inside the left edge", { x: 40, y: 1000 }, "down"],
  ["inside the right edge", { x: 680, y: 1000 }, "down"],
] as const)("a text bubble opens %s, and points at its target", async (_case, pos, pointer) => {
  const { ui } = await client.open("GameTipsView", {
    desc: "字".repeat(12),
    pos,
    size: { width: 64, height: 64 },
  });
  const { x, y, width, height } = ui.bubble;
  const tip = pointer === "up" ? ui.bubble.ui.pointerUp : ui.bubble.ui.pointerDown;
  // The bubble may be shifted to stay on the screen, but the middle of its pointer must still be
  // at the target's x. At x 40, the bubble moves right and the pointer stays at 40.
  expect([ui.bubble.pageOf("pointer"), x + tip.x + tip.width / 2]).toEqual([pointer, pos.x]);
  expect([x >= 0, x + width <= 720]).toEqual([true, true]);
  // `pos` is the target's centre. Half of its height is 32, which leaves a gap of 10 to the
  // bubble. Below y 200 the bubble starts at 242, and above y 1000 it ends at 958.
  expect(pointer === "up" ? y - pos.y : pos.y - y - height).toBe(42);
});

test.each(["GameTipsView", "ItemTipsView"] as const)("%s closes when the device is rotated", async (name) => {
  // Restores the size that the other tests count on, even if this one fails.
  onTestFinished(() => stage.fit(720, 1280));
  // One object serves both windows: the item for `ItemTipsView`, the text and position for
  // `GameTipsView`.
  await client.open(name, { ...gold, desc: "here", pos: { x: 360, y: 200 } });
  await client.wait(1);
  expect(client.isSeen(name)).toBe(true);
  stage.fit(720, 1600);
  await client.wait(0.1);
  expect(client.isSeen(name)).toBe(false);
});

test("a long text bubble wraps and stays on the screen, and a tap closes it", async () => {
  const { ui } = await client.open("GameTipsView", { desc: "字".repeat(700), pos: { x: 360, y: 660 } });
  // The bubble is too high for the space above its target, so its top is held at the screen's
  // edge.
  expect([ui.bubble.y, ui.bubble.width <= 720]).toEqual([0, true]);
  await client.tap(ui.blackBg);
  expect(client.isSeen("GameTipsView")).toBe(false);
});

// In the first text, `\\n` is a backslash and an n, which must come out as a real line break. Text
// before the first title gets a section with an empty title. In the last case a closing mark has
// no partner, and just the text up to the first closing mark is kept, without a title.
test.each([
  [
    "two sections with titles",
    "[title]A[/title]a[title]B[/title]b\\nc",
    [
      ["A", "a"],
      ["B", "b\nc"],
    ],
  ],
  [
    "text before the first title",
    "x[title]A[/title]a",
    [
      ["", "x"],
      ["A", "a"],
    ],
  ],
  ["incomplete marks", "[title]A[/title]a[/title]b", [["", "A"]]],
])("a help text is split into sections: %s", (_case, text, sections) => {
  expect(sectionsOf(text).map(({ title, content }) => [title, content])).toEqual(sections);
});

// The second number is the end of the scroll range: 0 means that the text fits.
test.each([
  [3, 0],
  [40, 740],
])("a hint of %i lines can be scrolled by %i, down to its last line", async (lines, maxScroll) => {
  const { ui } = await client.open("GameHintView", { desc: Array(lines).fill("line").join("\n") });
  expect(ui.win.ui.page.scrollPane?.maxY).toBe(maxScroll);
});

test.each([
  [3, 540, false],
  [80, 858, true],
])("the list for a help text of %i lines is %i high", async (lines, height, scrolls) => {
  RollTips.showGameHelp("line\n".repeat(lines));
  const { list, btn_close } = (await client.screen("GameHelpView")).ui.win.ui;
  expect([list.height, (list.scrollPane?.maxY ?? 0) > 0]).toEqual([height, scrolls]);
  await client.tap(btn_close);
  expect(ViewManager.isOpenView("GameHelpView")).toBe(false);
});

// At level 2 with three hits, (150 + 10) * 3 / 100 gives 4.8. Level 0 counts as level 1, so it
// gives 150 * 3 / 100 = 4.5. Without damage of its own, the skill takes the numbers of its buff:
// at level 3, (1000 + 2 * 100) / 100 = 12. A text without a placeholder stays unchanged.
test.each([
  [{ hitNum: 3 }, 2, "4.8%"],
  [{ hitNum: 3 }, 0, "4.5%"],
  [{ hitNum: 2 }, 1, "3%"],
  [{ initialDamage: 0, addBuff: "[7]" }, 3, "12%"],
  [{ initialDamage: 0, skillDesc: "as it is" }, 3, "as it is"],
])("a skill with %o is described at level %i as: %s", (own, level, description) => {
  const any = DynamicConfigData.t_skill[300_001];
  // Whatever table is asked for, the answer is this one, so buff 7 exists regardless of the real
  // config.
  const tables = vi.spyOn(ConfigManager, "get").mockReturnValue({ 7: { buffEffect1: "[1,1000,100]" } });
  const skill = { ...any, skillDesc: "%s%%", initialDamage: 150, upgradeDamage: 10, addBuff: "", ...own };
  const described = describeSkill(skill, level);
  // Restored before the comparison, so that a wrong description doesn't leave the mock in place
  // for later tests.
  tables.mockRestore();
  expect(described).toBe(description);
});

test.each([
  [3, "lit lit lit lit lit", "same"],
  [5, "purple purple lit lit lit", "changes"],
])("at star %i the preview shows the next star at which the skill changes", async (star, slots, figure) => {
  // Stars 1 to 4 have skill a, 5 and 6 have b, and 7 has c, the only one with another
  // `modelAnimation`. From star 3 the next change is at 5, which lights five slots. From star 5 it
  // is at 7, where the two stars beyond five turn the first two slots purple and the figure
  // changes.
  const [a, b, c] = Object.values(DynamicConfigData.t_SkillEquip).map(({ skill }) => skill);
  const rows = [a, a, a, a, b, b, c].map((id, i) => ({
    star: i + 1,
    skillId: [id],
    modelAnimation: `${id === c}`,
  }));
  const configs = { 1: Object.fromEntries(rows.map((row) => [row.star, row])) };
  const { step } = (await client.open("AttrNextPreView", { configs, curId: 1, star })).ui.win.ui;
  const shown = step.ui.list_star.getRows().map((slot) => slot.pageOf("state"));
  expect([shown.join(" "), step.pageOf("figure")]).toEqual([slots, figure]);
});
