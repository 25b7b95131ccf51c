/*
 * Holds three pages in one window and switches between them with tabs. All three are bound when
 * the window is built, so changing tabs just turns the page. Callers may choose the first page by
 * its index, and without one the profile is shown. Settings are saved when the window is left.
 */
import { LayerDepth } from "#core";
import { BindManager, ModelManager, RedManager, windowOf } from "#game";
import { OutfitPage } from "../../Appearance/OutfitPage";
import { bindHiddenConsole } from "../settingButtons";
import { ProfilePage } from "./ProfilePage";
import { SystemPage } from "./SystemPage";

/**
 * Index into the rows of `tablist`. The same numbers select the pages of `viewCtrl`, so tabs and
 * pages must stay in the same order.
 */
const FASHION_TAB = 1;

/** The player's own window: profile, outfits and settings. */
export class PlayerSettingView extends windowOf("Player/PlayerSettingView") {
  declare _args: { index?: number };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { tablist, roleSettingView, arraySettingView, sysSettingView, loader_log } = this.ui;
    const tabs = tablist.getRows();
    for (const [index, tab] of tabs.entries()) tab.addClickListener(() => this.showPage(index));
    RedManager.register("V_Fashion", tabs[FASHION_TAB].ui.img_red);
    BindManager.addBind(ProfilePage, roleSettingView);
    BindManager.addBind(OutfitPage, arraySettingView);
    BindManager.addBind(SystemPage, sysSettingView);
    bindHiddenConsole(loader_log);
    this.showPage(this._args.index ?? 0);
  }

  override _onUIShowAgain({ index }: this["_args"]) {
    // Compared with `undefined` because 0 is a valid page. Without an index, the window keeps the
    // page it was on.
    if (index !== undefined) this.showPage(index);
  }

  override _exit() {
    ModelManager.SettingModel.saveSettingData();
  }

  private showPage(index: number) {
    // Set from code as well as by a tap, so that the right tab is also marked when the page comes
    // from the arguments.
    this.ui.tablist.selectedIndex = index;
    this.setPages({ viewCtrl: index });
  }
}
