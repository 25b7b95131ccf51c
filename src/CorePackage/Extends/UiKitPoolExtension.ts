import { Clock, published } from "#engine";
import { createObjectFromURL, factory, type PackageItem, UIComponent, UIPackage, UIRoot } from "#uikit";

interface Spares {
  /** Address of the component; without one its spares are not replaced. */
  id?: string;
  /** So many are built in advance. */
  num: number;
  pool: UIComponent[];
}

/** Seconds that belong to a screen that opens. */
const PAUSE = 1;

/** Builds copies of components in advance, one a frame while no screen opens, and hands them to whoever needs one. */
export class UiKitPoolExtension {
  /** By the component's name: what windows need at once and in numbers. None of them names a file in its design. */
  static poolExtension: Record<string, Spares> = {
    BattleScene: { id: "ui://BattleScene/BattleScene", num: 1, pool: [] },
    AwardShowCell: { id: "ui://UIPublic_Window/AwardShowCell", num: 10, pool: [] },
    ItemCell: { id: "ui://UIPublic/ItemCell", num: 16, pool: [] },
    MoneyPill: { id: "ui://UIPublic/MoneyPill", num: 4, pool: [] },
  };
  /** By package: the addresses of components to build as soon as it is loaded, each with the component's name. */
  static preCreateList: Record<string, Record<string, string>> = {};

  private static readonly queue: string[] = [];
  private static readonly preCreated = new Set<string>();
  private static pausedUntil = 0;
  private static isBuilding = false;
  private static hasStarted = false;

  /** Called when the packages that are always there have been loaded. */
  static startExtension() {
    if (UiKitPoolExtension.hasStarted || published("LoadingConfig")?.isCloseCache()) return;
    UiKitPoolExtension.hasStarted = true;
    for (const { id, num } of Object.values(UiKitPoolExtension.poolExtension)) {
      if (!id) continue;
      offerSpares(id);
      UiKitPoolExtension.queue.push(...Array<string>(num).fill(id));
    }
  }

  /** Called in every frame. While a player waits for the game, there is better to do. */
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
      offerSpares(address);
      UiKitPoolExtension.build(address);
    }
  }

  /** A finished copy, or nothing; then the kit builds a new one. */
  static take({ name }: PackageItem) {
    const spares = UiKitPoolExtension.poolExtension[name];
    const copy = UiKitPoolExtension.isBuilding ? undefined : spares?.pool.pop();
    if (copy && spares?.id) UiKitPoolExtension.queue.push(spares.id);
    return copy;
  }

  private static build(address: string) {
    UiKitPoolExtension.isBuilding = true;
    const copy = createObjectFromURL(address);
    UiKitPoolExtension.isBuilding = false;
    if (!(copy instanceof UIComponent)) return;
    // It keeps what it has when the kit comes to fill it.
    copy.construct = () => {};
    UiKitPoolExtension.poolExtension[copy.packageItem!.name]?.pool.push(copy);
  }
}

function offerSpares(address: string) {
  factory.extensions.set(UIPackage.getItemByURL(address)?.url ?? address, UiKitPoolExtension.take);
}
