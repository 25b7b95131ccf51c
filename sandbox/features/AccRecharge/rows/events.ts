/*
 * Registers the spending event as one timed event without further settings.
 */
import type { TimedEvent } from "../../Activity/event";

export default [
  { name: "累充返礼", module: "NewAccRecharge", side: 2, members: { NewAccRecharge: {} } },
] satisfies TimedEvent[];
