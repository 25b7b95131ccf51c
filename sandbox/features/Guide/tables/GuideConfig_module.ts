import { guide, pageButton, tap, WEAK } from "../guideBuilders";
import { FURNACE, PAGE } from "../guideTargets";
import { strongGuides } from "../strongGuides";
import { weakGuides } from "../weakGuides";

/** Guides that are started by name. "moban" contains templates for the editor. */
export default {
  ...strongGuides,
  ...weakGuides,
  moban: guide([
    tap(FURNACE, "点一个按钮"),
    tap(pageButton(PAGE.hero), "点列表的一项"),
    tap(FURNACE, "弱引导", WEAK),
  ]),
};
