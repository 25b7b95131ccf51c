/*
 * Handles the server's pushes in methods that bear their names: it stores the data in the models
 * and then sends the client's own events. A login comes in steps: `Login_PlayerData` sets up the
 * player and the clock, `Login_PlayerDataEx` fills the features and checks which modules are open,
 * and `Login_PlayerDataFinished` announces the entry. Later pushes update money, level, statistics
 * and rewards. Rewards are shown at once or held by `PlayerModel` until `show_gameReward`.
 */
import {
  AssetFileCacheManager,
  Controller,
  Dispatcher,
  FileCacheManager,
  Scheduler,
  StringUtil,
  ViewManager,
} from "#core";
import { monotonicNow } from "#engine";
import {
  Alert,
  DateUtil,
  DynamicConfigData,
  GamePlayType,
  GlobalUtil,
  ItemConfiger,
  MathUtil,
  ModelManager,
  ModuleUtil,
  PlayerHeadUtil,
  RollTips,
} from "#game";
import { SdkOperation } from "#host";
import { SDKUtil } from "#login";
import { LoadingPHPUtil, PHPUtil } from "#net";

declare global {
  interface EventNames {
    /** `changed`: the currencies' types. `updateCode`: the reason. */
    money_change: [changed: Record<number, boolean>, updateCode?: number];
    player_updateRoleInfo: [
      role: { level: number; exp: number | string; beforeLevel: number; isUpgrade: boolean },
    ];
    /** Shows rewards that have been held back, of one `GamePlayType` or of all. */
    show_gameReward: [of?: { gamePlayType?: number }];
  }
}

/** Chosen by the server. */
enum RewardDisplay {
  Later = 0,
  Popup = 1,
  Toasts = 2,
}

/** `type` of toasts in `t_TipsContent`. */
const FADING_TIP = 1;
/** `code` in `t_TipsContent`. Announces a new hero, as `HeroShowView` does. */
const NEW_ROLE_TIP = 1;
/** Seconds. */
const ALERT_DELAY = 1;
const FIRST_ENTRY_KEY = "firstEnterGameToday";

/** Passes the player's data to the models, at login and when they change, and reports when the game can begin. */
export class PlayerController extends Controller {
  /** Types of currencies that have changed since the last "money_change". */
  private moneyChangeTb: Record<number, true> = {};

  override init() {
    PlayerHeadUtil.init();
  }

  /** The first part of the login data. */
  Login_PlayerData(_event: string, data: Pushes["Login_PlayerData"]) {
    const { PlayerModel, ServerTimeModel } = ModelManager;
    ModelManager.loginPlayerDataInit(data);
    // The report of a new character contains it.
    ServerTimeModel.setOpenDateTime(data.openDateMs);
    PlayerModel.handleLoginData(data);
    // `createMS` is read from the model, so the login data must have been handled before.
    ServerTimeModel.setCreateTime(PlayerModel.createMS);
    ServerTimeModel.setCurTimeZone(data.timeZone);
    // Adds the time since the data arrived. If they came at 5000 and are handled at 5300, the
    // clock starts 300 ms after `serverMs`.
    ServerTimeModel.startClock(data.serverMs + monotonicNow() - ModelManager.LoginModel.playerDataTime);
    // Taken from the clock that was started just above, so it can't move up.
    PlayerModel.loginTime = ServerTimeModel.getServerTime();
    ServerTimeModel.setClientOpenCrossTime(data.clientOpenCorssTime);
    Dispatcher.dispatchEvent("user_login_success");
  }

  /** The second part: the features' state. */
  Login_PlayerDataEx(_event: string, { baseData }: Pushes["Login_PlayerDataEx"]) {
    ModelManager.loginPlayerDataShare(baseData);
    ModelManager.loginPlayerDataFinish();
    ModuleUtil.checkModuleOpen(0, 0, true);
    // Set before the event, so that listeners already find the check finished.
    ModelManager.LoginModel.moduleCheckFinished = true;
    Dispatcher.dispatchEvent("ModuleOpen_CheckFinish");
    AssetFileCacheManager.start();
  }

  /** Sent at every login, but not when a lost connection is resumed. */
  Login_PlayerDataFinished() {
    const { LoginModel } = ModelManager;
    const today = String(DateUtil.getOppostieDays());
    if (FileCacheManager.getStringForKey(FIRST_ENTRY_KEY, "0") !== today) {
      FileCacheManager.setStringForKey(FIRST_ENTRY_KEY, today);
      // `public_enterGame` is sent below without a delay, so it comes before this event when both
      // are due.
      Scheduler.scheduleOnce(0.1, () => Dispatcher.dispatchEvent("public_firstEnterGameToday"));
    }
    // The flag stays set after the first entry, so a later push in the same session doesn't count
    // as entering again, though it can still begin a new day.
    if (!LoginModel.hadEnterGame) Dispatcher.dispatchEvent("public_enterGame");
    SDKUtil.recordRoleInfo(SdkOperation.SDK_RECORD_ENTER_SERVER);
    LoginModel.hadEnterGame = true;
  }

  /** Several pushes in a row cause one event, with the reason of the last. */
  Money_Update(_event: string, { moneyUpdateInfo, updateCode }: Pushes["Money_Update"]) {
    const { PlayerModel } = ModelManager;
    for (const { type, amount } of moneyUpdateInfo) {
      // Must be compared before the new amount is stored. An unchanged amount is not marked, but a
      // mark from an earlier push stays until the event is sent.
      if (!MathUtil.isBigEqual(PlayerModel.getMoneyByType(type), amount)) this.moneyChangeTb[type] = true;
      PlayerModel.updateMoney(type, amount);
    }
    GlobalUtil.delayCallOnce("PlayerController.Money_Update", () => {
      const changed = this.moneyChangeTb;
      // Emptied before the event goes out, so that changes made by its listeners are kept for the
      // next event.
      this.moneyChangeTb = {};
      Dispatcher.dispatchEvent("money_change", changed, updateCode);
    });
  }

  Attr_UpdateRoleInfo(_event: string, { level, exp }: Pushes["Attr_UpdateRoleInfo"]) {
    const { PlayerModel } = ModelManager;
    // Has to be read before the assignment below overwrites it; otherwise no rise would be
    // noticed.
    const beforeLevel = PlayerModel.level;
    const isUpgrade = level > beforeLevel;
    Object.assign(PlayerModel, { level, exp });
    LoadingPHPUtil.rpInfo.playerLevel = level;
    if (isUpgrade) {
      PHPUtil.updatePlayer();
      SDKUtil.recordRoleInfo(SdkOperation.SDK_RECORD_LEVEL_UPDATE);
      Dispatcher.dispatchEvent("player_levelUp");
      ModelManager.ActivityModel.refresh();
    }
    // Sent for every push, also when only the experience changed. Going from level 4 to 5 gives
    // `beforeLevel` 4 and `isUpgrade` true.
    Dispatcher.dispatchEvent("player_updateRoleInfo", { level, exp, beforeLevel, isUpgrade });
  }

  /** `MainTaskUpgradeView` shows held-back rewards when it closes. */
  Agent_PostGameRewardRes(_event: string, push: Pushes["Agent_PostGameRewardRes"]) {
    const { type, show, reward } = push;
    // The open window outweighs the server's choice, so rewards meant for a window or a toast are
    // held back too.
    if (show === RewardDisplay.Later || ViewManager.isOpenView("MainTaskUpgradeView")) {
      ModelManager.PlayerModel.set_awardData(push);
    } else if (show === RewardDisplay.Popup) {
      // Dropped for good, not held back: it isn't passed to the model.
      if (type === GamePlayType.Parking && !ViewManager.isShow("ParkingMainView")) return;
      RollTips.showReward(reward, null, null, null, push);
    } else if (show === RewardDisplay.Toasts) {
      // One toast for each reward. This `type` is the kind of resource and hides the push's
      // `type`, which is a `GamePlayType`.
      for (const { type, code, amount } of reward) {
        const name = ItemConfiger.getItemNameByCode(code, type);
        RollTips.show(StringUtil.format(DynamicConfigData.Desc.public_getReward, name, amount));
      }
    }
  }

  show_gameReward(_event: string, args?: { gamePlayType?: number }) {
    for (const held of ModelManager.PlayerModel.releaseRewards(args?.gamePlayType))
      RollTips.showReward(held.reward, null, null, null, held);
  }

  Player_TipsNotify(_event: string, { code, paramList = [] }: Pushes["Player_TipsNotify"]) {
    const tip = DynamicConfigData.t_TipsContent[code];
    // Codes that the table doesn't know are ignored.
    if (!tip) return;
    if (tip.type === FADING_TIP) return RollTips.show(StringUtil.formatForArray(tip.content, paramList));
    if (code === NEW_ROLE_TIP && ViewManager.isOpenView("HeroShowView")) return;
    const alert = () => {
      ModelManager.PlayerModel.TipsNotifyId = Alert.show(tip.content) ?? false;
    };
    // The text is the key, so copies of a notice that arrive within the delay open one alert,
    // while notices with different texts don't replace each other.
    GlobalUtil.delayCallOnce(tip.content, alert, this, ALERT_DELAY);
  }

  Stat_Update(_event: string, { type, value }: Pushes["Stat_Update"]) {
    ModelManager.PlayerModel.updateStat(type, value);
  }

  DailyStat_Update(_event: string, { type, value }: Pushes["DailyStat_Update"]) {
    ModelManager.PlayerModel.updateDailyStat(type, value);
  }

  DailyStat_Reset(_event: string, { data }: Pushes["DailyStat_Reset"]) {
    // Sets just the statistics listed in `data`; the others are not touched here.
    for (const { type, value } of data) ModelManager.PlayerModel.updateDailyStat(type, value);
  }

  Bag_HeadBorder_Update(_event: string, { headBorder }: Pushes["Bag_HeadBorder_Update"]) {
    ModelManager.PlayerModel.headBorder = headBorder;
    Dispatcher.dispatchEvent("player_headreset");
  }

  GamePlay_Modules_Title_Change(_event: string, { id }: Pushes["GamePlay_Modules_Title_Change"]) {
    ModelManager.PlayerModel.designation = id ?? 0;
  }

  /** `idList`: all modules that the server keeps closed. */
  Player_CloseClientModule(_event: string, { idList }: Pushes["Player_CloseClientModule"]) {
    // The list is stored before the event, so that listeners check against the new one.
    ModuleUtil.setCloseModuleId(idList);
    Dispatcher.dispatchEvent("module_check");
  }

  Player_UpdateMaxCombat(_event: string, { gamePlayType, updateValue }: Pushes["Player_UpdateMaxCombat"]) {
    console.log(`the highest power in ${gamePlayType} is now ${updateValue}`);
  }
}
