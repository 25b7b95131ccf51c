/*
 * Draws the windows for blessings, VIP level and the pack from the state in `BlessModel` and
 * `GiftModel` and from the configuration tables. A tap on a blessing only sends a request; the
 * display follows when the model dispatches `bless_change`. `BlessView` also refreshes the
 * blessings each second, because the time left changes without an event. `vip` supplies the VIP
 * window and the small VIP panel, so both show the same level.
 */
import { Dispatcher, LayerDepth, StringUtil } from "#core";
import {
  ActivityType,
  AttrbuteConfiger,
  AttrRow,
  BindManager,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  showComplete,
  showProgress,
  TimeLib,
  VideoPurpose,
  windowOf,
} from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";
import type { Part } from "#uikit";
import { BLESSING_IDS } from "./BlessModel";

/**
 * Tells whether the pack has been bought; a missing activity counts as not bought.
 */
const isForGood = () => !!ModelManager.GiftModel.getGiftActivityData(ActivityType.WishGift)?.isBuy;

function vip() {
  const { vipLevel, vipExp } = ModelManager.BlessModel;
  const { t_Vip } = DynamicConfigData;
  // Levels start at 0, so the highest is one less than the number of rows: with 11 rows, level 10
  // is "full".
  const fullCtrl = vipLevel >= Object.keys(t_Vip).length - 1 ? "full" : "rising";
  return { title: `VIP${vipLevel}`, exp: vipExp, row: t_Vip[vipLevel], fullCtrl } as const;
}

/** The three blessings, and the pack that keeps them active permanently. */
export class BlessView extends windowOf("Bless/BlessView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { BlessModel, PrivilegeModel } = ModelManager;
    const { ui } = this.ui.blessWin;
    BindManager.bindGiftPanel(ui.giftWin).setGiftType(ActivityType.WishGift);
    Dispatcher.dispatchEvent("openView_mark", "BlessView");
    for (const type of BLESSING_IDS) {
      const item = ui[`blessItem_${type}`];
      const activate = () => BlessModel.activeBless(type);
      // Blessings are numbered from 1, pages from 0.
      item.setPages({ kind: type - 1 });
      PrivilegeModel.setIconAd(item.ui.btn_video);
      item.ui.btn_video.ui.img_red.visible = false;
      item.ui.btn_video.addClickListener(() => {
        // Without this check, a second tap before the reply arrives would play another video for
        // the same activation. The check is per type, so a pending request for one blessing
        // doesn't block the others.
        if (!RPCReq.isPending("Wish_GetWish", { type }))
          SDKUtil.playVideo(VideoPurpose.Blessing, type, activate);
      });
      item.ui.btn_get.addClickListener(activate);
    }
    for (const button of [ui.btn_hint, ui.vipItem])
      button.addClickListener(() => ModuleUtil.openModule(ModuleId.Vip));
    ui.frame.ui.closeButton.addClickListener(() => this.closeView());
    // Moves the countdown and changes a blessing to "resting" when its time is up.
    this.schedule(() => this.updateUI(), 1);
    // Draws the window for the first time, since no event comes on opening.
    this.bless_change();
  }

  bless_change() {
    this.updateGiftHint();
    this.updateVip();
    this.updateUI();
  }

  gift_change(_event: string, type: ActivityType) {
    // Buying the pack changes the offer as well as the time shown, so the whole window is redrawn.
    if (type === ActivityType.WishGift) this.bless_change();
  }

  private updateUI() {
    for (const type of BLESSING_IDS) showBlessing(this.ui.blessWin.ui[`blessItem_${type}`], type);
  }

  private updateGiftHint() {
    const { ActivityModel, GiftModel } = ModelManager;
    // The pack is shown only while its activity exists and it hasn't been bought.
    const isOffered = ActivityModel.getActityByType(ActivityType.WishGift) && !GiftModel.hasBuyBlessGift();
    const giftCtrl = isOffered ? "offered" : "none";
    // The window and the part within it each have a controller of this name, and both must show
    // the same page.
    this.setPages({ giftCtrl });
    this.ui.blessWin.setPages({ giftCtrl });
  }

  private updateVip() {
    const { vipItem } = this.ui.blessWin.ui;
    const { title, row, fullCtrl } = vip();
    vipItem.setPages({ fullCtrl });
    vipItem.ui.txt_vip.text = title;
    vipItem.ui.list_attr.fill(row.att, ({ ui }, { id, value }) => {
      ui.txt_name.text = AttrbuteConfiger.getAttrName(id);
      ui.txt_value.text = AttrbuteConfiger.getAttrShowStr(id, value);
    });
  }
}

function showBlessing(item: Part<"Bless/Blessing">, type: number) {
  const { Desc, t_Wish, t_WishConst } = DynamicConfigData;
  const { ui } = item;
  const { level, exp, isFrist } = ModelManager.BlessModel.getWishData(type);
  const [isRunning, left] = ModelManager.BlessModel.getIsActive(type);
  // By type, then by level. The row must exist for the level that the server reports.
  const row = t_Wish[type][level];
  // Only the first attribute of the row is displayed.
  const [{ id, value }] = row.att;

  // "first" takes precedence over the time left, so the free activation is offered as long as the
  // record says so.
  item.setPages({ stateCtrl: isFrist ? "first" : isRunning ? "running" : "resting" });
  ui.txt_name.text = row.name;
  ui.txt_level.text = String(level);
  ui.txt_effect.text = AttrbuteConfiger.getAttrName(id);
  ui.txt_num.text = `+${AttrbuteConfiger.getAttrShowStr(id, value)}`;
  // This is how long an activation lasts, the same for each blessing; the text below it is what
  // remains of the current one.
  ui.txt_time.text = StringUtil.format(Desc.Bless_lasts, TimeLib.GetTimeFormatDay2(t_WishConst[0].time));
  ui.txt_timeLeft.text = isForGood() ? Desc.gift_noLimitTime : TimeLib.GetTimeFormatDay2(left);
  // Experience that reaches the row's limit is shown as "max" instead of as a fraction: at a limit
  // of 5, 4 shows progress and 5 is complete.
  if (exp >= row.exp) showComplete(ui.pg_exp, "max");
  else showProgress(ui.pg_exp, exp, row.exp);
}

export class VipView extends windowOf("Bless/VipView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { txt_vip, pg_exp, list_attr } = this.ui;
    const { title, exp, row, fullCtrl } = vip();
    // Undefined at the highest level, where no further row exists.
    const next = DynamicConfigData.t_Vip[row.level + 1]?.att;
    this.setPages({ fullCtrl });
    txt_vip.text = title;
    showProgress(pg_exp, exp, row.exp);
    // Pairs each attribute with its value at the next level, found by id and not by position.
    // `next` stays undefined at the highest level, or if the next row lacks that attribute.
    AttrRow.fill(
      list_attr,
      row.att.map((now) => ({ ...now, next: next?.find(({ id }) => id === now.id)?.value })),
    );
  }
}

/** Shows only the pack, not the blessings. Only patch scripts open this window. */
export class BlessGiftView extends windowOf("Gift/BlessGiftView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    BindManager.bindGiftPanel(this.ui.giftItem).setData(
      ModelManager.GiftModel.giftsOf(ActivityType.WishGift)[0],
    );
  }

  gift_change(_event: string, type: ActivityType) {
    // The event can also come without a purchase, so the window closes only if the pack has really
    // been bought.
    if (type === ActivityType.WishGift && isForGood()) this.closeView();
  }
}
