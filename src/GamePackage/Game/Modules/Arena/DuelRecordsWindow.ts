/*
 * Shows the player's duel history, newest first, in a large pop-up with a replay and a share
 * button for each fight that has a record id. A subclass loads the reply, which is sorted and
 * drawn before the window is fitted to at most a few rows. Who won is decided in one place, for
 * the rows and for the shared fight alike.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  ChatTypeI,
  DynamicConfigData,
  displayName,
  heightOfRows,
  ModelManager,
  ModuleId,
  ModuleUtil,
  resizeToFitPart,
  showPlayerHead,
  TimeLib,
  windowOf,
  withSyncInit,
} from "#game";
import type { Part } from "#uikit";
import type { DuelHistory } from "./ArenaModel";

type DuelRecord = Records["DuelRecord"];
type Party = DuelRecord["players"][number];

/**
 * Upper limit for the window's height; an arrow is set on the list for the rows below it.
 */
const MAX_ROWS = 4;

export abstract class DuelRecordsWindow extends windowOf("Arena/ArenaRecordView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;

  protected abstract load(show: (reply: DuelHistory) => void): void;

  override _initUI() {
    const { btn_close, list_record, more } = this.ui.win.ui;
    btn_close.addClickListener(() => this.closeView());
    list_record.setArrow({ bottomArrowp: more });
    this.load(this.whileOpen(({ records }: DuelHistory) => this.show(records ?? [])));
  }

  private show(records: readonly DuelRecord[]) {
    const { win } = this.ui;
    const { list_record } = win.ui;
    win.setPages({ dataCtrl: records.length > 0 ? "some" : "none" });
    withSyncInit(list_record).fill(
      records.toSorted((a, b) => b.sec - a.sec),
      (row, record) => this.draw(row, record),
    );
    // An empty history has no row to measure, so the window keeps its size and only its page
    // changes.
    if (records.length > 0) resizeToFitPart(win, list_record, heightOfRows(list_record, 1, MAX_ROWS));
  }

  private draw(row: Part<"Arena/DuelRecord">, { players, recordId, sec }: DuelRecord) {
    // The challenger is stored under 1 and the defender under 2. The row is drawn from the user's
    // side, with the opponent's head and name but the user's own score.
    const isChallenger = players[1].playerId === ModelManager.PlayerModel.userid;
    const [own, other] = isChallenger ? [players[1], players[2]] : [players[2], players[1]];
    const { btn_replay, btn_share, heroCell2, txt_num2, txt_playerName2, txt_time } = row.ui;
    row.setPages({
      typeCtrl: isChallenger ? "challenged" : "defended",
      winCtrl: hasWon(own) ? "won" : "lost",
      replayCtrl: recordId ? "kept" : "gone",
    });
    showPlayerHead(heroCell2, other);
    txt_playerName2.text = displayName(other);
    txt_num2.text = changeText(own);
    txt_time.text = TimeLib.ago(sec);
    // Without a record id there is nothing to replay or share, so the buttons get no listeners.
    if (!recordId) return;
    btn_replay.addClickListener(() => ModelManager.ArenaModel.reqReplay(recordId));
    btn_share.addClickListener(() => share(recordId, players));
  }
}

/**
 * A stored result takes precedence over the score, which decides only if there is none. A score of
 * 0 thus counts as lost, unless the record itself says that it was won.
 */
export const hasWon = ({ score, hasWon = score > 0 }: Party) => hasWon;
const changeText = ({ score }: Party) => `${score > 0 ? "+" : ""}${score}`;

/** The duel is sent in place of the player's next message. */
function share(recordId: string, { 1: left, 2: right }: DuelRecord["players"]) {
  if (ViewManager.isOpenView("ChatView")) return;
  const { name: name1 = "", combat: combat1 = 0, model: model1 } = left;
  const { name: name2 = "", combat: combat2 = 0, model: model2 } = right;
  const winSide = hasWon(left) ? 1 : 2;
  ModelManager.ChatModel.setCurinputTextStr(DynamicConfigData.Desc.skill_share_desc8);
  ModuleUtil.openModule(ModuleId.Chat, true, {
    shareBattle: { recordId, name1, name2, combat1, combat2, winSide, model1, model2 },
    curChannel: ChatTypeI.world2,
  });
}
