import type { SpineObj } from "#core";
import {
  AppearanceType,
  binderOf,
  type ChatMessage,
  ChatTextCell,
  DynamicConfigData,
  displayName,
  ModelManager,
  PathConfiger,
  PlayerFigure,
  playEffect,
  RelationshipType,
  SpineManager,
  TweenUtil,
  wornAppearanceIcon,
} from "#game";
import type { MapPoint, ScenePlayer } from "../../SceneBossSceneModel";
import type { MapArea } from "./nameLabels";

const SCALE = 0.18;
/** Units a second. */
export const PACE = 300;
/** Seconds for which a word hangs over somebody's head. */
const WORDS = 5;
const BUBBLE = { sides: 34, widest: 260 };
const PLACING = 0.1;
const LIFT = { name: 26, title: 30, swords: 28 };
/** A name in the colour of its kinship. */
const NAMES = { own: "#FFE19A", kin: "#8FE3B5", stranger: "#FFF3D9" };

/** Under which the body's load is awaited. */
const LABELS = 41;

/** Somebody in a valley. */
export class PlayerScenePlayer extends binderOf("SceneBoss/SceneBossPlayer") {
  static userPlayerId = 0;
  static userServerId = 0;

  declare _args: ScenePlayer;
  /** The boss whom they fight; 0 for none. */
  bossID = 0;
  private isWalking = false;
  private isFighting = false;
  private body?: SpineObj;
  private stopGlide?: () => void;
  private words?: ChatTextCell;

  get playerInfo() {
    return this._args;
  }

  /** On the map: y falls. */
  get place(): MapPoint {
    return { x: this.view.x, y: -this.view.y };
  }
  set place({ x, y }: MapPoint) {
    this.view.setPosition(x, -y);
  }

  get isOwn() {
    return this.playerInfo.playerId === PlayerScenePlayer.userPlayerId;
  }

  /** A friend, or of the player's guild. */
  get isKnown() {
    const { FriendModel, GuildModel } = ModelManager;
    const { playerId, miniPlayer } = this.playerInfo;
    return (
      FriendModel.checkReleasion(playerId, RelationshipType.Friend) || GuildModel.isInSameGuild(miniPlayer)
    );
  }

  /** Nobody sees those who are too many. */
  get show() {
    return this.view.visible;
  }
  set show(isShown: boolean) {
    this.view.visible = isShown;
  }

  /** All of the player's guild are of their server, too. */
  private get kinship(): keyof typeof NAMES {
    if (this.isOwn) return "own";
    return this.playerInfo.miniPlayer.serverId === PlayerScenePlayer.userServerId ? "kin" : "stranger";
  }

  populate() {
    const { lblName } = this.ui;
    lblName.text = displayName(this.playerInfo.miniPlayer);
    lblName.color = NAMES[this.kinship];
    this.view.setPages({ color: this.kinship, fightState: this.bossID ? "fights" : "walks", chat: "quiet" });
  }

  get needsFigure() {
    return this.show && !this.body;
  }

  /** Dressing somebody takes its time: the map does it one by one. */
  createFigure() {
    const { ldPlayer, ldFightState } = this.ui;
    const { useAppearance } = this.playerInfo.miniPlayer;
    ldPlayer.setScale(SCALE, SCALE);
    this.body = PlayerFigure.addPlayer(ldPlayer, useAppearance);
    PlayerFigure.addMount(ldPlayer, this.body, useAppearance, 0, true);
    PlayerFigure.addHiddenWeapons(ldPlayer, this.body, useAppearance);
    playEffect(ldFightState, "Spine/UI/zhanli_texiao", "animation", true);
    this.body.whenLoaded(() => this.scheduleOnce(() => this.placeLabels(), PLACING), LABELS);
    this.move();
  }

  /** Over the head: the name, above it a title, above that the crossed swords. */
  private placeLabels() {
    const { lblName, ldDesignation, ldFightState, bubble } = this.ui;
    if (!this.body?.isValid) return;
    const top = SCALE * (SpineManager.getBonPosition(this.body, "hanging_point").y - this.body.y);
    const icon = wornAppearanceIcon(this.playerInfo.miniPlayer.useAppearance, AppearanceType.Title);
    let y = -Math.abs(top) - LIFT.name;
    lblName.y = y;
    ldDesignation.visible = !!icon && this.isOwn;
    if (icon && this.isOwn) {
      y -= LIFT.title;
      ldDesignation.url = PathConfiger.getApperanceIcon(icon);
      ldDesignation.y = y;
    }
    ldFightState.y = this.showsName ? y - LIFT.swords / 2 : y + LIFT.swords / 2;
    bubble.y = y - bubble.height;
  }

  /** Names over those who walk, swords over those who fight: else the crowd is a cloud of text. */
  get showsName() {
    return this.show && (!this.isFighting || this.isOwn);
  }

  /** Where the name lies on the map. */
  get nameBox(): MapArea {
    const { lblName } = this.ui;
    const { textWidth, height } = lblName;
    return { x: this.view.x - textWidth / 2, y: this.view.y + lblName.y, width: textWidth, height };
  }

  showName(isShown: boolean) {
    this.ui.lblName.visible = isShown;
  }

  setBattleBossID(bossIndex: number) {
    this.bossID = bossIndex;
    this.showFight(bossIndex > 0);
  }

  handleBossDead(bossIndex: number) {
    if (bossIndex === this.bossID) this.showFight(false);
  }

  private showFight(isFighting: boolean) {
    this.view.setPages({ fightState: isFighting ? "fights" : "walks" });
    this.isFighting = isFighting;
    this.showName(this.showsName);
    this.move();
  }

  get state() {
    return this.isWalking ? "run" : "stand";
  }
  set state(state: "stand" | "run") {
    this.isWalking = state === "run";
    this.move();
  }

  private move() {
    const animation = this.isWalking ? "run" : this.isFighting && !this.isOwn ? "attack" : "stand";
    if (this.body?.isValid && this.body.getAniName() !== animation)
      this.body.setAnimation(0, animation, true);
  }

  /** 0 is right, and degrees turn against the clock. */
  turnDirection(degrees: number) {
    this.ui.ldPlayer.scaleX = Math.abs(degrees) < 90 ? SCALE : -SCALE;
  }

  /** Runs in a straight line to where the server has them. */
  glide(to: MapPoint) {
    const from = this.place;
    this.turnDirection((Math.atan2(to.y - from.y, to.x - from.x) * 180) / Math.PI);
    this.stopGlide?.();
    this.state = "run";
    this.stopGlide = TweenUtil.to(this.view, {
      x: to.x,
      y: -to.y,
      time: Math.hypot(to.x - from.x, to.y - from.y) / PACE,
      ease: "linear",
      onComplete: () => this.arrive(),
    });
  }

  /** Who fights looks at the boss. */
  private arrive() {
    if (!this.view?.isValid) return;
    this.state = "stand";
    this.faceBoss();
  }

  faceBoss() {
    const boss = this.bossID && DynamicConfigData.t_SceneBossInfo[this.bossID];
    if (boss) this.turnDirection(boss.pos[0] >= this.view.x ? 0 : 180);
  }

  updateZOrder() {
    this.view.sortingOrder = this.view.y;
  }

  /** Nobody poses who isn't in sight. */
  setInSight(isSeen: boolean) {
    this.ui.ldPlayer.visible = isSeen;
  }

  onChat(message: ChatMessage) {
    const { bubble } = this.ui;
    const { lblChat, imgChat } = bubble.ui;
    this.words ??= new ChatTextCell(lblChat);
    lblChat.width = BUBBLE.widest;
    this.words.setText(message.content ?? "", message);
    bubble.width = Math.min(BUBBLE.widest, lblChat.textWidth) + BUBBLE.sides;
    const worn = wornAppearanceIcon(message.fromPlayer?.useAppearance, AppearanceType.Bubble);
    if (worn) imgChat.url = ModelManager.ChatModel.getchatBubbleImgById(worn);
    this.view.setPages({ chat: "speaks" });
    this.view.sortingOrder = 1e5;
    this.scheduleOnce(this.fallSilent, WORDS);
  }

  private readonly fallSilent = () => this.view.setPages({ chat: "quiet" });

  override _exit() {
    this.stopGlide?.();
  }
}
