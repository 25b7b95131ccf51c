/*
 * Shows the player's own guild: its overview with a menu, its members, one member with the powers
 * over them, the log and the applicants. The windows draw from GuildModel and do so again in the
 * methods that receive its updates; requests go to the model as well, and the windows don't change
 * guild data themselves. Privileges from the model decide which buttons and pages are shown. All
 * build on the base class that closes them when the player loses the guild.
 */
import { AlertUtil, ignoreSecondTap, LayerDepth, StringUtil, ViewManager } from "#core";
import {
  DAY,
  DynamicConfigData,
  displayName,
  fitWindowToList,
  GuildPosition,
  GuildPrivilegeType,
  HOUR,
  KEEP_OPENER_VISIBLE,
  MathUtil,
  MINUTE,
  ModelManager,
  RedManager,
  RollTips,
  resizeWindowPart,
  serverTime,
  showPlayerHead,
} from "#game";
import { KitEvent, type Part, type UIEvent } from "#uikit";
import type { LogEntry } from "./GuildModel";
import {
  byCombat,
  byPosition,
  growingFit,
  guildWindowOf,
  type Order,
  openMemberOnTap,
  showGuild,
  showMember,
  showNotice,
  showTopMembers,
} from "./guildWindowParts";

type Member = Records["GuildMember"];
/**
 * One entry of the menu; a missing red dot counts as none.
 */
type Choice = [title: string, choose: () => void, hasRedDot?: boolean];

/** Heights. */
const MENU = { entry: 66, edges: 16 };

const combatText = (combat: string) => MathUtil.toShortBigStr(combat, 2);

export class GuildInfoView extends guildWindowOf("Guild/GuildInfoView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.GuildModel;

  override _initUI() {
    const { hall, btn_donate, btn_help, btn_managment } = this.ui;
    // Clears the design's text, which would otherwise stay visible while there is no guild data
    // and the update below returns early.
    hall.ui.head.ui.txt_name.text = "";
    RedManager.register("M_GUILD_DONATE", btn_donate.ui.img_red);
    RedManager.register("M_GUILD_HELP", btn_help.ui.img_red);
    RedManager.register("M_GUILD_APPLY", btn_managment.ui.img_red);
    this.GuildInfo_update();
  }

  override _initEvent() {
    const { hall, scroll, btn_donate, btn_help, btn_memlist, btn_managment, menu } = this.ui;
    const { btn_iconedit, btn_nameedit, btn_hint } = hall.ui;
    // `as const` keeps the view names as literals, so that each is checked against the known
    // views.
    const buttonWindows = [
      [btn_iconedit, "GuildEditHeadView"],
      [btn_nameedit, "GuildEditNameView"],
      [scroll.ui.btn_noticeedit, "GuildEditNoticeView"],
      [btn_donate, "GuildDonateView"],
      [btn_help, "GuildHelpView"],
      [btn_memlist, "GuildMemberView"],
    ] as const;
    for (const [button, view] of buttonWindows)
      button.addClickListener(() => ViewManager.open(view, KEEP_OPENER_VISIBLE));
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.help_StrDesc1, btn_hint));
    btn_managment.addSingleTapListener(() =>
      this.setPages({ menuctrl: this.pageOf("menuctrl") === "open" ? "closed" : "open" }),
    );
    // Any touch outside closes the menu. The button counts as inside: otherwise its touch would
    // close the menu and the tap that follows would find it closed and open it again.
    this.view.on(KitEvent.TouchBegin, ({ initiator }: UIEvent) => {
      const isInside = [btn_managment, menu].some(
        (part) => part === initiator || part.isAncestorOf(initiator),
      );
      if (!isInside) this.setPages({ menuctrl: "closed" });
    });
  }

  /**
   * Redraws everything that depends on the guild or on the player's rights, so it can be called at
   * any time and repeatedly. Without guild data it leaves the window as it is.
   */
  GuildInfo_update() {
    const { model } = this;
    const guild = model.getGuildInfo();
    if (!guild) return;
    const { hall, scroll, menu } = this.ui;
    this.setPages({ leader: model.isLeader() ? "yes" : "no" });
    showGuild(hall.ui.head, guild);
    showTopMembers(hall.ui.head.ui.first, guild.memberMap);
    // Must come after `showGuild`, which writes the level in another form into the same field.
    hall.ui.head.ui.txt_lv.text = `${DynamicConfigData.Desc.common_level}${guild.level}`;
    showNotice(scroll.ui.notice, guild.notice);
    hall.ui.btn_nameedit.visible = model.isLeader();
    hall.ui.btn_iconedit.visible = model.getMyLimitById(GuildPrivilegeType.Icon);
    scroll.ui.btn_noticeedit.visible = model.getMyLimitById(GuildPrivilegeType.Notice);
    menu.ui.menulist.fill(this.menu(), (entry, [title, choose, hasRedDot = false]) => {
      entry.text = title;
      entry.ui.img_red.visible = hasRedDot;
      entry.addClickListener(() => {
        ignoreSecondTap();
        this.setPages({ menuctrl: "closed" });
        choose();
      });
    });
    // The foot is taken before the height changes, so that the menu grows upwards. With its foot
    // at 448, three entries need 3 * 66 + 16 = 214 and start at 234; four need 280 and start at
    // 168.
    const foot = menu.y + menu.height;
    menu.height = menu.ui.menulist.numItems * MENU.entry + MENU.edges;
    menu.y = foot - menu.height;
  }

  /**
   * Applicants affect the menu, both its red dot and its height, so the whole window is redrawn.
   */
  GuildApplyView_update() {
    this.GuildInfo_update();
  }

  private menu(): Choice[] {
    const { guild_list_name, guild_apply_name, guild_close, guild_exit, MainUI_GuildActEnter } =
      DynamicConfigData.Desc;
    // Read once for the label and the action, so that an entry that says "leave" can't dissolve
    // the guild if the leadership changes before the tap. The next update builds a new menu.
    const isLeader = this.model.isLeader();
    const applicants: Choice = [
      guild_apply_name,
      () => ViewManager.open("GuildApplyView", KEEP_OPENER_VISIBLE),
      this.model.hasApplicants(),
    ];
    return [
      [guild_list_name, () => ViewManager.open("GuildsView", KEEP_OPENER_VISIBLE)],
      [MainUI_GuildActEnter, () => ViewManager.open("GuildActivityEnterView", KEEP_OPENER_VISIBLE)],
      ...(this.model.mayAcceptApplicants() ? [applicants] : []),
      [isLeader ? guild_close : guild_exit, () => this.exit(isLeader)],
    ];
  }

  private exit(isLeader: boolean) {
    const { guild_dissolveTips, guild_quitTips, guild_quitFreely } = DynamicConfigData.Desc;
    const wait = Math.floor(DynamicConfigData.t_FactionConst[0].quitCd);
    // The wait is mentioned only if leaving has a cost; `leavesFreely` selects the text without
    // it.
    const quitTips = this.model.leavesFreely ? guild_quitFreely : StringUtil.format(guild_quitTips, wait);
    if (isLeader) AlertUtil.simpleShowYesNo(guild_dissolveTips, () => this.model.reqDissolveGuild());
    else AlertUtil.simpleShowYesNo(quitTips, () => this.model.reqLeaveGuild());
  }
}

/** `sec` is missing while the member is online. */
function presenceOf({ sec }: Member) {
  const { guild_tips25, guild_tips121, guild_tips122, guild_tips123, guild_tips12 } = DynamicConfigData.Desc;
  if (!sec) return guild_tips25;
  // From here on the texts use whole units, rounded down: 45 minutes away gives 45 minutes, 90
  // minutes give 1 hour and 50 hours give 2 days. The limits must be tested from the shortest up.
  const away = serverTime() - sec;
  if (away < 10 * MINUTE) return guild_tips121;
  if (away < HOUR) return StringUtil.format(guild_tips122, Math.floor(away / MINUTE));
  if (away < DAY) return StringUtil.format(guild_tips123, Math.floor(away / HOUR));
  return StringUtil.format(guild_tips12, Math.floor(away / DAY));
}

/**
 * Members online come first, because `!!sec` is 0 for them and 1 for the others. Those who are
 * away are ordered by combat, not by how long they have been gone.
 */
const byPresence: Order = (a, b) => Number(!!a.sec) - Number(!!b.sec) || byCombat(a, b);
const byActivity: Order = (a, b) => b.active - a.active || byCombat(a, b);
/**
 * Swapping the arguments turns the whole order round, including the fallback to combat.
 */
const leastActive: Order = (a, b) => byActivity(b, a);
const fromBelow: Order = (a, b) => byPosition(b, a);

export class GuildMemberView extends guildWindowOf("Guild/GuildMemberView") {
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * Kept so that an update redraws the rows in the order the player chose. It is compared by
   * identity, so it must be one of the constants above and not a new function.
   */
  private order = byPresence;

  override _initUI() {
    const { btn_log, sort1, sort2 } = this.ui.order.ui;
    btn_log.addClickListener(() => ViewManager.open("GuildLogView", KEEP_OPENER_VISIBLE));
    // The first tap puts the most active on top, the next the least active, and so on in turn.
    // Coming from the other button, it starts with the most active again.
    sort1.addSingleTapListener(() => this.sort(this.order === byActivity ? leastActive : byActivity));
    sort2.addSingleTapListener(() => this.sort(this.order === byPosition ? fromBelow : byPosition));
    this.ui.playerList.setArrow({ bottomArrowp: this.ui.more });
    // Draws at once from what the model already has; the request below brings newer data.
    this.guild_updateMembers();
    // The server doesn't report when members come online or leave the game.
    ModelManager.GuildModel.reqGuildInfo();
  }

  guild_updateMembers() {
    showTopMembers(this.ui.order.ui.first, ModelManager.GuildModel.getGuildInfo()?.memberMap);
    this.sort(this.order);
  }

  private sort(order: Order) {
    this.order = order;
    // A new array, so sorting it in place leaves the model's map alone.
    const members = Object.values(ModelManager.GuildModel.getGuildInfo()?.memberMap ?? {});
    this.ui.playerList.fill(members.sort(order), (row, member) => this.draw(row, member));
    fitWindowToList(this.ui.playerList);
  }

  private draw(row: Part<"Guild/MemberRow">, member: Member) {
    const { playerHead, txt_name, txt_active, combat, txt_offline, btn_ed } = row.ui;
    const { GuildModel: model, PlayerModel } = ModelManager;
    // Neither the leader nor the player themselves can be edited, whatever rights the player has.
    const isEditable = member.position !== GuildPosition.Leader && member.playerId !== PlayerModel.userid;
    const rights = [GuildPrivilegeType.PositionMgr, GuildPrivilegeType.KickMember];
    // One of the two rights is enough to open the member's window, which then limits what it
    // offers.
    const mayEdit = isEditable && rights.some((right) => model.getMyLimitById(right));
    row.setPages({ c1: member.position - 1, c3: mayEdit ? "edit" : "none" });
    showPlayerHead(playerHead, member);
    openMemberOnTap(playerHead, member);
    txt_name.text = displayName(member);
    txt_active.text = String(member.active);
    combat.text = combatText(member.combat);
    txt_offline.text = presenceOf(member);
    btn_ed.addClickListener(() =>
      ViewManager.open("GuildUserView", { userData: member, ...KEEP_OPENER_VISIBLE }),
    );
  }
}

const FIGURE_SCALE = 0.42;

export class GuildUserView extends guildWindowOf("Guild/GuildUserView") {
  declare _args: { userData: Member };
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.GuildModel;
  /**
   * Handed to requests as their callback, so that the window closes after a successful change.
   */
  private readonly done = this.whileOpen(() => this.closeView());

  override _initUI() {
    this.draw();
  }

  /** Another officer may have changed the member's position. */
  guild_updateMembers() {
    // Undefined if the member has left or the guild data is gone; in both cases there is nobody
    // left to show.
    const member = this.model.getGuildInfo()?.memberMap[this._args.userData.playerId];
    if (!member) return this.closeView();
    // Replaced before drawing. The button handlers read `_args` when tapped, so they too work with
    // the new record.
    this._args.userData = member;
    this.draw();
  }

  private draw() {
    const { userData: member } = this._args;
    const { card, powers } = this.ui;
    showMember(card.ui.figure, member, FIGURE_SCALE);
    showPlayerHead(card.ui.playerHead, member);
    card.ui.txt_name.text = displayName(member);
    card.ui.txt_power.text = combatText(member.combat);
    card.ui.txt_position.text = positionText(member.position);
    const mayAppoint = this.model.getMyLimitById(GuildPrivilegeType.PositionMgr);
    // Without the right to appoint, the window shows its restricted page; the position buttons are
    // filled either way.
    powers.setPages({ state: mayAppoint ? "all" : "restricted" });
    const { guild_tips17, guild_tips15 } = DynamicConfigData.Desc;
    this.drawPositionButton(powers.ui.btn_zl, GuildPosition.Manager, guild_tips17);
    this.drawPositionButton(powers.ui.btn_bb, GuildPosition.Honey, guild_tips15);
    powers.ui.activity.ui.txt_value.text = String(member.active);
    powers.ui.presence.ui.txt_value.text = presenceOf(member);
  }

  /**
   * The button offers to take the position away from its holder and names the position for anyone
   * else. Below stands how many hold it out of the limit, such as "1/2".
   */
  private drawPositionButton({ ui }: Part<"Guild/PostButton">, position: GuildPosition, cancel: string) {
    const isHolder = this._args.userData.position === position;
    ui.title.text = isHolder ? cancel : positionText(position);
    const { numLimit } = DynamicConfigData.t_FactionPosition[position];
    ui.title2.text = `${this.model.getPlayerNumbyPos(position)}/${numLimit}`;
  }

  override _initEvent() {
    const { btn_bz, btn_tc, btn_zl, btn_bb } = this.ui.powers.ui;
    const { guild_tips22, guild_tips23 } = DynamicConfigData.Desc;
    btn_bz.addClickListener(() => this.transfer());
    btn_tc.addClickListener(() => this.kick());
    btn_zl.addSingleTapListener(() => this.togglePosition(GuildPosition.Manager, guild_tips22));
    btn_bb.addSingleTapListener(() => this.togglePosition(GuildPosition.Honey, guild_tips23));
  }

  private transfer() {
    const { guild_tips8, guild_tips6 } = DynamicConfigData.Desc;
    // Read on the tap and kept for the dialog, so the member named in the question is the one who
    // becomes leader.
    const { userData: member } = this._args;
    AlertUtil.simpleShowYesNo(StringUtil.format(guild_tips8, displayName(member)), () =>
      this.model.reqTransferLeader(member.playerId, () => {
        RollTips.show(guild_tips6);
        this.done();
      }),
    );
  }

  private kick() {
    this.model.reqKickMember(this._args.userData.playerId, () => {
      RollTips.show(DynamicConfigData.Desc.guild_tips7);
      this.done();
    });
  }

  /**
   * Tapping the position a member already holds makes them an ordinary member; any other tap gives
   * them the new one. A manager tapped with Manager becomes Member, with Honey becomes Honey.
   */
  private togglePosition(position: GuildPosition, cancel: string) {
    const { playerId } = this._args.userData;
    // Asked from the model and not taken from the window's record, so that the choice rests on the
    // latest position.
    const now = this.model.getPlayerPosition(playerId);
    const next = now === position ? GuildPosition.Member : position;
    const send = () => this.model.reqPositionOper(playerId, next, this.done);
    // Appointing an ordinary member takes nothing away, so it needs no question. Removing or
    // replacing a position does, each with its own wording.
    if (now === GuildPosition.Member) return send();
    const question =
      now === position
        ? StringUtil.format(cancel, displayName(this._args.userData))
        : StringUtil.format(DynamicConfigData.Desc.guild_tips24, positionText(now), positionText(position));
    AlertUtil.simpleShowYesNo(question, send);
  }
}

function positionText(position: GuildPosition) {
  const { guild_tips14, guild_tips18, guild_tips16, guild_tips13 } = DynamicConfigData.Desc;
  // Positions count from 1, so the order of these texts must follow the numbers of
  // `GuildPosition`.
  return [guild_tips14, guild_tips18, guild_tips16, guild_tips13][position - 1];
}

/** Height of a day's heading, including the scroll's edges. */
const DAY_HEAD = 112;
/**
 * Height of one entry. A day with 3 entries is 112 + 3 * 36 = 220 high.
 */
const LINE = 36;

/** Who founded the guild, joined, left, or became its leader, day by day. */
export class GuildLogView extends guildWindowOf("Guild/GuildLogView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { logList, shelf } = this.ui.archive.ui;
    logList.setArrow({ bottomArrowp: shelf });
    // The answer arrives at `GuildLog_refresh`; until then the list has no days.
    ModelManager.GuildModel.reqGuildMemberRecord();
  }

  /**
   * Each inner array is one day and must have at least one entry, since the heading takes its date
   * from the first.
   */
  GuildLog_refresh(_event: string, days: LogEntry[][]) {
    this.ui.archive.ui.logList.fill(days, (day, entries) => {
      // The row is sized for its entries before the inner list is filled.
      day.height = DAY_HEAD + entries.length * LINE;
      day.ui.txt_date.text = entries[0].date;
      day.ui.descList.fill(entries, (line, entry) => {
        line.text = logText(entry);
      });
    });
  }
}

function logText(entry: LogEntry) {
  const { guild_log1, guild_log2, guild_log3, guild_log4 } = DynamicConfigData.Desc;
  // Types count from 1 and pick the sentence by place. An unknown type gives an empty line instead
  // of an error.
  const form = [guild_log1, guild_log2, guild_log3, guild_log4][entry.type - 1] ?? "";
  // Each form receives the time, the member and a second name, and may leave out what it doesn't
  // need.
  return StringUtil.format(form, entry.time, displayName(entry), displayName({ name: entry.nameEx }));
}

/** Applicants, and the conditions for joining. */
export class GuildApplyView extends guildWindowOf("Guild/GuildApplyView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.GuildModel;
  /** Shows the joining conditions again. Only set while they are hidden, because the player may not change them. */
  private reopen?: () => void;
  /**
   * Answering applicants one by one would shrink the window under the player's finger; it keeps
   * its height until the last one is gone.
   */
  private readonly fitToList = growingFit();

  override _initUI() {
    const { btnagree, levelcombobox } = this.ui.condition.ui;
    const levels = Object.values(DynamicConfigData.t_FactionAdd);
    // The items must exist before the update below selects one. Their order is that of
    // `Object.values(t_FactionAdd)`, on which `lvId` and the selection rely too.
    levelcombobox.setItems(
      levels.map(({ show }) => show),
      levels.map(({ id }) => id),
    );
    btnagree.addClickListener(() => this.change());
    levelcombobox.addEventListener(KitEvent.StatusChanged, () => this.change());
    this.ui.applyList.setArrow({ bottomArrowp: this.ui.more });
    this.GuildApplyView_update();
  }

  /**
   * Finds the chosen row by its place in the table. With nothing selected, the index -1 leads to
   * 0, which `change` takes as no choice.
   */
  private get lvId() {
    return (
      Object.values(DynamicConfigData.t_FactionAdd)[this.ui.condition.ui.levelcombobox.selectedIndex]?.id ?? 0
    );
  }

  private change() {
    const { lvId } = this;
    if (lvId <= 0) return;
    // Type 0 when the button is selected, 1 when not. Both settings are sent together, so changing
    // one repeats the other as it is shown.
    const type = this.ui.condition.ui.btnagree.selected ? 0 : 1;
    this.model.reqChangeJoin({ type, lvId }, () => RollTips.show(DynamicConfigData.Desc.Roll_Tip10));
  }

  GuildApplyView_update() {
    const guild = this.model.getGuildInfo();
    if (!guild) return;
    const { condition, applyList } = this.ui;
    const applicants = Object.values(guild.applyInfo ?? {});
    const maySet = this.model.getMyLimitById(GuildPrivilegeType.JoinSet);
    this.setPages({ c1: applicants.length === 0 ? "none" : "some", leaderCtrl: maySet ? "may" : "not" });
    // The player's rights may change while the window is open. `??=` hides the conditions only
    // once: a further update without the right neither resizes them again nor loses the way back.
    if (maySet) {
      this.reopen?.();
      this.reopen = undefined;
    } else this.reopen ??= resizeWindowPart(condition, 0);
    // Shows the guild's saved conditions, so a choice that wasn't accepted is put right by the
    // next update.
    condition.ui.btnagree.selected = guild.joinInfo.type === 0;
    condition.ui.levelcombobox.selectedIndex = Object.values(DynamicConfigData.t_FactionAdd).findIndex(
      ({ id }) => id === guild.joinInfo.lvId,
    );
    applyList.fill(applicants, ({ ui }, applicant) => {
      showPlayerHead(ui.playerHead, applicant);
      ui.txt_name.text = displayName(applicant);
      ui.txt_power.text = combatText(applicant.combat);
      // The second argument is the decision: 1 accepts and 2 refuses. The row isn't removed here;
      // it goes when an update brings a list without the applicant.
      ui.btn_agree.addClickListener(() => this.model.reqApplyOperate(applicant.playerId, 1));
      ui.btn_pass.addClickListener(() => this.model.reqApplyOperate(applicant.playerId, 2));
    });
    this.fitToList(applyList);
  }
}
