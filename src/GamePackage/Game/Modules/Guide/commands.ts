/*
 * Runs the text commands of guide records: the part before the first "#" selects an entry of the
 * table, the rest become its string arguments. An unknown name does nothing.
 */
import { Dispatcher, Scheduler, ViewManager } from "#core";

const raising = (event: string) => (value?: string) => Dispatcher.dispatchEvent(event, value);

/** In a guide's record they are written as "name#argument#argument". */
const commands: Partial<Record<string, (...args: string[]) => void>> = {
  backToMain: () => ViewManager.backToMainView(),
  doNext: (seconds) =>
    Scheduler.scheduleOnce(Number(seconds), () => Dispatcher.dispatchEvent("guidetype2_runNext")),
  doEvent: (event, value) => raising(event)(value),
  tofightCopy: raising("copy_scrollToView"),
  toActivity: raising("activity_scrollToView"),
  toHero: raising("hero_scrollToView"),
  openView: (name, args) => ViewManager.openByName(name, args ? JSON.parse(args) : undefined),
};

export function runCommand(text: string, opened: Set<string>) {
  const [name, ...args] = text.split("#");
  // The whole text is the key, so the same window opens again if its arguments differ.
  if (name === "openView") {
    if (opened.has(text)) return;
    opened.add(text);
  }
  commands[name]?.(...args);
}
