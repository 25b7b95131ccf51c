import { LayerDepth, StringUtil } from "#core";
import {
  atOnce,
  BindManager,
  DynamicConfigData,
  fitPart,
  heightOfRows,
  ItemConfiger,
  ModelManager,
  showHead,
  windowOf,
} from "#game";
import { escapeMarkup, type Part } from "#uikit";

type Entry = Records["ManorLogRecord"];

const [MINUTE, HOUR, DAY] = [60, 3600, 86_400];
/** The last kind that is about the player's own beds. */
const OWN = 3;
const MOST_ROWS = 6;

const nameOf = (code = 0) => ItemConfiger.getItemNameByCode(code);

/** The group of a kind, and its words. */
function wordsOf({ id, params = [], name = "" }: Entry): [group: number, words: string] | undefined {
  const { Desc } = DynamicConfigData;
  const [first = 0, second, third = 0] = params;
  const other = escapeMarkup(name);
  const say = StringUtil.format;
  switch (id) {
    case 1:
      return [0, say(Desc.manor_record1, first, nameOf(second), third)];
    case 2:
      return [0, say(Desc.manor_record2, nameOf(first))];
    case 3:
      return [0, say(Desc.manor_record3, nameOf(first), second ?? 0, third)];
    case 4:
      return [1, say(Desc.manor_record4, other, first)];
    case 5:
      return [1, say(Desc.manor_record5, other)];
    case 6:
      return [2, say(Desc.manor_record6, other)];
    case 7:
      return [2, say(Desc.manor_record7, other, first)];
    default:
      return undefined;
  }
}

export function timeAgo(sec: number, now = ModelManager.ServerTimeModel.getServerTime()) {
  const { manor_Day, manor_Hour, manor_Min } = DynamicConfigData.Desc;
  const passed = now < sec ? 1 : now - sec;
  if (passed >= DAY) return StringUtil.format(manor_Day, Math.ceil(passed / DAY));
  if (passed >= HOUR) return StringUtil.format(manor_Hour, Math.ceil(passed / HOUR));
  return StringUtil.format(manor_Min, Math.ceil(passed / MINUTE));
}

/** What has happened in the manor, and to the player in others. */
export class ManorRecordView extends windowOf("Manor/ManorRecordView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.ManorModel;

  override _initUI() {
    const { win } = this.ui;
    win.ui.btn_close.addClickListener(() => this.closeView());
    this.model.markRecordsSeen();
    const entries = this.model.getLogRecord().toSorted((a, b) => b.sec - a.sec);
    win.turn({ emptyCtrl: entries.length > 0 ? "some" : "none" });
    atOnce(win.ui.list_record).fill(entries, (row, entry) => this.draw(row, entry));
    if (entries.length > 0) fitPart(win, win.ui.list_record, heightOfRows(win.ui.list_record, 1, MOST_ROWS));
  }

  private draw(row: Part<"Manor/ManorRecord">, entry: Entry) {
    const { ui } = row;
    const { PlayerModel, RankModel } = ModelManager;
    const { playerId = 0, name, head, serverId, useAppearance, sec } = entry;
    if (entry.id <= OWN) BindManager.bindPlayerCell(ui.heroCell).showOwn();
    else
      showHead(
        ui.heroCell,
        RankModel.getRankItem({
          id: playerId,
          miniPlayer: { playerId, name, head, serverId, useAppearance },
        }),
      );
    ui.txt_playerName.text = escapeMarkup(name || PlayerModel.username);
    ui.txt_time.text = timeAgo(sec);
    const words = wordsOf(entry);
    if (!words) return;
    row.turn({ typeCtrl: words[0] });
    ui.txt_desc.text = words[1];
  }
}
