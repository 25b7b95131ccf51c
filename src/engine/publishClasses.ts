declare global {
  /** What `published` can look up on the global object. Other files add their classes to this interface. */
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
