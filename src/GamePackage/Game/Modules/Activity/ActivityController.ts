/*
 * Passes what the server pushes about activities on to ActivityModel and, for an update, to the
 * model of that activity type.
 */
import { Controller, Dispatcher } from "#core";
import { ModelManager } from "#game";

export class ActivityController extends Controller {
  Activity_ActivityInfo(_event: string, push: Pushes["Activity_ActivityInfo"]) {
    ModelManager.ActivityModel.updateDataInfo(push);
  }

  Activity_ActivityShowContent(_event: string, push: Pushes["Activity_ActivityShowContent"]) {
    ModelManager.ActivityModel.saveShowContent(push);
  }

  Activity_UpdateData(_event: string, push: Pushes["Activity_UpdateData"]) {
    // The activity leaves the list before its windows are told to close, so they no longer find it
    // there.
    if (push.endState) {
      ModelManager.ActivityModel.speDeleteSeverData(push.type);
      Dispatcher.dispatchEvent("close_ActivityView", null, push.type);
    }
    ModelManager.getActModelByActType(push.type)?.upateActData?.(push);
  }

  module_open() {
    const { ActivityModel } = ModelManager;
    // Must come first: it regroups the activities by the modules that are open now.
    ActivityModel.refresh();
    for (const { type } of ActivityModel.actData)
      if (ActivityModel.hasActivity(type)) ModelManager.getActModelByActType(type)?.updateRed?.();
  }
}
