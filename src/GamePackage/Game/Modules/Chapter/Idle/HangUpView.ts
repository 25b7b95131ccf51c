import { DynamicConfigData, MathUtil, ModelManager, RollTips } from "#game";
import { IdleWindow } from "./IdleWindow";

const now = () => ModelManager.ServerTimeModel.getServerTimeMS();
const minutes = (seconds: number) => Math.floor(seconds / 60);

/** Idle income that the player earns while online. The timer also counts while the device is asleep. */
export class HangUpView extends IdleWindow {
  protected override isLarge = true;
  /** Server time, in milliseconds. */
  private startedAt = 0;
  private seconds = 0;
  /** Whether the server has replied that there is no idle income yet. */
  private isEmpty = false;

  protected get rate() {
    return this.model.getChapterCoinIncome(this.model.ChapterId);
  }

  /** Until the server has replied, shows an estimate. */
  override _initUI() {
    super._initUI();
    const seconds = Math.min(Math.round(this.model.getTotalOnlineTime()), this.model.idleLimit);
    this.showTime(seconds);
    this.parts.txt_result1.text = MathUtil.toShortBigStr(this.rate * minutes(seconds));
  }

  /** The chapter battle continues behind the window. */
  chapter_id_changed() {
    if (!this.claimed) this.showChapter();
  }

  protected getShowReward() {
    const show = ({ calSec, rewards, ...currencies }: Requests["Chapter_GetHangReward"]["reply"]) => {
      this.showIncome({ ...currencies, items: rewards });
      const { txt_result1, txt_result2, btn_ok } = this.parts;
      this.isEmpty = btn_ok.grayed = txt_result1.text === "0" && txt_result2.text === "0";
      // Count from the reply's arrival, so that the timer is never ahead of the server: at each full minute the client
      // requests the new income, which the server must have added by then.
      this.startedAt = now() - 1000 * (calSec + this.secondsFor(currencies.coin));
      this.count();
      this.schedule(this.tick, 1);
    };
    this.model.reqIncome(this.whileOpen(show));
  }

  private secondsFor(coin: string) {
    return this.rate > 0 ? Math.round((60 * (Number(coin) || 0)) / this.rate) : 0;
  }

  private readonly tick = () => {
    const before = this.seconds;
    this.count();
    if (minutes(this.seconds) > minutes(before)) this.getShowReward();
  };

  private count() {
    this.seconds = Math.min(Math.round((now() - this.startedAt) / 1000), this.model.idleLimit);
    this.showTime(this.seconds);
  }

  protected receiveReward() {
    if (this.isEmpty) return RollTips.show(DynamicConfigData.Desc.offlineHang_time_tips2);
    this.askToSubscribe();
    this.model.reqReceiveHangReward(({ rewards, ...currencies }) =>
      this.showPaidIncome({ ...currencies, items: rewards }),
    );
  }
}
