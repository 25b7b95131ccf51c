import { type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { ModelManager, RecordType, startGuide } from "#game";

/**
 * Seconds until a hint points at better equipment, or at the main task. They start again when the equipment or
 * the main task changes, a guide ends, or the player returns to the home screen.
 */
const IDLE_SECONDS = { betterEquipClick: 2, taskClick: 15 };
/** Id of the last main task for which an idle player gets a hint. */
const LAST_GUIDED_TASK = 201;
/** Kinds of main tasks without a hint, because the battle completes them by itself. */
const UNGUIDED = [RecordType.MonsterCount, RecordType.ChapterPass];

/** The player's situation, from which the hint for an idle player is chosen. */
interface Situation {
  betterPieceWaits: boolean;
  task?: { id: number; recordType?: RecordType };
  /** The running guide: its name, and whether it is a hint that points at the task bar. */
  guide?: { name: string; pointsAtTask: boolean };
}

/**
 * Describes the player's situation for hints. While the training panel covers the furnace, better equipment and
 * training tasks are left out: the furnace can't be pointed at, and the panel has its own hint for the task.
 */
export function situation(isFurnaceInSight: boolean): Situation {
  const { EquipModel, GuideModel, MainTaskModel } = ModelManager;
  const { curData, guideName: name } = GuideModel;
  const { task, isFinished } = MainTaskModel;
  return {
    betterPieceWaits: isFurnaceInSight && EquipModel.checkEquipBetter([...EquipModel.equipData.keys()]),
    task: !isFurnaceInSight && task?.tag && !isFinished ? undefined : task,
    guide: curData ? { name, pointsAtTask: !!curData.isWeak && curData.node === "taskPanel" } : undefined,
  };
}

/** Shows an idle player what to do next, with a hint at better equipment or else at the task. */
export class IdleHints {
  private guideSchedule?: ScheduleHandle;

  constructor(private readonly isFurnaceAtWork = () => false) {}

  /** Chooses the hint that fits an idle player's situation, and restarts the waiting time until the hint appears. */
  check({ betterPieceWaits, task, guide }: Situation) {
    this.cancel();
    const isRight = guide?.pointsAtTask ? task && !betterPieceWaits : betterPieceWaits;
    if (!isRight && (guide?.pointsAtTask || guide?.name === "betterEquipClick"))
      ViewManager.close("GuideView");
    if (betterPieceWaits) this.raiseLater("betterEquipClick");
    else if (task?.recordType && task.id <= LAST_GUIDED_TASK && !UNGUIDED.includes(task.recordType))
      this.raiseLater("taskClick");
  }

  cancel() {
    Scheduler.unschedule(this.guideSchedule);
  }

  /**
   * Shows the idle player's hint after the waiting time. If the player is in a window or in another battle, waits until
   * they return to the home screen. No hint at better equipment is needed while the furnace is still making or showing
   * a piece, because the player is offered that anyway.
   */
  private raiseLater(guideName: keyof typeof IDLE_SECONDS) {
    this.guideSchedule = Scheduler.scheduleOnce(IDLE_SECONDS[guideName], () => {
      const isHome = ModelManager.GuideModel.getTopView()?.window._viewName === "MainUIView";
      const isOffered = guideName === "betterEquipClick" && this.isFurnaceAtWork();
      if (isHome && !isOffered) startGuide(guideName);
      else this.raiseLater(guideName);
    });
  }
}
