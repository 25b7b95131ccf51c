// `GMView` lists most of these windows.
import { LayerDepth, type SpineObj, ViewManager } from "#core";
import {
  addSkeleton,
  BindManager,
  binderOf,
  DynamicConfigData,
  GlobalUtil,
  RollTips,
  showHeroCard,
  windowOf,
} from "#game";
import { NetWork } from "#net";
import { createObjectFromURL, createPart, escapeMarkup, KitEvent, type Part } from "#uikit";
import { viewOpener } from "./openView";

type Buttons = Record<string, () => void>;

const LOG_LINES = 8;

/**
 * Common frame of the simple tools: a text field, a stage and a list of buttons. `_initUI` asks
 * `buttons` for labels and functions, so a tool usually overrides just that. A tool with its own
 * `_initUI` has to call this one, or its title and buttons are missing.
 */
class ToolWindow extends windowOf("Test/ToolWindow") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    this.ui.frame.text = this.constructor.name;
    this.showButtons(this.buttons());
  }

  protected buttons(): Buttons {
    return {};
  }

  protected showButtons(buttons: Buttons) {
    // Rows follow the order of the object's keys, which for these labels is the order in which
    // they were written.
    this.ui.list_btn.fill(Object.entries(buttons), (row, [label, run]) => {
      row.ui.title.text = label;
      row.addClickListener(run);
    });
  }

  protected get typed() {
    return this.ui.field.ui.txt_content.text;
  }
  protected set typed(text: string) {
    this.ui.field.ui.txt_content.text = text;
  }

  /**
   * The log understands markup, so text from outside has to be escaped first.
   */
  protected set shown(text: string) {
    this.ui.stage.ui.txt_log.text = text;
  }
}

/** Shows a help text as players will see it, and copies it in the format of the tables. */
export class GameHelpTestView extends ToolWindow {
  declare _args: { winType?: "tips" };

  override init({ winType }: this["_args"]) {
    this._rootDepth = winType === "tips" ? LayerDepth.Tips : LayerDepth.AlertWindow;
  }

  protected override buttons() {
    return {
      测试: () => RollTips.showGameHelp(this.typed),
      // Tables keep a text on one line, so each line break is written as a backslash and an "n".
      复制: () =>
        void GlobalUtil.copyTextToClipboard(this.typed.replaceAll("\n", "\\n"), () =>
          RollTips.show("copy ok"),
        ),
    };
  }
}

/** Shows any skeleton below "Spine". Those loaded before can be selected again. */
class SpinePanel extends binderOf("Test/SpinePanel") {
  /**
   * Skeletons by name. They stay on the stage when another one is shown, so going back needs no
   * second loading.
   */
  private readonly loaded = new Map<string, SpineObj>();
  private home = { x: 0, y: 0 };

  /** `place`: the name to load if the field is empty. */
  setData(place: number, name: string) {
    const { btn_refresh, combox, combox2, fields, spine } = this.ui;
    // Offsets are counted from this first position. Counted from the current one, they would add
    // up with every refresh.
    this.home = { x: spine.x, y: spine.y };
    fields.ui.txtName.text = name;
    fields.ui.txtScale.text = "0.4";
    btn_refresh.addClickListener(() => this.load(fields.ui.txtName.text.trim() || String(place)));
    // Choosing a name here fills it in and lists its animations; the refresh button then brings
    // that skeleton into view.
    combox2.addEventListener(KitEvent.StatusChanged, () => {
      fields.ui.txtName.text = String(combox2.value);
      this.listAnimations(String(combox2.value));
    });
    combox.addEventListener(KitEvent.StatusChanged, () =>
      this.loaded
        .get(fields.ui.txtName.text.trim() || String(place))
        ?.setAnimation(0, String(combox.value), true),
    );
    this.load(name);
  }

  /**
   * Shows the skeleton of this name, loading it if it is new, and applies the scale and position
   * from the fields. The refresh button comes here too, so changed fields take effect on a
   * skeleton that is already loaded.
   */
  private load(name: string) {
    const { combox2, fields, spine: holder } = this.ui;
    const known = this.loaded.get(name);
    const spine = known ?? addSkeleton(holder, `Spine/${name}`);
    this.loaded.set(name, spine);
    // Of all the loaded skeletons just the chosen one stays visible.
    for (const one of this.loaded.values()) one.setVisible(one === spine);
    if (!known) {
      combox2.setItems([...this.loaded.keys()]);
      // The names of the animations are part of the loaded data. Before this point
      // `animationNamesOf` gives an empty list.
      spine.addLoadCompleteListener(() => {
        console.log("动作名", ...this.animationNamesOf(name));
        spine.setAnimation(0, this.animationNamesOf(name)[0] ?? "", true);
        this.listAnimations(name);
      });
    }
    combox2.value = name;
    // An empty field, 0 or text that isn't a number gives a scale of 1.
    spine.setScale(Number(fields.ui.txtScale.text) || 1);
    const [x, y] = fields.ui.txtPos.text
      .trim()
      .split(/\s+/)
      .map((text) => Number(text) || 0);
    // Fewer than three characters count as no position, since the shortest pair, such as "1 2",
    // has three. From a home of (100, 200), "10 -20" leads to (110, 180), "10" changes nothing,
    // and "100" moves x alone.
    const isMoved = fields.ui.txtPos.text.length > 2;
    holder.setPosition(this.home.x + (isMoved ? x : 0), this.home.y + (isMoved ? (y ?? 0) : 0));
  }

  private animationNamesOf(name: string) {
    return this.loaded.get(name)?.skeleton.data?.animationNames ?? [];
  }

  private listAnimations(name: string) {
    this.ui.combox.setItems(this.animationNamesOf(name));
  }
}

export class TestSpineView extends windowOf("Test/TestSpineView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const heroes = Object.values(DynamicConfigData.t_Hero);
    // Takes the first two heroes, so the table needs at least two. An empty name field makes the
    // panels load "1" and "2".
    for (const [i, panel] of [this.ui.spine1, this.ui.spine2].entries())
      BindManager.addBind(SpinePanel, panel).setData(i + 1, `role/${heroes[i].model}`);
  }
}

/**
 * The keys become button labels, and the values are skeletons below "Spine/skill".
 */
const EFFECTS = {
  冰: ["icicles", "frostRay"],
  火: ["inferno", "firePalm"],
  雷: ["thunderstorm", "thunderclap"],
  剑: ["swordRing", "starfall"],
};
type EffectGroup = keyof typeof EFFECTS;

/** All heroes at once, and groups of effects. */
export class SpineTestView extends ToolWindow {
  /**
   * What the last `perform` started, kept so that the next one can release it.
   */
  private playing: SpineObj[] = [];

  override _initUI() {
    super._initUI();
    const { stage } = this.ui;
    const heroes = Object.values(DynamicConfigData.t_Hero);
    for (const [index, { model }] of heroes.entries()) {
      // Each hero stands in the middle of an equal share of the width: with 4 heroes on 800, at
      // 100, 300, 500 and 700.
      const at = { x: ((index + 0.5) * stage.width) / heroes.length, y: 60 - stage.height };
      addSkeleton(stage, `Spine/role/${model}`, { animation: "stand", at, scale: 0.42 });
    }
  }

  protected override buttons() {
    const groups = Object.keys(EFFECTS) as EffectGroup[];
    return {
      ...Object.fromEntries(groups.map((group) => [group, () => this.perform([group])])),
      全部: () => this.perform(groups),
      清空: () => this.perform([]),
    };
  }

  /**
   * Replaces the running effects by those of the given groups. An empty list just clears the
   * stage.
   */
  private perform(groups: readonly EffectGroup[]) {
    const { stage } = this.ui;
    // This must come before the list is overwritten, or the old effects could no longer be
    // reached.
    for (const effect of this.playing) effect.release();
    this.playing = groups.flatMap((group, i) => {
      const at = { x: ((i + 0.5) * stage.width) / groups.length, y: -0.6 * stage.height };
      // The effects of one group play at the same spot. A single group gets the middle of the
      // stage.
      return EFFECTS[group].map((name) => {
        const effect = addSkeleton(stage, `Spine/skill/${name}`, { at, scale: 0.6 });
        // Which animation comes first is known only after loading.
        effect.addLoadCompleteListener(() =>
          effect.setAnimation(0, effect.skeleton.data?.animationNames[0] ?? "", true),
        );
        return effect;
      });
    });
  }
}

/**
 * Stands in for an advertisement: it counts down and closes. The callback belongs to leaving the
 * window, not to the end of the countdown.
 */
export class TestAdView extends ToolWindow {
  declare _args: { callback?: () => void };
  private left = 3;

  override _initUI() {
    super._initUI();
    this.shown = `${this.left}秒`;
    this.schedule(() => {
      // Lowered before it is shown, so after the initial 3 come 2, 1 and 0, and at 0 the window
      // closes.
      this.shown = `${--this.left}秒`;
      if (this.left === 0) this.closeView();
    }, 1);
  }

  override _exit() {
    this._args.callback?.();
  }
}

/** Connects the game to any other server. */
export class NetTestView extends ToolWindow {
  private log: string[] = [];

  override _initUI() {
    super._initUI();
    this.typed = "localhost:8080";
  }

  protected override buttons() {
    return {
      连接: () => {
        this.note(`连接 ${this.typed}`);
        // The field must hold a host and a port: "localhost:8080" becomes the arguments
        // "localhost" and "8080".
        NetWork.getInstance.connect(...(this.typed.split(":") as [string, string]));
      },
      发送: () => {
        this.note("发送测试数据");
        NetWork.getInstance.testSendData();
      },
      清空: () => this.note(),
    };
  }

  /**
   * Adds a line to the log, or empties it if called without one. With eight lines already there, a
   * ninth pushes out the oldest.
   */
  private note(line?: string) {
    this.log = line === undefined ? [] : [...this.log, line].slice(-LOG_LINES);
    // The log contains what was typed, which could otherwise be taken for markup.
    this.shown = escapeMarkup(this.log.join("\n"));
  }
}

export class ItemCellTestView extends ToolWindow {
  /**
   * The same cell in three sizes, created along with the window object and put on the stage in
   * `_initUI`.
   */
  private readonly cells = [0.6, 1, 1.4].map((scale, index) => {
    const cell = createObjectFromURL("UIPublic/ItemCell") as Part<"UIPublic/ItemCell">;
    cell.setScale(scale);
    cell.setPosition([40, 150, 330][index], 80);
    return BindManager.bindItemCell(cell);
  });

  private card!: Part<"Test/TestHeroCard">;

  override _initUI() {
    super._initUI();
    for (const { view } of this.cells) this.ui.stage.addChild(view);
    this.card = this.ui.stage.addChild(createPart("Test/TestHeroCard"));
    this.card.setPosition(204, 60);
    // Must be set before `show`, which reads the code from this field.
    this.typed = String(Object.values(DynamicConfigData.t_item)[0].code);
    this.show();
  }

  protected override buttons() {
    return { 显示: () => this.show(), 侠客: () => this.showHero() };
  }

  private show() {
    for (const cell of this.cells) cell.setData(Number(this.typed), undefined, 3);
    this.showContent("things");
  }

  private showHero() {
    const { t_Hero } = DynamicConfigData;
    // If the field holds no hero's id, such as the item code it starts with, the first hero is
    // taken and its id written back.
    const hero = t_Hero[Number(this.typed)] ?? Object.values(t_Hero)[0];
    this.typed = String(hero.id);
    showHeroCard(this.card, { id: hero.id, level: 1, stage: 1, exp: 0 });
    this.showContent("hero");
  }

  /**
   * Cells and card share the stage, so one hides when the other is shown.
   */
  private showContent(what: "things" | "hero") {
    for (const { view } of this.cells) view.visible = what === "things";
    this.card.visible = what === "hero";
  }
}

/**
 * Seven buttons, four of one kind and three of another, each of which logs its own label.
 */
export class TestView extends ToolWindow {
  protected override buttons() {
    const names = [1, 2, 3, 4].map((button) => `按钮测试${button}`);
    for (const row of [0, 1, 2]) names.push(`列表按钮测试${row}`);
    return Object.fromEntries(names.map((name) => [name, () => console.log(name)]));
  }
}

// Nothing in the game opens these empty windows.
export class GMSendMsgView extends ToolWindow {}
export class GMCheckDataView extends ToolWindow {}
export class GMHelperView extends ToolWindow {}

/**
 * The menu of the tools. Entries whose window isn't registered stay in the list and show a notice
 * when tapped.
 */
export class GMView extends windowOf("Test/GMView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const tools: Buttons = {
      GM命令: viewOpener("CardTestView"),
      引导编辑器: viewOpener("GuideEditView"),
      // Opened directly, because `viewOpener` passes no arguments.
      角色引导编辑器: () => ViewManager.open("GuideEditView", { role: true }),
      测试开关: viewOpener("GmTestView"),
      帮助文本: viewOpener("GameHelpTestView"),
      动画测试: viewOpener("TestSpineView"),
      侠客动画: viewOpener("SpineTestView"),
      物品格子: viewOpener("ItemCellTestView"),
      广告测试: viewOpener("TestAdView"),
      网络测试: viewOpener("NetTestView"),
      按钮测试: viewOpener("TestView"),
    };
    this.ui.btlist.fill(Object.entries(tools), (row, [label, open]) => {
      row.ui.title.text = label;
      row.addClickListener(() => {
        // The menu closes first, even if the tool then turns out not to be available.
        this.closeView();
        open();
      });
    });
  }
}
