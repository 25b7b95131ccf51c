import { CodeObject, CodeReference } from "./CodeObject";
import type { AnyObject, Scope } from "./Scope";
import type { Token } from "./Token";

/** A variable, a field of `this`, or a member of the module or of the global object. */
export class CodeName extends CodeReference {
  constructor(
    token: Token,
    readonly name: string,
  ) {
    super(token);
  }

  evaluate(scope: Scope) {
    return scope.read(this.name);
  }

  store(scope: Scope, value: unknown) {
    scope.write(this.name, value);
  }

  update(scope: Scope, next: (value: unknown) => unknown) {
    const value = next(scope.read(this.name));
    scope.write(this.name, value);
    return value;
  }

  remove(scope: Scope) {
    scope.write(this.name, undefined);
    return true;
  }

  override get label() {
    return this.name;
  }
}

export class CodeThis extends CodeObject {
  evaluate(scope: Scope) {
    return scope.self;
  }
}

export class CodeSuper extends CodeObject {
  evaluate(scope: Scope): unknown {
    return scope.classContext.base?.prototype;
  }

  override call(scope: Scope, args: unknown[], token: Token | undefined) {
    return this.apply(scope.classContext.base, scope.self, args, token);
  }

  override get label() {
    return "super";
  }
}

/**
 * `owner.name` or `owner[key]`. Reading a member of null, undefined or another false value, such as an empty text, is
 * no error: it returns that value.
 */
export class CodeMember extends CodeReference {
  private readonly isOfSuper: boolean;
  /** The whole expression (`a.b.c`), if it consists only of names. */
  private readonly path: string | undefined;

  constructor(
    token: Token,
    readonly owner: CodeObject,
    readonly key: string | CodeObject,
  ) {
    super(token);
    this.isOfSuper = owner instanceof CodeSuper;
    const ownerPath = owner instanceof CodeName ? owner.name : owner instanceof CodeMember && owner.path;
    if (ownerPath && typeof key === "string") this.path = `${ownerPath}.${key}`;
  }

  evaluate(scope: Scope) {
    const owner = this.owner.evaluate(scope);
    const value = owner ? this.read(scope, owner, this.keyIn(scope)) : owner;
    return value === undefined && this.path ? scope.classContext.declaredClass(this.path) : value;
  }

  override call(scope: Scope, args: unknown[], token: Token | undefined) {
    const owner = this.owner.evaluate(scope);
    const callee = owner && this.read(scope, owner, this.keyIn(scope));
    return this.apply(callee, this.isOfSuper ? scope.self : owner, args, token);
  }

  store(scope: Scope, value: unknown) {
    const owner = this.owner.evaluate(scope);
    if (owner) this.write(scope, owner, this.keyIn(scope), value);
  }

  update(scope: Scope, next: (value: unknown) => unknown) {
    const owner = this.owner.evaluate(scope);
    if (!owner) return next(owner);
    const key = this.keyIn(scope);
    const value = next(this.read(scope, owner, key));
    this.write(scope, owner, key, value);
    return value;
  }

  remove(scope: Scope) {
    const owner = this.owner.evaluate(scope);
    return owner ? Reflect.deleteProperty(Object(owner), this.keyIn(scope)) : false;
  }

  override get label() {
    return typeof this.key === "string" ? this.key : super.label;
  }

  private keyIn(scope: Scope): PropertyKey {
    return typeof this.key === "string" ? this.key : (this.key.evaluate(scope) as PropertyKey);
  }

  private read(scope: Scope, owner: AnyObject, key: PropertyKey): unknown {
    return this.isOfSuper ? Reflect.get(owner, key, scope.self) : owner[key];
  }

  private write(scope: Scope, owner: AnyObject, key: PropertyKey, value: unknown) {
    const target = this.isOfSuper ? (scope.self as AnyObject) : owner;
    if (value === undefined) Reflect.deleteProperty(Object(target), key);
    else if (target === owner) owner[key] = value;
    else Reflect.set(owner, key, value, target);
  }
}
