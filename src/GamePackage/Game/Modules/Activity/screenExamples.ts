/*
 * Describes three activity windows for screen examples, one of them at two points in time, with
 * the player, the arguments and any steps to take first.
 */
import { ActivityType, DAY, ModelManager } from "#game";

/**
 * The activity must be in `actData` when `args` runs: a missing one would spread to an empty
 * object.
 */
const record = (type: ActivityType) => ModelManager.ActivityModel.actData.find((one) => one.type === type)!;

export default {
  ActivityInfoView: { player: "everything" },
  /** In the second week, when a side event is running. */
  "ActivityInfoView:later": { player: "everything", before: (client) => client.comeBack(10 * DAY) },
  ActivityPreviewView: {
    player: "everything",
    before: (client) => client.command("Activity", ActivityType.Dunhuang, 2),
    args: () => ({ ...record(ActivityType.Dunhuang) }),
  },
  ActivityFrame1View: {
    player: "everything",
    args: () => ({
      viewData: [{ page: "PrivilegeMainView", title: "ActivityInfo_door" }],
      page: "PrivilegeMainView",
    }),
  },
} satisfies Examples;
