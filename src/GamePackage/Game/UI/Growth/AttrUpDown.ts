import { binderOf } from "../../FMVC/Core/viewBaseClasses";

/** An arrow and a number that show how much better or worse an attribute is. */
export class AttrUpDown extends binderOf("UIPublic/AttrUpDown") {
  setData(isRising: boolean, text: string) {
    this.setPages({ stateCtrl: isRising ? "up" : "down" });
    this.ui.txt_add.text = text;
  }
}
