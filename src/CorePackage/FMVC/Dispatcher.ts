import { runSafely } from "#engine";

declare global {
  /**
   * All events of the bus by name, both the client's own and server pushes. To add an event, declare its
   * arguments here: `bag_changed: [code: number]`, or `unknown` if it has none.
   */
  interface EventNames {}
}

/** Allows only known events for names written in code. Names from data can't be checked. */
export type KnownEvent<Name extends string> = string extends Name ? Name : keyof EventNames;

/**
 * Handles an event. Called with the event's owner as `this`. The event's name comes first, so that one method can
 * handle several events.
 */
export type EventHandler = (event: string, ...args: any[]) => void;

/**
 * The object that listens to an event. Views and bound components have a `uuid` each; models and controllers are
 * identified by their class name.
 */
export interface EventOwner {
  uuid?: string;
  name?: string;
}

/** Presses of the back key: whichever screen is open handles them at once, so they are never replayed. */
const BACK_KEY = "Close_Top_View";

type EventArguments = [a?: any, b?: any, c?: any, d?: any, e?: any, f?: any, g?: any, h?: any, i?: any];

/** Types of the arguments of an event on the event bus. If the event's name comes from data, they are unknown. */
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
  /** The listener's handler; undefined once the listener is removed. A running dispatch must check this. */
  handler?: EventHandler;
}

type RecordedEvent = [event: string, args: EventArguments];

interface Channel {
  byOwner: Map<string, Listener>;
  /**
   * Copy of the event's listeners, over which a dispatch iterates. Created again by the first dispatch after a change.
   */
  listeners?: Listener[];
}

/**
 * The client's event bus for server pushes and the client's own events. All owners that registered for an event are
 * called synchronously. An owner has one handler per event.
 */
export class Dispatcher {
  private static channels = new Map<string, Channel>();
  private static eventsByOwner = new Map<string, Set<string>>();
  private static recording = false;
  private static recorded: RecordedEvent[] = [];
  /**
   * Which events each listener's owner has already received since the event bus began to record events. A replay of the
   * recorded events doesn't send these to the owner again. Keys are made by `receivedKey`.
   */
  private static received = new Set<string>();

  /**
   * Registers a handler. If the owner already has one for this event, it is replaced, and its place in the order stays.
   */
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

  /** Calls all handlers of an event. If one throws, the rest aren't called, and the caller gets the error. */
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

  /**
   * Ends the recording of events. Replays each recorded event to the listeners that haven't received an event of this
   * name since the recording began.
   */
  static goDischarge() {
    if (!Dispatcher.recording) return;
    Dispatcher.recording = false;
    const { recorded, received } = Dispatcher;
    Dispatcher.forgetRecord();
    Dispatcher.replay(recorded, received);
  }

  /**
   * Replays the recorded events to the listeners that exist by now. The recording continues for listeners that are
   * created later.
   */
  static replayToNewListeners() {
    if (!Dispatcher.recording) return;
    const { recorded, received } = Dispatcher;
    for (const key of Dispatcher.replay([...recorded], new Set(received))) received.add(key);
  }

  /**
   * Replays recorded events to the listeners that haven't received them. Returns the keys (see `receivedKey`) of the
   * events and listeners that this replay has served. A listener that throws stops neither the others nor the start of
   * the game.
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

  /** Number of listeners, for leak tests: it must return to the old value after a screen has closed. */
  static get listenerCount() {
    return [...Dispatcher.channels.values()].reduce((count, channel) => count + channel.byOwner.size, 0);
  }

  /** All owners that have at least one listener on the event bus. */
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
