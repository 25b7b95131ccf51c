import { Dispatcher, StringUtil, ViewManager } from "#core";
import { addSkeleton, BindManager, DynamicConfigData, ModelManager, PlayerFigure, windowOf } from "#game";

/** Animations within the same group of grades, and for a new group. */
const SHORT = { click: "dianji2", explosion: "baozha2", seconds: 1.5 };
const LONG = { click: "dianji", explosion: "baozha", seconds: 2.2 };
/** Seconds after which the next grade is requested even if the animation hasn't sent its event. */
const TIME_LIMIT = 5;

/** Animation in which the player spends their qi and gets the next grade. Only patch scripts open it. */
export class GradeUpView extends windowOf("MainTask/GradeUpView") {
  private readonly model = ModelManager.GradeModel;
  private hasRequested = false;

  override _initUI() {
    const { grade, nextGrade } = this.model;

    const { figure, oldTitle, oldTitle2, progress, txt_cost } = this.ui;
    const show = nextGrade?.time === grade?.time ? SHORT : LONG;
    const title = BindManager.bindDutyName(oldTitle);
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
    PlayerFigure.addOwnBody(figure);
    title.setData(grade, true);
    BindManager.bindDutyName(oldTitle2).setData(nextGrade, true);

    const showQi = (percent: number) => {
      txt_cost.text = StringUtil.format(DynamicConfigData.Desc.speedprivilege_desc6, Math.floor(percent));
    };
    showQi((progress.value = 100));
    progress.tweenValue(0, show.seconds, { onStep: showQi });

    this.scheduleOnce(() => this.levelUp(), TIME_LIMIT);
    this.addEffect("beijing", 0, true);
    this.addEffect(show.explosion, 230);
    this.addEffect(show.click).setEventListener((_animation, { data: { name } }) => {
      if (name === "stack_key5") this.levelUp();
      if (name !== "stack_key4") return;
      this.play("fanfare");
      if (show === LONG) this.play("t0", () => title.setData(nextGrade, true));
      else title.setData(nextGrade, true);
    });
  }

  private addEffect(animation: string, y = 0, loops = false) {
    return addSkeleton(this.ui.effect, "Spine/UI/zhijijinji_texiao", { animation, loops, at: { x: 0, y } });
  }

  /** The window has no close button, so every result must lead to its closing. */
  private levelUp() {
    if (this.hasRequested) return;
    this.hasRequested = true;
    const level = this.model.getCurLevel();
    const close = this.whileOpen(() => this.closeView());
    this.model.reqLevelUp(() => {
      // When the player closes the window with the new grade, it closes this one, too.
      ViewManager.open("MainTaskUpgradeView", { level });
      if (!ViewManager.isOpenView("MainTaskUpgradeView")) close();
    }, close);
  }
}
