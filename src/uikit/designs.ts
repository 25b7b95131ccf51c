import { createObjectFromURL } from "./factory";
import type { UIList } from "./UIList";

declare global {
  /**
   * Every designed component by its address, as the content build writes it: its class, its named children, the
   * pages of its controllers and its movements.
   */
  interface Designs {}

  /** The named children of every component. */
  type Screens = { [A in DesignPath]: Designs[A]["ui"] };
}

/** "Package/Component". */
export type DesignPath = keyof Designs;

/** A page for some of a design's controllers, by name or by number. */
export type Pages<A extends DesignPath> = keyof Designs[A]["pages"] extends never
  ? never
  : { [Name in keyof Designs[A]["pages"]]?: Designs[A]["pages"][Name] | number };

/** What a design adds to whatever shows it: a component, a screen, a binder. */
export interface Designed<A extends DesignPath> {
  readonly ui: Designs[A]["ui"];
  setPages(pages: Pages<A>): void;
  pageOf<Name extends keyof Designs[A]["pages"]>(controller: Name): Designs[A]["pages"][Name];
  play(move: Designs[A]["moves"], onEnd?: () => void): void;
}

/** A component that was built from this design. */
export type Part<A extends DesignPath> = Designed<A> & Designs[A]["kind"];

interface Rows<A extends DesignPath> {
  fill<Entry>(
    entries: readonly Entry[] | undefined,
    render: (row: Part<A>, entry: Entry, index: number) => void,
  ): void;
  getItem(index: number): Part<A> | null;
  getRows(): readonly Part<A>[];
}

/** A list whose items are of this design. */
export type ListOf<A extends DesignPath> = Rows<A> & UIList;

/** Builds a component of a package that is loaded. */
export function createPart<A extends DesignPath>(address: A) {
  const part: object | null = createObjectFromURL(`ui://${address}`);
  if (!part) throw new Error(`no loaded package has ${address}`);
  return part as Part<A>;
}

export function splitDesignPath(address: string) {
  const [packageName = "", componentName = ""] = address.split("/");
  return { packageName, componentName };
}
