/*
 * Shows one yard at a time, the player's own or another's, beside a list of the player's mounts.
 * The window asks the model for a yard and draws nothing itself until parking_refresh_data finds
 * the reply in shownYard; from there the places, fee, favourite mark and debuff are filled. A
 * timer ticks every second for the running times, and requests the yard again when its data is a
 * minute old or a debuff has run out. Moving to another yard also closes the windows opened from
 * the previous one.
 */
import { StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  displayName,
  GameResType,
  HOUR,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  MoneyType,
  PathConfiger,
  RedManager,
  RollTips,
  serverTime,
  TimeLib,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { ParkingCell, showLife } from "./ParkingCell";
import { ownId, ParkingBuff, type ParkingMount } from "./ParkingModel";
import { MAX_PARKED } from "./sharedWithServer";

/** Seconds until the shown yard is requested again. */
const RELOAD = 60;
/**
 * These show a place, mount or list reached from the yard on screen, so parking_open_main closes
 * them when another yard takes its place.
 */
const CHILD_WINDOWS = [
  "ParkingMyManageView",
  "ParkingPosPreView",
  "ParkingMsgView",
  "ParkingIncomeView",
  "ParkingFriendView",
] as const;

/**
 * Mounts that the player's level doesn't unlock yet, the nearest first. They carry an id only, so
 * their status never reads as away.
 */
const comingMounts = (): ParkingMount[] =>
  Object.values(DynamicConfigData.t_MountsModel)
    .filter(({ lock }) => lock > ModelManager.MountModel.level)
    .toSorted((a, b) => a.lock - b.lock)
    .map(({ id }) => ({ id }));

function showLockedTip(level: number) {
  const { Desc, t_MountLevel } = DynamicConfigData;
  RollTips.show(StringUtil.format(Desc.Mount_desc6, t_MountLevel[level].class, t_MountLevel[level].star));
}

export const visitYard = (playerId?: number) => void ViewManager.open("ParkingMainView", { playerId });

/** A yard with its four places for mounts, and the list of the player's own mounts. */
export class ParkingMainView extends windowOf("Parking/ParkingMainView") {
  protected override backgroundPath = "Bg/Parking_bg.jpg";
  /** Owner of the yard that is shown first; by default the player. */
  declare _args: { playerId?: number };
  override showMoneyType = [{ type: GameResType.Money, code: MoneyType.Parking }];
  private readonly model = ModelManager.ParkingModel;
  /**
   * Index 0 is place 1: the server counts the places from 1.
   */
  private cells: ParkingCell[] = [];
  /**
   * Infinity keeps the timer from requesting a yard before the first one has arrived;
   * parking_refresh_data then sets a real time.
   */
  private reloadAt = Number.POSITIVE_INFINITY;
  /**
   * Server time in seconds at which the shown debuff runs out, or 0 if there is nothing to wait
   * for.
   */
  private debuffEnd = 0;

  override _initUI() {
    const { ui } = this;
    const { cell1, cell2, cell3, cell4, bg_map, btn_modify } = ui.mapComp.ui;
    bg_map.url = this.backgroundPath;
    const places = [cell1, cell2, cell3, cell4];
    this.cells = places.map((cell) => BindManager.addBind(ParkingCell, cell));
    // Until the server has sent who is there.
    for (const place of places) place.visible = false;
    // So that the mounts on the right face the yard's middle.
    for (const index of [1, 3]) this.cells[index].setModelScale(-1);
    RedManager.updateValue("M_PARKING_CAN_PARKING", false);
    RedManager.register("M_PARKING_NEW_RECORD", ui.tab_1.ui.img_red);
    ui.tab_1.addClickListener(() => ViewManager.open("ParkingMsgView"));
    ui.tab_2.addClickListener(() => ViewManager.open("ParkingFriendView"));
    ui.tab_3.addClickListener(() => ViewManager.open("ParkingShopView"));
    btn_modify.addClickListener(() => ViewManager.open("MountModifyView"));
    ui.btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.Parking_desc2, ui.btn_hint));
    ui.btn_close.addClickListener(() => this.closeView());
    ui.btn_back.addClickListener(() => {
      this.model.gotoParking(ownId());
      // Called directly, as in _onUIShowAgain, so that no window about the yard being left stays
      // open.
      this.parking_open_main();
    });
    ui.btn_collect.addSingleTapListener(() => this.collect());
    ui.btn_manage.addClickListener(() => {
      if (this.isOwn) ViewManager.open("ParkingManageView");
    });
    ui.btn_extend.addSingleTapListener(() => this.setPages({ showMountStatus: "folded" }));
    ui.btn_extendEx.addSingleTapListener(() => this.setPages({ showMountStatus: "open" }));
    this.schedule(() => this.everySecond(), 1);
    this.model.gotoParking(this._args?.playerId ?? ownId());
    // With another yard on screen, the first request doesn't cover the player's own, which is
    // asked for separately.
    if (this._args?.playerId) this.model.refreshMyParking();
    this.serverTime_crossDay();
  }

  /** For example from a player's profile, with another yard. */
  override _onUIShowAgain(args: this["_args"]) {
    this.model.gotoParking(args?.playerId ?? ownId());
    this.parking_open_main();
  }

  serverTime_crossDay() {
    this.model.refreshMyMount();
    this.model.refreshCollect();
  }

  /** Another yard is opened. */
  parking_open_main() {
    for (const view of CHILD_WINDOWS) if (ViewManager.isOpenView(view)) ViewManager.close(view);
  }

  parking_refresh_collect() {
    this.showCollected(this.model.hasCollect(this.model.showPlayerId));
  }

  private get isOwn() {
    return this.model.showPlayerId === ownId();
  }

  parking_refresh_data() {
    const yard = this.model.shownYard;
    if (!yard) return;
    const { parking = {}, miniPlayer } = yard;
    for (const [index, cell] of this.cells.entries()) {
      // A place without data is treated as free, but still needs its number for the parking
      // window. Cell index 2 reads place 3.
      const slot = parking[index + 1] ?? { pos: index + 1 };
      cell.view.visible = true;
      // Must come before setData and hide, which take the rider, the right to collect and the host
      // from it.
      cell.belongMiniPlayer = miniPlayer;
      if (slot.playerId) cell.setData(slot);
      else cell.hide(slot);
    }
    this.ui.txt_otherName.text = displayName(miniPlayer) + DynamicConfigData.Desc.Parking_tips12;
    this.setPages({ selfCtrl: this.isOwn ? "own" : "other" });
    this.parking_refresh_collect();
    this.showFee();
    this.showDebuff();
    // Postpone the next request, unless it is already due: the new data may be about only one of the places.
    if (serverTime() < this.reloadAt) this.reloadAt = serverTime() + RELOAD;
  }

  guild_change() {
    // Whether the owner's offer includes the player can depend on the guild, so the text is worked
    // out again.
    this.showFee();
  }

  private showFee() {
    const { Parking_tips14, Parking_tips15, Parking_tips16 } = DynamicConfigData.Desc;
    const { txt_fee } = this.ui.btn_manage.ui;
    const owner = this.model.showPlayerId ?? 0;
    // An owner sees the label for managing the yard. A visitor sees the price if the owner's rules
    // apply to them, and otherwise the general text.
    if (this.isOwn) txt_fee.text = Parking_tips14;
    else
      txt_fee.text = this.model.checkHasParkingManage(owner)
        ? StringUtil.format(Parking_tips15, this.model.getParkingPrice(owner))
        : Parking_tips16;
  }

  private showDebuff() {
    const { btn_buff } = this.ui;
    const yard = this.model.shownYard;
    // Only the owner sees the effect of a robbery; in another yard the icon is hidden and no
    // countdown runs.
    const buff = this.isOwn ? yard?.buff?.[ParkingBuff.Plunder] : undefined;
    const row = buff && DynamicConfigData.t_ParkingBuff[buff.type]?.[buff.num];
    this.setPages({ showBuffCtrl: row ? "yes" : "no" });
    // Cleared first, so an effect from the yard shown before can't keep triggering requests.
    this.debuffEnd = 0;
    if (row) {
      btn_buff.ui.icon.url = PathConfiger.getSkillIcon(row.icon);
      btn_buff.addClickListener(() => RollTips.showTips(row.debuffDesc, btn_buff));
      // The table gives minutes: with sec 1000 and time 10, the effect ends at 1600.
      const end = buff.sec + 60 * row.time;
      // If that moment has passed, plunderFailCd takes over. Should it lie in the past too,
      // everySecond asks the server again on each tick until newer data arrives.
      this.debuffEnd = end > serverTime() ? end : (yard?.plunderFailCd ?? 0);
    }
    this.showDebuffTime();
  }

  private showDebuffTime() {
    const left = this.debuffEnd - serverTime();
    this.setPages({ showBuffTime: left > 0 ? "yes" : "no" });
    if (left > 0) this.ui.txt_buffTime.text = TimeLib.formatTime(left);
  }

  // Favourite yards

  private showCollected(isCollected: boolean) {
    this.ui.btn_collect.setPages({ c1: isCollected ? "yes" : "no" });
  }

  private collect() {
    const { showPlayerId: playerId } = this.model;
    if (!playerId) return;
    // Flips the mark at once; the callback then sets it to what the model holds after the reply.
    this.showCollected(!this.model.hasCollect(playerId));
    this.model.reqCollect(
      playerId,
      this.whileOpen(() => this.parking_refresh_collect()),
    );
  }

  // The player's mounts

  parking_refresh_mount() {
    // Parked mounts must come first: everySecond matches the rows to parkedMounts by index.
    const own = [...this.model.parkedMounts, ...this.model.restingMounts];
    // Fills the list up to MAX_PARKED. With 6 owned and a limit of 4, the clamp gives 0; without
    // it, slice(0, -2) would show all but the last two coming mounts.
    const coming = comingMounts().slice(0, Math.max(0, MAX_PARKED - own.length));
    this.ui.list_monutStatus.fill([...own, ...coming], (row, mount) => {
      const { icon, color, lock } = DynamicConfigData.t_MountsModel[mount.id];
      row.ui.frame.url = PathConfiger.getItemFrame(color);
      row.ui.img_mount.url = PathConfiger.getApperanceIcon(icon);
      const isAway = mount.status === 1;
      // Compares by identity, which works because the list is filled with the very objects in
      // coming.
      const isComing = coming.includes(mount);
      row.setPages({ place: isAway ? "yard" : isComing ? "ahead" : "home", isMax: "no" });
      if (isComing) {
        row.ui.txt_lock.text = ModelManager.MountModel.levelName(lock);
        return row.addClickListener(() => showLockedTip(lock));
      }
      row.addClickListener(() => (isAway ? this.showIncome(mount) : this.sendOut(mount)));
      if (!isAway) return;
      showLife(row.ui.hpBar, mount);
      this.showAway(row, mount);
    });
  }

  private sendOut({ id: mountId }: ParkingMount) {
    const { parking = {}, playerId: hostId = ownId() } = this.model.shownYard ?? {};
    // A yard without data counts as free from the first place on. The result is -1 if all four are
    // taken, and index 2 becomes place 3 below.
    const free = this.cells.findIndex((_, index) => !parking[index + 1]?.playerId);
    if (free < 0 || !this.model.canParkByPlayerId(hostId)) return ViewManager.open("ParkingFriendView");
    ViewManager.open("ParkingMyManageView", { pos: free + 1, hostId, mountId, ...KEEP_OPENER_VISIBLE });
  }

  private showAway(row: Part<"Parking/OwnMount">, { id, startTime = 0 }: ParkingMount) {
    const { remainHour, remainFull } = DynamicConfigData.t_ParkingConst[0];
    const passed = Math.max(0, serverTime() - startTime);
    // Either limit is enough: the length of this stay, or the mount's total parking time. Both
    // table values are hours, so a remainHour of 8 is compared as 28800 seconds.
    const isFull =
      passed >= HOUR * remainHour || this.model.getMountTotalParkingTime(id) >= HOUR * remainFull;
    row.setPages({ isMax: isFull ? "yes" : "no" });
    row.ui.txt_time.text = isFull ? DynamicConfigData.Desc.parking_full : TimeLib.formatTime(passed);
  }

  private everySecond() {
    const { showPlayerId } = this.model;
    if (showPlayerId && serverTime() >= this.reloadAt) {
      // Moved on before the request, so a slow or failed reply leads to another try after a minute
      // and not on every tick.
      this.reloadAt = serverTime() + RELOAD;
      this.model.reload(showPlayerId);
    }
    this.showDebuffTime();
    // The effect of having robbed, or one of its stacks, has expired: ask what is left.
    if (this.debuffEnd > 0 && this.debuffEnd <= serverTime()) this.model.refreshMyParking();
    const mounts = this.model.parkedMounts;
    for (const [index, row] of this.ui.list_monutStatus.getRows().entries())
      if (mounts[index]) this.showAway(row, mounts[index]);
  }

  private showIncome({ parkingPlayerId: playerId = ownId() }: ParkingMount) {
    // Loads the host's yard first, since that may not be the one on screen and its income may have
    // grown. If the player's mount is no longer there, nothing opens.
    this.model.reload(
      playerId,
      this.whileOpen(({ miniPlayer: belongMiniPlayer, parking }) => {
        const data = Object.values(parking).find((slot) => slot.playerId === ownId());
        if (data) ViewManager.open("ParkingIncomeView", { belongMiniPlayer, data });
      }),
    );
  }
}
