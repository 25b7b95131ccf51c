import { CodeObject } from "./CodeObject";
import { Scope } from "./Scope";
import { type Executable, Return } from "./statements";
import type { Token } from "./Token";

export interface Parameter {
  name: string;
  /** Used when the caller gives nothing. */
  value: CodeObject | undefined;
  /** Takes all arguments that are left, as a list. */
  isRest: boolean;
}

/** A method, or a function written as a value. */
export class CodeFunction extends CodeObject {
  constructor(
    token: Token,
    readonly parameters: Parameter[],
    readonly block: Executable,
  ) {
    super(token);
  }

  /** The function that the host can keep and call, with the variables of the place where it was written. */
  evaluate(outer: Scope) {
    const code = this;
    return function (this: unknown, ...args: unknown[]) {
      const ending = code.block.run(code.enter(outer, this, args));
      return ending instanceof Return ? ending.value : undefined;
    };
  }

  /** The scope of one call, with its parameters. */
  enter(outer: Scope, self: unknown, args: unknown[]) {
    const scope = new Scope(outer.classContext, self, outer);
    for (let i = 0; i < this.parameters.length; i++) {
      const { name, value, isRest } = this.parameters[i]!;
      let given = isRest ? args.slice(i) : args[i];
      if (given === undefined)
        given = value ? value.evaluate(new Scope(outer.classContext, self, outer)) : null;
      scope.variables.set(name, given);
    }
    return scope;
  }
}
