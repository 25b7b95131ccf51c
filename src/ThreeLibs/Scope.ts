export type AnyObject = Record<PropertyKey, any>;
export type HostClass = new (...args: any[]) => any;

/**
 * The script class that contains a piece of code. Names that are neither variables nor own fields of `this` are looked
 * up here.
 */
export interface ClassContext {
  readonly global: AnyObject;
  /** The innermost module that contains the class. */
  readonly namespace: AnyObject | undefined;
  readonly base: HostClass | undefined;
  /** For a class of the same script that isn't a global yet. Creates it if necessary. */
  declaredClass(path: string): HostClass | undefined;
}

/** Of a block. Stored in a map, or in the object whose fields the script is initialising. */
export interface Variables {
  has(name: string): boolean;
  get(name: string): unknown;
  set(name: string, value: unknown): void;
}

export class Scope {
  private own: Variables | undefined;

  constructor(
    readonly classContext: ClassContext,
    /** Value of `this`. */
    readonly self: unknown,
    readonly outer: Scope | undefined,
    variables?: Variables,
  ) {
    this.own = variables;
  }

  /** Created on demand, because most blocks declare none. */
  get variables(): Variables {
    return (this.own ??= new Map());
  }

  inner(name?: string, value?: unknown) {
    const scope = new Scope(this.classContext, this.self, this);
    if (name !== undefined) scope.variables.set(name, value);
    return scope;
  }

  read(name: string): unknown {
    for (let scope: Scope | undefined = this; scope; scope = scope.outer) {
      const value = scope.own?.get(name);
      if (value !== undefined || scope.own?.has(name)) return value;
    }
    const { self, classContext } = this;
    if (self !== undefined && self !== null && Object.hasOwn(self, name)) return (self as AnyObject)[name];
    const value = classContext.namespace?.[name] || classContext.global[name];
    return value === undefined ? classContext.declaredClass(name) : value;
  }

  write(name: string, value: unknown) {
    (this.holderOf(name) ?? this.variables).set(name, value);
  }

  private holderOf(name: string): Variables | undefined {
    for (let scope: Scope | undefined = this; scope; scope = scope.outer)
      if (scope.own?.has(name)) return scope.own;
    return undefined;
  }
}
