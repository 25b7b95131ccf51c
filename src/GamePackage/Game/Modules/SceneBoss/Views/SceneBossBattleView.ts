/*
 * Shows the fight against one valley boss, with its health, the damage ranking and the other
 * fighters. `fight` builds the scene and the `SceneBossBattleParam` that runs it, and the view
 * registers as `battleModel.battleView` to receive updates. Other players come from two sources,
 * the states of those on the map and the changes in the ranking, and both end in
 * `scene.onPlayerChange`. When the boss dies, the fight stops at once, but the window stays until
 * the boss has fallen. `_exit` cleans up however the window closes.
 */
import { StringUtil, ViewManager } from "#core";
import {
  Alert,
  BigNumUtil,
  BindManager,
  DynamicConfigData,
  displayName,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  RollTips,
  showPlayerHead,
  TimeLib,
} from "#game";
import type { Part } from "#uikit";
import { fightWindowOf } from "../../Battle/FightWindow";
import { bossHeadPicture, bossName, bossRow, showRewards } from "../bossDisplay";
import { BOSS_FALL_SECONDS, type FightView, type RankEntry } from "../SceneBossBattleModel";
import { SceneBossBattleParam } from "../SceneBossBattleParam";
import { type OtherFighter, SceneBossBattleScene } from "../SceneBossBattleScene";
import type { SceneType } from "../SceneBossMainModel";
import type { ScenePlayer } from "../SceneBossSceneModel";
import { BottomChatView } from "./BottomChatView";

type Buff = Tables["SceneBossBuff"][number];

const SHOWN_RANKS = 5;
/** The fight closes this many seconds after the result window has opened, which covers it by then. */
const COVER_DELAY = 0.2;
/** Seconds until the players who are already fighting appear. */
const PLAYERS_DELAY = 0.3;

function closeFightWindows() {
  for (const name of ["SceneBossInspireView", "SceneBossChallengeListView"] as const) ViewManager.close(name);
}

export class SceneBossBattleView extends fightWindowOf("SceneBoss/SceneBossBattleView") implements FightView {
  declare _args: [sceneId: number, type: SceneType, bossIndex: number, guild?: Buff, server?: Buff];
  private readonly model = ModelManager.SceneBossMainModel;
  private mode?: SceneBossBattleParam;
  /**
   * The previous ranking; `handleBossInfo` compares it with the new one to see who joined and who
   * left.
   */
  private lastRanks: readonly RankEntry[] = [];
  /**
   * Counted from 0, and negative without a rank, so a first entry into the ranking isn't taken for
   * a rise.
   */
  private lastPlace = -1;
  private wasShielded = false;
  /** Drum beats that the current damage bonus includes. */
  private inspireCount = 0;

  private get bossIndex() {
    return this._args[2];
  }
  private get row() {
    return bossRow(this.bossIndex);
  }
  private get scene() {
    return this.battleObj as SceneBossBattleScene | undefined;
  }

  protected override bindScene(stage: Part<"BattleScene/BattleScene">) {
    const { battleModel } = this.model;
    const [, , , guild, server] = this._args;
    const scene = BindManager.addBind(SceneBossBattleScene, stage);
    scene.curBossHp = battleModel.enterBattleBossHp ?? 0;
    scene.playerIcon = this.ui.playerIcon;
    // Either bonus may be missing, and then it adds nothing.
    scene.bonuses = [guild, server].flatMap((buff) => buff?.buffAttr ?? []);
    scene.setBoss(this.row);
    return scene;
  }

  /** The boss may fall while the window is still loading. The server doesn't repeat that. */
  override _enter() {
    this.addEventListener("SceneBoss_SyncBossDead", this);
  }

  override _preInit() {
    this.backgroundPath = `Bg/${this.row.fightBg}.jpg`;
  }

  override _initUI() {
    const { com3, chat, bgLoader } = this.ui;
    bgLoader.url = this.backgroundPath;
    this.model.battleModel.battleView = this;
    this.fight(
      { BattleScene: this.ui.BattleScene, btn_close: com3.ui.btnExitBattle },
      (scene) => (this.mode = new SceneBossBattleParam(scene, this.view).setBossData(this.bossIndex)),
    );
    BindManager.addBind(BottomChatView, chat);
    this.showBoss();
    this.showRanks([]);
    this.schedule(() => this.SceneBossProtectedTime(), 1);
    // Called directly as well, so that the tip doesn't stay empty until the first tick.
    this.SceneBossProtectedTime();
    this.scheduleOnce(() => this.gather(), PLAYERS_DELAY);
  }

  override _initEvent() {
    this.addEventListener("SceneBossProtectedTime", this);
    const { com2, com3 } = this.ui;
    com2.ui.btnWarning.addClickListener(() =>
      RollTips.showTips(DynamicConfigData.Desc.SceneBoss_Desc9, com2.ui.btnWarning),
    );
    com3.ui.btnChallengePlayer.addClickListener(() =>
      ViewManager.open("SceneBossChallengeListView", KEEP_OPENER_VISIBLE),
    );
    com3.ui.btnGuwu.addClickListener(() => ViewManager.open("SceneBossInspireView"));
  }

  private showBoss() {
    const { com1, com2, com3 } = this.ui;
    const { row } = this;
    const [sceneId] = this._args;
    com1.ui.lblBossName.text = bossName(row);
    com1.ui.txt_title.text = DynamicConfigData.t_SceneBossConfig[sceneId].name;
    com1.ui.imgBossHead.url = bossHeadPicture(row);
    showRewards(com1.ui.lstReward, row.showReward);
    const { marks, bar_hp } = com1.ui;
    for (const [i, mark] of [marks.ui.mark1, marks.ui.mark2].entries()) {
      const share = row.hpProportion[i]?.hpPct;
      mark.visible = share !== undefined;
      // Centres the mark on its share of the bar: for 0.3 on a bar 400 wide, a mark 10 wide stands
      // at 120 - 5 = 115. A boss with fewer than two thresholds has the remaining marks hidden.
      mark.x = bar_hp.width * (share ?? 0) - mark.width / 2;
    }
    const first = BindManager.bindItemCell(com2.ui.comReward);
    first.setData(row.firstReward);
    first.setNoAmount(true);
    const isOffered = !this.model.isFirstKillPaid(this.bossIndex);
    for (const part of [com2.ui.comReward, com2.ui.lblFirstPlayerTitle]) part.visible = isOffered;
    com3.ui.lblGuwu.text = `×${this.model.battleModel.inspireNum}`;
  }

  private gather() {
    for (const player of this.model.sceneModel.enterPlayerInfos.values())
      this.handlePlayerState(player, player.state ?? 0);
  }

  handlePlayerState(player: ScenePlayer, bossIndex: number) {
    // After the fight, keep showing the other players until the window closes, even if they leave.
    if (this.model.battleModel.battleEnd) return;
    const guest: OtherFighter = { id: player.playerId, miniPlayer: player.miniPlayer };
    // 0 takes the player out and this boss's index brings them in. Any other index is ignored
    // here.
    if (bossIndex === 0) this.scene?.onPlayerChange(0, guest);
    else if (bossIndex === this.bossIndex) this.scene?.onPlayerChange(1, guest);
  }

  handleInspire() {
    const { inspireNum } = this.model.battleModel;
    this.ui.com3.ui.lblGuwu.text = `×${inspireNum}`;
    // Takes just the steps bought since the last call: going from 2 to 4 adds the entries at
    // positions 2 and 3. Without `inspireCount`, earlier bonuses would be added a second time.
    const bought = Object.values(DynamicConfigData.SceneBossHearten).slice(this.inspireCount, inspireNum);
    this.inspireCount = inspireNum;
    this.scene?.addBonuses(bought.flatMap(({ add }) => add));
  }

  handleBossInfo({ hp, ranks }: { hp: number; ranks: RankEntry[] }) {
    const { scene } = this;
    // Must come before the bar and the tip are renewed, since the tip is computed from the scene's
    // value.
    if (scene) scene.curBossHp = hp;
    this.mode?.showBossHp();
    const [before, now] = [this.lastRanks, ranks].map((list) => new Set(list.map(({ id }) => id)));
    for (const entry of ranks) if (!before.has(entry.id)) scene?.onPlayerChange(1, entry);
    // The server sends only the first ranks, so others may still be fighting.
    const { enterPlayerInfos } = this.model.sceneModel;
    // The map's own record of the player decides, so that somebody who merely drops out of the
    // ranking isn't taken off the scene.
    const isFighting = ({ id }: RankEntry) => enterPlayerInfos.get(id)?.state === this.bossIndex;
    for (const entry of this.lastRanks)
      if (!now.has(entry.id) && !isFighting(entry)) scene?.onPlayerChange(0, entry);
    // Replaced only after both comparisons, which need the old list.
    this.lastRanks = ranks;
    this.showRanks(ranks);
    this.SceneBossProtectedTime();
  }

  private showRanks(ranks: readonly RankEntry[]) {
    const { lstRank, lblMyRank, lblMyHurt } = this.ui.com2.ui;
    const { selfRankIndex, selfRankData, curHurt = 0 } = this.model.battleModel;
    const { userid } = ModelManager.PlayerModel;
    // Must be worked out before `lastPlace` is overwritten. Going from place 4 to 2 is a rise;
    // staying or falling isn't.
    const hasRisen = this.lastPlace >= 0 && selfRankIndex >= 0 && selfRankIndex < this.lastPlace;
    this.lastPlace = selfRankIndex;
    const { arena_desc5, guild_tips10 } = DynamicConfigData.Desc;
    lstRank.fill(ranks.slice(0, SHOWN_RANKS), (row, { id, miniPlayer, value }, i) => {
      const isOwn = id === userid;
      // The first three rows have a page each, and all rows after them share the fourth.
      row.setPages({ me: isOwn ? "own" : "other", place: Math.min(i, 3) });
      row.ui.lblRank.text = `${i + 1}`;
      row.ui.lblName.text = displayName(miniPlayer);
      row.ui.lblHurt.text = BigNumUtil.bigToStr(value);
      showPlayerHead(row.ui.heroCell, { head: miniPlayer.head, miniPlayer });
      if (isOwn && hasRisen) row.play("rise");
    });
    lblMyRank.text = selfRankIndex >= 0 ? StringUtil.format(arena_desc5, selfRankIndex + 1) : guild_tips10;
    lblMyHurt.text = BigNumUtil.bigToStr(selfRankData?.value ?? curHurt);
  }

  /** Also called every second. */
  SceneBossProtectedTime() {
    const { SceneBoss_Desc10, SceneBoss_Desc15, SceneBoss_Desc16 } = DynamicConfigData.Desc;
    const { battleModel } = this.model;
    const { lblBattleTips } = this.ui.com2.ui;
    const isShielded = battleModel.isInProtectedTime;
    // Played only when the protection begins, not on every tick while it lasts.
    if (isShielded && !this.wasShielded) this.view.play("shield");
    this.wasShielded = isShielded;
    this.scene?.showShield();
    if (isShielded) {
      // The times are in milliseconds; with 2300 left, the tip says 3 seconds, so it doesn't reach
      // 0 early.
      const left = (battleModel.protectedTime - ModelManager.ServerTimeModel.getServerTimeMS()) / 1000;
      lblBattleTips.text = StringUtil.format(SceneBoss_Desc10, TimeLib.GetTimeFormatDayText(Math.ceil(left)));
      return;
    }
    // A share of 0, as before the scene exists, counts as full health, so the tip names the first
    // threshold.
    const share = (this.scene?.curBossHp ?? 0) / Number(this.row.hp) || 1;
    // Finds the next threshold still ahead, which requires them in descending order. With 0.7 and
    // 0.2, a share of 0.5 gives 0.2, shown as 20%.
    const next = this.row.hpProportion.find(({ hpPct }) => share > hpPct);
    lblBattleTips.text = next
      ? StringUtil.format(SceneBoss_Desc15, `${100 * next.hpPct}%`)
      : SceneBoss_Desc16;
  }

  // End of the fight

  SceneBossbattle_Lose() {
    closeFightWindows();
  }

  handleBattleWin() {
    const { scene, mode } = this;
    closeFightWindows();
    // The fight has to stand still before the health is set to 0 and the fall is played. If the
    // scene isn't built yet, there is nothing to show and the rest is skipped.
    mode?.stop();
    if (!scene) return;
    scene.curBossHp = 0;
    mode?.showBossHp();
    scene.playBossFall();
  }

  SceneBoss_SyncBossDead(_event: string, { bossIndex }: Pushes["SceneBoss_SyncBossDead"]) {
    if (bossIndex !== this.bossIndex) return;
    const { battleModel } = this.model;
    // Must be read before the next line sets the flag, or every fight would look as if it had been
    // rewarded already.
    const isRewarded = battleModel.battleEnd;
    battleModel.battleEnd = true;
    // Read now rather than after the delay, when the model's values may belong to another state.
    const hasDealtDamage = !!battleModel.selfRankData?.value || !!battleModel.curHurt;
    this.handleBattleWin();
    this.scheduleOnce(() => {
      this.exitBattle(true);
      if (!hasDealtDamage) RollTips.show(DynamicConfigData.Desc.SceneBoss_Desc29);
      // If there is a reward window, it continues the auto-fight when it closes.
      if (!isRewarded) this.model.continueAutoFight();
    }, BOSS_FALL_SECONDS + COVER_DELAY);
  }

  protected override leave() {
    this.exitBattle();
  }

  /**
   * Leaving by hand asks first and, if confirmed, ends the auto-fight too. After the boss's fall
   * there is nothing to ask, and the auto-fight may go on.
   */
  exitBattle(withoutAsking = false) {
    if (withoutAsking) return this.closeView();
    const onYes = () => {
      this.model.autoFighting = false;
      this.closeView();
    };
    Alert.show({ about: this, text: DynamicConfigData.Desc.SceneBoss_leave, type: "yes_no", onYes });
  }

  /** However the window closes, the player leaves the fight. */
  override _exit() {
    const { battleModel } = this.model;
    this.mode?.stop();
    closeFightWindows();
    // Another fight may have replaced this one. `battleView` isn't set yet if this window closes before it was built.
    if (battleModel.battleView && battleModel.battleView !== this) return;
    // From here on, the map's reports about players find no fight to pass them to.
    battleModel.battleView = undefined;
    // After a defeat, the player has left already.
    if (battleModel.bossId) battleModel.exitBattleField();
    this.model.reqGetRebornTimes(this._args[0]);
  }
}
