/*
 * Makes a parsed function callable: `evaluate` returns a JavaScript function that keeps the outer
 * scope, and each call runs the block in a new scope filled by `enter`.
 */
import { CodeObject } from "./CodeObject";
import { Scope } from "./Scope";
import { type Executable, Return } from "./scriptStatements";
import type { Token } from "./Token";

export interface Parameter {
  name: string;
  /** Default value. */
  value: CodeObject | undefined;
  isRest: boolean;
}

/** A method or a function expression. */
export class CodeFunction extends CodeObject {
  constructor(
    token: Token,
    readonly parameters: Parameter[],
    readonly block: Executable,
  ) {
    super(token);
  }

  evaluate(outer: Scope) {
    const code = this;
    return function (this: unknown, ...args: unknown[]) {
      const ending = code.block.run(code.enter(outer, this, args));
      return ending instanceof Return ? ending.value : undefined;
    };
  }

  enter(outer: Scope, self: unknown, args: unknown[]) {
    const scope = new Scope(outer.classContext, self, outer);
    for (let i = 0; i < this.parameters.length; i++) {
      const { name, value, isRest } = this.parameters[i]!;
      let given = isRest ? args.slice(i) : args[i];
      // An explicit undefined also selects the default, but null doesn't. Without a default the
      // parameter is null. The default gets a scope of its own, so it can't see earlier parameters
      // of this call.
      if (given === undefined)
        given = value ? value.evaluate(new Scope(outer.classContext, self, outer)) : null;
      scope.variables.set(name, given);
    }
    return scope;
  }
}
