import { onTestFinished } from "vitest";
import { Dispatcher, type EventArgsOf, type KnownEvent } from "#core";

/**
 * Records the client's events with this name until the test ends. `wordOf` converts each event to what is recorded. The
 * returned list grows by itself.
 */
export function recordEvents<Name extends string, Word>(
  event: KnownEvent<Name>,
  wordOf: (...args: EventArgsOf<Name>) => Word,
) {
  const heard: Word[] = [];
  const owner = { name: `test of ${event}` };
  const note = (_event: string, ...args: EventArgsOf<Name>) => void heard.push(wordOf(...args));
  Dispatcher.addEventListener(event, note, owner);
  onTestFinished(() => Dispatcher.removeAllEventListener(owner));
  return heard;
}
