import { BaseModel, Dispatcher, ViewManager } from "#core";
import {
  Alert,
  ChatTypeI,
  CopyType,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  Window,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface EventNames {
    /** The team has changed. */
    battle_TeamCopy_Refresh: [];
    /** A gate was held. */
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
/** What a monster that breaks through costs. */
const LOSS = { boss: 5, other: 1 };

/** The team before the gate, as the server last told it, and what is left of the defence in a fight. */
export class TeamCopyModel extends BaseModel {
  memberInfos: Members | null = null;
  copyType = CopyType.TeamTD;
  level = 1;
  defense = 0;
  /** The player has left the team, and needn't be told that it is over. */
  hasLeft = false;
  /** What all three draw in a fight. */
  randomNums: readonly number[] = [];
  /** Of the fight, which goes on whatever becomes of the team. */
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

  /** The player's seat, which is also their lane. */
  getMyPos() {
    const { userid } = ModelManager.PlayerModel;
    return Math.max(
      0,
      this.members.findIndex((member) => member?.miniPlayer.playerId === userid),
    );
  }

  /** What is left of the defence, and how much there was. */
  getDefenseInfo(): [left: number, full: number] {
    return [this.defense, this.rowOf(this.fightLevel)?.defense ?? 0];
  }

  rowOf(level: number) {
    return DynamicConfigData.t_Copy[CopyType.TeamTD][level];
  }

  /** The highest level whose conditions hold. */
  getMaxUnlockLv() {
    const isOpen = (row: Tables["t_Copy"][number]) =>
      ModuleUtil.getConditionTip({ condition: row.condition, openType: 1 })[0] === null;
    const rows = Object.values(DynamicConfigData.t_Copy[CopyType.TeamTD]);
    return rows.findLast(isOpen)?.level ?? 1;
  }

  /** The highest that the player may choose: the one after the last win, once the server is old enough for it. */
  get highestOpen() {
    return Math.min(ModelManager.CopyModel.getNextLevel(CopyType.TeamTD), this.getMaxUnlockLv());
  }

  // What the player does

  /** If the line has swallowed the request, it is repeated as long as the team `isWanted`. */
  reqCreate(level: number, onCreated: () => void, isWanted = () => false) {
    const created = ({ team }: Requests["Team_Create"]["reply"]) => {
      this.setCopyData(team);
      onCreated();
    };
    RPCReq.sendQuery("Team_Create", { copyType: CopyType.TeamTD, level }, created, isWanted);
  }

  openRoom(level: number) {
    this.reqCreate(level, () => ViewManager.open("TeamReadyView"));
  }

  reqJoin(invitation: Requests["Team_Join"]["request"]) {
    RPCReq.send("Team_Join", invitation, ({ team }) => {
      this.setCopyData(team);
      ViewManager.open("TeamReadyView");
    });
  }

  /** It must arrive, or the others wait for somebody who has gone. */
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
    RPCReq.send("Team_AddRobot", {});
  }

  reqSetPet(petId: number) {
    RPCReq.sendQueued("Team_SetPet", { petId });
  }

  /** A win must arrive, or its reward is lost. */
  reqEndFight(result: boolean, onPaid?: (reward: readonly Records["ResEntry"][]) => void) {
    const report = { result, dValue: result ? Math.max(0, this.defense) : 0 };
    RPCReq.sendReliably("Team_EndFight", report, ({ rewardList }) => {
      if (!result) return;
      // A win that isn't believed pays nothing, and the server says so.
      if (rewardList) onPaid?.(rewardList);
      Dispatcher.dispatchEvent("battle_TeamCopy_Pass");
    });
  }

  // Inviting

  get invitation() {
    const { playerId = 0, serverId = 0 } = this.memberInfos?.[0]?.miniPlayer ?? {};
    return { copyType: this.copyType, level: this.level, serverId, playerId };
  }

  /** To all of the server, with the words that the player then sends. */
  inviteInChat() {
    const { skill_share_desc7 } = DynamicConfigData.Desc;
    ModelManager.ChatModel.setCurinputTextStr(skill_share_desc7);
    ModuleUtil.openModule(ModuleId.Chat, true, {
      curChannel: ChatTypeI.world2,
      shareTeam: this.invitation,
    });
  }

  // What the server says

  /** Push */
  Team_SyncTeamInfo(_event: string, { team }: Pushes["Team_SyncTeamInfo"]) {
    this.setCopyData(team);
  }

  /** Push */
  Team_Dismiss() {
    Dispatcher.dispatchEvent("team_dismissed");
  }

  /** Push */
  Team_NotifyStartFight(_event: string, start: Pushes["Team_NotifyStartFight"]) {
    // The player has said that they leave before they could see that it begins.
    if (RPCReq.isPending("Team_Leave")) return this.reqEndFight(false);
    this.randomNums = start.randomNums;
    this.fightLevel = start.level;
    this.defense = this.rowOf(start.level)?.defense ?? 0;
    closeWhatIsOver("TeamReadyView");
    ViewManager.open("TeamCopyFightView", start);
  }

  TeamCopy_Monster_CutDefense(_event: string, isBoss: boolean) {
    this.defense -= isBoss ? LOSS.boss : LOSS.other;
  }
}

/** The leader's fight begins for all at once, whatever a mate has open before the room. */
function closeWhatIsOver(room: string) {
  Alert.closeAll();
  const windows = ViewManager.viewsOf(Window);
  const place = windows.findIndex(({ _viewName }) => _viewName === room);
  if (place >= 0) for (const view of windows.slice(place + 1)) view.closeView();
}
