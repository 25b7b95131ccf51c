import { runSafely } from "#engine";

declare global {
  /**
   * The events of the bus by name: the client's own and the server's pushes. Whoever raises one with arguments
   * declares their list, `bag_changed: [code: number]`; with `unknown` it brings none.
   */
  interface EventNames {}
}

/** A name that stands in the code must be that of an event; one that comes from data can't be checked. */
export type KnownEvent<Name extends string> = string extends Name ? Name : keyof EventNames;

/** Called on its owner with the event's name first, so that one method can serve several events. */
export type EventHandler = (event: string, ...args: any[]) => void;

/** Whoever listens. Views and bound components have a `uuid` each; models and controllers share their class's name. */
export interface EventOwner {
  uuid?: string;
  name?: string;
}

type EventArguments = [a?: any, b?: any, c?: any, d?: any, e?: any, f?: any, g?: any, h?: any, i?: any];

/** What is raised with an event. It can't be known for a name that comes from data. */
export type EventArgsOf<Name extends string> = string extends Name
  ? EventArguments
  : Name extends keyof Pushes
    ? [body: Pushes[Name]]
    : EventNames[Name & keyof EventNames] extends infer Declared extends unknown[]
      ? Declared
      : [];

interface Listener {
  key: string;
  owner: EventOwner;
  /** Gone once the listener was removed, which a running dispatch must notice. */
  handler?: EventHandler;
}

type RecordedEvent = [event: string, args: EventArguments];

interface Channel {
  byOwner: Map<string, Listener>;
  /** What a dispatch walks; built anew by the first one after somebody came or went. */
  listeners?: Listener[];
}

/**
 * The event bus of the client: server pushes and the client's own events reach, at once, every owner
 * that registered for their name. An owner has one handler per event.
 */
export class Dispatcher {
  private static channels = new Map<string, Channel>();
  private static eventsByOwner = new Map<string, Set<string>>();
  private static recording = false;
  private static recorded: RecordedEvent[] = [];
  /** Who has heard which event live while recording, as `heardKey` writes it. */
  private static heard = new Set<string>();

  /** An owner that registers again for an event keeps its turn. */
  static addEventListener<Name extends string>(
    event: KnownEvent<Name>,
    handler: (event: string, ...args: EventArgsOf<Name>) => void,
    owner: EventOwner,
  ): void;
  static addEventListener(event: string, handler: EventHandler, owner: EventOwner) {
    const key = ownerKey(owner);
    let channel = Dispatcher.channels.get(event);
    if (!channel) Dispatcher.channels.set(event, (channel = { byOwner: new Map() }));
    const known = channel.byOwner.get(key);
    if (known) {
      Object.assign(known, { owner, handler });
      return;
    }
    channel.byOwner.set(key, { key, owner, handler });
    channel.listeners = undefined;
    const events = Dispatcher.eventsByOwner.get(key);
    if (events) events.add(event);
    else Dispatcher.eventsByOwner.set(key, new Set([event]));
  }

  static removeEventListener(
    event: string,
    _handler: EventHandler | undefined,
    owner: EventOwner | undefined,
  ) {
    if (!owner) return;
    const key = ownerKey(owner);
    const channel = Dispatcher.channels.get(event);
    const listener = channel?.byOwner.get(key);
    if (!channel || !listener) return;
    listener.handler = undefined;
    channel.byOwner.delete(key);
    channel.listeners = undefined;
    if (channel.byOwner.size === 0) Dispatcher.channels.delete(event);
    const events = Dispatcher.eventsByOwner.get(key)!;
    events.delete(event);
    if (events.size === 0) Dispatcher.eventsByOwner.delete(key);
  }

  static removeAllEventListener(owner: EventOwner) {
    for (const event of [...(Dispatcher.eventsByOwner.get(ownerKey(owner)) ?? [])]) {
      Dispatcher.removeEventListener(event, undefined, owner);
    }
  }

  /** A handler that throws ends the dispatch; the error is the caller's. */
  static dispatchEvent<Name extends string>(event: KnownEvent<Name>, ...args: EventArgsOf<Name>): void;
  static dispatchEvent(event: string, ...args: EventArguments) {
    const { recording } = Dispatcher;
    if (recording) Dispatcher.recorded.push([event, args]);
    for (const listener of listenersOf(Dispatcher.channels.get(event))) {
      if (!listener.handler) continue;
      if (recording) Dispatcher.heard.add(heardKey(event, listener));
      listener.handler.call(listener.owner, event, ...args);
    }
  }

  /**
   * From here on events are also kept, for owners that register too late to hear them. Each call starts
   * a new record: what came during a failed entry into the game is nothing to the next one.
   */
  static collection() {
    Dispatcher.recording = true;
    Dispatcher.forgetRecord();
  }

  /** Ends the recording and plays each event to those who heard none of its name meanwhile. */
  static goDischarge() {
    if (!Dispatcher.recording) return;
    Dispatcher.recording = false;
    const { recorded, heard } = Dispatcher;
    Dispatcher.forgetRecord();
    Dispatcher.replay(recorded, heard);
  }

  /** Plays the same to those who listen by now. The recording goes on, for those who will come later. */
  static replayToNewListeners() {
    if (!Dispatcher.recording) return;
    const { recorded, heard } = Dispatcher;
    for (const key of Dispatcher.replay([...recorded], new Set(heard))) heard.add(key);
  }

  /**
   * The answer is who has heard what now, as `heardKey` writes it. Whoever fails keeps neither the others nor the game
   * that waits for them.
   */
  private static replay(recorded: RecordedEvent[], heard: ReadonlySet<string>) {
    const caughtUp = new Set<string>();
    for (const [event, args] of recorded)
      for (const listener of listenersOf(Dispatcher.channels.get(event))) {
        const key = heardKey(event, listener);
        if (heard.has(key)) continue;
        caughtUp.add(key);
        runSafely(`who heard "${event}" late failed`, () =>
          listener.handler?.call(listener.owner, event, ...args),
        );
      }
    return caughtUp;
  }

  static clear() {
    Dispatcher.channels = new Map();
    Dispatcher.eventsByOwner = new Map();
    Dispatcher.recording = false;
    Dispatcher.forgetRecord();
  }

  /** A number that must come back after a screen has gone. */
  static get listenerCount() {
    return [...Dispatcher.channels.values()].reduce((count, channel) => count + channel.byOwner.size, 0);
  }

  /** All who listen to anything. */
  static get owners() {
    const listeners = [...Dispatcher.channels.values()].flatMap(listenersOf);
    return [...new Set(listeners.map(({ owner }) => owner))];
  }

  private static forgetRecord() {
    Dispatcher.recorded = [];
    Dispatcher.heard = new Set();
  }
}

function ownerKey(owner: EventOwner) {
  return owner.uuid || owner.name || "";
}

function heardKey(event: string, listener: Listener) {
  return `${event} ${listener.key}`;
}

function listenersOf(channel: Channel | undefined) {
  if (!channel) return [];
  return (channel.listeners ??= [...channel.byOwner.values()]);
}
