/*
 * Tests the guide editor through its screen, in a running game with a player who isn't new to it.
 * Each test opens the editor, works on the rows of the tree and the input fields, and then checks
 * the loaded tables, the running guide or the exported files. Rows are counted over the visible
 * tree: while all steps are closed, row 0 is step 1, and once it is opened, row 1 is its first
 * record.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { ViewManager } from "#core";
import { DynamicConfigData, GlobalUtil, ModelManager } from "#game";
import { KitEvent } from "#uikit";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");
/**
 * Exported files by name, caught here instead of being downloaded.
 */
const files = new Map<string, string>();

const firstGuide = () => DynamicConfigData.GuideConfig;
const notes = (step: number) => Object.values(firstGuide()[step]).map(({ desc }) => desc);
const row = (index: number) => client.find("GuideEditView", "$listContent.$treeList").getRows()[index].ui;
const type = (field: "desc" | "index" | "level" | "delay" | "textRect" | "node", text: string) =>
  client.type("GuideEditView", `$canshu.$${field}`, text);

/** The editor changes the loaded guide tables, so they are restored after each test. */
beforeEach(async () => {
  vi.spyOn(GlobalUtil, "download").mockImplementation((name, text) => void files.set(name, text));
  await client.enterNew("oneHour");
  await client.open("GuideEditView");
  const { GuideConfig, GuideConfig_module } = DynamicConfigData;
  const tables = [GuideConfig, GuideConfig_module];
  const copies = structuredClone(tables);
  return () => {
    // Writes the copies into the same table objects, because the game keeps using those. Whole
    // steps and guides are replaced, so records added inside them vanish as well.
    for (const [i, table] of tables.entries()) Object.assign(table, copies[i]);
  };
});

test("a record can be added to a guide between two others, but not at an invalid position", async () => {
  const [first, second] = notes(1);
  await client.tap(row(0).edit);
  await type("desc", '新的,"一步"');
  // The step has two records, so a new one may go to 1, 2 or 3, and these two places lie just
  // outside. The fields stay open after a refusal, so the next place can be typed at once.
  for (const place of ["0", "4"]) {
    await type("index", place);
    await client.tap("GuideEditView", "$canshu.$btn_data");
    expect(notes(1)).toEqual([first, second]);
  }
  await type("index", "2");
  await client.tap("GuideEditView", "$canshu.$btn_data");
  expect(notes(1)).toEqual([first, '新的,"一步"', second]);
  expect(client.isSeen("GuideEditView", "$canshu")).toBe(false);
});

test("saving a guide's record fills in defaults, and refuses a text without the size of its speech bubble; a target can be tested on the screen behind the editor", async () => {
  await client.tap(row(0).title);
  await client.tap(row(1).edit);
  await type("node", "nowhere");
  await client.tap("GuideEditView", "$canshu.$btn_testNode");
  expect(client.text()).toContain("节点不存在");
  await type("node", "btn_train");
  await client.tap("GuideEditView", "$canshu.$btn_testNode");
  await client.until(() => client.text().includes("找到节点"));
  await type("level", "");
  await type("delay", "0");
  await client.tap("GuideEditView", "$canshu.$btn_save");
  // This second save is refused, so the node typed after it must not reach the record: the check
  // below still expects "btn_train".
  await type("textRect", "");
  await type("node", "taskPanel");
  await client.tap("GuideEditView", "$canshu.$btn_save");
  expect(firstGuide()[1][1]).toMatchObject({
    node: "btn_train",
    level: 1,
    delay: null,
    winRect: "1,0,0,1,1",
  });
});

test("a guide is played with the edited record, and the editor opens again afterwards", async () => {
  await client.tap(row(0).title);
  await client.tap(row(1).edit);
  await type("node", "btn_train");
  await client.tap("GuideEditView", "$canshu.$btn_save");
  // Playing record 1 asks for index 0, the one before it, so the edited record is the first to
  // run.
  await client.tap(row(1).play);
  expect(ModelManager.GuideModel.curData?.node).toBe("btn_train");
  ViewManager.close("GuideView");
  await client.screen("GuideEditView");
});

test("the guide editor exports the notes as valid CSV, the first guide on its own, and the named guides together", async () => {
  // The comma requires quotes around the field in CSV, and the quotes inside it must be doubled.
  firstGuide()[1][2].desc = '新的,"一步"';
  await client.tap("GuideEditView", "$listContent.$getTextbt");
  expect(files.get("Guide.csv")?.split("\n")[1]).toBe('10102,"新的,""一步"""');
  await client.tap("GuideEditView", "$listContent.$savebt");
  expect(JSON.parse(files.get("GuideConfig.json") ?? "")).toEqual(firstGuide());
  const chooser = client.find("GuideEditView", "$listContent.$guideData");
  chooser.value = "skillLock";
  // The editor changes guides on this event, so the test sends it after setting the value.
  chooser.emit(KitEvent.StatusChanged);
  await client.tap("GuideEditView", "$listContent.$savebt");
  expect(JSON.parse(files.get("GuideConfig_module.json") ?? "")).toEqual(
    DynamicConfigData.GuideConfig_module,
  );
});

test("when a step of a guide is deleted, the later ones move up", async () => {
  // Taken before the deletion, because afterwards the same step is found at number 1.
  const second = firstGuide()[2];
  await client.tap(row(0).del);
  await client.tap("AlertView", "yesBtn");
  expect(firstGuide()).toEqual({ 1: second });
});

test("if the guide editor is opened for the second pair of tables (`role`), it says that they are missing", async () => {
  await client.close("GuideEditView");
  ViewManager.open("GuideEditView", { role: true });
  await client.until(() => client.text().includes("GuideConfigRole"));
  // The editor closes itself a frame after it has shown the message, so the check has to wait.
  await client.wait(0.2);
  expect(ViewManager.isOpenView("GuideEditView")).toBe(false);
});
