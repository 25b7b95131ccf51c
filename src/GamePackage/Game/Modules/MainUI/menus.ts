/*
 * Builds two pop-up menus whose rows lead to other modules. Each window makes a table of entries
 * in `_initUI`, deciding there which rows are shown, and passes it to `fillMenu` with a callback
 * that closes the window. `fillMenu` drops the hidden entries and ties each row to its red dot and
 * its tap. A module that opens later gets no row until `_initUI` runs again; of the contents, only
 * the avatar is redrawn meanwhile.
 */
import { LayerDepth } from "#core";
import {
  ActivityType,
  AppearanceType,
  BindManager,
  canInvite,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  type ModuleName,
  ModuleUtil,
  ownDisplayName,
  type RedKey,
  RedManager,
  windowOf,
} from "#game";
import type { ListOf } from "#uikit";

interface MenuEntry {
  module: ModuleName;
  title: string;
  icon: string;
  redKey?: RedKey;
  /**
   * If left out, the row is shown. Only an explicit `false` hides it.
   */
  isShown?: boolean;
}

function fillMenu(list: ListOf<"MainUI/MenuRow">, entries: MenuEntry[], close: () => void) {
  // The list is fitted to its rows straight after `fill`, so they have to be there by then.
  list.isAsyncInit = false;
  list.fill(
    entries.filter(({ isShown = true }) => isShown),
    (row, { module, title, icon, redKey }) => {
      row.text = title;
      row.icon = `Icon/module/${icon}.png`;
      // Rows without a key come through here too, with `redKey` undefined.
      RedManager.register(redKey, row.ui.red);
      row.addClickListener(() => {
        ModuleUtil.openModule(ModuleId[module]);
        close();
      });
    },
  );
  list.resizeToFit();
}

const isOpen = (module: ModuleName) => ModuleUtil.hasModuleOpen(ModuleId[module].id);
/**
 * A module may be open to the player while no event belongs to it at the moment. The search then
 * gives null and the row is left out.
 */
const isRunning = (module: ModuleName) =>
  isOpen(module) && ModelManager.ActivityModel.getActityByModuleId(ModuleId[module].id) !== null;

/** The menu behind the player's avatar. */
export class PlayerLeftBarView extends windowOf("Player/PlayerLeftBarView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { btnSuo, headInfo, list_menu } = this.ui;
    const { userid } = ModelManager.PlayerModel;
    const { Desc } = DynamicConfigData;
    btnSuo.addClickListener(() => this.closeView());
    headInfo.addClickListener(() => {
      ModuleUtil.openModule(ModuleId.Setting);
      this.closeView();
    });
    RedManager.register("M_PlayBarHead", headInfo.ui.img_red);
    headInfo.ui.txt_uid.text = `UID:${userid}`;
    headInfo.ui.txt_name.text = ownDisplayName();
    // Kept apart from the rest of the setup so that a new head frame can redraw the avatar without
    // filling the menu a second time.
    this.showAvatar();

    // biome-ignore format: a table
    const entries: MenuEntry[] = [
      { module: "BagView", title: Desc.Leftbar_Bag, icon: "bag", redKey: "V_BAG", isShown: isOpen("BagView") },
      { module: "Mail", title: Desc.Leftbar_Mail, icon: "mail", redKey: "M_MAIL" },
      { module: "friend", title: Desc.Leftbar_friend, icon: "friends", redKey: "M_friend", isShown: isOpen("friend") },
      { module: "Rank", title: Desc.Leftbar_Rank, icon: "rank", isShown: isOpen("Rank") },
      { module: "OnlineTurntable", title: Desc.Leftbar_OnlineTurntable, icon: "wheel", redKey: "V_ACTIVITY_43", isShown: isRunning("OnlineTurntable") },
      { module: "SevenDaySign", title: Desc.Leftbar_SevenDaySign, icon: "sevenDays", isShown: isRunning("SevenDaySign") },
    ];
    fillMenu(list_menu, entries, () => this.closeView());
  }

  /**
   * A call without a type, or with another type than the head frame, changes nothing.
   */
  Appearance_UpdateView(_event: string, type?: AppearanceType) {
    if (type === AppearanceType.HeadFrame) this.showAvatar();
  }

  private showAvatar() {
    BindManager.bindPlayerCell(this.ui.headInfo.ui.heroCell).showOwn();
  }
}

/** Nothing in the client opens this menu. */
export class MainUIMenuView extends windowOf("MainUI/MainUIMenuView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    // Both must hold: inviting is possible here, and the event for it is running.
    const invites = canInvite() && ModelManager.ActivityModel.hasActivity(ActivityType.ShareToNewer);
    const { Desc } = DynamicConfigData;
    const entries: MenuEntry[] = [
      { module: "Setting", title: Desc.Leftbar_Setting, icon: "settings" },
      { module: "Mail", title: Desc.Leftbar_Mail, icon: "mail", redKey: "M_MAIL" },
      { module: "PowerSaving", title: Desc.Leftbar_PowerSaving, icon: "monthCard" },
      {
        module: "ActShare",
        title: Desc.Leftbar_ActShare,
        icon: "share",
        redKey: "V_ACTIVITY_28",
        isShown: invites,
      },
    ];
    fillMenu(this.ui.list_menu, entries, () => this.closeView());
  }
}
