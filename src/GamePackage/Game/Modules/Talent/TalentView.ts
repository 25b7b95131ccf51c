/*
 * Shows the player's own talents as a page of a window, by giving the common talent tree the
 * player's model, help text and backgrounds. Also contains a help window that a button closes.
 */
import { LayerDepth } from "#core";
import { BindManager, DynamicConfigData, ModelManager, MutiWindow, tabPageOf, windowOf } from "#game";
import type { TalentTree } from "./TalentTree";

export class TalentView extends tabPageOf("Talent/TalentView") {
  private tree?: TalentTree;

  override _initUI() {
    const { talentWin } = this.ui;
    this.tree = BindManager.bindTalentTree(talentWin).setData(
      ModelManager.TalentModel,
      DynamicConfigData.Desc.talent_help,
      { 1: "Bg/talent_1.png", 2: "Bg/talent_2.png" },
    );
    const host = this._parentWin;
    // True if the host has no pages yet, so the frame appears with the window itself and not after
    // a change of tabs.
    const isFirstPage = host instanceof MutiWindow && Object.keys(host.ctlView).length === 0;
    talentWin.ui.frame1.play(isFirstPage ? "MainWindow_1_show" : "MainWindow_2_show");
  }

  ctrlViewChangeEnter() {
    this.ui.talentWin.ui.frame1.play("MainWindow_2_show");
    // The second tree may have been unlocked while another page was shown.
    this.tree?.drawTabs();
  }
}

export class TalentHelpView extends windowOf("Talent/TalentHelpView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    this.ui.btn_ok.addClickListener(() => this.closeView());
  }
}
