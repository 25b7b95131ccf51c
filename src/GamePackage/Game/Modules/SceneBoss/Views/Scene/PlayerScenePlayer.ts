import type { SpineObj } from "#core";
import {
  AppearanceType,
  binderOf,
  type ChatMessage,
  ChatTextCell,
  clamp,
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
import { fitPictureAroundBubble } from "../../../Chat/messageBubbles";
import type { MapPoint, ScenePlayer } from "../../SceneBossSceneModel";
import type { MapArea } from "./avoidNameOverlap";

const SCALE = 0.18;
/** In map units per second. */
export const WALK_SPEED = 300;
const BUBBLE_SECONDS = 5;
/**
 * In px. `widest`: width at which the text wraps. `sides` and `ends`: room around it. `left`: where the bubble begins,
 * relative to the player. `edge`: distance from the screen's edge.
 */
const BUBBLE = { widest: 260, sides: 34, ends: 26, left: -30, edge: 8 };
const PLAIN_BUBBLE = "ui://SceneBoss/speechBubble";
/** Added to the drawing order of players who speak, so that those who are silent don't cover their bubbles. */
const IN_FRONT = 1e5;
const PLACE_DELAY = 0.1;
const LIFT = { name: 26, title: 30, swords: 28 };
/** `kin`: players of the same server. */
const NAME_COLORS = { own: "#FFE19A", kin: "#8FE3B5", stranger: "#FFF3D9" };

/** Callbacks that wait for the same skeleton need different tags. */
const LABEL_TAG = 41;

export class PlayerScenePlayer extends binderOf("SceneBoss/SceneBossPlayer") {
  static userPlayerId = 0;
  static userServerId = 0;

  declare _args: ScenePlayer;
  /** The boss that the player fights; 0 for none. */
  bossID = 0;
  private isWalking = false;
  private isFighting = false;
  private body?: SpineObj;
  private stopGlide?: () => void;
  private glidesTo?: MapPoint;
  private chatText?: ChatTextCell;
  private isSpeaking = false;
  private hasWornBubble = false;
  /** Upper end of name and title; the chat bubble stands above it. */
  private labelsTop = -134;

  get playerInfo() {
    return this._args;
  }

  get place(): MapPoint {
    return { x: this.view.x, y: -this.view.y };
  }
  set place({ x, y }: MapPoint) {
    this.view.setPosition(x, -y);
  }

  get destination() {
    return this.glidesTo ?? this.place;
  }

  get isOwn() {
    return this.playerInfo.playerId === PlayerScenePlayer.userPlayerId;
  }

  get isKnown() {
    const { FriendModel, GuildModel } = ModelManager;
    const { playerId, miniPlayer } = this.playerInfo;
    return (
      FriendModel.checkReleasion(playerId, RelationshipType.Friend) || GuildModel.isInSameGuild(miniPlayer)
    );
  }

  /** Players are hidden if there are more than the map can show. */
  get show() {
    return this.view.visible;
  }
  set show(isShown: boolean) {
    this.view.visible = isShown;
  }

  /** Guild mates need no colour of their own: they are always of the same server. */
  private get kinship(): keyof typeof NAME_COLORS {
    if (this.isOwn) return "own";
    return this.playerInfo.miniPlayer.serverId === PlayerScenePlayer.userServerId ? "kin" : "stranger";
  }

  populate() {
    const { lblName } = this.ui;
    lblName.text = displayName(this.playerInfo.miniPlayer);
    lblName.color = NAME_COLORS[this.kinship];
    this.view.setPages({ color: this.kinship, fightState: this.bossID ? "fights" : "walks", chat: "quiet" });
  }

  get needsFigure() {
    return this.show && !this.body;
  }

  /** Takes some time, so the map does it for one player after the other. */
  createFigure() {
    const { ldPlayer, ldFightState } = this.ui;
    const { useAppearance } = this.playerInfo.miniPlayer;
    ldPlayer.setScale(SCALE, SCALE);
    this.body = PlayerFigure.addPlayer(ldPlayer, useAppearance);
    PlayerFigure.addMount(ldPlayer, this.body, useAppearance, 0, true);
    PlayerFigure.addHiddenWeapons(ldPlayer, this.body, useAppearance);
    playEffect(ldFightState, "Spine/UI/zhanli_texiao", "animation", true);
    this.body.whenLoaded(() => this.scheduleOnce(() => this.placeLabels(), PLACE_DELAY), LABEL_TAG);
    this.updateAnimation();
  }

  /** Above the player's head: the name, then the title, then the crossed swords of a fight. */
  private placeLabels() {
    const { lblName, ldDesignation, ldFightState } = this.ui;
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
    this.labelsTop = y;
  }

  /** Other players who are fighting have only swords over their heads, so that a crowd isn't covered with text. */
  get showsName() {
    return this.show && (!this.isFighting || this.isOwn);
  }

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
    this.updateAnimation();
  }

  get state() {
    return this.isWalking ? "run" : "stand";
  }
  set state(state: "stand" | "run") {
    this.isWalking = state === "run";
    this.updateAnimation();
  }

  private updateAnimation() {
    const animation = this.isWalking ? "run" : this.isFighting && !this.isOwn ? "attack" : "stand";
    if (this.body?.isValid && this.body.getAniName() !== animation)
      this.body.setAnimation(0, animation, true);
  }

  /** 0 is to the right. */
  turnDirection(degrees: number) {
    this.ui.ldPlayer.scaleX = Math.abs(degrees) < 90 ? SCALE : -SCALE;
  }

  /** For the other players: `PlayerMovement` moves the player's own figure. */
  glide(to: MapPoint) {
    const from = this.place;
    this.turnDirection((Math.atan2(to.y - from.y, to.x - from.x) * 180) / Math.PI);
    this.stopGlide?.();
    this.glidesTo = to;
    this.state = "run";
    this.stopGlide = TweenUtil.to(this.view, {
      x: to.x,
      y: -to.y,
      time: Math.hypot(to.x - from.x, to.y - from.y) / WALK_SPEED,
      ease: "linear",
      onComplete: () => this.arrive(),
    });
  }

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
    this.view.sortingOrder = this.view.y + (this.isSpeaking ? IN_FRONT : 0);
  }

  /** Outside the screen, the figure isn't animated. */
  setInSight(isSeen: boolean) {
    this.ui.ldPlayer.visible = isSeen;
  }

  onChat(message: ChatMessage) {
    const { bubble } = this.ui;
    const { lblChat, imgChat } = bubble.ui;
    this.chatText ??= new ChatTextCell(lblChat);
    this.chatText.onLateText = () => this.fitBubble();
    lblChat.width = BUBBLE.widest;
    this.chatText.setText(message.content ?? "", message);
    const worn = wornAppearanceIcon(message.fromPlayer?.useAppearance, AppearanceType.Bubble);
    imgChat.url = worn ? ModelManager.ChatModel.getchatBubbleImgById(worn) : PLAIN_BUBBLE;
    this.hasWornBubble = !!worn;
    this.fitBubble();
    this.view.setPages({ chat: "speaks" });
    this.isSpeaking = true;
    this.updateZOrder();
    this.scheduleOnce(this.hideBubble, BUBBLE_SECONDS);
  }

  private fitBubble() {
    const { bubble } = this.ui;
    const { lblChat, imgChat } = bubble.ui;
    bubble.width = Math.min(BUBBLE.widest, lblChat.textWidth) + BUBBLE.sides;
    bubble.height = lblChat.textHeight + BUBBLE.ends;
    const { width, height } = bubble;
    if (this.hasWornBubble) return fitPictureAroundBubble(imgChat, { x: 0, y: 0, width, height });
    imgChat.setPosition(0, 0);
    imgChat.setSize(width, height);
  }

  private readonly hideBubble = () => {
    this.isSpeaking = false;
    this.view.setPages({ chat: "quiet" });
    this.updateZOrder();
  };

  /** Above the player's head, but inside the visible part of the map. */
  placeBubble(screen: MapArea) {
    if (!this.isSpeaking) return;
    const { bubble } = this.ui;
    const [left, top] = [screen.x - this.view.x + BUBBLE.edge, screen.y - this.view.y + BUBBLE.edge];
    const right = left + screen.width - bubble.width - 2 * BUBBLE.edge;
    bubble.x = clamp(BUBBLE.left, left, right);
    bubble.y = Math.max(top, this.labelsTop - bubble.height);
  }

  override _exit() {
    this.stopGlide?.();
  }
}
