/*
 * Fades in a small panel with two columns of reward rates, then fades it out and closes it. Each
 * line pairs a reward of the left level with its counterpart on the right. It all happens in
 * `_initUI`, and a tap on `closeBtnView` closes the view sooner.
 */
import { LayerDepth, viewOf } from "#core";
import { tween } from "#engine";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { MathUtil } from "../../Utils/MathUtil";
import { entryAmount, type RewardEntry } from "./rewardEntries";

export interface LevelRewards {
  leftLevelName?: string;
  rightLevelName?: string;
  rewardList: readonly { reward: RewardEntry; nextReward: RewardEntry }[];
}

const MAX_LINES = 3;
/** Seconds. */
const TIME = { come: 0.2, stay: 1.6, go: 0.3 };

/** Briefly compares the rewards per minute of two consecutive levels, such as chapters. */
export class CohesionRewardView extends viewOf("PushMap/CohesionRewardView") {
  declare _args: { reward: LevelRewards };
  override _rootDepth = LayerDepth.Message;

  override _initUI() {
    const { leftLevelName = "", rightLevelName = "", rewardList } = this._args.reward;
    const { panel, closeBtnView } = this.ui;
    const { tvLeftLevel, tvRightLevel, list } = panel.ui;
    tvLeftLevel.text = leftLevelName;
    tvRightLevel.text = rightLevelName;
    list.fill(rewardList.slice(0, MAX_LINES), ({ ui }, { reward, nextReward }) => {
      ui.imgReward.url = ItemConfiger.getItemIconByCodeAndType(reward.type, reward.code) ?? "";
      ui.tvLeftRewardValue.text = rateOf(reward);
      ui.tvRightRewardValue.text = rateOf(nextReward);
    });
    // The panel's height allows for `MAX_LINES` lines. It loses a third of the list's height for
    // each missing one, so with a single line two thirds go.
    panel.height -= (list.height * (MAX_LINES - list.numItems)) / MAX_LINES;
    closeBtnView.addClickListener(() => this.closeView());
    this.view.alpha = 0;
    // Without a tap the view closes after 0.2 + 1.6 + 0.3 = 2.1 seconds.
    tween(this.view)
      .to(TIME.come, { alpha: 1 })
      .delay(TIME.stay)
      .to(TIME.go, { alpha: 0 })
      .call(() => this.closeView())
      .start();
  }
}

const rateOf = (entry: RewardEntry) =>
  MathUtil.toShortBigStr(entryAmount(entry)) + DynamicConfigData.Desc.CohesionReward_str;
