// What the player is asked before vouchers, silver notes or coupons are taken.
import { LayerDepth, StringUtil } from "#core";
import {
  Alert,
  CodeType,
  CountChooser,
  DynamicConfigData,
  type EventPopupArgs,
  ItemCell,
  ItemConfiger,
  ModelManager,
  type ResEntry,
  windowOf,
} from "#game";
import type { PayInfo } from "./RechargeModel";

/** Unless the player can pay for all that are left. */
const MOST_AT_ONCE = 999;

/** Vouchers or silver notes, or real money after all? */
export class InnerPayView extends windowOf("InnerPay/InnerPayView") {
  /** `noFunc` buys the same for real money. */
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

/** Really spend the coupons? The player may silence it for the day. */
export class OnSaleAlertView extends windowOf("Shop/OnSaleAlertView") {
  declare _args: EventPopupArgs & {
    text: string;
    /** What is held and what is needed, beside `iconUrl`. */
    numStr: string;
    iconUrl: string;
    buyNum: number;
    /** The key under which it is silenced. */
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

/** How many of a gift? Never more than are left. */
export class OnSaleBuyItemView extends CountChooser {
  declare _args: EventPopupArgs & {
    costItem: ResEntry;
    maxConfigBuyNum: number;
    buyItemTimes?: number;
    itemCells?: readonly ResEntry[];
    title?: string;
    /** On the button, in place of 购买. */
    okTitle?: string;
    /** The count may go beyond what the player can pay for. */
    notLimit?: boolean;
    /** A button chooses all that the player can pay for. */
    showMax?: boolean;
    /** The count begins at its highest. */
    isNormalMax?: boolean;
    /** A player who is short hears of it, and buys nothing. */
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
      return remaining <= affordable ? remaining : Math.min(affordable, MOST_AT_ONCE);
    };
    if (title) ui.frame.text = title;
    if (okTitle) ui.btn_ok.text = okTitle;
    this.setPages({ rewardType: "several", typeCtrl: showMax ? "max" : "plain" });
    ItemCell.fill(ui.list_reward, itemCells);
    ui.txt_names.text = (itemCells ?? [])
      .map(({ type, code }) => ItemConfiger.getItemNameByCode(code, type))
      .join(DynamicConfigData.Desc.descAuto357);
    this.offer(() => (notLimit ? remaining : payable()));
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
