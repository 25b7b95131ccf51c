import { hints } from "../hints";
import { lessons } from "../lessons";
import { FURNACE, PAGE } from "../places";
import { guide, pageButton, tap, WEAK } from "../pointers";

/** The named guides, and under "moban" the editor's templates. */
export default {
  ...lessons,
  ...hints,
  moban: guide([
    tap(FURNACE, "点一个按钮"),
    tap(pageButton(PAGE.hero), "点列表的一项"),
    tap(FURNACE, "弱引导", WEAK),
  ]),
};
