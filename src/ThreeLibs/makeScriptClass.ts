import { type CodeClass, define } from "./CodeClass";
import type { CodeFunction } from "./CodeFunction";
import { type AnyObject, type ClassContext, type HostClass, Scope, type Variables } from "./Scope";
import { ExecutionError } from "./scriptErrors";
import { CodeCallFunction } from "./scriptExpressions";
import { CodeSuper } from "./scriptReferences";
import { CodeExpressionStatement } from "./scriptStatements";

/** The class can be constructed and extended as usual. Its members are added later. */
export function makeScriptClass(code: CodeClass, classContext: ClassContext): HostClass {
  const { base } = classContext;
  const made = function (...args: unknown[]) {
    if (!new.target) throw new TypeError(`Class '${code.name}' cannot be called without 'new'`);
    return construct(code, classContext, new.target as unknown as HostClass, args);
  } as unknown as HostClass;
  Object.defineProperty(made, "name", { value: code.name, configurable: true });
  made.prototype = Object.create(base ? base.prototype : Object.prototype, {
    constructor: { value: made, writable: true, configurable: true },
  });
  if (base) {
    Object.setPrototypeOf(made, base);
    // Static fields are copied: later changes in the base class have no effect on this class.
    for (const [name, value] of Object.entries(base)) define(made, name, value);
  }
  return made;
}

function construct(code: CodeClass, classContext: ClassContext, target: HostClass, args: unknown[]) {
  const root = new Scope(classContext, undefined, undefined);
  const begin = (baseArgs: unknown[]) => {
    const object = classContext.base
      ? Reflect.construct(classContext.base, baseArgs, target)
      : Object.create(target.prototype);
    object[".classPath"] = code.path;
    object[".super"] = classContext.base;
    // Unlike methods, initialisers can also assign to the object's fields without `this`.
    const inside = new Scope(classContext, object, undefined, fieldsOf(object));
    for (const [name, value] of code.members.fields) {
      if (value) object[name] = value.evaluate(inside);
      // Without an initial value, the field keeps what the base class has assigned to it.
      else if (object[name] === undefined) object[name] = null;
    }
    return object;
  };
  if (!code.create) return begin(args);

  const { variables } = code.create.enter(root, undefined, args);
  const superCall = classContext.base && leadingSuper(code.create);
  const object = begin(
    superCall ? superCall.evaluateArgs(new Scope(classContext, undefined, root, variables)) : [],
  );
  code.create.block.run(new Scope(classContext, object, root, variables), superCall ? 1 : 0);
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

/** The `super(...)` call at the start of the constructor; undefined if it starts with `super.x`. */
function leadingSuper(create: CodeFunction): CodeCallFunction | undefined {
  const first = create.block.statements[0];
  if (!(first instanceof CodeExpressionStatement) || first.token.lexeme !== "super")
    throw new ExecutionError(create.token, "构造函数里面缺少super");
  const { expression } = first;
  const isCall = expression instanceof CodeCallFunction && expression.callee instanceof CodeSuper;
  return isCall ? expression : undefined;
}
