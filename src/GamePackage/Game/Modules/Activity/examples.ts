/*
 * Names the player and any arguments with which three activity windows open as examples;
 * activities are looked up only when `args` is called, and passed as shallow copies.
 */
import { ActivityType, ModelManager } from "#game";

const record = (type: ActivityType) => ModelManager.ActivityModel.actData.find((one) => one.type === type)!;

export default {
  ActivityInfoView: { player: "everything" },
  ActivityPreviewView: { player: "everything", args: () => ({ ...record(ActivityType.Dunhuang) }) },
  ActivityFrame1View: {
    player: "everything",
    args: () => ({
      viewData: [{ page: "ActivityShopView", title: "ActivityInfo_door" }],
      page: "ActivityShopView",
    }),
  },
} satisfies Examples;
