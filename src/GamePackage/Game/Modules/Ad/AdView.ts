import { AlertUtil, LayerDepth, StringUtil } from "#core";
import { DynamicConfigData, MathUtil, windowOf } from "#game";
import { AdState, SDKUtil } from "#login";
import { globals } from "../../../../main/globals";

const PICTURES = 9;

/** Replaces a video ad: the player reads a short story until the time is up. */
export class AdView extends windowOf("Test/AdView") {
  declare _args: { adId: string; callback(): void };
  override _rootDepth = LayerDepth.PopWindow;
  protected override isReplacedByNext = false;
  private sec = globals.__IS_RELEASE__ ? 10 : 1;
  private adEnd = false;

  /** Id of the alert that asks whether to leave without the reward. */
  private question = "";

  override _initUI() {
    SDKUtil.reportAdState(this._args.adId, AdState.Started);
    const tales = DynamicConfigData.t_DuanZi;
    const { id, desc } = tales[MathUtil.random(Object.keys(tales).length)];
    this.ui.petLoader.setURL(StringUtil.format("UI/Ad/adPet_%s.png", ((id - 1) % PICTURES) + 1));
    this.ui.txt_desc.text = desc.replace("<br>", "\n");
    this.ui.btn_close.addClickListener(() => this.tryToLeave());
    this.schedule(this.countDown, 1);
    this.countDown();
  }

  private readonly countDown = () => {
    const { Ad_Tip1, Ad_Tip2 } = DynamicConfigData.Desc;
    this.ui.txt_time.text = this.sec > 0 ? this.sec + Ad_Tip1 : Ad_Tip2;
    if (this.sec-- > 0) return;
    this.unschedule(this.countDown);
    this.adEnd = true;
    AlertUtil.close(this.question);
    SDKUtil.reportAdState(this._args.adId, AdState.Watched);
    if (SDKUtil.isVerifyApp()) this.reward();
  };

  override goBack() {
    this.tryToLeave();
  }

  private tryToLeave() {
    if (this.adEnd) return this.reward();
    const { Ad_Tip3: text, Ad_Leave: yesText, Ad_Stay: noText } = DynamicConfigData.Desc;
    const onYes = () => {
      this.closeView();
      SDKUtil.reportAdState(this._args.adId, AdState.Left);
    };
    [, this.question] = AlertUtil.show({ text, yesText, noText, type: "yes_no", onYes });
  }

  /** `callback` may open the next story, so this one is closed first. */
  private reward() {
    this.closeView();
    this._args.callback();
  }
}
