declare global {
  /** What bundles have put on the global object. Each bundle adds its own classes to this list. */
  interface PublishedClasses {}
}

/** Puts classes on the global object, where patch scripts and lower bundles find them by name. */
export function publish(classes: Partial<PublishedClasses> & Record<string, unknown>) {
  Object.assign(globalThis, classes);
}

/** A class of a bundle above the caller's; undefined until that bundle is loaded. */
export function published<Name extends keyof PublishedClasses>(
  name: Name,
): PublishedClasses[Name] | undefined {
  return (globalThis as unknown as Partial<PublishedClasses>)[name];
}
