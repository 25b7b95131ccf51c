import type { RedKey } from "../Consts/RedConst";
import { RedManager, type RedMarker } from "./RedManager";

/** What a red dot on the home screen means, most urgent first. */
export enum HomeDot {
  /** Red dot: another player is waiting for a reply. */
  Awaited,
  /** Red dot: something is free or finished, such as a gift, a mail or a task. */
  Ready,
  /** Red dot: something is available on a page of the bottom bar, or unread in the chat. */
  Page,
  /** Red dot: the player owns enough to upgrade something. */
  Growth,
  /** Red dot: a reward is offered for watching a video. */
  Offer,
}

/** Maximum number of red dots on the home screen at once. With more, players would ignore them all. */
export const MAX_HOME_DOTS = 5;

const marks = new Map<RedMarker, Mark>();
/**
 * Keys of the home screen's red dots, in the order in which they were first registered. If there are too many
 * equally urgent dots, those registered first are shown. So the same buttons keep their dots when a row of buttons
 * is rearranged.
 */
const appearances = new Map<RedKey, number>();

/**
 * Makes a red dot count towards the home screen's limit: only the most urgent dots are shown, and others follow when
 * these go out. Register the returned marker in place of `dot`. `isButtonVisible` returns whether the button with the
 * dot is visible now; the dots of hidden buttons don't count.
 */
export function withHomeDotLimit(dot: RedMarker, kind: HomeDot, isButtonVisible?: () => boolean): RedMarker {
  const mark = dot instanceof Mark ? dot : (marks.get(dot) ?? new Mark(dot));
  // The home screen reuses its buttons, so set the meaning of the red dot (`HomeDot`) again, even while the dot is lit.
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

  /**
   * This red dot's position in the order in which the keys were first registered. Dots without a key come first.
   */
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

/**
 * Shows the home screen's most urgent red dots and hides the others. Call it also when a button with a dot was shown or
 * hidden.
 */
export function refreshHomeDots() {
  for (const [dot] of marks) if (dot.isDisposed) marks.delete(dot);
  const lit = [...marks.values()]
    .filter((mark) => mark.isLit && mark.isButtonVisible())
    .sort((a, b) => a.kind - b.kind || a.appearance - b.appearance);
  const shown = lit.slice(0, MAX_HOME_DOTS);
  for (const mark of marks.values()) mark.dot.setVisible(shown.includes(mark));
}
