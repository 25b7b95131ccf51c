import type { View } from "../FMVC/View";

declare global {
  interface EventNames {
    view_open: [view: View];
    view_close: [name: string];
    view_change: [cause?: View];
    view_restore: [name: string];
  }
}
export const ViewEventType = {
  /** A screen has been built. `SummonMainView` also sends it when it is opened again. */
  view_open: "view_open",
  view_close: "view_close",
  /**
   * Opening or closing a screen may have changed which others are visible. `cause` is missing if many have closed at
   * once.
   */
  view_change: "view_change",
  /** A screen that was already open, or hidden, was opened again. */
  view_restore: "view_restore",
  Battle_reconnect: "Battle_reconnect",
} as const;
