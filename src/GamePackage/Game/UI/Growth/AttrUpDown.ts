import { binderOf } from "../../FMVC/Core/designBases";

/** An arrow and by how much an attribute is better or worse. */
export class AttrUpDown extends binderOf("UIPublic/AttrUpDown") {
  setData(isRising: boolean, text: string) {
    this.setPages({ stateCtrl: isRising ? "up" : "down" });
    this.ui.txt_add.text = text;
  }
}
