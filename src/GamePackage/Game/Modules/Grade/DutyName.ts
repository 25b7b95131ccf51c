import { binderOf, DynamicConfigData } from "#game";

declare global {
  interface Binders {
    DutyName: DutyName;
  }
}

/** The title of a grade, for example next to a player's name. */
export class DutyName extends binderOf("UIPublic/DutyName") {
  setData(grade?: number | string | Tables["t_Grade"], onPlaque = false) {
    const row = typeof grade === "object" ? grade : DynamicConfigData.t_Grade[grade ?? 0];
    if (!(row?.icon > 0)) return;
    this.setPages({ c1: row.icon - 1, c2: onPlaque ? "plaque" : "plain" });
    this.ui.title.text = row.name;
  }

  /** @published */
  setTWidth(width: number) {
    this.ui.title.width = width;
  }
}
