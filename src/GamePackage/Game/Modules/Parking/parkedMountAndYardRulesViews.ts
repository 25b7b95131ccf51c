/*
 * Four windows for parking mounts in a yard: choosing a mount, answering the host about a fee,
 * setting one's own rules, and watching a parked mount. Parking goes from the chosen mount through
 * local checks to `settleFee`, which sends the request at once or hands a callback to the fee
 * window, so the request is built in one place. The shared state is in ParkingModel, which the
 * windows ask again on a timer or in their `parking_refresh_` methods. The `draw` functions take
 * just the parts they fill, so another window with the same parts can use them too.
 */
import { FileCacheManager, LayerDepth, StringUtil, ViewManager } from "#core";
import {
  Alert,
  BigNumUtil,
  BindManager,
  DynamicConfigData,
  displayName,
  ErrorCode,
  ItemCell,
  itemEntry,
  MathUtil,
  ModelManager,
  PathConfiger,
  playerRow,
  RollTips,
  serverTime,
  showClickablePlayerHead,
  showFigure,
  TimeLib,
  windowOf,
  withSyncInit,
} from "#game";
import { KitEvent, type Part } from "#uikit";
import { MAX_STAY, mayCollect, riderOf, showLife, showRider } from "./ParkingCell";
import { visitYard } from "./ParkingMainView";
import { ownId, ParkingBuff, ParkingRule, type ParkingSlot } from "./ParkingModel";
import { FEE, MAX_PARKED } from "./sharedWithServer";

type MiniPlayer = Records["PPublic_MiniPlayerInfo"];

const MOUNT_SIZE = 0.48;
const RIDER_SIZE = 0.52;

/**
 * Makes the buttons exclusive: choosing one redraws the whole group and then reports its index.
 * The returned function does the same as a tap, so a caller uses it for the first choice; until
 * then `onChosen` hasn't run and no button has been marked.
 */
function bindRadioButtons<Button extends Part<"Parking/YesNo">>(
  buttons: readonly Button[],
  onChosen: (index: number) => void,
) {
  const select = (index: number) => {
    for (const [other, button] of buttons.entries())
      button.setPages({ button: other === index ? "selected" : "up" });
    onChosen(index);
  };
  for (const [index, button] of buttons.entries()) button.addClickListener(() => select(index));
  return select;
}

/** Parks one of the player's mounts at a free place. */
export class ParkingMyManageView extends windowOf("Parking/ParkingMyManageView") {
  /** `mountId`: selected at first. */
  declare _args: { hostId: number; pos: number; mountId?: number };
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.ParkingModel;
  /**
   * Ids in the order of the rows in `mountList`. An index into one is used for the other, so the
   * order has to stay the same while the window is open.
   */
  private mounts: number[] = [];
  /**
   * An index into `mounts`, not an id. With no mounts it stays 0 and the lookup gives undefined,
   * which `send` and `showToday` check for.
   */
  private chosen = 0;

  override _initUI() {
    const { ui } = this;
    this.mounts = this.offered();
    ui.btn_prev.addClickListener(() => this.select(this.chosen - 1));
    ui.btn_next.addClickListener(() => this.select(this.chosen + 1));
    ui.btn_use.addClickListener(() => this.send());
    // The rows must exist as soon as this returns, because `parking_refresh_mount` and `select` go
    // through them right below.
    withSyncInit(ui.mountList).fill(this.mounts, (cell, id, index) => {
      const itemCell = BindManager.bindItemCell(cell.ui.itemCell);
      itemCell.setMountData(id);
      itemCell.setClickable(false);
      cell.addClickListener(() => this.select(index));
    });
    this.parking_refresh_mount();
    this.schedule(() => this.showToday(), 1);
    const { mountId } = this._args;
    // Without an id, the last mount at home is taken: of [11, 12, 13] with 13 away, index 1. An id
    // that isn't offered gives -1, and so does a list with no mount at home; `Math.max` turns both
    // into the first row.
    const first = mountId
      ? this.mounts.indexOf(mountId)
      : this.mounts.findLastIndex((id) => !this.isAway(id));
    this.select(Math.max(0, first));
  }

  /** A parked mount may return while the window is open. */
  parking_refresh_mount() {
    for (const [index, cell] of this.ui.mountList.getRows().entries())
      cell.setPages({ state: this.isAway(this.mounts[index]) ? "away" : "home" });
    this.updateParkButton();
  }

  /** Ordinary mounts first. */
  private offered() {
    const { level, seniorStars } = this.mountProgress;
    // A mount with a `lock` needs that mount level; one without is offered if it has senior stars,
    // so zero stars leave it out. `sort` decides only within one `type`: type 1 with sort 9 still
    // comes before type 2 with sort 1.
    return Object.values(DynamicConfigData.t_MountsModel)
      .filter(({ id, lock }) => (lock ? level >= lock : seniorStars[id]))
      .sort((a, b) => a.type - b.type || a.sort - b.sort)
      .map(({ id }) => id);
  }

  private get mountProgress() {
    const { MountModel } = ModelManager;
    return { level: MountModel.level, seniorStars: MountModel.senior };
  }

  /**
   * A mount without an entry in `mountData` counts as at home, like one with a status other than
   * 1.
   */
  private isAway = (id: number) => this.model.mountInfo.mountData?.[id]?.status === 1;

  private select(index: number) {
    const { ui, mounts } = this;
    // With an empty list the modulo below would give NaN.
    if (mounts.length === 0) return;
    // Wraps at both ends: of 5 mounts, index -1 becomes 4 and index 5 becomes 0. The length is
    // added first because `%` keeps the minus sign.
    this.chosen = (index + mounts.length) % mounts.length;
    const id = mounts[this.chosen];
    const { name, model } = DynamicConfigData.t_MountsModel[id];
    for (const [other, cell] of ui.mountList.getRows().entries())
      cell.setPages({ button: other === this.chosen ? "selected" : "up" });
    ui.mountList.scrollToView(this.chosen);
    ui.txt_name.text = name;
    showFigure(ui.model, `Spine/mount/${model}`, MOUNT_SIZE);
    // Level 1 stands in for a missing entry as well as for an entry without a level.
    const { level = 1 } = this.model.mountInfo.mountData?.[id] ?? {};
    // The table gives codes without amounts, so the amount of 1 is overwritten with a blank text.
    ItemCell.fill(
      ui.list,
      DynamicConfigData.t_Parking[id][level].dropShow.map((code) => ({ ...itemEntry(code, 1), amount: "" })),
    );
    this.showToday();
    this.updateParkButton();
  }

  /** The server checks this too, but only after the player was asked about a fee. */
  private get parkingError() {
    // Tested first, so a mount that is already parked gets its own error even when the limit is
    // reached too.
    if (this.isAway(this.mounts[this.chosen])) return ErrorCode.Parking_MountAlreadyParking;
    return this.model.parkedMounts.length < MAX_PARKED ? undefined : ErrorCode.Parking_ParkingMountCountFull;
  }

  private updateParkButton() {
    // `send` checks `parkingError` again and tells the player the reason, so graying is only a
    // hint.
    this.ui.btn_use.grayed = this.parkingError !== undefined;
  }

  private showToday() {
    const id = this.mounts[this.chosen];
    if (!id) return;
    // Rounded down: 119 seconds show as 1 minute.
    const minutes = Math.floor(this.model.getMountTotalParkingTime(id) / 60);
    this.ui.txt_maxTime.text = `${minutes}${DynamicConfigData.Desc.common_minuteFull}`;
  }

  /**
   * Goes from the strictest check to the mildest: an error stops here with a tip, a mount that has
   * used up `dayMaxSec` needs a yes from the player, and then the fee is settled. Exactly
   * `dayMaxSec` already counts as used up.
   */
  private send() {
    const id = this.mounts[this.chosen];
    if (!id) return;
    const { parkingError } = this;
    if (parkingError) return RollTips.showError({ repError: parkingError });
    if (this.model.getMountTotalParkingTime(id) < this.model.dayMaxSec) return this.settleFee(id);
    const { Parking_tips17: text } = DynamicConfigData.Desc;
    Alert.show({
      about: this,
      text,
      type: "yes_no",
      align: "center",
      onYes: () => this.settleFee(id),
    });
  }

  private settleFee(mountId: number) {
    const { hostId, pos } = this._args;
    const park = (isPay: boolean, isDefend: boolean, expense: number) => {
      // The fee window keeps its guard answer when the player goes back to not paying, so pays =
      // false with isDefend = true can arrive here. Defence without payment must not be requested.
      const isDefended = isPay && isDefend;
      this.model.reqPark({ mountId, opplayerId: hostId, pos, isPay, isDefend: isDefended, expense });
    };
    // The player's own yard and a yard for which `checkHasParkingManage` is false have no fee to
    // ask about, so the request goes out at once with an expense of 0.
    if (hostId === ownId() || !this.model.checkHasParkingManage(hostId)) return park(false, false, 0);
    // The callback holds the mount, host and place in its closure, so it still works after this
    // window has closed.
    this.closeView();
    ViewManager.open("ParkingHandInView", { hostId, cb: park });
  }
}

/** Asks whether to pay the yard's owner, and whether the owner should defend the mount. */
export class ParkingHandInView extends windowOf("Parking/ParkingHandInView") {
  declare _args: { hostId: number; cb(pays: boolean, isDefended: boolean, percent: number): void };
  override _rootDepth = LayerDepth.PopWindow;
  private pays = false;
  private isDefended = false;

  override _initUI() {
    const { ui } = this;
    const { hostId, cb } = this._args;
    const { ParkingModel } = ModelManager;
    // A host who isn't in the map leaves `miniPlayer` undefined; the fallbacks below then show
    // power 0 and level 1.
    const { miniPlayer } = ParkingModel.parkingInfoMap[hostId] ?? {};
    const percent = ParkingModel.getParkingPrice(hostId);
    const { common_probability, summon_level2 } = DynamicConfigData.Desc;
    showClickablePlayerHead(ui.heroCell, playerRow({ id: hostId, miniPlayer }));
    ui.txtname.text = displayName(miniPlayer);
    ui.txtPower.text = BigNumUtil.bigStrToChinese(miniPlayer?.combat ?? "0");
    ui.txtlv.text = StringUtil.format(summon_level2, miniPlayer?.level ?? 1);
    ui.txt_scale.text = StringUtil.format(common_probability, percent);
    // Index 0 is the yes button in both groups. Choosing no here grays the guard buttons but
    // doesn't reset `isDefended`.
    const selectPay = bindRadioButtons([ui.priceYesBtn, ui.priceNoBtn], (index) => {
      this.pays = index === 0;
      this.setPages({ isHandIn: this.pays ? "yes" : "no" });
      for (const button of [ui.guardYesBtn, ui.guardNoBtn]) button.grayed = !this.pays;
    });
    const selectGuard = bindRadioButtons([ui.guardYesBtn, ui.guardNoBtn], (index) => {
      this.isDefended = index === 0;
    });
    // Both questions start at no, through the same path as a tap, so the page and the graying are
    // right from the beginning.
    selectPay(1);
    selectGuard(1);
    ui.btn_sure.addClickListener(() => {
      // The percentage is passed on for a no as well. Leaving the window without this button
      // doesn't call `cb`, so no mount is parked.
      cb(this.pays, this.isDefended, percent);
      this.closeView();
    });
  }
}

/** Storage key: the fee that the owner has last set. */
const FEE_KEY = "Parking_Mgr_Price";

/**
 * Edits the rules of the player's own yard: who is admitted and an optional fee. Changes stay in
 * the parts and in `hasFee` until `save`. The slider keeps its value while the fee is off, so
 * switching it on again brings the same percentage back.
 */
export class ParkingManageView extends windowOf("Parking/ParkingManageView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;
  private readonly model = ModelManager.ParkingModel;
  private hasFee = false;

  override _initUI() {
    const { ui } = this;
    const { Desc, t_ParkingConst } = DynamicConfigData;
    const fee = this.model.ruleOf(ownId(), ParkingRule.Fee);
    // `||` rather than `??`, because a key that was never stored gives 0, which must lead on to
    // the table's lowest fee.
    const usual = FileCacheManager.getIntForKey(FEE_KEY, 0) || t_ParkingConst[0].overhead[0].low;
    // An owner who has set no rules asks the default fee.
    this.hasFee = fee !== undefined || !this.model.getMyParkingManage()?.length;
    ui.priceProgress.min = FEE.low;
    ui.priceProgress.max = FEE.high;
    ui.priceProgress.value = fee ?? usual;
    // The rule's value is the position of the text: `save` sends `selectedIndex` unchanged, so the
    // texts in `Parking_combo` must keep their order.
    ui.comboBox.setItems(Desc.Parking_combo.split("、"), [0, 1, 2, 3]);
    ui.comboBox.selectedIndex = this.model.ruleOf(ownId(), ParkingRule.Admission) ?? 0;
    ui.priceProgress.addEventListener(KitEvent.StatusChanged, () => this.draw());
    ui.btn_cost.ui.btn_switch.addSingleTapListener(() => {
      this.hasFee = !this.hasFee;
      this.draw();
    });
    ui.btn_help.addClickListener(() => RollTips.showHelp(Desc.common_tips, Desc.Parking_desc1));
    ui.btn_sure.addClickListener(() => this.save());
    this.draw();
  }

  /**
   * Rounded in one place, so the text shown, the value stored and the rule sent agree: 7.4 is 7 in
   * each.
   */
  private get percent() {
    return Math.round(this.ui.priceProgress.value);
  }

  private draw() {
    const { btn_cost, txt_price, priceProgress } = this.ui;
    btn_cost.setPages({ switchCtrl: this.hasFee ? "on" : "off" });
    txt_price.text = StringUtil.format(DynamicConfigData.Desc.common_probability, this.percent);
    for (const part of [priceProgress, txt_price]) part.grayed = !this.hasFee;
  }

  private save() {
    // No fee is expressed by leaving its entry out, not by 0. The admission rule is in the list
    // each time, so `_initUI` can tell an owner who wants no fee from one who has set no rules.
    const manage = [{ key: ParkingRule.Admission, value: this.ui.comboBox.selectedIndex }];
    if (this.hasFee) manage.push({ key: ParkingRule.Fee, value: this.percent });
    // Stored with the fee off too: there is no fee rule to read then, and the slider starts from
    // this value next time.
    FileCacheManager.setIntForKey(FEE_KEY, this.percent);
    this.model.reqSetRules(manage);
    this.closeView();
  }
}

/** For both windows about a parked mount. */
export function drawStay(
  ui: Pick<
    Screens["Parking/ParkingIncomeView"],
    "roleModel" | "playerHead" | "txt_name" | "roleHp" | "hpText"
  >,
  slot: ParkingSlot,
  owner?: MiniPlayer,
) {
  const rider = riderOf(slot, owner);
  // An `initHp` of 1 keeps the division defined for a slot without health data, which shows 0.00.
  // Health 45 of 60 shows 75.00.
  const { initHp = 1, hp = 0 } = slot;
  showRider(ui.roleModel, slot, owner, RIDER_SIZE);
  showClickablePlayerHead(ui.playerHead, playerRow({ id: rider.playerId ?? 0, miniPlayer: rider }));
  ui.txt_name.text = displayName(rider);
  showLife(ui.roleHp, slot);
  ui.hpText.text = StringUtil.format(
    DynamicConfigData.Desc.common_probability,
    ((100 * hp) / initHp).toFixed(2),
  );
  // Handed back so a window can show more about the same player, as the preview does with power
  // and guild.
  return rider;
}

/** Returns for how many seconds the mount has been parked. */
export function drawIncome(
  ui: Pick<Screens["Parking/ParkingIncomeView"], "txt_time" | "txt_rewardNum" | "txt_speed">,
  slot: ParkingSlot,
) {
  // Cut off at 0 in case the start lies a little ahead of the client's idea of the server time.
  const passed = Math.max(0, serverTime() - (slot.startTime ?? 0));
  ui.txt_time.text = TimeLib.formatTime(passed);
  ui.txt_rewardNum.text = MathUtil.toMoneyStr(slot.alreadyReward?.[0]?.amount ?? 0);
  ui.txt_speed.text = StringUtil.format(
    DynamicConfigData.Desc.Parking_tips2,
    ModelManager.ParkingModel.speedOf(slot),
  );
  return passed;
}

/**
 * Shows the effect's icon, or hides the button if there is no effect or the table has no row for
 * it. The row is returned because the preview needs its duration.
 */
export function drawBuff(
  button: Screens["Parking/ParkingIncomeView"]["btn_buff"],
  buff: Records["ParkingBuffEntry"] | undefined,
) {
  // The stack count is part of the key, so text, icon and duration may differ with each stack.
  const row = buff && DynamicConfigData.t_ParkingBuff[buff.type]?.[buff.num];
  button.visible = Boolean(row);
  if (!row) return undefined;
  button.ui.icon.url = PathConfiger.getSkillIcon(row.icon);
  button.addClickListener(() => RollTips.showTips(row.debuffDesc, button));
  return row;
}

/** For players who may end the mount's stay. */
export class ParkingIncomeView extends windowOf("Parking/ParkingIncomeView") {
  declare _args: { belongMiniPlayer?: MiniPlayer; data: ParkingSlot };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { ui } = this;
    const { belongMiniPlayer: owner, data } = this._args;
    const finds = data.alreadyDropReward ?? [];
    drawStay(ui, data, owner);
    drawBuff(ui.btn_buff, data.buff?.[ParkingBuff.Slot]);
    ItemCell.fill(ui.list_reward, finds);
    ui.txt_noFinds.visible = finds.length === 0;
    this.setPages({ isMe: data.playerId === ownId() ? "yes" : "no" });
    ui.btn_go.addClickListener(() => {
      visitYard(owner?.playerId);
      this.closeView();
    });
    ui.btn_get.addClickListener(() => this.askToCollect());
    ui.btn_get.visible = mayCollect(data, owner);
    this.schedule(() => this.everySecond(), 1);
    this.everySecond();
  }

  private everySecond() {
    const { belongMiniPlayer: owner, data } = this._args;
    // `data` dates from the opening of the window, so the model is asked anew each time.
    const stay = ModelManager.ParkingModel.latestOf(data, owner?.playerId);
    // A stay of exactly `MAX_STAY` keeps the window open; one second more closes it.
    if (drawIncome(this.ui, stay) > MAX_STAY) this.closeView();
  }

  parking_refresh_mount() {
    this.parking_refresh_data();
  }

  /** The mount may have been driven away or come home. */
  parking_refresh_data() {
    const { ParkingModel } = ModelManager;
    const { belongMiniPlayer: owner, data } = this._args;
    // `isCollecting` is checked so that a mount which the player is just taking away isn't
    // announced as having left by itself.
    if (this._isClosing || ParkingModel.isCollecting || ParkingModel.isStillParked(data, owner?.playerId))
      return;
    RollTips.show(DynamicConfigData.Desc.parking_left);
    this.closeView();
  }

  private askToCollect() {
    // Only the player's own mount needs a confirmation; another player's is collected at once.
    if (this._args.data.playerId !== ownId()) return this.collect();
    const { Parking_tips8: text } = DynamicConfigData.Desc;
    Alert.show({ about: this, text, type: "yes_no", onYes: () => this.collect() });
  }

  private collect() {
    const { belongMiniPlayer: owner, data: slot } = this._args;
    // `parkingPlayerId` is the yard's owner, with the player standing in if none was given, while
    // `opplayerId` is the mount's player. The two differ for a guest's mount.
    ModelManager.ParkingModel.reqCollectFire({
      parkingPlayerId: owner?.playerId ?? ownId(),
      opplayerId: slot.playerId ?? 0,
      pos: slot.pos,
    });
  }
}
