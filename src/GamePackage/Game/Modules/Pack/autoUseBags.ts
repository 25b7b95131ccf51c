import { type ScheduleHandle, Scheduler } from "#core";
import { type ItemBase, ItemType, itemEntry, ModelManager, RollTips, ShowcaseType } from "#game";
import { type OnReply, type OrderName, type RequestBody, RPCReq } from "#net";
import { type BagContents, type ChangeKind, PackBaseModel, priorityOf } from "./PackBaseModel";

/** Seconds to wait for more items. */
const BATCH_DELAY = 0.1;

/** Windows that show the items first can pause it. */
export abstract class AutoUseBag extends PackBaseModel {
  private pending?: ScheduleHandle;
  private readonly pendingIds = new Set<number>();

  protected abstract get isPaused(): boolean;
  protected abstract use(item: ItemBase): void;

  override clear() {
    super.clear();
    this.pendingIds.clear();
  }

  override setPack(contents: BagContents) {
    super.setPack(contents);
    this.useAllItems();
  }

  useAllItems() {
    if (this.isPaused) return;
    Scheduler.unschedule(this.pending);
    this.pending = Scheduler.scheduleOnce(BATCH_DELAY, () => {
      const items = [...this.getPackItems().values()].sort((a, b) => a.getItemId() - b.getItemId());
      for (const item of items) this.use(item);
    });
  }

  /**
   * Ignored while a request for the same item is pending: on a slow connection more of the item may arrive before the
   * reply, and a second request would be refused.
   */
  protected requestUse<Name extends OrderName>(
    item: ItemBase,
    name: Name,
    body: RequestBody<Name>,
    onReply?: OnReply<Name>,
  ) {
    const id = item.getItemId();
    if (this.pendingIds.has(id)) return;
    this.pendingIds.add(id);
    const release = () => void this.pendingIds.delete(id);
    const onSuccess: OnReply<Name> = (reply) => {
      release();
      onReply?.(reply);
    };
    // Repeated if it is lost: otherwise the item might stay in the bag until the next login.
    RPCReq.sendQuery(name, body, onSuccess, release);
  }
}

const hasGrown = (kind: ChangeKind) => kind === "add" || kind === "update";

/** Listed first, in this order. */
const FIRST_TYPES = [63, ItemType.FurnaceFigue, ItemType.Money, 51, ItemType.HiddenWeapons];

/** A player needs only one card of each hero: surplus cards are converted to pieces of the hero. */
export class NormalPackModel extends AutoUseBag {
  protected get isPaused() {
    return ModelManager.PackModel.isUsePaused(this.bagType);
  }

  override redCheck(item: ItemBase, _amount: number, kind: ChangeKind) {
    if (hasGrown(kind) && !this.isPaused) this.use(item);
  }

  protected use(item: ItemBase) {
    if (item.getType() !== ItemType.Role || item.getAmount() <= 1) return;
    this.requestUse(item, "Role_TransformRole", { code: item.getItemCode() }, ({ code, amount }) => {
      const pieces = itemEntry(code, amount);
      RollTips.showReward([pieces], null, null, null, { type: ShowcaseType.HeroPieces });
    });
  }

  protected override sortKeys(item: ItemBase) {
    const index = FIRST_TYPES.indexOf(item.getType());
    const rank = index < 0 ? item.getType() : index - FIRST_TYPES.length;
    return [-priorityOf(item), rank, -item.getItemInfo().color, item.getItemCode()];
  }
}

export class OpenBoxPackModel extends AutoUseBag {
  protected get isPaused() {
    return ModelManager.PackModel.isOpenBoxPaused;
  }

  override redCheck(_item: ItemBase, _amount: number, kind: ChangeKind) {
    if (hasGrown(kind)) this.useAllItems();
  }

  protected use(box: ItemBase) {
    const [itemId, amount] = [box.getItemId(), box.getAmount()];
    this.requestUse(box, "Bag_UseItem", { itemId, amount, bagType: this.bagType });
  }
}
