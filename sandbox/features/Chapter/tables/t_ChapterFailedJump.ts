import { opensAt } from "../../../balance";
import { table } from "../../../table";

/** By then, players know how to get stronger. */
const LAST_ADVISED = 60;

/**
 * Ids in t_CopyFailed of the suggestions that appear after a defeat by a chapter's boss. Each row applies from its
 * chapter on. In chapters after that of the last row, no suggestions appear.
 */
export default table({
  key: "chapterId",
  rows: [
    { chapterId: 1, jump: [1, 2] },
    { chapterId: opensAt.skills + 2, jump: [1, 2, 3] },
    { chapterId: opensAt.pets + 2, jump: [1, 2, 3, 4] },
    { chapterId: LAST_ADVISED, jump: [1, 2, 3, 4] },
  ],
});
