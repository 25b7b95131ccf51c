/*
 * Shows the player's progress in the current grade and opens the grade window on a tap. Text and
 * touchability both come from `GradeModel` in `Grade_updateData`, which can run again whenever the
 * model changes.
 */
import { ViewManager } from "#core";
import { binderOf, DynamicConfigData, ModelManager } from "#game";

declare global {
  interface Binders {
    TitlePanelItem: TitlePanelItem;
  }
}

const [LACKING, DONE] = ["#FF0000", "#11DF17"];

/** Shows how many rewards of the current grade's tasks were claimed. */
export class TitlePanelItem extends binderOf("MainUI/TitlePanelItem") {
  override _initOnce() {
    this.addClickListener(() => ViewManager.open("GradeView"));
  }

  override _initUI() {
    this.Grade_updateData();
  }

  Grade_updateData() {
    const { GradeModel } = ModelManager;
    const { gotNum, taskNum } = GradeModel.getTaskGotInfo();
    const isHighest = GradeModel.isMaxLevel();
    // With 3 of 5 rewards claimed the 3 is red, and with 5 of 5 the number turns green.
    this.ui.progress.text = isHighest
      ? DynamicConfigData.Desc.MainUI_highestGrade
      : `([color=${gotNum < taskNum ? LACKING : DONE}]${gotNum}[/color]/${taskNum})`;
    this.view.touchable = !isHighest;
  }
}
