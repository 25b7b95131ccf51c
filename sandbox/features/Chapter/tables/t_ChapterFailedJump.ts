import { opensAt } from "../../../balance";
import { table } from "../../../table";

/** Beyond this chapter a player knows the ways to grow. */
const LAST_ADVISED = 60;

/** From which chapter on a lost boss brings which advice of t_CopyFailed. */
export default table({
  key: "chapterId",
  rows: [
    { chapterId: 1, jump: [1, 2] },
    { chapterId: opensAt.skills + 2, jump: [1, 2, 3] },
    { chapterId: opensAt.pets + 2, jump: [1, 2, 3, 4] },
    { chapterId: LAST_ADVISED, jump: [1, 2, 3, 4] },
  ],
});
