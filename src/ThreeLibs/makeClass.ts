import { type CodeClass, define } from "./CodeClass";
import type { CodeFunction } from "./CodeFunction";
import { ExecutionError } from "./errors";
import { CodeCallFunction } from "./expressions";
import { CodeSuper } from "./references";
import { type AnyObject, type ClassContext, type HostClass, Scope, type Variables } from "./Scope";
import { CodeExpressionStatement } from "./statements";

/** A class that the host can construct and extend like its own. Its members are installed later. */
export function makeClass(code: CodeClass, home: ClassContext): HostClass {
  const { base } = home;
  const made = function (...args: unknown[]) {
    if (!new.target) throw new TypeError(`Class '${code.name}' cannot be called without 'new'`);
    return construct(code, home, new.target as unknown as HostClass, args);
  } as unknown as HostClass;
  Object.defineProperty(made, "name", { value: code.name, configurable: true });
  made.prototype = Object.create(base ? base.prototype : Object.prototype, {
    constructor: { value: made, writable: true, configurable: true },
  });
  if (base) {
    Object.setPrototypeOf(made, base);
    // Static fields are copies: later changes of the base's do not show here.
    for (const [name, value] of Object.entries(base)) define(made, name, value);
  }
  return made;
}

function construct(code: CodeClass, home: ClassContext, target: HostClass, args: unknown[]) {
  const root = new Scope(home, undefined, undefined);
  const begin = (baseArgs: unknown[]) => {
    const object = home.base
      ? Reflect.construct(home.base, baseArgs, target)
      : Object.create(target.prototype);
    object[".classPath"] = code.path;
    object[".super"] = home.base;
    // Fields can name each other without `this`.
    const inside = new Scope(home, object, undefined, fieldsOf(object));
    for (const [name, value] of code.members.fields) {
      if (value) object[name] = value.evaluate(inside);
      // The base may have filled it already: declaring a field does not empty it.
      else if (object[name] === undefined) object[name] = null;
    }
    return object;
  };
  if (!code.create) return begin(args);

  const { variables } = code.create.enter(root, undefined, args);
  const superCall = home.base && leadingSuper(code.create);
  const object = begin(superCall ? superCall.evaluateArgs(new Scope(home, undefined, root, variables)) : []);
  code.create.block.run(new Scope(home, object, root, variables), superCall ? 1 : 0);
  return object;
}

function fieldsOf(object: AnyObject): Variables {
  return {
    has: (name) => Object.hasOwn(object, name),
    get: (name) => object[name],
    set: (name, value) => {
      object[name] = value;
    },
  };
}

/** The `super(...)` that a derived class's constructor starts with; undefined when it starts with `super.x`. */
function leadingSuper(create: CodeFunction): CodeCallFunction | undefined {
  const first = create.block.statements[0];
  if (!(first instanceof CodeExpressionStatement) || first.token.lexeme !== "super")
    throw new ExecutionError(create.token, "构造函数里面缺少super");
  const { expression } = first;
  const isCall = expression instanceof CodeCallFunction && expression.callee instanceof CodeSuper;
  return isCall ? expression : undefined;
}
