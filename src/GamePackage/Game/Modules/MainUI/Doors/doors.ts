import { ActivityType, type MainDoor, ModelManager, ModuleId, type ModuleName, MoneyUtil } from "#game";
import { host } from "#host";
import { AgentConfiger, LoginUtil, SDKUtil } from "#login";
import { LoadingConfig } from "../../../../../LoadingPackage/LoadingConfig";
import { values } from "../../../../../main/values";

const maySell = () => !SDKUtil.isIosReview();
const isRunning = (type: ActivityType) => ModelManager.ActivityModel.hasActivity(type);

const door = (module: ModuleName, title: MainDoor["title"], more: Partial<MainDoor> = {}): MainDoor => ({
  id: ModuleId[module].id,
  title,
  ...more,
});

/** The doors that the main screen brings along. */
export const ownDoors = [
  door("FuncPreview", "MainUI_FuncPreview", {
    redType: "V_FUNC_PREVIEW",
    checkShowFunc: () => !ModelManager.FuncPreviewModel.isAllCollected(),
  }),
  door("GuildActEnter", "MainUI_GuildActEnter"),
  door("HangUp", "MainUI_HangUp", {
    redType: "HangUp_Ad",
    checkShowFunc: () => ModelManager.ChapterModel.showMainUIButton,
  }),
  door("SurpriseGift", "MainUI_SurpriseGift", {
    checkShowFunc: () => ModelManager.GiftModel.getSurpriseGiftData().length > 0,
    leftTime: () => ModelManager.GiftModel.getSurpriseGiftLeftTime(),
  }),
  door("RankActivity", "MainUI_RankActivity", {
    redType: "M_ACTIVITY_RANK",
    checkShowFunc() {
      // Asking for the list renews the red dot.
      ModelManager.ActivityModel.getRankActivityInfoList();
      return maySell() && isRunning(ActivityType.ExchangeShop);
    },
  }),
  door("DailyTask", "MainUI_DailyTask", { redType: "V_DAILY_TASK", adType: "V_DAILY_TASK_AD" }),
  door("Facebook", "MainUI_Facebook", {
    redType: "M_FACEBOOK",
    checkShowFunc: () =>
      !SDKUtil.isVerifyApp() &&
      (LoadingConfig.isOverseasGame() || values.__AGENT_CODE__ === "test") &&
      LoginUtil.getFacebook() === 1,
  }),
  door("Recharge", "MainUI_Recharge", { checkShowFunc: maySell }),
  door("ActivityEnter", "MainUI_ActivityEnter", { redType: "V_ACTIVITY_ENTER", checkShowFunc: maySell }),
  door("GameClub", () => "游戏圈", {
    redType: "M_GAME_CLUB",
    checkShowFunc: () =>
      host.kind !== "bytedance" &&
      Object.keys(LoadingConfig.publicSetting?.data ?? {}).length > 0 &&
      AgentConfiger.showGameClub(),
  }),
  door("NewAccRecharge", "New_Acc_Recharge_Tab2", {
    redType: "V_NewAccRecharge",
    checkShowFunc: () =>
      maySell() && ModelManager.ActivityModel.getActityByModuleId(ModuleId.NewAccRecharge.id) !== null,
  }),
  door("OnSaleRecharge", "MainUI_OnSaleRecharge", {
    checkShowFunc: () => MoneyUtil.isBt() || LoadingConfig.isOverseasGame(),
  }),
  door("DayBuyView", "MainUI_DayBuyView", {
    redType: "V_ACTIVITY_117",
    checkShowFunc: () => maySell() && isRunning(ActivityType.SelectBuy),
  }),
];
