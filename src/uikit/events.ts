import type { Point, Touch } from "#engine";
import type { UIObject } from "./UIObject";

/** The kit's event names. */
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

/** What a listener of a touch on a UI object learns. */
export class UIEvent {
  constructor(
    readonly type: string,
    /** The object whose listener is called. */
    readonly sender: UIObject,
    /** The frontmost object under the finger. */
    readonly initiator: UIObject,
    /** On the screen of the UI: from its upper left corner, y down. */
    readonly pos: Point,
    private readonly touch: Touch,
  ) {}

  get touchId() {
    return this.touch.id;
  }

  /** This end of a touch or a drag wasn't meant: the device took the finger away. */
  get isCancelled() {
    return this.touch.isCancelled;
  }

  stopPropagation() {
    this.touch.stopPropagation();
  }

  /** The sender, or another object, hears this finger until it leaves, wherever it goes. */
  captureTouch(listener = this.sender) {
    this.touch.capture(listener.node);
  }

  /** The finger drags or scrolls: nothing is clicked by it any more. */
  cancelClick() {
    this.touch.cancelClick();
  }
}
