/*
 * Lets the player walk among the other fighters until the fight begins, then changes to the fight
 * window. A countdown that renews itself every second updates the bar and texts and decides
 * whether to wait on, fight or close. The other members come from the list that the entrance
 * window has fetched into the model. Their figures share one layer with the player's own, which is
 * sorted again after each arrival and each step.
 */
import { Dispatcher, StringUtil, ViewManager } from "#core";
import type { Point } from "#engine";
import {
  Alert,
  BindManager,
  clamp,
  DateUtil,
  DynamicConfigData,
  FIRST_CAREER,
  MathUtil,
  ModelManager,
  playerRow,
  RollTips,
  showPlayerBody,
  WalkingPlayer,
} from "#game";
import { createPart, type UIObject } from "#uikit";
import { afterFight } from "../Battle/afterFight";
import { guildWindowOf } from "../Guild/guildWindowParts";
import { titleOf } from "./DreamlandCopy";

/** The area in which figures can stand. */
const BAND = { left: 100, right: 620, top: 600, bottom: 1060 };
const SCALE = 0.27;
/**
 * In seconds. At this pace, 30 members take about one second to appear.
 */
const PLACING_INTERVAL = 0.035;
const CHOICES = 8;
/** Seconds before the fight. */
const DRUM_FROM = 10;

/** A court with the members who take part, where the player can walk around. */
export class DreamlandWaitView extends guildWindowOf("DreamlandBoss/DreamlandWaitView") {
  protected override backgroundPath = "Bg/dreamland_court.png";
  protected override isLarge = true;
  private readonly model = ModelManager.DreamlandBossModel;
  private walkingPlayer?: WalkingPlayer;
  /**
   * The phase in which the window opened. If it changes and no fight is running, `countDown`
   * closes the window.
   */
  private readonly time = this.model.getTimeState();

  override _initUI() {
    const { bg, txttitle, btn_back, btn_fight, MainUIChat, time_bar, layer, ground, joystick } = this.ui;
    bg.url = this.backgroundPath;
    txttitle.text = titleOf(this.model.hardLv);
    BindManager.bindMainUIChat(MainUIChat);
    // The bar is full when the entrance opens: if that is 180 seconds before the fight, the
    // maximum is 180.
    time_bar.max = this.model.getNextTime() - this.model.getNextForeShowTime();
    btn_back.addClickListener(() => this.askToLeave());
    btn_fight.addClickListener(() => this.fightIfBegun());
    this.walkingPlayer = new WalkingPlayer({
      owner: this,
      touchArea: ground,
      stick: joystick,
      figure: layer.ui.player.ui.figure,
      move: (step) => this.move(step),
    });
    this.placeOthers();
    this.countDown();
  }

  override _onUnActived() {
    this.walkingPlayer?.stop();
  }

  /** One by one: creating all figures at once would delay the opening of the window. */
  private placeOthers() {
    const { userid } = ModelManager.PlayerModel;
    // The player's own figure is already part of the layer. Without a list from the server nobody
    // is placed, and `placeNext` stops at its first call.
    const others = (this.model.battleInfo?.battleInfos ?? []).filter(({ role }) => role.id !== userid);
    const placeNext = () => {
      const next = others.shift();
      if (next) this.place(next);
      else this.unschedule(placeNext);
    };
    this.schedule(placeNext, PLACING_INTERVAL);
  }

  private place({ role, useAppearance }: Records["BattleSide"]) {
    const other = createPart("DreamlandBoss/Bystander");
    const career = role.career?.careerId ?? FIRST_CAREER;
    const row = playerRow({ id: role.id, miniPlayer: { career, useAppearance } });
    showPlayerBody(other.ui.figure, row, MathUtil.random(0, 1) ? SCALE : -SCALE);
    // Chosen before the figure joins the layer; otherwise its distance to itself would count too.
    const { x, y } = this.freeSpot();
    other.setPosition(x, y);
    this.ui.layer.addChild(other);
    this.sortByDepth();
  }

  /**
   * Draws several random places and takes the one whose nearest neighbour is farthest away. With
   * nearest distances of 40, 90 and 70, the second place wins; on a tie, the earlier one stays.
   */
  private freeSpot(): Point {
    const places = Array.from({ length: CHOICES }, () => ({
      x: MathUtil.random(BAND.left, BAND.right),
      y: MathUtil.random(BAND.top, BAND.bottom),
    }));
    const nearestDistance = ({ x, y }: Point) =>
      Math.min(...this.ui.layer.children.map((other) => Math.hypot(other.x - x, other.y - y)));
    return places.reduce((best, place) => (nearestDistance(place) > nearestDistance(best) ? place : best));
  }

  /**
   * Each axis is limited on its own, so the player slides along an edge: at x = 620, a step of
   * (10, -5) still moves the figure up by 5.
   */
  private move({ x, y }: Point) {
    const { player } = this.ui.layer.ui;
    player.setPosition(
      clamp(player.x + x, BAND.left, BAND.right),
      clamp(player.y + y, BAND.top, BAND.bottom),
    );
    this.sortByDepth();
  }

  /**
   * Figures lower on the screen stand nearer to the viewer, so one at y = 1000 covers one at y =
   * 700.
   */
  private sortByDepth() {
    for (const figure of this.ui.layer.children as readonly UIObject[]) figure.sortingOrder = figure.y;
  }

  private countDown() {
    // While a fight is running, `getNextTime` still gives that fight's start, so this is zero or
    // negative. The check for a running fight must therefore come before the one that closes the
    // window.
    const left = this.model.getNextTime() - ModelManager.ServerTimeModel.getTodaySeconds();
    // Also if the fight has begun while the waiting room was loading.
    if (this.model.secondsLeft > 0) return this.fight();
    // The fight may already be over if the device was asleep.
    if (left <= 0 || this.model.getTimeState() !== this.time) return this.closeView();
    const { time_bar, txtremain, btn_fight } = this.ui;
    const { dream_opens, Dreamland_Btn4 } = DynamicConfigData.Desc;
    const clock = DateUtil.getTimeStrBySec(left);
    time_bar.value = left;
    txtremain.text = StringUtil.format(dream_opens, clock);
    btn_fight.text = `${Dreamland_Btn4} ${clock}`;
    if (left <= DRUM_FROM) this.play("drum");
    // A fight that the player has entered meanwhile comes first, for example a team's.
    this.scheduleOnce(() => afterFight(this.whileOpen(() => this.countDown())), 1);
  }

  private fightIfBegun() {
    // The same test as in `countDown`, so a tap between two ticks doesn't have to wait for the
    // next one.
    if (this.model.secondsLeft > 0) this.fight();
    else RollTips.show(DynamicConfigData.Desc.Roll_Tip6);
  }

  private fight() {
    this.closeView();
    ViewManager.open("DreamlandFightView");
  }

  override goBack() {
    this.askToLeave();
  }

  private askToLeave() {
    Alert.show({
      about: this,
      text: DynamicConfigData.Desc.dream_leave,
      type: "yes_no",
      onYes: () => Dispatcher.dispatchEvent("dreamland_exitWaitWin"),
    });
  }

  /**
   * Just closes the window. The model isn't told, so the player stays signed up and can come back
   * while the entrance is open.
   */
  dreamland_exitWaitWin() {
    this.closeView();
  }
}
