import { Dispatcher, type EventHandler, type KnownEvent } from "./Dispatcher";
import { handlersOf } from "./handlersOf";

/** Methods that are named after an event or a server push handle it. */
export class Controller {
  name = this.constructor.name;
  private added = new Map<string, EventHandler>();

  init() {}

  _initListeners() {}

  /** Ignores the handlers of base classes. */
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

  /** Called when the game restarts. */
  clear() {
    for (const event of this.added.keys()) Dispatcher.removeEventListener(event, undefined, this);
  }

  /** See `BoundOwner`. */
  excludebindMapFun(): Record<string, unknown> {
    return {};
  }
}
