/*
 * Registers the guild boss feature with its model, its six views and a scene binder, and gives the
 * chat a row that leads to it. The global `Views` interface is derived from the same object that
 * is registered, so a view added there is known to the type checker as well.
 */
import { Dispatcher } from "#core";
import { addChatShare, ChatShareType, ModuleId, ModuleUtil, registerFeature } from "#game";
import { DreamLandBattleScene } from "./DreamLandBattleScene";
import { DreamlandBossModel } from "./DreamlandBossModel";
import { DreamlandEnterView } from "./DreamlandEnterView";
import { DreamlandFightView } from "./DreamlandFightView";
import { DreamlandWaitView } from "./DreamlandWaitView";
import { DreamlandRankView, DreamlandResultView, DreamlandRewardInfoView } from "./resultViews";

const views = {
  DreamlandEnterView,
  DreamlandFightView,
  DreamlandRankView,
  DreamlandResultView,
  DreamlandRewardInfoView,
  DreamlandWaitView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { DreamlandBossModel },
  views,
  binders: { DreamLandBattle: DreamLandBattleScene },
});

/** When the entrance opens, the guild's chat shows a message whose button leads there. */
addChatShare(ChatShareType.GBLimitForeShow, {
  rows: "com_guildActivityItem",
  read: () => true,
  draw({ ui }) {
    ui.com.ui.btn_go.addClickListener(() => {
      // If the module isn't open, the tap ends here and the chat stays as it is. Otherwise the
      // chat is told to close before the module opens.
      if (!ModuleUtil.moduleOpen(ModuleId.DreamlandBoss.id)) return;
      Dispatcher.dispatchEvent("close_chatview");
      ModuleUtil.openModule(ModuleId.DreamlandBoss);
    });
  },
});
