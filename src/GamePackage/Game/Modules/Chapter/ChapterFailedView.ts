import { Controller, LayerDepth, ViewManager } from "#core";
import { canAutoOpen, DynamicConfigData, ModelManager } from "#game";
import { type Advice, CopyFailedView } from "../Copy/CopyFailedView";

/** The hand that only reminds a player who does nothing is no lesson. */
function isInLesson() {
  const { GuideModel } = ModelManager;
  return GuideModel.IsGuiding() && !GuideModel.curData?.isWeak;
}

/** After a lost boss: the ways to grow that are worth a look at this chapter. */
export class ChapterFailedView extends CopyFailedView {
  declare _args: { jump: number[] };
  override _rootDepth = LayerDepth.RollTips;

  protected override advice() {
    return this._args.jump.flatMap((id) => DynamicConfigData.t_CopyFailed[id] ?? []);
  }

  protected override follow(advice: Advice) {
    const isDone = isInLesson() || super.follow(advice);
    if (isDone) this.closeView();
    return isDone;
  }
}

/** Shows that advice to a player who is watching the fight and still learning the game. */
export class ChapterController extends Controller {
  /** The boss that it was last shown for: who tries again and again has read it. */
  private advised = 0;

  Battle_Chapter_Lose(_event: string, { isBossLose }: { isBossLose: boolean }) {
    const { ChapterId } = ModelManager.ChapterModel;
    const isWatching = canAutoOpen() && !ViewManager.isShow("MainUICopyView");
    if (!isBossLose || !isWatching || isInLesson() || ChapterId === this.advised) return;
    const rows = Object.values(DynamicConfigData.t_ChapterFailedJump);
    const row = rows.findLast(({ chapterId }) => chapterId <= ChapterId);
    if (!row || rows.every(({ chapterId }) => chapterId < ChapterId)) return;
    this.advised = ChapterId;
    ViewManager.close("GuideView");
    ViewManager.open("ChapterFailedView", { jump: row.jump });
  }
}
