import { IDLE_LIMIT } from "../../../balance";
import { table } from "../../../table";

/** Minutes: for how long idle income gathers, the pause between two videos, and the idle time that one is worth. */
export default table({
  key: "id",
  rows: [{ id: 0, maxRewardTime: IDLE_LIMIT, maxVideo: 3, videoCd: 10, videoTime: 120 }],
});
