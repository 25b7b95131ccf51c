import type { Scope } from "./Scope";
import { ExecutionError } from "./scriptErrors";
import type { Token } from "./Token";

/** An expression in the parsed script. */
export abstract class CodeObject {
  constructor(readonly token: Token | undefined) {}

  abstract evaluate(scope: Scope): unknown;

  call(scope: Scope, args: unknown[], token: Token | undefined): unknown {
    return this.apply(this.evaluate(scope), scope.classContext.global, args, token);
  }

  protected apply(callee: unknown, receiver: unknown, args: unknown[], token: Token | undefined): unknown {
    if (!callee) throw new ExecutionError(token, `Cannot read property '${this.label}' of undefined`);
    if (typeof callee !== "function") throw new ExecutionError(token, `'${this.label}' is not a function`);
    return Reflect.apply(callee, receiver, args);
  }

  /** In error messages: the name of the variable or member, if it is one. */
  get label() {
    return "expression";
  }
}

/** An expression that can be assigned to, such as a variable. */
export abstract class CodeReference extends CodeObject {
  abstract store(scope: Scope, value: unknown): void;

  /** Returns the new value. */
  abstract update(scope: Scope, next: (value: unknown) => unknown): unknown;

  abstract remove(scope: Scope): boolean;
}
