import { AlerSystView, ViewManager } from "#core";
import { CopyType, ModelManager, ModuleId, ModuleUtil, RecordType } from "#game";
import type { ClientDriver } from "../driver/ClientDriver";
import { Finger, HOME, TapBlocked, topWindow } from "./Finger";
import { occasionalRoutines, routines } from "./routines";
import { type Routine, taskOf } from "./routines/Routine";
import { confirmAlert, handleTopWindow } from "./windowHandlers";

/**
 * `TASK_RETRY_SECONDS`: between two attempts at a routine that serves the main task or has failed. `TASK_TAP_SECONDS`:
 * between two taps on a main task for which there is no routine.
 */
const TASK_RETRY_SECONDS = 10;
const TASK_TAP_SECONDS = 20;
/**
 * A routine that serves the main task and hasn't run for this long comes before all others. Otherwise a slow player,
 * for whom something on the home screen is always due, would never get to it.
 */
const TASK_FIRST_SECONDS = 120;
/** To wait for a guide's hand. */
const GUIDE_SECONDS = 4;
/** Including closing the routine's windows. */
const MAX_ROUTINE_SECONDS = 480;

const isOpen = ({ module }: Routine) => !module || ModuleUtil.isOpen(ModuleId[module].id);
const isForTheTask = ({ serves = [] }: Routine) => serves.some(taskOf);

const pauseOf = (routine: Routine) =>
  isForTheTask(routine) ? Math.min(routine.every, TASK_RETRY_SECONDS) : routine.every;

/** They follow the game's advice after a lost fight. */
const STRENGTH_ROUTINES = [
  "automaticRefining",
  "refining",
  "training",
  "skillSummons",
  "skills",
  "petSummons",
  "pets",
];
/** They help indirectly: they make the player stronger, or get what is lacking. */
const HELPFUL_ROUTINES: Partial<Record<keyof typeof RecordType, string[]>> = {
  ChapterPass: STRENGTH_ROUTINES,
  MainTaskLevel: STRENGTH_ROUTINES,
  MountLevel: [`copy${CopyType.MountCopy}`],
  ColletionLevelCount: [`copy${CopyType.Copy3}`],
  HiddenWeaponsLevelCount: ["tower"],
};

function helpsMainTask(name: string) {
  const { task } = ModelManager.MainTaskModel;
  const kind = RecordType[task?.recordType ?? 0] as keyof typeof RecordType;
  return name === "task" || isForTheTask(routines[name]) || HELPFUL_ROUTINES[kind]?.includes(name);
}

/**
 * Plays the game by tapping only: follows the guides' hand, handles the top window, and on the home screen starts the
 * first routine that is due. Times are seconds of play.
 */
export class SimulatedPlayer {
  /** An action that is repeated at once is listed only once. */
  readonly actionLog: string[] = [];
  /** Completed routines. */
  readonly done = new Set<string>();
  playedSeconds = 0;
  private readonly finger: Finger;
  private readonly lastRun = new Map<string, number>();
  /** Like `lastRun`, but kept by `comeBack`, so that the occasional routine that has waited longest comes first. */
  private readonly lastOccasional = new Map<string, number>();
  private task = { id: 0, since: 0 };
  private sawHandAt = 0;
  /** When the player last had nothing to do, or had completed a routine. `play` fails if that is too long ago. */
  private idleAt = 0;

  constructor(
    private readonly client: ClientDriver,
    private readonly onlyMainTasks = false,
  ) {
    this.finger = new Finger(client);
  }

  begin(account: string) {
    this.client.showsGuides = true;
    return this.client.enter(account);
  }

  /** Throws if no main task is completed within `taskTimeout` seconds. */
  async play(seconds: number, taskTimeout = Number.POSITIVE_INFINITY) {
    for (const end = this.playedSeconds + seconds; this.playedSeconds < end; ) {
      const before = Date.now();
      this.finger.deadline = before + 1000 * MAX_ROUTINE_SECONDS;
      try {
        await this.step();
      } catch (error) {
        if (!(error instanceof TapBlocked)) throw new Error(this.report(`${error}`), { cause: error });
        this.note(`hindered at ${error.message}`);
      }
      this.playedSeconds += (Date.now() - before) / 1000;
      this.watchTask();
      if (this.playedSeconds - this.idleAt > MAX_ROUTINE_SECONDS)
        throw new Error(this.report("no routine can be completed"));
      if (this.playedSeconds - this.task.since > taskTimeout) throw new Error(this.report(this.whyStuck()));
    }
  }

  get unused() {
    return Object.entries(routines).flatMap(([name, routine]) =>
      routine.module && isOpen(routine) && !this.done.has(name) ? name : [],
    );
  }

  /** `after`: seconds. No routine then has to wait for its next run. */
  async comeBack(after: number) {
    await this.client.comeBack(after);
    this.lastRun.clear();
  }

  private async step() {
    const { client, finger } = this;
    const alert = ViewManager.viewsOf(AlerSystView).at(-1);
    if (alert) {
      this.note(`reads ${client.text(alert._viewName)}`);
      return confirmAlert(finger, alert._viewName);
    }
    if (client.isSeen("LoginView")) return this.enterAgain();
    if (finger.seesHand()) return this.followHand();
    if (!ModelManager.GuideModel.isBusy) this.sawHandAt = this.playedSeconds;
    else if (this.playedSeconds - this.sawHandAt < GUIDE_SECONDS) return finger.wait();
    if (topWindow() !== HOME) {
      this.note(`answers ${topWindow()}`);
      return handleTopWindow(finger);
    }
    return this.runDueRoutine();
  }

  /** After the connection was lost. It may be lost again meanwhile. */
  private async enterAgain() {
    const { client } = this;
    this.note("enters again");
    await client.goToLogin();
    await client.tap("LoginView", "enterGame.btn_begin");
    const isDone = () => client.isSeen("MainUIView") || ViewManager.viewsOf(AlerSystView).length > 0;
    await client.until(isDone, "the main screen or an alert");
  }

  private async followHand() {
    const { client } = this;
    // The guide's hand may already appear during the window's opening animation.
    await this.finger.wait();
    if (!this.finger.seesHand()) return;
    this.note(`follows the hand of ${ModelManager.GuideModel.guideName}`);
    this.sawHandAt = this.playedSeconds;
    await client.tapAt(client.find("GuideType2View", "$hand").localToGlobal());
  }

  private async runDueRoutine() {
    const { finger } = this;
    const due = this.routinesByPriority().find(
      ([name, routine]) =>
        (!this.onlyMainTasks || helpsMainTask(name)) &&
        this.isTimeFor(name, pauseOf(routine)) &&
        isOpen(routine) &&
        routine.isDue(finger),
    );
    if (finger.see(HOME, "trainPanel") && due?.[0] !== "training")
      return finger.enter(HOME, "trainPanel.btn_close");
    if (!due) {
      this.idleAt = this.playedSeconds;
      return this.tapTask();
    }
    const [name, routine] = due;
    this.note(name);
    this.lastRun.set(name, this.playedSeconds);
    this.lastOccasional.set(name, this.playedSeconds);
    try {
      await routine.run(finger);
    } catch (error) {
      this.lastRun.set(name, this.playedSeconds - pauseOf(routine) + TASK_RETRY_SECONDS);
      throw error;
    }
    this.done.add(name);
    this.idleAt = this.playedSeconds;
  }

  /** Urgent ones first, then in the order of `routines`, where the `occasionalRoutines` take turns. */
  private routinesByPriority() {
    const waitsSince = ([name, routine]: [string, Routine]) =>
      isForTheTask(routine) ? Number.NEGATIVE_INFINITY : (this.lastOccasional.get(name) ?? -1);
    const turns = Object.entries(occasionalRoutines).sort((a, b) => waitsSince(a) - waitsSince(b) || 0);
    const isUrgent = ([name, routine]: [string, Routine]) =>
      isForTheTask(routine) && this.isTimeFor(name, TASK_FIRST_SECONDS);
    return Object.entries(routines)
      .map((entry) => (entry[0] in occasionalRoutines ? turns.shift()! : entry))
      .sort((a, b) => Number(isUrgent(b)) - Number(isUrgent(a)));
  }

  /** So that a guide's hand shows the way. */
  private tapTask() {
    const isKnown = Object.values(routines).some(isForTheTask);
    if (isKnown || !this.finger.see(HOME, "taskPanel") || !this.isTimeFor("way", TASK_TAP_SECONDS))
      return this.finger.wait();
    this.lastRun.set("way", this.playedSeconds);
    return this.finger.enter(HOME, "taskPanel");
  }

  private isTimeFor(name: string, pause: number) {
    return this.playedSeconds - (this.lastRun.get(name) ?? Number.NEGATIVE_INFINITY) >= pause;
  }

  private watchTask() {
    const { MainTaskModel, PlayerModel, PlayerRoleModel } = ModelManager;
    const { task } = MainTaskModel;
    if (!task || task.id === this.task.id) return;
    this.task = { id: task.id, since: this.playedSeconds };
    const what = `${RecordType[task.recordType]} ${task.p1 || ""} to ${task.count}`;
    this.note(`TASK ${task.id}: ${what}; level ${PlayerModel.level}, power ${PlayerRoleModel.combat}`);
  }

  private whyStuck() {
    const { task, isFinished } = ModelManager.MainTaskModel;
    const kind = task && RecordType[task.recordType];
    if (isFinished) return `task ${task?.id} is done, and the player doesn't get to claim it`;
    if (Object.values(routines).some(isForTheTask)) return `task ${task?.id} (${kind}) doesn't get done`;
    return `task ${task?.id} needs ${kind}, and following the guide does not complete it: add a routine for it to tests/player/routines`;
  }

  private note(what: string) {
    if (this.actionLog.at(-1)?.endsWith(` ${what}`)) return;
    this.actionLog.push(`${(this.playedSeconds / 60).toFixed(1)} ${what}`);
  }

  private report(trouble: string) {
    return [
      trouble,
      `in sight: ${this.client.visibleViews()}`,
      "by the minute:",
      ...this.actionLog.slice(-25),
    ].join("\n");
  }
}
