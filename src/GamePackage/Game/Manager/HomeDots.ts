import type { RedMarker } from "./RedManager";

/** What a red dot of the home screen stands for, the most urgent first. */
export enum HomeDot {
  /** Another player waits for an answer. */
  Awaited,
  /** Something is free or finished: a gift, a letter, a task. */
  Ready,
  /** Something waits behind a page of the bar. */
  Page,
  /** What is held would raise something. */
  Growth,
  /** A video would bring something. */
  Offer,
}

/** So many things may ask for attention at once: with more, none says anything any more. */
export const MOST_HOME_DOTS = 5;

const marks = new Map<RedMarker, Mark>();

/**
 * Takes a dot of the home screen into its budget: of those that are lit only the most urgent show, and the others
 * when these have gone out. Hang what it answers on the key. A dot on something that can be turned down says whether it
 * is up, and only counts then.
 */
export function withHomeDotLimit(dot: RedMarker, kind: HomeDot, isUp?: () => boolean): RedMarker {
  const mark = dot instanceof Mark ? dot : (marks.get(dot) ?? new Mark(dot));
  // A button that is used again may stand for something else, and so may a dot that is lit.
  mark.kind = kind;
  mark.isUp = isUp ?? mark.isUp;
  marks.set(mark.dot, mark);
  if (mark.isLit) refreshHomeDots();
  return mark;
}

class Mark implements RedMarker {
  isLit = false;
  kind = HomeDot.Ready;
  isUp = () => true;

  constructor(readonly dot: RedMarker) {}

  setVisible(isLit = true) {
    this.isLit = isLit;
    refreshHomeDots();
  }

  get isDisposed() {
    return this.dot.isDisposed;
  }

  get icon() {
    return this.dot.icon;
  }
  set icon(address) {
    this.dot.icon = address;
  }
}

/** Lights those that show; asked for also when something has been turned up or down. */
export function refreshHomeDots() {
  for (const [dot] of marks) if (dot.isDisposed) marks.delete(dot);
  const lit = [...marks.values()].filter((mark) => mark.isLit && mark.isUp()).sort((a, b) => a.kind - b.kind);
  const shown = lit.slice(0, MOST_HOME_DOTS);
  for (const mark of marks.values()) mark.dot.setVisible(shown.includes(mark));
}
