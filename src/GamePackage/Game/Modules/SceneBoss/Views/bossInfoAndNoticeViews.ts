/*
 * Pop-ups around single bosses: the hint about notices, the call to a boss that wakes, two
 * information windows and the list of rare drops. The call window and the first information window
 * share showBossCall, which fills the same frame and leaves the button's action to the caller.
 * Waking times are absolute server seconds, and the windows compare them with the clock on each
 * tick instead of counting down a stored number. The call window also asks the server again from
 * time to time, since a boss can fall while the notice is open.
 */
import { LayerDepth } from "#core";
import {
  Alert,
  BindManager,
  ChatTextCell,
  DynamicConfigData,
  fitWindowToList,
  ModelManager,
  RollTips,
  serverTime,
  TimeLib,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { bossHeadPicture, bossName, bossRow, rebornText, showBoss, showRewards } from "../bossDisplay";
import type { BossStatus } from "../SceneBossMainModel";

/** Says that the player will be notified a minute before a followed boss wakes. */
export class ConcertAlertView extends windowOf("SceneBoss/ConcertAlertView") {
  override _rootDepth = LayerDepth.WindowUI;

  override _initUI() {
    const { checkBox, text_left, yesBtn } = this.ui;
    const { alert_notips, SceneBoss_Desc7 } = DynamicConfigData.Desc;
    checkBox.title = alert_notips;
    text_left.text = SceneBoss_Desc7;
    yesBtn.addClickListener(() => {
      // The tick is read when the button is tapped, so ticking the box has no effect on the
      // setting until then.
      if (checkBox.selected) Alert.setTodayNoAlert("SceneBossConcern");
      this.closeView();
    });
  }
}

/**
 * Fills the frame from the boss's config row. Closing the window isn't done here: onGo has to take
 * care of it, as both callers do.
 */
function showBossCall({ ui }: Part<"SceneBoss/BossCall">, bossIndex: number, text: string, onGo: () => void) {
  const row = bossRow(bossIndex);
  ui.lblBossName.text = bossName(row);
  ui.imgBossHead.url = bossHeadPicture(row);
  ui.stage.ui.imgbackground.url = `UI/SceneBoss/BossCall/${row.bg}.png`;
  showBoss(ui.stage.ui.skeBossani, row, -1);
  ui.txt_words.text = text;
  ui.btnChallenge.addClickListener(onGo);
}

/** Seconds. The boss may be defeated meanwhile. */
const CHECK_INTERVAL = 15;

/** A followed boss wakes in a minute, or is awake. The window shows the latest notice. */
export class SceneBossFuncView extends windowOf("SceneBoss/SceneBossFuncView") {
  override _rootDepth = LayerDepth.PopWindow;
  /** `wakes`: time in seconds. */
  declare _args: { sceneId: number; bossIndex: number; wakes?: number };
  private readonly model = ModelManager.SceneBossMainModel;
  /**
   * True once the boss has woken and is waiting for rebirth again, which means somebody has
   * defeated it. It is worked out in refreshRebornTimes and matters to showState just when isSoon
   * is false.
   */
  private hasFallen = false;

  override _initUI() {
    for (const event of ["refreshRebornTimes", "SceneBossAutoFightMode"]) this.addEventListener(event, this);
    // The first display takes the same path as a later notice, so both set up the frame and the
    // state alike.
    this._onUIShowAgain(this._args);
    this.schedule(() => this.showState(), 1);
    this.schedule(() => this.checkIfAlive(), CHECK_INTERVAL);
  }

  override _onUIShowAgain(args: this["_args"]) {
    // The timers and refreshRebornTimes read _args, so it must be replaced before anything else,
    // or they would go on following the previous boss.
    this._args = args;
    const { sceneId, bossIndex } = args;
    // The empty text is a placeholder: showState sets the real words at the end of this method.
    showBossCall(this.ui.frame, bossIndex, "", () => {
      this.model.goTo(sceneId, bossIndex);
      this.closeView();
    });
    // The fate of the previous boss must not carry over to the new one.
    this.hasFallen = false;
    this.showState();
  }

  private checkIfAlive() {
    // Before the waking time the boss is known to be asleep, so there is nothing to ask the
    // server.
    if (!this.isSoon) this.model.reqGetRebornTimes(this._args.sceneId);
  }

  /** `serverTime` rounds up: with it, a boss that is about to wake would count as fallen. */
  private get isSoon() {
    // With wakes at 1000 and a clock of 999400 ms, 999.4 is still below 1000 and the boss counts
    // as soon. Rounded up to 1000, it would not, although its rebirth time may not have run out. A
    // missing wakes becomes 0, so such a notice treats the boss as awake from the start.
    return (this._args.wakes ?? 0) > ModelManager.ServerTimeModel.getServerTimeMS() / 1000;
  }

  refreshRebornTimes() {
    const { sceneId, bossIndex } = this._args;
    // A remaining rebirth time means two things: before wakes the boss is still asleep from last
    // time, after it the boss has been defeated again. Checking isSoon first tells them apart.
    this.hasFallen = !this.isSoon && this.model.getBossStatus(sceneId, bossIndex).resurrectionTime > 0;
    this.showState();
  }

  SceneBossAutoFightMode() {
    this.closeView();
  }

  /**
   * Being soon takes precedence over hasFallen. The text is worked out each second, so it switches
   * from soon to waiting when wakes passes, without an event.
   */
  private showState() {
    const { SceneBoss_soon, SceneBoss_waits, SceneBoss_fell } = DynamicConfigData.Desc;
    const awake = this.hasFallen ? SceneBoss_fell : SceneBoss_waits;
    this.ui.frame.ui.txt_words.text = this.isSoon ? SceneBoss_soon : awake;
  }
}

export class SceneBossInfo1View extends windowOf("SceneBoss/SceneBossInfo1View") {
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * onGo is optional; without it the button just closes the window.
   */
  declare _args: [status: BossStatus, onGo?: () => void];

  override _initUI() {
    const [status, onGo] = this._args;
    showBossCall(
      this.ui.frame,
      status.bossId,
      rebornText(status) || DynamicConfigData.Desc.SceneBoss_there,
      () => {
        onGo?.();
        this.closeView();
      },
    );
  }
}

export class SceneBossInfo2View extends windowOf("SceneBoss/SceneBossInfo2View") {
  override _rootDepth = LayerDepth.PopWindow;
  declare _args: BossStatus;

  override _initUI() {
    const { stage, lblDesc, btn_hint, lstReward } = this.ui;
    const { Desc } = DynamicConfigData;
    const row = bossRow(this._args.bossId);
    stage.ui.lblBossName.text = bossName(row);
    stage.ui.imgbackground.url = `UI/SceneBoss/BossInfo/${row.bg}.png`;
    showBoss(stage.ui.skeBossani, row, -1);
    lblDesc.text = row.desc || Desc.comomon_noconfig;
    showRewards(lstReward, row.showReward);
    btn_hint.addClickListener(() => RollTips.showTips(Desc.SceneBoss_Desc6, btn_hint));
    this.schedule(() => this.countDown(), 1);
    this.countDown();
  }

  /**
   * Works out the remaining time from the absolute reborn time, so a late or skipped tick causes
   * no drift. With reborn at 5000 and a server time of 4940, 60 seconds are left; at 5010 the
   * result is held at 0 and the label disappears. The result goes into a copy, which leaves the
   * caller's status object unchanged.
   */
  private countDown() {
    const { lblCD } = this.ui.stage.ui;
    const { reborn = 0 } = this._args;
    const resurrectionTime = Math.max(0, reborn - serverTime());
    lblCD.visible = resurrectionTime > 0;
    lblCD.text = rebornText({ ...this._args, resurrectionTime });
  }
}

/** Below the text, in pixels. */
const DATE_ROOM = 40;

/** The latest rare rewards and who has won them. */
export class SceneBossPreciousView extends windowOf("SceneBoss/SceneBossPreciousView") {
  declare _args: Requests["SceneBoss_GetDropRecord"]["reply"];

  override _initUI() {
    const { lstZhenpin, empty, more } = this.ui.board.ui;
    lstZhenpin.setArrow({ bottomArrowp: more });
    // toReversed returns a new array, so the reply keeps its order while its last record is shown
    // at the top.
    const records = (this._args.records ?? []).toReversed();
    empty.visible = records.length === 0;
    lstZhenpin.fill(records, (row, record) => {
      // Relies on dateText putting a single space between the date and the time.
      const [date, time] = TimeLib.dateText(record.recordMs).split(" ");
      row.ui.lblDate.text = date;
      row.ui.lblTime.text = time;
      row.ui.iconHead.url = bossHeadPicture(bossRow(record.bossIndex));
      // The cell shows just the first reward, while showText passes the whole list on. A record
      // without rewards hides the cell.
      const [prize] = record.rewardList ?? [];
      row.ui.itemCell.visible = !!prize;
      if (prize) BindManager.bindItemCell(row.ui.itemCell).setEntry(prize);
      this.showText(row, record);
      // Has to follow showText, because the label's height depends on its text. A label at y 30
      // with height 50 needs 30 + 50 + 40 = 120 pixels, so a row designed for 100 grows to 120,
      // and one designed for 150 stays as it is.
      row.height = Math.max(row.sourceHeight, row.ui.lblDesc.y + row.ui.lblDesc.height + DATE_ROOM);
    });
    fitWindowToList(lstZhenpin);
  }

  /**
   * Keeps one text cell per label, so a label that is filled again gets its existing cell instead
   * of a second one. The weak keys don't keep discarded labels in memory.
   */
  private readonly textCells = new WeakMap<object, ChatTextCell>();

  /** The names of players and items in the text can be tapped. */
  private showText({ ui: { lblDesc } }: Part<"SceneBoss/PreciousRow">, record: Records["DropRecord"]) {
    const textCell = this.textCells.get(lblDesc) ?? new ChatTextCell(lblDesc);
    this.textCells.set(lblDesc, textCell);
    const { t_SceneBossConfig, Desc } = DynamicConfigData;
    const { sceneId, bossIndex, miniPlayer, rewardList } = record;
    const names = [t_SceneBossConfig[sceneId].name, bossName(bossRow(bossIndex))];
    // The first %s gets the valley and the second the boss, whatever the wording; further ones
    // become empty. Using a function also keeps a $ in a name from being read as a replacement
    // pattern.
    const text = Desc.SceneBoss_Desc22.replace(/%s/g, () => names.shift() ?? "");
    const { playerId = 0, serverId = 0, name = "", level = 1 } = miniPlayer;
    textCell.setText(text, {
      // Marks the text as the game's: in texts of players, links to items aren't allowed.
      contentId: 1,
      entitys: [{ playerId, serverId, name, level }],
      items: rewardList,
    });
  }
}
