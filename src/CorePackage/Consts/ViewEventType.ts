import type { View } from "../FMVC/View";

declare global {
  interface EventNames {
    view_open: [view: View];
    view_close: [name: string];
    view_change: [cause?: View];
    view_restore: [name: string];
  }
}
/** What happens to screens, as the event bus tells it. */
export const ViewEventType = {
  /** A screen is built; with the view. */
  view_open: "view_open",
  /** With the name. */
  view_close: "view_close",
  /** Other screens may have come into sight or out of it; with the view that was the cause. */
  view_change: "view_change",
  /** An open or hidden screen was opened again; with the name. */
  view_restore: "view_restore",
  Battle_reconnect: "Battle_reconnect",
} as const;
