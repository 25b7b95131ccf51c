import type { CodeObject } from "./CodeObject";
import type { Scope } from "./Scope";
import { ExecutionError } from "./scriptErrors";
import type { Token } from "./Token";

/** Why a block ended early; undefined if it ran to its end. */
export type Completion = "break" | "continue" | Return | undefined;

export class Return {
  constructor(readonly value: unknown) {}
}

export interface Statement {
  run(scope: Scope): Completion;
}

export class Executable implements Statement {
  readonly statements: Statement[] = [];

  run(scope: Scope, from = 0): Completion {
    const { statements } = this;
    for (let i = from; i < statements.length; i++) {
      const ending = statements[i]!.run(scope);
      if (ending) return ending;
    }
    return undefined;
  }
}

export class CodeExpressionStatement implements Statement {
  constructor(
    /** First token of the statement. */
    readonly token: Token,
    readonly expression: CodeObject,
  ) {}

  run(scope: Scope): Completion {
    this.expression.evaluate(scope);
    return undefined;
  }
}

export class CodeVar implements Statement {
  constructor(
    readonly name: string,
    readonly value: CodeObject | undefined,
  ) {}

  run(scope: Scope): Completion {
    scope.variables.set(this.name, null);
    if (this.value) scope.variables.set(this.name, this.value.evaluate(scope));
    return undefined;
  }
}

export class CodeReturn implements Statement {
  constructor(readonly value: CodeObject | undefined) {}

  run(scope: Scope): Completion {
    return new Return(this.value ? this.value.evaluate(scope) : null);
  }
}

export class CodeThrow implements Statement {
  constructor(readonly value: CodeObject) {}

  run(scope: Scope): Completion {
    throw this.value.evaluate(scope);
  }
}

export class CodeJump implements Statement {
  constructor(
    readonly token: Token,
    readonly kind: "break" | "continue",
    readonly isInLoop: boolean,
  ) {}

  run(): Completion {
    if (this.isInLoop) return this.kind;
    throw new ExecutionError(this.token, `this block is not support ${this.kind}`);
  }
}

export interface Branch {
  condition: CodeObject;
  block: Executable;
}

export class CodeIf implements Statement {
  constructor(
    readonly branches: Branch[],
    readonly otherwise: Executable | undefined,
  ) {}

  run(scope: Scope): Completion {
    for (const { condition, block } of this.branches)
      if (condition.evaluate(scope)) return block.run(scope.inner());
    return this.otherwise?.run(scope.inner());
  }
}

export class CodeWhile implements Statement {
  constructor(
    readonly condition: CodeObject,
    readonly block: Executable,
  ) {}

  run(scope: Scope): Completion {
    for (let turn = scope.inner(); this.condition.evaluate(turn); turn = scope.inner()) {
      const ending = this.block.run(turn);
      if (ending === "break") break;
      if (ending instanceof Return) return ending;
    }
    return undefined;
  }
}

/** All iterations share one scope. */
export class CodeFor implements Statement {
  constructor(
    readonly begin: Executable,
    readonly condition: CodeObject | undefined,
    readonly step: Executable,
    readonly block: Executable,
  ) {}

  run(scope: Scope): Completion {
    const loop = scope.inner();
    for (this.begin.run(loop); !this.condition || this.condition.evaluate(loop); this.step.run(loop)) {
      const ending = this.block.run(loop);
      if (ending === "break") break;
      if (ending instanceof Return) return ending;
    }
    return undefined;
  }
}

/** The short loop `for (i = first, last, step)`: counts up to and including `last`. */
export class CodeForSimple implements Statement {
  constructor(
    readonly name: string,
    readonly begin: CodeObject,
    readonly finished: CodeObject,
    readonly step: CodeObject | undefined,
    readonly block: Executable,
  ) {}

  run(scope: Scope): Completion {
    const begin = this.number(this.begin.evaluate(scope), "初始值");
    const finished = this.number(this.finished.evaluate(scope), "最大值");
    const step = this.number(this.step ? this.step.evaluate(scope) : 1, "Step");
    for (let count = begin; count <= finished; count += step) {
      const ending = this.block.run(scope.inner(this.name, count));
      if (ending === "break") break;
      if (ending instanceof Return) return ending;
    }
    return undefined;
  }

  private number(value: unknown, what: string): number {
    if (typeof value === "number") return value;
    throw new ExecutionError(undefined, `forsimple ${what}必须是number`);
  }
}

/** Iterates over the keys that exist at the start. */
export class CodeForIn implements Statement {
  constructor(
    readonly name: string,
    readonly value: CodeObject,
    readonly block: Executable,
  ) {}

  run(scope: Scope): Completion {
    const keys: string[] = [];
    for (const key in Object(this.value.evaluate(scope))) keys.push(key);
    for (const key of keys) {
      const ending = this.block.run(scope.inner(this.name, key));
      if (ending === "break") break;
      if (ending instanceof Return) return ending;
    }
    return undefined;
  }
}

export interface CaseGroup {
  labels: CodeObject[];
  block: Executable;
}

/** All cases with a matching label run, in order; `default` runs only if none matched. */
export class CodeSwitch implements Statement {
  constructor(
    readonly condition: CodeObject,
    readonly cases: CaseGroup[],
    readonly otherwise: Executable | undefined,
  ) {}

  run(scope: Scope): Completion {
    const value = this.condition.evaluate(scope);
    const inside = scope.inner();
    let hasRun = false;
    for (const { labels, block } of this.cases) {
      // biome-ignore lint/suspicious/noDoubleEquals: the language compares loosely
      if (!labels.some((label) => label.evaluate(scope) == value)) continue;
      hasRun = true;
      const ending = block.run(inside);
      if (ending) return ending;
    }
    return hasRun ? undefined : this.otherwise?.run(inside);
  }
}

export class CodeTry implements Statement {
  constructor(
    readonly block: Executable,
    readonly name: string,
    readonly handler: Executable,
  ) {}

  run(scope: Scope): Completion {
    try {
      return this.block.run(scope.inner());
    } catch (error) {
      return this.handler.run(scope.inner(this.name, error));
    }
  }
}
