import { musicRows } from "../../Shared/music";

/** Where a boss stands up to the hero on the main screen. */
export default musicRows("fight", "ChapterBoss");
