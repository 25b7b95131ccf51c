import { reportError } from "#engine";
import type { ChildData, ComponentData } from "./packageFormat";
import { type PackageItem, UIPackage } from "./packages";
import type { UIComponent } from "./UIComponent";
import type { UIObject } from "./UIObject";

type Kind = ChildData["type"];
type Role = NonNullable<ComponentData["role"]> | "component";

export interface ObjectPool {
  isPut(url: string): boolean;
  get(url: string): UIObject | null;
  put(url: string, object: UIObject): void;
}

interface Prebuilder {
  take(item: PackageItem): UIObject | undefined;
  /** The part stays empty until `StepwiseScreenBuilder` fills it. Undefined if it should be built at once. */
  postpone(name: string, item: PackageItem): UIComponent | undefined;
}

/**
 * The UI kit's index fills `kinds` and `roles` with the classes, so that `UIComponent` needn't import lists, buttons
 * and so on, which would be circular.
 */
export const factory = {
  kinds: {} as Record<Kind, new () => UIObject>,
  roles: {} as Record<Role, new () => UIComponent>,
  /**
   * Factory functions for single components or pictures, by URL. If one returns undefined, the object is built
   * normally.
   */
  extensions: new Map<string, (item: PackageItem) => UIObject | undefined>(),
  pool: null as ObjectPool | null,
  /** For the screen that is being built now. */
  prebuilder: undefined as Prebuilder | undefined,
  /** `UIObject.belong` of the objects that are being built now. */
  owner: undefined as string | undefined,
};

export function buildFor<Built>(owner: string | undefined, build: () => Built): Built {
  const before = factory.owner;
  factory.owner = owner;
  try {
    return build();
  } finally {
    factory.owner = before;
  }
}

export function createObjectFromURL(url: string): UIObject | null {
  const item = UIPackage.getItemByURL(url);
  return item && createItem(item);
}

export function createObject(packageName: string, itemName: string): UIObject | null {
  const item = UIPackage.getByName(packageName)?.items.get(itemName);
  return item ? createItem(item) : null;
}

export function createItem(item: PackageItem): UIObject {
  const { data, url } = item;
  const ready = factory.prebuilder?.take(item) ?? (factory.pool?.isPut(url) ? factory.pool.get(url) : null);
  if (ready) return ready;
  if (data.type === "picture") {
    const picture = factory.extensions.get(url)?.(item) ?? new factory.kinds.image();
    picture.packageItem = item;
    picture.setSize(item.width, item.height);
    picture.icon = url;
    return picture;
  }
  const component = createEmpty(item);
  component.construct(data, item.owner);
  return component;
}

export function createEmpty(item: PackageItem): UIComponent {
  const { data, url } = item;
  const role = (data.type === "component" && data.role) || "component";
  const component = (factory.extensions.get(url)?.(item) as UIComponent) ?? new factory.roles[role]();
  component.packageItem = item;
  return component;
}

/** If the package that the child comes from isn't loaded, returns an empty object of the same size. */
export function createChild(data: ChildData, home: UIPackage): UIObject {
  const item = data.src ? findItem(data.src, home) : null;
  if (data.src && !item && data.type !== "loader")
    reportError(`${home.name} needs ${data.src}, which is missing`);
  const object =
    data.type === "component" && item
      ? (factory.prebuilder?.postpone(data.name, item) ?? createItem(item))
      : new factory.kinds[data.type]();
  if (item) object.packageItem = item;
  object.homePackage = home;
  object.setup(data);
  return object;
}

export function findItem(src: string, home: UIPackage) {
  if (src.includes("/")) return UIPackage.getItemByURL(src);
  return home.items.get(src) ?? null;
}
