/*
 * Pops up the log of the player's garden, newest entry first. Entries the model already holds are
 * shown at once, and the answer to a query then redraws the list. Each row combines the entry's
 * player and time with the text, place and outcome from describeEntry.
 */
import { LayerDepth } from "#core";
import {
  BindManager,
  DynamicConfigData,
  displayName,
  heightOfRows,
  ModelManager,
  ownDisplayName,
  playerRow,
  resizeToFitPart,
  showClickablePlayerHead,
  TimeLib,
  windowOf,
  withSyncInit,
} from "#game";
import type { Part } from "#uikit";
import { cropPicture, RIPE } from "./crops";
import { describeEntry, type ManorLogEntry } from "./logTexts";
import { isNews } from "./sharedWithServer";

/**
 * Upper limit for the rows that the window is sized to; the list itself gets all entries.
 */
const MAX_ROWS = 6;

/** Also lists the player's thefts in other manors. */
export class ManorRecordView extends windowOf("Manor/ManorRecordView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.ManorModel;

  override _initUI() {
    this.ui.win.ui.btn_close.addClickListener(() => this.closeView());
    // With nothing held yet, the empty page waits for the answer instead of flashing up first.
    if (this.model.getLogRecord().length > 0) this.showEntries();
    // The client doesn't record the player's own work, so load the log.
    this.model.QueryDrugManor(
      undefined,
      this.whileOpen(() => this.showEntries()),
    );
  }

  private showEntries() {
    const { win } = this.ui;
    // Runs for the held list and again for the loaded one, so entries that come with the answer
    // count as seen too.
    this.model.markRecordsSeen();
    // toSorted returns a copy, so the model's own list keeps its order.
    const entries = this.model.getLogRecord().toSorted((a, b) => b.sec - a.sec);
    win.setPages({ emptyCtrl: entries.length > 0 ? "some" : "none" });
    withSyncInit(win.ui.list_record).fill(entries, (row, entry) => this.draw(row, entry));
    if (entries.length > 0)
      resizeToFitPart(win, win.ui.list_record, heightOfRows(win.ui.list_record, 1, MAX_ROWS));
  }

  private draw(row: Part<"Manor/ManorRecord">, entry: ManorLogEntry) {
    const { ui } = row;
    const { playerId = 0, name, head, serverId, useAppearance, sec, params = [] } = entry;
    // Entries that aren't news show the player's own head. For the others, the entry's few fields
    // are wrapped into a player row so that the head can be clicked.
    if (!isNews(entry)) BindManager.bindPlayerCell(ui.heroCell).showOwn();
    else
      showClickablePlayerHead(
        ui.heroCell,
        playerRow({
          id: playerId,
          miniPlayer: { playerId, name, head, serverId, useAppearance },
        }),
      );
    ui.txt_playerName.text = name ? displayName({ name }) : ownDisplayName();
    ui.txt_time.text = TimeLib.timeAgoForLog(sec, Math.ceil);
    const description = describeEntry(entry);
    // A log type without a description still gets its head, name and time.
    if (!description) return;
    row.setPages({ typeCtrl: description.place, luck: description.luck });
    ui.txt_desc.text = description.text;
    // The plant's code has no fixed position: it is the second parameter of a harvest but the
    // first of a sowing, so all of them are searched. Without a match, the picture is cleared.
    const plant = Object.values(DynamicConfigData.t_ManorPlant).find(({ code }) => params.includes(code));
    ui.crop.url = plant ? cropPicture(plant.id, RIPE) : "";
  }
}
