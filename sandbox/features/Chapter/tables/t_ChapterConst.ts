import { MAX_IDLE_MINUTES } from "../../../balance";
import { table } from "../../../table";

/**
 * Limits of the idle income, in minutes: `maxRewardTime` is the maximum idle time, `videoCd` the cooldown of videos,
 * `videoTime` the idle time that a video pays for.
 */
export default table({
  key: "id",
  rows: [{ id: 0, maxRewardTime: MAX_IDLE_MINUTES, maxVideo: 3, videoCd: 10, videoTime: 120 }],
});
