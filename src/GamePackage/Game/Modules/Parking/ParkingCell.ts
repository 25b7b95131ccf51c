/*
 * Draws one place of a yard, with the mount and rider on it or as free, and decides what a tap
 * opens. The main view sets belongMiniPlayer and then calls setData or hide with each new state of
 * the yard. Between those calls a timer keeps the time and income current, and asks for the yard
 * again once a stay has lasted a day. The helpers for life bars, riders and the right to collect
 * need no cell.
 */
import { ViewManager } from "#core";
import {
  AppearanceType,
  binderOf,
  DAY,
  DynamicConfigData,
  displayName,
  KEEP_OPENER_VISIBLE,
  MathUtil,
  ModelManager,
  playerRow,
  RollTips,
  serverTime,
  showPlayerBody,
  TimeLib,
} from "#game";
import type { Part } from "#uikit";
import { ownId, type ParkingSlot } from "./ParkingModel";

type MiniPlayer = Records["PPublic_MiniPlayerInfo"];

export const MAX_STAY = DAY;
const SIZE = 0.42;
/** Seconds for which a mount counts as just arrived. */
const ARRIVING = 3;
/** Share of the HP below which the bar is red. */
const WEAK = 0.7;

/**
 * Missing values give an empty red bar. With an initHp of 200, an HP of 139 is red and 150 isn't.
 */
export function showLife(
  bar: Part<"Parking/LifeBar">,
  { initHp = 1, hp = 0 }: Pick<ParkingSlot, "initHp" | "hp">,
) {
  bar.max = initHp;
  bar.value = hp;
  bar.setPages({ low: hp < WEAK * initHp ? "yes" : "no" });
}

/** The player who defends the mount. `owner`: the yard's. */
export const riderOf = ({ isDefend, miniPlayer }: ParkingSlot, owner?: MiniPlayer) =>
  (isDefend ? owner : miniPlayer) ?? {};

export function showRider(
  holder: Part<"UIPublic/RoleModelItem">,
  slot: ParkingSlot,
  owner: MiniPlayer | undefined,
  scale: number,
) {
  const rider = riderOf(slot, owner);
  const type = AppearanceType.Mount;
  // Builds a new object, so the player's own appearance data stays unchanged while the slot's
  // mount replaces the one they ride.
  const useAppearance = { ...rider.useAppearance, [type]: { type, useId: slot.mountId ?? 0 } };
  const row = playerRow({
    id: rider.playerId ?? 0,
    miniPlayer: { ...rider, useAppearance },
  });
  showPlayerBody(holder, row, scale);
}

/** The yard's owner can't rob guests who pay the fee, but may send them home. */
export const mayCollect = ({ playerId, isPay }: ParkingSlot, owner?: MiniPlayer) =>
  playerId === ownId() || (owner?.playerId === ownId() && isPay === true);

export class ParkingCell extends binderOf("Parking/ParkingCell") {
  belongMiniPlayer?: MiniPlayer;
  private slot?: ParkingSlot;
  private appearanceKey = "";
  /**
   * Below zero until the first income of a stay is shown, so that amount doesn't appear as a gain.
   */
  private income = -1;
  private direction = 1;
  /** Start time of the last stay that has ended, so that the yard is requested again only once. */
  private ended?: number;

  override _initOnce() {
    this.schedule(() => this.showTime(), 1);
  }

  setModelScale(factor: number) {
    this.direction = factor;
  }

  setData(slot: ParkingSlot) {
    const { ui } = this;
    const { playerId, miniPlayer } = slot;
    // Player and start time together identify a stay: the same guest coming back later counts as a
    // new one.
    const isSame = this.slot?.playerId === playerId && this.slot?.startTime === slot.startTime;
    if (!isSame) this.income = -1;
    this.slot = slot;
    const owner = this.belongMiniPlayer;
    const isMe = playerId === ownId() ? "yes" : "no";
    this.setPages({ state: "taken", isMe, prey: mayCollect(slot, owner) ? "no" : "yes" });
    ui.cell.setPages({ isMe });
    const rider = riderOf(slot, owner);
    // The body is built again only if rider, mount or appearance differ, not for each change of HP
    // or income.
    const appearanceKey = JSON.stringify([rider.playerId, slot.mountId, rider.useAppearance]);
    if (appearanceKey !== this.appearanceKey)
      showRider(ui.cell.ui.roleModel, slot, owner, SIZE * this.direction);
    this.appearanceKey = appearanceKey;
    if (!isSame && serverTime() - (slot.startTime ?? 0) < ARRIVING) ui.cell.play("arrive");
    ui.cell.ui.txt_name.text = displayName(miniPlayer);
    showLife(ui.cell.ui.roleHp, slot);
    this.showTime();
    this.addClickListener(() => {
      const args = { belongMiniPlayer: owner, data: slot };
      if (mayCollect(slot, owner)) ViewManager.open("ParkingIncomeView", args);
      else if (!ModelManager.ParkingModel.isChallenging) ViewManager.open("ParkingPosPreView", args);
    });
  }

  hide({ pos }: ParkingSlot) {
    // Stops showTime, and makes the next mount here count as a new stay.
    this.slot = undefined;
    this.setPages({ state: "free", isMe: "no", prey: "no" });
    this.addClickListener(() => {
      const hostId = this.belongMiniPlayer?.playerId ?? ownId();
      if (!ModelManager.ParkingModel.canParkByPlayerId(hostId))
        return RollTips.show(DynamicConfigData.Desc.Parking_tips1);
      ViewManager.open("ParkingMyManageView", { pos, hostId, ...KEEP_OPENER_VISIBLE });
    });
  }

  private showTime() {
    const { slot } = this;
    if (!slot) return;
    const { startTime = 0, alreadyReward } = slot;
    const { ui } = this.ui.cell;
    // A start slightly ahead of the local clock shows as zero, not as a negative time.
    const passed = Math.max(0, serverTime() - startTime);
    ui.txt_time.text = TimeLib.formatTime(passed);
    const income = Number(alreadyReward?.[0]?.amount ?? 0);
    ui.txt_num.text = MathUtil.toMoneyStr(income);
    // Going from 40 to 42 plays "+2"; an equal or lower amount plays nothing.
    if (this.income >= 0 && income > this.income) {
      ui.gain.ui.txt_gain.text = `+${income - this.income}`;
      this.ui.cell.play("earn");
    }
    this.income = income;
    if (passed < MAX_STAY || this.ended === startTime) return;
    // Noted before the request, as this runs every second and the slot stays until the reply.
    this.ended = startTime;
    const host = this.belongMiniPlayer?.playerId;
    if (host) ModelManager.ParkingModel.reload(host);
  }
}
