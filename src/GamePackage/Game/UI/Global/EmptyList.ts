import { Widget } from "./Widget";

export class EmptyList extends Widget<Screens["UIPublic/EmptyList"]> {
  /** The button leads to where the player can fill the list. */
  setData(why: string, button?: { title: string; go(): void }) {
    this.view.text = why;
    this.setPage("way", button !== undefined);
    this.ui.btn_go.text = button?.title ?? "";
    this.ui.btn_go.addClickListener(() => button?.go());
  }
}
