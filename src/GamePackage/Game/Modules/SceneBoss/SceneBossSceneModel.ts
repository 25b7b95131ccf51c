import { BaseModel, Scheduler } from "#core";
import { type ChatMessage, ChatTypeI, DynamicConfigData, ModelManager } from "#game";
import { RPCReq } from "#net";

export type ScenePlayer = Records["ScenePlayerInfo"] & { playerId: number };
export type MapPoint = Records["ScenePoint"];
type State = Pushes["SceneBoss_SyncPlayerState"];

/** What the model calls on the valley's open map. Positions are the map's: y is 0 at the top and negative below. */
export interface MapView {
  handlePlayerEnter(player: ScenePlayer): void;
  handlePlayerLeave(playerId: number): void;
  handlePlayerMove(playerId: number, place: MapPoint): void;
  handlePlayerState(state: State): void;
  handleBossHpChanged(): void;
  handleBossDead(bossIndex: number): void;
}

/** Seconds after entering, until the players who are in the valley appear. */
const PLACE_DELAY = 0.1;
const NOWHERE = -1;

/** The player's presence in a boss valley, and the other players there. */
export class SceneBossSceneModel extends BaseModel {
  enterSceneId = NOWHERE;
  enterBossInfos: Record<number, Records["SceneBossEntry"]> = {};
  enterPlayerInfos = new Map<number, ScenePlayer>();
  /** By boss, from the server's last full update. */
  syncBossHps = new Map<number, number>();
  playerView?: MapView;
  /** The latest request. Stays set after its reply. */
  private entering?: Requests["SceneBoss_EnterScene"]["request"];

  requestEnterScene(request: Requests["SceneBoss_EnterScene"]["request"], onEntered?: () => void) {
    this.enterSceneId = NOWHERE;
    this.entering = request;
    const onReply = ({ bossInfos = {}, playerInfos = [] }: Requests["SceneBoss_EnterScene"]["reply"]) => {
      if (this.entering !== request) return;
      this.enterSceneId = request.sceneId;
      // The player has closed the map before the reply.
      if (!this.playerView) return this.requestExitScene();
      this.syncBossHps.clear();
      ModelManager.ChatModel.clearSceneBossChat();
      this.enterBossInfos = bossInfos;
      this.enterPlayerInfos = new Map(playerInfos.map((info) => [idOf(info), withId(info)]));
      onEntered?.();
      Scheduler.scheduleOnce(PLACE_DELAY, () => this.placeAll());
    };
    const onRefused = () => {
      ModelManager.SceneBossMainModel.autoFighting = false;
    };
    const isWanted = () => !!this.playerView && this.entering === request;
    RPCReq.sendQuery("SceneBoss_EnterScene", request, onReply, onRefused, isWanted);
  }

  private placeAll() {
    const { playerView: map } = this;
    if (!map) return;
    for (const info of this.enterPlayerInfos.values()) {
      map.handlePlayerEnter(info);
      if (info.state !== undefined) map.handlePlayerState({ playerId: info.playerId, state: info.state });
    }
    for (const { bossIndex, fightingNum } of Object.values(this.enterBossInfos))
      if (fightingNum !== undefined) map.handlePlayerState({ bossIndex, fightingNum });
  }

  requestExitScene(onLeft?: () => void) {
    if (this.enterSceneId === NOWHERE) return;
    this.enterSceneId = NOWHERE;
    const onReply = () => {
      this.syncBossHps.clear();
      onLeft?.();
      ModelManager.ChatModel.clearSceneBossChat();
    };
    // If the request is lost, it is only repeated while the player is on no map: by entering a map again, they have
    // already left the previous valley.
    RPCReq.sendQuery("SceneBoss_LeaveScene", {}, onReply, undefined, () => !this.playerView);
  }

  requestPlayerMove({ x, y }: MapPoint) {
    RPCReq.sendNow("SceneBoss_Move", { pos: { x: Math.floor(x), y: Math.floor(y) } });
  }

  requestChatHistory(chatType = ChatTypeI.SceneBoss) {
    RPCReq.sendQuery("Chat_GetChatHistory", { chatType }, ({ infos = [] }) => {
      for (const message of infos as ChatMessage[]) {
        message.receiveMs ??= ModelManager.ServerTimeModel.getServerTimeMS();
        message.isSceneBossHistory = true;
        ModelManager.ChatModel.reviceData(message, true, false);
      }
    });
  }

  get isInValley() {
    return this.enterSceneId !== NOWHERE;
  }

  /** The valley's name, also while the player is still entering. */
  getChatChanelName() {
    return this.entering ? DynamicConfigData.t_SceneBossConfig[this.entering.sceneId].name : "SB";
  }

  /** The maximum for a defeated boss, or if the server has sent none. */
  hpOf(bossIndex: number) {
    const known = this.syncBossHps.get(bossIndex) ?? this.enterBossInfos[bossIndex]?.hp;
    return known || Number(DynamicConfigData.t_SceneBossInfo[bossIndex].hp);
  }

  // Pushes

  SceneBoss_SyncPos(_event: string, { playerId, pos }: Pushes["SceneBoss_SyncPos"]) {
    const known = this.enterPlayerInfos.get(playerId);
    if (known) known.pos = pos;
    this.playerView?.handlePlayerMove(playerId, pos);
  }

  SceneBoss_SyncPlayerInfo(_event: string, info: Pushes["SceneBoss_SyncPlayerInfo"]) {
    const player = withId(info);
    this.enterPlayerInfos.set(player.playerId, player);
    this.playerView?.handlePlayerEnter(player);
    if (player.state) this.playerView?.handlePlayerState({ playerId: player.playerId, state: player.state });
  }

  SceneBoss_SyncPlayerLeave(_event: string, { playerId }: Pushes["SceneBoss_SyncPlayerLeave"]) {
    this.enterPlayerInfos.delete(playerId);
    this.playerView?.handlePlayerLeave(playerId);
  }

  SceneBoss_SyncPlayerState(_event: string, state: State) {
    const known = this.enterPlayerInfos.get(state.playerId ?? 0);
    if (known) known.state = state.state;
    this.playerView?.handlePlayerState(state);
  }

  SceneBoss_SyncAllBossHp(_event: string, { hps = [] }: Pushes["SceneBoss_SyncAllBossHp"]) {
    this.syncBossHps = new Map(hps.map(({ key, value }) => [key, value]));
    for (const { key, value } of hps) {
      const boss = this.enterBossInfos[key];
      if (boss) boss.hp = value;
    }
    this.playerView?.handleBossHpChanged();
  }

  SceneBoss_SyncBossDead(_event: string, { bossIndex }: Pushes["SceneBoss_SyncBossDead"]) {
    this.enterBossInfos[bossIndex] = { ...this.enterBossInfos[bossIndex], bossIndex, hp: 0 };
    this.syncBossHps.delete(bossIndex);
    this.playerView?.handleBossDead(bossIndex);
  }
}

const idOf = ({ playerId, miniPlayer }: Records["ScenePlayerInfo"]) => playerId ?? miniPlayer.playerId ?? 0;
const withId = (info: Records["ScenePlayerInfo"]): ScenePlayer => ({ ...info, playerId: idOf(info) });
