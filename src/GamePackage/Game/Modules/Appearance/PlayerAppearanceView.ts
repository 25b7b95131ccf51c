/*
 * The wardrobe: tabs group the kinds of appearance by host, subtabs pick one kind, and a list, a
 * preview and one button deal with its appearances. Control runs from `showTab` to `showKind` to
 * `choose`, each setting the state that the next one reads: `curType`, `curItemDatas`, `chosen`.
 * The button calls `dress`, which picks the request by kind and state, and update events lead back
 * to `choose`, which draws the new state.
 */
import {
  type AppearanceRow,
  AppearanceState,
  AppearanceType,
  AttrbuteConfiger,
  BindManager,
  companionModels,
  DynamicConfigData,
  ModelManager,
  noAppearanceState,
  RedManager,
  showAppearanceCell,
  sortedAppearanceRowsOf,
  windowOf,
} from "#game";
import { DECORATION_KINDS } from "../Player/PlayerAppearances";
import { AppearancePreview } from "./AppearancePreview";

type KindRow = Tables["AppearanceType"];

const { Weapon, Hat, FacialWear, Fashion, HeadFrame } = AppearanceType;
/** In the lists of these kinds, the first entry is `undefined`: "wear none". */
const WITH_NONE = [Weapon, Hat, FacialWear];
/**
 * The button's page for a state, unless `choose` finds that the appearance can be taken off or
 * activated.
 */
const STATE_PAGES = {
  [AppearanceState.Owned]: "wear",
  [AppearanceState.Worn]: "worn",
  [AppearanceState.Locked]: "locked",
} as const;

/**
 * An appearance without an `itemId` has no item that could unlock it, so it counts as not owned.
 */
const ownsItemOf = ({ itemId }: AppearanceRow) =>
  itemId !== undefined && Number(ModelManager.PackModel.getItemsFromAllPackByCode(itemId)) > 0;

export class PlayerAppearanceView extends windowOf("Player/PlayerAppearanceView") {
  private curType: AppearanceType = HeadFrame;
  /**
   * The entries of the list in the order shown, including the leading `undefined` of the kinds in
   * `WITH_NONE`.
   */
  private curItemDatas: (AppearanceRow | undefined)[] = [];
  private chosen?: AppearanceRow;

  override _initUI() {
    const { tablist, subtablist, itemlist, more, btndress } = this.ui;
    const rows = Object.values(DynamicConfigData.AppearanceType);
    // One tab for each host, in ascending order: host types 2, 1, 1 give the tabs 1 and 2.
    const hosts = [...new Set(rows.map(({ hostType }) => hostType))].toSorted((a, b) => a - b);
    const tabData = hosts.map((host) => rows.filter(({ hostType }) => hostType === host));
    // Set before the lists are filled, because `selectedIndex` is set straight after filling.
    tablist.isAsyncInit = subtablist.isAsyncInit = false;
    tablist.fill(tabData, (tab, kinds) => {
      tab.text = kinds[0].hostName;
      if (DECORATION_KINDS.includes(kinds[0].type)) RedManager.register("V_Fashion_ACTIVE", tab.ui.img_red);
      tab.addClickListener(() => this.showTab(kinds));
    });
    tablist.selectedIndex = 0;
    this.showTab(tabData[0]);
    // One button both wears and takes off, so a double tap must count once.
    btndress.addSingleTapListener(() => this.dress());
    itemlist.setArrow({ bottomArrowp: more });
  }

  Appearance_UpdateView() {
    // For kinds with a "wear none" entry, the selection follows what is worn: after a weapon's
    // appearance is removed, `worn` is undefined, and that is the entry to select. Other kinds
    // keep the choice, so a mount just taken off can be put on again.
    this.choose(WITH_NONE.includes(this.curType) ? this.worn : this.chosen);
  }

  /**
   * Mounts and hidden weapons report their changes through events of their own. These fields hold
   * the plain method without binding it, so it has to be called on the view.
   */
  readonly MountSeniorView_update = this.Appearance_UpdateView;
  readonly MountUpgradeView_updateModel = this.Appearance_UpdateView;
  readonly HiddenWeaponsSeniorView_update = this.Appearance_UpdateView;
  readonly HiddenWeaponsUpgradeView_update = this.Appearance_UpdateView;

  /**
   * Undefined has two meanings: nothing in the list is worn, or "wear none" is. Callers treat both
   * alike.
   */
  private get worn() {
    return this.curItemDatas.find((appearance) => this.stateOf(appearance) === AppearanceState.Worn);
  }

  private get mayTakeOff() {
    return DynamicConfigData.AppearanceType[this.curType].cancelWearing === 1;
  }

  /**
   * Reads `curType`, so it fits only appearances of the kind now shown. "Wear none" has a state
   * too, which makes it count as worn or not like the other entries.
   */
  private stateOf(appearance?: AppearanceRow) {
    return appearance
      ? ModelManager.PlayerModel.getAppearanceState(appearance.id, this.curType)
      : noAppearanceState(this.curType);
  }

  private canActivate(appearance?: AppearanceRow) {
    return !!appearance && this.stateOf(appearance) === AppearanceState.Locked && ownsItemOf(appearance);
  }

  private showTab(kinds: KindRow[]) {
    this.ui.subtablist.fill(kinds, (tab, { type, name }) => {
      tab.text = name;
      // Hidden first, since kinds outside `DECORATION_KINDS` register no key that could set the
      // dot.
      tab.ui.img_red.visible = false;
      RedManager.register(
        DECORATION_KINDS.includes(type) ? `V_Fashion_ACTIVE_${type}` : undefined,
        tab.ui.img_red,
      );
      tab.addClickListener(() => this.showKind(type));
    });
    this.ui.subtablist.selectedIndex = 0;
    this.showKind(kinds[0].type);
  }

  private showKind(kind: AppearanceType) {
    // Must be set before the filter below, which asks `stateOf` about this kind.
    this.curType = kind;
    // A row whose `IsActivationShow` isn't 0 stays out of the list while it is locked and its item
    // isn't in the pack.
    const listed = sortedAppearanceRowsOf(kind).filter(
      (appearance) =>
        appearance.IsActivationShow === 0 ||
        this.stateOf(appearance) !== AppearanceState.Locked ||
        ownsItemOf(appearance),
    );
    this.curItemDatas = WITH_NONE.includes(kind) ? [undefined, ...listed] : listed;
    // If nothing is worn, the first entry is chosen, which is "wear none" for the kinds that have
    // it. An empty list leaves `chosen` undefined.
    this.choose(this.worn ?? this.curItemDatas[0]);
    this.ui.itemlist.scrollToView(this.curItemDatas.indexOf(this.chosen));
  }

  private choose(appearance?: AppearanceRow) {
    const { itemlist, preview, txtstatus, txt_attname } = this.ui;
    const { PlayerModel } = ModelManager;
    this.chosen = appearance;
    itemlist.fill(this.curItemDatas, (cell, each) => {
      showAppearanceCell(cell, each, this.stateOf(each), each === appearance);
      // The dot marks what can be activated now or is still new; "wear none" has none.
      cell.ui.img_red.visible =
        !!each && (this.canActivate(each) || PlayerModel.getAppearceIsNew(each.id, each.type));
      cell.addClickListener(() => this.choose(each));
    });
    BindManager.addBind(AppearancePreview, preview).show(appearance);
    txtstatus.text = appearance?.obtainDesc ?? DynamicConfigData.Desc.appearance_default;
    this.setPages({ gives: appearance?.ownAttr?.length ? "attributes" : "nothing" });
    txt_attname.text = (appearance?.ownAttr ?? [])
      .map(({ id, value }) => AttrbuteConfiger.getGainStr(id, value))
      .join("  ");
    const state = this.stateOf(appearance);
    // Worn alone isn't enough: a bubble, for example, can be replaced but not taken off, so it
    // gets the page "worn".
    const takesOff = appearance && state === AppearanceState.Worn && this.mayTakeOff;
    this.setPages({
      btnCtrl: takesOff ? "takeOff" : this.canActivate(appearance) ? "activate" : STATE_PAGES[state],
    });
  }

  private dress() {
    const { PlayerModel, PlayerRoleModel } = ModelManager;
    const { curType: kind, chosen: appearance } = this;
    const state = this.stateOf(appearance);
    // Undefined asks to wear nothing. That is the case for a worn appearance, which the tap takes
    // off, and for "wear none".
    const wanted = state === AppearanceState.Worn ? undefined : appearance?.id;
    // Checked first, because kinds that belong to a companion are worn through the companion's own
    // model, whatever their state.
    const companions = companionModels[kind]?.();
    if (companions) companions.reqEquip(PlayerRoleModel.roleInfo.id, wanted);
    else if (appearance && state === AppearanceState.Locked) {
      // An outfit is unlocked by raising it to level 1.
      if (kind === Fashion) return PlayerModel.reqFashionLevelup(appearance.id);
      // Unlocking doesn't put the appearance on; that takes a second tap.
      PlayerModel.reqUnlockAppearance(kind, appearance.id);
    } else if (kind === Fashion) PlayerModel.reqFashionableWear(wanted);
    else if (state === AppearanceState.Worn)
      PlayerModel.reqWearAppearance(kind, undefined, DynamicConfigData.Desc.Roll_Tip20);
    else PlayerModel.reqWearAppearance(kind, wanted);
  }
}
