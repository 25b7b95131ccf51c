/*
 * Lets the player pick a server type, then a valley, then a boss, and shows that boss with its
 * picture, rewards and rebirth time. Control runs downwards: refreshAll picks the furthest open
 * valley, chooseLevel stores it and picks its first boss, and chooseBoss draws the strip and the
 * details. The selection lives in selectSceneType, selectSceneId and selectBossId, which the draw
 * methods read, so they must be set before drawing. Boss states come from the model: a timer
 * redraws them each second, and a slower one asks the server for fresh times.
 */
import { StringUtil, ViewManager } from "#core";
import {
  BindManager,
  binderOf,
  DynamicConfigData,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  ModuleUtil,
  PrivilegeCardType,
  RollTips,
  windowOf,
} from "#game";
import {
  bossHeadPicture,
  bossName,
  bossRow,
  rebornText,
  showBoss,
  showRewards,
  sleepingPictureOf,
} from "../bossDisplay";
import { type BossStatus, SceneType } from "../SceneBossMainModel";

type Level = Tables["SceneBossConfig"];

/** Seconds. Other players may have defeated some bosses meanwhile. */
const REFRESH_INTERVAL = 20;

/** The conditions that keep the player out; null if the valley is open. */
const lockOf = (level: Level) => ModuleUtil.getConditionTip(level)[0];

export class MainBossItem extends binderOf("SceneBoss/MainBossItem") {
  declare _args: BossStatus;

  /**
   * Runs again each second through refreshRebornTimes, not just when the row is first bound, so it
   * should do no more than set texts, pictures and pages. A click listener added here would be
   * registered over and over.
   */
  populate(status: BossStatus) {
    const row = bossRow(status.bossId);
    const { lblName, lbl2, lblCD, iconHead, iconAsleep } = this.ui;
    const { Desc } = DynamicConfigData;
    this.view.setPages({
      c1: status.concern ? "yes" : "no",
      c2: status.resurrectionTime > 0 ? "asleep" : "awake",
    });
    lblName.text = `Lv.${row.level} ${bossName(row)}`;
    iconHead.url = bossHeadPicture(row);
    iconAsleep.url = sleepingPictureOf(row, "_head");
    // A stage number of 0 counts as unknown too, since the fallback applies to falsy values and
    // not just to a missing one.
    lbl2.text = (row.num || Desc.SceneBoss_unknow) + Desc.SceneBoss_stage;
    lblCD.text = rebornText(status);
  }
}

/** The entrance to the boss valleys. */
export class SceneBossMainView extends windowOf("SceneBoss/SceneBossMainView") {
  private readonly model = ModelManager.SceneBossMainModel;
  selectSceneType = SceneType.Cross;
  /**
   * -1 means that no valley has been chosen yet. refreshRebornTimes checks for it, because it can
   * be called before there is anything to draw.
   */
  selectSceneId = -1;
  selectBossId = 0;
  /**
   * The bossIndex whose figure is on display. It keeps showDetails from loading the same figure
   * again when the choice lands on the boss already shown.
   */
  private shownBoss = 0;

  override _initUI() {
    this.model.mainView = this;
    this.refreshAll(SceneType.Cross);
    this.schedule(() => this.refreshRebornTimes(), 1);
    this.schedule(() => this.model.reqGetRebornTimes(this.selectSceneId), REFRESH_INTERVAL);
    this.model.triggerAutoFight(0.3);
  }

  override _initEvent() {
    // Both strings are also names of methods of this class, so an event and its method have to be
    // renamed together.
    for (const event of ["refreshRebornTimes", "SceneBossAutoFightMode"]) this.addEventListener(event, this);
    const { com1, com2, com3, com4 } = this.ui;
    const { btnAddCount, btnGoto, btnZhenpin, btn_hint, chkGuanzhu } = com1.ui;
    const { Desc } = DynamicConfigData;
    com4.ui.btn_close.addClickListener(() => this.closeView());
    btnAddCount.addClickListener(() => ModelManager.PrivilegeModel.openModule(PrivilegeCardType.k_SceneBoss));
    // The selection is read at the moment of the tap, so the player view gets the valley chosen
    // last and not the one chosen when the listener was added.
    btnGoto.addClickListener(() =>
      ViewManager.open("SceneBossPlayerView", [this.selectSceneType, this.selectSceneId]),
    );
    btnZhenpin.addClickListener(() =>
      this.model.reqDropRecord(
        this.selectSceneId,
        this.whileOpen((record) =>
          ViewManager.open("SceneBossPreciousView", { ...record, ...KEEP_OPENER_VISIBLE }),
        ),
      ),
    );
    btn_hint.addClickListener(() => RollTips.showTips(Desc.SceneBoss_Desc2, btn_hint));
    com2.ui.btn_hint1.addClickListener(() => RollTips.showHelp(Desc.SceneBoss_title, Desc.SceneBoss_Desc1));
    com3.ui.ldBossFeature.addClickListener(() =>
      RollTips.showTips(bossRow(this.selectBossId).desc, com3.ui.ldBossFeature),
    );
    chkGuanzhu.addClickListener(() => this.follow());
  }

  override _exit() {
    // If another window has registered itself as mainView in the meantime, its reference must
    // survive the closing of this one.
    if (this.model.mainView === this) this.model.mainView = undefined;
  }

  SceneBossAutoFightMode() {
    this.closeView();
  }

  gift_change() {
    this.SceneBoss_SyncOdmData();
  }

  SceneBoss_SyncOdmData() {
    this.drawServers();
    this.showRewardCount();
  }

  chapter_up() {
    this.drawLevels();
  }

  // Selecting a valley and boss

  private refreshAll(type: SceneType) {
    const levels = this.model.getSceneLevelCfgs(type);
    // A valley is open when lockOf finds no failed condition. With five valleys of which the first
    // three are open, furthest is the third and the list below scrolls to index 2. That index fits
    // the full list as long as the open valleys come before the locked ones.
    const open = levels.filter((level) => !lockOf(level));
    const furthest = open.at(-1);
    // Leaves before the selection changes, so a type without an open valley doesn't overwrite
    // selectSceneType.
    if (!furthest) {
      RollTips.show(DynamicConfigData.Desc.Roll_Tip21);
      return this.closeView();
    }
    // Must come before drawServers, which compares each tab with it to mark the selected one.
    this.selectSceneType = type;
    this.drawServers();
    this.chooseLevel(furthest);
    this.ui.com4.ui.lstLevel.scrollToView(open.length - 1);
  }

  private drawServers() {
    const { comomon_Server, comomon_crossServer, SceneBoss_closed } = DynamicConfigData.Desc;
    const kinds: [SceneType, string][] = [
      [SceneType.Own, comomon_Server],
      [SceneType.Cross, comomon_crossServer],
    ];
    this.ui.com4.ui.tabServer.fill(kinds, (tab, [type, name]) => {
      // The lock is read while drawing and kept by the tab's listener. A change of the server
      // state takes effect here after the next drawServers.
      const { lock } = this.model.getServerState(type);
      tab.ui.title.text = tab.ui.title2.text = name;
      tab.grayed = lock;
      tab.setPages({
        lock: lock ? "locked" : "open",
        button: type === this.selectSceneType ? "selected" : "up",
      });
      tab.ui.img_red.visible = this.model.hasRewardsLeft(type);
      tab.addClickListener(() => {
        if (lock) RollTips.show(StringUtil.format(SceneBoss_closed, name));
        else if (type !== this.selectSceneType) this.refreshAll(type);
      });
    });
  }

  /**
   * Sets selectSceneId first, because drawLevels, the level getter and the boss strip all read it.
   * The bosses are drawn at once from what the model knows now, without waiting for the requested
   * times.
   */
  private chooseLevel(chosen: Level) {
    this.selectSceneId = chosen.id;
    this.drawLevels();
    this.ui.imgBg.url = `Bg/${chosen.UIBg}.jpg`;
    this.model.reqGetRebornTimes(chosen.id);
    this.chooseBoss(chosen.bossList[0]);
  }

  private drawLevels() {
    this.ui.com4.ui.lstLevel.fill(this.model.getSceneLevelCfgs(this.selectSceneType), (tab, level) => {
      // One value serves three purposes: the text under the name, the page of the tab and the tip
      // on a tap. null means open and leaves the label empty.
      const lock = lockOf(level);
      const { title, title2, lblLimit, lblLimit2 } = tab.ui;
      title.text = title2.text = level.name;
      lblLimit.text = lblLimit2.text = lock ?? "";
      tab.setPages({
        lock: lock ? "locked" : "open",
        button1: level.id === this.selectSceneId ? "selected" : "up",
      });
      tab.addClickListener(() => {
        if (lock) RollTips.show(lock);
        else if (level.id !== this.selectSceneId) this.chooseLevel(level);
      });
    });
  }

  /**
   * Usable once chooseLevel has stored an id; the initial -1 stands for no valley.
   */
  private get level() {
    return DynamicConfigData.t_SceneBossConfig[this.selectSceneId];
  }

  private chooseBoss(chosen: number) {
    this.selectBossId = chosen;
    this.drawBosses();
    this.showDetails();
  }

  private drawBosses() {
    // Despite its name, index is an entry of bossList, that is a boss id, and not a position in
    // the strip. It is compared with selectBossId and passed to the model as such.
    this.ui.strip.ui.lstBoss.fill(this.level.bossList, (part, index) => {
      const status = this.model.getBossStatus(this.selectSceneId, index);
      BindManager.addBind(MainBossItem, part, status).populate(status);
      part.setPages({ button: index === this.selectBossId ? "selected" : "up" });
      part.addClickListener(() => this.chooseBoss(index));
    });
  }

  // The selected boss

  private showDetails() {
    const row = bossRow(this.selectBossId);
    const { com3, ground, rewards } = this.ui;
    // The comparison has to happen before shownBoss is updated in the next statement, or the
    // figure would never be loaded.
    if (this.shownBoss !== row.bossIndex) showBoss(ground.ui.spLoader, row, -1);
    this.shownBoss = row.bossIndex;
    ground.ui.sleep.ui.body.url = sleepingPictureOf(row);
    com3.ui.ldBossFeature.icon = `UI/SceneBoss/BossFeature/${row.mark}.png`;
    com3.ui.txt_name.text = bossName(row);
    showRewards(rewards.ui.lstReward, row.showReward);
    this.showRewardCount();
    this.showState();
  }

  /**
   * The count depends on the server type and not on the boss, so SceneBoss_SyncOdmData can refresh
   * it without redrawing the details.
   */
  private showRewardCount() {
    this.ui.com1.ui.lbRewardCount.text = this.model.rewardText(this.selectSceneType);
  }

  /**
   * Holds the parts of the details that change with time. They are kept apart from showDetails so
   * that the timer doesn't set the pictures and rewards again each second.
   */
  private showState() {
    const status = this.model.getBossStatus(this.selectSceneId, this.selectBossId);
    this.ui.com1.ui.chkGuanzhu.selected = status.concern;
    this.ui.com3.ui.lblBossCD.text = rebornText(status);
    this.ui.ground.setPages({ state: status.resurrectionTime > 0 ? "asleep" : "awake" });
  }

  /** Also called every second. */
  refreshRebornTimes() {
    if (this.selectSceneId < 0) return;
    // Updates the bound rows in place instead of calling drawBosses, which would refill the strip
    // and add listeners. The boss of a row is taken from the status it was bound with.
    for (const part of this.ui.strip.ui.lstBoss.getRows())
      if (part.bindObj instanceof MainBossItem)
        part.bindObj.populate(this.model.getBossStatus(this.selectSceneId, part.bindObj._args.bossId));
    this.showState();
  }

  /**
   * Toggles by the model's concern flag and not by the check box, whose selected state showState
   * overwrites from the model. Scene and boss are captured at the tap, so the request and its
   * branch refer to the same boss even if the selection changes later.
   */
  private follow() {
    const { selectSceneId: scene, selectBossId: boss, model } = this;
    const redraw = this.whileOpen(() => this.refreshRebornTimes());
    if (model.getBossStatus(scene, boss).concern) model.unConcernBoss(scene, boss, redraw);
    else model.concernBoss(scene, boss, redraw);
  }
}
