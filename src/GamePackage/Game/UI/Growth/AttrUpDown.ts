import { binderOf } from "../../FMVC/Core/viewBaseClasses";

/** How much better or worse an attribute is. */
export class AttrUpDown extends binderOf("UIPublic/AttrUpDown") {
  setData(isRising: boolean, text: string) {
    this.setPages({ stateCtrl: isRising ? "up" : "down" });
    this.ui.txt_add.text = text;
  }
}
