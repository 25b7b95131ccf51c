import { CodeObject } from "./CodeObject";
import { Scope } from "./Scope";
import { type Executable, Return } from "./scriptStatements";
import type { Token } from "./Token";

export interface Parameter {
  name: string;
  /** Expression for the default value of the script function's parameter. */
  value: CodeObject | undefined;
  /** Whether the parameter collects all remaining arguments in a list. */
  isRest: boolean;
}

/** A method or a function expression of a script. */
export class CodeFunction extends CodeObject {
  constructor(
    token: Token,
    readonly parameters: Parameter[],
    readonly block: Executable,
  ) {
    super(token);
  }

  /** Creates a JavaScript function that runs the script's code and keeps access to the variables around it. */
  evaluate(outer: Scope) {
    const code = this;
    return function (this: unknown, ...args: unknown[]) {
      const ending = code.block.run(code.enter(outer, this, args));
      return ending instanceof Return ? ending.value : undefined;
    };
  }

  /** Creates the scope of one call of the script's function, with its parameters. */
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
