export type AnyObject = Record<PropertyKey, any>;
export type HostClass = new (...args: any[]) => any;

/** The class in whose text a piece of code stands: where names lead that are no variables. */
export interface ClassContext {
  readonly global: AnyObject;
  /** The innermost module around the class. */
  readonly namespace: AnyObject | undefined;
  readonly base: HostClass | undefined;
  /** A class that the script declares but that is not on the global object yet. */
  declaredClass(path: string): HostClass | undefined;
}

/** The variables of one block: a map, or the object whose fields are being set. */
export interface Variables {
  has(name: string): boolean;
  get(name: string): unknown;
  set(name: string, value: unknown): void;
}

/** The place of a running block: what its names mean. */
export class Scope {
  private own: Variables | undefined;

  constructor(
    readonly classContext: ClassContext,
    /** What `this` means here. */
    readonly self: unknown,
    readonly outer: Scope | undefined,
    variables?: Variables,
  ) {
    this.own = variables;
  }

  /** Made on demand: most blocks declare nothing. */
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

  /** Sets the variable where it is declared; an unknown one begins to exist in this very block. */
  write(name: string, value: unknown) {
    (this.holderOf(name) ?? this.variables).set(name, value);
  }

  private holderOf(name: string): Variables | undefined {
    for (let scope: Scope | undefined = this; scope; scope = scope.outer)
      if (scope.own?.has(name)) return scope.own;
    return undefined;
  }
}
