import { LayerDepth } from "#core";
import type { Part } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { windowOf } from "../../FMVC/Core/viewBaseClasses";
import { describeSkill } from "../../Utils/describeSkill";
import { resizeToFitPart } from "../fitHeightToContent";

export interface CompanionStar {
  star: number;
  /** Only the first one is shown. */
  skillId: readonly number[];
  modelAnimation?: string;
}

/** Further stars are shown in purple, starting again from the left. */
const SLOTS = 5;

/** A companion's current skill, and the one that it gets at a later star level, if any. */
export class AttrNextPreView extends windowOf("UIPublic_Window/AttrNextPreView") {
  /** `configs`: by companion id and star level. */
  declare _args: {
    configs: Readonly<Record<number, Readonly<Record<number, CompanionStar>>>>;
    curId: number;
    star: number;
  };
  override _rootDepth = LayerDepth.Tips;

  override _initUI() {
    const { configs, curId, star } = this._args;
    const { win } = this.ui;
    const { step } = win.ui;
    const rows = Object.values(configs[curId]);
    const current = configs[curId][star];
    const next = rows.find((row) => row.star > star && row.skillId[0] !== current.skillId[0]);
    showSkill(win.ui.current, current);
    win.ui.next.visible = next !== undefined;
    if (next) showSkill(win.ui.next, next);
    else resizeToFitPart(win, win.ui.next, 0);
    step.setPages({
      state: next ? "ahead" : "last",
      figure: next && next.modelAnimation !== current.modelAnimation ? "changes" : "same",
    });
    const stars = next?.star ?? 0;
    const slots = Array.from({ length: SLOTS }, (_, slot) => slot);
    step.ui.list_star.fill(slots, (row, slot) =>
      row.setPages({ state: stars > SLOTS + slot ? "purple" : stars > slot ? "lit" : "dark" }),
    );
  }
}

function showSkill({ ui }: Part<"UIPublic_Window/PreviewSkill">, { skillId: [id] }: CompanionStar) {
  const skill = DynamicConfigData.t_skill[id];
  ui.icon.url = PathConfiger.getSkillIcon(skill.icon);
  ui.txt_name.text = skill.skillName;
  ui.txt_desc.text = describeSkill(skill);
}
