import { CodeObject, type CodeReference } from "./CodeObject";
import type { HostClass, Scope } from "./Scope";
import { ExecutionError } from "./scriptErrors";
import { type Token, TokenType } from "./Token";

/** A literal, or the type `void`. */
export class CodeScriptObject extends CodeObject {
  constructor(
    token: Token,
    readonly value: unknown,
  ) {
    super(token);
  }

  evaluate() {
    return this.value;
  }
}

export class CodeArray extends CodeObject {
  constructor(
    token: Token,
    readonly elements: CodeObject[],
  ) {
    super(token);
  }

  evaluate(scope: Scope) {
    return this.elements.map((element) => element.evaluate(scope));
  }
}

export class CodeTernary extends CodeObject {
  constructor(
    token: Token,
    readonly allow: CodeObject,
    readonly yes: CodeObject,
    readonly no: CodeObject,
  ) {
    super(token);
  }

  evaluate(scope: Scope) {
    return (this.allow.evaluate(scope) ? this.yes : this.no).evaluate(scope);
  }
}

export class CodeNot extends CodeObject {
  constructor(
    token: Token,
    readonly value: CodeObject,
  ) {
    super(token);
  }

  evaluate(scope: Scope) {
    return !this.value.evaluate(scope);
  }
}

export class CodeNegative extends CodeObject {
  constructor(
    token: Token,
    readonly value: CodeObject,
  ) {
    super(token);
  }

  evaluate(scope: Scope) {
    const value = this.value.evaluate(scope) as any;
    if (typeof value === "number") return -value;
    throw new ExecutionError(this.token, `Script Object Type [${value?.Type}] is cannot use [-] sign`);
  }
}

export class CodeTypeof extends CodeObject {
  constructor(
    token: Token,
    readonly value: CodeObject,
  ) {
    super(token);
  }

  evaluate(scope: Scope) {
    return typeof this.value.evaluate(scope);
  }
}

export class CodeDelete extends CodeObject {
  constructor(
    token: Token,
    readonly place: CodeReference,
  ) {
    super(token);
  }

  evaluate(scope: Scope) {
    return this.place.remove(scope);
  }
}

export class CodeCallFunction extends CodeObject {
  constructor(
    token: Token,
    readonly callee: CodeObject,
    readonly args: CodeObject[],
  ) {
    super(token);
  }

  evaluate(scope: Scope) {
    return this.callee.call(scope, this.evaluateArgs(scope), this.token);
  }

  evaluateArgs(scope: Scope) {
    return this.args.map((argument) => argument.evaluate(scope));
  }
}

export class CodeNew extends CodeObject {
  constructor(
    token: Token,
    readonly newObject: CodeObject,
  ) {
    super(token);
  }

  evaluate(scope: Scope) {
    const { newObject } = this;
    if (newObject instanceof CodeCallFunction) {
      const args = newObject.evaluateArgs(scope);
      const called = newObject.callee.evaluate(scope);
      if (called) return Reflect.construct(called as HostClass, args);
      const message = `Cannot read property '${newObject.callee.label}' of undefined`;
      throw new ExecutionError(newObject.token, message);
    }
    const value = newObject.evaluate(scope);
    if (value === undefined || value === null)
      throw new ExecutionError(this.token, `要实例化的类[${value}]不存在`);
    return Reflect.construct(value as HostClass, []);
  }
}

export class CodeOperator extends CodeObject {
  constructor(
    token: Token,
    readonly operator: TokenType,
    readonly left: CodeObject,
    readonly right: CodeObject,
  ) {
    super(token);
  }

  evaluate(scope: Scope): unknown {
    const left = this.left.evaluate(scope) as any;
    switch (this.operator) {
      case TokenType.And:
        return left && this.right.evaluate(scope);
      case TokenType.Or:
        return left || this.right.evaluate(scope);
      case TokenType.Plus:
        return left + (this.right.evaluate(scope) as any);
      case TokenType.Equal:
        // biome-ignore lint/suspicious/noDoubleEquals: the language compares loosely
        return left == this.right.evaluate(scope);
      case TokenType.NotEqual:
        // biome-ignore lint/suspicious/noDoubleEquals: the language compares loosely
        return left != this.right.evaluate(scope);
      case TokenType.Greater:
        return left > (this.right.evaluate(scope) as any);
      case TokenType.GreaterOrEqual:
        return left >= (this.right.evaluate(scope) as any);
      case TokenType.Less:
        return left < (this.right.evaluate(scope) as any);
      case TokenType.LessOrEqual:
        return left <= (this.right.evaluate(scope) as any);
      case TokenType.Instanceof:
        return left instanceof (this.right.evaluate(scope) as HostClass);
      default:
        return this.calculate(left, scope);
    }
  }

  private calculate(left: unknown, scope: Scope) {
    if (typeof left !== "number") throw new ExecutionError(this.token, "运算符[左边]必须是number类型");
    const right = this.right.evaluate(scope);
    if (typeof right !== "number") throw new ExecutionError(this.token, "运算符[右边]必须是number类型");
    switch (this.operator) {
      case TokenType.Minus:
        return left - right;
      case TokenType.Multiply:
        return left * right;
      case TokenType.Divide:
        return left / right;
      case TokenType.Modulo:
        return left % right;
      case TokenType.InclusiveOr:
        return left | right;
      case TokenType.Combine:
        return left & right;
      case TokenType.XOR:
        return left ^ right;
      case TokenType.Shi:
        return left << right;
      default:
        return left >> right;
    }
  }
}

export class CodeAssign extends CodeObject {
  constructor(
    token: Token,
    readonly place: CodeReference,
    readonly value: CodeObject,
  ) {
    super(token);
  }

  evaluate(scope: Scope) {
    if (this.token!.type !== TokenType.Assign)
      return this.place.update(scope, (old) => this.combine(old, scope));
    const value = this.value.evaluate(scope);
    this.place.store(scope, value);
    return value;
  }

  private combine(old: unknown, scope: Scope) {
    const { type } = this.token!;
    if (typeof old === "string") {
      if (type === TokenType.AssignPlus) return `${old}${this.value.evaluate(scope)}`;
      throw new ExecutionError(this.token, "string类型只支持[+=]赋值操作");
    }
    if (typeof old !== "number")
      throw new ExecutionError(this.token, "[+= -=...]左边值只能为number或者string");
    const value = this.value.evaluate(scope);
    if (typeof value !== "number") throw new ExecutionError(this.token, "[+= -=...]值只能为 number类型");
    switch (type) {
      case TokenType.AssignPlus:
        return old + value;
      case TokenType.AssignMinus:
        return old - value;
      case TokenType.AssignMultiply:
        return old * value;
      case TokenType.AssignDivide:
        return old / value;
      case TokenType.AssignModulo:
        return old % value;
      default:
        throw new ExecutionError(this.token, `Double不支持的运算符 ${type}`);
    }
  }
}

export class CodeIncrement extends CodeObject {
  constructor(
    token: Token,
    readonly place: CodeReference,
    readonly step: 1 | -1,
    readonly isPrefix: boolean,
  ) {
    super(token);
  }

  evaluate(scope: Scope) {
    let before = 0;
    const after = this.place.update(scope, (old) => {
      if (typeof old !== "number") throw new ExecutionError(this.place.token, "++或者--只能应用于Number类型");
      before = old;
      return old + this.step;
    });
    return this.isPrefix ? after : before;
  }
}
