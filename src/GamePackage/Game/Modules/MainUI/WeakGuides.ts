import { type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { ModelManager, RecordType, startGuide } from "#game";

/** Seconds of doing nothing until the hand points at a better piece, and at the task. */
const PATIENCE = { betterEquipClick: 2, taskClick: 15 };
/** After this task the player knows the way. */
const LAST_GUIDED_TASK = 201;
/** The fight does these by itself. */
const UNGUIDED = [RecordType.MonsterCount, RecordType.ChapterPass];

/** What the choice of a guide depends on. */
interface Situation {
  betterPieceWaits: boolean;
  task?: { id: number; recordType?: RecordType };
  /** The running guide, and whether it is a weak one that points at the task bar. */
  guide?: { name: string; pointsAtTask: boolean };
}

/** Behind the training sheet no piece can be pointed at, and what the task wants trained has a hand there already. */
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

/** Points a player who does nothing at what to do next: a better piece that waits, or else the task. */
export class WeakGuides {
  private guideSchedule?: ScheduleHandle;

  constructor(private readonly isFurnaceAtWork = () => false) {}

  /** Whatever happens starts the wait anew. */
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
   * Who is busy in a window, or watches another fight, is shown it back home. The piece that the furnace still shows is
   * offered by itself.
   */
  private raiseLater(guideName: keyof typeof PATIENCE) {
    this.guideSchedule = Scheduler.scheduleOnce(PATIENCE[guideName], () => {
      const isHome = ModelManager.GuideModel.getTopView()?.window._viewName === "MainUIView";
      const isOffered = guideName === "betterEquipClick" && this.isFurnaceAtWork();
      if (isHome && !isOffered) startGuide(guideName);
      else this.raiseLater(guideName);
    });
  }
}
