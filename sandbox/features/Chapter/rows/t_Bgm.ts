import { musicRows } from "../../Shared/musicOfScreens";

/** For longer boss fights on the home screen. */
export default musicRows("fight", "ChapterBoss");
