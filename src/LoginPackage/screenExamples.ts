import { Dispatcher, RollTipsUtil } from "#core";
import { LoginDesc } from "./LoginDesc";
import { Agreement, LoginUtil } from "./LoginUtil";

export default {
  LoginView: { player: "nobody" },
  "LoginView:account": { player: "nobody", after: (client) => client.tap("LoginView", "btnList.1") },
  "LoginView:developer": {
    player: "nobody",
    async after(client) {
      for (let taps = 0; taps < 6; taps++) await client.tap("LoginView", "btn_openDebug");
    },
  },
  "LoginView:consent": {
    player: "nobody",
    after: (client) => client.tap("LoginView", "enterGame.btn_begin"),
  },
  "LoginView:offline": {
    player: "nobody",
    after: () => Dispatcher.dispatchEvent("login_show_tips", LoginDesc.login_nettips2),
  },
  LoginNoticeView: { player: "nobody" },
  "LoginNoticeView:age": { player: "nobody", args: { isTips: true } },
  LoginServiceView: { player: "nobody", args: { type: Agreement.User } },
  ServerListView: { player: "nobody", open: (client) => client.tap("LoginView", "btn_server") },
  "ServerListView:region": {
    player: "nobody",
    open: (client) => client.tap("LoginView", "btn_server"),
    after: (client) => client.tap("ServerListView", "content.regionList.2"),
  },
  "ServerListView:own": { args: { isFromSetting: true } },
  "ServerListView:moving": {
    args: { isFromSetting: true },
    async after(client) {
      await client.tap("ServerListView", "content.regionList.3");
      await client.tap("ServerListView", "content.serverList.4");
    },
  },
  LoginRollTipsView: { player: "nobody", open: () => RollTipsUtil.loginShow(LoginDesc.Login_desc20) },
  TransitionView: { player: "nobody" },
  GameNoticeView: {},
  GmTestView: {
    player: "nobody",
    async open(client) {
      for (let taps = 0; taps < 13; taps++) await client.tap("LoginView", "btn_openDebug");
    },
  },
  ServiceCommitTipsView: { player: "nobody" },
  ServiceCommitView: {},
  "ServiceCommitView:mine": {
    async before(client) {
      const report = {
        contact: "12345",
        phone: "13900000000",
        content: "点了很久，炉火就是不旺，也没有装备出来。",
      };
      for (const title of ["炉子打不着火", "坐骑不见了"]) {
        LoginUtil.ServiceCommitModel.feedBack({ ...report, title }, () => {});
        await client.wait(1);
      }
      await client.skip(61);
    },
    async after(client) {
      await client.tap("ServiceCommitView", "com_serviceCommit.$btn_jindu");
      await client.tap("ServiceCommitView", "com_serviceCommit.$list_info.0");
    },
  },
} satisfies Examples;
