// Small windows for developers. `GMView` lists them.
import { LayerDepth, type SpineObj, ViewManager } from "#core";
import { BindManager, DynamicConfigData, GlobalUtil, RollTips, SpineUtil, windowOf } from "#game";
import { NetWork } from "#net";
import { createObjectFromURL, type Part } from "#uikit";
import { opening } from "./opening";

/**
 * Maps a label to what a click on it runs. The order of the keys is the order of the buttons.
 */
type Buttons = Record<string, () => void>;

/** A field to type in, a place that shows something, and buttons. */
class ToolWindow extends windowOf("Test/ToolWindow") {
  override _rootDepth = LayerDepth.PopWindow;

  /**
   * A subclass that sets up more calls this first. The buttons come from `buttons()`, which
   * subclasses override, so a window with an empty body still gets its frame, titled with its own
   * class name.
   */
  override _initUI() {
    this.ui.frame.text = this.constructor.name;
    this.offer(this.buttons());
  }

  protected buttons(): Buttons {
    return {};
  }

  /**
   * Takes the complete set of buttons, not an addition: `TestSpineView` passes its basic buttons
   * again when it adds the movements.
   */
  protected offer(buttons: Buttons) {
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

  protected set shown(text: string) {
    this.ui.stage.ui.txt_log.text = text;
  }
}

/** Shows a help text as players will see it, and copies it as the tables have it. */
export class GameHelpTestView extends ToolWindow {
  declare _args: { winType?: "tips" };

  override init({ winType }: this["_args"]) {
    // Replaces the layer set by the base class. Anything but "tips", including no `winType`, leads
    // to the alert layer.
    this._rootDepth = winType === "tips" ? LayerDepth.Tips : LayerDepth.AlertWindow;
  }

  protected override buttons() {
    return {
      测试: () => RollTips.showGameHelp(this.typed),
      // A line break becomes a backslash and an n, so two lines "a" and "b" are copied as the four
      // characters a\nb. The message appears only when the copying calls back.
      复制: () =>
        void GlobalUtil.copyTextToClipboard(this.typed.replaceAll("\n", "\\n"), () =>
          RollTips.show("copy ok"),
        ),
    };
  }
}

/** Plays the movements of any skeleton, by its path. */
export class TestSpineView extends ToolWindow {
  private spine?: SpineObj;

  override _initUI() {
    super._initUI();
    // Starts with the first hero of the table, so that `load` has a valid path before anyone
    // types.
    this.typed = `${SpineUtil.roleDefaultPath}/${Object.values(DynamicConfigData.t_Hero)[0].model}`;
    this.load();
  }

  protected override buttons() {
    return { 加载: () => this.load() };
  }

  /**
   * Splits the typed path at its last slash: "a/b/c" gives the folder "a/b" and the name "c". The
   * path therefore needs a slash.
   */
  private load() {
    const { stage } = this.ui;
    const path = this.typed.trim();
    const cut = path.lastIndexOf("/");
    // The previous skeleton has to go first, or both would stand on the stage. On the first load
    // there is none.
    this.spine?.release();
    // On a stage 400 wide and 600 high this is x 200 and y -560.
    const foot = { x: stage.width / 2, y: 40 - stage.height };
    this.spine = SpineUtil.createSpineObj(stage, foot, "", path.slice(0, cut), path.slice(cut + 1));
    this.spine.setScale(0.55);
    // The names of the movements are known only after loading, so the first movement and the
    // buttons wait for this callback.
    this.spine.addLoadCompleteListener(
      this.whileOpen((spine: SpineObj) => {
        const names = spine.skeleton.data?.animationNames ?? [];
        spine.setAnimation(0, names[0] ?? "", true);
        const plays = names.map((name) => [name, () => void spine.setAnimation(0, name, true)]);
        // `buttons()` is included again so that the load button stays in the list beside the
        // movements.
        this.offer({ ...this.buttons(), ...Object.fromEntries(plays) });
      }),
    );
  }
}

/** All heroes at once. */
export class SpineTestView extends ToolWindow {
  override _initUI() {
    super._initUI();
    const { stage } = this.ui;
    const heroes = Object.values(DynamicConfigData.t_Hero);
    for (const [place, { model }] of heroes.entries()) {
      // Each hero stands in the middle of an equal share of the width: four heroes on a stage 800
      // wide get x 100, 300, 500 and 700.
      const foot = { x: ((place + 0.5) * stage.width) / heroes.length, y: 60 - stage.height };
      SpineUtil.createSpineObj(stage, foot, "stand", SpineUtil.roleDefaultPath, String(model)).setScale(0.42);
    }
  }
}

/** Stands for a video that a player watches to its end. */
export class TestAdView extends ToolWindow {
  declare _args: { callback?: () => void };
  private left = 3;

  override _initUI() {
    super._initUI();
    this.shown = `${this.left}秒`;
    // Ticks once a second: the text goes from 3 to 2, 1 and 0, and at 0 the window closes itself.
    this.schedule(() => {
      this.shown = `${--this.left}秒`;
      if (this.left === 0) this.closeView();
    }, 1);
  }

  /**
   * The callback belongs to the exit, not to the countdown, so it runs when the window goes away.
   * It may be absent.
   */
  override _exit() {
    this._args.callback?.();
  }
}

/** Takes the game's line to any other server. */
export class NetTestView extends ToolWindow {
  override _initUI() {
    super._initUI();
    this.typed = "localhost:8080";
  }

  protected override buttons() {
    return {
      // "localhost:8080" becomes the two arguments "localhost" and "8080"; the port stays a
      // string.
      连接: () => NetWork.getInstance.connect(...(this.typed.split(":") as [string, string])),
      发送: () => NetWork.getInstance.testSendData(),
    };
  }
}

/** A thing in cells of three sizes. */
export class ItemCellTestView extends ToolWindow {
  /**
   * Made together with the window object, so that `_initUI` only has to put them on the stage. The
   * scales 0.6, 1 and 1.4 go to x 40, 150 and 330.
   */
  private readonly cells = [0.6, 1, 1.4].map((scale, place) => {
    const cell = createObjectFromURL("UIPublic/ItemCell") as Part<"UIPublic/ItemCell">;
    cell.setScale(scale);
    cell.setPosition([40, 150, 330][place], 80);
    return BindManager.bindItemCell(cell);
  });

  override _initUI() {
    super._initUI();
    for (const { view } of this.cells) this.ui.stage.addChild(view);
    this.typed = String(Object.values(DynamicConfigData.t_item)[0].code);
    this.show();
  }

  protected override buttons() {
    return { 显示: () => this.show() };
  }

  /**
   * Puts the same item code into all three cells, so that only their size differs.
   */
  private show() {
    for (const cell of this.cells) cell.setData(Number(this.typed), undefined, 3);
  }
}

/** Says in the console which button was pressed. */
export class TestView extends ToolWindow {
  protected override buttons() {
    // Gives seven names in all, numbered 1 to 4 for the first kind and 0 to 2 for the second.
    const names = [1, 2, 3, 4].map((button) => `按钮测试${button}`);
    for (const row of [0, 1, 2]) names.push(`列表按钮测试${row}`);
    return Object.fromEntries(names.map((name) => [name, () => console.log(name)]));
  }
}

// Nothing but the frame.
export class GMSendMsgView extends ToolWindow {}
export class GMCheckDataView extends ToolWindow {}
export class GMHelperView extends ToolWindow {}

/** Leads to all of them. */
export class GMView extends windowOf("Test/GMView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const tools: Buttons = {
      GM命令: opening("CardTestView"),
      引导编辑器: opening("GuideEditView"),
      // Written out because this entry passes an argument to the view.
      角色引导编辑器: () => ViewManager.open("GuideEditView", { role: true }),
      测试开关: opening("GmTestView"),
      帮助文本: opening("GameHelpTestView"),
      动画测试: opening("TestSpineView"),
      侠客动画: opening("SpineTestView"),
      物品格子: opening("ItemCellTestView"),
      广告测试: opening("TestAdView"),
      网络测试: opening("NetTestView"),
      按钮测试: opening("TestView"),
    };
    this.ui.btlist.fill(Object.entries(tools), (row, [label, open]) => {
      row.ui.title.text = label;
      row.addClickListener(() => {
        // Closes the list before the tool opens, so that the two don't overlap.
        this.closeView();
        open();
      });
    });
  }
}
