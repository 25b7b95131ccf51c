/*
 * Shows guilds other than the player's own: all of them as neighbouring houses, and a single one
 * in detail. Each window asks GuildModel when it opens and draws in the callback, wrapped in
 * `whileOpen`. Tapping a house passes only the guild's id, and the detail window queries it afresh
 * instead of using the list's record.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  DynamicConfigData,
  displayName,
  fitWindowToList,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  RollTips,
  showPlayerHead,
  windowOf,
} from "#game";
import { escapeMarkup } from "#uikit";
import {
  openMemberOnTap,
  showGuild,
  showMember,
  showNotice,
  showTopMembers,
  sizeText,
} from "./guildWindowParts";

type Guild = Records["GuildBrief"];

export class GuildsView extends windowOf("Guild/GuildsView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    ModelManager.GuildModel.reqGetAllGuildMiniInfo(
      this.whileOpen((guilds: Guild[]) => {
        // `toSorted` leaves the received array as it is. Level goes before experience, so level 5
        // with 10 points stands before level 4 with 900; missing experience counts as 0.
        const sorted = guilds.toSorted((a, b) => b.level - a.level || (b.exp ?? 0) - (a.exp ?? 0));
        this.ui.list.fill(sorted, ({ ui }, guild) => {
          // The picture is named after the icon itself, while the flag's pages count from 0: icon
          // 3 takes neighbour_3.png and page 2.
          ui.house.url = `UI/Guild/neighbour_${guild.icon}.png`;
          ui.flag.setPages({ icon: guild.icon - 1 });
          // The first entry of the map, which is empty if the list came without members; the
          // figure is then hidden.
          showMember(ui.master, Object.values(guild.memberMap ?? {})[0]);
          ui.txt_name.text = escapeMarkup(guild.name);
          ui.txt_lv.text = String(guild.level);
          ui.txt_num.text = sizeText(guild);
          ui.btn_view.addClickListener(() =>
            ViewManager.open("GuildDetailView", { guildId: guild.id, ...KEEP_OPENER_VISIBLE }),
          );
        });
      }),
    );
  }
}

/** Of any guild, also the player's own. */
export class GuildDetailView extends windowOf("Guild/GuildDetailView") {
  declare _args: { guildId?: number };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { guildId } = this._args;
    // Without an id nothing is asked for and the window keeps its initial look.
    if (guildId)
      ModelManager.GuildModel.reqQueryGuild(
        guildId,
        this.whileOpen((guild?: Guild) => {
          // The guild may have been dissolved since the list was loaded. Then a tip explains why
          // the window closes at once.
          if (guild) return this.show(guild);
          RollTips.show(DynamicConfigData.Desc.guild_tips1);
          this.closeView();
        }),
      );
  }

  private show(guild: Guild) {
    const { head, notice, memberlist, more, hills } = this.ui;
    memberlist.setArrow({ bottomArrowp: more });
    memberlist.setFooterPicture(hills);
    showGuild(head, guild);
    showTopMembers(head.ui.first, guild.memberMap);
    showNotice(notice, guild.notice);
    const { t_FactionPosition } = DynamicConfigData;
    memberlist.fill(Object.values(guild.memberMap ?? {}), ({ ui }, member) => {
      showPlayerHead(ui.playerHead, member);
      openMemberOnTap(ui.playerHead, member);
      ui.txt_name.text = displayName(member);
      ui.txt_active.text = String(member.active);
      ui.txt_position.text = t_FactionPosition[member.position].name;
    });
    // Comes after `fill`, since the window is fitted to the rows that are there.
    fitWindowToList(memberlist);
  }
}
