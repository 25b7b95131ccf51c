/*
 * Holds what several guild windows share: a base class that closes a window once the player has no
 * guild, and functions that draw a guild's head, its notice and its foremost members. The drawing
 * functions take a design part and plain records, and keep no state, so they serve the player's
 * own guild and other guilds alike. `growingFit` is the exception: each call returns a function
 * that remembers a list's greatest length.
 */
import { withDesign } from "#core";
import {
  BigNumUtil,
  DynamicConfigData,
  fitWindowToList,
  ModelManager,
  openPlayerOnTap,
  playerRow,
  showComplete,
  showPlayerBody,
  showProgress,
  Window,
} from "#game";
import type { DesignPath, Part, UIList } from "#uikit";
import { escapeMarkup } from "#uikit";

/** Closes when the player no longer belongs to the guild. */
class GuildWindow extends Window {
  /**
   * Read once, when the window is constructed. A window opened by a player without a guild keeps
   * false here and is not closed by the check after loading.
   */
  private readonly isForMember = ModelManager.GuildModel.guildHave;

  /** The player may have left the guild while the window was loading. */
  override onUILoaded() {
    super.onUILoaded();
    if (this.isForMember && !ModelManager.GuildModel.guildHave) this.closeView();
  }

  Guild_close() {
    this.closeView();
  }
}

export const guildWindowOf = <A extends DesignPath>(address: A) =>
  withDesign<A, GuildWindow>(GuildWindow, address);

/**
 * Fits a window to its list, which keeps its greatest length until it is empty. Otherwise the window would move with
 * each row that disappears.
 */
export function growingFit() {
  // Belongs to one returned function, so each window needs its own. With 5 rows the window is
  // fitted; at 3 rows nothing changes; at 0 it is fitted again and the record falls to 0, so that
  // 2 new rows fit it anew.
  let longest = 0;
  return (list: UIList) => {
    if (list.numItems > 0 && list.numItems <= longest) return;
    longest = list.numItems;
    fitWindowToList(list);
  };
}

/**
 * Only the fields that the head needs, so that a fuller guild record can be passed as well.
 */
type Brief = Pick<Records["GuildBrief"], "name" | "icon" | "level" | "exp" | "memberNum">;

/**
 * The level must have a row in `t_Faction`, which holds the greatest number of members. 12 members
 * at a level with room for 30 give "12/30".
 */
export const sizeText = ({ memberNum, level }: Pick<Brief, "memberNum" | "level">) =>
  `${memberNum}/${DynamicConfigData.t_Faction[level].number}`;

export const levelText = (level: number) => `${level}${DynamicConfigData.Desc.common_level_1}`;

export function showNotice({ ui }: Part<"Guild/GuildNotice">, notice?: string) {
  const { panel, more } = ui;
  const { txt_notice } = panel.ui;
  // `||` and not `??`, so that an empty notice also gives way to the default text.
  txt_notice.text = escapeMarkup(notice || DynamicConfigData.Desc.guild_tips19);
  // Centres the text, whose height is known only after the text is set. In a panel of 100, a text
  // of 60 starts at 20; one of 140 would start at -20 and is kept at 0, so its beginning stays
  // reachable.
  txt_notice.y = Math.max(0, (panel.height - txt_notice.height) / 2);
  panel.setArrow({ bottomArrowp: more });
}

export function showGuild({ ui }: Part<"Guild/GuildHead">, guild: Brief) {
  // Icons count from 1 and pages from 0.
  ui.flag.setPages({ icon: guild.icon - 1 });
  ui.txt_name.text = escapeMarkup(guild.name);
  ui.txt_lv.text = levelText(guild.level);
  ui.txt_num.text = sizeText(guild);
  const { exp } = DynamicConfigData.t_Faction[guild.level];
  // A level whose `exp` is 0 in the table has nothing to fill, so the bar is shown complete
  // instead of being given a total of 0.
  if (exp === 0) showComplete(ui.progressBar, "MAX");
  else showProgress(ui.progressBar, guild.exp, exp);
}

type Member = Records["GuildMember"];
export type Order = (a: Member, b: Member) => number;

/**
 * The operands are swapped to put the strongest first. Combat values are strings that may be too
 * big for a number, hence no subtraction.
 */
export const byCombat: Order = (a, b) => BigNumUtil.BigNumCompare(b.combat, a.combat);
/**
 * The lowest position number comes first; equal positions fall back to combat.
 */
export const byPosition: Order = (a, b) => a.position - b.position || byCombat(a, b);

const FIGURE_SCALE = { foremost: 0.26, beside: 0.23 };

export function showTopMembers({ ui }: Part<"Guild/HallFigures">, members: Record<number, Member> = {}) {
  // `Object.values` makes a new array, so sorting doesn't touch the member map.
  const first = Object.values(members).sort(byPosition);
  for (const [index, holder] of [ui.foremost, ui.second, ui.third].entries()) {
    const scale = index === 0 ? FIGURE_SCALE.foremost : FIGURE_SCALE.beside;
    // With fewer than three members `first[index]` is undefined, and `showMember` hides that
    // figure. The third one gets the negative scale, -0.23, against 0.23 for the second.
    showMember(holder, first[index], index === 2 ? -scale : scale);
  }
}

/** Hidden without a member. */
export function showMember(
  holder: Part<"UIPublic/RoleModelItem">,
  member: Member | undefined,
  scale = FIGURE_SCALE.foremost,
) {
  // Stays undefined without a member, which is passed on as it is. `mount: 0` must come after the
  // spread, or the row's own mount would win.
  const row = member && { id: member.playerId, miniPlayer: member.miniPlayer };
  showPlayerBody(holder, row && { ...playerRow(row), mount: 0 }, scale);
}

export const openMemberOnTap = (
  head: Part<"UIPublic/PlayerCell">,
  { miniPlayer, playerId }: Records["GuildMember"],
) => openPlayerOnTap(head, miniPlayer?.serverId ?? ModelManager.LoginModel.getUnitServerId(), playerId);
