/*
 * Keeps a registry of loaded UI packages and looks up the items in them by name or by URL. Adding
 * a package files its items under both name and id and puts the package into two static maps,
 * which all lookups go through. Atlas pages are handed in ready-made, while the textures of single
 * pictures are cut from them on first request and kept with the package until it is removed.
 */
import { Rectangle, Texture } from "pixi.js";
import { freeTexture, type Insets, reportError } from "#engine";
import type { ItemData, PackageData } from "./packageFormat";

export interface PackageItem {
  readonly id: string;
  readonly name: string;
  readonly data: ItemData;
  readonly owner: UIPackage;
  readonly url: string;
  readonly width: number;
  readonly height: number;
}

/** Designs of components, and their pictures. */
export class UIPackage {
  private static readonly byName = new Map<string, UIPackage>();
  private static readonly byId = new Map<string, UIPackage>();

  readonly id: string;
  readonly name: string;
  readonly items = new Map<string, PackageItem>();
  private readonly itemsById = new Map<string, PackageItem>();
  /** Of the pictures, by item id. Each is created when it is first shown. */
  readonly textures = new Map<string, Texture>();

  private constructor(
    data: PackageData,
    /** Atlas pages, in the order of the package file. */
    readonly pages: readonly Texture[],
  ) {
    this.id = data.id;
    this.name = data.name;
    for (const [name, item] of Object.entries(data.items)) {
      const [width, height] = item.size;
      const url = `ui://${data.id}${item.id}`;
      // Both maps hold this same record, so an item found by name and one found by id are the
      // identical object.
      const record = { id: item.id, name, data: item, owner: this as UIPackage, url, width, height };
      this.items.set(name, record);
      this.itemsById.set(item.id, record);
    }
  }

  static add(data: PackageData, pages: readonly Texture[]) {
    const added = new UIPackage(data, pages);
    UIPackage.byName.set(added.name, added);
    UIPackage.byId.set(added.id, added);
    return added;
  }

  static getByName(name: string) {
    return UIPackage.byName.get(name) ?? null;
  }

  static get all() {
    return [...UIPackage.byName.values()];
  }

  static remove(name: string) {
    const gone = UIPackage.byName.get(name);
    if (!gone) return null;
    UIPackage.byName.delete(name);
    // The package must leave both maps, or URLs with its id would still find it after its textures
    // are freed.
    UIPackage.byId.delete(gone.id);
    for (const texture of gone.textures.values()) freeTexture(texture, false);
    gone.textures.clear();
    return gone;
  }

  /** "ui://Package/Item", "ui://" + package id + item id, or "Package/Item". */
  static getItemByURL(url: string): PackageItem | null {
    const address = url.startsWith("ui://") ? url.slice("ui://".length) : url;
    const slash = address.indexOf("/");
    if (slash >= 0) {
      const owner =
        UIPackage.byName.get(address.slice(0, slash)) ?? UIPackage.byId.get(address.slice(0, slash));
      return owner?.items.get(address.slice(slash + 1)) ?? null;
    }
    return UIPackage.byId.get(address.slice(0, 8))?.itemsById.get(address.slice(8)) ?? null;
  }

  /** @published */
  static getItemURL(packageName: string, itemName: string) {
    return UIPackage.byName.get(packageName)?.items.get(itemName)?.url ?? "";
  }
}

/** Null for a component, or (with an error) if the picture's atlas page is missing. */
export function textureOf(item: PackageItem): { texture: Texture; insets?: Insets } | null {
  const { data, owner } = item;
  if (data.type !== "picture") return null;
  const { textures } = owner;
  let texture = textures.get(item.id);
  if (!texture) {
    const [page, x, y, width, height] = data.frame;
    const source = owner.pages[page]?.source;
    // Nothing is stored in this case, so a later call tries again and reports the error again.
    if (!source) {
      reportError(`the picture ${item.name} of the package ${owner.name} has no atlas page`);
      return null;
    }
    // `frame` is in atlas pixels and `orig` in design units, so a picture packed at half
    // resolution, say 50 pixels for a width of 100, still measures 100 in the layout.
    texture = new Texture({
      source,
      frame: new Rectangle(x, y, width, height),
      orig: new Rectangle(0, 0, item.width, item.height),
    });
    textures.set(item.id, texture);
  }
  return { texture, insets: data.slice };
}
