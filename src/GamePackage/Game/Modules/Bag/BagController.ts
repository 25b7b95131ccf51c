import { Controller, Dispatcher } from "#core";
import { runSafely } from "#engine";
import {
  type BagChangeRecord,
  type BagEvent,
  BagType,
  type ItemData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  RedUpdateManager,
} from "#game";
import { canCompose, redKeys } from "./fragmentsAndRedDots";

const LAST_PAGE = 1;

/** Applies the server's changes to the bags, and updates the red dots of the bag window's tabs. */
export class BagController extends Controller {
  /** Received so far, of the bags that the server is still sending. */
  private readonly pages = new Map<BagType, ItemData[]>();

  override clear() {
    super.clear();
    this.pages.clear();
  }

  /** An interrupted login may have left pages, whose items would be counted twice. */
  Login_PlayerData() {
    this.pages.clear();
  }

  Bag_PostBagInfos(_event: string, { type, bags = [], bagEnd }: Pushes["Bag_PostBagInfos"]) {
    const items = [...(this.pages.get(type) ?? []), ...bags];
    this.pages.set(type, items);
    if (bagEnd !== LAST_PAGE) return;
    this.pages.delete(type);
    ModelManager.PackModel.setPack({ type, items });
  }

  /** Sent at login, after all bags. */
  Bag_PostFinish() {
    Dispatcher.dispatchEvent("Event_Bag_PostFinish");
  }

  /** All bags are up to date before the first `pack_…_change` event. */
  Bag_ItemOpers(_event: string, { itemOpers = [], reasonType }: Pushes["Bag_ItemOpers"]) {
    const changes = new Map<BagEvent, BagChangeRecord[]>();
    for (const operation of itemOpers)
      runSafely("a change of an item could not be applied", () => {
        const [event, record] = ModelManager.PackModel.updatePackItems(operation, reasonType) ?? [];
        if (event && record) changes.set(event, [...(changes.get(event) ?? []), record]);
      });
    for (const [event, records] of changes) Dispatcher.dispatchEvent(event, records);
  }

  Login_PlayerDataFinished() {
    RedUpdateManager.regCheck(checkRedDots, this);
  }

  pack_Fragment_change() {
    RedUpdateManager.regCheck(checkRedDots, this);
  }

  pack_GiftBox_change() {
    RedUpdateManager.regCheck(checkRedDots, this);
  }
}

function checkRedDots() {
  if (!ModuleUtil.hasModuleOpen(ModuleId.BagView.id)) return;
  const { PackModel } = ModelManager;
  const fragments = [...PackModel.getPackByType(BagType.Fragment).getPackItems().values()];
  RedManager.updateValue(
    redKeys[BagType.Fragment],
    fragments.some((item) => item.getItemInfo().isShow && canCompose(item)),
  );
  RedManager.updateValue(redKeys[BagType.GiftBox], PackModel.getPackByType(BagType.GiftBox).getAmount() > 0);
}
