/*
 * Lists the player's last duels with opponent, result and age, and offers a replay and a share
 * button for those that still have a record id. A subclass loads the history; the reply is sorted,
 * drawn row by row, and the window is then fitted to the rows. Sharing opens the chat with the
 * fight attached.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  atOnce,
  ChatTypeI,
  DynamicConfigData,
  drawHead,
  fitPart,
  heightOfRows,
  ModelManager,
  ModuleId,
  ModuleUtil,
  nameText,
  TimeLib,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import type { DuelHistory } from "./ArenaModel";

type DuelRecord = Records["DuelRecord"];

const MOST_ROWS = 4;

/** Base of the windows that tell of the player's last duels, the newest first. */
export abstract class DuelRecords extends windowOf("Arena/ArenaRecordView") {
  override _rootDepth = LayerDepth.PopWindow;

  protected abstract load(show: (reply: DuelHistory) => void): void;

  override _initUI() {
    this.ui.win.ui.btn_close.addClickListener(() => this.closeView());
    // A reply without records is shown as an empty history.
    this.load(this.whileOpen(({ records }: DuelHistory) => this.show(records ?? [])));
  }

  private show(records: readonly DuelRecord[]) {
    const { win } = this.ui;
    const { list_record } = win.ui;
    win.turn({ dataCtrl: records.length > 0 ? "some" : "none" });
    // The list is filled before its rows are measured below. Sorting makes a copy, so the reply
    // keeps its own order.
    atOnce(list_record).fill(
      records.toSorted((a, b) => b.sec - a.sec),
      drawRecord,
    );
    if (records.length > 0) fitPart(win, list_record, heightOfRows(list_record, 1, MOST_ROWS));
  }
}

function drawRecord(row: Part<"Arena/DuelRecord">, record: DuelRecord) {
  const { ui } = row;
  const { players, sec, recordId } = record;
  // Player 1 is the challenger. If that isn't the user, the user is taken to be player 2, the
  // defender.
  const isChallenger = players[1].playerId === ModelManager.PlayerModel.userid;
  const [own, other] = isChallenger ? [players[1], players[2]] : [players[2], players[1]];
  row.turn({
    typeCtrl: isChallenger ? "challenged" : "defended",
    winCtrl: own.score > 0 ? "won" : "lost",
    replayCtrl: recordId ? "kept" : "gone",
  });
  drawHead(ui.heroCell2, other);
  ui.txt_playerName2.text = nameText(other);
  // Gains get a plus sign, losses bring their own minus: "+12", "-8", and "0" for no change.
  ui.txt_num2.text = `${own.score > 0 ? "+" : ""}${own.score}`;
  ui.txt_time.text = TimeLib.ago(sec);
  if (!recordId) return;
  ui.btn_replay.addClickListener(() => ModelManager.ArenaModel.reqReplay(recordId));
  ui.btn_share.addClickListener(() => share(recordId, players));
}

/** The next thing that the player says in the chat is this fight. */
function share(recordId: string, { 1: left, 2: right }: DuelRecord["players"]) {
  if (ViewManager.isOpenView("ChatView")) return;
  const { name: name1 = "", combat: combat1 = 0, model: model1 } = left;
  const { name: name2 = "", combat: combat2 = 0, model: model2 } = right;
  // Sides go by challenger and defender, not by who shares, so 1 means that the challenger won.
  const winSide = left.score > 0 ? 1 : 2;
  ModelManager.ChatModel.setCurinputTextStr(DynamicConfigData.Desc.skill_share_desc8);
  ModuleUtil.openModule(ModuleId.Chat, true, {
    shareBattle: { recordId, name1, name2, combat1, combat2, winSide, model1, model2 },
    curChannel: ChatTypeI.world2,
  });
}
