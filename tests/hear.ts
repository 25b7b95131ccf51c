import { onTestFinished } from "vitest";
import { type ArgumentsOf, Dispatcher, type KnownEvent } from "#core";

/** What is dispatched by this name until the test ends, each time as one word of it. The list grows by itself. */
export function hear<Name extends string, Word>(
  event: KnownEvent<Name>,
  wordOf: (...args: ArgumentsOf<Name>) => Word,
) {
  const heard: Word[] = [];
  const owner = { name: `test of ${event}` };
  const note = (_event: string, ...args: ArgumentsOf<Name>) => void heard.push(wordOf(...args));
  Dispatcher.addEventListener(event, note, owner);
  onTestFinished(() => Dispatcher.removeAllEventListener(owner));
  return heard;
}
