import { BaseModel, Dispatcher } from "#core";
import { DynamicConfigData, ModelManager, ModuleId, ModuleUtil, RedManager, RedUpdateManager } from "#game";
import { type OnReply, RPCReq } from "#net";

declare global {
  interface Models {
    ElixirModel: ElixirModel;
  }
}

export type Elixir = Tables["t_InternalDan"];

export const heldOf = ({ id }: Elixir) => ModelManager.PackModel.getItemsFromAllPackByCode(id);

/** How many elixirs were taken. Only the server knows, and it doesn't tell unasked. */
export class ElixirModel extends BaseModel {
  private taken: Records["InternalDan"]["danOp"] = {};

  loginPlayerDataFinish() {
    this.queueRedCheck();
  }

  /** The first elixirs may arrive a moment before their module is known to be open. */
  module_open(_event: string, id: number) {
    if (id === ModuleId.ElixirView.id) this.queueRedCheck();
  }

  takenOf(id: number) {
    return this.taken?.[id]?.count ?? 0;
  }

  /** What they have given in all. */
  get gains() {
    return Object.values(this.taken ?? {}).flatMap(({ id: code, count }) =>
      DynamicConfigData.t_InternalDan[code].attr.map(({ id, value }) => ({ id, value: value * count })),
    );
  }

  /** It lies in the bag and its kind is below its limit, whatever level it asks for. */
  isWaiting(elixir: Elixir) {
    return heldOf(elixir) > 0 && this.takenOf(elixir.id) < elixir.upperLimit;
  }

  canTake(elixir: Elixir) {
    return this.isWaiting(elixir) && elixir.limitLv <= ModelManager.PlayerModel.level;
  }

  reqInfo() {
    RPCReq.sendQuery("InternalDan_info", {}, ({ internalDan }) => {
      if (!internalDan) return;
      this.taken = internalDan.danOp;
      RedManager.updateValue(
        "M_ELIXIR",
        Object.values(DynamicConfigData.t_InternalDan).some((elixir) => this.isWaiting(elixir)),
      );
      Dispatcher.dispatchEvent("Elixir_Count_Updata");
    });
  }

  /** Each tap means another elixir. */
  reqTake(request: Requests["InternalDan_Take"]["request"], onTaken: OnReply<"InternalDan_Take">) {
    RPCReq.sendNow("InternalDan_Take", request, onTaken);
  }

  reqTakeAll(onTaken: () => void) {
    RPCReq.sendOrder("InternalDan_OneKeyTake", {}, onTaken);
  }

  /** The check asks the server, so many changes at once share one. */
  queueRedCheck() {
    RedUpdateManager.regCheck(this.redCheck, this);
  }

  private redCheck() {
    if (ModuleUtil.hasModuleOpen(ModuleId.ElixirView.id)) this.reqInfo();
  }
}
