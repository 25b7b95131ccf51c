import { Dispatcher } from "./Dispatcher";
import { handlerNamed, handlersOf } from "./handlersOf";

/** Base of every feature's model. Its methods named after pushes and events handle them. */
export class BaseModel {
  name = this.constructor.name;

  init() {}

  /** On restart, before the model is dropped. */
  clear() {}

  initListeners() {
    for (const [event, handler] of handlersOf(this)) Dispatcher.addEventListener(event, handler, this);
  }

  /** Lets the method named after one event handle another one instead. */
  changeListenerKey(from: string, to: string) {
    const handler = handlerNamed(this, from);
    if (!handler) return;
    Dispatcher.removeEventListener(from, handler, this);
    Dispatcher.addEventListener(to, handler, this);
  }

  /** Methods that look like handlers and are none. */
  excludebindMapFun(): Record<string, unknown> {
    return {};
  }
}
