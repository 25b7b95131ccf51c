/*
 * Combines recharge offers, battle passes and privileges in one tabbed window, and defines the
 * pages for the first two. The window chooses its tabs once, in `init`, from what
 * `ActivityEnterModel` lists at that moment; the pages ask the model again in each of their update
 * methods and refill their rows. A tap on a row opens the module named by the activity's
 * `moduleOpen`. The page for passes also shows those that are still locked, in a second list whose
 * places continue after the open ones.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  ActivityType,
  DynamicConfigData,
  ItemCell,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyUtil,
  RedManager,
  type Tab,
  type TabArgs,
  tabbedWindowOf,
  tabPageOf,
} from "#game";
import type { Part, UIObject } from "#uikit";
import type { Gift } from "../Gift/GiftOffers";
import { battlePassOf } from "../WarOrder/battlePasses";

const BANNERS = "UI/Activity/WarOrderChapter/";

const tab = (page: string, red: Tab["red"], title: keyof Texts): Tab => ({
  page,
  red,
  title,
  btData: { title1: DynamicConfigData.Desc[title] },
});

export class ActivityEnterView extends tabbedWindowOf("ActivityEnter/ActivityEnterView") {
  override _rootDepth = LayerDepth.PopWindow;
  override isSkipCostBar = true;

  /**
   * Writes the tabs and the starting page into the caller's `args`. The last tab is added without
   * a condition, so `viewData[0]` exists. If a caller asks for "WarOrderMainView" while there are
   * no passes, the window starts on the offers, or on "PrivilegeMainView" if there are none of
   * those either.
   */
  override init(args: TabArgs) {
    const model = ModelManager.ActivityEnterModel;
    const hasOffers = model.getRechargeActMainViewData().length > 0;
    const hasPasses = model.getWarOrderMainViewData().length > 0;
    args.viewData = [
      ...(hasOffers ? [tab("RechargeActMainView", "V_ACTIVITY_RECHARGE", "activityEnter_txt3")] : []),
      ...(hasPasses ? [tab("WarOrderMainView", "V_ACTIVITY_Waroder", "activityEnter_txt2")] : []),
      tab("PrivilegeMainView", "V_ACTIVITY_20", "activityEnter_txt1"),
    ];
    const isThere = args.viewData.some(({ page }) => page === args.page);
    if (!isThere) args.page = args.viewData[0].page;
  }

  override _initUI() {
    this._pageNode = this.ui.content;
    this.ui.bgLoader.url = "UI/ActivityEnter/wall.png";
  }
}

/**
 * Keyed by the activity types that `getRechargeActMainViewData` asks for. A type added there needs
 * a picture here, or its banner gets an empty `url`.
 */
const OFFERS: Partial<Record<number, string>> = {
  [ActivityType.AccRecharge]: `${BANNERS}banner_waroder4.png`,
  [ActivityType.DayGift]: `${BANNERS}dayGift.png`,
  [ActivityType.WeekGift]: "UI/ActivityEnter/weekGifts.png",
  [ActivityType.NewAccRecharge]: "UI/AccRecharge/stairs.png",
  [ActivityType.SelectBuy]: "UI/ActTreasure/pedlar.png",
};

/** Daily and weekly offers, and events that last a few days. */
export class RechargeActMainView extends tabPageOf("ActivityEnter/RechargeActMainView") {
  override _initUI() {
    this.activity_update();
  }

  DayGift_Update() {
    this.activity_update();
  }

  activity_update() {
    const { AccRecharge_desc9, AccRecharge_desc10, activityEnter_weekly } = DynamicConfigData.Desc;
    // Functions, so that a text is only made for a type that is listed. A type without an entry
    // gets an empty text, which also selects the page "none" of `promise`.
    const benefitTexts: Partial<Record<number, () => string>> = {
      [ActivityType.AccRecharge]: () => StringUtil.format(AccRecharge_desc9, dailySum()),
      [ActivityType.DayGift]: () => AccRecharge_desc10,
      [ActivityType.WeekGift]: () => activityEnter_weekly,
    };
    const offers = ModelManager.ActivityEnterModel.getRechargeActMainViewData();
    this.ui.list_info.fill(offers, (row, { type, name = "", showContent }) => {
      const benefitText = benefitTexts[type]?.() ?? "";
      row.setPages({
        discountCtrl: showContent.discount ? "some" : "none",
        timeCtrl: "yes",
        promise: benefitText ? "some" : "none",
      });
      row.ui.txt_discount.text = `${showContent.discount}%`;
      row.ui.bannerLoader.url = OFFERS[type] ?? "";
      const { lbl_title, plate, txt_name } = row.ui;
      txt_name.text = name;
      lbl_title.text = benefitText;
      // The plate mustn't cover the goods beside it.
      plate.width = Math.min(lbl_title.textWidth, lbl_title.width) + 2 * (lbl_title.x - plate.x);
      openOnTap(row, showContent.moduleOpen);
      RedManager.register(`V_ACTIVITY_${type}`, row.ui.img_red);
      // The free gift is the first entry of the first list. Other types need the nested `[[]]`: it
      // leaves `free` undefined, whereas a plain `[]` would make the inner destructuring throw.
      const [[free]] = type === ActivityType.DayGift ? ModelManager.DayGiftModel.getGiftData() : [[]];
      const { desk } = row.ui;
      row.setPages({ merchant: free ? "there" : "none" });
      // Makes room for the desk: if it starts at y 180 and is 120 high, the row becomes 300 high.
      // A row without a free gift gets its original height.
      row.height = free ? desk.y + desk.height : row.sourceHeight;
      if (free) showFreeGift(desk, free.config);
    });
  }
}

function showFreeGift(desk: Part<"ActivityEnter/MerchantDesk">, gift: Gift) {
  const { btn_claim, list_reward, txt_name } = desk.ui;
  desk.setPages({ gift: ModelManager.DayGiftModel.isSoldOut(gift.id) ? "taken" : "ready" });
  txt_name.text = gift.name;
  ItemCell.fill(list_reward, gift.reward);
  btn_claim.addClickListener((tap) => {
    // Otherwise the row would open the window with the daily gifts.
    tap.stopPropagation();
    ModelManager.GiftModel.buy(gift, 1);
  });
}

/** What a player must spend in a day for a reward. */
function dailySum() {
  const { amount, newPrice } = DynamicConfigData.t_AccRechargeGiftConst[0];
  return MoneyUtil.getMoneyNumByBlue(MoneyUtil.getPrice(amount, newPrice));
}

function openOnTap(row: UIObject, module = 0) {
  row.addClickListener(() => ModuleUtil.openModule(module));
}

/** The chapter pass isn't listed: its picture is the default. */
const PAINTINGS: Partial<Record<number, string>> = {
  [ModuleId.WarOrder.id]: "WarOrder",
  [ModuleId.WarOrderPata.id]: "banner_pata1",
  [ModuleId.WarOrder2.id]: "WarOrder2",
  [ModuleId.LevelWarOrder.id]: "LevelWarOrder",
  [ModuleId.FurnaceWarOrder.id]: "FurnaceWarOrder",
  [ModuleId.BattleFlagFund.id]: "BattleFlagFund",
  [ModuleId.TreasureFund.id]: "TreasureFund",
  [ModuleId.WarriorWarOrder.id]: "WarriorWarOrder",
};

/**
 * A missing module counts as 0 and, like any other module without an entry, gets the chapter
 * pass's picture.
 */
const paintingOf = (module = 0) => `${BANNERS}${PAINTINGS[module] ?? "banner_chapter1"}.png`;

type PassModule = (typeof DynamicConfigData.t_module)[number];

/**
 * The passes that are still locked, the nearest first. `WarOrderActivity` is added by hand because
 * it has no entry in `PAINTINGS`, whose keys supply the other ids.
 */
function comingPasses() {
  // The smallest `val` decides: conditions with 30 and 12 put a pass before one with 20. Without
  // conditions, `Math.min` gives Infinity and the pass goes to the end.
  const soonest = ({ condition = [] }: PassModule) => Math.min(...condition.map(({ val }) => val));
  return [...Object.keys(PAINTINGS).map(Number), ModuleId.WarOrderActivity.id]
    .filter((id) => !ModuleUtil.isOpen(id))
    .map((id) => DynamicConfigData.t_module[id])
    .sort((a, b) => soonest(a) - soonest(b));
}

/** Battle passes as paintings on a wall. */
export class WarOrderMainView extends tabPageOf("ActivityEnter/WarOrderMainView") {
  override _initUI() {
    this.refreshUiWarOrder_Enter();
  }

  /**
   * Refills both lists from the same state, because a pass that is unlocked must leave
   * `list_coming` as it enters `list_info`.
   */
  refreshUiWarOrder_Enter() {
    const passes = ModelManager.ActivityEnterModel.getWarOrderMainViewData();
    this.showComing(passes.length);
    this.ui.list_info.fill(passes, (row, { type, name, showContent }) => {
      // A type without a battle pass still gets its row, with no progress text and an empty bar.
      const pass = battlePassOf(type);
      row.setPages({ timeCtrl: "yes" });
      row.ui.bannerLoader.url = paintingOf(showContent.moduleOpen);
      row.ui.txt_name.text = name ?? "";
      row.ui.txt_standing.text = pass?.getProgressText() ?? "";
      // The value is a fraction, so a full bar is 1.
      row.ui.progress.max = 1;
      row.ui.progress.value = pass?.getProgressFraction() ?? 0;
      RedManager.register(`V_ACTIVITY_${type}`, row.ui.img_red);
      row.addClickListener(() => {
        row.play("swing");
        ModuleUtil.openModule(showContent.moduleOpen ?? 0);
      });
    });
  }

  /** `list_info` shows the open passes: their places stay empty here. */
  private showComing(openCount: number) {
    // With two open passes and three locked ones, the list has five places, and the first two stay
    // blank. Without these blanks, the locked passes would start at the first place, where an open
    // one is shown.
    const places = [...Array(openCount).fill(undefined), ...comingPasses()];
    this.ui.list_coming.fill(places, ({ ui }, pass?: PassModule) => {
      // Also called for the blank places, where `pass` is undefined.
      const [when] = ModuleUtil.getConditionTip2(pass);
      ui.bannerLoader.url = pass ? paintingOf(pass.id) : "";
      ui.txt_name.text = pass?.name ?? "";
      ui.txt_when.text = when ? when + DynamicConfigData.Desc.moduleOpen_tips0 : "";
    });
  }

  override _onUIShowAgain() {
    this.refreshUiWarOrder_Enter();
  }

  // A pass may end, or the player may progress in it, while another window covers the page.

  activity_update() {
    this.refreshUiWarOrder_Enter();
  }

  chapter_up() {
    this.refreshUiWarOrder_Enter();
  }

  WarOrderActivityView_update() {
    this.refreshUiWarOrder_Enter();
  }

  warOrderView_updateReward() {
    this.refreshUiWarOrder_Enter();
  }
}
