import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  AttrbuteConfiger,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  PlayerFigure,
  playCelebration,
  playEffect,
  windowOf,
} from "#game";
import type { ListOf } from "#uikit";
import { stageAt } from "./PullThroughModel";

interface Outcome {
  /** The last completed stage, after the attempt. */
  id: number;
  succ: boolean;
}

const HUNDRED_PERCENT = 100;
/** After a failure, the bar stops at a random share between these. */
const FAILS = { from: 0.4, to: 0.95 };
/** Seconds. After `TIME_LIMIT` the result is shown, even if the animation has sent no event. */
const BAR_SECONDS = 2.5;
const TIME_LIMIT = 5;
/** At this speed the lightning's event, which opens the result, comes just after the bar stops. */
const LIGHT_SPEED = 0.13;

/** Lightning strikes the player while a bar fills. */
export class PullThroughAnimationView extends windowOf("PullThrough/PullThroughAnimationView") {
  declare _args: Outcome;
  /** It must cover the page at once, because that already shows the result. */
  protected override ignoresPendingReplies = true;

  override _initUI() {
    const { progress, txt_cost, figure, effect } = this.ui;
    const share = this._args.succ ? 1 : FAILS.from + Math.random() * (FAILS.to - FAILS.from);
    const onStep = (value: number) => {
      txt_cost.text = StringUtil.format(
        DynamicConfigData.Desc.PullThrough_Desc5,
        Math.floor(value),
        HUNDRED_PERCENT,
      );
    };
    PlayerFigure.addOwnBody(figure);
    progress.max = HUNDRED_PERCENT;
    onStep((progress.value = 0));
    progress.tweenValue(HUNDRED_PERCENT * share, BAR_SECONDS, { onStep });
    this.scheduleOnce(
      this.whileOpen(() => this.closeView()),
      TIME_LIMIT,
    );
    const light = playEffect(effect, "Spine/UI/zhijijinji_texiao", "dianji");
    light.setAnimationSpeed(LIGHT_SPEED);
    light.setEventListener(() => this.closeView());
  }

  override _exit() {
    ModelManager.PullThroughModel.resumePowerNotice();
  }

  /** Leads to the result, also if the player skips the animation. */
  override closeView() {
    const { id, succ } = this._args;
    if (!this._isClosing && ViewManager.hadEnterGame)
      ViewManager.open("PullThroughSuccessView", { id, succ });
    super.closeView();
  }
}

export class PullThroughSuccessView extends windowOf("PullThrough/PullThroughSuccessView") {
  declare _args: Outcome;
  override _rootDepth = LayerDepth.PopWindow;
  protected override ignoresPendingReplies = true;

  override _initUI() {
    const { id, succ } = this._args;
    const { oldList, curList, oldTitle, curTitle, btn_ok, effect } = this.ui;
    this.setPages({ isFail: succ ? "no" : "yes" });
    btn_ok.addClickListener(() => this.closeView());
    if (!succ) return;
    const { PullThrough_Desc7, PullThrough_Desc8 } = DynamicConfigData.Desc;
    const cycle = stageAt(id)?.cycle ?? 0;
    const titleOf = (number: number) =>
      StringUtil.format(PullThrough_Desc7, StringUtil.transNumToChnNum(number));
    oldTitle.text = titleOf(cycle);
    curTitle.text = stageAt(id + 1) ? titleOf(cycle + 1) : PullThrough_Desc8;
    listGains(oldList, id - 1);
    listGains(curList, id);
    playCelebration(effect);
    this.play("won");
  }
}

function listGains(list: ListOf<"PullThrough/PullGain">, stage: number) {
  list.fill(stageAt(stage)?.attr, ({ ui }, { id, value }) => {
    ui.icon.url = ItemConfiger.getEffectIconByCode(id);
    ui.txt_effect.text = AttrbuteConfiger.getGainStr(id, value);
  });
}
