import { DynamicConfigData, MathUtil, ModelManager, RollTips } from "#game";
import { IdleWindow } from "./IdleWindow";

const now = () => ModelManager.ServerTimeModel.getServerTimeMS();
const minutes = (seconds: number) => Math.floor(seconds / 60);

/** The income of the time online. Its clock runs on while the window is open, and while the device sleeps. */
export class HangUpView extends IdleWindow {
  protected override isLarge = true;
  /** The server's milliseconds at which the income began to gather. */
  private begun = 0;
  private seconds = 0;
  /** What has gathered is known, and is nothing. */
  private isEmpty = false;

  protected get rate() {
    return this.model.getChapterCoinIncome(this.model.ChapterId);
  }

  /** Until the server has answered, it shows what the home screen's chest goes by. */
  override _initUI() {
    super._initUI();
    const seconds = Math.min(Math.round(this.model.getTotalOnlineTime()), this.model.idleLimit);
    this.showTime(seconds);
    this.parts.txt_result1.text = MathUtil.toShortBigStr(this.rate * minutes(seconds));
  }

  protected getShowReward() {
    const show = ({ calSec, rewards, ...moneys }: Requests["Chapter_GetHangReward"]["reply"]) => {
      this.showIncome({ ...moneys, things: rewards });
      const { txt_result1, txt_result2, btn_ok } = this.parts;
      this.isEmpty = btn_ok.grayed = txt_result1.text === "0" && txt_result2.text === "0";
      // Never ahead of the server, or the question at the full minute would come too early for that minute's pay.
      this.begun = now() - 1000 * (calSec + this.secondsFor(moneys.coin));
      this.count();
      this.schedule(this.tick, 1);
    };
    this.model.reqIncome(this.whileOpen(show));
  }

  private readonly tick = () => {
    const before = this.seconds;
    this.count();
    // At the limit nothing more comes.
    if (minutes(this.seconds) > minutes(before)) this.getShowReward();
  };

  private count() {
    this.seconds = Math.min(Math.round((now() - this.begun) / 1000), this.model.idleLimit);
    this.showTime(this.seconds);
  }

  protected receiveReward() {
    if (this.isEmpty) return RollTips.show(DynamicConfigData.Desc.offlineHang_time_tips2);
    this.askToSubscribe();
    this.model.reqReceiveHangReward(({ rewards, ...moneys }) => this.pay({ ...moneys, things: rewards }));
  }
}
