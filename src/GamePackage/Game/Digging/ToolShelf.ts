import type { Point } from "#engine";
import { KitEvent, type UIEvent } from "#uikit";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { binderOf } from "../FMVC/Core/viewBaseClasses";
import { TweenUtil } from "../Utils/TweenUtil";
import type { DiggingModel } from "./DiggingModel";
import { toolCount, toolRow } from "./diggingTools";
import { type MineItemType, SHOVEL, TOOLS } from "./groundRules";

interface ToolShelfArgs {
  model: DiggingModel;
  /** Returns whether the tool can be used there. */
  hover(tool: MineItemType, point: Point): boolean;
  /** Returns false outside the ground. */
  drop(tool: MineItemType, point: Point): boolean;
  /** Called when dragging ends, before `drop`. */
  leave(): void;
  offerVideo(tool: MineItemType): void;
}

const RETURN_SECONDS = 0.2;
const IN_FRONT = 998;

/** A tap selects a tool; each can also be dragged to where it is to be used. */
export class ToolShelf extends binderOf("Mine/ToolShelf") {
  declare _args: ToolShelfArgs;
  tool = SHOVEL;
  isDragging = false;
  /** Amounts won whose icons are still flying, by item code. */
  private readonly flying = new Map<number, number>();

  override _initOnce() {
    for (const { tool, plate, inHand, video } of this.places) {
      const choose = () => this.setToolType(tool);
      plate.addClickListener(choose);
      inHand.addClickListener(choose);
      video.addClickListener(() => this._args.offerVideo(tool));
      ModelManager.PrivilegeModel.setIconAd(video);
      this.makeDraggable(tool);
    }
    this.setToolType(SHOVEL);
    this.draw();
  }

  private get places() {
    const { ui } = this;
    const plates = [ui.btn_type1, ui.btn_type2, ui.btn_type3];
    const hands = [ui.btn_tool1, ui.btn_tool2, ui.btn_tool3];
    const videos = [ui.btn_video_1, ui.btn_video_2, ui.btn_video_3];
    return TOOLS.map((tool, i) => ({ tool, plate: plates[i], inHand: hands[i], video: videos[i] }));
  }

  plateOf(tool: MineItemType) {
    return this.places[tool - 1].plate;
  }

  setToolType(tool: MineItemType) {
    this.tool = tool;
    this.setPages({ typeCtrl: tool - 1 });
  }

  private makeDraggable(tool: MineItemType) {
    const { inHand } = this.places[tool - 1];
    const home = { x: inHand.x, y: inHand.y };
    const canUseAt = (point: Point) => this._args.hover(tool, point);
    const goHome = (isQuick: boolean) => {
      inHand.setPages({ stateCtrl: "allowed" });
      inHand.sortingOrder = 0;
      if (isQuick) return inHand.setPosition(home.x, home.y);
      inHand.touchable = false;
      TweenUtil.moveTo(inHand, {
        to: home,
        time: RETURN_SECONDS,
        onComplete: () => (inHand.touchable = true),
      });
    };
    inHand.draggable = true;
    inHand.on(KitEvent.DragStart, () => {
      this.isDragging = true;
      this.setToolType(tool);
      inHand.sortingOrder = IN_FRONT;
    });
    inHand.on(KitEvent.DragMove, ({ pos }: UIEvent) =>
      inHand.setPages({ stateCtrl: canUseAt(pos) ? "allowed" : "denied" }),
    );
    inHand.on(KitEvent.DragEnd, ({ pos, isCancelled }: UIEvent) => {
      this.isDragging = false;
      this._args.leave();
      goHome(!isCancelled && this._args.drop(tool, pos));
    });
  }

  /** Call it again with the negative amount when the icons have arrived. */
  expect(code: number, amount: number) {
    this.flying.set(code, (this.flying.get(code) ?? 0) + amount);
    this.redraw();
  }

  pack_item_change() {
    this.redraw();
  }

  Mine_timesChange() {
    this.redraw();
  }

  Tunnel_timesChange() {
    this.redraw();
  }

  /** Until the reply arrives, a used tool is subtracted here, even if it has already left the bag. */
  Mine_playMineEffect() {
    this.redraw();
  }

  Tunnel_playTunnelEffect() {
    this.redraw();
  }

  /** In the next frame, because the server sends the result of one blow in several messages. */
  readonly redraw = () => this.scheduleOnce(this.draw);

  private readonly draw = () => {
    const { model } = this._args;
    for (const { tool, plate, inHand, video } of this.places) {
      const { itemCode, adnumber } = toolRow(tool);
      const videosLeft = adnumber - model.getVideoTime(tool);
      const isOffered = toolCount(tool) === 0 && videosLeft > 0;
      inHand.ui.title.text = String(Math.max(0, model.left(tool) - (this.flying.get(itemCode) ?? 0)));
      video.text = `${videosLeft}/${adnumber}`;
      for (const part of [plate, inHand]) part.visible = !isOffered;
      video.visible = isOffered;
    }
  };
}
