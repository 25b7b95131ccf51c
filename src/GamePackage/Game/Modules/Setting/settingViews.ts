/*
 * Contains the tabbed settings window, its sound page and the choice of a scene. The pages change
 * SettingModel's data; SettingView writes it to the device on exit, whereas the scene window saves
 * at once because it stands alone.
 */
import { Dispatcher, FileCacheManager, LayerDepth } from "#core";
import { DynamicConfigData, ModelManager, RollTips, tabbedWindowOf, windowOf } from "#game";
import { SoundKind } from "./SettingModel";
import { bindVolume } from "./switchesAndVolumeSliders";

const DEFAULT_VOLUME = 60;

export class SettingView extends tabbedWindowOf("Setting/SettingView") {
  protected override isLarge = true;

  override _initUI() {
    this._pageNode = this.view;
  }

  override _exit() {
    ModelManager.SettingModel.saveSettingData();
  }
}

export class SoundSettingView extends windowOf("Setting/SoundSettingView") {
  override _initUI() {
    this._refresh();
  }

  /** The other tab may have changed the volumes. */
  _refresh() {
    const [music, effects] = this.ui.$soundList.getRows();
    // bindVolume returns a setter for each slider, which the default button uses to set both to
    // 60.
    const sliders = [bindVolume(music, SoundKind.Music), bindVolume(effects, SoundKind.Effects)];
    this.ui.$btn_def.addClickListener(() => {
      for (const set of sliders) set(DEFAULT_VOLUME);
    });
  }
}

/** Evening or morning. Nothing in the game opens this window yet. */
export class SceneModeSettingView extends windowOf("Setting/SceneModeSettingView") {
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * Undefined until a picture is tapped; 0 is a valid choice.
   */
  private scene?: number;

  override _initUI() {
    const { com_view, btn_enter } = this.ui;
    // Marks this player as asked as soon as the window opens, even if nothing is chosen.
    // SettingModel.openSceneSetting reads the same key, so the two must stay equal.
    FileCacheManager.setStringForKey(`SceneModeSettingView${ModelManager.PlayerModel.userid}`, "1");
    for (const [scene, picture] of [com_view.ui.loader_1, com_view.ui.loader_2].entries())
      picture.addClickListener(() => {
        this.scene = scene;
        // Scene 0 selects page 1 and scene 1 selects page 2.
        com_view.setPages({ c1: scene + 1 });
      });
    btn_enter.addClickListener(() => this.confirm());
  }

  private confirm() {
    const { SettingModel } = ModelManager;
    // Compares with undefined, since a plain truth test would refuse scene 0.
    if (this.scene === undefined) return RollTips.show(DynamicConfigData.Desc.Setting_tips3);
    SettingModel.data.scene = this.scene;
    SettingModel.saveSettingData();
    // Sent after saving, so listeners find the new scene in the model.
    Dispatcher.dispatchEvent("view_changescene");
    this.closeView();
  }
}
