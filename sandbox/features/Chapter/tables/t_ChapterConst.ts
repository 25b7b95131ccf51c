import { MAX_IDLE_MINUTES } from "../../../balance";
import { table } from "../../../table";

/**
 * In minutes: `videoCd` is the videos' cooldown, `videoTime` the idle time that a video pays for. `maxVideo`: videos
 * per day.
 */
export default table({
  key: "id",
  rows: [{ id: 0, maxRewardTime: MAX_IDLE_MINUTES, maxVideo: 3, videoCd: 10, videoTime: 120 }],
});
