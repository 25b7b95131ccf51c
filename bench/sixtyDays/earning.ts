/** All that a player on time collects without a purchase. Fights are won when their chapter has come. */
import { ActivityType, BagType, ItemType, itemsIn, measure, records, TaskCategory } from "#rules";
import { COPY_LEVELS, copyChapter, damageAt, stepAt } from "../../sandbox/balance";
import { fragments, outfits } from "../../sandbox/features/Appearance/looks";
import { usualFight } from "../../sandbox/features/Chapter/progress";
import { levelCopies, trial } from "../../sandbox/features/Copy/copies";
import { OwnMail } from "../../sandbox/features/Email/templates";
import { SECONDS as HUNT, OfferMail } from "../../sandbox/features/OfferRewardBoss/hunt";
import { floorsAt } from "../../sandbox/features/Pata/floors";
import { heroes } from "../../sandbox/features/PlayerRole/heroes";
import { progressPasses, taskPasses, towerPass } from "../../sandbox/features/WarOrder/passes";
import { FLOORS, floorChapter } from "../../sandbox/features/WarriorSpirit/floors";
import { BOSS_FIGHT } from "../../src/GamePackage/Game/Modules/Chapter/agreed";
import { joinIn } from "./joining";
import type { Steward } from "./Steward";

const KILLS_A_MINUTE = 4;
const WON = 1;
/** Milliseconds that are reported for every fight. */
const battleTime = 60_000;

/** What a minute in the chapters brings. */
export function fight(me: Steward, chapterDue: number) {
  const fightId = () => usualFight(me.player).fightId;
  for (let kill = 0; kill < KILLS_A_MINUTE; kill++)
    me.tries("Chapter_ReceiveMonsterCoin", {
      fightId: fightId(),
      monsterId: 0,
      amount: 1,
      stageFinish: true,
    });
  while (
    me.chapter + 1 <= chapterDue &&
    me.tries("Chapter_EndChapter", {
      fightId: fightId() + BOSS_FIGHT,
      result: WON,
      battleTime,
      startBattleTime: 0,
    })
  );
  if (me.tries("FlyBox_QueryFlyBox", {})?.id)
    me.earns("flying chests", () => me.tries("FlyBox_OperatorFlyBox", { type: 1 }));
}

export function claim(me: Steward) {
  me.tries("Chapter_OffineReceiveHangReward", {});
  me.tries("Chapter_ReceiveHangReward", {});
  me.tries("Activity_SpeedPrivilege_GetSpeedUp", {});
  me.earns("main tasks", () => {
    while (me.tries("Task_GetReward", { category: TaskCategory.Main, id: measure(me.player, "MainTask") }));
  });
  me.earns("daily tasks", () => {
    me.tries("Task_GetReward", { category: TaskCategory.Daily, id: 0 });
    me.tries("Task_GetAllActiveReward", {});
  });
  me.earns("grades", () => {
    for (const recordId of Object.keys(records(me.player, "Duty")))
      me.tries("Duty_GetTaskReward", { recordId: Number(recordId) });
    me.repeats("Duty_LevelUp", {});
  });
  me.earns("passes", () => {
    for (const { type } of [towerPass, ...Object.values(progressPasses).flatMap(({ tracks }) => tracks)])
      me.tries("Activity_ChapterWarOrder_GetLevelReward", { activityType: ActivityType[type] });
    for (const { type } of taskPasses) {
      const activityType = ActivityType[type];
      me.tries("Activity_WarOrder_GetTaskReward", { activityType, taskId: 0 });
      me.tries("Activity_WarOrder_GetLevelReward", { activityType, type: 1, level: 0 });
    }
  });
  me.earns("previews", () => me.tries("Preview_BatchGetReward", {}));
  readLetters(me);
}

/** Of contests, valleys and events: under this name their diamonds are counted. */
export const THEIR_LETTERS = "letters of what may be left alone";
const OWN_LETTERS: number[] = [OwnMail.Welcome, OfferMail.Rank, OfferMail.Milestones];

function readLetters(me: Steward) {
  const { mailList = [] } = me.tries("Mail_GetMail", { page: 1 }) ?? {};
  for (const { mailId, confId = 0, hasItem, hasGet } of mailList)
    if (hasItem && !hasGet)
      me.earns(OWN_LETTERS.includes(confId) ? "letters, mostly of the offer boss" : THEIR_LETTERS, () =>
        me.tries("Mail_GetItem", { mailId }),
      );
}

const { DayGift, DailyGift, WeekGift } = ActivityType;

/** Takes the gifts that cost nothing, and buys the fragments that its outfits still lack. */
export function shop(me: Steward) {
  const gifts = [DayGift, DailyGift, WeekGift]
    .flatMap((type) => Object.values(me.player.row("t_ActivityGift", type)[1]))
    .filter(({ price }) => price === 0);
  const buy = ({ activityType, id }: (typeof gifts)[number]) =>
    me.repeats("Activity_BuyGift", { activityType, id, num: 1 });
  me.earns("free gifts", () => {
    gifts.filter(({ cost }) => cost.length === 0).forEach(buy);
    for (const { id: itemId, amount } of [...itemsIn(me.player, "OpenBox")])
      me.tries("Bag_UseItem", { bagType: BagType.OpenBox, itemId, amount });
  });
  for (const { id, item } of outfits) {
    if (!me.player.row("Fashionable", id)[measure(me.player, "FashionableLevel", id) + 1]) continue;
    const fragment = fragments.find(({ whole }) => whole === item);
    gifts.filter(({ reward }) => reward[0].code === fragment?.code).forEach(buy);
  }
}

export function visit(me: Steward, isBetween: boolean, isLeaving: boolean) {
  joinIn(me, isBetween);
  me.earns("copies", () => clearCopies(me, isLeaving));
  me.earns("tower and spirit trial", () => climb(me));
  me.earns("offer boss", () => hunt(me));
}

/** Tickets wait for a new level of their copy until the player is about to leave. */
function clearCopies(me: Steward, isLeaving: boolean) {
  const { chapter, player } = me;
  for (const { id, opening } of levelCopies) {
    const due = stepAt((level) => copyChapter(opening, level), COPY_LEVELS, chapter);
    const next = () => measure(player, "CopyLevel", id) + 1;
    const clear = (level: number) =>
      me.tries("Copy_GetReward", { id, level, damage: "0", num: 0, battleTime });
    while (next() <= due && clear(next()));
    while (isLeaving && clear(next() - 1));
  }
  const damage = `${BigInt(Math.round(trial.encounter.seconds * damageAt(chapter)))}`;
  me.repeats("Copy_GetReward", { id: trial.id, level: 1, damage, num: 0, battleTime });
}

function climb(me: Steward) {
  const { chapter, player } = me;
  me.tries("Tower_SaveBattleRoles", { battleRoles: { 1: { pos: 1, id: heroes[0].id } } });
  while (
    measure(player, "Tower") < floorsAt(chapter) &&
    me.tries("Tower_EndChallenge", { failed: false, deadRoles: [] })
  );
  me.tries("Tower_GetDailyReward", {});

  const cleared = me.look().warriorSpirit?.warriorSpiritTrial?.id ?? 0;
  for (let id = cleared + 1; id <= stepAt(floorChapter, FLOORS, chapter); id++)
    me.tries("WarriorSpirit_WarriorSpiritTrial", { id, result: true, battleTime });
  me.tries("WarriorSpirit_WarriorSpiritTrialReward", {});
}

function hunt(me: Steward) {
  while (me.tries("Activity_BossReward_GetBattleInfos", {}))
    me.tries("Activity_BossReward_FinishBoss", {
      score: Math.round(HUNT * damageAt(me.chapter)),
      battleTime,
      num: 1,
    });
}

/** Puts fragments together, and takes the options of the boxes in turn. */
export function unpack(me: Steward) {
  const { player } = me;
  for (const { code } of [...itemsIn(player, "Fragment")])
    me.repeats("Bag_ComposeItem", {
      bagType: player.row("t_item", code).category,
      itemCode: code,
      composeNum: 1,
    });
  for (const bag of ["GiftBox", "WarriorSpirit"] as const)
    for (const { id: itemId, code } of [...itemsIn(player, bag)]) {
      const { type, category: bagType } = player.row("t_item", code);
      if (type !== ItemType.ChoiceBox) continue;
      const options = Object.keys(player.row("t_ChoiceBoxReward", code)).length;
      const opened = () => me.opened.get(code) ?? 0;
      while (me.tries("Bag_UseItem", { bagType, itemId, amount: 1, ex: 1 + (opened() % options) }))
        me.opened.set(code, opened() + 1);
    }
}
