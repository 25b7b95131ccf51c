/*
 * Runs the guild boss's entry window: the tries left, the countdown to the next one, the player's
 * own place by damage, and the ways to the fight, the boxes and the ranking. What it shows comes
 * from GuildBossModel, which it asks for new data when it opens. A timer then keeps the countdown
 * going and asks the model for tickets once the wait is over. The boss figure is drawn by
 * showBell, which the fight's result window uses too.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BigNumUtil,
  BindManager,
  DateUtil,
  DynamicConfigData,
  displayName,
  GameResType,
  ItemConfiger,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  MoneyType,
  RankType,
  RedManager,
  RollTips,
  serverTime,
  showFigure,
} from "#game";
import type { UIObject } from "#uikit";
import { guildWindowOf } from "../Guild/guildWindowParts";

const BOSS_SCALE = 0.44;
const SHADOW_TAG = 28;

export class GuildTrialView extends guildWindowOf("GuildBoss/GuildTrialView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.GuildBossModel;

  override _initUI() {
    const { btn_test, btn_hurt, btn_hint, boss_icon, rewardIcon } = this.ui.stage.ui;
    rewardIcon.url = ItemConfiger.getItemIconByCode(MoneyType.GuildSci, GameResType.Money, true);
    RedManager.register("M_GUILD_boxReward", btn_test.ui.img_red);
    showBell(boss_icon);
    this.ui.btn_go.addClickListener(() => this.go());
    btn_test.addClickListener(() => ViewManager.open("GuildTrialBoxView", KEEP_OPENER_VISIBLE));
    btn_hurt.addClickListener(() =>
      ViewManager.open("GuildTrialHurtRankView", { type: RankType.GuildCopyDamage, ...KEEP_OPENER_VISIBLE }),
    );
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.help_StrDesc2, btn_hint));
    // Draws what the model already holds, so that the window isn't blank while the three requests
    // below are on their way.
    this.GuildBoss_update();
    this.GuildBossRank_update();
    this.model.reqGuildBossInfo();
    this.model.reqGuildBossRank(RankType.GuildCopyDamage);
    this.model.reqGuildGetBoxInfo();
    this.schedule(() => this.countDown(), 1);
  }

  private go() {
    if (this.model.getFightTime() <= 0) return RollTips.show(DynamicConfigData.Desc.guild_tips35);
    // While a result is still pending, a tap does nothing, so no second fight is started on top of
    // it.
    if (!this.model.isResultPending()) ViewManager.open("GuildBossFightView");
  }

  GuildBoss_update() {
    const { btn_go } = this.ui;
    const tries = this.model.getFightTime();
    btn_go.ui.btn_fightNum.text = StringUtil.format(DynamicConfigData.Desc.arena_triesLeft, tries);
    // The button only looks disabled: go() still answers the tap and tells the player why there is
    // no fight.
    btn_go.grayed = tries <= 0;
    this.countDown();
  }

  private countDown() {
    const { model } = this;
    const isFull = model.getFightTime() >= model.getLimit();
    const left = model.bossTimesNextRefresh - serverTime();
    // With 2 tries of 3 and a refresh 60 seconds away, the time is shown. At 0 seconds it still
    // is; at -1 the text is emptied and the tickets are reloaded, again at each tick until the
    // model has newer values.
    const isWaiting = !isFull && left >= 0;
    this.ui.txt_time.text = isWaiting
      ? DateUtil.getTimeStrBySec(left) + DynamicConfigData.Desc.guild_left_tip
      : "";
    if (!isFull && !isWaiting) model.reloadTickets();
  }

  GuildBossRank_update() {
    const { ui } = this.ui.myRank;
    const row = this.model.getMyHurtRankInfo();
    BindManager.bindPlayerCell(ui.headItem).showOwn();
    ui.txt_name.text = displayName(row);
    ui.txt_level.text = `Lv.${ModelManager.PlayerModel.level}`;
    ui.txt_hurt.text = BigNumUtil.bigToStr(row.valueStr || "0");
    // A rank of 0 or none means the player isn't placed, so a text stands in for the number.
    ui.txt_rank.text = row.rank ? `${row.rank}` : DynamicConfigData.Desc.guild_tips10;
  }
}

/** The trial's boss, hanging in the belfry of the picture: its shadow would float below it. */
export function showBell(holder: UIObject) {
  const bell = showFigure(holder, `Spine/${bossModel()}`, -BOSS_SCALE);
  // The slot can be looked up only after the skeleton has loaded.
  bell?.whenLoaded(() => {
    const shadow = bell.getNodeForSlot("shadow");
    if (shadow) shadow.attachment = null;
  }, SHADOW_TAG);
}

function bossModel() {
  const { t_FactionCopy, t_fight, t_monster } = DynamicConfigData;
  // From the first guild copy to its fight, to that fight's first monster, to the monster's model.
  return t_monster[t_fight[t_FactionCopy[1].fightId].mosterId1[0]].model;
}
