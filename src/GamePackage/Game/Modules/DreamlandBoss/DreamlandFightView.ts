/*
 * Hosts the battle against the guild's boss. Once the scene is ready, a `DreamlandCopy` is created
 * on it and given the boss's level and the other members from the model, so both must have been
 * loaded before. A confirmed exit and the reply to the final report send the same event, which
 * ends in `dreamland_exitWin`.
 */
import { Dispatcher } from "#core";
import { Alert, BindManager, DynamicConfigData, ModelManager } from "#game";
import type { Part } from "#uikit";
import { fightWindowOf } from "../Battle/FightWindow";
import { DreamlandCopy } from "./DreamlandCopy";

export class DreamlandFightView extends fightWindowOf("DreamlandBoss/DreamlandFightView") {
  protected override backgroundPath = "Bg/dreamland_field.png";
  private readonly model = ModelManager.DreamlandBossModel;
  private mode?: DreamlandCopy;

  override _initUI() {
    const { ui, model } = this;
    ui.field.ui.bgLoader.url = this.backgroundPath;
    BindManager.bindMainUIChat(ui.MainUIChat);
    this.fight({ BattleScene: ui.BattleScene, btn_close: ui.btn_back }, (scene) => {
      this.mode = new DreamlandCopy(scene, this.view);
      return this.mode.setBossData(model.hardLv).setBattleInfo(model.battleInfo);
    });
  }

  protected override bindScene(stage: Part<"BattleScene/BattleScene">) {
    const scene = BindManager.bindDreamLandBattle(stage);
    scene.playerIcon = this.ui.playerIcon;
    scene.backdrop = this.ui.field.ui.bgLoader;
    return scene;
  }

  /** @published */
  getBossLevel() {
    // Level 1 stands in until the scene's callback has created the mode.
    return this.mode?.boss.curBossLv ?? 1;
  }

  protected override leave() {
    Alert.show({
      about: this,
      text: DynamicConfigData.Desc.dream_quit,
      type: "yes_no",
      onYes: () => Dispatcher.dispatchEvent("dreamland_exitWin"),
    });
  }

  dreamland_exitWin() {
    // Before the fight's end, this marks the current fight as left, so the entrance no longer
    // offers it.
    this.model.exitBattle();
    this.closeView();
  }
}
