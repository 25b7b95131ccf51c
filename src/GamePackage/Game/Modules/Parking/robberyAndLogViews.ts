/*
 * Covers a robbery from the preview of the mount through the duel to its result, and the log of
 * what happened in the yard. The preview starts the challenge, the duel window reports the health
 * lost, and the result opens when the reply arrives. The log window loads messages and fights
 * separately and redraws its current page after each. `buffsOf` picks the effects of a recorded
 * fight for both the replay and the chat.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  Alert,
  AppearanceType,
  BigNumUtil,
  BindManager,
  ChatTypeI,
  countUp,
  DynamicConfigData,
  displayName,
  MathUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  ownDisplayName,
  PlayerFigure,
  RedManager,
  serverTime,
  shortName,
  showPlayerHead,
  TimeLib,
  windowOf,
  withSyncInit,
} from "#game";
import type { ReplyBody } from "#net";
import { escapeMarkup, type Part } from "#uikit";
import { showDuelResult } from "../Battle/afterFight";
import type { ReportSide } from "../Battle/Const/playerFightData";
import type { DuelOutcome } from "../Battle/Duel/BattleDuel";
import { BattleParking } from "../Battle/Duel/BattleSingleArena";
import { duelWindowOf } from "../Battle/Duel/DuelWindow";
import { resultWindowOf } from "../Battle/ResultWindow";
import { visitYard } from "./ParkingMainView";
import { ownId, ParkingBuff, type ParkingSlot } from "./ParkingModel";
import { drawBuff, drawIncome, drawStay } from "./parkedMountAndYardRulesViews";

type MiniPlayer = Records["PPublic_MiniPlayerInfo"];
type FightRecord = Records["ParkingFightRecord"];
type Log = Records["ParkingLogRecord"];

const GAP = 8;

/** Shows another player's parked mount, before the player robs it. */
export class ParkingPosPreView extends windowOf("Parking/ParkingPosPreView") {
  declare _args: { belongMiniPlayer?: MiniPlayer; data: ParkingSlot; isChat?: boolean };
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * Server time in seconds when the current stack of the effect ends; 0 means that no countdown is
   * running.
   */
  private endTime = 0;

  override _initUI() {
    const { ui } = this;
    const { belongMiniPlayer: owner, data, isChat } = this._args;
    const { Parking_tips4, guild_nojoin } = DynamicConfigData.Desc;
    ui.frame.text = displayName(data.miniPlayer) + Parking_tips4;
    const rider = drawStay(ui, data, owner);
    const { combat = "0" } = rider;
    ui.txt_power.text = BigNumUtil.bigStrToChinese(combat);
    // Powers are strings of digits that may be too long for a number, and as plain text "9" would
    // rank above "10". At equal power the rival counts as weaker.
    const isWeaker = BigNumUtil.BigNumCompare(ModelManager.PlayerRoleModel.combat, combat) >= 0;
    this.setPages({ strength: isWeaker ? "weaker" : "stronger" });
    // Must follow the setting of the text, whose width it uses: at x = 100 with a width of 60, the
    // mark goes to 168.
    ui.rival.x = ui.txt_power.x + ui.txt_power.textWidth + GAP;
    // `||` also replaces an empty guild name. The name is escaped so that it can't be read as
    // markup.
    ui.txt_guild.text = escapeMarkup(rider.guildName || guild_nojoin);
    this.setPages({ isChat: isChat ? "yes" : "no" });
    // One button with two uses: from the chat it leads to the yard, otherwise it asks others for
    // help.
    ui.btn_get.addClickListener(() => (isChat ? this.visit() : this.callForHelp()));
    ui.btn_go.addClickListener(() => this.askToPlunder());
    this.schedule(() => this.everySecond(), 1);
    // Sets `endTime`, which `everySecond` reads, so it has to come first.
    this.showBuff();
    this.everySecond();
  }

  /**
   * The slot's effect goes before the mount's, which counts only when the first is missing or has
   * no stacks left. It is looked up anew each time because `everySecond` lowers the count: when
   * the slot's effect reaches 0, the mount's takes over.
   */
  private get buff() {
    const { buff = {} } = this._args.data;
    return [buff[ParkingBuff.Slot], buff[ParkingBuff.Mount]].find((one) => one && one.num > 0);
  }

  private showBuff() {
    const { buff } = this;
    const row = drawBuff(this.ui.btn_buff, buff);
    // `sec` is the start in seconds and `time` a duration in minutes: a start at 1000 with 5
    // minutes ends at 1300.
    this.endTime = buff && row ? buff.sec + 60 * row.time : 0;
    this.setPages({ buffTimeCtrl: buff?.type === ParkingBuff.Mount ? "yes" : "no" });
  }

  private everySecond() {
    const { belongMiniPlayer: owner, data } = this._args;
    drawIncome(this.ui, ModelManager.ParkingModel.latestOf(data, owner?.playerId));
    // Both sides are seconds; the text stays at zero when the end has passed or there is no
    // effect.
    this.ui.txt_buffTime.text = TimeLib.formatTime(Math.max(0, this.endTime - serverTime()));
    const { buff } = this;
    if (!buff || this.endTime === 0 || this.endTime > serverTime()) return;
    // One stack of the effect has run out; the time of the next one starts now.
    buff.num = Math.max(0, buff.num - 1);
    // Count and start are written into the slot's own object, so whoever shares that slot sees
    // them too. `showBuff` then works out the icon and the next end from them.
    buff.sec = serverTime();
    this.showBuff();
  }

  private visit() {
    visitYard(this._args.belongMiniPlayer?.playerId);
    this.closeView();
  }

  /**
   * Prepares a message without sending it: the input gets a text, and the place goes along as the
   * yard's owner and position. If the chat is open already, nothing happens, so a text being typed
   * there stays.
   */
  private callForHelp() {
    if (ViewManager.isOpenView("ChatView")) return;
    const { belongMiniPlayer, data } = this._args;
    ModelManager.ChatModel.setCurinputTextStr(DynamicConfigData.Desc.Parking_tips7);
    ModuleUtil.openModule(ModuleId.Chat, true, {
      shareParking: { belongPlayerId: belongMiniPlayer?.playerId ?? ownId(), pos: data.pos },
      curChannel: ChatTypeI.world2,
    });
  }

  private askToPlunder() {
    const { parkingInfoMap } = ModelManager.ParkingModel;
    // The effect is looked up in the player's own yard, not in the one being robbed. If that yard
    // isn't in the map, it counts as no effect and no question is asked.
    const hasDebuff = (parkingInfoMap[ownId()]?.buff?.[ParkingBuff.Plunder]?.num ?? 0) > 0;
    const { Parking_tips10: text } = DynamicConfigData.Desc;
    if (hasDebuff) Alert.show({ about: this, text, type: "yes_no", onYes: () => this.plunder() });
    else this.plunder();
  }

  /**
   * Names the place by the yard's owner and the mount by its player, as two separate ids. The
   * preview closes without waiting for the reply.
   */
  private plunder() {
    const { belongMiniPlayer, data } = this._args;
    ModelManager.ParkingModel.startChallenge({
      parkingPlayerId: belongMiniPlayer?.playerId ?? ownId(),
      opplayerId: data.playerId ?? 0,
      pos: data.pos,
    });
    this.closeView();
  }
}

/** Live or as a replay. */
export class ParkingFightView extends duelWindowOf("Parking/ParkingFightView") {
  override _initUI() {
    this.duel(this.ui.frame, BattleParking);
  }

  /**
   * Receives lost duels as well, despite its name: `outcome.win` tells them apart. It works out
   * how much health the defender loses and leaves the sending to `end`, which gets it as a
   * callback.
   */
  battle_onAreanBattleWin(_event: string, outcome: DuelOutcome) {
    const { 1: attacker, 2: defender } = this._args.battleInfo.battleInfos;
    const { _leftOver }: ReportSide = defender;
    const before = Number(_leftOver ?? 0);
    const after = Number(this.paramObj?.rightHeroHp[0] ?? 0);
    // A win takes whatever health the defender had. With 80 before and 30 after, a win reports 80
    // and a loss 50. The lower limit of 0 keeps a defender who ends with more health from giving a
    // negative loss.
    const reduceHp = outcome.win ? before : Math.max(0, before - after);
    // Taken out now, so the result window depends on nothing in this one. Whether the robbery was
    // won is read from the reply, not from the local outcome.
    const players = [attacker, defender];
    // Even if the duel's window has closed meanwhile.
    const show = ({ won: win, rewards, isLate }: ReplyBody<"Parking_EndChallenge">) =>
      showDuelResult(() => ViewManager.open("ParkingResultView", { players, win, rewards, isLate }));
    this.end(outcome, () => ModelManager.ParkingModel.reqEndChallenge(outcome, reduceHp, show));
  }
}

export class ParkingResultView extends resultWindowOf("Parking/ParkingResultView") {
  declare _args: {
    players: Pick<Records["BattleSide"], "name" | "head" | "useAppearance">[];
    win: boolean;
    rewards?: readonly Records["ResEntry"][];
    /** The duel was reported too late, so the robbery doesn't count. */
    isLate?: boolean;
  };

  override _initUI() {
    const { win } = this.ui;
    // The order is fixed by the caller: the attacker is on the left, the defender on the right.
    const [left, right] = this._args.players;
    const [loot] = this._args.rewards ?? [];
    const outcome = this._args.win ? "won" : "lost";
    // Being late goes before won or lost here, while the frame below still shows how the duel
    // itself ended.
    win.setPages({ winCtrl: this._args.isLate ? "late" : outcome });
    win.ui.frame.setPages({ outcome });
    // Only the first reward is shown. Without one, both the picture and the amount are hidden.
    win.ui.loot.visible = win.ui.txt_loot.visible = loot !== undefined;
    if (loot) countUp(win.ui.txt_loot, 0, Number(loot.amount), (amount) => `+${MathUtil.toMoneyStr(amount)}`);
    win.ui.btn_ok.addClickListener(() => this.closeView());
    this.playOutcome(win.ui.frame);
    for (const [side, head, name] of [
      [left, win.ui.heroCell1, win.ui.txt_playerName1],
      [right, win.ui.heroCell2, win.ui.txt_playerName2],
    ] as const) {
      showPlayerHead(head, { miniPlayer: side });
      name.text = displayName(side);
    }
  }
}

// The log

const firstAmount = (entries: Log["addReward"]) => entries?.[0]?.amount ?? 0;

/** For the placeholders in the message's text. */
function valuesOf(log: Log): (string | number)[] {
  // The defaults keep the word "undefined" out of the finished message.
  const { opPlayerName = "", mountPlayerName = "", remain = "", multiPlunder = {} } = log;
  const other = log.opPlayerId === ownId() ? DynamicConfigData.Desc.parking_self : shortName(opPlayerName);
  const rider = shortName(mountPlayerName);
  // A missing id and an id without a row in the table both give an empty name.
  const mount = (log.mountId && DynamicConfigData.t_MountsModel[log.mountId]?.name) || "";
  const [add, reduce] = [firstAmount(log.addReward), firstAmount(log.reduceReward)];
  const [manage, extra] = [firstAmount(log.manageReward), firstAmount(log.extReward)];
  // The player is left out of the list of robbers, so if they robbed together with two others, two
  // names are joined.
  const others = Object.values(multiPlunder)
    .filter(({ id }) => id !== ownId())
    .map(({ name }) => shortName(name))
    .join("、");
  // Keyed by the log's type. Each list fills the placeholders of that type's text in order, so it
  // must be changed together with the table. A value is repeated where the text needs it twice, as
  // `other` in type 5, in second and fourth place.
  const values: Record<number, (string | number)[]> = {
    1: [mount, other, remain, add],
    2: [other, rider, add],
    3: [others, other, rider, add],
    4: [mount, other, remain, others, reduce, add],
    5: [mount, other, remain, other, add, manage],
    6: [mount, other, remain, add, manage],
    7: [rider, mount, remain, extra],
    8: [rider, mount, remain, add, manage],
    9: [mount, other, other, add],
    10: [mount, other, add],
    11: [mount, other, add, manage],
    12: [mount, other, other, add, manage],
    13: [mount, other, other, add, manage],
    14: [mount, other, other, other, add, manage],
  };
  // A type that isn't listed has no values, and `logText` falls back to an empty text if the table
  // doesn't know it either.
  return values[log.type] ?? [];
}

/**
 * The values are escaped but the template isn't, so markup in the table still works while names
 * appear as they were typed.
 */
const logText = (log: Log) =>
  StringUtil.format(
    DynamicConfigData.t_ParkingLog[log.type]?.desc ?? "",
    ...valuesOf(log).map((value) => escapeMarkup(`${value}`)),
  );

/** At the beginning of the fight. */
function buffsOf({ players: { 1: attacker, 2: defender } }: FightRecord) {
  // The side whose player is the robber carries the effect for plundering, the other side the one
  // for its mount.
  const kindOf = ({ playerId, plunderId }: typeof attacker) =>
    playerId === plunderId ? ParkingBuff.Plunder : ParkingBuff.Mount;
  // The attacker's effect is in `buff`, the defender's in `toBuff`. Callers rely on this order,
  // and either may be undefined.
  return [attacker.buff?.[kindOf(attacker)], defender.toBuff?.[kindOf(defender)]];
}

/**
 * An id of 0 becomes undefined, so a shared fight carries no model for that side.
 */
const careerOf = (worn: Records["ParkingFighter"]["useAppearance"]) =>
  PlayerFigure.getAppearanceId(worn, AppearanceType.Career) || undefined;

const MIN_MESSAGE_HEIGHT = 148;
const BOTTOM_MARGIN = 12;

/** The log of the player's yard and mounts, and the player's fights. */
export class ParkingMsgView extends windowOf("Parking/ParkingMsgView") {
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;
  private readonly model = ModelManager.ParkingModel;
  /** Of the fights that aren't marked as new. */
  private lastSeenTime = 0;
  /**
   * The time up to which `show` marks fights as seen. While a request is running it equals
   * `lastSeenTime`, so opening the page early doesn't mark fights that haven't been loaded.
   */
  private newestTime = 0;

  override _initUI() {
    const { ui } = this;
    ui.list_msg.setArrow({ bottomArrowp: ui.moreNews });
    ui.list_record.setArrow({ bottomArrowp: ui.moreFights });
    // With nothing stored, the list isn't drawn yet: that would say there are no messages before
    // the reply is known.
    if (this.model.getParkingRecords().length > 0) this.showLogs();
    RedManager.register("M_PARKING_NEW_RECORD", ui.tab_2.ui.img_red);
    ui.tab_1.addClickListener(() => this.show("yard"));
    ui.tab_2.addClickListener(() => this.show("fights"));
    this.show("yard");
    this._onUIShowAgain();
  }

  /**
   * Also ends `_initUI`, so opening the window and coming back to it load the same data.
   */
  override _onUIShowAgain() {
    this.loadFights();
    this.loadLogs();
  }

  private get page() {
    return this.pageOf("page") === "fights" ? "fights" : "yard";
  }

  /**
   * Switches the page and also redraws the current one after a load. The "isNone" pages must be
   * set before, because the empty state is read from them.
   */
  private show(page: "yard" | "fights") {
    const { tab_1, tab_2, none, cave, list_msg, list_record } = this.ui;
    const { parking_noNews, parking_noFights } = DynamicConfigData.Desc;
    this.setPages({ page });
    tab_1.setPages({ button: page === "yard" ? "selected" : "up" });
    tab_2.setPages({ button: page === "fights" ? "selected" : "up" });
    none.visible = this.pageOf(page === "yard" ? "isNone1" : "isNone2") === "none";
    cave.visible = !none.visible;
    // Two rows leave room for the deer; three hide it.
    cave.ui.deer.visible = (page === "yard" ? list_msg : list_record).numItems < 3;
    BindManager.bindEmptyList(none).setData(page === "yard" ? parking_noNews : parking_noFights);
    // Fights count as seen only once their page is shown. `lastSeenTime` isn't touched, so the
    // rows keep their mark until the next load.
    if (page === "fights") this.model.markFightsSeen(this.newestTime);
  }

  private loadFights() {
    this.lastSeenTime = this.newestTime = this.model.lastSeenFight;
    this.model.reqFights(
      this.whileOpen((fights) => {
        // `toSorted` makes a copy, so the list that was handed in keeps its order. With the newest
        // first, its time is simply that of the first entry.
        const newestFirst = fights.toSorted((a, b) => b.sec - a.sec);
        this.newestTime = newestFirst[0]?.sec ?? 0;
        this.setPages({ isNone2: fights.length > 0 ? "some" : "none" });
        this.ui.list_record.fill(newestFirst, (row, record) => this.drawFight(row, record));
        // The row count and the empty state have changed, and if the player is already on the
        // fights page, the new ones must be marked as seen.
        this.show(this.page);
      }),
    );
  }

  /** The stored logs may be out of date. */
  private loadLogs() {
    this.model.reload(
      ownId(),
      this.whileOpen(() => {
        this.showLogs();
        this.show(this.page);
      }),
    );
  }

  private showLogs() {
    const logs = this.model.getParkingRecords().toSorted((a, b) => b.sec - a.sec);
    withSyncInit(this.ui.list_msg).fill(logs, (row, log) => this.drawLog(row, log));
    this.setPages({ isNone1: logs.length > 0 ? "some" : "none" });
  }

  private drawLog(row: Part<"Parking/YardMessage">, log: Log) {
    const { ui } = row;
    // Each message appears under the player's own name and head; the others are mentioned in the
    // text.
    ui.txt_name.text = ownDisplayName();
    BindManager.bindPlayerCell(ui.playerHead).showOwn();
    ui.txt_desc.text = logText(log);
    // The text must be set before its height is read. At y = 60, a text 100 high makes the row
    // 172, while one 40 high needs only 112 and gets the minimum of 148.
    row.height = Math.max(MIN_MESSAGE_HEIGHT, ui.txt_desc.y + ui.txt_desc.height + BOTTOM_MARGIN);
    ui.txt_time.text = TimeLib.timeAgoForLog(log.sec);
    ui.btn_reward.visible = Boolean(log.dropReward?.length);
    ui.btn_go.addClickListener(() => {
      visitYard(log.opPlayerId);
      this.closeView();
    });
  }

  private drawFight(row: Part<"Parking/PlunderRecord">, record: FightRecord) {
    const { ui } = row;
    const { recordId, sec, players } = record;
    const { 1: attacker, 2: defender } = players;
    // The result is read from the defender's final health: above 0 the attacker has lost, and a
    // missing value counts as 0, so as won. `share` has the same rule for `winSide`, and both must
    // agree.
    row.setPages({
      isNew: sec > this.lastSeenTime ? "yes" : "no",
      winCtrl: (defender.endHp ?? 0) > 0 ? "lost" : "won",
    });
    ui.txt_time.text = TimeLib.ago(sec);
    for (const [side, head, name, power] of [
      [attacker, ui.heroCell1, ui.txt_playerName1, ui.txt_power1],
      [defender, ui.heroCell2, ui.txt_playerName2, ui.txt_power2],
    ] as const) {
      showPlayerHead(head, { miniPlayer: side });
      name.text = displayName(side);
      power.text = BigNumUtil.bigStrToChinese(side.combat ?? "0");
    }
    for (const button of [ui.btn_share, ui.btn_replay]) button.visible = Boolean(recordId);
    // Without an id the fight can't be replayed or shared, so the hidden buttons get no listeners.
    if (!recordId) return;
    ui.btn_replay.addClickListener(() => this.model.watch(recordId, defender.hp, buffsOf(record)));
    ui.btn_share.addClickListener(() => share(recordId, record));
  }
}

/** The fight is sent in place of the player's next message in the chat. */
function share(recordId: string, record: FightRecord) {
  if (ViewManager.isOpenView("ChatView")) return;
  const { 1: attacker, 2: defender } = record.players;
  const [buff, toBuff] = buffsOf(record).map((one) => one && JSON.stringify(one));
  ModelManager.ChatModel.setCurinputTextStr(DynamicConfigData.Desc.skill_share_desc8);
  // `winSide` uses the keys of `players`: 1 for the attacker, 2 for the defender.
  ModuleUtil.openModule(ModuleId.Chat, true, {
    shareBattle: {
      recordId,
      name1: attacker.name,
      name2: defender.name,
      hp: defender.hp,
      buff,
      toBuff,
      combat1: attacker.combat ?? 0,
      combat2: defender.combat ?? 0,
      winSide: (defender.endHp ?? 0) > 0 ? 2 : 1,
      model1: careerOf(attacker.useAppearance),
      model2: careerOf(defender.useAppearance),
    },
    curChannel: ChatTypeI.world2,
  });
}
