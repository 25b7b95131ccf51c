/*
 * Shows the gardens that a player can visit to steal, and the thief in the player's own garden up
 * to the end of the fight. The lists of strangers and of friends share `drawEntry`, whose button
 * opens the chosen garden and closes the list. `PlantStealingView` starts the challenge through
 * `ManorModel`, and `ManorFightView` plays the duel and hands its outcome to `report`. Times are
 * points on the server's clock, so what is shown depends on when it is drawn.
 */
import { LayerDepth, Scheduler, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DateUtil,
  DrugManorStealStatus,
  DynamicConfigData,
  displayName,
  ItemConfiger,
  ModelManager,
  playEffect,
  playerRow,
  RollTips,
  serverTime,
  showClickablePlayerHead,
  showFigure,
  TimeLib,
  windowOf,
  withSyncInit,
} from "#game";
import type { Part } from "#uikit";
import { BattleManor } from "../Battle/Duel/BattleArena";
import type { DuelOutcome } from "../Battle/Duel/BattleDuel";
import { duelWindowOf } from "../Battle/Duel/DuelWindow";
import { cropPicture, RIPE } from "./crops";

type Entry = Records["ManorStealEntry"];
const { Wasteland, Stealing, Waiting, CanSteal } = DrugManorStealStatus;

/** In the form that ranking lists use. */
const rowOf = ({ playerId = 0, ...player }: Partial<Entry>) =>
  playerRow({ id: playerId, miniPlayer: { playerId, ...player } });

/** The status may have changed since the server sent the entry. */
function statusOf({ status = Wasteland, sec = 0 }: Entry): [status: DrugManorStealStatus, text: string] {
  const { manor_status0, manor_status1, manor_status2, manor_status3 } = DynamicConfigData.Desc;
  const left = sec - serverTime();
  // Formatted before it is known whether the status has a time at all, so a time that has passed
  // is cut off at 0.
  const time = DateUtil.getTimeStrBySec(Math.max(0, left));
  if (status === Stealing && left > 0) return [Stealing, StringUtil.format(manor_status1, time)];
  if (status === Waiting && left > 0) return [Waiting, StringUtil.format(manor_status2, time)];
  // Reached when the time is up or the status has none. An expired `Waiting` has turned into
  // `CanSteal`; an expired `Stealing` and a missing status both end as `Wasteland`.
  return status === CanSteal || status === Waiting ? [CanSteal, manor_status3] : [Wasteland, manor_status0];
}

/**
 * Draws one garden of either list. `leave` closes the window that holds the row.
 */
function drawEntry(row: Part<"Manor/GardenGate">, entry: Entry, index: number, leave: () => void) {
  const { ui } = row;
  const [status, text] = statusOf(entry);
  const stage = status === Waiting ? 3 : RIPE;
  // Also ensures that `cropPicture` below is never called without a plant id.
  const isBare = status === Wasteland || !entry.plantId;
  ui.plantLoader.url = isBare ? "" : cropPicture(entry.plantId!, stage);
  showClickablePlayerHead(ui.heroCell, rowOf(entry));
  // With `||` a grade of 0 is treated like a missing one and shown as 1.
  BindManager.bindDutyName(ui.dutyName).setData(entry.grade || 1);
  ui.txt_playerName.text = displayName(entry);
  ui.txt_status.text = text;
  // The pages count from 0, the statuses from 1. The side alternates with the index: 0, 1, 0, 1.
  row.setPages({ statusCtrl: status - 1, side: index % GATES.perLine });
  ui.btn_steal.addClickListener(() => {
    ViewManager.open("ManorOtherView", { playerId: entry.playerId, playerName: entry.name });
    leave();
  });
}

/** Order of the neighbours' gardens. */
const RANKS: { [Status in DrugManorStealStatus]?: number } = {
  [Stealing]: 1,
  [CanSteal]: 2,
  [Waiting]: 3,
  [Wasteland]: 4,
};
/**
 * Ranks by the status as sent, not by `statusOf`, so the order doesn't change while the list is
 * shown. A missing or unlisted status gives 0 and comes first.
 */
const rankOf = ({ status }: Entry) => (status && RANKS[status as DrugManorStealStatus]) || 0;

/** Both return enemies and neighbours. `Others` asks for other neighbours than before. */
const ListType = { Others: 2, All: 3 };
/** Seconds between two requests for a new list. */
const PAUSE = 2;
const GATES = { perLine: 2, height: 280, gap: 12 };
const HEADER_HEIGHT = 72;
const EMPTY_HEIGHT = 132;

/**
 * An incomplete line takes the full height: 5 gates need 3 lines, which is 3 * (280 + 12) = 876.
 */
const heightFor = (gates: number) => Math.ceil(gates / GATES.perLine) * (GATES.height + GATES.gap);

/** First the gardens of enemies, who have stolen from the player, then those of neighbours. */
export class StealListView extends windowOf("Manor/StealListView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.ManorModel;
  /** Undefined until the server has sent the list. */
  private enemies?: Entry[];
  private nearby: Entry[] = [];
  /**
   * Makes the first renewal pass the check in `renew`, however early it comes.
   */
  private requestedAt = Number.NEGATIVE_INFINITY;

  override _initUI() {
    this.ui.list_main.setArrow({ bottomArrowp: this.ui.more });
    this.loadList(ListType.All);
    this.draw();
    // The statuses and their countdowns depend on the current time, so the rows are drawn again
    // each second without a new request.
    this.schedule(() => this.draw(), 1);
  }

  private loadList(type: number) {
    this.model.QueryStealList(
      type,
      this.whileOpen((enemies, nearby) => {
        // For `All` a missing list means that there are no enemies; for `Others` it leaves the
        // known ones in place. The copy is reversed, so the last one sent comes first.
        if (enemies || type === ListType.All) this.enemies = enemies?.toReversed() ?? [];
        // Sorts by rank and then by time: of two waiting gardens the one that ripens sooner comes
        // first. Without a new list the old one stays.
        if (nearby)
          this.nearby = nearby.toSorted((a, b) => rankOf(a) - rankOf(b) || (a.sec ?? 0) - (b.sec ?? 0));
        this.draw();
      }),
    );
  }

  private draw() {
    // Group 0 holds the enemies and group 1 the neighbours, and the checks of `index` below rely
    // on this order.
    withSyncInit(this.ui.list_main).fill([this.enemies ?? [], this.nearby], (group, entries, index) => {
      const { btn_refresh, list_data, txt_none } = group.ui;
      group.setPages({ typeCtrl: index });
      btn_refresh.visible = index === 1;
      btn_refresh.addSingleTapListener(() => this.renew());
      // While the list is still undefined this is false, so the player isn't told that there are
      // no enemies before the server has answered.
      txt_none.visible = index === 0 && this.enemies?.length === 0;
      // An empty list of enemies takes 72 + 132 = 204, and three gates take 72 + 2 * 292 = 656.
      group.height = HEADER_HEIGHT + (txt_none.visible ? EMPTY_HEIGHT : heightFor(entries.length));
      list_data.fill(entries, (row, entry, entryIndex) => {
        drawEntry(row, entry, entryIndex, () => this.closeView());
        // Neighbours get 0, which hides the label that enemies have for the stolen amount.
        const stolen = index === 0 ? this.model.stolenBy(entry.playerId) : 0;
        row.ui.theft.visible = stolen > 0;
        row.ui.theft.ui.txt_stolen.text = StringUtil.format(DynamicConfigData.Desc.manor_stolen, stolen);
      });
    });
  }

  private renew() {
    const passed = serverTime() - this.requestedAt;
    const { manor_wait5Sec } = DynamicConfigData.Desc;
    // One second after a request the player is told to wait 2 - 1 = 1 more.
    if (passed < PAUSE) return RollTips.show(StringUtil.format(manor_wait5Sec, PAUSE - passed));
    // Set before the request and not on its reply, so the pause also holds while the server is
    // slow.
    this.requestedAt = serverTime();
    this.loadList(ListType.Others);
  }
}

/**
 * Filled once, when the reply arrives. A missing list counts as empty and selects the page for no
 * friends.
 */
export class ManorFriendView extends windowOf("Manor/ManorFriendView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    this.ui.friendList.setArrow({ bottomArrowp: this.ui.more });
    ModelManager.ManorModel.reqQueryFriendList(
      this.whileOpen((friends = []) => {
        this.setPages({ emptyCtrl: friends.length > 0 ? "some" : "none" });
        this.ui.friendList.fill(friends, (row, entry, index) => {
          row.setPages({ side: index % GATES.perLine });
          drawEntry(row.ui.gate, entry, index, () => this.closeView());
        });
      }),
    );
  }
}

const THIEF_SIZE = 0.5;

/** A thief in the player's garden, whom the player can fight. */
export class PlantStealingView extends windowOf("Manor/PlantStealingView") {
  declare _args: { landInfo: Records["ManorLandRecord"]; playerInfo: Records["ManorThiefRecord"] };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { ui } = this.ui.win;
    const { landInfo, playerInfo } = this._args;
    const { Desc, t_ManorPlant } = DynamicConfigData;
    const plant = t_ManorPlant[landInfo.plantId ?? 1];
    showClickablePlayerHead(ui.heroCell, rowOf(playerInfo));
    BindManager.bindDutyName(ui.gradeTitle).setData(playerInfo.grade || 1);
    ui.txt_playerName.text = displayName(playerInfo);
    ui.txt_plant.text = StringUtil.format(Desc.manor_thiefAtWork, ItemConfiger.getItemNameByCode(plant.code));
    // The full duration of a theft in seconds. The bar shows the time left and runs down: with a
    // `sneak` of 10 the maximum is 600, and 150 seconds left fill a quarter.
    ui.pg_time.max = 60 * plant.sneak;
    ui.btn_close.addClickListener(() => this.closeView());
    ui.btn_fight.addClickListener(() => {
      // The thief and the bed together identify the challenge. This window closes without waiting
      // for the reply.
      ModelManager.ManorModel.StartChallenge(playerInfo.playerId, landInfo.id);
      this.closeView();
    });
    showFigure(ui.picture.ui.thief, "Spine/UI/daoyaoxiaoren", THIEF_SIZE, "run")?.setSkin("caught");
    playEffect(ui.picture.ui.loot, "Spine/UI/yaozhuang", "scattered");
    this.schedule(() => this.showTimeLeft(), 1);
    this.showTimeLeft();
  }

  private showTimeLeft() {
    const { txt_time, pg_time } = this.ui.win.ui;
    const left = this._args.playerInfo.sec - serverTime();
    // Also applies to the first call, so a window that is opened for a thief whose time is up
    // closes at once.
    if (left <= 0) return this.closeView();
    txt_time.text = TimeLib.GetTimeFormatDay1(left);
    pg_time.value = left;
  }
}

/** Seconds. By then the fight's window has closed. */
const RESULT_DELAY = 2;

export class ManorFightView extends duelWindowOf("Manor/ManorFightView") {
  override _initUI() {
    this.duel(this.ui.frame, BattleManor);
  }

  battle_onManorBattleWin(_event: string, outcome: Omit<DuelOutcome, "rand">) {
    // Passed as a callback, so `end` decides when the outcome is reported.
    this.end(outcome, () => report(outcome.win));
  }
}

/**
 * The reply, not the fight alone, decides which text appears. If the thief was driven off, it is
 * the success; otherwise a winner reads that it was too late, and a loser that the fight was lost.
 */
function report(win: boolean) {
  const { manor_fightSuccess, manor_fightfailed, manor_late } = DynamicConfigData.Desc;
  const lost = win ? manor_late : manor_fightfailed;
  ModelManager.ManorModel.reqEndChallenge(win, (isDrivenOff) =>
    Scheduler.scheduleOnce(RESULT_DELAY, () => RollTips.show(isDrivenOff ? manor_fightSuccess : lost)),
  );
}
