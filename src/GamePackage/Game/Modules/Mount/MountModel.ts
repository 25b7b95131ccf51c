/*
 * Holds the player's mount state and carries out the requests that change it. Each answer is
 * written into the model before events are dispatched, because the pages and the battle read the
 * model when they redraw. The base class does the work common to companions, and the getters here
 * supply its tables, ids, texts and message names. Taming is kept here, in `infusion`, and the
 * total of its levels picks the table row for the next attempt.
 */
import { Dispatcher, Scheduler, StringUtil, ViewManager } from "#core";
import {
  type CompanionRed,
  CompanionTier,
  DynamicConfigData,
  hasEnoughItems,
  ModuleId,
  MountBaseModel,
  NEW_COMPANION,
  RedManager,
  RedUpdateManager,
  type RewardEntry,
  RollTips,
  readLinks,
  type SeniorStar,
  ShowcaseType,
  startGuideOnce,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface EventNames {
    MountInfusionView_playAni: [isSuccess: boolean, slots?: number[]];
  }
  interface Models {
    MountModel: MountModel;
  }
}

/** Scale, x and y of every mount in a `Stone`. */
const PLACE = [0.61, 0.61, -56];
/** Seconds in which the player can see the reward for what has unlocked mounts. */
const WELCOME_DELAY = 1;

export class MountModel extends MountBaseModel<Tables["t_MountLevel"]> {
  /** Taming levels of the three attributes, by slot. */
  infusion: Partial<Record<number, Records["InfusionSlot"]>> = {};

  /**
   * A player without mount data starts from an empty record and with no taming levels.
   */
  loginPlayerDataShare({ mount = {} }: Records["PlayerBaseData"]) {
    this.resetData(mount);
    this.infusion = mount.infusion ?? {};
  }

  /** A tower floor has given the player the first mount. */
  Mount_ActivateMount(_event: string, { level }: Pushes["Mount_ActivateMount"]) {
    this.level = level;
    if (ViewManager.isShow("PataView")) this.presentFirst();
  }

  /** If the tower is open, `Mount_ActivateMount` presents the first mount instead. */
  override module_open(event: string, id: number) {
    super.module_open(event, id);
    // With neither the home screen nor the tower open, mounts unlock without the first one being
    // presented.
    const isThere = ViewManager.isOpenView("MainUIView") && !ViewManager.isOpenView("PataView");
    if (id === this.getModelId() && isThere) this.presentFirst();
  }

  private presentFirst() {
    Scheduler.scheduleOnce(WELCOME_DELAY, () => {
      this.setShowReward(this.getMountArr(CompanionTier.Ordinary)[0].id, NEW_COMPANION);
      startGuideOnce("mountOpen");
    });
  }

  // Tables and names

  getModelConfigs() {
    return DynamicConfigData.t_MountsModel;
  }

  getLevelConfigs() {
    return DynamicConfigData.t_MountLevel;
  }

  getSeniorAttrConfigs() {
    return DynamicConfigData.t_MountSeniorAttr;
  }

  getitemId() {
    return DynamicConfigData.t_MountConst[0].itemId;
  }

  get infusionItem() {
    return DynamicConfigData.t_MountConst[0].infusionItem;
  }

  readonly place = "mount";

  getTitle() {
    return DynamicConfigData.Desc.BackDecoration_txt2;
  }

  getModelId() {
    return ModuleId.Mount.id;
  }

  getRedType(): CompanionRed {
    return "M_MOUNT";
  }

  protected get feedMessage() {
    return "Mount_LevelUp" as const;
  }

  /**
   * The level must have a row in the table, since class and star are read without a check.
   */
  override levelName(level: number) {
    const row = DynamicConfigData.t_MountLevel[level];
    return StringUtil.format(DynamicConfigData.Desc.Mount_desc1, row.class, row.star);
  }

  override getModelPosConfig() {
    return PLACE;
  }

  override getSpinePath() {
    return "Spine/mount";
  }

  /**
   * Without a star row, or with one that names no standing animation, "stand" is used.
   */
  override getSpineAnim(star?: SeniorStar) {
    return readLinks(star?.modelAnimation).stand ?? "stand";
  }

  setShowReward(mountId: number, reward: RewardEntry) {
    RollTips.showReward([reward], null, null, null, { type: ShowcaseType.Mount, mountId });
  }

  // Reading

  getMountArr(sort: CompanionTier) {
    return this.listOf(sort);
  }

  /** The worn one is the same for all heroes. */
  getMountByRoleid(_roleId?: number) {
    return this.wearRecord;
  }

  /** JSON with the ridden senior mount's animation names for "stand" and "run". */
  getMountModelAnimation() {
    return this.wornStarRow?.modelAnimation;
  }

  /**
   * With slots at 3 and 2 and a third not tamed yet, this is 5.
   */
  get infusionLevel() {
    return Object.values(this.infusion).reduce((sum, slot) => sum + (slot?.level ?? 0), 0);
  }

  /** Level 0 has no table row. */
  get tamingAttempt() {
    return DynamicConfigData.t_MountInfusion[this.infusionLevel || 1];
  }

  /**
   * True once the table has no row for the next level: if its last row is 90, at level 90.
   */
  get isTamingComplete() {
    return !DynamicConfigData.t_MountInfusion[this.infusionLevel + 1];
  }

  // Requests

  reqEquip(roleId: number, id?: number | null, callback?: () => void) {
    // Without an `id` the hero dismounts: none is sent, and `setWorn` gets no pair of messages to
    // choose from.
    RPCReq.sendQueued("Mount_Equip", { roleId, id: id ?? undefined }, ({ equipData }) => {
      const { Mount_desc7: ridden, Mount_desc8: replaced } = DynamicConfigData.Desc;
      this.setWorn(equipData, id ? [ridden, replaced] : undefined);
      this.dispatch("MountUpgradeView_updateModel", "MountSeniorView_update", "Battle_Update_Mount");
      this.redCheck();
      callback?.();
    });
  }

  /** @published */
  reqEquipSenior(roleId: number, id: number, callback?: () => void) {
    // An answer without `equipData` leaves what is worn as it is. The callback runs before the
    // events here, while in `reqEquip` it runs last.
    RPCReq.sendQueued("Mount_EquipSenior", { roleId, id }, ({ equipData = this.equipData }) => {
      this.setWorn(equipData);
      callback?.();
      this.dispatch("Battle_Update_Mount", "MountSeniorView_update");
    });
  }

  reqLevelUp(auto?: boolean) {
    RPCReq.send(this.feedMessage, { auto }, ({ level, exp }) => {
      // An answer without a level changes nothing, and no page is redrawn.
      if (!level) return;
      const hasRisen = this.setLevel(level, exp);
      this.dispatch("Battle_Update_Mount", "MountUpgradeView_update", "MountUpgradeView_updateModel");
      // The window gets the level just below the new one, not the one before feeding: a rise from
      // 10 to 13 passes 12.
      if (hasRisen) ViewManager.open("MountStarUpgradeView", { level: level - 1 });
      RedUpdateManager.regCheck(this.redCheck, this);
    });
  }

  reqInfusion(auto?: boolean) {
    RPCReq.sendOrder("Mount_Infusion", { auto }, ({ infusion }) => {
      // Must be worked out before `infusion` is replaced, or nothing would seem to have risen. If
      // slot 1 goes from 2 to 3 and slot 2 stays at 4, this is [1].
      const risen = Object.values(infusion ?? {})
        .filter(({ id, level }) => level > (this.infusion[id]?.level ?? 0))
        .map(({ id }) => id);
      this.infusion = infusion ?? this.infusion;
      // An answer without `infusion` is a failed attempt: the levels stay, and the page gets false
      // and no slots.
      Dispatcher.dispatchEvent("MountInfusionView_playAni", !!infusion, risen);
      this.dispatch("Battle_Update_Mount");
      this.redCheck();
    });
  }

  reqStarUpSenior(id: number, callback?: () => void) {
    RPCReq.purchase("Mount_StarUpSenior", { id }, ({ info }) => {
      // Without `info` the senior mount keeps its stars, and the callback isn't called.
      if (!info) return;
      this.senior[id] = info;
      this.dispatch("MountSeniorView_update", "Battle_Update_Mount");
      callback?.();
      this.redCheck();
    });
  }

  // Red dots

  protected override get materials() {
    return [this.getitemId(), this.infusionItem];
  }

  protected costChanged(isForStar: boolean) {
    RedUpdateManager.regCheck(this.redCheck, this);
    if (isForStar) this.dispatch("MountSeniorView_update");
  }

  /**
   * Feeding and riding have separate keys, so one dot can remain after the other has gone. A
   * `wornId` of 0 means that no mount is ridden.
   */
  protected updateRedKeys() {
    const canTame = !this.isTamingComplete && hasEnoughItems(this.infusionItem, this.tamingAttempt.consum);
    RedManager.updateValue("M_MOUNT_tab1_eq", this.canLevelUp);
    RedManager.updateValue("M_MOUNT_tab1_ride", this.wornId === 0);
    RedManager.updateValue("M_MOUNT_tab2", canTame);
    RedManager.updateValue("M_MOUNT_tab3", this.canStarUpAny);
  }
}
