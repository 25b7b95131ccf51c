import { LayerDepth, StringUtil } from "#core";
import {
  Alert,
  BuySeveralWindow,
  CodeType,
  DynamicConfigData,
  type EventPopupArgs,
  ItemCell,
  ItemConfiger,
  ModelManager,
  type ResEntry,
  windowOf,
} from "#game";
import type { PayInfo } from "./RechargeModel";

/** Purchases. More only with `notLimit`, or if the player can pay for all that the offer's limit still allows. */
const MAX_AT_ONCE = 999;

/** Asks whether to pay with vouchers or silver notes, or with real money. */
export class InnerPayView extends windowOf("InnerPay/InnerPayView") {
  /** `noFunc`: the player chooses real money. */
  declare _args: { payInfo: PayInfo; noFunc(): void };
  override _rootDepth = LayerDepth.Alert;
  override _bgClose = false;

  override get eventType() {
    return this._args.payInfo.rechargeType;
  }

  override _initUI() {
    const { ui } = this;
    const { Desc } = DynamicConfigData;
    const { payInfo, noFunc } = this._args;
    const { haiwai, USDMoney } = payInfo;
    const code = haiwai?.value ?? ItemConfiger.getTicketItemInfo().code;
    ui.txt_tips.text = haiwai
      ? StringUtil.format(Desc.recharge_useSilverNotes, USDMoney, ItemConfiger.getItemNameByCode(code))
      : StringUtil.format(Desc.recharge_useTicketNum3, USDMoney);
    ui.txt_have.text = String(ModelManager.PackModel.getItemsFromAllPackByCode(code));
    ui.icon.url = ItemConfiger.getItemIconByCode(code, CodeType.ITEM, true);
    ui.btn_go.addClickListener(() => {
      noFunc();
      this.closeView();
    });
    ui.btn_ok.addClickListener(() => {
      ModelManager.RechargeModel.payWithItems(payInfo);
      this.closeView();
    });
  }
}

/** Asks whether to spend coupons. */
export class OnSaleAlertView extends windowOf("Shop/OnSaleAlertView") {
  declare _args: EventPopupArgs & {
    text: string;
    /** How many the player has, and how many are needed. */
    numStr: string;
    iconUrl: string;
    buyNum: number;
    /** Storage key that hides the question for today. */
    alertType: string;
    checkTxt?: string;
    onYes(buyNum: number): void;
  };
  override _rootDepth = LayerDepth.WindowUI;

  override _initUI() {
    const { ui } = this;
    const { text, numStr, iconUrl, buyNum, alertType, checkTxt, onYes } = this._args;
    ui.frame.setPages({ c3: "plain" });
    ui.text_left.text = text;
    ui.txt_num.text = numStr;
    ui.icon.url = iconUrl;
    ui.checkBox.text = checkTxt ?? DynamicConfigData.Desc.alert_notips;
    ui.noBtn.addClickListener(() => this.closeView());
    ui.yesBtn.addClickListener(() => {
      onYes(buyNum);
      if (ui.checkBox.selected) Alert.setTodayNoAlert(alertType);
      this.closeView();
    });
  }
}

/** Asks how many to buy or give. */
export class OnSaleBuyItemView extends BuySeveralWindow {
  declare _args: EventPopupArgs & {
    costItem: ResEntry;
    maxConfigBuyNum: number;
    buyItemTimes?: number;
    itemCells?: readonly ResEntry[];
    title?: string;
    okTitle?: string;
    /** More than the player can pay for may be chosen. */
    notLimit?: boolean;
    /** Shows a button that selects as many as the player can pay for. */
    showMax?: boolean;
    /** Starts with the maximum. */
    isNormalMax?: boolean;
    /** Checks the player's balance before buying, and says what is missing. */
    checkEnought?: boolean;
    buyFun(count: number): void;
  };

  override _initUI() {
    const { ui } = this;
    const {
      maxConfigBuyNum,
      buyItemTimes = 0,
      itemCells,
      title,
      okTitle,
      notLimit,
      showMax,
      isNormalMax,
    } = this._args;
    const remaining = maxConfigBuyNum - buyItemTimes;
    const payable = () => {
      const { affordable } = this;
      return remaining <= affordable ? remaining : Math.min(affordable, MAX_AT_ONCE);
    };
    if (title) ui.frame.text = title;
    if (okTitle) ui.btn_ok.text = okTitle;
    this.setPages({ rewardType: "several", typeCtrl: showMax ? "max" : "plain" });
    ItemCell.fill(ui.list_reward, itemCells);
    ui.txt_names.text = (itemCells ?? [])
      .map(({ type, code }) => ItemConfiger.getItemNameByCode(code, type))
      .join(DynamicConfigData.Desc.descAuto357);
    this.setUpControls(() => (notLimit ? remaining : payable()));
    if (isNormalMax) this.setCount(remaining);
    ui.btn_max.addClickListener(() => this.setCount(payable()));
  }

  protected get price() {
    return this._args.costItem;
  }

  protected buy() {
    const { checkEnought, buyFun } = this._args;
    if (!checkEnought || ModelManager.PlayerModel.isCostEnough([this.total])) buyFun(this.count);
    this.closeView();
  }
}
