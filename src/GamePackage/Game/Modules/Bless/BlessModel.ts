/*
 * Keeps the player's blessings and VIP progress as the server reports them, and tells the views
 * with `bless_change` when they change. Data arrives at login, in the reply to an activation and
 * in pushes. Whether a blessing runs isn't stored but worked out from its expiry and the server's
 * time, so a timer has to bring the red dot back when the last one ends.
 */
import { BaseModel, Dispatcher } from "#core";
import { ActivityType, ModelManager, RedManager, RedUpdateManager, serverTime, TimeLib } from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    BlessModel: BlessModel;
  }
  interface RedDots {
    V_Bless: true;
  }
}

export const BLESSING_IDS = [1, 2, 3] as const;

/** Three timed blessings, and the VIP level that is gained by using them. */
export class BlessModel extends BaseModel {
  /**
   * By blessing type. A type without an entry hasn't been reported by the server; read it with
   * `getWishData`.
   */
  wishData: Partial<Record<number, Records["WishRecord"]>> = {};
  vipLevel = 0;
  vipExp = 5;
  private recheckTimer?: number;

  override clear() {
    TimeLib.clearCountDown(this.recheckTimer);
  }

  loginPlayerDataShare({ wish }: Records["PlayerBaseData"]) {
    this.setLoginData(wish);
  }

  /**
   * Without `wish` the present state stays as it is. Fields missing from `wish` are reset to empty
   * or 0.
   */
  setLoginData(wish?: Records["WishInfo"]) {
    if (!wish) return;
    const { wishData = {}, vipLevel = 0, vipExp = 0 } = wish;
    Object.assign(this, { wishData, vipLevel, vipExp });
    this.redCheck();
    Dispatcher.dispatchEvent("bless_change");
  }

  /**
   * The substitute for a missing record isn't stored, and without `expireSec` it counts as not
   * running.
   */
  getWishData(type: number): Records["WishRecord"] {
    return this.wishData[type] ?? { type, level: 1, exp: 0 };
  }

  /**
   * An expiry of 1000 at the server time 940 gives `[true, 60]`; at 1000 or later it is `[false,
   * 0]`.
   */
  getIsActive(type: number): [isRunning: boolean, secondsLeft: number] {
    const { expireSec = 0 } = this.getWishData(type);
    const left = Math.max(0, expireSec - serverTime());
    return [left > 0, left];
  }

  activeBless(type: number) {
    const onActivated = ({ info }: Requests["Wish_GetWish"]["reply"]) => {
      this.wishData[type] = info;
      this.redCheck();
      Dispatcher.dispatchEvent("bless_change");
    };
    // The blessing may be active by now: the pack that activates all may have been delivered while the video was
    // playing.
    RPCReq.sendReliably("Wish_GetWish", { type }, onActivated, () => !this.getIsActive(type)[0]);
  }

  Wish_RefreshVipInfo(_event: string, { vipLevel, vipExp }: Pushes["Wish_RefreshVipInfo"]) {
    Object.assign(this, { vipLevel, vipExp });
    Dispatcher.dispatchEvent("bless_change");
  }

  Wish_RefreshWish(_event: string, { info }: Pushes["Wish_RefreshWish"]) {
    this.wishData[info.type] = info;
    Dispatcher.dispatchEvent("bless_change");
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.WishGift) this.redCheck();
  }

  redCheck() {
    RedUpdateManager.regCheck(this._redCheck, this);
  }

  _redCheck() {
    TimeLib.clearCountDown(this.recheckTimer);
    const isForGood = ModelManager.GiftModel.hasBuyBlessGift();
    const running = BLESSING_IDS.map((type) => this.getIsActive(type)[1]).filter((left) => left > 0);
    // Looks again one second after the first blessing ends: with 100 and 40 seconds left, after
    // 41. That check finds 59 seconds on the other one and sets the next timer, until none is
    // running. With the pack there is nothing to wait for.
    if (!isForGood && running.length > 0)
      this.recheckTimer = TimeLib.after(Math.min(...running) + 1, () => this.redCheck());
    RedManager.updateValue("V_Bless", !isForGood && running.length === 0);
  }
}
