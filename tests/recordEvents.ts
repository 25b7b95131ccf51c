/*
 * Turns each event's arguments into a value through `convert` and keeps the values in order of
 * arrival.
 */
import { onTestFinished } from "vitest";
import { Dispatcher, type EventArgsOf, type KnownEvent } from "#core";

/** Until the test ends. The returned list grows by itself. */
export function recordEvents<Name extends string, Recorded>(
  event: KnownEvent<Name>,
  convert: (...args: EventArgsOf<Name>) => Recorded,
) {
  const recorded: Recorded[] = [];
  // A new object for each call, so the cleanup removes this recorder's listener and no other's.
  const owner = { name: `test of ${event}` };
  const note = (_event: string, ...args: EventArgsOf<Name>) => void recorded.push(convert(...args));
  Dispatcher.addEventListener(event, note, owner);
  onTestFinished(() => Dispatcher.removeAllEventListener(owner));
  return recorded;
}
