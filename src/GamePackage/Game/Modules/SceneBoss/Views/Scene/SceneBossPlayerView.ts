/*
 * Runs the map of one boss valley: it places bosses and players on the scene, applies what the
 * server reports about them and starts fights. On opening, the view registers itself as
 * `sceneModel.playerView` and asks to enter the scene; the bosses are built in the answer, and
 * players come and go through `handlePlayerEnter` and `handlePlayerLeave`. `logicLoop` keeps the
 * nearest boss in `selectBossId`, which `challenge` and the info button then use. Walking is left
 * to `PlayerMovement`, whose arrival can start an aimed fight. Slow work goes through `tasks`, and
 * closing the view undoes the registration.
 */
import { ViewManager } from "#core";
import {
  BindManager,
  type ChatMessage,
  DynamicConfigData,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  PrivilegeCardType,
  playEffect,
  RollTips,
  windowOf,
} from "#game";
import { createPart } from "#uikit";
import { bossRow } from "../../bossDisplay";
import type { BossStatus, SceneType } from "../../SceneBossMainModel";
import type { MapPoint, MapView, ScenePlayer } from "../../SceneBossSceneModel";
import { MAX_SHOWN_PLAYERS } from "../../sharedWithServer";
import { BottomChatView } from "../BottomChatView";
import { avoidNameOverlap } from "./avoidNameOverlap";
import { PlayerMovement } from "./PlayerMovement";
import { PlayerSceneBoss } from "./PlayerSceneBoss";
import { PlayerSceneBossItem } from "./PlayerSceneBossItem";
import { PlayerScenePlayer } from "./PlayerScenePlayer";

/**
 * In map units, and a boss at exactly this distance is out of reach. The farthest of the
 * `FIGHT_PLACES`, (116, -90), is about 147 from its boss, so places added farther out may leave
 * the player unable to attack.
 */
const REACH = 150;
/** Where players stand to hit a boss, relative to it. On its left, `x` is negated. */
const FIGHT_PLACES = [-90, -50].flatMap((y) => [14, 48, 82, 116].map((x) => ({ x, y })));
/** At a free place, nobody else is nearer than this. */
const ELBOW_ROOM = 24;
/** Seconds. */
const [FIGURE_INTERVAL, SORT_INTERVAL] = [0.033, 0.1];
/** Figures are drawn up to this far beyond the sides and the lower edge of the screen. */
const DRAW_MARGIN = 160;
/**
 * Means that no boss is in reach. `challenge` also compares the boss's health with it and opens no
 * fight if they are equal.
 */
const NONE = -1;

type Buff = Tables["SceneBossBuff"][number];

/** A boss valley's map, with everybody in it. */
export class SceneBossPlayerView extends windowOf("SceneBoss/SceneBossPlayerView") implements MapView {
  declare _args: [type: SceneType, sceneId: number, aimedBoss?: number];
  sceneId = 0;
  /**
   * The boss to walk to and then challenge. A touch on the map or the first arrival clears it, so
   * it leads to one challenge at most.
   */
  aimBossId?: number;
  /**
   * The nearest boss within `REACH`, not the one chosen in the list; `choose` leaves it as it is.
   */
  selectBossId = NONE;
  readonly players = new Map<number, PlayerScenePlayer>();
  selfPlayer?: PlayerScenePlayer;
  bosses: PlayerSceneBoss[] = [];
  /**
   * Rows of the list by boss index, while `bosses` holds the figures on the map.
   */
  readonly bossItems = new Map<number, PlayerSceneBossItem>();
  sameGuildCount = 0;
  sameServerCount = 0;
  guildBuff?: Buff;
  serverBuff?: Buff;
  walk?: PlayerMovement;
  /** Work that can wait until the map is open, done one task at a time. */
  private tasks: (() => void)[] = [];
  /**
   * The auto-fight closes this map to open the next boss's. If the map closes for any other reason, the auto-fight
   * ends.
   */
  private continuesAutoFight = false;
  private readonly model = ModelManager.SceneBossMainModel;

  private get mapConfig() {
    return DynamicConfigData.t_SceneBossConfig[this.sceneId];
  }

  override _preInit() {
    // Has to come first, because `mapConfig` looks up its row by `sceneId`.
    [, this.sceneId, this.aimBossId] = this._args;
    this.backgroundPath = `Bg/${this.mapConfig.map}.jpg`;
  }

  override _initUI() {
    const { comScene, com1, touchLayer, joystick_center, arrow, chat } = this.ui;
    comScene.ui.imgMap.url = this.backgroundPath;
    this.tasks = comScene.ui.lights.children.map(
      (flame) => () => void playEffect(flame, "Spine/UI/torchlight", "animation", true),
    );
    com1.ui.lblPlace.text = this.mapConfig.name;
    // Must happen before the request to enter, so that the model has a map to report to when
    // players arrive. `_exit` compares this reference to see whether the map is still the current
    // one.
    this.model.sceneModel.playerView = this;
    this.walk = new PlayerMovement({
      owner: this,
      scene: comScene,
      touchLayer,
      stick: joystick_center,
      arrow,
      // A function rather than a value, because the player's own figure doesn't exist yet and can
      // also disappear later.
      own: () => this.selfPlayer,
      report: (place) => this.model.sceneModel.requestPlayerMove(place),
      // A touch on a boss leads to a free place beside it. Without a boss at that point, or before
      // the player's own figure has entered, the touched point itself stays the goal.
      goal: (point) => this.fightPositionAt(this.bosses.find((boss) => boss.isAt(point))) ?? point,
      // Whoever steers by hand takes over from the auto-fight. If the aim stayed set, the next
      // arrival could start a fight the player no longer wants.
      onTouch: () => {
        this.model.autoFighting = false;
        this.aimBossId = undefined;
      },
      onArrival: () => this.arrived(),
    });
    this.walk.resetMapLocation();
    const strip = BindManager.addBind(BottomChatView, chat);
    strip.onNewMsg = (message) => this.handlePlayerChat(message);
    // The list is filled later; `buildBosses` reads this state from the view and gives it to the
    // new rows.
    this.fold(true);
    this.calcPopulation();
    this.refreshViewInfo();
    this.logicLoop();
    const [x, y] = this.mapConfig.pos;
    // Until the answer comes, `bosses` is empty, so `logicLoop` finds nothing in reach and both
    // boss buttons stay grey.
    this.model.sceneModel.requestEnterScene(
      { sceneId: this.sceneId, pos: { x, y } },
      this.whileOpen(() => {
        this.model.sceneModel.requestChatHistory();
        this.buildBosses();
        this.model.reqGetRebornTimes(this.sceneId);
      }),
    );
    this.schedule(() => this.logicLoop(), 1);
    this.schedule(() => this.arrangePlayers(), SORT_INTERVAL);
    // One task per tick spreads the load: ten waiting tasks take about a third of a second instead
    // of stalling a single frame.
    this.schedule(() => this.runNextTask(), FIGURE_INTERVAL);
  }

  override _initEvent() {
    // These events are handled by the methods of the same names, so an event and its method must
    // be renamed together.
    for (const event of ["refreshRebornTimes", "SceneBossAutoFightMode"]) this.addEventListener(event, this);
    const { com1, com3, imgArrow } = this.ui;
    const { btn_close, btnZhenpin, btnBossInfo, btnChallenge, chkAutoFight, btnAddCount } = com3.ui;
    const { Desc } = DynamicConfigData;
    com1.ui.btn_hint.addClickListener(() => RollTips.showTips(Desc.SceneBoss_Desc3, com1.ui.btn_hint));
    com3.ui.imgTip1.addClickListener(() => RollTips.showTips(Desc.SceneBoss_Desc4, com3.ui.imgTip1));
    com3.ui.imgTip2.addClickListener(() => RollTips.showTips(Desc.SceneBoss_Desc5, com3.ui.imgTip2));
    imgArrow.addSingleTapListener(() => this.fold(this.view.pageOf("c1") !== "folded"));
    btn_close.addClickListener(() => this.closeView());
    btnAddCount.addClickListener(() => this.offerCard());
    btnZhenpin.addClickListener(() =>
      this.model.reqDropRecord(
        this.sceneId,
        this.whileOpen((record) =>
          ViewManager.open("SceneBossPreciousView", { ...record, ...KEEP_OPENER_VISIBLE }),
        ),
      ),
    );
    btnBossInfo.addClickListener(() => {
      if (this.selectBossId === NONE) RollTips.show(DynamicConfigData.Desc.SceneBoss_tooFar);
      else ViewManager.open("SceneBossInfo2View", this.statusOf(this.selectBossId));
    });
    btnChallenge.addClickListener(() => this.challenge());
    chkAutoFight.addClickListener(() => this.chooseAutoFight());
  }

  /**
   * Does one piece of work per call: first the queue, and once that is empty, a figure for the
   * first shown player who has none. `createFigure` sets the body that `needsFigure` checks, so
   * the next call moves on to the next player.
   */
  private runNextTask() {
    const task = this.tasks.shift();
    if (task) return task();
    for (const player of this.players.values()) if (player.needsFigure) return player.createFigure();
  }

  override _exit() {
    const { sceneModel } = this.model;
    // Another map may have registered itself by now. Going on would remove that map from the model
    // and end an auto-fight that it is carrying on.
    if (sceneModel.playerView !== this) return;
    sceneModel.playerView = undefined;
    // The server is told only if the model still counts this scene as the one entered.
    if (sceneModel.enterSceneId === this.sceneId) sceneModel.requestExitScene();
    if (!this.continuesAutoFight) this.model.autoFighting = false;
  }

  SceneBossAutoFightMode() {
    // Must be set before closing, because `_exit` reads it to decide whether the auto-fight goes
    // on.
    this.continuesAutoFight = true;
    this.closeView();
  }

  // Bosses

  private fold(isFolded: boolean) {
    this.view.setPages({ c1: isFolded ? "folded" : "unfolded" });
    this.ui.imgArrow.setPages({ way: isFolded ? "right" : "left" });
    for (const row of this.ui.com2.ui.lstBoss.getRows())
      row.setPages({ fold: isFolded ? "folded" : "unfolded" });
  }

  private statusOf(bossIndex: number): BossStatus {
    return this.model.getBossStatus(this.sceneId, bossIndex);
  }

  private buildBosses() {
    const { ldPlayers } = this.ui.comScene.ui;
    const { bossList } = this.mapConfig;
    this.bosses = bossList.map((index) => {
      const row = bossRow(index);
      const part = ldPlayers.addChild(createPart("SceneBoss/SceneBossBoss"));
      const boss = BindManager.addBind(PlayerSceneBoss, part, row);
      // In the data `y` grows upwards, in the view downwards: a boss with `y` -400 is drawn at
      // 400. `PlayerScenePlayer.place` converts in the same way, so distances between `pos` and
      // `place` need no conversion.
      part.setPosition(row.pos[0], -row.pos[1]);
      boss.updateZOrder();
      return boss;
    });
    // Puts the bosses before any torches still waiting, and `unshift` keeps them in the order of
    // the list.
    this.tasks.unshift(...this.bosses.map((boss) => () => boss.populate(this.sceneId)));
    this.ui.com2.ui.lstBoss.fill(bossList, (part, index) => {
      const row = BindManager.addBind(PlayerSceneBossItem, part, this.statusOf(index));
      row.populate(this.sceneId);
      part.setPages({ fold: this.view.pageOf("c1") === "folded" ? "folded" : "unfolded" });
      this.bossItems.set(index, row);
      part.addClickListener(() => this.choose(index));
    });
  }

  private choose(index: number) {
    for (const [other, row] of this.bossItems)
      row.view.setPages({ button1: other === index ? "chosen" : "plain" });
    // The info window gets a callback for walking there, so looking at a boss doesn't move the
    // player yet.
    ViewManager.open("SceneBossInfo1View", [this.statusOf(index), () => this.walkToBoss(index)]);
  }

  private walkToBoss(index: number) {
    const place = this.fightPositionAt(this.bosses.find(({ bossInfo }) => bossInfo.bossIndex === index));
    if (place) this.walk?.clickToMove(place);
  }

  /** On the side from which the player comes. */
  private fightPositionAt(boss?: PlayerSceneBoss): MapPoint | undefined {
    const own = this.selfPlayer;
    if (!boss || !own) return undefined;
    const [x, y] = boss.bossInfo.pos;
    // A player with exactly the boss's `x` goes to its right side.
    const side = own.place.x < x ? -1 : 1;
    const places = FIGHT_PLACES.map((place) => ({ x: x + side * place.x, y: y + place.y }));
    // Friends who set off at the same time don't know of each other yet, so each mostly starts with a different place.
    const first = (3 * own.playerInfo.playerId) % places.length;
    // The player's own figure is left out, or it would block the place where it already stands.
    const others = [...this.players.values()].filter((player) => player !== own);
    // Compares with destinations, not present positions, so a place that somebody is still walking
    // to counts as taken.
    const isFree = (place: MapPoint) =>
      others.every(({ destination: { x, y } }) => Math.hypot(x - place.x, y - place.y) >= ELBOW_ROOM);
    // Starts at `first` and wraps round to the beginning; if all places are taken, the player
    // shares the first choice. With eight places, player 5 starts at 15 % 8 = 7, the offset (116,
    // -50). For a boss at (500, -300) and a player coming from the left, that gives (384, -350).
    return [...places.slice(first), ...places].find(isFree) ?? places[first];
  }

  private arrived() {
    // Brings `selectBossId` up to date before `challenge` reads it; otherwise it could be up to a
    // second old and still say that no boss is near.
    this.logicLoop();
    if (this.aimBossId === undefined) return;
    this.aimBossId = undefined;
    // Challenges the nearest boss, which the walk to the aimed one should have made the aimed one
    // itself. Without permission to auto-fight, the player just stays beside it.
    if (this.model.autoFightable()) this.challenge();
  }

  // Players on the map

  handlePlayerEnter(info: ScenePlayer) {
    // A repeated message is ignored, as a second figure would replace the first in the map while
    // both stay on the scene.
    if (this.players.has(info.playerId)) return;
    const part = this.ui.comScene.ui.ldPlayers.addChild(createPart("SceneBoss/SceneBossPlayer"));
    const player = BindManager.addBind(PlayerScenePlayer, part, info);
    // Keeps figures off the left and upper border: a position of (-20, -30) becomes (0, -100).
    player.place = { x: Math.max(0, info.pos.x), y: Math.min(-100, info.pos.y) };
    const isOwn = info.playerId === ModelManager.PlayerModel.userid;
    this.players.set(info.playerId, player);
    // Must come before `populate`, which picks the colour of the name by the ids that this stores.
    if (isOwn) this.onSelfEnter(player);
    player.populate();
    player.updateZOrder();
    // The player's own figure doesn't wait in line behind the torches, bosses and other players.
    if (isOwn) player.createFigure();
    this.chooseShownPlayers();
    this.calcPopulation();
  }

  /** Friends and guild mates first. */
  private chooseShownPlayers() {
    // The player's own figure is neither counted nor hidden. The others follow in order of entry
    // after those who are known, so a friend who arrives late can push out a stranger shown until
    // then. It has to run again whenever somebody enters or leaves.
    const others = [...this.players.values()].filter((player) => player !== this.selfPlayer);
    const known = new Set(others.filter(({ isKnown }) => isKnown));
    const all = [...known, ...others.filter((player) => !known.has(player))];
    for (const [index, player] of all.entries()) player.show = index < MAX_SHOWN_PLAYERS;
  }

  private onSelfEnter(player: PlayerScenePlayer) {
    const { playerId, miniPlayer } = player.playerInfo;
    this.selfPlayer = player;
    PlayerScenePlayer.userPlayerId = playerId;
    PlayerScenePlayer.userServerId = miniPlayer.serverId ?? 0;
    // The colours of their names depend on the player's own server, which is known now.
    for (const other of this.players.values()) if (other !== player) other.populate();
    const aimed = this.aimBossId;
    // The aim is compared again after the delay, because the player may have touched the map in
    // the meantime and so given it up.
    if (aimed) this.scheduleOnce(() => this.aimBossId === aimed && this.walkToBoss(aimed), 0.5);
  }

  handlePlayerLeave(playerId: number) {
    const player = this.players.get(playerId);
    if (!player) return;
    // Removed before the figure is disposed, so that the later steps no longer count it or touch
    // its view.
    this.players.delete(playerId);
    if (player === this.selfPlayer) this.selfPlayer = undefined;
    // State 0 means that the player fights no boss, which takes the figure out of an open fight as
    // well.
    this.model.battleModel.battleView?.handlePlayerState(player.playerInfo, 0);
    player.view.dispose();
    this.chooseShownPlayers();
    this.calcPopulation();
  }

  handlePlayerMove(playerId: number, place: MapPoint) {
    const player = this.players.get(playerId);
    // The player's own figure is moved by `walk`; gliding it too would make two movers pull at one
    // view.
    if (player && player !== this.selfPlayer) player.glide(place);
  }

  handlePlayerState({ playerId, state, bossIndex, fightingNum }: Pushes["SceneBoss_SyncPlayerState"]) {
    const player = playerId && this.players.get(playerId);
    // State 0 is a real value, the end of a fight, so only a missing state is skipped. The boss
    // must be set before `faceBoss`, which looks it up.
    if (player && state !== undefined) {
      player.setBattleBossID(state);
      player.faceBoss();
      this.model.battleModel.battleView?.handlePlayerState(player.playerInfo, state);
    }
    // Independent of the player's part above: a message may carry only the number of fighters at a
    // boss.
    if (bossIndex) this.bossItems.get(bossIndex)?.populateFightNum(fightingNum ?? 0);
  }

  handleBossHpChanged() {
    for (const one of [...this.bosses, ...this.bossItems.values()]) one.updateHp();
  }

  refreshRebornTimes() {
    this.handleBossHpChanged();
    for (const row of this.bossItems.values()) row.populate(this.sceneId);
  }

  handleBossDead(bossIndex: number) {
    for (const one of [...this.players.values(), ...this.bossItems.values()]) one.handleBossDead(bossIndex);
    this.model.reqGetRebornTimes(this.sceneId);
  }

  handlePlayerChat(message: ChatMessage) {
    // Messages from the history get no bubble, since it would look as if they were being said
    // right now.
    if (message.contentId || message.isSceneBossHistory || ModelManager.ChatModel.isBlocked(message)) return;
    this.players.get(message.fromPlayer?.playerId ?? 0)?.onChat(message);
    // Places the new bubble at once rather than at the next regular round, up to a tenth of a
    // second later.
    this.arrangePlayers();
  }

  /** The player's damage bonus depends on the number of guild mates and players of the same server in the valley. */
  private calcPopulation() {
    // Until the player's own figure has entered, the server and guild to compare with aren't
    // settled, so nobody is counted and there is no bonus.
    const people = this.selfPlayer
      ? [...this.players.values()].map(({ playerInfo }) => playerInfo.miniPlayer)
      : [];
    const { userServerId } = PlayerScenePlayer;
    this.sameServerCount = people.filter(({ serverId }) => serverId === userServerId).length;
    this.sameGuildCount = people.filter((other) => ModelManager.GuildModel.isInSameGuild(other)).length;
    const { SceneBossBuff, Desc } = DynamicConfigData;
    // Takes the last step whose `num` is reached, so the steps must be in ascending order. With
    // steps at 2, 5 and 10, a count of 6 gives the step at 5, and a count of 1 gives none.
    const bestOf = (group: number, count: number) =>
      Object.values(SceneBossBuff[group]).findLast(({ num }) => num <= count);
    this.guildBuff = bestOf(1, this.sameGuildCount);
    this.serverBuff = bestOf(2, this.sameServerCount);
    const { guildBuff, serverBuff } = this;
    const lines = [guildBuff, serverBuff].flatMap((buff) => buff?.buffDesc ?? []);
    this.ui.com1.ui.lblBuffs.text = lines.join("\n") || Desc.SceneBoss_Desc13;
    this.ui.com3.setPages({
      company: guildBuff && serverBuff ? "both" : guildBuff ? "guild" : serverBuff ? "server" : "none",
    });
  }

  // Regular updates

  /** Finds the boss that is near enough to fight. */
  private logicLoop() {
    const { btnChallenge, btnBossInfo } = this.ui.com3.ui;
    const own = this.selfPlayer?.place;
    const near = own
      ? this.bosses
          .map(({ bossInfo: { bossIndex, pos } }) => ({
            bossIndex,
            distance: Math.hypot(pos[0] - own.x, pos[1] - own.y),
          }))
          .filter(({ distance }) => distance < REACH)
          .sort((a, b) => a.distance - b.distance)[0]
      : undefined;
    this.selectBossId = near?.bossIndex ?? NONE;
    btnBossInfo.grayed = !near;
    // A boss that hasn't been reborn can be looked at but not fought. Grey is only a hint here;
    // `challenge` checks the same conditions itself.
    btnChallenge.grayed = !near || this.statusOf(near.bossIndex).resurrectionTime > 0;
  }

  private arrangePlayers() {
    const { com1, com2, com3, comScene, imgArrow } = this.ui;
    const { width, height } = this.view;
    for (const player of this.players.values()) {
      player.updateZOrder();
      // From the scene to the screen: with the scene scrolled to -600, a player at 900 appears at
      // 300.
      const [x, y] = [player.view.x + comScene.x, player.view.y + comScene.y];
      // Figures rise upwards from their point, so one below the lower edge can still reach into
      // the screen, while one above the upper edge can't.
      player.setInSight(x > -DRAW_MARGIN && x < width + DRAW_MARGIN && y > 0 && y < height + DRAW_MARGIN);
    }
    const panels = { above: com1, left: [com2, imgArrow], right: [com3.ui.btnZhenpin, com3.ui.btnBossInfo] };
    // The visible part in the scene's coordinates. A scene moved to -600 shows the map from 600
    // on, hence the signs.
    const screen = { x: -comScene.x, y: -comScene.y, width, height };
    avoidNameOverlap(screen, panels, this.bosses, [...this.players.values()]);
    const below = com1.y + com1.height;
    // Bubbles keep clear of the panel at the top: if it ends at 80, the free area begins 80 lower
    // and is 80 less high.
    const free = { ...screen, y: screen.y + below, height: height - below };
    for (const player of this.players.values()) player.placeBubble(free);
  }

  // Panel at the bottom

  SceneBoss_SyncOdmData() {
    this.refreshViewInfo();
  }

  /** A privilege card adds rewarded kills, and allows the auto-fight. */
  gift_change() {
    this.refreshViewInfo();
  }

  private refreshViewInfo() {
    const { lbRewardCount, chkAutoFight } = this.ui.com3.ui;
    lbRewardCount.text = this.model.rewardText(this._args[0]);
    chkAutoFight.selected = this.model.autoFightable();
  }

  private offerCard() {
    ModelManager.PrivilegeModel.openModule(PrivilegeCardType.k_SceneBoss);
  }

  private chooseAutoFight() {
    const { model } = this;
    if (model.hasCard) {
      model.chooseAutoFight(!model.selectAutoFight);
      if (model.selectAutoFight) model.triggerAutoFight(0.5);
    } else {
      RollTips.show(DynamicConfigData.Desc.SceneBoss_Desc26);
      this.offerCard();
    }
    // Sets the checkbox to what the model allows, whatever the click itself did to it, for example
    // when the player has no card.
    this.refreshViewInfo();
  }

  private challenge() {
    const { SceneBoss_Desc29, SceneBoss_Desc30, SceneBoss_Desc31, SceneBoss_Desc32 } = DynamicConfigData.Desc;
    const { selectBossId: index } = this;
    if (index === NONE) return this.giveUp(SceneBoss_Desc29);
    if (this.statusOf(index).resurrectionTime > 0) return this.giveUp(SceneBoss_Desc30);
    const { battleModel } = this.model;
    battleModel.enterBattleField(
      index,
      this.whileOpen(({ rebornTime = 0 }) => {
        // Checked again with the server's answer, because the boss may have fallen since the last
        // update.
        if (rebornTime > 0) return this.giveUp(SceneBoss_Desc31);
        // Unknown health, 0 and `NONE` all mean that there is nothing left to fight.
        if (!battleModel.enterBattleBossHp || battleModel.enterBattleBossHp === NONE)
          return this.giveUp(SceneBoss_Desc32);
        const [type] = this._args;
        ViewManager.open("SceneBossBattleView", [this.sceneId, type, index, this.guildBuff, this.serverBuff]);
      }),
    );
  }

  /**
   * Each failed challenge also ends the auto-fight, which would otherwise count on a fight that
   * never began.
   */
  private giveUp(why: string) {
    this.model.autoFighting = false;
    RollTips.show(why);
  }
}
