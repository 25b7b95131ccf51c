/*
 * Shows the prizes of a fight and the progress towards them, either as marks or as a heap of gold.
 * For marks, `done` holds those reached; every change to it ends in `draw`, which shows one page
 * of them and sets the glow by the share reached. The heap uses neither `marks` nor `done`.
 */
import { BindManager, binderOf, type ResEntry } from "#game";

export interface PrizeMilestone {
  foe?: number;
  text?: string;
}

const MILESTONES_PER_PAGE = 5;
/** Opacity of the glow before any progress. */
const DIM = 0.3;

const animationOf = ({ foe }: PrizeMilestone) => (foe ? "seal" : "chest");

/** The game mode updates it. */
export class FightPrizePanel extends binderOf("BattleScene/FightFrame") {
  private marks: readonly PrizeMilestone[] = [];
  private done = new Set<PrizeMilestone>();

  setReward(entries: readonly ResEntry[]) {
    BindManager.bindRewardRow(this.ui.rewards).setData(entries);
  }

  setMilestones(marks: readonly PrizeMilestone[]) {
    this.marks = marks;
    this.done.clear();
    this.draw();
  }

  setFoes(foes: readonly number[]) {
    this.setMilestones(foes.map((foe) => ({ foe })));
  }

  reach(count: number) {
    // `count` is a total, so a repeated or lower one changes nothing.
    if (count > this.done.size) this.markReached(this.marks.slice(0, count));
  }

  markBeaten(foe: number) {
    // A foe that occurs several times has one mark reached per call.
    this.markReached(this.marks.filter((mark) => mark.foe === foe && !this.done.has(mark)).slice(0, 1));
  }

  /** `share`: of the fight's gold. */
  showGold(share: number) {
    const { heap } = this.ui;
    const height = Math.ceil(10 * Math.min(1, share));
    this.setPages({ goal: "heap" });
    // Must read the old height before it is replaced. A share of 0.25 gives 3.
    if (height > Number(heap.pageOf("height"))) heap.play("pour");
    heap.setPages({ height });
    this.light(share);
  }

  private markReached(passed: readonly PrizeMilestone[]) {
    if (passed.length === 0) return;
    // A copy, by which `draw` recognizes the new marks and animates only those.
    const before = new Set(this.done);
    for (const mark of passed) this.done.add(mark);
    this.draw(before);
    this.view.play(animationOf(passed[0]));
  }

  private draw(before = this.done) {
    const { marks, done } = this;
    // A full page stays until the next mark: with 5 done it starts at 0, with 6 at 5.
    const first = MILESTONES_PER_PAGE * Math.floor(Math.max(0, done.size - 1) / MILESTONES_PER_PAGE);
    this.ui.marks.fill(marks.slice(first, first + MILESTONES_PER_PAGE), (view, mark) => {
      const { foe, text = "" } = mark;
      view.setPages({ kind: foe ? "seal" : "chest", state: done.has(mark) ? "done" : "ahead" });
      view.ui.face.url = foe ? `Icon/monster/${foe}.png` : "";
      view.text = text;
      if (done.has(mark) && !before.has(mark)) view.play(animationOf(mark));
    });
    this.light(done.size / Math.max(1, marks.length));
  }

  private light(share: number) {
    this.ui.light.alpha = DIM + (1 - DIM) * share;
  }
}
