import { BaseModel, Dispatcher, Scheduler, StringUtil, ViewManager } from "#core";
import { BigNumUtil, DynamicConfigData, displayName, ModelManager, RollTips } from "#game";
import { type ReplyBody, RPCReq } from "#net";
import { afterFight } from "../Battle/afterFight";
import type { ScenePlayer } from "./SceneBossSceneModel";

export type RankEntry = Records["SceneBossRankEntry"] & { rank?: number };

declare global {
  interface EventNames {
    /** A valley boss has raised its shield, so it takes no damage for some seconds. */
    SceneBossProtectedTime: [];
  }
}

/** What the model and the valley's map call on the fight's window. */
export interface FightView {
  handleBossInfo(info: { hp: number; ranks: RankEntry[] }): void;
  handleInspire(): void;
  handleBattleWin(): void;
  /** Another player begins to fight the boss `bossIndex`, or stops fighting (0). */
  handlePlayerState(player: ScenePlayer, bossIndex: number): void;
}

const NONE = -1;
export const BOSS_FALL_SECONDS = 1.2;

/** A fight against a valley boss, whose HP the server keeps, and its damage ranking. */
export class SceneBossBattleModel extends BaseModel {
  bossId?: number;
  enterBattleBossHp?: number;
  /** When the boss's shield ends, in milliseconds of server time. */
  protectedTime = NONE;
  /** When the player may rob the next damage score, in seconds of server time. */
  plunderCD = 0;
  inspireNum = 0;
  /** In this fight, as counted by the server. */
  curHurt?: number;
  battleEnd = false;
  rankData: RankEntry[] = [];
  selfRankData?: RankEntry;
  selfRankIndex = NONE;
  battleView?: FightView;
  arenaView?: unknown;

  enterBattleField(bossIndex: number, onReply?: (reply: Requests["SceneBoss_StartFight"]["reply"]) => void) {
    this.bossId = bossIndex;
    const onRefused = () => {
      ModelManager.SceneBossMainModel.autoFighting = false;
    };
    RPCReq.sendOrUndo(
      "SceneBoss_StartFight",
      { bossIndex },
      (reply) => {
        this.reset();
        this.enterBattleBossHp = reply.hp || NONE;
        this.curHurt = 0;
        this.battleEnd = false;
        // The ranking belongs to the previous fight.
        this.rankData = [];
        this.selfRankData = undefined;
        this.selfRankIndex = NONE;
        this.protect(reply.protectionTime ?? NONE);
        onReply?.(reply);
      },
      onRefused,
    );
  }

  /** Not sent again once the next fight has started: the request for that fight ends this one, too. */
  exitBattleField(onLeft = () => {}) {
    this.bossId = this.curHurt = undefined;
    this.reset();
    RPCReq.sendQuery("SceneBoss_EndFight", {}, onLeft, undefined, () => this.bossId === undefined);
  }

  private reset() {
    this.plunderCD = this.inspireNum = 0;
    this.protectedTime = NONE;
    this.enterBattleBossHp = undefined;
  }

  private protect(until: number) {
    this.protectedTime = until;
    if (until !== NONE) Dispatcher.dispatchEvent("SceneBossProtectedTime");
  }

  get isInProtectedTime() {
    return this.protectedTime > ModelManager.ServerTimeModel.getServerTimeMS();
  }

  syncCumulativeDamage(damage: string, onLost?: () => void) {
    if (this.battleEnd || this.isInProtectedTime) return;
    const subHp = Math.min(Number.MAX_SAFE_INTEGER, Math.floor(Number(damage)));
    const onReply = ({ addHurt }: ReplyBody<"SceneBoss_SubHp">) => {
      if (this.curHurt !== undefined) this.curHurt += addHurt;
    };
    RPCReq.sendNow("SceneBoss_SubHp", { subHp }, onReply, (error) => void (error || onLost?.()));
  }

  /** Players who can be robbed, now or once their protection ends. */
  getChallengeData() {
    const { PlayerModel, GuildModel } = ModelManager;
    for (const [index, entry] of this.rankData.entries()) entry.rank = index + 1;
    return this.rankData.filter(
      ({ id, miniPlayer }) => id !== PlayerModel.userid && !GuildModel.isInSameGuild(miniPlayer),
    );
  }

  reqInspire(steps = 1, onReply?: () => void) {
    RPCReq.purchase("SceneBoss_Hearten", { num: steps }, ({ num }) => {
      this.inspireNum = num;
      this.battleView?.handleInspire();
      onReply?.();
    });
  }

  reqPlunder(playerId: number, onReply: (reply: Requests["SceneBoss_Rob"]["reply"]) => void) {
    RPCReq.beginFight("SceneBoss_EndRob", "SceneBoss_Rob", { playerId }, (reply) => {
      this.plunderCD = reply.robCD ?? 0;
      onReply(reply);
    });
  }

  reqPlunderResult(result: boolean, onReply: (addHurt: number) => void) {
    RPCReq.sendReliably("SceneBoss_EndRob", { result }, ({ addHurt, isLate }) =>
      isLate ? RollTips.show(DynamicConfigData.Desc.SceneBoss_robLate) : onReply(addHurt),
    );
  }

  // Pushes

  SceneBoss_SyncFightingBossInfo(
    _event: string,
    { hp, ranks = [] }: Pushes["SceneBoss_SyncFightingBossInfo"],
  ) {
    const { userid } = ModelManager.PlayerModel;
    this.rankData = ranks;
    const index = ranks.findIndex(({ miniPlayer }) => miniPlayer.playerId === userid);
    if (index >= 0) {
      this.selfRankData = ranks[index];
      this.selfRankIndex = index;
    }
    this.battleView?.handleBossInfo({ hp, ranks });
  }

  SceneBoss_SyncBossResult(_event: string, result: Pushes["SceneBoss_SyncBossResult"]) {
    this.battleEnd = true;
    this.battleView?.handleBattleWin();
    const show = () => ViewManager.open("SceneBossWinView", result);
    if (this.battleView) Scheduler.scheduleOnce(BOSS_FALL_SECONDS, show);
    else afterFight(show);
  }

  SceneBoss_SyncProtected(_event: string, { protectionTime, hp }: Pushes["SceneBoss_SyncProtected"]) {
    this.protect(protectionTime);
    const { enterBossInfos } = ModelManager.SceneBossMainModel.sceneModel;
    if (this.bossId) enterBossInfos[this.bossId] ??= { bossIndex: this.bossId, hp };
    this.battleView?.handleBossInfo({ hp, ranks: this.rankData });
  }

  SceneBoss_NotifyBeRob(_event: string, { miniPlayer, robHurt = 0 }: Pushes["SceneBoss_NotifyBeRob"]) {
    const { SceneBoss_Desc18 } = DynamicConfigData.Desc;
    const name = displayName({ name: miniPlayer?.name ?? "11111111111" });
    RollTips.show(StringUtil.format(SceneBoss_Desc18, name, BigNumUtil.bigToStr(robHurt)));
  }
}
