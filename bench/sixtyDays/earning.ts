/** Earns what a player can get without paying. Fights are won when their planned chapter is reached. */
import { ActivityType, BagType, goalRecords, ItemType, itemsIn, measure, TaskCategory } from "#rules";
import { COPY_LEVELS, copyChapter, damageAt, stepAt } from "../../sandbox/balance";
import { fragments, outfits } from "../../sandbox/features/Appearance/appearanceCatalogue";
import { currentChapterFight } from "../../sandbox/features/Chapter/progress";
import { levelCopies, trial } from "../../sandbox/features/Copy/dungeons";
import { OwnMail } from "../../sandbox/features/Email/mailTemplateFormat";
import { FIGHT_SECONDS, OfferMail } from "../../sandbox/features/OfferRewardBoss/offerBossBalance";
import { floorsAt } from "../../sandbox/features/Pata/towerBalance";
import { heroes } from "../../sandbox/features/PlayerRole/heroes";
import { progressPasses, taskPasses, towerPass } from "../../sandbox/features/WarOrder/passes";
import { FLOORS, floorChapter } from "../../sandbox/features/WarriorSpirit/trialFloors";
import { BOSS_FIGHT_ID_OFFSET } from "../../src/GamePackage/Game/Modules/Chapter/sharedWithServer";
import type { HeadlessPlayer } from "./HeadlessPlayer";
import { playOptionalFeatures } from "./optionalFeatures";

const KILLS_A_MINUTE = 4;
const WON = 1;
/** In ms, as reported for fights. */
const battleTime = 60_000;

/**
 * Called once for each minute played. `chapterDue` may be a fraction, and the chapter boss is
 * fought only when the whole next chapter is due: with 7 won and 8.5 due, one fight is won, and
 * then 9 is too many.
 */
export function fight(me: HeadlessPlayer, chapterDue: number) {
  // Read anew for each request, because winning a chapter changes the current fight.
  const fightId = () => currentChapterFight(me.player).fightId;
  for (let kill = 0; kill < KILLS_A_MINUTE; kill++)
    me.tryRequest("Chapter_ReceiveMonsterCoin", {
      fightId: fightId(),
      monsterId: 0,
      amount: 1,
      stageFinish: true,
    });
  while (
    me.chapter + 1 <= chapterDue &&
    me.tryRequest("Chapter_EndChapter", {
      fightId: fightId() + BOSS_FIGHT_ID_OFFSET,
      result: WON,
      battleTime,
      startBattleTime: 0,
    })
  );
  if (me.tryRequest("FlyBox_QueryFlyBox", {})?.id)
    me.countDiamonds("flying chests", () => me.tryRequest("FlyBox_OperatorFlyBox", { type: 1 }));
}

/**
 * Hang rewards are taken before the tasks, and each kind of reward is booked under a source of its
 * own through `countDiamonds`.
 */
export function claim(me: HeadlessPlayer) {
  me.tryRequest("Chapter_OffineReceiveHangReward", {});
  me.tryRequest("Chapter_ReceiveHangReward", {});
  me.tryRequest("Activity_SpeedPrivilege_GetSpeedUp", {});
  // The id is measured again on each turn, so the loop follows the main tasks one after another
  // until a reward is refused.
  me.countDiamonds("main tasks", () => {
    while (
      me.tryRequest("Task_GetReward", { category: TaskCategory.Main, id: measure(me.player, "MainTask") })
    );
  });
  me.countDiamonds("daily tasks", () => {
    me.tryRequest("Task_GetReward", { category: TaskCategory.Daily, id: 0 });
    me.tryRequest("Task_GetAllActiveReward", {});
  });
  // Rewards of the single tasks come first, then as many level-ups as are accepted. The record
  // keys are strings, but the request takes a number.
  me.countDiamonds("grades", () => {
    for (const recordId of Object.keys(goalRecords(me.player, "Duty")))
      me.tryRequest("Duty_GetTaskReward", { recordId: Number(recordId) });
    me.repeatUntilRefused("Duty_LevelUp", {});
  });
  me.countDiamonds("passes", () => {
    for (const { type } of [towerPass, ...Object.values(progressPasses).flatMap(({ editions }) => editions)])
      me.tryRequest("Activity_ChapterWarOrder_GetLevelReward", { activityType: ActivityType[type] });
    // These passes have tasks as well, whose rewards are taken before those of the levels, so that
    // progress from the tasks already counts.
    for (const { type } of taskPasses) {
      const activityType = ActivityType[type];
      me.tryRequest("Activity_WarOrder_GetTaskReward", { activityType, taskId: 0 });
      me.tryRequest("Activity_WarOrder_GetLevelReward", { activityType, type: 1, level: 0 });
    }
  });
  me.countDiamonds("previews", () => me.tryRequest("Preview_BatchGetReward", {}));
  readMails(me);
}

/** Mostly from contests, boss valleys and events. */
export const OPTIONAL_MAILS = "mails of optional features";
/**
 * Typed as plain numbers so that `includes` accepts whatever `confId` a mail has.
 */
const REQUIRED_MAILS: number[] = [OwnMail.Welcome, OfferMail.Rank, OfferMail.Milestones];

/**
 * Reads page 1 alone. A refused request counts as an empty list, and mails without items or
 * already emptied are passed over.
 */
function readMails(me: HeadlessPlayer) {
  const { mailList = [] } = me.tryRequest("Mail_GetMail", { page: 1 }) ?? {};
  for (const { mailId, confId = 0, hasItem, hasGet } of mailList)
    if (hasItem && !hasGet)
      me.countDiamonds(
        REQUIRED_MAILS.includes(confId) ? "mails, mostly of the offer boss" : OPTIONAL_MAILS,
        () => me.tryRequest("Mail_GetItem", { mailId }),
      );
}

const { DayGift, DailyGift, WeekGift } = ActivityType;

/**
 * Price 0 doesn't mean free: such a gift can still have a `cost` in goods. Those without cost are
 * taken until refused, the others only for fragments of an outfit that can still be upgraded.
 */
export function shop(me: HeadlessPlayer) {
  const gifts = [DayGift, DailyGift, WeekGift]
    .flatMap((type) => Object.values(me.player.row("t_ActivityGift", type)[1]))
    .filter(({ price }) => price === 0);
  const buy = ({ activityType, id }: (typeof gifts)[number]) =>
    me.repeatUntilRefused("Activity_BuyGift", { activityType, id, num: 1 });
  me.countDiamonds("free gifts", () => {
    gifts.filter(({ cost }) => cost.length === 0).forEach(buy);
    // The copy keeps the loop steady while using boxes changes the bag.
    for (const { id: itemId, amount } of [...itemsIn(me.player, "OpenBox")])
      me.tryRequest("Bag_UseItem", { bagType: BagType.OpenBox, itemId, amount });
  });
  for (const { id, item } of outfits) {
    // Skips an outfit at its highest level: at level 3 there must be a row 4.
    if (!me.player.row("Fashionable", id)[measure(me.player, "FashionableLevel", id) + 1]) continue;
    const fragment = fragments.find(({ whole }) => whole === item);
    // Looks at the first reward alone, so a gift with price 0 must have at least one.
    gifts.filter(({ reward }) => reward[0].code === fragment?.code).forEach(buy);
  }
}

export function playGameModes(me: HeadlessPlayer, isBetween: boolean, isLeaving: boolean) {
  playOptionalFeatures(me, isBetween);
  me.countDiamonds("copies", () => clearCopies(me, isLeaving));
  me.countDiamonds("tower and spirit trial", () => climbTowerAndTrial(me));
  me.countDiamonds("offer boss", () => fightOfferBoss(me));
}

/** Up to the planned level. The remaining tickets are used at the end of the session. */
function clearCopies(me: HeadlessPlayer, isLeaving: boolean) {
  const { chapter, player } = me;
  for (const { id, opening } of levelCopies) {
    // The highest level that the plan allows for the player's chapter.
    const due = stepAt((level) => copyChapter(opening, level), COPY_LEVELS, chapter);
    const next = () => measure(player, "CopyLevel", id) + 1;
    const clear = (level: number) =>
      me.tryRequest("Copy_GetReward", { id, level, damage: "0", num: 0, battleTime });
    // `next` is measured after each win: with level 3 cleared and 5 due, this clears 4 and 5, and
    // stops at 6.
    while (next() <= due && clear(next()));
    // Repeats the highest cleared level until refused. Doing this earlier would use up tickets
    // that a new level may need later in the session.
    while (isLeaving && clear(next() - 1));
  }
  // The request takes the damage as text. Rounding must come first, since BigInt throws on a
  // fraction, and BigInt writes large numbers without an exponent, where a plain number from 1e21
  // on would give "1e+21".
  const damage = `${BigInt(Math.round(trial.encounter.seconds * damageAt(chapter)))}`;
  me.repeatUntilRefused("Copy_GetReward", { id: trial.id, level: 1, damage, num: 0, battleTime });
}

function climbTowerAndTrial(me: HeadlessPlayer) {
  const { chapter, player } = me;
  // The line-up is saved before the first challenge: one hero at position 1.
  me.tryRequest("Tower_SaveBattleRoles", { battleRoles: { 1: { pos: 1, id: heroes[0].id } } });
  while (
    measure(player, "Tower") < floorsAt(chapter) &&
    me.tryRequest("Tower_EndChallenge", { failed: false, deadRoles: [] })
  );
  me.tryRequest("Tower_GetDailyReward", {});

  // Read once, and the loop then counts by itself: with 4 cleared and 6 due, it sends 5 and 6.
  const cleared = me.loginData().warriorSpirit?.warriorSpiritTrial?.id ?? 0;
  for (let id = cleared + 1; id <= stepAt(floorChapter, FLOORS, chapter); id++)
    me.tryRequest("WarriorSpirit_WarriorSpiritTrial", { id, result: true, battleTime });
  me.tryRequest("WarriorSpirit_WarriorSpiritTrialReward", {});
}

/**
 * The first request decides whether there is another boss to fight. The score follows the damage
 * planned for the current chapter.
 */
function fightOfferBoss(me: HeadlessPlayer) {
  while (me.tryRequest("Activity_BossReward_GetBattleInfos", {}))
    me.tryRequest("Activity_BossReward_FinishBoss", {
      score: Math.round(FIGHT_SECONDS * damageAt(me.chapter)),
      battleTime,
      num: 1,
    });
}

/**
 * Composes fragments one at a time until refused, then opens choice boxes. Both loops run over
 * copies, because the requests change the bags they read.
 */
export function unpack(me: HeadlessPlayer) {
  const { player } = me;
  for (const { code } of [...itemsIn(player, "Fragment")])
    me.repeatUntilRefused("Bag_ComposeItem", {
      bagType: player.row("t_item", code).category,
      itemCode: code,
      composeNum: 1,
    });
  for (const bag of ["GiftBox", "WarriorSpirit"] as const)
    for (const { id: itemId, code } of [...itemsIn(player, bag)]) {
      const { type, category: bagType } = player.row("t_item", code);
      // Other items in these two bags stay untouched.
      if (type !== ItemType.ChoiceBox) continue;
      const options = Object.keys(player.row("t_ChoiceBoxReward", code)).length;
      const opened = () => me.opened.get(code) ?? 0;
      // Takes the options in turn, counted from 1: with 3 options and 4 boxes opened, the next
      // choice is 1 + 4 % 3 = 2. The count is kept by item code on the player, so the turn goes on
      // in later rounds, and a refused box doesn't advance it.
      while (me.tryRequest("Bag_UseItem", { bagType, itemId, amount: 1, ex: 1 + (opened() % options) }))
        me.opened.set(code, opened() + 1);
    }
}
