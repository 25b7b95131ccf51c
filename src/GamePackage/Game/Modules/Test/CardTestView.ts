/*
 * Lists the server's test commands, followed by two that the client runs itself, and shows the
 * chosen one as a form with up to five fields. The send button collects the texts by position and
 * hands them to `send`, which runs the entry's own action or passes the values on with the
 * command's number. A second list holds buttons for client functions. The search text is shared by
 * the marks in the list and the jump to the first match, so the list is filled again after a
 * search.
 */
import { Dispatcher, LayerDepth, StringUtil, ViewManager } from "#core";
import {
  DateUtil,
  DynamicConfigData,
  GameDef,
  ModelManager,
  RollTips,
  serverTime,
  type TestCommand,
  TestType,
  testCommand,
  windowOf,
} from "#game";
import { type ClientAction, clientActions, clientButtons } from "./testWindowButtons";

const PLACES = [1, 2, 3, 4, 5] as const;

/** Contents of the input fields, by position. */
type Values = Record<number, string>;

/** A test command of the server with its number, or one that the client runs itself. */
type Entry = TestCommand & ({ index: string } | { key: number; action(values: Values): void });

/**
 * Builds a command with a single parameter. The other three get empty labels, and the fifth is
 * left out.
 */
const oneField = (desc: string, text: string, label: string) =>
  testCommand(desc, text, [label, 0], ["", 0], ["", 0], ["", 0]);

/** The server's test commands with their parameters, and buttons for client functions. */
export class CardTestView extends windowOf("Test/p_test") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;
  private readonly clientTest: Entry[] = [
    // Does nothing: to test a slow connection, use the sandbox's simulated faults.
    { key: 1, ...oneField("模拟弱网", "取随机延时值(0~正无穷) 期望等于填写的延时", "延时(ms)"), action() {} },
    {
      key: 2,
      ...oneField("隐藏主界面UI", "0隐藏,1显示", "是否隐藏"),
      action: (values) => Dispatcher.dispatchEvent("MainUI_ViewHideBtn", values[1]),
    },
  ];
  private entries: Entry[] = [];
  /** Entries with this in their title are highlighted. */
  private searchText = "";

  override _initUI() {
    const { list_btn, list_btn2, com_title, txt_openDate } = this.ui;
    // The key of each command in the dictionary is its number. As an object key it is text, hence
    // `index: string`.
    const serverCommands = Object.entries(GameDef.TestTypeDict).map(([index, entry]) => ({
      ...entry,
      index,
    }));
    this.entries = [...serverCommands, ...this.clientTest];
    this.listCommands();
    list_btn.selectedIndex = 0;
    this.showComItem(this.entries[0]);
    com_title.ui.btn_search.addClickListener(() => this.search());

    list_btn2.fill(clientButtons(), (row, { name, action }) => {
      row.ui.title.text = name;
      row.addClickListener(() => this.clientHandler(action));
    });

    txt_openDate.text =
      DynamicConfigData.Desc.Public_desc16 + dateOf(ModelManager.ServerTimeModel.getOpenDateTime());
    // The timer first fires after a second, so the time is also shown once directly.
    this.schedule(() => this.showTime(), 1);
    this.showTime();
  }

  /**
   * Fills the form for one entry and brings it back if the list of packages was showing.
   */
  showComItem(entry: Entry) {
    const { ui } = this.ui.com_title;
    this.setPages({ showCtrl: "command" });
    ui.txtName.text = entry.desc;
    ui.txt_desc.text = entry.text;
    ui.scenery.visible = !entry.parme3;
    for (const place of PLACES) {
      const field = entry[`parme${place}`];
      // A parameter that the entry lacks hides both its label and its input.
      ui[`param${place}`].visible = ui[`txt_value${place}`].visible = field !== undefined;
      ui[`txt_str${place}`].text = field?.name ?? "";
      // Unused inputs are emptied rather than left as they were, because the send button reads all
      // five. A parameter without a default starts at 0.
      ui[`txt_value${place}`].text = field ? String(field.value || 0) : "";
    }
    ui.btn_send.addClickListener(() => {
      // The texts are read at the click, so they include what was typed after the form was filled.
      // The result is keyed by position, as in { 1: "12", 2: "0", 3: "", 4: "", 5: "" }.
      send(entry, Object.fromEntries(PLACES.map((place) => [place, ui[`txt_value${place}`].text])));
    });
  }

  clientHandler(action: ClientAction) {
    // This action is handled here because it needs the window's own list; the others don't touch
    // the window.
    if (action === "packRef") return this.showPackages();
    clientActions[action]();
    if (action === "testBattle1001") this.closeView();
  }

  private listCommands() {
    this.ui.list_btn.fill(this.entries, (row, entry) => {
      row.ui.title.text = entry.desc;
      row.ui.img_red.visible = this.matchesSearch(entry);
      row.addClickListener(() => this.showComItem(entry));
    });
  }

  private search() {
    const { text } = this.ui.com_title.ui.txt_search;
    // An empty search keeps the former marks.
    if (!text) return;
    this.searchText = text;
    this.listCommands();
    const first = this.entries.findIndex((entry) => this.matchesSearch(entry));
    // Without a match the index is -1 and the list stays where it is.
    if (first >= 0) this.ui.list_btn.scrollToView(first, false, true);
  }

  private matchesSearch({ desc }: Entry) {
    // Every text includes the empty one, so without the first condition all rows would be marked
    // before any search.
    return this.searchText !== "" && desc.includes(this.searchText);
  }

  private showPackages() {
    this.setPages({ showCtrl: "packages" });
    this.ui.winCount.text = String(ViewManager.getWindowCount());
    this.ui.packList.fill(ViewManager.getAllPackageCount(), (row, { pname, count }) => {
      row.ui.packName.text = pname;
      row.ui.packNum.text = String(count);
    });
  }

  private showTime() {
    const now = serverTime();
    this.ui.txt_serverTime.text = DynamicConfigData.Desc.Public_desc17 + dateOf(now);
  }
}

/**
 * Only client entries have an `action`, which tells the two kinds apart.
 */
function send(entry: Entry, values: Values) {
  if ("action" in entry) return entry.action(values);
  // For this one command a first value of 0 also starts the test fight in the client, before the
  // command is sent.
  if (Number(entry.index) === TestType.GuildBossLimitStatus && values[1] === "0") startDreamlandTest();
  ModelManager.PlayerModel.sendProtocol({ type: entry.index, ...values });
}

/** The server doesn't send the times of a test fight. These are the same as its own. */
function startDreamlandTest() {
  const now = DateUtil.getTimeStrBySec(ModelManager.ServerTimeModel.getTodaySeconds());
  ModelManager.DreamlandBossModel.setTestTime(now, 60);
  RollTips.show(`${now}开始`);
}

const dateOf = (seconds: number) => StringUtil.formatTime(seconds, "y");
