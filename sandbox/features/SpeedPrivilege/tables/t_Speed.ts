import { DAILY_PLAY_MINUTES } from "../../../balance";
import { table } from "../../../table";

/** Grants on a day, free and by video, and the seconds of each: two of them cover a day's sitting. */
export default table({ key: "id", rows: [{ id: 0, free: 1, ad: 3, time: (DAILY_PLAY_MINUTES / 2) * 60 }] });
