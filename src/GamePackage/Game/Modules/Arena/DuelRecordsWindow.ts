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

export type DuelRecord = Records["DuelRecord"];
type Party = DuelRecord["players"][number];
export type Parties = readonly [left: Party, right: Party];
export type DuelRow = Part<"Arena/DuelPair">;

const MAX_ROWS = 4;

export abstract class DuelRecordsWindow extends windowOf("Arena/ArenaRecordView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected readonly design: string = "DuelPair";
  /** Otherwise each row begins with the challenger. */
  protected readonly beginsWithPlayer: boolean = true;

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
    list_record.setItemProvider(() => `ui://Arena/${this.design}`);
    withSyncInit(list_record).fill(
      records.toSorted((a, b) => b.sec - a.sec),
      (row, record) => this.draw(row, record),
    );
    if (records.length > 0) resizeToFitPart(win, list_record, heightOfRows(list_record, 1, MAX_ROWS));
  }

  private draw(row: DuelRow, record: DuelRecord) {
    const { players, recordId } = record;
    const isChallenger = players[1].playerId === ModelManager.PlayerModel.userid;
    const isTurned = this.beginsWithPlayer && !isChallenger;
    const parties: Parties = isTurned ? [players[2], players[1]] : [players[1], players[2]];
    row.setPages({
      typeCtrl: isChallenger ? "challenged" : "defended",
      replayCtrl: recordId ? "kept" : "gone",
    });
    this.drawParties(row, parties, record);
    if (!recordId) return;
    row.ui.btn_replay.addClickListener(() => ModelManager.ArenaModel.reqReplay(recordId));
    row.ui.btn_share.addClickListener(() => share(recordId, players));
  }

  protected drawParties(row: DuelRow, [left, right]: Parties, { sec }: DuelRecord) {
    const { ui } = row;
    row.setPages({ winCtrl: hasWon(left) ? "won" : "lost" });
    for (const [party, head, name, score] of [
      [left, ui.heroCell1, ui.txt_playerName1, ui.txt_num1],
      [right, ui.heroCell2, ui.txt_playerName2, ui.txt_num2],
    ] as const) {
      showPlayerHead(head, party);
      name.text = displayName(party);
      score.text = changeText(party);
    }
    ui.txt_time.text = TimeLib.dateText(1000 * sec);
  }
}

export const hasWon = ({ score, hasWon = score > 0 }: Party) => hasWon;
export const changeText = ({ score }: Party) => `${score > 0 ? "+" : ""}${score}`;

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
