import { Controller, LayerDepth, ViewManager } from "#core";
import { canAutoOpen, DynamicConfigData, ModelManager } from "#game";
import { type Advice, CopyFailedView } from "../Copy/CopyFailedView";

/** A guide that only points at something, without blocking touches, isn't a tutorial. */
function isInTutorial() {
  const { GuideModel } = ModelManager;
  return GuideModel.IsGuiding() && !GuideModel.curData?.isWeak;
}

/** After a defeat by the boss, suggests ways to get stronger that suit the chapter. */
export class ChapterFailedView extends CopyFailedView {
  declare _args: { jump: number[] };
  override _rootDepth = LayerDepth.RollTips;

  protected override advice() {
    return this._args.jump.flatMap((id) => DynamicConfigData.t_CopyFailed[id] ?? []);
  }

  protected override follow(advice: Advice) {
    const isDone = isInTutorial() || super.follow(advice);
    if (isDone) this.closeView();
    return isDone;
  }
}

/** Shows the suggestions if the player is watching and is still new to the game. */
export class ChapterController extends Controller {
  private advisedChapter = 0;

  Battle_Chapter_Lose(_event: string, { isBossLose }: { isBossLose: boolean }) {
    const { ChapterId } = ModelManager.ChapterModel;
    const isWatching = canAutoOpen() && !ViewManager.isShow("MainUICopyView");
    if (!isBossLose || !isWatching || isInTutorial() || ChapterId === this.advisedChapter) return;
    const rows = Object.values(DynamicConfigData.t_ChapterFailedJump);
    const row = rows.findLast(({ chapterId }) => chapterId <= ChapterId);
    if (!row || rows.every(({ chapterId }) => chapterId < ChapterId)) return;
    this.advisedChapter = ChapterId;
    ViewManager.close("GuideView");
    ViewManager.open("ChapterFailedView", { jump: row.jump });
  }
}
