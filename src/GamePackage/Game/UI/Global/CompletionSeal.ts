import { Widget } from "./Widget";

/** A golden seal, 圆满, instead of the buttons where nothing is left to reach. */
export class CompletionSeal extends Widget<Screens["UIPublic/CompletionSeal"]> {
  private shown?: { isComplete: boolean; subject: unknown };

  /** If `subject` has been completed since the last call, the seal comes down with a flourish. */
  setData(isComplete: boolean, subject?: unknown) {
    const isNew = isComplete && this.shown?.isComplete === false && this.shown.subject === subject;
    this.shown = { isComplete, subject };
    this.view.visible = isComplete;
    if (isNew) this.view.getTransition("set")?.play();
  }
}
