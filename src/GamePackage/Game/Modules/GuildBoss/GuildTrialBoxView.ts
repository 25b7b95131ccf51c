/*
 * Shows a row for each kind of box and a list of the fights that won them. The window draws what
 * `GuildBossModel` already holds, then asks for fresh data; the model announces the reply, and
 * also each opening of boxes, with the event that `Guild_GuildGetBoxInfo` is named after, so that
 * one method redraws everything.
 */
import { LayerDepth, StringUtil } from "#core";
import { BigNumUtil, DynamicConfigData, displayName, fitWindowToList, ModelManager, RollTips } from "#game";
import type { Part } from "#uikit";
import { guildWindowOf } from "../Guild/guildWindowParts";
import { GuildBoxType } from "./GuildBossModel";

/**
 * The box's id completes the address, so a normal box, with id 1, uses `trialBox_1`.
 */
const ICON = "ui://GuildBoss/trialBox_";

/** The boxes that the guild has won today, and the members who won them. */
export class GuildTrialBoxView extends guildWindowOf("GuildBoss/GuildTrialBoxView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.GuildBossModel;

  override _initUI() {
    const { list, more } = this.ui.board.ui;
    const { btn_hint } = this.ui.title.ui;
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.help_StrDesc2, btn_hint));
    list.setArrow({ bottomArrowp: more });
    // Drawing before the request fills the window at once, even while the reply is still on its
    // way.
    this.Guild_GuildGetBoxInfo();
    this.model.reqGuildGetBoxInfo();
  }

  Guild_GuildGetBoxInfo() {
    const { board, high, normal } = this.ui;
    const { list, none } = board.ui;
    const records = this.model.getBoxHistorys();
    none.visible = records.length === 0;
    list.fill(records, ({ ui }, record) => {
      ui.title.text = recordText(record);
    });
    fitWindowToList(list);
    // `getBoxTypes` returns the high kind first, so the rows must be listed in that same order.
    for (const [i, kind] of this.model.getBoxTypes().entries()) this.drawBox([high, normal][i], kind);
  }

  /**
   * With 7 boxes won, 5 opened and a limit of 5, the row shows X2 but its button is grey, and a
   * tap reports the limit.
   */
  private drawBox(row: Part<"GuildBoss/BoxRow">, kind: GuildBoxType) {
    const { model } = this;
    const { guild_tips29, guild_tips30, guild_tips31, guild_tips32 } = DynamicConfigData.Desc;
    const [won, opened, limit] = [model.getBoxNum(kind), model.getOpened(kind), model.getBoxLimit(kind)];
    const isHigh = kind === GuildBoxType.k_Big;
    row.setPages({ c1: isHigh ? "high" : "normal", c2: won > opened ? "some" : "none" });
    row.ui.txt_boxNum.text = `X${Math.max(0, won - opened)}`;
    row.ui.txt_rewardNum.text = StringUtil.format(guild_tips29, opened, limit);
    row.ui.txt_from.text =
      isHigh && won > 0 ? StringUtil.format(guild_tips30, displayName({ name: model.fromName })) : "";
    row.ui.btn_get.grayed = opened >= limit || won <= opened;
    // The grey button still needs its listener, which explains why nothing can be opened. The
    // limit is tested first, so it is the reason given when both apply.
    row.ui.btn_get.addClickListener(() => {
      if (opened >= limit)
        RollTips.show(StringUtil.format(guild_tips31, DynamicConfigData.t_FactionTrialBox[kind].name));
      else if (won > opened) model.reqGuildGetBoxRewared(kind);
      else RollTips.show(guild_tips32);
    });
  }
}

/**
 * A record without a name gets `guild_trialname`, one without a score counts as "0", and kinds
 * with a count of zero are left out.
 */
function recordText({ name, score, box = [] }: Records["TrialBoxRecord"]) {
  const { guild_tips27, guild_trialname } = DynamicConfigData.Desc;
  const boxes = box
    .filter(({ boxCount }) => boxCount > 0)
    .map(
      ({ boxId, boxCount }) =>
        `<img src="${ICON}${boxId}" width="40" height="40"/>[color=#6CBF4B]X${boxCount}[/color]`,
    );
  return StringUtil.format(
    guild_tips27,
    displayName({ name: name || guild_trialname }),
    BigNumUtil.bigToStr(score || "0"),
    boxes.join(" "),
  );
}
