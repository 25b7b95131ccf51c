import { Dispatcher, FileCacheManager, ViewManager } from "#core";
import {
  Alert,
  type AlertHandle,
  ConstConfiger,
  DynamicConfigData,
  EntityAttribute,
  FIRST_CAREER,
  ModelManager,
  RedManager,
  RollTips,
  SexType,
  serverTime,
  startGuideOnce,
  type WXSubscribeType,
} from "#game";
import { SdkOperation } from "#host";
import { SDKUtil } from "#login";
import { LoadingPHPUtil, type OnError, PHPUtil, type ReplyBody, RPCReq } from "#net";
import { AppConfig } from "../../../../main/AppConfig";
import { findPlayerCity } from "./findPlayerCity";
import { PlayerAppearances } from "./PlayerAppearances";
import { headPictureOf } from "./sharedWithServer";

declare global {
  interface EventNames {
    elixir_redCheck: [];
    /**
     * The player's career (class) has changed. `transfer` has the old and the new one after a promotion, and is false
     * after a reset.
     */
    update_careerInfo: [transfer?: { isUp: boolean; fromCareer: number; toCareer: number } | false];
  }
  interface Models {
    PlayerModel: PlayerModel;
  }
}

type RewardPush = Pushes["Agent_PostGameRewardRes"];

const PLAIN_FRAME = 90000001;
const PLAIN_BUBBLE = 90800001;
/** Key under which a reward is held back if its push message names no game mode. */
const ANY_SENDER = 1000000;
/** Days on which the platform's statistics record a login. Day 1 is the day of the character's creation. */
const TRACKED_DAYS = [2, 3, 5, 7];

/** The player's own data. `PlayerWallet` adds money and purchases, `PlayerAppearances` the appearance. */
export class PlayerModel extends PlayerAppearances {
  userid = 0;
  username = "";
  sex = SexType.No;
  private chosenHead = "0";
  renameTimes = 0;
  modifySexTimes = 0;
  /** When the character was created, in milliseconds since 1970; -1 before the login. */
  createMS = -1;
  /** Until when the player is muted in the chat, in milliseconds of the server's time. */
  banChatTime = 0;
  cityId = 0;
  province = 0;
  /** Total time online before this login, in seconds. */
  totalOnlineTime = 0;
  todayOnlineTime = 0;
  /** When the player logged in, in seconds of the server's time. */
  loginTime = 0;
  level = 1;
  exp = 1;
  headBorder = PLAIN_FRAME;
  chatBubble = PLAIN_BUBBLE;
  /** Id of the title that the player wears next to their name. */
  designation = 0;
  career?: Records["CareerRecord"];
  /** The open alert with the server's last notice; false if there is none. */
  TipsNotifyId: AlertHandle | false = false;
  /** Whether a tester wants frames around figures; used by patch scripts. */
  lihuiDebugMode = false;
  /** Rewards that are held back, to be shown later. */
  private heldRewards: RewardPush[] = [];

  /** The player's picture as others see it; see `PlayerHeadUtil.getUserHead`. */
  get head() {
    return headPictureOf(this.chosenHead, this.sex);
  }
  set head(head: string) {
    this.chosenHead = head;
  }

  override excludebindMapFun() {
    return { set_awardData: true, get_awardData: true };
  }

  handleLoginData({ baseData: data, todayOnlineTime }: Pushes["Login_PlayerData"]) {
    const { LoginModel } = ModelManager;
    const role = data.role?.roleData[data.role.id];
    LoginModel.unit_serverIdFromServer = data.serverId ?? 0;
    this.userid = data.playerId ?? 0;
    this.username = data.name || ConstConfiger.getValueStrByKey("InitialName");
    Object.assign(LoadingPHPUtil.rpInfo, { userId: this.userid, roleName: this.username });
    FileCacheManager.userid = this.userid;
    this.renameTimes = data.renameTimes ?? 0;
    this.modifySexTimes = data.modifySexTimes ?? 0;
    this.useAppearance = data.useAppearance ?? {};
    this.createMS = data.createMS ?? this.createMS;
    this.totalOnlineTime = data.totalOnlineTime ?? 0;
    this.todayOnlineTime = todayOnlineTime ?? 0;
    this.banChatTime = data.banChatTime ?? 0;
    this.head = data.head || "0";
    this.sex = data.sex ?? SexType.No;
    this.cityId = data.cityId || 0;
    this.province = data.province || 0;
    this.level = role?.level ?? this.level;
    this.exp = role?.exp ?? this.exp;
    this.updateLv();
    this.headBorder = data.headBorder || PLAIN_FRAME;
    this.chatBubble = data.chatBubble || PLAIN_BUBBLE;
    this.designation = data.title ?? 0;
    this.moneyArr = {};
    for (const { type, amount } of Object.values(data.d_money ?? {})) this.updateMoney(type, amount);

    if (data.createMS !== undefined && !this.renameTimes && LoginModel.isNewRole) {
      PHPUtil.updatePlayer();
      SDKUtil.recordRoleInfo(SdkOperation.SDK_RECORD_CREATE_ROLE);
    }
    this.redCheck();
    if (!this.cityId) findPlayerCity((city) => Object.assign(this, city));
    Dispatcher.dispatchEvent("login_player_data");
  }

  /** Opens the small games for players who come by a link to them, but not after a reconnect. */
  user_login_success() {
    if (AppConfig.getUrlParam("sgame") === "1" && !ModelManager.LoginModel.hadEnterGame)
      ViewManager.open("SGameEnterView");
  }

  loginPlayerDataShare(data: Records["PlayerBaseData"]) {
    this.updateCareer(data.career);
    this.setStat(data.stat);
    this.setFashion(data.fashionable);
    this.setDailyStat(data.dailyStat);
    this.updateRechargeStat(data.rechargeStat);
    this.updateAppearance(data.appearance);
    this.eventTrack();
  }

  /** A new day has begun: today's time online starts at 0, and modules that unlock on a certain day are checked. */
  serverTime_crossDay() {
    this.todayOnlineTime = 0;
    Dispatcher.dispatchEvent("module_check");
  }

  /** Push: the player's level or experience has changed. */
  Player_SendPlayerSingleAttr(_event: string, { type, val }: Pushes["Player_SendPlayerSingleAttr"]) {
    if (type === EntityAttribute.PlayerExp) {
      this.exp = val;
      Dispatcher.dispatchEvent("player_updateExp");
    } else if (type === EntityAttribute.PlayerLevel) {
      this.level = val;
      this.updateLv();
      Dispatcher.dispatchEvent("module_check");
      Dispatcher.dispatchEvent("player_updateLevel");
      startGuideOnce(`level${val}`);
      SDKUtil.recordRoleInfo(SdkOperation.SDK_RECORD_LEVEL_UPDATE);
    }
  }

  updateLv() {
    LoadingPHPUtil.rpInfo.playerLevel = this.level;
    this.careerRedCheck();
  }

  /** Returns the player's total time online, in seconds. */
  getTotalOnlineTime() {
    return this.totalOnlineTime + this.secondsSinceLogin();
  }

  getTodayOnlineTime() {
    return (
      this.todayOnlineTime +
      Math.min(ModelManager.ServerTimeModel.getTodaySeconds(), this.secondsSinceLogin())
    );
  }

  getCareerId() {
    return this.career?.careerId ?? FIRST_CAREER;
  }

  updateCareer(career?: Records["CareerRecord"]) {
    this.career = career;
    this.careerRedCheck();
    Dispatcher.dispatchEvent("update_careerInfo");
  }

  /** Checks the red dot of the elixirs. @published */
  elixirRedCheck() {
    Dispatcher.dispatchEvent("elixir_redCheck");
  }

  careerRedCheck() {
    if (!this.career) return;
    const { t_Career } = DynamicConfigData;
    const next = t_Career[t_Career[this.career.careerId]?.next[0]];
    RedManager.updateValue("M_CareerUpgrade", !!next && this.level >= next.transferLv);
  }

  reqCareerTransfer(id: number) {
    RPCReq.send("Career_Transfer", { id }, ({ careerId }) => {
      if (!this.career) return;
      const fromCareer = this.career.careerId;
      this.career.careerId = careerId;
      this.careerRedCheck();
      Dispatcher.dispatchEvent("update_careerInfo", { isUp: true, fromCareer, toCareer: careerId });
    });
  }

  /** Resets the player's career to the first one. */
  reqCareerReset() {
    RPCReq.send("Career_Reset", {}, ({ careerId }) => {
      RollTips.show(DynamicConfigData.Desc.career_tip1);
      if (this.career) this.career.careerId = careerId;
      this.careerRedCheck();
      Dispatcher.dispatchEvent("update_careerInfo", false);
    });
  }

  // Name, sex and picture

  /** Renames the character. `onFailed` is called if the name didn't change. */
  reqRename(name: string, onFailed?: () => void) {
    const onRenamed = ({ renameTimes }: ReplyBody<"Player_Rename">) => {
      this.applyChanges({ username: name, renameTimes });
      RollTips.show(DynamicConfigData.Desc.player_changesuccess);
      SDKUtil.recordRoleInfo(SdkOperation.SDK_RECORD_LEVEL_UPDATE);
    };
    RPCReq.sendOrUndo("Player_Rename", { name }, onRenamed, onFailed);
  }

  /** Sets a new player's first name and sex. */
  reqFirstName(name: string, sex: SexType, onNamed: () => void, onRefused: OnError) {
    const onReply = () => {
      this.applyChanges({ username: name, sex, renameTimes: 1 });
      onNamed();
    };
    RPCReq.sendOrder("Player_SetFirstName", { name, sex }, onReply, onRefused);
  }

  /** Takes over the name and picture of the player's platform account. */
  reqPlatformIdentity(name: string, head: string, onTaken?: () => void) {
    RPCReq.sendNow("Player_SetPlayerInfo", { name, head }, (reply) => {
      const username = reply.name ?? name;
      const usedFreeChange = this.renameTimes === 1 && username !== this.username;
      this.applyChanges({ username, head, ...(usedFreeChange && { renameTimes: 2 }) });
      onTaken?.();
    });
  }

  reqModifySex(sex: SexType, onChanged: () => void) {
    RPCReq.sendOrder("Player_ModifySex", { sex }, ({ modifySexTimes }) => {
      RollTips.show(DynamicConfigData.Desc.player_resexcode3);
      this.applyChanges({ sex, modifySexTimes });
      onChanged();
    });
  }

  /** Changes the player's data in the client, and updates everything that displays them, such as the server list. */
  private applyChanges(
    changes: Partial<Pick<PlayerModel, "username" | "head" | "sex" | "renameTimes" | "modifySexTimes">>,
  ) {
    Object.assign(this, changes);
    LoadingPHPUtil.rpInfo.roleName = this.username;
    PHPUtil.updatePlayer();
    if ("username" in changes) Dispatcher.dispatchEvent("player_updateName");
    if ("head" in changes) Dispatcher.dispatchEvent("update_myHead");
    if ("sex" in changes) Dispatcher.dispatchEvent("PlayerSetting_SexUpdate");
  }

  /**
   * Holds a reward back, to be shown later. With `false`, deletes the held-back rewards that belong to no game mode.
   */
  set_awardData(push: RewardPush | false) {
    if (push) this.heldRewards.push({ ...push, type: push.type || ANY_SENDER });
    else this.heldRewards = this.heldRewards.filter(({ type }) => type !== ANY_SENDER);
  }

  /** Returns the latest held-back reward of a game mode (`GamePlayType`). */
  get_awardData(type?: number) {
    return this.heldRewards.findLast((held) => held.type === (type || ANY_SENDER));
  }

  /** Removes and returns the held-back rewards, of one game mode or of all. */
  releaseRewards(type?: number) {
    const isMeant = (held: RewardPush) => !type || held.type === type;
    const released = this.heldRewards.filter(isMeant);
    this.heldRewards = this.heldRewards.filter((held) => !isMeant(held));
    return released;
  }

  /** Opens another player's profile. If several were tapped on a slow connection, only the last one opens. */
  openPlayerInfo(serverId?: number, playerId?: number) {
    if (!serverId || !playerId || playerId < 0) return;
    RPCReq.sendNow("Player_GetPlayerPanelInfos", { serverId, playerId }, ({ panelData }) => {
      if (RPCReq.isPending("Player_GetPlayerPanelInfos")) return;
      if (panelData?.baseInfo)
        ViewManager.open("PlayerInfoView", { ...panelData, baseInfo: panelData.baseInfo });
      else RollTips.show(`${DynamicConfigData.Desc.descAuto125}125`);
    });
  }

  /** Returns the data of a computer-controlled team member. */
  getRobotMiniPlayerByConfig(playerId: number): Records["PPublic_MiniPlayerInfo"] {
    const { name, level, power, career } = DynamicConfigData.t_TeamRobot?.[playerId] ?? {};
    return { playerId, name, level, combat: power, career };
  }

  /** Asks for permission to send the player a message through the platform, at most once a day for each type. */
  wxSubscrip(type: WXSubscribeType) {
    const key = `Subscrip_Today${type}`;
    if (!Alert.shouldTodayAlert(key)) return;
    SDKUtil.wxSubscrip(type);
    Alert.setTodayNoAlert(key);
  }

  /** Sends a test command: its `TestType`, three numbers, and a text in the fourth or fifth place. */
  sendProtocol(command: { type: number | string; [place: number]: number | string | undefined }) {
    const [value1, value2, value3] = [1, 2, 3].map((place) => Math.trunc(Number(command[place])) || 0);
    const msg = String(command[5] ?? "") || String(command[4] ?? "");
    RPCReq.send(
      "Test_Cmd",
      { type: Number(command.type), value1, value2, value3, msg },
      (reply) => RollTips.show(reply.ret === 0 ? DynamicConfigData.Desc.card_TestCmdSucStr : reply.msg),
      // Ignore errors of test commands: servers that don't allow them refuse them all.
      () => {},
    );
  }

  eventTrack() {
    const day = ModelManager.ServerTimeModel.getCreateDay() + 1;
    const key = `trackedLoginDay${day}`;
    if (!TRACKED_DAYS.includes(day) || FileCacheManager.getBoolForKey(key, false)) return;
    SDKUtil.eventTrack(`complete_${day}_day`);
    FileCacheManager.setBoolForKey(key, true);
  }

  private secondsSinceLogin() {
    return this.loginTime ? serverTime() - this.loginTime : 0;
  }
}
