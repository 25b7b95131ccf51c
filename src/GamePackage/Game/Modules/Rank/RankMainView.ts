/*
 * A tabbed window for rankings that falls back to its first page when shown again without one, and
 * then announces itself with `openView_mark`.
 */
import { Dispatcher, LayerDepth } from "#core";
import { type RankType, type TabArgs, tabbedWindowOf } from "#game";

/** Its only page so far shows the server's rankings. */
export class RankMainView extends tabbedWindowOf("Rank/RankMainView") {
  declare _args: TabArgs & { subType?: RankType };
  override _rootDepth = LayerDepth.Window;

  override _onUIShowAgain(args: this["_args"]) {
    super._onUIShowAgain({ ...args, page: args.page ?? 0 });
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
  }
}
