/*
 * Holds the parsed form of modules, classes and object literals. The parser fills a CodeMembers
 * with fields, functions and accessors; evaluating a literal turns these into properties of a new
 * object. Modules and classes link to their owner, from which their path is built.
 */
import type { CodeFunction } from "./CodeFunction";
import { CodeObject } from "./CodeObject";
import type { AnyObject, HostClass, Scope } from "./Scope";

/** Works even if the object inherits a setter or a read-only property of that name. */
export function define(target: object, name: string, value: unknown) {
  Object.defineProperty(target, name, { value, writable: true, enumerable: true, configurable: true });
}

/** Of an object literal, or of a class: either the static ones or the others. */
export class CodeMembers {
  readonly fields = new Map<string, CodeObject | undefined>();
  readonly functions = new Map<string, CodeFunction>();
  readonly accessors = new Map<string, { get?: CodeFunction; set?: CodeFunction }>();

  installFunctions(target: object, scope: Scope) {
    // Each call evaluates the code again, so every target gets its own function objects, bound to
    // the given scope.
    for (const [name, code] of this.functions) define(target, name, code.evaluate(scope));
    for (const [name, { get, set }] of this.accessors)
      Object.defineProperty(target, name, {
        get: get?.evaluate(scope),
        set: set?.evaluate(scope),
        enumerable: true,
        configurable: true,
      });
  }
}

export class CodeLiteral extends CodeObject {
  readonly members = new CodeMembers();

  evaluate(scope: Scope) {
    const object: AnyObject = {};
    // A field without a value becomes null, not undefined.
    for (const [name, value] of this.members.fields)
      define(object, name, value ? value.evaluate(scope) : null);
    // Runs after the fields, so a function or accessor replaces a field of the same name.
    this.members.installFunctions(object, scope);
    return object;
  }
}

export class CodeModule {
  readonly members = new Map<string, CodeModule | CodeClass>();

  constructor(
    readonly name: string,
    readonly owner: CodeModule | undefined,
  ) {}

  get path(): string[] {
    // The root has no owner and adds nothing to the path: root, `a`, `b` gives ["a", "b"].
    return this.owner ? [...this.owner.path, this.name] : [];
  }
}

export class CodeClass {
  readonly members = new CodeMembers();
  readonly statics = new CodeMembers();
  /** The constructor. */
  create: CodeFunction | undefined;

  constructor(
    readonly name: string,
    readonly owner: CodeModule,
    readonly base: CodeClass | HostClass | undefined,
  ) {}

  get path() {
    return [...this.owner.path, this.name].join(".");
  }
}
