import { Clock, published } from "#engine";
import { createObjectFromURL, factory, type PackageItem, UIComponent, UIPackage, UIRoot } from "#uikit";

interface PrebuiltCopies {
  /** The component's URL. If it is missing, copies that were used aren't replaced. */
  id?: string;
  num: number;
  pool: UIComponent[];
}

/** Seconds after the opening of a screen in which nothing is built in advance. */
const PAUSE = 1;

/** Builds copies of components in advance, one per frame while no screen opens, for the UI kit to use. */
export class UiKitPoolExtension {
  /**
   * Components that windows need often, by name. Their designs mustn't name a file to load: a copy that is built in
   * advance belongs to no screen, so the file would never be freed.
   */
  static poolExtension: Record<string, PrebuiltCopies> = {
    BattleScene: { id: "ui://BattleScene/BattleScene", num: 1, pool: [] },
    AwardShowCell: { id: "ui://UIPublic_Window/AwardShowCell", num: 10, pool: [] },
    ItemCell: { id: "ui://UIPublic/ItemCell", num: 16, pool: [] },
    MoneyPill: { id: "ui://UIPublic/MoneyPill", num: 4, pool: [] },
  };
  /**
   * Components to build once as soon as `UIPackageManager.keep` has loaded their package: their names by package and
   * URL. Only patch scripts add some.
   */
  static preCreateList: Record<string, Record<string, string>> = {};

  private static readonly queue: string[] = [];
  private static readonly preCreated = new Set<string>();
  private static pausedUntil = 0;
  private static isBuilding = false;
  private static hasStarted = false;

  /** Called when the UI packages that many screens need are loaded. */
  static startExtension() {
    if (UiKitPoolExtension.hasStarted || published("LoadingConfig")?.isCloseCache()) return;
    UiKitPoolExtension.hasStarted = true;
    for (const { id, num } of Object.values(UiKitPoolExtension.poolExtension)) {
      if (!id) continue;
      registerPool(id);
      UiKitPoolExtension.queue.push(...Array<string>(num).fill(id));
    }
  }

  /** Called in every frame. Builds nothing while the player waits for the game to load. */
  static update() {
    if (Clock.now() < UiKitPoolExtension.pausedUntil || UIRoot.instance.stage.isThrottled) return;
    const address = UiKitPoolExtension.queue.pop();
    if (address) UiKitPoolExtension.build(address);
  }

  static delayUpdate() {
    if (Clock.now() >= UiKitPoolExtension.pausedUntil) UiKitPoolExtension.pausedUntil = Clock.now() + PAUSE;
  }

  static preCreateUI(packageName: string) {
    if (UiKitPoolExtension.preCreated.has(packageName)) return;
    UiKitPoolExtension.preCreated.add(packageName);
    const wanted = UiKitPoolExtension.preCreateList[packageName] ?? {};
    for (const [address, name] of Object.entries(wanted)) {
      UiKitPoolExtension.poolExtension[name] ??= { num: 0, pool: [] };
      registerPool(address);
      UiKitPoolExtension.build(address);
    }
  }

  /** Undefined if no copy is left: then the UI kit builds a new one. */
  static take({ name }: PackageItem) {
    const prebuilt = UiKitPoolExtension.poolExtension[name];
    const copy = UiKitPoolExtension.isBuilding ? undefined : prebuilt?.pool.pop();
    if (copy && prebuilt?.id) UiKitPoolExtension.queue.push(prebuilt.id);
    return copy;
  }

  private static build(address: string) {
    UiKitPoolExtension.isBuilding = true;
    const copy = createObjectFromURL(address);
    UiKitPoolExtension.isBuilding = false;
    if (!(copy instanceof UIComponent)) return;
    // The UI kit calls `construct` when it uses the copy, which is already constructed.
    copy.construct = () => {};
    UiKitPoolExtension.poolExtension[copy.packageItem!.name]?.pool.push(copy);
  }
}

function registerPool(address: string) {
  factory.extensions.set(UIPackage.getItemByURL(address)?.url ?? address, UiKitPoolExtension.take);
}
