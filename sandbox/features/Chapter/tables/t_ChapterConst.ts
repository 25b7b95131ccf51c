import { MAX_IDLE_MINUTES } from "../../../balance";
import { table } from "../../../table";

/** Minutes: for how long idle income gathers, the pause between two videos, and the idle time that one is worth. */
export default table({
  key: "id",
  rows: [{ id: 0, maxRewardTime: MAX_IDLE_MINUTES, maxVideo: 3, videoCd: 10, videoTime: 120 }],
});
