import { Dispatcher, type EventHandler, type KnownEvent } from "./Dispatcher";
import { handlersOf } from "./handlersOf";

/** Base of every feature's controller, which only answers events and pushes. */
export class Controller {
  name = this.constructor.name;
  private added = new Map<string, EventHandler>();

  init() {}

  /** Where a controller registers for events that none of its methods is named after. */
  _initListeners() {}

  /** Binds what the controller's own class declares; handlers of a base class stay out. */
  __init() {
    for (const [event, handler] of handlersOf(this, [Object.getPrototypeOf(this)])) {
      Dispatcher.addEventListener(event, handler, this);
    }
    this.init();
    this._initListeners();
  }

  addEventListener<Name extends string>(event: KnownEvent<Name>, handler: EventHandler) {
    Dispatcher.addEventListener(event, handler, this);
    this.added.set(event, handler);
  }

  removeEventListener(event: string) {
    if (this.added.has(event)) Dispatcher.removeEventListener(event, undefined, this);
  }

  /** On restart: what `addEventListener` added goes, what was bound by name stays. */
  clear() {
    for (const event of this.added.keys()) Dispatcher.removeEventListener(event, undefined, this);
  }

  /** Methods that look like handlers and are none. */
  excludebindMapFun(): Record<string, unknown> {
    return {};
  }
}
