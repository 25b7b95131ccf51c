/*
 * Lists the elixirs in groups by type, with buttons for help, totals and taking all. The groups
 * are drawn at once with the counts that the model has. The reply to `reqInfo` then raises
 * `Elixir_Count_Updata`, which refreshes them and the button. A change in the bag starts the same
 * request again.
 */
import { ViewManager } from "#core";
import { BindManager, DynamicConfigData, ModelManager, RollTips, tabPageOf } from "#game";
import { ElixirListPanel } from "./ElixirListPanel";

/** A tab of `PlayerMainView`. */
export class ElixirView extends tabPageOf("Elixir/ElixirView") {
  private readonly model = ModelManager.ElixirModel;
  private readonly elixirs = Object.values(DynamicConfigData.t_InternalDan);

  override _initUI() {
    // The set keeps the order of first appearance: types 1, 1, 2 give the groups 1 and 2.
    this.ui.elixirList.fill([...new Set(this.elixirs.map(({ type }) => type))], (entry, type) => {
      const group = this.elixirs.filter((elixir) => elixir.type === type);
      BindManager.addBind(ElixirListPanel, entry).setData(group, type);
    });
    this.model.reqInfo();
  }

  override _initEvent() {
    const { common_tips, InternalDan_Desc1 } = DynamicConfigData.Desc;
    this.ui.elixirList.setArrow({ bottomArrowp: this.ui.more });
    this.ui.btn_help.addClickListener(() => RollTips.showHelp(common_tips, InternalDan_Desc1));
    this.ui.btnAttrs.addClickListener(() => ViewManager.open("ElixirAttrReview"));
    // The reply can arrive after the tab was closed, and then the animation must not play.
    this.ui.btn_OneKey.addSingleTapListener(() =>
      this.model.reqTakeAll(this.whileOpen(() => this.play("taken"))),
    );
  }

  Elixir_Count_Updata() {
    this.ui.btn_OneKey.grayed = !this.elixirs.some((elixir) => this.model.canTake(elixir));
  }

  player_updateLevel() {
    this.Elixir_Count_Updata();
  }

  pack_InternalDan_change() {
    this.model.reqInfo();
  }
}
