/*
 * Shows the gathering team before a fight and passes the player's choices to TeamCopyModel. The
 * model holds the members and the level; battle_TeamCopy_Refresh redraws the window from it and
 * remembers the members last drawn, so that only changes are animated. While the leader searches
 * for teammates, a timer counts up and finally asks for bots. Changing the level means leaving the
 * team and creating another, and inChangeLevel blocks a second attempt until that is done. Closing
 * the window leaves the team through _exit, unless isOver says that there is no team left to
 * leave.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  Alert,
  BindManager,
  ChatTypeI,
  CopyType,
  DynamicConfigData,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  RollTips,
  windowOf,
} from "#game";
import { showTickets } from "../Copy/dungeonWindowParts";
import { drawMember, memberWeapon } from "./drawTeamMember";
import { type Member, SEATS } from "./TeamCopyModel";

/** After this many seconds of searching, the server is asked to add bots. */
const MATCHING_TIMEOUT = 15;
/** The player's own figure stands in front. */
const FIGURE_SCALES = { own: 0.47, mate: 0.41 };

/** A team gathers in front of the gate, until its leader starts the fight. */
export class TeamReadyView extends windowOf("TeamCopy/TeamReadyView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = "UI/TeamCopy/gate.jpg";
  private readonly model = ModelManager.TeamCopyModel;
  /**
   * The level at which team_dismissed creates a new team for a leader. It is kept here because the
   * model's data has been cleared by then.
   */
  private curLevel = 1;
  /** The player has left the team to create one for another level, and the server hasn't created it yet. */
  private inChangeLevel = false;
  /**
   * Both flags are copies from the last refresh, so the click handlers judge the team as it was
   * last drawn.
   */
  private isMaxTeam = false;
  private isAllReady = false;
  /** The player is no longer in this team. A request to leave might apply to a new team that they have just joined. */
  private isOver = false;
  /** Since the search for teammates began, from 1; 0 if there is no search. */
  private matchingSeconds = 0;
  /**
   * The members as last drawn, by seat; undefined until the first refresh, which therefore plays
   * no animation. A change must arrive as a new array, because one altered in place would look
   * unchanged.
   */
  private shown?: readonly (Member | undefined)[];
  /** By place. */
  private readonly drawnAppearances: string[] = [];

  override _initUI() {
    const { model } = this;
    this.curLevel = model.level;
    this.battle_TeamCopy_Refresh();
    const { itemId } = DynamicConfigData.t_CopyConst[CopyType.TeamTD];
    showTickets(
      this.ui.actions.ui.moneyItem2,
      itemId,
      ModelManager.CopyModel.dailyTicketCount(CopyType.TeamTD),
    );
  }

  override _initEvent() {
    const { btn_close, actions, levels, btn_call, btn_friend, btn_random } = this.ui;
    const { btn_battle, btn_ready, btn_cancel } = actions.ui;
    btn_close.addClickListener(() => this.closeView());
    btn_battle.addClickListener(() => this.startFight());
    btn_ready.addClickListener(() => this.model.reqReady(true));
    btn_cancel.addClickListener(() => this.model.reqReady(false));
    levels.ui.btnLeft.addClickListener(() => this.changeLevel(this.model.level - 1));
    levels.ui.btnRight.addClickListener(() => this.changeLevel(this.model.level + 1));
    btn_call.addClickListener(() => this.inviteInChat());
    btn_friend.addClickListener(() => {
      if (this.isMaxTeam) RollTips.show(DynamicConfigData.Desc.Team_Max);
      else ViewManager.open("InviteFriendView", KEEP_OPENER_VISIBLE);
    });
    btn_random.addSingleTapListener(() =>
      this.matchingSeconds ? this.stopMatching() : this.startMatching(),
    );
  }

  // Members

  battle_TeamCopy_Refresh() {
    const { members, isLeader, level } = this.model;
    this.setPages({ isLead: isLeader ? "yes" : "no", captainReady: "no" });
    this.isMaxTeam = members.every((member) => member);
    this.isAllReady = members.every((member) => member?.ready);
    // The old gate page has to be read before the next line overwrites it. That way the opening
    // plays once, on the change from shut to all ready, and not when the window opens on a team
    // that is ready already.
    if (this.shown && this.isAllReady && this.pageOf("gate") === "shut") this.play("opens");
    this.setPages({ gate: this.isAllReady ? "ajar" : "shut" });
    // drawSeat compares each seat with the previous members, so they are replaced only after this
    // loop. The loop also sets the isReady page, which showButtons reads further down.
    for (const seat of SEATS) this.drawSeat(seat, members[seat]);
    this.shown = members;
    // True stands for an empty place: if only the left one is empty, the page is "one", and if
    // only the right one is, "other".
    const [left, right] = this.order.slice(1).map((seat) => !members[seat]);
    this.setPages({ free: left && right ? "both" : left ? "one" : right ? "other" : "none" });
    if (this.isMaxTeam) this.stopMatching();
    this.ui.levels.ui.name.text = StringUtil.format(DynamicConfigData.Desc.Team_Copy_Level_Title, level);
    this.showButtons();
    const [reward] = this.model.rowOf(level)?.rewardList ?? [];
    if (reward) BindManager.bindItemCell(this.ui.moneyItem1).setEntry(reward);
  }

  /** Seats in the order of the places on screen: the player's own in front, then left and right. */
  private get order() {
    // If the player has seat 1 of the seats 0, 1 and 2, the result is 1, 0, 2. An index into it is
    // a place on screen, while its values are seats.
    const own = this.model.getMyPos();
    return [own, ...SEATS.filter((seat) => seat !== own)];
  }

  /**
   * Converts the seat, an index into the members, to a place, an index into the parts on screen.
   * Keep the two apart: the previous members are looked up by seat, the drawn appearances by
   * place.
   */
  private drawSeat(seat: number, member: Member | undefined) {
    const { playerDesc0, playerDesc1, playerDesc2, plate0, plate1, plate2, seal0, seal1, seal2 } = this.ui;
    const at = this.order.indexOf(seat);
    const place = [playerDesc0, playerDesc1, playerDesc2][at];
    const plate = [plate0, plate1, plate2][at];
    const isOwn = at === 0;
    const ready = member?.ready ? "yes" : "no";
    // A ready member with a sabre gets "gateSealLit_sabre"; before being ready, "gateSeal_sabre".
    [seal0, seal1, seal2][at].url =
      `ui://TeamCopy/gateSeal${member?.ready ? "Lit" : ""}_${memberWeapon(member)}`;
    const { playerId = 0, serverId } = member?.miniPlayer ?? {};
    place.setPages({ state: isOwn ? "own" : member ? "taken" : "free" });
    plate.setPages({ ready });
    const before = this.shown?.[seat];
    if (this.shown && member && !before) place.play("comes");
    if (this.shown && member?.ready && !before?.ready) this.play(`lights${at as 0 | 1 | 2}`);
    // The ready flag is left out, so a change of it alone doesn't redraw the figure. An empty seat
    // gives "[null,null]", which differs from the initial undefined, so it is drawn the first time
    // as well.
    const appearance = JSON.stringify([member?.miniPlayer, member?.pet]);
    // Otherwise all figures would flicker with every update.
    if (appearance !== this.drawnAppearances[at]) {
      const { roleModel, petModel } = place.ui;
      drawMember({ roleModel, petModel, plate }, member, isOwn ? FIGURE_SCALES.own : FIGURE_SCALES.mate);
    }
    this.drawnAppearances[at] = appearance;
    if (at === 0) this.setPages({ ready0: ready, isReady: ready });
    else this.setPages(at === 1 ? { ready1: ready } : { ready2: ready });
    // A negative id belongs to a bot, which has no player info to open, so a tip appears instead.
    place.ui.BtnPlayer.addClickListener(() => {
      if (playerId < 0) RollTips.show(DynamicConfigData.Desc.Team_Copy_Tips2);
      else ModelManager.PlayerModel.openPlayerInfo(serverId, playerId);
    });
    place.ui.btn_changePet.addClickListener(() =>
      ViewManager.open("TeamPetChangeView", { selectId: member?.pet?.id ?? 0, ...KEEP_OPENER_VISIBLE }),
    );
  }

  private showButtons() {
    const { model, matchingSeconds, isMaxTeam } = this;
    const { actions, btn_random, btn_friend } = this.ui;
    const { btn_battle, btn_ready, btn_cancel } = actions.ui;
    // Read from the page that drawSeat sets for the front place, so the seats have to be drawn
    // first.
    const isReady = this.pageOf("isReady") === "yes";
    btn_battle.visible = model.isLeader;
    btn_ready.visible = !model.isLeader && !isReady;
    btn_cancel.visible = !model.isLeader && isReady;
    // Stays usable during a search, because a second tap is what stops it.
    btn_random.grayed = !model.isLeader || isMaxTeam;
    btn_random.touchable = !btn_random.grayed;
    btn_friend.grayed = matchingSeconds > 0;
    btn_friend.touchable = !btn_friend.grayed;
    // The level is fixed during a search, once somebody sits in a seat after the first, and for
    // anybody but the leader.
    const isLocked =
      matchingSeconds > 0 || model.members.slice(1).some((member) => member) || !model.isLeader;
    this.setPages({ noSwich: isLocked ? "locked" : "free" });
    const { btnLeft, btnRight } = this.ui.levels.ui;
    btnLeft.visible = !isLocked && model.level > 1;
    btnRight.visible = !isLocked && model.level < this.maxOpenLevel;
    this.showUnlock();
  }

  // Level

  private get maxOpenLevel() {
    return this.model.highestOpen;
  }

  /** A win or a new day may have opened a level. */
  copy_copyInfoChange() {
    this.showButtons();
  }

  /** A team can't change its level, so the player leaves it and creates another. */
  private changeLevel(level: number) {
    if (level < 1 || level > this.maxOpenLevel || level === this.model.level || this.inChangeLevel) return;
    this.curLevel = level;
    this.inChangeLevel = true;
    // While inChangeLevel is set, team_dismissed creates no team for a leader, so the new one is
    // requested only once, in this callback.
    this.model.reqLeave(this.whileOpen(() => this.createTeam(level)));
  }

  /** If the server refuses it, the window closes, because the player has left the old team. */
  private createTeam(level: number) {
    const onCreated = () => {
      this.inChangeLevel = false;
    };
    const onRefused = () => this.closeWithoutTeam();
    this.model.reqCreate(level, this.whileOpen(onCreated), () => !this._isClosing, this.whileOpen(onRefused));
  }

  private showUnlock() {
    const { model, maxOpenLevel } = this;
    const [need] = model.rowOf(maxOpenLevel + 1)?.condition ?? [];
    // If the next level needs day 5 and getOpenDay() is 2, then 5 - (2 + 1) = 2 days remain. After
    // the last level there is no row, so the result is 0 and the hint stays hidden.
    const days = need ? need.val - (ModelManager.ServerTimeModel.getOpenDay() + 1) : 0;
    const waits = maxOpenLevel === model.getMaxUnlockLv() && days > 0;
    this.setPages({ hasUnlock: waits ? "yes" : "no" });
    this.ui.txt_unlock.text = StringUtil.format(DynamicConfigData.Desc.Team_Copy_Unlock_Tips, days);
  }

  // Start of the fight

  private startFight() {
    // A second tap, while the fight is loading.
    if (ViewManager.isOpenView("TeamCopyFightView")) return;
    const { Team_Copy_Enter_Fail, Team_Copy_Ready } = DynamicConfigData.Desc;
    if (!this.isMaxTeam) return RollTips.show(Team_Copy_Enter_Fail);
    if (!this.isAllReady) return RollTips.show(Team_Copy_Ready);
    // Goes back to "no" in the request's callback, after a win or a loss, and when the team is
    // dismissed.
    this.setPages({ captainReady: "yes" });
    this.model.reqStart(this.whileOpen(() => this.setPages({ captainReady: "no" })));
  }

  battle_TeamCopy_Pass() {
    this.setPages({ captainReady: "no" });
    // Without a ticket for another fight the window closes without asking, and _exit then leaves
    // the team.
    if (!ModelManager.CopyModel.hasTicket(CopyType.TeamTD)) this.leave();
  }

  battle_onCopyBattleLose() {
    this.setPages({ captainReady: "no" });
  }

  // Invitations

  private inviteInChat() {
    const { Team_Copy_Time_Tips2, Team_Copy_Tips1, Team_Max } = DynamicConfigData.Desc;
    // Only the first obstacle is reported: a running search, then the channel's waiting time, then
    // a full team. If the chat is already showing, the tap does nothing.
    const wait = ModelManager.ChatModel.getChannelCountTime(ChatTypeI.world2);
    if (this.matchingSeconds) RollTips.show(Team_Copy_Time_Tips2);
    else if (wait > 0) RollTips.show(wait + Team_Copy_Tips1);
    else if (this.isMaxTeam) RollTips.show(Team_Max);
    else if (!ViewManager.isShow("ChatView")) this.model.inviteInChat();
  }

  private startMatching() {
    // The direct call makes the count 1 at once, which marks the search as running. The limit of
    // 15 is therefore reached on the fourteenth scheduled call.
    this.schedule(this.match, 1);
    this.match();
  }

  /**
   * An arrow function in a field, so that schedule and unschedule receive the same bound function.
   */
  private readonly match = () => {
    this.matchingSeconds++;
    this.ui.btn_random.text = StringUtil.format(
      DynamicConfigData.Desc.Team_Copy_Time_Tips,
      this.matchingSeconds,
    );
    if (this.matchingSeconds >= MATCHING_TIMEOUT) {
      this.stopMatching();
      this.model.reqAddRobot();
    }
    this.showButtons();
  };

  private stopMatching() {
    // Refreshes with a full team call this even when no search is running. The count is reset
    // before showButtons, which would otherwise keep the level and the friend button locked.
    if (!this.matchingSeconds) return;
    this.matchingSeconds = 0;
    this.unschedule(this.match);
    this.ui.btn_random.text = DynamicConfigData.Desc.Team_Copy_Random_Tips;
    this.showButtons();
  }

  // Leaving

  team_dismissed() {
    const { model } = this;
    // Read before clearData, because the branch below depends on the role in the team that has
    // just ended.
    const wasLeader = model.isLeader;
    this.setPages({ captainReady: "no" });
    model.clearData();
    if (!wasLeader) {
      if (!model.hasLeft) RollTips.show(DynamicConfigData.Desc.Team_Close);
      this.closeWithoutTeam();
    } else if (!this.inChangeLevel) this.createTeam(this.curLevel);
  }

  /**
   * Asks first, so code that has to close the window without a question calls leave or
   * closeWithoutTeam instead.
   */
  override closeView() {
    const { Team_Copy_Close_Tips: text } = DynamicConfigData.Desc;
    Alert.show({ about: this, text, type: "yes_no", onYes: () => this.leave() });
  }

  /**
   * The flag must be set before closing, because _exit would otherwise send a request to leave.
   */
  private closeWithoutTeam() {
    this.isOver = true;
    this.leave();
  }

  private leave() {
    super.closeView();
  }

  override _exit() {
    if (ViewManager.hadEnterGame && !this.isOver) this.model.reqLeave();
  }
}
