import type { Scope } from "./Scope";
import { ExecutionError } from "./scriptErrors";
import type { Token } from "./Token";

/** An expression in the parsed script. */
export abstract class CodeObject {
  constructor(readonly token: Token | undefined) {}

  abstract evaluate(scope: Scope): unknown;

  /** Evaluates the script's expression to a function and calls it. */
  call(scope: Scope, args: unknown[], token: Token | undefined): unknown {
    return this.apply(this.evaluate(scope), scope.classContext.global, args, token);
  }

  protected apply(callee: unknown, receiver: unknown, args: unknown[], token: Token | undefined): unknown {
    if (!callee) throw new ExecutionError(token, `Cannot read property '${this.label}' of undefined`);
    if (typeof callee !== "function") throw new ExecutionError(token, `'${this.label}' is not a function`);
    return Reflect.apply(callee, receiver, args);
  }

  /** Name of the expression in error messages: that of the variable or member, if it is one. */
  get label() {
    return "expression";
  }
}

/** An expression to which a script can assign a value, such as a variable. */
export abstract class CodeReference extends CodeObject {
  abstract store(scope: Scope, value: unknown): void;

  /** Replaces the value of the script's variable or member by the result of `next`, and returns the new value. */
  abstract update(scope: Scope, next: (value: unknown) => unknown): unknown;

  abstract remove(scope: Scope): boolean;
}
