/*
 * Declares the invitation event and hands its tasks to `ShareToNewer`.
 */
import type { TimedEvent } from "../../Activity/event";
import { tasks } from "../tasks";

export default [
  { name: "好友邀请", module: "ActShare", members: { ShareToNewer: { tasks } } },
] satisfies TimedEvent[];
