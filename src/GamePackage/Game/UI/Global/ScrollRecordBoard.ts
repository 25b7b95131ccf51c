import { type ScheduleHandle, Scheduler, StringUtil } from "#core";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { binderOf } from "../../FMVC/Core/designBases";
import { displayName } from "../players";

/** A player has got the hero of this id. */
export interface HeroRecord {
  playerName: string;
  code: number;
}

/** The most records that it keeps. */
const MOST = 20;
/** Seconds from line to line. */
const PACE = 1;

/** Tells who has got which hero. A few lines stand still, more roll by without end. */
export class ScrollRecordBoard extends binderOf("UIPublic/ScrollRecordBoard") {
  /** So many lines are seen at once. */
  readonly showRow = 4;

  /** The oldest first. */
  private listRecordData: HeroRecord[] = [];
  /** The record that the next step starts with at the top. */
  private showDataIndex = 0;
  private timer?: ScheduleHandle;

  addRecord(records: readonly HeroRecord[]) {
    for (const record of records) {
      this.listRecordData.push(record);
      if (this.listRecordData.length <= MOST) continue;
      this.listRecordData.shift();
      this.showDataIndex = (this.showDataIndex + MOST - 1) % MOST;
    }
    if (this.listRecordData.length <= this.showRow) this.stop();
    // Until its first step a rolling board shows its first lines, not none.
    if (!this.timer) this.showLines(Math.min(this.showRow, this.listRecordData.length));
    if (this.listRecordData.length > this.showRow) this.timer ??= Scheduler.schedule(() => this.roll(), PACE);
  }

  /** @published The lines stay as they are until new records come. */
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
    this.timer = undefined;
  }
}
