export type Members = Record<PropertyKey, any>;
export type HostClass = new (...args: any[]) => any;

/** The class in whose text a piece of code stands: where names lead that are no variables. */
export interface Home {
  readonly global: Members;
  /** The innermost module around the class. */
  readonly namespace: Members | undefined;
  readonly base: HostClass | undefined;
  /** A class that the script declares but that is not on the global object yet. */
  declaredClass(path: string): HostClass | undefined;
}

/** The variables of one running block. */
export class Scope {
  constructor(
    readonly home: Home,
    /** What `this` means here. */
    readonly self: unknown,
    readonly outer: Scope | undefined,
    readonly variables: Members = {},
  ) {}

  inner(variables?: Members) {
    return new Scope(this.home, this.self, this, variables);
  }

  read(name: string): unknown {
    const { self, home } = this;
    const holder = this.holderOf(name);
    if (holder) return holder[name];
    if (self !== undefined && self !== null && Object.hasOwn(self, name)) return (self as Members)[name];
    const value = home.namespace?.[name] || home.global[name];
    return value === undefined ? home.declaredClass(name) : value;
  }

  /** Sets the variable where it is declared; an unknown one begins to exist in this very block. */
  write(name: string, value: unknown) {
    (this.holderOf(name) ?? this.variables)[name] = value;
  }

  private holderOf(name: string): Members | undefined {
    for (let scope: Scope | undefined = this; scope; scope = scope.outer)
      if (Object.hasOwn(scope.variables, name)) return scope.variables;
    return undefined;
  }
}
