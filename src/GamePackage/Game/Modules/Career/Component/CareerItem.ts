/*
 * Shows one career as an icon with a name, optionally clickable, and marked or plain.
 */
import { binderOf, PathConfiger } from "#game";
import { type Career, careerTypePage } from "../careers";

declare global {
  interface Binders {
    CareerItem: CareerItem;
  }
}

export class CareerItem extends binderOf("Career/careerRole") {
  setData(career: Career, onSelect?: (career: Career) => void) {
    this.show(career.name, career.icon, careerTypePage(career));
    if (onSelect) this.view.addClickListener(() => onSelect(career));
  }

  /**
   * Also usable without a career row, as for the male and female variants in the tree. Those keep
   * page 0, the unbranched look.
   */
  show(name: string, icon: number, look = 0) {
    this.ui.careername.text = name;
    this.ui.iconcareer.url = PathConfiger.getCareerIcon(icon);
    this.setPages({ typeCtrl: look });
  }

  select(isChosen: boolean) {
    this.setPages({ viewctrl: isChosen ? "chosen" : "plain" });
  }
}
