/*
 * Contains the window that takes one kind of elixir and the window that adds up what all taken
 * elixirs give. The first starts with the count from its arguments and then adds the amounts from
 * the server's replies. The second requests the counts and draws when the model reports them.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  AttrbuteConfiger,
  AttrRow,
  BindManager,
  DynamicConfigData,
  GameResType,
  itemEntry,
  ModelManager,
  windowOf,
} from "#game";
import { RPCReq } from "#net";
import type { Elixir } from "./ElixirModel";

enum Take {
  One = 1,
  All = 2,
}

/** The server enforces `upperLimit`. */
export class ElixirUseView extends windowOf("Elixir/ElixirUseView") {
  declare _args: { config: Elixir; count: number };
  override _rootDepth = LayerDepth.PopWindow;
  private count = 0;

  override _initUI() {
    const { Desc, t_item } = DynamicConfigData;
    const { itemCell, txt_name, attrList, moneyItem } = this.ui.card.ui;
    const { config, count } = this._args;
    const picture = BindManager.bindItemCell(itemCell);
    picture.setData(config.id);
    picture.setNoAmount(true);
    txt_name.text = t_item[config.id].name;
    attrList.fill(config.attr, (line, { id, value }) => {
      line.ui.title.text = StringUtil.format(
        Desc.InternalDan_Desc2,
        AttrbuteConfiger.getAttrName(id),
        AttrbuteConfiger.getAttrShowStr(id, value),
      );
    });
    // The elixir itself is shown as the price, so this displays how many the player owns.
    BindManager.bindMoneyItem(moneyItem).setData(config.id, GameResType.Item);
    this.ui.btn_use_one.addClickListener(() => this.take(Take.One));
    this.ui.btn_use_all.addClickListener(() => this.take(Take.All));
    this.showCount(count);
  }

  private showCount(count: number) {
    const { txt_limit, moneyItem } = this.ui.card.ui;
    this.count = count;
    txt_limit.text = StringUtil.format(
      DynamicConfigData.Desc.InternalDan_Tips2,
      count,
      this._args.config.upperLimit,
    );
    BindManager.bindMoneyItem(moneyItem).updateNum();
  }

  private take(type: Take) {
    const { id: code } = this._args.config;
    const { PlayerModel } = ModelManager;
    if (!PlayerModel.checkCostEnough(itemEntry(code, 1))) return;
    // Elixirs in unanswered requests are still in the bag, so they must be counted as spent. With
    // 2 owned and 1 pending, 2 are needed and the request goes out. With 2 pending, 3 are needed
    // and the tap does nothing.
    const pendingCount = RPCReq.pendingBodies("InternalDan_Take").filter(
      (earlier) => earlier.code === code,
    ).length;
    // `amount` is what the server really took: a count of 3 and an amount of 5 give 8. `whileOpen`
    // keeps a late reply from touching a closed window.
    const onTaken = this.whileOpen(({ amount }: Requests["InternalDan_Take"]["reply"]) => {
      this.showCount(this.count + amount);
      this.ui.card.play("taken");
    });
    if (PlayerModel.canPay([itemEntry(code, pendingCount + 1)]))
      ModelManager.ElixirModel.reqTake({ type, code }, onTaken);
    // The window doesn't wait for the reply, so another kind can be opened right away.
    if (type === Take.All) this.closeView();
  }
}

export class ElixirAttrReview extends windowOf("Elixir/ElixirAttrReview") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    ModelManager.ElixirModel.reqInfo();
  }

  /**
   * Nothing is drawn before the reply, since the model may hold old counts or none.
   */
  Elixir_Count_Updata() {
    const { gains } = ModelManager.ElixirModel;
    this.ui.panel.setPages({ taken: gains.length > 0 ? "some" : "none" });
    // Elixirs of several kinds can raise the same attribute, so their gains are summed before the
    // rows are filled.
    AttrRow.fill(this.ui.panel.ui.baseList, AttrbuteConfiger.sum(gains));
  }
}
