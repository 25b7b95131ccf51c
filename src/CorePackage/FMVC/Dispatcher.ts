import { runSafely } from "#engine";

declare global {
  /**
   * The events of the bus by name: server pushes, and the client's own. Declare an event beside the code that raises
   * it, with its arguments: `bag_changed: [code: number]`, or `[]` if it has none.
   */
  interface EventNames {}
}

/** Allows only known events for names written in code. Names from data can't be checked. */
export type KnownEvent<Name extends string> = string extends Name ? Name : keyof EventNames;

/** Called with its owner as `this`. The event's name comes first, so that one method can handle several events. */
export type EventHandler = (event: string, ...args: any[]) => void;

/** Views and bound components have a `uuid` each; models and controllers are identified by their `name`. */
export interface EventOwner {
  uuid?: string;
  name?: string;
}

/** Whichever screen is open handles it at once, so it is never replayed. */
const BACK_KEY = "Close_Top_View";

type EventArguments = [a?: any, b?: any, c?: any, d?: any, e?: any, f?: any, g?: any, h?: any, i?: any];

/** Unknown if the event's name comes from data. */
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
  /** Undefined once the listener is removed. A running dispatch must check this. */
  handler?: EventHandler;
}

type RecordedEvent = [event: string, args: EventArguments];

interface Channel {
  byOwner: Map<string, Listener>;
  /** A copy, over which a dispatch iterates. Undefined after a change, until it is needed again. */
  listeners?: Listener[];
}

/** The client's event bus. Handlers are called synchronously. */
export class Dispatcher {
  private static channels = new Map<string, Channel>();
  private static eventsByOwner = new Map<string, Set<string>>();
  private static recording = false;
  private static recorded: RecordedEvent[] = [];
  /** A key (see `receivedKey`) for each event that an owner has received since the recording began. */
  private static received = new Set<string>();

  /** If the owner already has a handler for this event, it is replaced, and its place in the order stays. */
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

  /** If a handler throws, the rest aren't called, and the caller gets the error. */
  static dispatchEvent<Name extends string>(event: KnownEvent<Name>, ...args: EventArgsOf<Name>): void;
  static dispatchEvent(event: string, ...args: EventArguments) {
    const { recording } = Dispatcher;
    if (recording && event !== BACK_KEY) Dispatcher.recorded.push([event, args]);
    for (const listener of listenersOf(Dispatcher.channels.get(event))) {
      if (!listener.handler) continue;
      if (recording) Dispatcher.received.add(receivedKey(event, listener));
      listener.handler.call(listener.owner, event, ...args);
    }
  }

  /**
   * Starts recording events for listeners that are created later in the login. Each call starts a new recording, so
   * events of a failed login aren't replayed in the next one.
   */
  static collection() {
    Dispatcher.recording = true;
    Dispatcher.forgetRecord();
  }

  /** Replays each event to the listeners that haven't received one of this name since the recording began. */
  static goDischarge() {
    if (!Dispatcher.recording) return;
    Dispatcher.recording = false;
    const { recorded, received } = Dispatcher;
    Dispatcher.forgetRecord();
    Dispatcher.replay(recorded, received);
  }

  /** The recording continues for listeners that are created later. */
  static replayToNewListeners() {
    if (!Dispatcher.recording) return;
    const { recorded, received } = Dispatcher;
    for (const key of Dispatcher.replay([...recorded], new Set(received))) received.add(key);
  }

  /**
   * Returns the keys of what it has replayed. A listener that throws stops neither the others nor the start of the
   * game.
   */
  private static replay(recorded: RecordedEvent[], received: ReadonlySet<string>) {
    const caughtUp = new Set<string>();
    for (const [event, args] of recorded)
      for (const listener of listenersOf(Dispatcher.channels.get(event))) {
        const key = receivedKey(event, listener);
        if (received.has(key)) continue;
        caughtUp.add(key);
        runSafely(`a listener failed when "${event}" was replayed`, () =>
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

  /** For leak tests: it must return to the old value after a screen has closed. */
  static get listenerCount() {
    return [...Dispatcher.channels.values()].reduce((count, channel) => count + channel.byOwner.size, 0);
  }

  static get owners() {
    const listeners = [...Dispatcher.channels.values()].flatMap(listenersOf);
    return [...new Set(listeners.map(({ owner }) => owner))];
  }

  private static forgetRecord() {
    Dispatcher.recorded = [];
    Dispatcher.received = new Set();
  }
}

function ownerKey(owner: EventOwner) {
  return owner.uuid || owner.name || "";
}

function receivedKey(event: string, listener: Listener) {
  return `${event} ${listener.key}`;
}

function listenersOf(channel: Channel | undefined) {
  if (!channel) return [];
  return (channel.listeners ??= [...channel.byOwner.values()]);
}
