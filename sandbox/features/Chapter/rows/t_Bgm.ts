import { musicRows } from "../../Shared/musicRows";

/** For longer boss fights on the home screen. */
export default musicRows("fight", "ChapterBoss");
