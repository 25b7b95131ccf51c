import type { Point, Touch } from "#engine";
import type { UIObject } from "./UIObject";

export const KitEvent = {
  TouchBegin: "uikit_touch_begin",
  TouchMove: "uikit_touch_move",
  TouchEnd: "uikit_touch_end",
  Click: "uikit_click",
  RollOver: "uikit_roll_over",
  RollOut: "uikit_roll_out",
  MouseWheel: "uikit_mouse_wheel",
  Display: "uikit_display",
  Undisplay: "uikit_undisplay",
  GearStop: "uikit_gear_stop",
  Link: "uikit_text_link",
  Submit: "editing-return",
  TextChange: "text-changed",
  EditingBegan: "editing-did-began",
  EditingEnded: "editing-did-ended",
  StatusChanged: "uikit_status_changed",
  XYChanged: "uikit_xy_changed",
  SizeChanged: "uikit_size_changed",
  SizeDelayChange: "uikit_size_delay_change",
  VisibleChanged: "uikit_visible_changed",
  DragStart: "uikit_drag_start",
  DragMove: "uikit_drag_move",
  DragEnd: "uikit_drag_end",
  Drop: "uikit_drop",
  Scroll: "uikit_scroll",
  ScrollEnd: "uikit_scroll_end",
  PullDownRelease: "uikit_pull_down_release",
  PullUpRelease: "uikit_pull_up_release",
  ClickItem: "uikit_click_item",
  Update: "uikit_on_update",
} as const;

/** Argument of the listeners for touches. */
export class UIEvent {
  constructor(
    readonly type: string,
    /** Whose listener is called. */
    readonly sender: UIObject,
    /** Frontmost object that was hit. */
    readonly initiator: UIObject,
    /** In UI coordinates: from the upper left corner, y pointing down. */
    readonly pos: Point,
    private readonly touch: Touch,
  ) {}

  get touchId() {
    return this.touch.id;
  }

  get isCancelled() {
    return this.touch.isCancelled;
  }

  stopPropagation() {
    this.touch.stopPropagation();
  }

  /**
   * `listener` also gets the touch's further moves and its end, wherever the finger is. The sender gets them anyway.
   */
  captureTouch(listener = this.sender) {
    this.touch.capture(listener.node);
  }

  cancelClick() {
    this.touch.cancelClick();
  }
}
