import { weakGuides } from "../weakGuides";
import { strongGuides } from "../strongGuides";
import { FURNACE, PAGE } from "../places";
import { guide, pageButton, tap, WEAK } from "../pointers";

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
