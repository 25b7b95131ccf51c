/*
 * Joins the buttons of a developer test window to what they do. The action name is the link:
 * `clientButtons` lists labels with action names, and `clientActions` holds the function for a
 * name. Some actions send test commands to the server through `command`, others open views,
 * publish values or switch flags on shared objects.
 */
import { AssetUtil, CacheManager, Dispatcher, DownloadManager, PreloadUtil, ViewManager } from "#core";
import { publish } from "#engine";
import {
  DynamicConfigData,
  GameResType,
  GlobalUtil,
  ItemType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  type MoneyType,
  RedManager,
  TestType,
} from "#game";
import { BattleConfigure } from "../Battle/Const/BattleConfigure";
import { showNotOpenYet, viewOpener } from "./openView";

const TEST_FIGHT = 1001;

const _oneKeyAddMoney: MoneyType[] = [1, 2, 3, 4, 5, 6, 7, 8];
/** The "one key" button gives many items of each. */
const GIVEN_ITEM_TYPES = [
  ItemType.Normal,
  ItemType.RoleExp,
  ItemType.RolePieces,
  ItemType.Skill,
  ItemType.Pet,
];
/** Commands with a `view` are only sent if that view exists. */
const _oneKeyAction = [
  { type: TestType.Task, params: [267] },
  { type: TestType.Chapters, params: [999] },
  { type: TestType.Mine, params: [500], view: "MineView" },
];

/**
 * The protocol takes its arguments under the numeric keys 1 to 4: three numbers, then a string.
 */
function command(type: TestType, first: number, second: number, third: number, text: string) {
  ModelManager.PlayerModel.sendProtocol({ type, 1: first, 2: second, 3: third, 4: text });
}

/**
 * An item's amount travels as the third number, with "0" as text. Money in `oneKey` does the
 * reverse: 0 as the number and the amount as text.
 */
const addItem = (code: number, amount: number) =>
  command(TestType.AddRas, GameResType.Item, code, amount, "0");

/** After a replay, the player can leave any duel. */
function replay(file: string) {
  // Without an address for the file there is nothing to read, so the player gets the notice at
  // once.
  if (!AssetUtil.addressOf(file)) return showNotOpenYet();
  const play = (record: string) => {
    // Set before the view opens, so that code running while it opens already sees the flag.
    ModelManager.ArenaModel.isArenaTest = true;
    ViewManager.open("SingleArenaFightView", { battleInfo: JSON.parse(record) });
  };
  // The second handler covers a failed read only, not an error thrown inside `play`.
  DownloadManager.read(file, "text", 1).then(play, showNotOpenYet);
}

export const clientActions = {
  oneKey() {
    for (const code of _oneKeyAddMoney) command(TestType.AddRas, GameResType.Money, code, 0, "999999999");
    for (const { code, type } of Object.values(DynamicConfigData.t_item))
      if (GIVEN_ITEM_TYPES.includes(type)) addItem(code, 999);
    // The mine entry, for example, goes out as 500, 1, 1, "200", but only if "MineView" is
    // registered. The two entries without a `view` go out in any case.
    for (const { type, params, view } of _oneKeyAction)
      if (!view || ViewManager.isRegistered(view)) command(type, params[0], 1, 1, "200");
  },
  addAllHero() {
    for (const { itemId } of Object.values(DynamicConfigData.t_Hero)) addItem(itemId, 1);
  },
  addPets() {
    for (const { itemId } of Object.values(DynamicConfigData.t_Pet)) addItem(itemId, 999);
  },
  testBattle1001() {
    // Published before the event, so that a listener can already read the number of the fight.
    publish({ testFight: TEST_FIGHT });
    Dispatcher.dispatchEvent("Battle_Scene_Test");
  },
  spineTest: viewOpener("TestSpineView"),
  oldMine: viewOpener("MineView"),
  newMine: viewOpener("TunnelView"),
  mirror: viewOpener("ArenaView"),
  openParking: () => ModuleUtil.openModule(ModuleId.Parking),
  showAdd: () => CacheManager.mirrorCompare(),
  guideEditor() {
    // Closed first, so that it doesn't stay open beside the editor.
    ViewManager.close("CardTestView");
    ViewManager.open("GuideEditView");
  },
  printRed: () => RedManager.printDebug(),
  lihuiDebugMode() {
    ModelManager.PlayerModel.lihuiDebugMode = true;
  },
  download_RecordData: () =>
    GlobalUtil.download("PreloadAssetConfig.json", JSON.stringify(PreloadUtil.record ?? {})),
  useHexie: () => publish({ useHexie: 1 }),
  closeHexie: () => publish({ useHexie: 0 }),
  battleLog() {
    BattleConfigure.BattleLog = true;
  },
  battleDamageLog() {
    BattleConfigure.BattleDamageLog = true;
  },
  feiwubaoxiang: () => ModelManager.FlyBoxModel.reqFlyBox(),
  arenaTest: () => replay("battleData2.json"),
  battleTest: () => replay("config/battleData.json"),
  addItems() {},
  recycle() {},
  no_sound() {},
  change_language() {},
};

/** "packRef" is handled by the window itself. */
export type ClientAction = keyof typeof clientActions | "packRef";

/**
 * The `Record` type makes the compiler demand a label for each action, so a new action needs a
 * line here too. The order of these lines is the order of the result.
 */
export function clientButtons() {
  const { Desc } = DynamicConfigData;
  const labels: Record<ClientAction, string> = {
    oneKey: Desc.Public_desc1,
    addItems: Desc.Public_desc99,
    addAllHero: Desc.Public_desc96,
    spineTest: "动画测试",
    addPets: Desc.Public_desc97,
    testBattle1001: Desc.Public_desc26,
    oldMine: Desc.Public_desc95,
    newMine: Desc.Public_desc94,
    arenaTest: Desc.Public_desc27,
    battleTest: Desc.Public_desc28,
    mirror: Desc.Public_desc4,
    recycle: Desc.Public_desc5,
    showAdd: Desc.Public_desc6,
    printRed: Desc.Public_desc7,
    packRef: Desc.Public_desc8,
    lihuiDebugMode: Desc.Public_desc9,
    no_sound: Desc.Public_desc13,
    change_language: Desc.Public_desc15,
    download_RecordData: Desc.Public_desc20,
    useHexie: Desc.Public_desc23,
    closeHexie: Desc.Public_desc24,
    battleLog: Desc.Public_desc30,
    battleDamageLog: Desc.Public_desc31,
    feiwubaoxiang: Desc.Public_desc100,
    openParking: "打开洞天",
    guideEditor: "引导编辑器",
  };
  // One entry looks like { name: "动画测试", action: "spineTest" }.
  return (Object.keys(labels) as ClientAction[]).map((action) => ({ name: labels[action], action }));
}
