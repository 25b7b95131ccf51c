/*
 * The player picks a sex from a list and pays for the change unless a free one is left. A tap only
 * moves `choice`; the button goes through `priceGuard` to `confirm`, which checks the choice and
 * has `PlayerModel` send the request.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  BindManager,
  ConstConfiger,
  DynamicConfigData,
  GameResType,
  ModelManager,
  MoneyType,
  RollTips,
  SexType,
  ShownPriceGuard,
  windowOf,
} from "#game";

export class SexEditView extends windowOf("Player/SexEditView") {
  override _rootDepth = LayerDepth.PopWindow;
  /** Position in the list, from 1; 0 if none is chosen. */
  private choice = 0;
  private readonly cost = {
    type: GameResType.Money,
    code: MoneyType.Diamond,
    amount: ConstConfiger.getValueByKey("ModifySexCost"),
  };
  private readonly priceGuard = new ShownPriceGuard(this, () => this.showPrice());

  override _initUI() {
    const { sexlist, sureBtn } = this.ui;
    this.choice = ModelManager.PlayerModel.sex;
    // A second tap on the chosen row takes the choice back: with 2 chosen, tapping index 1 gives
    // `SexType.No`.
    for (const [index, row] of sexlist.getRows().entries())
      row.addSingleTapListener(() => this.choose(this.choice === index + 1 ? SexType.No : index + 1));
    sureBtn.addClickListener(() => this.priceGuard.pay(() => this.confirm()));
    this.choose(this.choice);
    this.priceGuard.show();
  }

  /**
   * Returns what a change costs now, nothing while free ones are left. With 1 free change and 1
   * already made, `left` is 0 and the full cost applies.
   */
  private showPrice() {
    const { costItem, descText } = this.ui;
    const { player_resexcode1: paid, player_resexcode2: free } = DynamicConfigData.Desc;
    const left = ConstConfiger.getValueByKey("ModifySexFreeTimes") - ModelManager.PlayerModel.modifySexTimes;
    const { type, code, amount } = this.cost;
    BindManager.bindCostItem(costItem).setData(type, code, amount, true);
    this.setPages({ freeCtrl: left > 0 ? "free" : "paid" });
    descText.text = left > 0 ? StringUtil.format(free, left) : StringUtil.format(paid, amount);
    return left > 0 ? [] : [this.cost];
  }

  private choose(sex: number) {
    this.choice = sex;
    for (const [index, row] of this.ui.sexlist.getRows().entries())
      row.setPages({ chosen: index + 1 === sex ? "yes" : "no" });
  }

  private confirm() {
    const { PlayerModel } = ModelManager;
    const { Desc } = DynamicConfigData;
    const sex = this.choice;
    if (!sex) return RollTips.show(Desc.player_resexcode5);
    if (sex === PlayerModel.sex) return RollTips.show(Desc.player_resexcode4);
    // Called from the server's reply, once the model holds the new sex.
    const close = this.whileOpen(() => this.closeView());
    PlayerModel.reqModifySex(sex, close);
  }
}
