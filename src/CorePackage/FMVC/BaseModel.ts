import { Dispatcher } from "./Dispatcher";
import { handlerNamed, handlersOf } from "./handlersOf";

/** Methods that are named after a server push or an event handle it. */
export class BaseModel {
  name = this.constructor.name;

  init() {}

  /** Called when the game restarts, before the model is removed. */
  clear() {}

  initListeners() {
    for (const [event, handler] of handlersOf(this)) Dispatcher.addEventListener(event, handler, this);
  }

  /** Lets the method that is named after the event `from` handle the event `to` instead. */
  changeListenerKey(from: string, to: string) {
    const handler = handlerNamed(this, from);
    if (!handler) return;
    Dispatcher.removeEventListener(from, handler, this);
    Dispatcher.addEventListener(to, handler, this);
  }

  /** See `BoundOwner`. */
  excludebindMapFun(): Record<string, unknown> {
    return {};
  }
}
