/*
 * Fills in one text and picks the page for a rise or a fall.
 */
import { binderOf } from "../../FMVC/Core/viewBaseClasses";

export class AttrUpDown extends binderOf("UIPublic/AttrUpDown") {
  setData(isRising: boolean, text: string) {
    this.setPages({ stateCtrl: isRising ? "up" : "down" });
    this.ui.txt_add.text = text;
  }
}
