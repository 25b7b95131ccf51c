/*
 * Runs the fight against the bounty boss in a window. The fight is a BattleOfferCopy fed from the
 * model, whose battleInfo must have arrived before the window opens; OfferEnterView sees to that
 * by opening it from the request's callback. A report's end and a confirmed retreat both arrive as
 * offerbattle_exitWin, which closes the window.
 */
import { Dispatcher } from "#core";
import { Alert, BindManager, DynamicConfigData, ModelManager } from "#game";
import type { Part } from "#uikit";
import { fightWindowOf } from "../Battle/FightWindow";
import { BattleOfferCopy } from "./BattleOfferCopy";

export class OfferBattleView extends fightWindowOf("OfferRewardBoss/OfferBattleView") {
  protected override backgroundPath = "Bg/dreamland_bg.png";

  override _initUI() {
    const { ui } = this;
    const { OfferRewardBossModel: model } = ModelManager;
    ui.field.ui.bgLoader.url = this.backgroundPath;
    ui.txt_boss.text = model.getTodayBoss().monsterName;
    ui.btnhide.addSingleTapListener(() =>
      this.setPages({ hidestate: this.pageOf("hidestate") === "shown" ? "hidden" : "shown" }),
    );
    this.fight(ui, (scene) =>
      new BattleOfferCopy(scene, this.view)
        .setBossData(model.copyId, model.copyLv)
        .setBattleInfo(model.battleInfo),
    );
  }

  protected override bindScene(stage: Part<"BattleScene/BattleScene">) {
    const scene = BindManager.bindOfferBattle(stage);
    scene.playerIcon = this.ui.playerIcon;
    scene.backdrop = this.ui.field.ui.bgLoader;
    return scene;
  }

  protected override leave() {
    // The result is already being reported.
    if (this.paramObj instanceof BattleOfferCopy && this.paramObj.isFinished) return super.leave();
    Alert.show({
      about: this,
      text: DynamicConfigData.Desc.Offer_Copy_Tip1,
      type: "yes_no",
      // An event instead of a direct closeView, because OfferEnterView has a handler for it too
      // and then redraws and asks for fresh data.
      onYes: () => Dispatcher.dispatchEvent("offerbattle_exitWin"),
    });
  }

  offerbattle_exitWin() {
    this.closeView();
  }
}
