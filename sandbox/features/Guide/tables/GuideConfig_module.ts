import { FURNACE, PAGE } from "../places";
import { guide, pageButton, tap, WEAK } from "../pointers";
import { strongGuides } from "../strongGuides";
import { weakGuides } from "../weakGuides";

/** The named guides, and under "moban" the editor's templates. */
export default {
  ...strongGuides,
  ...weakGuides,
  moban: guide([
    tap(FURNACE, "点一个按钮"),
    tap(pageButton(PAGE.hero), "点列表的一项"),
    tap(FURNACE, "弱引导", WEAK),
  ]),
};
