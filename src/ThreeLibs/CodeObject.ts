import { ExecutionError } from "./errors";
import type { Scope } from "./Scope";
import type { Token } from "./Token";

/** A piece of code that has a value. */
export abstract class CodeObject {
  constructor(readonly token: Token | undefined) {}

  abstract evaluate(scope: Scope): unknown;

  /** Calls the value of this code. */
  call(scope: Scope, args: unknown[], token: Token | undefined): unknown {
    return this.apply(this.evaluate(scope), scope.classContext.global, args, token);
  }

  protected apply(callee: unknown, receiver: unknown, args: unknown[], token: Token | undefined): unknown {
    if (!callee) throw new ExecutionError(token, `Cannot read property '${this.label}' of undefined`);
    if (typeof callee !== "function") throw new ExecutionError(token, `'${this.label}' is not a function`);
    return Reflect.apply(callee, receiver, args);
  }

  /** What messages call it. */
  get label() {
    return "expression";
  }
}

/** Code that can stand to the left of an assignment. */
export abstract class CodeReference extends CodeObject {
  abstract store(scope: Scope, value: unknown): void;

  /** Replaces the value by what `next` makes of it, and gives the new one. */
  abstract update(scope: Scope, next: (value: unknown) => unknown): unknown;

  abstract remove(scope: Scope): boolean;
}
