/*
 * Supplies what is particular to hidden weapons on top of the shared companion model: tables,
 * names and the requests to wear, feed and add stars. Replies store the new state first, then send
 * events on which open pages redraw, and refresh the red dots. Tables, request names and event
 * names are reached through getters, because `BackDecorationModel` overrides them and shares the
 * remaining code.
 */
import { ViewManager } from "#core";
import {
  type CompanionEvent,
  type CompanionRed,
  type CompanionRow,
  CompanionTier,
  DynamicConfigData,
  ModuleId,
  MountBaseModel,
  RedManager,
  type RewardEntry,
  RollTips,
  type RowsById,
  type SeniorStar,
  ShowcaseType,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    HiddenWeaponsModel: HiddenWeaponsModel;
  }
}

/** `BackDecorationModel` extends this one, mainly with other tables and names. */
export class HiddenWeaponsModel extends MountBaseModel<Tables["t_HiddenWeaponsLevel"]> {
  loginPlayerDataShare({ hiddenWeapons }: Records["PlayerBaseData"]) {
    if (hiddenWeapons) this.resetData(hiddenWeapons);
  }

  // Tables and names

  getModelConfigs(): RowsById<CompanionRow> {
    return DynamicConfigData.t_HiddenWeaponsModel;
  }

  readonly place: "hiddenWeapon" | "backDecoration" = "hiddenWeapon";

  getTitle() {
    return DynamicConfigData.Desc.BackDecoration_txt1;
  }

  getHiddenWeaponsConstConfigs(): RowsById<Tables["t_HiddenWeaponsConst"]> {
    return DynamicConfigData.t_HiddenWeaponsConst;
  }

  getHiddenWeaponsLevelConfigs(): RowsById<Tables["t_HiddenWeaponsLevel"]> {
    return DynamicConfigData.t_HiddenWeaponsLevel;
  }

  getSeniorAttrConfigs(): RowsById<RowsById<SeniorStar>> {
    return DynamicConfigData.t_HiddenWeaponsSeniorAttr;
  }

  getProtoType(): "HiddenWeapons" | "Back" {
    return "HiddenWeapons";
  }

  protected get feedMessage() {
    return `${this.getProtoType()}_LevelUp` as const;
  }

  getRedType(): CompanionRed {
    return "M_HiddenWeapons";
  }

  getUpdateEvent(): CompanionEvent {
    return "Battle_Update_HiddenWeapons";
  }

  getModelId(): number {
    return ModuleId.HiddenWeapons.id;
  }

  setShowReward(weaponId: number, reward: RewardEntry) {
    RollTips.showReward([reward], null, null, null, { type: ShowcaseType.HiddenWeapon, weaponId });
  }

  // Reading

  getLevelConfigs() {
    return this.getHiddenWeaponsLevelConfigs();
  }

  /** @published */
  getHiddenWeaponsArr(sort: CompanionTier) {
    return this.listOf(sort);
  }

  /** The worn one is the same for all heroes. */
  getHiddenWeaponsByRoleid(_roleId?: number) {
    return this.wearRecord;
  }

  /** Level from which the ordinary one at this index can be worn. */
  getLock(index = 0) {
    // An index outside the list throws, so callers must stay within the ordinary ones.
    return this.listOf(CompanionTier.Ordinary)[index].lock;
  }

  getUnlock() {
    return this.getHiddenWeaponsConstConfigs()[0].Unlock;
  }

  getitemId() {
    return this.getHiddenWeaponsConstConfigs()[0].itemId;
  }

  // Requests

  reqEquip(roleId: number, id?: number | null, callback?: () => void) {
    // Queued, so it is sent after the replies to earlier requests. A null id is sent as an absent
    // one, which takes the worn item off.
    RPCReq.sendQueued(`${this.getProtoType()}_Wear`, { roleId, id: id ?? undefined }, ({ equipData }) => {
      const { HiddenWeapons_desc7: worn, HiddenWeapons_desc8: replaced } = DynamicConfigData.Desc;
      // Messages are passed only when something is put on: one for an empty slot, the other for a
      // replacement.
      this.setWorn(equipData, id ? [worn, replaced] : undefined);
      this.dispatch(
        "HiddenWeaponsUpgradeView_updateModel",
        "HiddenWeaponsSeniorView_update",
        this.getUpdateEvent(),
      );
      this.redCheck();
      callback?.();
    });
  }

  reqLevelUp(auto?: boolean) {
    RPCReq.send(this.feedMessage, { auto }, ({ level, exp }) => {
      // A reply without a level leaves everything as it was and opens no pop-up.
      if (!level) return;
      // The state is set before the events, as their listeners read it from the model. The result
      // tells whether the level rose or just the exp.
      const hasRisen = this.setLevel(level, exp);
      this.dispatch(
        "HiddenWeaponsUpgradeView_update",
        "HiddenWeaponsUpgradeView_updateModel",
        this.getUpdateEvent(),
      );
      // The bag changed before this reply, so the red dot was calculated with the old level.
      this.redCheck();
      const popup = this.getIsBack() ? "BackDecorationStarUpgradeView" : "HiddenWeaponsStarUpgradeView";
      // A rise to level 11 opens the pop-up with 10, one below the new level.
      if (hasRisen) ViewManager.open(popup, { level: level - 1 });
    });
  }

  reqStarUpSenior(id: number, callback?: () => void) {
    RPCReq.purchase(`${this.getProtoType()}_StarUp`, { id }, ({ info }) => {
      if (!info) return;
      // Replaces the whole entry of this id, so the unlock and each further star take the same
      // path.
      this.senior[id] = info;
      this.dispatch("HiddenWeaponsSeniorView_update", this.getUpdateEvent());
      callback?.();
      this.redCheck();
    });
  }

  // Red dots

  protected costChanged(isForStar: boolean) {
    // The red dots depend on what the player can afford. The senior page is redrawn only if the
    // changed item pays for stars.
    this.redCheck();
    if (isForStar) this.dispatch("HiddenWeaponsSeniorView_update");
  }

  protected updateRedKeys() {
    const prefix = this.getRedType();
    // The wear dot needs an empty slot and the level of the first ordinary item. With a lock of 1,
    // it is on at level 1 until something is worn.
    RedManager.updateValue(`${prefix}_tab1_eq`, this.wornId === 0 && this.level >= this.getLock());
    RedManager.updateValue(`${prefix}_tab1_levelup`, this.canLevelUp);
    RedManager.updateValue(`${prefix}_tab2`, this.canStarUpAny);
  }
}
