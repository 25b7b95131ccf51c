declare global {
  /** Types of the classes on the global object. Each bundle adds its own to this interface. */
  interface PublishedClasses {}
}

/** Patch scripts and bundles loaded earlier find the classes by name on the global object. */
export function publish(classes: Partial<PublishedClasses> & Record<string, unknown>) {
  Object.assign(globalThis, classes);
}

/** For classes of a bundle that is loaded later than the caller's; undefined until then. */
export function published<Name extends keyof PublishedClasses>(
  name: Name,
): PublishedClasses[Name] | undefined {
  return (globalThis as unknown as Partial<PublishedClasses>)[name];
}
