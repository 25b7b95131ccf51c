import { musicRows } from "../../Shared/musicOfScreens";

/** Music of longer boss fights on the home screen. */
export default musicRows("fight", "ChapterBoss");
