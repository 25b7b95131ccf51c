import { Dispatcher, ViewManager } from "#core";
import { BindManager, DynamicConfigData, RollTips, tabPageOf } from "#game";
import { RPCReq } from "#net";
import { canTake, ElixirListPanel } from "./ElixirListPanel";

/** The page of the elixirs, group by group. Only the server knows how many were taken, so it is asked each time. */
export class ElixirView extends tabPageOf("Elixir/ElixirView") {
  private readonly elixirs = Object.values(DynamicConfigData.t_InternalDan);
  private record: Records["InternalDan"] = {};

  private readonly takenOf = (id: number) => this.record.danOp?.[id]?.count ?? 0;

  override _initUI() {
    this.ui.elixirList.fill([...new Set(this.elixirs.map(({ type }) => type))], (entry, type) => {
      const group = this.elixirs.filter((elixir) => elixir.type === type);
      BindManager.addBind(ElixirListPanel, entry).setData(group, type, this.takenOf);
    });
    this.Elixir_Info_Updata();
  }

  override _initEvent() {
    const { common_tips, InternalDan_Desc1 } = DynamicConfigData.Desc;
    this.ui.elixirList.setArrow({ bottomArrowp: this.ui.more });
    this.ui.btn_help.addClickListener(() => RollTips.showHelp(common_tips, InternalDan_Desc1));
    this.ui.btnAttrs.addClickListener(() => ViewManager.open("ElixirAttrReview"));
    this.ui.btn_OneKey.addClickListener(() =>
      RPCReq.sendOrder(
        "InternalDan_OneKeyTake",
        {},
        this.whileOpen(() => this.play("taken")),
      ),
    );
  }

  Elixir_Count_Updata() {
    const isAnyReady = this.elixirs.some((elixir) => canTake(elixir, this.takenOf(elixir.id)));
    this.ui.btn_OneKey.grayed = !isAnyReady;
  }

  player_updateLevel() {
    this.Elixir_Count_Updata();
  }

  pack_InternalDan_change() {
    this.Elixir_Info_Updata();
  }

  Elixir_Info_Updata() {
    RPCReq.send(
      "InternalDan_info",
      {},
      this.whileOpen(({ internalDan }) => {
        if (!internalDan) return;
        this.record = internalDan;
        Dispatcher.dispatchEvent("Elixir_Count_Updata");
      }),
    );
  }
}
