import { LayerDepth } from "#core";
import {
  atOnce,
  BindManager,
  fitPart,
  heightOfRows,
  ModelManager,
  nameText,
  ownName,
  showHead,
  TimeLib,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { type Entry, isNews, tellEntry } from "./logWords";

const MOST_ROWS = 6;

/** What has happened in the manor, and to the player in others. */
export class ManorRecordView extends windowOf("Manor/ManorRecordView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.ManorModel;

  override _initUI() {
    this.ui.win.ui.btn_close.addClickListener(() => this.closeView());
    if (this.model.getLogRecord().length > 0) this.showEntries();
    // Of what the player has done here themselves only the server has kept a record.
    this.model.QueryDrugManor(
      undefined,
      this.whileOpen(() => this.showEntries()),
    );
  }

  private showEntries() {
    const { win } = this.ui;
    this.model.markRecordsSeen();
    const entries = this.model.getLogRecord().toSorted((a, b) => b.sec - a.sec);
    win.turn({ emptyCtrl: entries.length > 0 ? "some" : "none" });
    atOnce(win.ui.list_record).fill(entries, (row, entry) => this.draw(row, entry));
    if (entries.length > 0) fitPart(win, win.ui.list_record, heightOfRows(win.ui.list_record, 1, MOST_ROWS));
  }

  private draw(row: Part<"Manor/ManorRecord">, entry: Entry) {
    const { ui } = row;
    const { RankModel } = ModelManager;
    const { playerId = 0, name, head, serverId, useAppearance, sec } = entry;
    if (!isNews(entry)) BindManager.bindPlayerCell(ui.heroCell).showOwn();
    else
      showHead(
        ui.heroCell,
        RankModel.getRankItem({
          id: playerId,
          miniPlayer: { playerId, name, head, serverId, useAppearance },
        }),
      );
    ui.txt_playerName.text = name ? nameText({ name }) : ownName();
    ui.txt_time.text = TimeLib.logged(sec, Math.ceil);
    const told = tellEntry(entry);
    if (!told) return;
    row.turn({ typeCtrl: told.place, luck: told.luck });
    ui.txt_desc.text = told.words;
  }
}
