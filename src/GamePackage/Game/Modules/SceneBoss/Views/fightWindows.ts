/*
 * Windows opened around a boss fight: buying a damage bonus, robbing another player's score, and
 * the results after a win or a loss. They share no state with each other but read the current
 * fight through battle(), mostly at the moment of drawing. Robbing goes from a row's button to the
 * server, and the reply decides whether the duel window opens. The result windows differ in what
 * closing does: a win lets automatic fighting continue, while a loss ends it and closes the battle
 * view.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  AttrbuteConfiger,
  BigNumUtil,
  BindManager,
  binderOf,
  countUp,
  DynamicConfigData,
  displayName,
  ItemCell,
  ModelManager,
  ModuleUtil,
  playEffect,
  RollTips,
  ShownPriceGuard,
  serverTime,
  showPlayerHead,
  TimeLib,
  windowOf,
} from "#game";
import { storage } from "#host";
import { escapeMarkup } from "#uikit";
import { hasRoomFor } from "../../Battle/Duel/DuelWindow";
import { resultWindowOf } from "../../Battle/ResultWindow";
import { bossName, bossRow, knockedOutPictureOf, showBoss } from "../bossDisplay";
import type { RankEntry } from "../SceneBossBattleModel";

/**
 * A function and not a constant, so battleModel is looked up at each use instead of once when the
 * module loads.
 */
const battle = () => ModelManager.SceneBossMainModel.battleModel;

/** The drum: for diamonds the player deals more damage for the rest of the fight. */
export class SceneBossInspireView extends windowOf("SceneBoss/SceneBossInspireView") {
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * draw hands back the cost it has just put on display, so the guard learns the shown price from
   * the same call that draws it.
   */
  private readonly priceGuard = new ShownPriceGuard(this, () => this.draw());

  override _initUI() {
    const { btnInspire, chkBox } = this.ui;
    const onInspired = this.whileOpen(() => {
      this.ui.picture.play("beat");
      // Showing the price again after a success brings the count, the bonus and the next cost up
      // to date.
      this.priceGuard.show();
    });
    btnInspire.addClickListener(() => this.priceGuard.pay(() => battle().reqInspire(1, onInspired)));
    // Storage holds strings, so the box is ticked for exactly "true"; a missing entry leaves it
    // clear. AUTO is declared below the class, which works because it is read when the window
    // opens, after the module has loaded.
    chkBox.selected = storage.getItem(AUTO) === "true";
    chkBox.addClickListener(() => storage.setItem(AUTO, `${chkBox.selected}`));
    this.priceGuard.show();
  }

  private draw() {
    const { SceneBossHearten, Desc } = DynamicConfigData;
    const { lblDesc1, lblDesc2, lblPrice, ldCostIcon, btnInspire, picture } = this.ui;
    const { inspireNum: count } = battle();
    const total = Object.keys(SceneBossHearten).length;
    // Takes the row of the next purchase. With 10 rows and a count of 3 it is row 4; with a count
    // of 10 it stays at row 10, since there is no row 11, and the button is disabled below.
    const row = SceneBossHearten[Math.min(count + 1, total)];
    // value is in hundredths of a percent: 500 bought 3 times gives 500 * 3 / 100 = 15%. The first
    // label shows the bonus of one purchase, the second that of all purchases so far, both at the
    // rate of the chosen row.
    const bonusText = (times: number) =>
      row.add
        .map(({ id, value }) => `${AttrbuteConfiger.getAttrName(id)}+${(value * times) / 100}%`)
        .join("、");
    // The label and icon show the first cost entry, but the whole list is returned to the guard.
    const [cost] = row.cost;
    lblDesc1.text = Desc.SceneBoss_Desc23 + bonusText(1);
    lblDesc2.text = Desc.SceneBoss_Desc24 + bonusText(count);
    lblPrice.text = `${cost.amount}/${Desc.SceneBoss_Desc17}`;
    BindManager.bindCostIcon(ldCostIcon).setData(cost.type, cost.code);
    picture.ui.lblCount.text = `${count}/${total}`;
    btnInspire.grayed = count >= total;
    btnInspire.touchable = count < total;
    return row.cost;
  }
}
/** The check box's stored state. Nothing else uses it: the client never beats the drum by itself. */
const AUTO = "SceneBossAutoInspire";

/** A player whose damage score can be robbed. */
export class SceneBossChallengeItem extends binderOf("SceneBoss/ChallengeRow") {
  declare _args: RankEntry;

  override _initUI() {
    this.schedule(this.countDown, 1);
    const { Desc } = DynamicConfigData;
    const { ui } = this;
    const { miniPlayer, rank = 0, value } = this._args;
    const { serverId = 0, combat, guildName, head } = miniPlayer;
    // Soon after the start of a fight, the server may not have calculated the combat power yet.
    const power = combat ? BigNumUtil.bigStrToChinese(combat) : "…";
    // Ranks 1 to 3 have pages 0 to 2 of their own; from rank 4 on, players share page 3.
    this.view.setPages({ c1: Math.min(rank, 4) - 1 });
    ui.lblRank.text = rank ? `${rank}` : Desc.Offer_Rank_Tip1;
    ui.lblPlayerName.text = `S${serverId}·${displayName(miniPlayer)}`;
    ui.lblPlayerPower.text = StringUtil.format(Desc.Rank_txt3, power);
    // Guild names are free text, so they are escaped before going into the label; otherwise
    // characters in them could be read as markup.
    ui.lblPlayerTeam.text = guildName ? `${Desc.chatView_str6}：${escapeMarkup(guildName)}` : Desc.Rank_txt4;
    ui.lblHurt.text = Desc.guild_tips28 + BigNumUtil.bigToStr(value);
    showPlayerHead(ui.heroCell, { head, miniPlayer });
    this.countDown();
  }

  /** A player who was robbed is protected for some time. */
  private readonly countDown = () => {
    // valueStr is the end of the protection in milliseconds. "100500" is rounded up to 101, so at
    // server time 90 there are 11 seconds left. A missing value counts as 0, which lies in the
    // past, and the button shows the challenge text. Just the title changes here: a tap during the
    // countdown still reaches rob.
    const left = Math.ceil(Number(this._args.valueStr ?? 0) / 1000) - serverTime();
    this.ui.btnChallenge.title =
      left > 0 ? TimeLib.GetTimeFormatDayText(left) : DynamicConfigData.Desc.copy_challenge;
  };
}

/** Seconds. */
const UPDATE_INTERVAL = 5;

export class SceneBossChallengeListView extends windowOf("SceneBoss/SceneBossChallengeListView") {
  override _initUI() {
    const { btn_hint, lstChallengeList, more } = this.ui.board.ui;
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.SceneBoss_robbing, btn_hint));
    lstChallengeList.setArrow({ bottomArrowp: more });
    this.draw();
    // Scores and ranks move during the fight, so the rows are rebuilt every few seconds. The
    // cooldown has its own timer because it must change each second.
    this.schedule(() => this.draw(), UPDATE_INTERVAL);
    this.schedule(() => this.showCooldown(), 1);
    this.showCooldown();
  }

  private draw() {
    const { lstChallengeList, empty } = this.ui.board.ui;
    const others = battle().getChallengeData();
    empty.visible = others.length === 0;
    lstChallengeList.fill(others, (row, entry) => {
      BindManager.addBind(SceneBossChallengeItem, row, entry);
      row.ui.btnChallenge.addClickListener(() => this.rob(entry));
    });
  }

  private showCooldown() {
    const { lblCD } = this.ui.board.ui;
    // plunderCD is a point in time and not a duration. Once it has passed, the label is hidden and
    // the formatted value is held at 0 instead of going negative.
    const left = battle().plunderCD - serverTime();
    lblCD.visible = left > 0;
    lblCD.text = StringUtil.format(
      DynamicConfigData.Desc.SceneBoss_Desc19,
      TimeLib.GetTimeFormatDayText(Math.max(0, left)),
    );
  }

  private rob(entry: RankEntry) {
    battle().reqPlunder(
      entry.id,
      this.whileOpen(({ beRobCD = 0, battleInfo }) => {
        // beRobCD is an absolute time in seconds, and a value in the future means that the target
        // is still protected. A reply without a battle is refused with the same tip.
        if (beRobCD > serverTime() || !battleInfo)
          return RollTips.show(DynamicConfigData.Desc.SceneBoss_Desc20);
        this.showCooldown();
        const { userid, username, head, useAppearance } = ModelManager.PlayerModel;
        // A player who has no rank entry yet still needs a side in the duel, so one is built from
        // the player model with a score of 0.
        const own = battle().selfRankData ?? {
          playerId: userid,
          value: 0,
          miniPlayer: { playerId: userid, name: username, head, useAppearance },
        };
        // If an earlier duel is still running, the server returns that one. Its opponent may not be the player who was
        // tapped.
        const other = battle().rankData.find(({ id }) => id === battleInfo.battleInfos[2].role.id) ?? entry;
        // Both sides go through the same conversion, in which the rank entry's value becomes
        // pScore. Side 1 is the player and side 2 the opponent, matching the index read from
        // battleInfos above.
        const sideOf = (side: number, { playerId, miniPlayer, value }: Omit<RankEntry, "id">) => ({
          side,
          playerId,
          miniPlayer,
          pScore: value,
        });
        hasRoomFor(battleInfo);
        ViewManager.open("SceneBossPlunderView", {
          battleInfo,
          players: { 1: sideOf(1, own), 2: sideOf(2, other) },
        });
      }),
    );
  }
}

const AUTO_CLOSE_SECONDS = 5;

export class SceneBossWinView extends resultWindowOf("SceneBoss/SceneBossWinView") {
  declare _args: Pushes["SceneBoss_SyncBossResult"];

  override _initUI() {
    const { boss, frame, lblHurt, lblHurtRank, lstReward, ldSpine } = this.ui;
    const { SceneBoss_Desc11, SceneBoss_Desc12, guild_tips10 } = DynamicConfigData.Desc;
    // The push may leave these out: the damage then comes from the running fight, or is 0 if that
    // has none either, and -1 stands for no rank.
    const { reward, hp = battle().curHurt ?? 0, rank = -1 } = this._args;
    const { bossId } = battle(); // Missing if the player has left the fight.
    if (bossId) boss.url = knockedOutPictureOf(bossRow(bossId));
    playEffect(ldSpine, "Spine/UI/gongxihuode_texiao", "animation2", true);
    lblHurtRank.text = rank === -1 ? guild_tips10 : SceneBoss_Desc11 + rank;
    // Ranks 1, 2 and 3 give pages 0, 1 and 2. Lower places, and the -1 for no rank, give page 3.
    this.setPages({ place: rank > 0 && rank <= 3 ? rank - 1 : 3 });
    countUp(lblHurt, 0, hp, (value) => StringUtil.format(SceneBoss_Desc12, BigNumUtil.bigToStr(value)));
    ItemCell.fill(lstReward, reward);
    this.playOutcome(frame);
    if (ModelManager.SceneBossMainModel.autoFightable())
      this.scheduleOnce(() => this.closeView(), AUTO_CLOSE_SECONDS);
  }

  override _exit() {
    // Placed in _exit so that automatic fighting goes on whether the player closes the window or
    // the timer does.
    ModelManager.SceneBossMainModel.continueAutoFight();
  }
}

const CLOSE_SECONDS = 5;
const BOSS_SIZE = 0.27;

export class SceneBossLoseView extends resultWindowOf("SceneBoss/SceneBossLoseView") {
  declare _args: [bossIndex: number];
  private left = CLOSE_SECONDS;

  override _initUI() {
    const { boss, frame, lblResult, lstWays, pgCD } = this.ui;
    const row = bossRow(this._args[0]);
    showBoss(boss, row, BOSS_SIZE);
    lblResult.text = StringUtil.format(DynamicConfigData.Desc.SceneBoss_lost, bossName(row));
    // One sign for each configured way to get stronger. An entry whose jump is missing or 0 is
    // shown, but a tap on it does nothing.
    lstWays.fill(Object.values(DynamicConfigData.t_CopyFailed), (sign, { icon, name, jump }) => {
      sign.ui.icon.url = `Icon/module/${icon}.png`;
      sign.title = name;
      sign.addClickListener(() => jump && this.goTo(jump));
    });
    pgCD.max = CLOSE_SECONDS;
    this.schedule(() => this.countDown(), 1);
    // Called at once so that 5 appears immediately and not after a second. The display then runs
    // 4, 3, 2, 1, and the call at second five finds left at 0 and closes the window.
    this.countDown();
    this.playOutcome(frame);
  }

  private countDown() {
    if (this.left <= 0) return this.closeView();
    this.ui.pgCD.value = this.left;
    this.ui.lblCountDown.text = `${this.left--}`;
  }

  /**
   * Closes the boss windows and this one before opening the module, so that none of them stays
   * open over or under it.
   */
  private goTo(module: number) {
    const names = ["SceneBossBattleView", "SceneBossPlayerView", "SceneBossMainView"] as const;
    for (const name of names) ViewManager.close(name);
    this.closeView();
    ModuleUtil.openModule(module);
  }

  /**
   * Runs however the window is closed, by the countdown or through goTo, so a defeat ends both the
   * battle view and the automatic fighting in either case.
   */
  override _exit() {
    ViewManager.close("SceneBossBattleView");
    ModelManager.SceneBossMainModel.autoFighting = false;
  }
}
