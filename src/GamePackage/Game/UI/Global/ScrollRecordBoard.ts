/*
 * Shows the latest hero records in a list that scrolls up by one line per interval. `addRecord`
 * stores them and starts the timer once there are more than fit. From then on `roll` redraws the
 * lines, starting at `showDataIndex`, and moves that index on.
 */
import { type ScheduleHandle, Scheduler, StringUtil } from "#core";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { binderOf } from "../../FMVC/Core/viewBaseClasses";
import { displayName } from "../players";

/** Which player has received which hero. */
export interface HeroRecord {
  playerName: string;
  code: number;
}

const MAX_RECORDS = 20;
/** Seconds. */
const SCROLL_INTERVAL = 1;

/** A ticker. Up to `showRow` records don't move, more scroll endlessly. */
export class ScrollRecordBoard extends binderOf("UIPublic/ScrollRecordBoard") {
  readonly showRow = 4;

  private listRecordData: HeroRecord[] = [];
  /** Index of the record that is in the top line or moving there. */
  private showDataIndex = 0;
  private timer?: ScheduleHandle;

  addRecord(records: readonly HeroRecord[]) {
    for (const record of records) {
      this.listRecordData.push(record);
      if (this.listRecordData.length <= MAX_RECORDS) continue;
      this.listRecordData.shift();
      // Dropping the oldest record moves the others down by one, so the index follows: 5 becomes
      // (5 + 19) % 20 = 4. From 0 it wraps to 19.
      this.showDataIndex = (this.showDataIndex + MAX_RECORDS - 1) % MAX_RECORDS;
    }
    if (this.listRecordData.length <= this.showRow) this.stop();
    // While the timer runs, the next `roll` shows the new records. Redrawing here would disturb
    // the movement.
    if (!this.timer) this.showLines(Math.min(this.showRow, this.listRecordData.length));
    if (this.listRecordData.length > this.showRow)
      this.timer ??= Scheduler.schedule(() => this.roll(), SCROLL_INTERVAL);
  }

  /** The visible lines stay until new records are added. @published */
  clearAllRecord() {
    this.listRecordData = [];
    this.showDataIndex = 0;
    this.stop();
  }

  override _exit() {
    this.stop();
  }

  private roll() {
    const list = this.ui.list_desc;
    this.showLines(this.showRow + 1);
    list.scrollToView(0, false, true);
    list.scrollToView(1, true, true);
    this.showDataIndex = (this.showDataIndex + 1) % this.listRecordData.length;
  }

  private showLines(count: number) {
    const list = this.ui.list_desc;
    const [records, top] = [this.listRecordData, this.showDataIndex];
    const { Desc, t_Hero } = DynamicConfigData;
    list.isAsyncInit = false;
    // The records are taken in a circle: with 6 records, top 4 and count 5, the lines show 4, 5,
    // 0, 1, 2.
    list.fill(
      [...records.slice(top), ...records.slice(0, top)].slice(0, count),
      (line, { playerName, code }) => {
        const hero = t_Hero[code]?.name ?? "";
        line.ui.n0.text = StringUtil.format(
          Desc.GetCardsCopyView_desc1,
          displayName({ name: playerName }),
          hero,
        );
      },
    );
  }

  private stop() {
    Scheduler.unschedule(this.timer);
    // Must be cleared, as `addRecord` only starts a timer if there is none.
    this.timer = undefined;
  }
}
