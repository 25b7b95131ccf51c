import type { RedKey } from "../Consts/RedConst";
import { RedManager, type RedMarker } from "./RedManager";

/** What a red dot means, most urgent first. */
export enum HomeDot {
  /** Another player is waiting for a reply. */
  Awaited,
  /** Something is free or finished, such as a gift, a mail or a task. */
  Ready,
  /** Something is available on a page of the bottom bar, or unread in the chat. */
  Page,
  /** The player can improve something, or fill an empty slot. */
  Growth,
  /** Something is offered for watching a video. */
  Offer,
}

/** Few, so that players still notice them. */
export const MAX_HOME_DOTS = 5;

const marks = new Map<RedMarker, Mark>();
/**
 * Order in which the keys were first registered. Of equally urgent dots the earlier ones are shown, so that buttons
 * keep theirs when their row is rearranged.
 */
const appearances = new Map<RedKey, number>();

/**
 * Only the most urgent dots are shown, and others follow when these go out. Register the returned marker in place of
 * `dot`. The dots of hidden buttons don't count.
 */
export function withHomeDotLimit(dot: RedMarker, kind: HomeDot, isButtonVisible?: () => boolean): RedMarker {
  const mark = dot instanceof Mark ? dot : (marks.get(dot) ?? new Mark(dot));
  // The home screen reuses its buttons, so the dot's meaning can change even while it is lit.
  mark.kind = kind;
  mark.isButtonVisible = isButtonVisible ?? mark.isButtonVisible;
  marks.set(mark.dot, mark);
  if (mark.isLit) refreshHomeDots();
  return mark;
}

class Mark implements RedMarker {
  isLit = false;
  kind = HomeDot.Ready;
  isButtonVisible = () => true;

  constructor(readonly dot: RedMarker) {}

  setVisible(isLit = true) {
    this.isLit = isLit;
    const key = RedManager.keyOf(this);
    if (key && !appearances.has(key)) appearances.set(key, appearances.size);
    refreshHomeDots();
  }

  /** Some buttons switch their dot themselves, without a key. */
  get appearance() {
    const key = RedManager.keyOf(this);
    return (key && appearances.get(key)) ?? -1;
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

/** Call it also when a button with a dot was shown or hidden. */
export function refreshHomeDots() {
  for (const [dot] of marks) if (dot.isDisposed) marks.delete(dot);
  const lit = [...marks.values()]
    .filter((mark) => mark.isLit && mark.isButtonVisible())
    .sort((a, b) => a.kind - b.kind || a.appearance - b.appearance);
  const shown = lit.slice(0, MAX_HOME_DOTS);
  for (const mark of marks.values()) mark.dot.setVisible(shown.includes(mark));
}
