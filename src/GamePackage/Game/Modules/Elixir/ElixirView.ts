import { Dispatcher, ViewManager } from "#core";
import { BindManager, DynamicConfigData, RollTips, tabPageOf } from "#game";
import { RPCReq } from "#net";
import { ElixirListPanel } from "./ElixirListPanel";

/** The page of the elixirs, group by group. Only the server knows how many were taken, so it is asked each time. */
export class ElixirView extends tabPageOf("Elixir/ElixirView") {
  private record: Records["InternalDan"] = {};

  override _initUI() {
    const rows = Object.values(DynamicConfigData.t_InternalDan);
    const takenOf = (id: number) => this.record.danOp?.[id]?.count ?? 0;
    this.ui.elixirList.fill([...new Set(rows.map(({ type }) => type))], (entry, type) => {
      const group = rows.filter((row) => row.type === type);
      BindManager.addBind(ElixirListPanel, entry).setData(group, type, takenOf);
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
