import { type ScheduleHandle, Scheduler } from "#core";
import { type ItemBase, ItemType, itemEntry, ModelManager, RollTips, ShowcaseType } from "#game";
import { type OnReply, type OrderName, type RequestBody, RPCReq } from "#net";
import { type BagContents, type ChangeKind, PackBaseModel, priorityOf } from "./PackBaseModel";

/** Seconds that a bag waits for more to arrive before it uses what it holds. */
const GATHERING = 0.1;

/** A bag that uses its items without the player, unless a window that wants to show them first holds it back. */
export abstract class AutoUseBag extends PackBaseModel {
  private pending?: ScheduleHandle;
  /** The ids of the items about which the server has been asked, and hasn't answered yet. */
  private readonly asked = new Set<number>();

  protected abstract get isPaused(): boolean;
  protected abstract use(item: ItemBase): void;

  override clear() {
    super.clear();
    this.asked.clear();
  }

  override setPack(contents: BagContents) {
    super.setPack(contents);
    this.useAllItems();
  }

  useAllItems() {
    if (this.isPaused) return;
    Scheduler.unschedule(this.pending);
    this.pending = Scheduler.scheduleOnce(GATHERING, () => {
      const items = [...this.getPackItems().values()].sort((a, b) => a.getItemId() - b.getItemId());
      for (const item of items) this.use(item);
    });
  }

  /** On a slow line more may arrive before the answer; asking again would only be refused. */
  protected ask<Name extends OrderName>(
    item: ItemBase,
    name: Name,
    body: RequestBody<Name>,
    onReply?: OnReply<Name>,
  ) {
    const id = item.getItemId();
    if (this.asked.has(id)) return;
    this.asked.add(id);
    const answered = () => this.asked.delete(id);
    const take: OnReply<Name> = (reply) => {
      answered();
      onReply?.(reply);
    };
    RPCReq.sendOrUndo(name, body, take, answered);
  }
}

const hasGrown = (kind: ChangeKind) => kind === "add" || kind === "update";

/** Types that stand before all others; those go by their numbers. */
const FIRST_TYPES = [63, ItemType.FurnaceFigue, ItemType.Money, 51, ItemType.HiddenWeapons];

/** A bag of everyday things. Of a role one copy is enough: the server turns the others into something useful. */
export class NormalPackModel extends AutoUseBag {
  protected get isPaused() {
    return ModelManager.PackModel.isUsePaused(this.bagType);
  }

  override redCheck(item: ItemBase, _amount: number, kind: ChangeKind) {
    if (hasGrown(kind) && !this.isPaused) this.use(item);
  }

  protected use(item: ItemBase) {
    if (item.getType() !== ItemType.Role || item.getAmount() <= 1) return;
    this.ask(item, "Role_TransformRole", { code: item.getItemCode() }, ({ code, amount }) => {
      const pieces = itemEntry(code, amount);
      RollTips.showReward([pieces], null, null, null, { type: ShowcaseType.HeroPieces });
    });
  }

  protected override sortKeys(item: ItemBase) {
    const place = FIRST_TYPES.indexOf(item.getType());
    const rank = place < 0 ? item.getType() : place - FIRST_TYPES.length;
    return [-priorityOf(item), rank, -item.getItemInfo().color, item.getItemCode()];
  }
}

/** The bag whose boxes are opened as soon as they arrive. */
export class OpenBoxPackModel extends AutoUseBag {
  protected get isPaused() {
    return ModelManager.PackModel.isOpenBoxPaused;
  }

  override redCheck(_item: ItemBase, _amount: number, kind: ChangeKind) {
    if (hasGrown(kind)) this.useAllItems();
  }

  protected use(box: ItemBase) {
    const [itemId, amount] = [box.getItemId(), box.getAmount()];
    this.ask(box, "Bag_UseItem", { itemId, amount, bagType: this.bagType });
  }
}
