// No feature opens these windows, and no table has data for them yet.
import { LayerDepth } from "#core";
import { DynamicConfigData, type TabArgs, tabbedWindowOf, windowOf } from "#game";

export class MainLineRebateView extends tabbedWindowOf("Gift/MainLineRebateView") {
  override _rootDepth = LayerDepth.PopWindow;

  override init(args: TabArgs) {
    const { Gift_server, Gift_start } = DynamicConfigData.Desc;
    args.viewData = [
      { page: 0, btData: { title: Gift_server, title2: Gift_server } },
      { page: 1, btData: { title: Gift_start, title2: Gift_start } },
    ];
  }
}

export class MainLineServerView extends windowOf("Gift/MainLineServerView") {
  override _initUI() {
    const tasks = Object.keys(Reflect.get(DynamicConfigData, "t_MainlineRebateTask") ?? {});
    this.ui.list_task.fill(tasks, (row) => {
      row.ui.progress.value = 5;
    });
  }
}
