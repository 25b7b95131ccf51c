import { LayerDepth, StringUtil } from "#core";
import {
  BanTextUtil,
  BindManager,
  ConstConfiger,
  DynamicConfigData,
  GameResType,
  ModelManager,
  MoneyType,
  RollTips,
  windowOf,
} from "#game";
import { LONGEST_NAME } from "../Player/agreed";

/** The name that a new player takes counts as the first. */
const LAST_FREE = 1;

/** Gives the character another name: once for free, then for diamonds. */
export class NameEditView extends windowOf("Setting/NameEditView") {
  override _rootDepth = LayerDepth.PopWindow;
  private isFree = false;
  private readonly cost = {
    type: GameResType.Money,
    code: MoneyType.Diamond,
    amount: ConstConfiger.getValueByKey("ReName"),
  };

  override _initUI() {
    const { edittext, costItem, descText, Btn } = this.ui;
    const { player_renamecode6: paid, player_renamecode7: free } = DynamicConfigData.Desc;
    const { type, code, amount } = this.cost;
    this.isFree = ModelManager.PlayerModel.renameTimes <= LAST_FREE;
    const input = BindManager.bindTextInput(edittext);
    input.setText(ModelManager.PlayerModel.username);
    input.setMaxLength(LONGEST_NAME);
    BindManager.bindCostItem(costItem).setData(type, code, amount, true);
    this.turn({ freeCtrl: this.isFree ? "free" : "paid" });
    descText.text = this.isFree ? free : StringUtil.format(paid, amount);
    Btn.addClickListener(() => this.confirm(input.getText()));
  }

  private confirm(name: string) {
    const { PlayerModel } = ModelManager;
    const { Desc } = DynamicConfigData;
    if (!name) return RollTips.show(Desc.input_tips1);
    if (name === PlayerModel.username) return RollTips.show(Desc.input_tips6);
    if (name.length > LONGEST_NAME) return RollTips.show(Desc.input_tips5);
    const allowed = this.whileOpen(() => {
      if (!this.isFree && !PlayerModel.isCostEnough([this.cost])) return;
      PlayerModel.reqRename(name);
      this.closeView();
    });
    BanTextUtil.ifAllowed(name, allowed);
  }
}
