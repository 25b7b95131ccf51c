import { musicRows } from "../../Shared/music";

/** Music of longer boss fights on the home screen. */
export default musicRows("fight", "ChapterBoss");
