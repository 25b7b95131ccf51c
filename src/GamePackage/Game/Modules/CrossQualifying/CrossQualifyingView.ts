/*
 * Draws the main window of the cross-server contest as one of three pages, "positioning",
 * "waiting" or "room", which it derives from the model's sign-up, status and positioning matches.
 * The model's events lead to a redraw, and nearly everything is drawn at once from what the model
 * holds. The room page is the exception: it requests the group and draws the ranking when the
 * reply arrives. Buttons check the player's state first, then start a fight or a sign-up through
 * the model or open another window. The outcome comes back as an event, not as a return value.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  ActivityType,
  BigNumUtil,
  BindManager,
  CrossQualifyingStatus,
  DynamicConfigData,
  displayName,
  MathUtil,
  ModelManager,
  ownDisplayName,
  playerRow,
  RollTips,
  showMedal,
  showPlayerBody,
  showPlayerHead,
  showRivalPower,
  TimeLib,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { fillFightRewards, showFighters, triesText, withoutMount } from "../Arena/sharedByArenas";

type Fighter = Records["RoomFighterRecord"];
type Robot = Records["QualifyingRobot"];
type Places = readonly number[];

const PLATFORM = "UI/Arena/arena_banner2.png";
const VIEW_FROM_PLATFORM = "UI/Arena/arena_battle2.jpg";
/** Different pictures of masked fighters. */
const MASKS = 5;

/** Zones of the ranking: promotion, staying, demotion. */
const ZONE_HEADING_HEIGHT = 38;
/** In the ranking's rows. */
const FIGURE_SCALE = 0.215;

/**
 * New players fight positioning matches first. After that they sign up for a stage, in which they fight a group of
 * their rank tier.
 */
export class CrossQualifyingView extends windowOf("Arena/CrossQualifyingView") {
  override _rootDepth = LayerDepth.Window;
  override _isFullScreen = false;
  override isAutoSizeToParent = true;
  private readonly model = ModelManager.CrossQualifyingModel;
  /**
   * Undefined until the first group has arrived; until then `challenge` does nothing.
   */
  private roomInfo?: readonly Fighter[];

  override _initUI() {
    const { ui } = this;
    ui.btn_go.addClickListener(() => this.fightAnybody());
    ui.btn_sign.addSingleTapListener(() => this.signUp());
    ui.btn_buyItem.addClickListener(() => this.buyTries());
    ui.btn_reward.addClickListener(() => ViewManager.open("CqRewardView"));
    ui.btn_rank.addClickListener(() =>
      this.model.reqFinalRanking(this.whileOpen(({ rank }) => ViewManager.open("CqRankView", { rank }))),
    );
    ui.myRankItem.ui.btn_record.addClickListener(() => ViewManager.open("CqRecordView"));
    ui.btn_shop.addClickListener(() =>
      ViewManager.open("ActivityLimitShopView", { activityType: ActivityType.CrossQualifyingShop }),
    );
    ui.btn_hint.addClickListener(() => {
      const { common_tips, help_ArenaDesc } = DynamicConfigData.Desc;
      RollTips.showHelp(common_tips, help_ArenaDesc);
    });
    // Draws with the data that the model already has. The event of the same name repeats this when
    // newer data arrive.
    this.cq_status_changed();
    // The countdowns are worked out anew from the server's time on each run, so a late run causes
    // no lasting error.
    this.schedule(() => this.drawTimes(), 1);
  }

  cq_status_changed() {
    const { ui, model } = this;
    const page = this.page;
    ui.banner.url = page === "waiting" ? VIEW_FROM_PLATFORM : PLATFORM;
    // This must come before `drawTimes`, which reads the "canApply" page back to choose its text.
    this.setPages({
      battleStage: page,
      canApply: model.apply ? "signed" : model.canSignUp ? "open" : "early",
      entry: page === "room" ? this.entry : "open",
    });
    // An onlooker is placed but hasn't signed up. Their own row takes the layout of the waiting
    // page and shows their tier, since they may have no place in the group.
    const isOnlooker = page === "room" && !model.apply;
    ui.btn_go.setPages({ battleStage: page });
    ui.myRankItem.setPages({ battleStage: isOnlooker ? "waiting" : page });
    BindManager.bindCrossQualifyingTitle(ui.arenaTitle).setData(model.getMatchDan());
    this.cq_buyTimes_changed();
    this.drawTimes();
    this.drawReward();
    if (isOnlooker) this.drawOwnProgress();
    // The rest is for the other two pages. Here the ranking, the own row and the fighters on the
    // platform wait for the group.
    if (page === "room") return this.loadGroup();
    this.drawMatches();
    this.drawWaiting();
    this.drawOwnProgress();
    showFighters(this, [ownRankRow()]);
    // `checkPromotion` also stores the tier as seen, so the page must be tested first, or another
    // page would use up the promotion. With tier 3 stored and tier 4 reached, the first call
    // returns true and the next one compares 4 with 4 and returns false.
    if (page === "waiting" && model.checkPromotion()) ViewManager.open("CqTipsView");
  }

  cq_buyTimes_changed() {
    const left = this.model.getRankBattleTimes();
    this.ui.btn_go.ui.txt_itemNum.text = triesText(left, DynamicConfigData.t_ArenaConst[0].number);
  }

  /**
   * The last positioning match changes the page itself, so a new count of matches wouldn't be
   * enough.
   */
  cq_robotTimes_changed() {
    this.cq_status_changed();
  }

  /**
   * A sign-up outweighs everything else: the player then sees the group only while the status is
   * `Start`. Without one, a player with positioning matches left stays on "positioning" whatever
   * the status is, and a placed player sees a group as an onlooker during `ApplyEnd`.
   */
  private get page() {
    const { apply, status, isPlaced } = this.model;
    const { Start, ApplyEnd } = CrossQualifyingStatus;
    if (apply) return status === Start ? "room" : "waiting";
    if (!isPlaced) return "positioning";
    return status === ApplyEnd ? "room" : "waiting";
  }

  /** "closed": the player can only look at the group, because they haven't signed up. */
  private get entry() {
    return this.model.apply ? "open" : "closed";
  }

  private drawTimes() {
    const { startGameTime = 0, endGameTime = 0 } = this.model.curTimeInfo ?? {};
    const now = ModelManager.ServerTimeModel.getServerTimeMS();
    // Rounded up, so that a countdown reaches 0 only when the time has come: 1500 ms give 2 s.
    // Times that are past or unknown give 0.
    const secondsTo = (time: number) => Math.max(0, Math.ceil((time - now) / 1000));
    this.ui.txt_time.text = TimeLib.GetTimeFormatDay1(secondsTo(endGameTime));
    const { txt_begin, txt_until } = this.ui.wait.ui;
    const { crossArena_applyBegins, crossArena_begins } = DynamicConfigData.Desc;
    const isEarly = this.pageOf("canApply") === "early";
    txt_until.text = isEarly ? crossArena_applyBegins : crossArena_begins;
    // Before the sign-up this counts down to its beginning, afterwards to the first fights.
    // `nextApplyTime` returns the current time if no sign-up is ahead, which gives 0.
    txt_begin.text = TimeLib.GetHourMinSecTime(secondsTo(isEarly ? this.model.nextApplyTime : startGameTime));
  }

  private drawReward() {
    const { qualifyingReward, matchReward } = DynamicConfigData.t_CrossQualifyingConst[0];
    const reward = this.page === "room" ? qualifyingReward : matchReward;
    fillFightRewards(this.ui.list_reward, reward);
  }

  // Positioning matches and sign-up

  private drawMatches() {
    const { positioningMatch } = DynamicConfigData.t_CrossQualifyingConst[0];
    this.ui.btn_go.ui.txt_posTimesNum.text = triesText(
      Math.max(0, this.model.positioningLeft),
      positioningMatch,
    );
    this.ui.list_robot.fill(this.model.getMatchList(), (row, robot, index) => {
      // The pictures are numbered from 1 and repeat: indexes 0 to 4 give 1 to 5, and index 5 gives
      // 1 again.
      row.ui.fighter.url = `UI/Arena/masked_${1 + (index % MASKS)}.png`;
      this.drawRobot(row, robot);
    });
  }

  /**
   * `value` is both the key of the robot's table row and the id that is sent to start the match.
   * Without a table row, the texts and the button's listener aren't set.
   */
  private drawRobot({ ui }: Part<"Arena/QualifyingRobot">, { value, grade }: Robot) {
    const row = DynamicConfigData.t_CQPositioningRobot[value];
    if (!row) return;
    const { arena_robotname, summon_level2 } = DynamicConfigData.Desc;
    ui.txt_name.text = StringUtil.format(arena_robotname, Math.abs(row.id));
    ui.txt_level.text = StringUtil.format(summon_level2, row.level);
    BindManager.bindCrossQualifyingTitle(ui.scoreIcon2).setData(row.dan);
    BindManager.bindDutyName(ui.dutyName).setData(grade || 1);
    showRivalPower(ui.txt_fightPoint, row.power);
    ui.btn_fight.addClickListener(() => this.fightRobot(value));
  }

  private drawWaiting() {
    const { ui } = this.ui.wait;
    const { Offer_Reward_Tip6: none } = DynamicConfigData.Desc;
    BindManager.bindCrossQualifyingTitle(ui.scoreIcon).setData(this.model.getMatchDan());
    // Only a missing rank is replaced here, whereas the next line also replaces a score of 0,
    // which `getScore` returns when there is none.
    ui.txt_lastRank.text = `${this.model.qualifyingInfo?.rank ?? none}`;
    ui.txt_lastScore.text = `${this.model.getScore() || none}`;
  }

  /**
   * Shows one tier, or a step from one tier to another. Equal tiers select the page "none", so
   * `from === to` is how the two getters below say that there is no step.
   */
  private drawOwnProgress() {
    const { myRankItem } = this.ui;
    const { ui } = myRankItem;
    const { from, to, text } = this.page === "positioning" ? this.positioningProgress : this.stageResult;
    myRankItem.setPages({ next: from === to ? "none" : "some" });
    ui.txt_name2.text = ownDisplayName();
    BindManager.bindPlayerCell(ui.heroCell).showOwn();
    ui.txt_tips1.text = text;
    BindManager.bindCrossQualifyingTitle(ui.scoreIcon3).setData(from);
    BindManager.bindCrossQualifyingTitle(ui.scoreIcon2).setData(to);
  }

  /**
   * Suppose tiers 1, 2 and 3 need 0, 3 and 6 wins, and the player began at tier 1. With 4 wins,
   * `from` is 2, `to` is 3 and the text names 2 missing wins. With 6 wins no higher tier is left,
   * so `getMatchWinCount` returns the starting tier 1; that isn't above 3, and the text invites
   * the player to sign up.
   */
  private get positioningProgress() {
    const { model } = this;
    const { arena_desc17, crossArena_toSignUp } = DynamicConfigData.Desc;
    const [wins, next] = model.getMatchWinCount();
    const from = model.getMatchBattleDan();
    return next > from
      ? { from, to: next, text: StringUtil.format(arena_desc17, wins) }
      : { from, to: from, text: crossArena_toSignUp };
  }

  /**
   * Compares the tier of the last finished stage with the current one: 4 and 5 mean risen, 5 and 4
   * fallen. Without a finished stage `lastDan` falls back to the current tier, which counts as
   * placed.
   */
  private get stageResult() {
    const { apply, lastDan } = this.model;
    const { crossArena_fallen, crossArena_placed, crossArena_risen, crossArena_toSignUp } =
      DynamicConfigData.Desc;
    const to = this.model.getMatchDan();
    if (!apply) return { from: to, to, text: crossArena_toSignUp };
    if (lastDan === to) return { from: to, to, text: crossArena_placed };
    return { from: lastDan, to, text: lastDan < to ? crossArena_risen : crossArena_fallen };
  }

  // The player's group

  private loadGroup() {
    this.model.reqGroup(this.whileOpen((group) => this.drawGroup(group)));
  }

  private drawGroup(group: readonly Fighter[]) {
    this.roomInfo = group;
    const { list_rank, myRankItem } = this.ui;
    list_rank.fill(group, (row, fighter, index) => this.drawFighter(row, fighter, index + 1));
    // The model sets `place` just before it passes on the group, so the two belong together. It
    // counts from 1, and 0 leaves the own row as it is.
    const { place } = this.model;
    if (place > 0) drawOwnRow(myRankItem, group[place - 1], place);
    const best = group.slice(0, 2);
    showFighters(
      this,
      best.map(({ playerId: id, miniPlayer }) => rankRow({ id, miniPlayer })),
    );
  }

  private drawFighter(row: Part<"Arena/QualifyingRow">, fighter: Fighter, place: number) {
    const { body, zone } = row.ui;
    const { ui } = body;
    const { playerId, miniPlayer, grade, combat, score } = fighter;
    const { arrow, board, header } = zoneOf(fighter, place);
    row.setPages({ extendCtrl: board });
    // A zone heading makes the row taller. With a body of 100, "above" gives a row of 138 with the
    // body at 38, and "below" gives 138 with the heading at 100.
    row.height = body.height + (board === "none" ? 0 : ZONE_HEADING_HEIGHT);
    body.y = board === "above" ? ZONE_HEADING_HEIGHT : 0;
    zone.y = board === "below" ? body.height : 0;
    zone.setPages({ kind: header });
    zone.ui.txt_dan.text = DynamicConfigData.Desc[ZONE_NAMES[header]];
    body.setPages({ arrow, selfCtrl: isOwn(fighter) ? "own" : "other", entry: this.entry });
    showMedal(body, place);
    ui.txt_rank.text = `${place}`;
    showPlayerBody(ui.heroCell, withoutMount(rankRow({ id: playerId, miniPlayer })), FIGURE_SCALE);
    ui.txt_name.text = displayName(fighter);
    ui.txt_server.text = StringUtil.format(
      DynamicConfigData.Desc.crossArena_server,
      miniPlayer?.serverId ?? 0,
    );
    BindManager.bindDutyName(ui.dutyName).setData(grade || 1);
    showRivalPower(ui.txt_fightPoint, combat);
    ui.txt_score.text = `${score}`;
    // `challenge` checks the same set again and answers with a message.
    ui.btn_fight.grayed = this.model.getIsChallenge(playerId);
    ui.btn_fight.addClickListener(() => this.challenge(playerId));
  }

  // Buttons

  private fightAnybody() {
    // Signed-up players get a random rival from their group, others a random robot.
    if (this.model.apply) this.challenge();
    else this.fightRobot();
  }

  private fightRobot(chosen?: number) {
    const { guild_tips35, arena_desc21 } = DynamicConfigData.Desc;
    // This comes before the choice of a robot, because the list may still hold robots after the
    // last match.
    if (this.model.isPlaced) return RollTips.show(guild_tips35);
    const robot = chosen ?? randomEntry(this.model.getMatchList())?.value;
    if (!robot) return RollTips.show(arena_desc21);
    this.model.reqStartPositioningMatch(robot);
  }

  /**
   * Without `chosen`, a rival is drawn from those in the group whom the player hasn't challenged
   * yet. The tries are checked last, so the purchase window opens only if there is somebody to
   * fight.
   */
  private challenge(chosen?: number) {
    const { model, roomInfo } = this;
    if (!roomInfo) return;
    const { arena_desc20, arena_desc21 } = DynamicConfigData.Desc;
    if (chosen && model.getIsChallenge(chosen)) return RollTips.show(arena_desc20);
    const free = roomInfo.filter((fighter) => !isOwn(fighter) && !model.getIsChallenge(fighter.playerId));
    const playerId = chosen ?? randomEntry(free)?.playerId;
    if (!playerId) return RollTips.show(arena_desc21);
    if (model.getRankBattleTimes() > 0) model.reqStartChallenge(playerId);
    else this.buyTries();
  }

  private signUp() {
    const { crossArena_alreadySigned, crossArena_tooEarly } = DynamicConfigData.Desc;
    // Must be checked first: `canSignUp` is false for signed-up players too, and they would be
    // told that it is too early.
    if (this.model.apply?.[0]) RollTips.show(crossArena_alreadySigned);
    else if (this.model.canSignUp) this.model.reqApply();
    else RollTips.show(crossArena_tooEarly);
  }

  private buyTries() {
    // The table has one row per purchase, so its number of rows is the limit.
    const maxPurchases = Object.keys(DynamicConfigData.t_CQPurchase).length;
    if (this.model.getBuyTimes() >= maxPurchases)
      RollTips.show(DynamicConfigData.Desc.crossArena_noMorePurchases);
    else ViewManager.open("CqBuyItemView");
  }
}

/**
 * The keys are the values of `header` that `zoneOf` returns.
 */
const ZONE_NAMES = { up: "arena_dan1", stay: "arena_dan2", down: "arena_dan3" } as const;

/**
 * Undefined for an empty list, whatever the index, so callers must handle that.
 */
const randomEntry = <Entry>(entries: readonly Entry[]) => entries.at(MathUtil.random(0, entries.length - 1));

const isOwn = ({ playerId }: Fighter) => playerId === ModelManager.PlayerModel.userid;

function drawOwnRow(row: Part<"Arena/QualifyingOwn">, fighter: Fighter, place: number) {
  const { miniPlayer, combat, score } = fighter;
  const { heroCell, room, txt_rank } = row.ui;
  // Hides the second tier that `drawOwnProgress` may have shown in the same row.
  row.setPages({ next: "none" });
  showMedal(row, place);
  txt_rank.text = `${place}`;
  showPlayerHead(heroCell, { miniPlayer });
  room.ui.txt_name.text = displayName(fighter);
  room.ui.txt_fightPoint.text = BigNumUtil.bigStrToChinese(combat);
  room.ui.txt_score.text = `${score}`;
}

/** `arrow`: promotion or demotion. `header`: the zone that begins above or below the row (`board`). */
function zoneOf({ finalDan, dan }: Fighter, place: number) {
  // Places start at 1, so the range from -1 to -1 contains nobody: a tier without promotion or
  // demotion gets no such zone.
  const { upgrade = [-1, -1], demotion = [-1, -1] } =
    DynamicConfigData.t_CrossQualifying[finalDan ?? dan] ?? {};
  const isWithin = ([first, last]: Places) => first <= place && place <= last;
  if (isWithin(upgrade)) {
    // With promotion for places 1 to 3 and demotion for 8 to 10, place 1 has the heading "up"
    // above it, place 3 has "stay" below it and place 8 has "down" above it. The other rows have
    // no heading.
    if (place === 1) return { arrow: "up", header: "up", board: "above" } as const;
    const board = place === upgrade[1] ? "below" : "none";
    return { arrow: "up", header: "stay", board } as const;
  }
  // With `board` "none" the heading takes up no room, but `header` must still be a key of
  // `ZONE_NAMES`.
  if (!isWithin(demotion)) return { arrow: "none", header: "down", board: "none" } as const;
  return { arrow: "down", header: "down", board: place === demotion[0] ? "above" : "none" } as const;
}

const rankRow = (row: Records["RankRow"]) => playerRow(row);

function ownRankRow() {
  const { userid: id, useAppearance, career } = ModelManager.PlayerModel;
  return rankRow({ id, miniPlayer: { useAppearance, career: career?.careerId } });
}
