/*
 * Shows a skill's icon in a frame that depends on its rank, with pages for selection and lock.
 */
import type { UILoader } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { showPicture, Widget } from "./Widget";

/** The caller handles taps. */
export class SkillCell extends Widget<{ iconLoader: UILoader; frameLoader: UILoader }> {
  skillId = 0;

  setData(skillId: number) {
    const skill = DynamicConfigData.t_skill[skillId];
    this.skillId = skillId;
    // An unknown skill leaves the icon empty and gets the frame of rank 1, as does a skill without
    // a rank.
    showPicture(this.ui.iconLoader, skill && PathConfiger.getSkillIcon(skill.icon));
    showPicture(this.ui.frameLoader, PathConfiger.getItemFrame(skill?.skillRank || 1));
  }

  /**
   * The frame stays, so the cell looks like an empty slot.
   */
  clear() {
    this.skillId = 0;
    showPicture(this.ui.iconLoader);
  }

  setSelected(isSelected: boolean) {
    this.setPage("selectCtrl", isSelected);
  }

  /** @published */
  getSelected() {
    return this.view.getController("selectCtrl")?.selectedIndex === 1;
  }

  setLock(isLocked: boolean) {
    this.setPage("lockstate", isLocked);
  }
}
