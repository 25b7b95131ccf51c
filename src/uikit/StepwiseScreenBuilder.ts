import { buildFor, createEmpty, createItem, factory, findItem } from "./factory";
import { type PackageItem, UIPackage } from "./packages";
import { UIComponent } from "./UIComponent";
import type { UIObject } from "./UIObject";
import { UIText } from "./UIText";

/**
 * Builds the parts of a screen one by one, inner parts first, so that a large screen needn't be built in a single
 * frame.
 */
export class StepwiseScreenBuilder {
  /** Names of parts that are hidden at first, and stay empty until `buildPostponed` runs. */
  postponed: readonly string[] = [];
  private readonly parts = new Map<PackageItem, UIObject[]>();
  private readonly emptyParts: UIComponent[] = [];

  /** `owner`: the screen's id, for which pictures are loaded. */
  constructor(private readonly owner: string) {}

  *prepare(item: PackageItem | null): Generator<void> {
    if (item?.data.type !== "component") return;
    yield* this.prepareChildren(item);
    // Set prebuilt components of the same kind aside: otherwise `createItem` would return one of them.
    const prebuilt = this.parts.get(item) ?? [];
    this.parts.delete(item);
    this.parts.set(item, [...prebuilt, this.use(() => buildFor(this.owner, () => createItem(item)))]);
    yield;
  }

  /** For a list that is filled as soon as the screen opens. */
  *prepareRows(url: string, count: number): Generator<void> {
    const item = UIPackage.getItemByURL(url);
    for (let row = 0; row < count; row++) yield* this.prepare(item);
  }

  private *prepareChildren(item: PackageItem): Generator<void> {
    // A component's own factory function usually returns it finished, so that it needs no prebuilt parts.
    if (item.data.type !== "component" || factory.extensions.has(item.url)) return;
    for (const { name, type, src } of item.data.children)
      if (type === "component" && src && !this.postponed.includes(name))
        yield* this.prepare(findItem(src, item.owner));
  }

  postpone(name: string, item: PackageItem) {
    if (!this.postponed.includes(name)) return undefined;
    const part = createEmpty(item);
    this.emptyParts.push(part);
    return part;
  }

  *buildPostponed(): Generator<void> {
    for (const part of this.emptyParts.splice(0)) {
      const { packageItem: item, setupData } = part;
      if (item?.data.type !== "component") continue;
      const { data, owner } = item;
      yield* this.prepareChildren(item);
      this.use(() => buildFor(this.owner, () => part.construct(data, owner)));
      if (setupData) part.applyInstanceData(setupData);
      yield;
    }
  }

  take(item: PackageItem) {
    const part = this.parts.get(item)?.shift();
    if (part && UIText.deferredTexts) deferTexts(part);
    return part;
  }

  /** While `build` runs, prebuilt components are used instead of new ones. */
  use<Result>(build: () => Result) {
    const before = factory.prebuilder;
    factory.prebuilder = this;
    try {
      return build();
    } finally {
      factory.prebuilder = before;
    }
  }

  /** Only what wasn't used. */
  dispose() {
    for (const part of [...this.parts.values()].flat()) part.dispose();
    this.parts.clear();
  }
}

function deferTexts(object: UIObject) {
  if (object instanceof UIText) object.defer();
  else if (object instanceof UIComponent) object.children.forEach(deferTexts);
}
