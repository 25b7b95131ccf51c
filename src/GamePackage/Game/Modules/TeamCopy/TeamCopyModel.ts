import { BaseModel, Dispatcher, type View, ViewManager } from "#core";
import {
  Alert,
  ChatTypeI,
  CopyType,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RollTips,
  Window,
} from "#game";
import { RPCReq } from "#net";
import { afterFight, isFight, isFighting } from "../Battle/afterFight";

declare global {
  interface EventNames {
    /** The player's team for the team dungeon has changed. */
    battle_TeamCopy_Refresh: [];
    /** The server has replied to the report of a win in the team dungeon, but may have refused the reward. */
    battle_TeamCopy_Pass: [];
    team_dismissed: [];
  }
  interface Models {
    TeamCopyModel: TeamCopyModel;
  }
}

export type Member = Records["TeamMember"];
type Members = Records["TeamRecord"]["memberInfos"];

export const SEATS = [0, 1, 2];
export const defenceLoss = (isBoss: boolean) => (isBoss ? 5 : 1);

/** The player's team as last sent by the server, and the gate's remaining defence during a fight. */
export class TeamCopyModel extends BaseModel {
  memberInfos: Members | null = null;
  copyType = CopyType.TeamTD;
  level = 1;
  defense = 0;
  /** Players who leave needn't be told that the team was dissolved. */
  hasLeft = false;
  /** The same for all three players. */
  randomNums: readonly number[] = [];
  /** Kept, because the team may change during the fight. */
  fighters: readonly (Member | undefined)[] = [];
  private fightLevel = 1;

  setCopyData({ memberInfos, copyType, level }: Records["TeamRecord"]) {
    Object.assign(this, { memberInfos, copyType, level, hasLeft: false });
    Dispatcher.dispatchEvent("battle_TeamCopy_Refresh");
  }

  clearData() {
    this.memberInfos = null;
    this.level = 1;
  }

  get members(): readonly (Member | undefined)[] {
    return SEATS.map((seat) => this.memberInfos?.[seat]);
  }

  get isLeader() {
    return this.memberInfos?.[0]?.miniPlayer.playerId === ModelManager.PlayerModel.userid;
  }

  /** The seat is also the number of the player's lane. */
  getMyPos(members = this.members) {
    const { userid } = ModelManager.PlayerModel;
    return Math.max(
      0,
      members.findIndex((member) => member?.miniPlayer.playerId === userid),
    );
  }

  getDefenseInfo(): [left: number, full: number] {
    return [this.defense, this.rowOf(this.fightLevel)?.defense ?? 0];
  }

  rowOf(level: number) {
    return DynamicConfigData.t_Copy[CopyType.TeamTD][level];
  }

  getMaxUnlockLv() {
    const isOpen = (row: Tables["t_Copy"][number]) =>
      ModuleUtil.getConditionTip({ condition: row.condition, openType: 1 })[0] === null;
    const rows = Object.values(DynamicConfigData.t_Copy[CopyType.TeamTD]);
    return rows.findLast(isOpen)?.level ?? 1;
  }

  get highestOpen() {
    return Math.min(ModelManager.CopyModel.getNextLevel(CopyType.TeamTD), this.getMaxUnlockLv());
  }

  // The player's actions

  /** If the request is lost, it is repeated as long as `isWanted` returns true. */
  reqCreate(level: number, onCreated: () => void, isWanted = () => false, onRefused?: () => void) {
    const created = ({ team }: Requests["Team_Create"]["reply"]) => {
      this.setCopyData(team);
      onCreated();
    };
    RPCReq.sendQuery("Team_Create", { copyType: CopyType.TeamTD, level }, created, onRefused, isWanted);
  }

  openRoom(level: number) {
    this.reqCreate(level, () => ViewManager.open("TeamReadyView"));
  }

  /** Not during another fight: the team's would have to wait for it. */
  reqJoin(invitation: Requests["Team_Join"]["request"]) {
    if (isFighting()) return RollTips.show(DynamicConfigData.Desc.team_otherFight);
    RPCReq.send("Team_Join", invitation, ({ team }) => {
      this.setCopyData(team);
      ViewManager.open("TeamReadyView");
    });
  }

  /** Sent reliably: otherwise the other members would wait for a player who has left. */
  reqLeave(onLeft?: () => void) {
    this.hasLeft = true;
    RPCReq.sendReliably("Team_Leave", {}, onLeft);
  }

  reqReady(ready: boolean) {
    RPCReq.sendQueued("Team_Ready", { ready });
  }

  reqStart(onRefused: () => void) {
    RPCReq.sendOrUndo("Team_StartFight", {}, () => {}, onRefused);
  }

  reqAddRobot() {
    RPCReq.sendQuery(
      "Team_AddRobot",
      {},
      () => {},
      () => false,
      () => !this.hasLeft,
    );
  }

  reqSetPet(petId: number) {
    RPCReq.sendQueued("Team_SetPet", { petId });
  }

  /** Sent reliably: otherwise the reward of a win would be lost. */
  reqEndFight(result: boolean, onPaid?: (reward: readonly Records["ResEntry"][]) => void) {
    const report = { result, dValue: result ? Math.max(0, this.defense) : 0 };
    RPCReq.sendReliably("Team_EndFight", report, ({ rewardList }) => {
      if (!result) return;
      // If the server considers the win impossible, it sends no reward, but an error.
      if (rewardList) onPaid?.(rewardList);
      Dispatcher.dispatchEvent("battle_TeamCopy_Pass");
    });
  }

  get invitation() {
    const { playerId = 0, serverId = 0 } = this.memberInfos?.[0]?.miniPlayer ?? {};
    return { copyType: this.copyType, level: this.level, serverId, playerId };
  }

  /** Everybody on the server. */
  inviteInChat() {
    const { skill_share_desc7 } = DynamicConfigData.Desc;
    ModelManager.ChatModel.setCurinputTextStr(skill_share_desc7);
    ModuleUtil.openModule(ModuleId.Chat, true, {
      curChannel: ChatTypeI.world2,
      shareTeam: this.invitation,
    });
  }

  // Events

  Team_SyncTeamInfo(_event: string, { team }: Pushes["Team_SyncTeamInfo"]) {
    this.setCopyData(team);
  }

  /** The team was dissolved, or the player has left it. */
  Team_Dismiss() {
    Dispatcher.dispatchEvent("team_dismissed");
  }

  Team_NotifyStartFight(_event: string, start: Pushes["Team_NotifyStartFight"]) {
    this.fighters = this.members;
    afterFight(() => this.fight(start));
  }

  private fight(start: Pushes["Team_NotifyStartFight"]) {
    // The fight can no longer be shown, so report it as lost.
    if (this.hasLeft || RPCReq.isPending("Team_Leave")) return this.reqEndFight(false);
    this.randomNums = start.randomNums;
    this.fightLevel = start.level;
    this.defense = this.rowOf(start.level)?.defense ?? 0;
    closeWindowsAbove("TeamReadyView");
    ViewManager.open("TeamCopyFightView", start);
  }

  /** During another fight, the player isn't ready: otherwise the leader could start the team's fight. */
  view_open(_event: string, view: View) {
    const isWaiting = ViewManager.isOpenView("TeamReadyView") && !this.isLeader;
    const isReady = isWaiting && this.members[this.getMyPos()]?.ready;
    if (isReady && isFight(view) && view._viewName !== "TeamCopyFightView") this.reqReady(false);
  }

  TeamCopy_Monster_CutDefense(_event: string, isBoss: boolean) {
    this.defense -= defenceLoss(isBoss);
  }
}

/** The leader starts the fight for all, whatever the others have open. */
function closeWindowsAbove(viewName: string) {
  Alert.closeAll();
  const windows: View[] = ViewManager.viewsOf(Window);
  const index = windows.findIndex(({ _viewName }) => _viewName === viewName);
  const above = index < 0 ? [] : windows.slice(index + 1);
  ViewManager.leaveAll((view) => !above.includes(view));
}
