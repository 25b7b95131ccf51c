/*
 * Shows what a boss fight brought or can bring: a ranking by damage, the rewards received, and a
 * table of possible rewards. The ranking requests its rows when it opens and draws them in
 * `limitboss_updateRanklist`. The ranking and the result also remember the day on which they
 * opened, because their titles depend on the model's current level. The damage in `myHurt` links
 * the windows to the fight: it decides whether closing the ranking leads back to the entrance.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  DynamicConfigData,
  fitWindowToList,
  GameResType,
  GMethodUtil,
  ItemCell,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  mergeEntries,
  showPlayerHead,
  windowOf,
} from "#game";
import { drawDamageBoard } from "../OfferRewardBoss/damageRanking";
import { dateText, type RewardGroup, TimeState } from "./DreamlandBossModel";
import { titleOf } from "./DreamlandCopy";

const ICON_OFFSET = -5;

/**
 * This is a function because the day can change while a window is open. The windows compare its
 * result with the day they stored.
 */
const today = () => ModelManager.ServerTimeModel.getOpenDay();

/** By damage, in the last fight or in the one that a mail is about. */
export class DreamlandRankView extends windowOf("OfferRewardBoss/OfferRankView") {
  declare _args: {
    /** A `TimeState`. Values up to 4 mean the day's first fight. */
    status: number;
    /** `week`: number of the fight's day. `time`: in milliseconds since 1970. */
    week?: number;
    time?: number;
  };
  private readonly model = ModelManager.DreamlandBossModel;
  private readonly day = today();
  /** Whether the fight has just ended, and the player took part. */
  private isOwn = false;

  override _initUI() {
    const { status, week } = this._args;
    const { btnreward, podium } = this.ui;
    this._frame.text = DynamicConfigData.Desc.dream_ranks;
    podium.ui.scene.url = "UI/DreamlandBoss/stage.png";
    btnreward.visible = false;
    // A `week` means that a mail opened the ranking, so it isn't the player's own even if `myHurt`
    // is above 0. Without `week`, a damage of 500 makes it own and 0 doesn't.
    this.isOwn = week === undefined && this.model.myHurt > 0;
    this.Dreamland_updateInfo();
    this.model.reqRankData(week, status);
  }

  Dreamland_updateInfo() {
    // After midnight the model knows only the next fight's level.
    if (this.day !== today()) return;
    // Without a `time` from the caller, the date shown is that of the server's current time.
    const { status, week, time = ModelManager.ServerTimeModel.getServerTimeMS() } = this._args;
    const [{ firstForeShowTime, secondForeShowTime }] = Object.values(
      DynamicConfigData.t_FactionLimitBossConst,
    );
    // Status 4 still selects `firstForeShowTime`, and 5 selects `secondForeShowTime`.
    const clock = status <= TimeState.Between ? firstForeShowTime : secondForeShowTime;
    const date = dateText(time, clock);
    this.ui.txtdesc.text = week === undefined ? `${titleOf(this.model.hardLv)} ${date}` : date;
  }

  limitboss_updateRanklist() {
    drawDamageBoard(this.ui, this.model.rankData, this.model.myRankData, showPlayerHead);
  }

  override closeView() {
    // The way back is skipped while all windows are being left, or if the player has no guild. It
    // is decided before the window closes and used afterwards, so that the entrance opens last.
    const leadsBack = this.isOwn && !ViewManager.isLeavingAll && ModelManager.GuildModel.guildHave;
    super.closeView();
    if (leadsBack) ViewManager.open("DreamlandEnterView");
  }

  override _exit() {
    // If a ranking is still shown while this one exits, another has taken its place and the damage
    // is kept for it. Otherwise it becomes 0, so that a ranking opened later without a new fight
    // doesn't lead back to the entrance.
    const isReplaced = ViewManager.isShow("DreamlandRankView");
    if (this.isOwn && !isReplaced) this.model.myHurt = 0;
  }
}

/** The player's rewards, grouped by the reason for them, and in total. */
export class DreamlandResultView extends windowOf("DreamlandBoss/DreamlandResultView") {
  declare _args: { rewards: readonly RewardGroup[]; isSlain?: boolean };
  override _rootDepth = LayerDepth.PopWindow;
  private readonly day = today();

  override _initUI() {
    const { rewards, isSlain } = this._args;
    const { rewardlist1, rewardlist2, btn_ok } = this.ui;
    this.Dreamland_updateInfo();
    // An empty list of rewards also gets the page `one`.
    this.setPages({ statectrl: rewards.length > 1 ? "several" : "one" });
    this.ui.scene.setPages({ beast: isSlain ? "fallen" : "standing" });
    rewardlist1.fill(rewards, ({ ui }, { name, reward }) => {
      ui.txtdesc.text = name;
      ui.reward.text = reward
        .map(({ code, amount }) => `${amount}×${GMethodUtil.getRichTextItemImgStr1(code, ICON_OFFSET)}  `)
        .join("");
    });
    fitWindowToList(rewardlist1);
    // The groups are flattened first, so that amounts paid for different reasons can be combined:
    // 5 and 7 of the same currency become 12.
    ItemCell.fill(rewardlist2, mergeEntries(rewards.flatMap(({ reward }) => reward)));
    btn_ok.addClickListener(() => this.closeView());
  }

  Dreamland_updateInfo() {
    // On a later day the title keeps the level with which it was drawn.
    if (this.day === today())
      this.ui.scene.ui.txttitle.text = titleOf(ModelManager.DreamlandBossModel.hardLv);
  }
}

export class DreamlandRewardInfoView extends windowOf("DreamlandBoss/DreamlandRewardInfoView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _initUI() {
    const { t_FactionLimitBoss, t_FactionLimitBossConst } = DynamicConfigData;
    const { apply, join, rank, kill } = this.ui.gates.ui;
    const [{ joinReward, rankReward, killReward }] = Object.values(t_FactionLimitBossConst);
    // `hardLv` must be a key of this table, since a level without a row would make the
    // destructuring throw.
    const { applyReward } = t_FactionLimitBoss[ModelManager.DreamlandBossModel.hardLv];
    // The server gives manuals only to players who can use them.
    const readsManuals = ModuleUtil.isOpen(ModuleId.GuildScience_High.id);
    // Players who can use manuals see the full list, others see it without the manuals. The
    // rewards for applying don't pass through this filter.
    const visibleRewards = (rewards: typeof joinReward) =>
      rewards.filter(({ type, code }) => readsManuals || !isManual(type, code));
    this.setPages({ manuals: readsManuals ? "some" : "none" });
    ItemCell.fill(apply.ui.rewards, applyReward);
    ItemCell.fill(join.ui.rewards, visibleRewards(joinReward));
    ItemCell.fill(rank.ui.rewards, visibleRewards(rankReward));
    ItemCell.fill(kill.ui.rewards, visibleRewards(killReward));
  }
}

/**
 * Both values must match, because `code` is compared with a kind of money and means that only if
 * `type` is money.
 */
const isManual = (type: number, code: number) =>
  type === GameResType.Money && code === MoneyType.GuildSciBreak;
