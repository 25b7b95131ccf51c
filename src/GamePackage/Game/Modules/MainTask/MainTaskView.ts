/*
 * Shows the current main task with its text, progress and first reward, and turns a tap into a
 * claim or into opening the screen where the task is done. `MainTask_update` reads the model anew
 * and from that one read decides guides, light, visibility and text. `shownId` remembers the task
 * drawn last, so that moving on to another can be animated. A guide hint may still be scheduled
 * after a tap, and the next tap or the exit cancels it.
 */
import {
  blockTapsBehind,
  ignoreSecondTap,
  type ScheduleHandle,
  Scheduler,
  type SpineObj,
  ViewManager,
} from "#core";
import {
  addSkeleton,
  binderOf,
  IconFlyUtil,
  ItemConfiger,
  MathUtil,
  ModelManager,
  MoneyType,
  openTaskModule,
  showTaskHint,
  startGuideOnce,
  TaskConfiger,
} from "#game";
import { createPart } from "#uikit";

declare global {
  interface Binders {
    MainTaskView: MainTaskView;
  }
}

type Task = Tables["t_Task"];

/** By main task. */
const GUIDE_AT: Partial<Record<number, string>> = { 2: "attackUpgrade", 93: "mail" };
const GUIDE_WHEN_FINISHED: Partial<Record<number, string>> = { 1: "firstTask" };
const TASKS_WITHOUT_HAND = { from: 2, to: 45 };
/** Seconds after opening the task's screen. */
const GUIDE_DELAY = 0.1;
const FLYING_DIAMONDS = 5;

export class MainTaskView extends binderOf("MainUI/TaskPanel") {
  private readonly model = ModelManager.MainTaskModel;
  private shownId?: number;
  private effectSpine?: SpineObj;
  private guideSchId?: ScheduleHandle;

  override _initUI() {
    this.addClickListener(() => this.tapped());
    this.ui.btn_upgrade.addClickListener((event) => {
      // Otherwise the tap would also reach the listener of the whole bar and run `tapped`.
      event.stopPropagation();
      this.levelUp();
    });
    this.MainTask_update();
  }

  override _exit() {
    Scheduler.unschedule(this.guideSchId);
  }

  MainTask_update() {
    const { task, record, isFinished } = this.model;
    if (!task) return;
    startGuideOnce(GUIDE_AT[task.id]);
    if (this.model.isAtTheEnd) return this.setVisible(false);
    this.showLight(isFinished);
    if (isFinished) {
      startGuideOnce(GUIDE_WHEN_FINISHED[task.id]);
      if (task.id >= TASKS_WITHOUT_HAND.from && task.id <= TASKS_WITHOUT_HAND.to) this.stopHand();
    } else if (record?.got?.[0] === 1) startGuideOnce(`taskGot${task.id}`);
    // A finished task shows its full count, whatever the record has accumulated.
    this.draw(task, isFinished ? task.count : (record?.acc ?? 0));
  }

  /**
   * Without a reward only the text is drawn; icon and amount stay as they were.
   */
  private draw(task: Task, done: number) {
    const { desc, icon, num } = this.ui;
    const [reward] = task.reward;
    desc.text =
      TaskConfiger.getTaskDesc(task, task.desc) + (task.bracket === 1 ? "" : progressOf(done, task));
    // Compared before `shownId` is overwritten; on the first draw it is undefined, so nothing is
    // animated.
    if (this.shownId && this.shownId !== task.id) this.showNext();
    this.shownId = task.id;
    if (!reward) return;
    icon.url = ItemConfiger.getItemIconByCode(reward.code, reward.type, true);
    num.text = MathUtil.toMoneyStr(reward.amount);
  }

  /**
   * After a claim, further quick taps may claim the next task too, but must not open the screen of an unfinished one.
   */
  private showNext() {
    this.play("next");
    if (!this.model.isFinished) blockTapsBehind(this.view);
  }

  /**
   * The effect is created when first needed and kept; later calls only show or hide its holder.
   */
  private showLight(isOn: boolean) {
    if (isOn) {
      const options = { animation: "animation", at: { x: 360, y: 350 } };
      this.effectSpine ??= addSkeleton(this.ui.n0, "Spine/UI/p7_renwu_texiao", options);
    }
    this.ui.n0.visible = isOn;
  }

  private tapped() {
    const { task, isFinished, isClaiming } = this.model;
    Scheduler.unschedule(this.guideSchId);
    // While a claim is pending, a tap neither sends it again nor opens a screen.
    if (!task || isClaiming) return;
    if (isFinished) this.claim(task);
    else {
      ignoreSecondTap();
      openTaskModule(task.windowId);
      // The name is made from the task's row: `recordType` 3 with `p1` 7 gives `taskClick3_7`.
      this.guideSchId = Scheduler.scheduleOnce(GUIDE_DELAY, () =>
        showTaskHint(`taskClick${task.recordType}_${task.p1}`),
      );
    }
    this.ui.hand.visible = false;
    this.stopHand();
  }

  private claim({ reward: [reward] }: Task) {
    // The animation below starts at once, without waiting for the reply.
    this.model.reqGettReward();
    if (reward?.code === MoneyType.Diamond) this.flyDiamonds();
    else if (reward) this.animateReward();
  }

  private levelUp() {
    // Read before the request, because `take` has replaced `taskData` by the time the callback
    // runs. The window thus gets the level before the rise.
    const level = this.model.taskData?.level ?? 1;
    this.model.reqLevelUp(() => {
      ViewManager.open("MainTaskUpgradeView", { level });
      if (level === 1) startGuideOnce("levelUpgrade");
    });
    this.flyDiamonds();
  }

  private flyDiamonds() {
    IconFlyUtil.flyDiamand(FLYING_DIAMONDS, this.ui.icon.localToGlobal(0, 0));
  }

  private animateReward() {
    const effect = createPart("MainUI/itemAddEff");
    const { icon, txt_num } = effect.ui.gain.ui;
    this.view?.addChild(effect).setPosition(22, 58);
    effect.sortingOrder = 10_000;
    // Icon and amount are copied from the bar, so this must run before the next task is drawn
    // there.
    icon.url = this.ui.icon.url;
    txt_num.text = `+${this.ui.num.text}`;
    effect.play("start", () => effect.dispose());
  }

  private stopHand() {
    this.view?.getTransition("hand")?.stop();
  }
}

/**
 * With a count of 5, 2 done gives a red 2 before /5, and 5 done gives a green 5/5.
 */
const progressOf = (done: number, { count }: Task) =>
  done >= count ? ` ([color=#00FF00]${done}/${count}[/color])` : ` ([color=#FF0000]${done}[/color]/${count})`;
