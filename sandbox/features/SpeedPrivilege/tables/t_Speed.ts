import { DAILY_PLAY_MINUTES } from "../../../balance";
import { table } from "../../../table";

/** Speed-ups per day, free and for videos, and the seconds of each. */
export default table({ key: "id", rows: [{ id: 0, free: 1, ad: 3, time: (DAILY_PLAY_MINUTES / 2) * 60 }] });
