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
     * The player's career (class) has changed or, without `transfer`, has arrived at login. `transfer`: the old and the
     * new one after a promotion, false after a reset.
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
/** Stands for the game mode if a reward's push names none. */
const ANY_SENDER = 1000000;
/** The platform's statistics record logins on these days. Day 1 is the day of the character's creation. */
const TRACKED_DAYS = [2, 3, 5, 7];

/** Inherits money and purchases from `PlayerWallet`. */
export class PlayerModel extends PlayerAppearances {
  userid = 0;
  username = "";
  sex = SexType.No;
  private chosenHead = "0";
  renameTimes = 0;
  modifySexTimes = 0;
  /** When the character was created; -1 before the login. */
  createMS = -1;
  /** Until when the player is muted, in milliseconds of the server's time. */
  banChatTime = 0;
  cityId = 0;
  province = 0;
  /** Before this login, in seconds. */
  totalOnlineTime = 0;
  todayOnlineTime = 0;
  /** In seconds of the server's time. */
  loginTime = 0;
  level = 1;
  exp = 1;
  headBorder = PLAIN_FRAME;
  chatBubble = PLAIN_BUBBLE;
  /** Id of the title next to the player's name. */
  designation = 0;
  career?: Records["CareerRecord"];
  /** The alert with the server's last notice. */
  TipsNotifyId: AlertHandle | false = false;
  /** For testers: frames around figures. Nothing in the client reads it. */
  lihuiDebugMode = false;
  private heldRewards: RewardPush[] = [];

  /** The avatar's name. `PlayerHeadUtil.getUserHead` makes a path of it. */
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

  /** Links can lead to the small games. They don't open again after a reconnect. */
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

  /** Some modules unlock on a certain day. */
  serverTime_crossDay() {
    this.todayOnlineTime = 0;
    Dispatcher.dispatchEvent("module_check");
  }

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

  /** @published */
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

  /** To the first one. */
  reqCareerReset() {
    RPCReq.send("Career_Reset", {}, ({ careerId }) => {
      RollTips.show(DynamicConfigData.Desc.career_tip1);
      if (this.career) this.career.careerId = careerId;
      this.careerRedCheck();
      Dispatcher.dispatchEvent("update_careerInfo", false);
    });
  }

  reqRename(name: string, onFailed?: () => void) {
    const onRenamed = ({ renameTimes }: ReplyBody<"Player_Rename">) => {
      this.applyChanges({ username: name, renameTimes });
      RollTips.show(DynamicConfigData.Desc.player_changesuccess);
      SDKUtil.recordRoleInfo(SdkOperation.SDK_RECORD_LEVEL_UPDATE);
    };
    RPCReq.sendOrUndo("Player_Rename", { name }, onRenamed, onFailed);
  }

  reqFirstName(name: string, sex: SexType, onNamed: () => void, onRefused: OnError) {
    const onReply = () => {
      this.applyChanges({ username: name, sex, renameTimes: 1 });
      onNamed();
    };
    RPCReq.sendOrder("Player_SetFirstName", { name, sex }, onReply, onRefused);
  }

  /** The server may keep the player's current name. */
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

  /** Also updates everything that displays them, such as the server list. */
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

  /** Holds a reward back, to be shown later. `false` deletes those that belong to no game mode. */
  set_awardData(push: RewardPush | false) {
    if (push) this.heldRewards.push({ ...push, type: push.type || ANY_SENDER });
    else this.heldRewards = this.heldRewards.filter(({ type }) => type !== ANY_SENDER);
  }

  /** `type`: a `GamePlayType`. */
  get_awardData(type?: number) {
    return this.heldRewards.findLast((held) => held.type === (type || ANY_SENDER));
  }

  releaseRewards(type?: number) {
    const isMeant = (held: RewardPush) => !type || held.type === type;
    const released = this.heldRewards.filter(isMeant);
    this.heldRewards = this.heldRewards.filter((held) => !isMeant(held));
    return released;
  }

  /** Other players' only. If several profiles were tapped on a slow connection, only the last one opens. */
  openPlayerInfo(serverId?: number, playerId?: number) {
    if (!serverId || !playerId || playerId < 0 || playerId === this.userid) return;
    RPCReq.sendNow("Player_GetPlayerPanelInfos", { serverId, playerId }, ({ panelData }) => {
      if (RPCReq.isPending("Player_GetPlayerPanelInfos")) return;
      if (panelData?.baseInfo)
        ViewManager.open("PlayerInfoView", { ...panelData, baseInfo: panelData.baseInfo });
      else RollTips.show(`${DynamicConfigData.Desc.descAuto125}125`);
    });
  }

  getRobotMiniPlayerByConfig(playerId: number): Records["PPublic_MiniPlayerInfo"] {
    const { name, level, power, career } = DynamicConfigData.t_TeamRobot?.[playerId] ?? {};
    return { playerId, name, level, combat: power, career };
  }

  /** Asks for permission to send messages through the platform. */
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
      // Servers that don't allow test commands refuse them all.
      () => false,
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
