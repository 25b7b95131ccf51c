/*
 * Shows two windows on top of `GuildModel`: one to donate to the guild, one to help members with
 * their upgrades. A tap only starts a request in the model; the windows then redraw from the
 * model's state rather than count for themselves. What they pay, cost and allow per day comes from
 * the config tables.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  BindManager,
  type ChatMessage,
  CodeType,
  DynamicConfigData,
  displayName,
  GuildHelpType,
  ItemConfiger,
  ModelManager,
  RollTips,
  showPlayerHead,
} from "#game";
import type { Part } from "#uikit";
import { requestOf } from "./GuildHelpModel";
import { growingFit, guildWindowOf } from "./guildWindowParts";

export class GuildDonateView extends guildWindowOf("Guild/GuildDonateView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.GuildModel;

  override _initUI() {
    // A reward without a type is an item.
    this.ui.list.fill(DynamicConfigData.t_FactionConst[0].donateReward, ({ ui }, { code, type, amount }) =>
      BindManager.bindItemCell(ui.itemCell).setData(code, type ?? CodeType.ITEM, amount),
    );
    // The reply may come after the player has closed the window, hence `whileOpen`.
    this.ui.btn_donate.addClickListener(() => this.model.reqSignUp(this.whileOpen(() => this.onDonated())));
    this.GuildInfo_update();
  }

  private onDonated() {
    RollTips.show(DynamicConfigData.Desc.guild_signSuccess);
    this.ui.scene.play("given");
    // `reqSignUp` has already raised the count when it calls back, so the new number and price can
    // be drawn without waiting for the guild's record.
    this.GuildInfo_update();
    if (this.model.donationsLeft === 0) this.closeView();
  }

  GuildInfo_update() {
    const { btn_donate } = this.ui;
    const { donationsLeft: left, donations } = this.model;
    btn_donate.ui.txtremain.text = StringUtil.format(DynamicConfigData.Desc.guild_donate_left, left);
    // "free" is only provisional: it gives way to "some" below if the next donation has a price.
    btn_donate.setPages({ price: left === 0 ? "none" : "free" });
    btn_donate.grayed = left === 0;
    if (left === 0) return;
    // The table is read by the number of the coming donation: after two, row 3 holds the price.
    // The return above keeps this from looking for a row after the day's last one.
    const [{ code, type, amount }] = DynamicConfigData.t_FactionDonate[donations + 1].costs;
    if (amount <= 0) return;
    btn_donate.setPages({ price: "some" });
    btn_donate.ui.coinIcon.url = ItemConfiger.getItemIconByCode(code, type, true);
    btn_donate.ui.amount.text = String(amount);
  }
}

export class GuildHelpView extends guildWindowOf("Guild/GuildHelpView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.GuildModel;
  private readonly fitToList = growingFit();

  override _initUI() {
    const { pay, btn_help, list, more } = this.ui;
    const [{ code, type, amount }] = DynamicConfigData.t_FactionConst[0].reward;
    pay.ui.icon.url = ItemConfiger.getItemIconByCode(code, type, true);
    pay.ui.txtamount.text = String(amount);
    // Reads the list at the moment of the tap, so it answers the requests that are there then, not
    // those from when the window opened.
    btn_help.addClickListener(() => this.help(this.model.helpData));
    list.setArrow({ bottomArrowp: more });
    this.guildHelp_updateList();
  }

  guildHelp_updateList() {
    const { pay, list, tip, btn_help } = this.ui;
    const { helpData, todayHelpCount } = this.model;
    const { rewardMax } = DynamicConfigData.t_FactionConst[0];
    pay.ui.txt_paid.text = StringUtil.format(
      DynamicConfigData.Desc.guild_helpPaid,
      todayHelpCount,
      rewardMax,
    );
    const isEmpty = helpData.length === 0;
    tip.visible = isEmpty;
    btn_help.grayed = isEmpty;
    list.fill(helpData, (row, message) => this.draw(row, message));
    this.fitToList(list);
  }

  private draw({ ui }: Part<"Guild/HelpRow">, message: ChatMessage) {
    // A request travels as a chat message; `requestOf` extracts its parts, the first of which is
    // the kind of upgrade.
    const [helpId] = requestOf(message);
    showPlayerHead(ui.playerHead, { miniPlayer: message.fromPlayer });
    ui.txtname.text = displayName(message.fromPlayer ?? {});
    ui.txt_what.text = upgradeNameOf(helpId);
    ui.iconLoader.url = DynamicConfigData.t_FactionHelp[helpId].filePath;
    // Passes just this row's message, while the button below the list passes them all.
    ui.btn_help.addClickListener(() => this.help([message]));
  }

  private help(messages: readonly ChatMessage[]) {
    // An empty list only grays the button for all, so a tap may still arrive here with nothing to
    // send.
    if (messages.length > 0) this.model.reqHelp(messages.map(requestOf));
  }
}

/**
 * A new kind of help needs an entry here, or its row has no text.
 */
export function upgradeNameOf(helpId: GuildHelpType) {
  const { guild_helpFurnace, guild_helpResearch, guild_helpManor } = DynamicConfigData.Desc;
  return {
    [GuildHelpType.Furnace]: guild_helpFurnace,
    [GuildHelpType.Research]: guild_helpResearch,
    [GuildHelpType.DrugManor]: guild_helpManor,
  }[helpId];
}
