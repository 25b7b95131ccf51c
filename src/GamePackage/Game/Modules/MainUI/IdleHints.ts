import { type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { ModelManager, RecordType, startGuide } from "#game";

const IDLE_SECONDS = { betterEquipClick: 2, taskClick: 15 };
const LAST_GUIDED_TASK = 201;
/** The battle advances these tasks by itself. */
const UNGUIDED = [RecordType.MonsterCount, RecordType.ChapterPass];

interface Situation {
  betterPieceWaits: boolean;
  task?: { id: number; recordType?: RecordType };
  /** The running one. */
  guide?: { name: string; pointsAtTask: boolean };
}

/**
 * While the training panel covers the furnace, better equipment and training tasks are left out: the furnace can't be
 * pointed at, and the panel has its own hint for the task.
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

export class IdleHints {
  private guideSchedule?: ScheduleHandle;

  constructor(private readonly isFurnaceAtWork = () => false) {}

  /** Restarts the waiting time. */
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

  /** Waits until the player is on the home screen. While the furnace works, better equipment is offered anyway. */
  private raiseLater(guideName: keyof typeof IDLE_SECONDS) {
    this.guideSchedule = Scheduler.scheduleOnce(IDLE_SECONDS[guideName], () => {
      const isHome = ModelManager.GuideModel.getTopView()?.window._viewName === "MainUIView";
      const isOffered = guideName === "betterEquipClick" && this.isFurnaceAtWork();
      if (isHome && !isOffered) startGuide(guideName);
      else this.raiseLater(guideName);
    });
  }
}
