/*
 * Opens the den's window around the digging panel, with its figures, the depth and the help.
 * `_initUI` hands the model and the panel to the shared digging setup, which calls back when the
 * player asks for a video or the ground rolls. A roll leads to `showDepthGain`, which counts up
 * from the old depth to the one the model already holds. The second window only shows the help
 * until it is closed.
 */
import { Dispatcher, LayerDepth, type Steps, StringUtil } from "#core";
import {
  addSkeleton,
  countUp,
  type DiggingWidgets,
  DynamicConfigData,
  GROUND_CELLS,
  ModelManager,
  RollTips,
  setUpDiggingWindow,
  windowOf,
} from "#game";
import { createPart, type StepwiseScreenBuilder } from "#uikit";
import { TunnelGridPanel } from "./TunnelGridPanel";

/** Figure, x, y and scale. A negative scale mirrors the figure. */
const DWELLERS = [
  ["rat", -236, 0, -0.3],
  ["bat", -130, -70, -0.26],
  ["spider", 106, 0, 0.2],
] as const;

/** Seconds. */
const ANIMAL_INTERVAL = 0.1;

/** The player digs for the lightning marten. */
export class TunnelView extends windowOf("Mine/TunnelView") {
  protected override isLarge = true;
  protected override backgroundPath = "Bg/Tunnel_bg_1.jpg";
  override showMoneyType = this._commonMoneyType;
  private readonly model = ModelManager.TunnelModel;
  /**
   * Not set before `_initUI`, hence the optional access in `_exit`.
   */
  private widgets?: DiggingWidgets<TunnelGridPanel>;

  protected override *prepare(parts: StepwiseScreenBuilder): Steps {
    yield* super.prepare(parts);
    yield* parts.prepareRows("Mine/tunnelGrid", GROUND_CELLS);
  }

  override _initUI() {
    const { ui } = this;
    ui.bgLoader.url = this.backgroundPath;
    this.widgets = setUpDiggingWindow(this, {
      model: this.model,
      panel: TunnelGridPanel,
      offerVideo: (tool) => this.model.GetAdItem(tool),
      // Also called with `isRolling` false, when there is no gain to show.
      onRoll: (isRolling, from) => isRolling && this.showDepthGain(from),
    });
    ui.btn_hint.addClickListener(() =>
      RollTips.showTips(DynamicConfigData.Desc.tunnel_helpText, ui.btn_hint),
    );
    this.showDwellers();
    // Start and end are the same here, so the current depth appears without counting up from
    // another value.
    this.updateDepth(this.model.depth);
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
  }

  /** Created one after the other, so that no frame takes too long. */
  private showDwellers() {
    const { burrow, effectLoader } = this.ui;
    // The sign of y is flipped: the bat's -70 becomes 70 on screen.
    DWELLERS.forEach(([name, x, y, scale], i) => {
      const createFigure = () =>
        addSkeleton(effectLoader, `Spine/monster/${name}`, { animation: "stand", at: { x, y: -y }, scale });
      this.scheduleOnce(createFigure, (i + 1) * ANIMAL_INTERVAL);
    });
    // Follows the last dweller: with three of them, they come after 0.1, 0.2 and 0.3 seconds and
    // the marten after 0.4.
    this.scheduleOnce(
      () => addSkeleton(burrow.ui.marten, "Spine/pet/marten", { animation: "stand" }),
      (DWELLERS.length + 1) * ANIMAL_INTERVAL,
    );
  }

  private updateDepth(from: number) {
    const { tunnel_depth } = DynamicConfigData.Desc;
    countUp(this.ui.txt_depth, from, this.model.depth, (metres) =>
      StringUtil.format(tunnel_depth, `${metres}m`),
    );
  }

  private showDepthGain(from: number) {
    const { flyIconLoader, txt_depth } = this.ui;
    this.play("t0");
    this.updateDepth(from);
    const gain = flyIconLoader.addChild(createPart("Mine/textAddEff"));
    gain.setPosition(txt_depth.x, txt_depth.y + 90);
    gain.ui.txt_name.text = DynamicConfigData.Desc.tunnel_depth2;
    // Needs the model to have the new depth already: from 12 to 15 gives "+3".
    gain.ui.txt_num.text = `+${this.model.depth - from}`;
    gain.play("start", () => gain.dispose());
  }

  override _exit() {
    this.widgets?.flights.cancel();
    Dispatcher.dispatchEvent("module_check");
  }
}

export class TunnelHelpView extends windowOf("Mine/TunnelHelpView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    this.ui.btn_ok.addClickListener(() => this.closeView());
  }
}
