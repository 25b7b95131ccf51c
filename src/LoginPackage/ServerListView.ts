/*
 * Shows the servers by region and lets the player pick one. The regions are filled from the login
 * model at once and again when the requested list arrives; selecting a region fills the server
 * list, and a tapped server goes through choose. Outside the settings, the choice is stored in the
 * model and announced by an event. From the settings, a different server needs a confirmation
 * first and then takes the game back to loading.
 */
import { AlertUtil, Dispatcher, FileCacheManager, LayerDepth, RollTipsUtil, StringUtil, viewOf } from "#core";
import { later, published } from "#engine";
import type { Part } from "#uikit";
import { AgentConfiger } from "./AgentConfiger";
import { FlowManager } from "./FlowManager";
import { LoginDesc } from "./LoginDesc";
import { LoginUtil } from "./LoginUtil";
import { regionButtonWidth } from "./regionButtonWidth";
import { serverRefusalOf, serverStatusOf } from "./serverStatusTexts";
import { type ServerRecord, ServerStatus } from "./servers";
import { timeOfDate, timeSince } from "./timeSince";

/** For developers. It accepts any account name. */
const TEST_SERVER = 99_007;
/** Values of `photo` for the game's own pictures. */
const DEFAULT_PORTRAITS = ["", "0", "-1"];
/** Servers with the player's characters are sorted by last login if there are more than this. */
const MAX_UNSORTED = 2;

export class ServerListView extends viewOf("LoginPackage/LoginServerListView") {
  declare _args: { isFromSetting?: boolean };
  override _rootDepth = LayerDepth.PopWindow;
  private group = -1;
  private groupName?: string;
  private hasChosenGroup = false;

  override _initUI() {
    const { serverList, more, hills } = this.ui.content.ui;
    serverList.isNextFrameByNumItems = true;
    serverList.setArrow({ bottomArrowp: more });
    serverList.setFooterPicture(hills);
    // Shows what the model already holds, so the view doesn't have to wait for the request below.
    this.showGroups();
    LoginUtil.getServerList({
      onSuccess: this.whileOpen(() => this.showGroups()),
      onFailed: this.whileOpen(() => RollTipsUtil.loginShow(LoginDesc.login_getServerFail)),
    });
  }

  override _initEvent() {
    this.ui.blackbg1.addClickListener(() => this.closeView());
    this.ui.frame.ui.closeButton.addClickListener(() => this.closeView());
  }

  /**
   * In reverse order, because the most relevant regions come last in the model. When a newer list arrives, a region
   * that the player has tapped stays selected, with its scroll position.
   */
  private showGroups() {
    const names = LoginUtil.LoginModel.getServerGroupsName();
    const last = names.length - 1;
    const list = this.ui.content.ui.regionList;
    list.fill(names.toReversed(), (item, name, index) => {
      item.width = regionButtonWidth(names.length);
      item.ui.nameLabel.text = name;
      item.addClickListener(() => {
        this.hasChosenGroup = true;
        // The buttons run against the model's order, so the index has to be turned round. With 5
        // groups, last is 4 and the button at index 1 opens group 3.
        this.showGroup(last - index);
      });
    });
    if (last < 0) return;
    // The name is compared as well as the index, because a newer list can have another region in
    // the same place. In that case, or before the first tap, the model's last group is shown.
    const shown = this.hasChosenGroup && names[this.group] === this.groupName ? this.group : last;
    list.setSelectedIndex(last - shown);
    this.showGroup(shown);
  }

  private showGroup(group: number) {
    // The field starts at -1, so the first call counts as a change. Filling the same region again
    // must not scroll, or a newer list would throw the player back to the top.
    const isOther = group !== this.group;
    this.group = group;
    this.groupName = LoginUtil.LoginModel.getServerGroupsName()[group];
    const servers = this.serversOf(group);
    const list = this.ui.content.ui.serverList;
    list.fill(servers, (item, server) => this.showServer(item, server));
    if (isOther && servers.length > 0) list.scrollToView(0);
    this.ui.content.ui.txt_empty.visible = servers.length === 0;
  }

  private serversOf(group: number) {
    const servers = LoginUtil.LoginModel.getServerGroups()[group] ?? [];
    const isOwn = LoginUtil.LoginModel.getServerGroupsName()[group] === LoginDesc.login_userServer;
    // Only the group with the player's own servers is sorted, and toSorted returns a copy, so the
    // order in the model stays untouched.
    if (!isOwn || servers.length <= MAX_UNSORTED) return servers;
    const timeOf = ({ roleInfo }: ServerRecord) => timeOfDate(roleInfo?.log_time ?? "");
    return servers.toSorted((a, b) => timeOf(b) - timeOf(a));
  }

  private showServer(item: Part<"LoginPackage/ServerItem">, server: ServerRecord) {
    const { roleInfo, health, server_id } = server;
    const { light, text } = serverStatusOf(server);
    const isChosen = LoginUtil.LoginModel.getServerId() === server_id;
    // The current server takes precedence: with a character on it, c1 is still "Logged", while
    // lines is "two".
    item.setPages({
      c1: isChosen ? "Logged" : roleInfo ? "haveRole" : "normal",
      lines: roleInfo ? "two" : "one",
      newCtrl: health === ServerStatus.New ? 1 : 0,
    });
    item.icon = `ui://LoginPackage/gate_health_${light}`;
    item.text = StringUtil.format(LoginDesc.login_serverTitle, server_id, server.name, server.areaIndex);
    item.ui.txt_status.text = text;
    item.ui.txt_fight.text = String(roleInfo?.combat ?? "");
    item.ui.img_fight.visible = !!roleInfo?.combat;
    item.ui.txt_time.text = roleInfo?.log_time ? timeSince(roleInfo.log_time, Date.now()) : "";
    const portrait = item.ui.role;
    const photo = String(roleInfo?.photo ?? "");
    portrait.visible = !DEFAULT_PORTRAITS.includes(photo);
    // Encoded because it becomes part of an address, where characters such as "/" or "?" would
    // have a meaning of their own.
    if (portrait.visible) portrait.icon = AgentConfiger.PlayerHeadPath + encodeURIComponent(photo);
    item.addClickListener(() => {
      this.choose(server);
      if (server_id === TEST_SERVER) Dispatcher.dispatchEvent("LoginView_showInput");
    });
  }

  private choose(server: ServerRecord) {
    const isSame = server.server_id === LoginUtil.LoginModel.getServerId();
    // Outside the settings, or if the server is already the current one, no restart is needed and
    // so no question is asked.
    if (!this._args.isFromSetting || isSame) return this.selectServer(server);
    // Don't leave the game for a server that would refuse the player.
    const refusal = serverRefusalOf(server);
    if (refusal) return RollTipsUtil.loginShow(refusal);
    AlertUtil.show({
      text: LoginDesc.login_nettips10,
      type: "yes_no",
      noClose: "yes",
      yesText: LoginDesc.login_nettips12,
      noText: LoginDesc.login_nettips11,
      onYes: () => this.moveTo(server),
      // Declining closes the whole server list, not just the question.
      onNo: () => this.closeView(),
    });
  }

  private selectServer(server: ServerRecord) {
    // The model has to be updated before the event below, so that listeners reading it find the
    // new server.
    LoginUtil.LoginModel.updateSelectedServer(server);
    LoginUtil.LoginModel.isChangeServer = true;
    this.closeView();
    Dispatcher.dispatchEvent("login_chooseServer");
  }

  /** After the restart, the login screen suggests the server. */
  private moveTo(server: ServerRecord) {
    LoginUtil.LoginModel.unit_serverIdFromServer = 0;
    FileCacheManager.setStringForKey("changeServer", JSON.stringify(server), false, true);
    this.selectServer(server);
    // The choice is stored and announced before this delayed return to loading. ModuleUtil is
    // looked up by name and skipped if nothing is published under it.
    later(0.5, () => {
      published("ModuleUtil")?.clear();
      FlowManager.backToLoading();
    });
  }
}
