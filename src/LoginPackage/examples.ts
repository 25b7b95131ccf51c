import { RollTipsUtil } from "#core";
import { LoginDesc } from "./LoginDesc";
import { Agreement } from "./LoginUtil";

export default {
  LoginView: { player: "nobody" },
  "LoginView:account": { player: "nobody", after: (client) => client.tap("LoginView", "btnList.1") },
  "LoginView:developer": {
    player: "nobody",
    async after(client) {
      for (let taps = 0; taps < 6; taps++) await client.tap("LoginView", "btn_openDebug");
    },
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
  LoginRollTipsView: { player: "nobody", open: () => RollTipsUtil.loginShow(LoginDesc.login_userNameEmpty) },
  TransitionView: { player: "nobody" },
  GameNoticeView: {},
  ServiceCommitTipsView: { player: "nobody" },
  ServiceCommitView: {},
} satisfies Examples;
