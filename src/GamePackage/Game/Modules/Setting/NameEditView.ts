import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BanTextUtil,
  BindManager,
  ConstConfiger,
  DynamicConfigData,
  GameResType,
  ModelManager,
  MoneyType,
  PlayerFigure,
  RollTips,
  ShownPriceGuard,
  windowOf,
} from "#game";
import { MAX_PLAYER_NAME_LENGTH } from "../Player/sharedWithServer";

/** Name changes after which the next one is still free. The first name counts as one. */
const LAST_FREE = 1;

/** If a name is refused or can't be sent, the window opens again with that name. */
export class NameEditView extends windowOf("Setting/NameEditView") {
  declare _args: { name?: string };
  override _rootDepth = LayerDepth.PopWindow;
  private readonly cost = {
    type: GameResType.Money,
    code: MoneyType.Diamond,
    amount: ConstConfiger.getValueByKey("ReName"),
  };
  private readonly priceGuard = new ShownPriceGuard(this, () => this.showPrice());

  override _initUI() {
    const { edittext, door, Btn } = this.ui;
    PlayerFigure.addOwnBody(door.ui.figure);
    // Some outfits reach up to the name.
    edittext.sortingOrder = 1;
    const input = BindManager.bindTextInput(edittext);
    input.setText(this._args.name ?? ModelManager.PlayerModel.username);
    input.setMaxLength(MAX_PLAYER_NAME_LENGTH);
    Btn.addClickListener(() => this.confirm(input.getText().trim()));
    this.priceGuard.show();
  }

  private get price() {
    return ModelManager.PlayerModel.renameTimes <= LAST_FREE ? [] : [this.cost];
  }

  private showPrice() {
    const { costItem, descText } = this.ui;
    const { player_renamecode6: paid, player_renamecode7: free } = DynamicConfigData.Desc;
    const { type, code, amount } = this.cost;
    const isFree = this.price.length === 0;
    BindManager.bindCostItem(costItem).setData(type, code, amount, true);
    this.setPages({ freeCtrl: isFree ? "free" : "paid" });
    descText.text = isFree ? free : StringUtil.format(paid, amount);
    return this.price;
  }

  private confirm(name: string) {
    const { PlayerModel } = ModelManager;
    const { Desc } = DynamicConfigData;
    if (!name) return RollTips.show(Desc.input_tips1);
    if (name === PlayerModel.username) return RollTips.show(Desc.input_tips6);
    if ([...name].length > MAX_PLAYER_NAME_LENGTH) return RollTips.show(Desc.input_tips5);
    const rename = () => {
      if (!PlayerModel.isCostEnough(this.price)) return;
      // Close first: if the request can't be sent, the window opens again at once.
      this.closeView();
      PlayerModel.reqRename(name, () => ViewManager.open("NameEditView", { name }));
    };
    BanTextUtil.ifAllowed(
      name,
      this.whileOpen(() => this.priceGuard.pay(rename)),
    );
  }
}
