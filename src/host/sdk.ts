/**
 * The interface between the client and the SDK of the host (login, payment, statistics). In a native shell these calls
 * go to the shell's classes; elsewhere to global functions, set by the page or, in mini-games, by `SdkPackage`.
 */
export interface SdkFunctions {
  sdkInit(): void;
  sdkLogin(): void;
  sdkLogout(): void;
  sdkPay(order: SdkPayRecord): void;
  extraAPI(operation: SdkOperation, data?: any): void;
  /** Implemented by the client, for the SDK's results. */
  onSDKCallback(type: SdkCallbackType, data?: any): void;
}

declare global {
  interface PublishedClasses extends SdkFunctions {}
}

export enum SdkCallbackType {
  INIT = 1,
  LOGIN = 2,
  LOGOUT = 3,
  PURCHASE = 4,
  /** Any result or event without a callback type of its own. `data.type` is the operation's number, or a name. */
  EXT = 5,
  LOGIN_CAPTCHA = 6,
}

export enum SdkOperation {
  SDK_RECORD_CREATE_ROLE = 100,
  SDK_RECORD_ENTER_SERVER = 101,
  SDK_RECORD_LEVEL_UPDATE = 102,
  SDK_LOGIN_VERIFICATION = 103,
  SDK_RECORD_PAYMENT = 104,
  SDK_RECORD_CONSUME = 105,
  SDK_RECORD_VIP_UPDATE = 106,
  SDK_RECORD_CHOOSE_SERVER = 107,
  SDK_RECORD_RECHARGE_SUCCESS = 108,
  SDK_RECORD_LOGOUT = 109,
  SDK_RECORD_START_CREATE = 110,
  SDK_OPEN_CUSTOMERSERVICE = 150,
  SDK_BIND_PHONE = 151,
  SDK_GET_SMS = 152,
  SDK_GET_BIND_PHONE = 153,
  SDK_DO_FOCUS = 154,
  SDK_DO_SHARE = 155,
  SDK_SET_SHARE_INFO = 156,
  SDK_GET_CHECK_CAPTCHA = 157,
  SDK_GET_CHECK_IMAGE = 158,
  SDK_PAY_REPORT = 159,
  SDK_CHECK_MSG = 160,
  SDK_SHARE_APP = 161,
  SDK_INIT_AD = 162,
  SDK_PLAY_AD = 163,
  SDK_DO_SUBSCRIBE = 164,
  SDK_REGISTER_ACCOUNTS = 200,
  SDK_LOGIN_SDK = 201,
  SDK_SHARE = 306,
  SHOW_PRIVACY_USERAGREEMENT = 308,
  SHOW_PRIVACY_PRIVACYPOLICY = 309,
  SEND_USER_PLAY_TIME = 311,
  SDK_PRODUCTS_INFOMATION = 316,
  SDK_OPEN_WEBVIEW = 407,
  SDK_GOOGLE_COMMENT = 408,
  SDK_CALL_CLOSE = 997,
  SDK_EVENT_TRACK = 999,
}

export interface SdkLoginRecord {
  /** "cancelLogin" if the player has closed the SDK's login screen. */
  type?: string;
  uid?: string;
  /** The login's token. Only patch scripts use it. */
  vsign?: string;
  timestamp?: number | string;
  unique_id?: string;
  user_id?: string;
  channel_id?: string;
  wd_channel_id?: string;
  package_id?: string;
  sign?: string;
  time?: number | string;
  /** The publisher's id of the game, if it differs from the build's. */
  gid?: string;
  /** True until the client has processed this login. */
  noRead?: boolean;
  [more: string]: unknown;
}

export interface SdkPayRecord {
  user_id: string;
  productid: string;
  productName: string;
  productNum: string;
  productDesc: string;
  price: string;
  gold: string;
  goldName: string;
  goldRate: string;
  serverid: string;
  serverName: string;
  roleid: string;
  rolename: string;
  rolelevel: string;
  vipLevel: string;
  /** Order id of the web backend. */
  gamecno: string;
  notifyurl: string;
  channel: string;
  isVerifyApp: boolean;
  giveGold: unknown;
  extradata: string;
  amount?: number;
}

/** For the SDK's statistics. */
export interface RoleReportRecord {
  ip: string;
  createServerId: string;
  serverId: string;
  serverName: string;
  roleid: string;
  roleName: string;
  roleLevel: string;
  roleArea: string;
  roleCareerLevel: string;
  roleCreateTime: string;
  rolePass: string;
  roleOnlineTime: string;
  onlineTime: string;
  vipLevel: string;
  partyId: string;
  partyName: string;
  partyRoleId: string;
  partyRoleName: string;
  fightvalue: string;
  moneynum: string;
  gender: string;
  profession: string;
  professionid: string;
  firstRechargeAmount: string;
  totalRechargeAmount: string;
  remainGold: string;
  remainGoldBind: string;
  rechargeMoney: string;
  openDateTime: string;
  /** Of this report, in Unix seconds. */
  role_update_time: number;
  upload_type?: string;
  SDK_Sign_Data?: Record<string, string>;
  [more: string]: unknown;
}

/** For an invitation to the game. */
export interface SdkShareRecord {
  platform?: string;
  userName?: string;
  playerId?: string | number;
  unit_server?: string | number;
  /** Folder of the pictures, which are named 1.jpg, 2.jpg … */
  sharePicPath?: string;
  picNum?: number;
  p7_extrasParams?: string;
}
