import type { ServerRecord } from "./servers";

export enum LoginEventType {
  login_chooseServer = "login_chooseServer",
  login_showLoginView = "login_showLoginView",
  login_serverListUpdated = "login_serverListUpdated",
  login_doLogin = "login_doLogin",
  login_loginCheck = "login_loginCheck",
  login_openServerList = "login_openServerList",
  login_show_tips = "login_show_tips",
  login_do_relogin = "login_do_relogin",
  login_loginFail = "login_loginFail",
  login_openNotice = "login_openNotice",
  login_sdklogin_success = "login_sdklogin_success",
  login_sdkInit_success = "login_sdkInit_success",
  login_sdkLogout_success = "login_sdkLogout_success",
  login_sdkLogin_cancel = "login_sdkLogin_cancel",
  login_sdkRegister_success = "login_sdkRegister_success",
  login_sdkVerify_success = "login_sdkVerify_success",
  login_player_data = "login_player_data",
  view_restore = "view_restore",
  login_update_loginAgree = "login_update_loginAgree",
}

declare global {
  interface EventNames extends Record<`${LoginEventType}`, unknown> {
    /**
     * An attempt to find a game server, or to have the account checked, has failed. `failures`: in a row; 0 when the
     * search for a server has ended.
     */
    login_searching: [failures: number];
    /**
     * Another game server was chosen or recommended, or there is none any more. `chosen`: the record of the recommended
     * server, or the number with which a developer has chosen a test server.
     */
    login_chooseServer: [chosen?: { serverInfo: ServerRecord } | number];
    /** `isWanted`: the player has asked for the notices. */
    login_openNotice: [isWanted?: boolean];
    login_noticesLoaded: [];
  }
}
