import { BaseModel, Dispatcher } from "#core";
import { DynamicConfigData, ModelManager, ModuleId, ModuleUtil, RedManager, RedUpdateManager } from "#game";
import { type OnReply, RPCReq } from "#net";

declare global {
  interface Models {
    ElixirModel: ElixirModel;
  }
}

export type Elixir = Tables["t_InternalDan"];

export const ownedCount = ({ id }: Elixir) => ModelManager.PackModel.getItemsFromAllPackByCode(id);

/** How many elixirs of each kind the player has taken. The server sends this only on request. */
export class ElixirModel extends BaseModel {
  private taken: Records["InternalDan"]["danOp"] = {};

  loginPlayerDataFinish() {
    this.queueRedCheck();
  }

  /** The player may already have elixirs when the feature is unlocked. */
  module_open(_event: string, id: number) {
    if (id === ModuleId.ElixirView.id) this.queueRedCheck();
  }

  pack_InternalDan_change() {
    this.queueRedCheck();
  }

  elixir_redCheck() {
    this.queueRedCheck();
  }

  takenCount(id: number) {
    return this.taken?.[id]?.count ?? 0;
  }

  get gains() {
    return Object.values(this.taken ?? {}).flatMap(({ id: code, count }) =>
      DynamicConfigData.t_InternalDan[code].attr.map(({ id, value }) => ({ id, value: value * count })),
    );
  }

  isAvailable(elixir: Elixir) {
    return ownedCount(elixir) > 0 && this.takenCount(elixir.id) < elixir.upperLimit;
  }

  canTake(elixir: Elixir) {
    return this.isAvailable(elixir) && elixir.limitLv <= ModelManager.PlayerModel.level;
  }

  reqInfo() {
    RPCReq.sendQuery("InternalDan_info", {}, ({ internalDan }) => {
      if (!internalDan) return;
      this.taken = internalDan.danOp;
      RedManager.updateValue(
        "M_ELIXIR",
        Object.values(DynamicConfigData.t_InternalDan).some((elixir) => this.isAvailable(elixir)),
      );
      Dispatcher.dispatchEvent("Elixir_Count_Updata");
    });
  }

  /** Quick taps aren't merged into one request, because each takes another elixir. */
  reqTake(request: Requests["InternalDan_Take"]["request"], onTaken: OnReply<"InternalDan_Take">) {
    RPCReq.sendNow("InternalDan_Take", request, onTaken);
  }

  reqTakeAll(onTaken: () => void) {
    RPCReq.sendOrder("InternalDan_OneKeyTake", {}, onTaken);
  }

  /** The check sends a request, so several changes at once share one check. */
  queueRedCheck() {
    RedUpdateManager.regCheck(this.redCheck, this);
  }

  private redCheck() {
    if (ModuleUtil.hasModuleOpen(ModuleId.ElixirView.id)) this.reqInfo();
  }
}
