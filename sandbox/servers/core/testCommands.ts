/*
 * Answers `Test_Cmd` requests, which change a player's state or the world's clock for testing. The
 * request's number is turned into a command name, and all handlers that the player's rules have
 * under that name run together in one transaction. A handler that returns text has it shown in the
 * reply; one that returns anything else just succeeds. A refusal inside a handler becomes a failed
 * reply with the error's text.
 */
import { attribute, attributesAndPower, giveAttribute } from "./attributes";
import { ALL_BAGS, emptyBag, isUnstackable, removeItems, sendItemChanges } from "./bags";
import { FightAttrType, GameResType, ItemType, TestType } from "./enums";
import { type Command, rules } from "./hooks";
import { setLevel } from "./level";
import { changeMoneys, moneyOf } from "./moneys";
import type { Player } from "./Player";
import { grant, ownedAmount, pay } from "./payAndGrant";
import { itemAmount, parseAmount } from "./priceAndRewardAmounts";
import { rulesOf } from "./RuleRegistry";
import { Refusal, refuse } from "./refusal";
import { DAY_MS, HOUR_MS, MINUTE_MS, nextMidnight, SECOND_MS } from "./time";

/** `ret` in the reply to a test command. The test window shows `msg` for all but `Done`. */
enum Outcome {
  Done = 0,
  Failed = 1,
  Printed = 2,
}

/** What the test command `Bag` clears. */
enum Clear {
  Bags = 1,
  Money = 4,
  Item = 5,
}

/** What the test command `DeletePlayer` does. */
enum Character {
  Delete = 1,
  Restore = 2,
}

/** Parameter of the test command `BatchAddItem`; other values give the items of one type. */
const ALL_ITEMS = 2;

/** Of an amount in the test command `AddRas`. */
const MAX_DIGITS = 30;

const MAX_JUMP_MS = 366 * DAY_MS;

export const testCommands = rules({
  Test_Cmd(player, { type, value1 = 0, value2 = 0, value3 = 0, msg = "" }) {
    const { world } = player;
    // This refusal is thrown outside `runCommands`, so it isn't turned into a reply with `msg`.
    if (!world.allowsTestCommands) refuse("TestInterfaceForbidden");
    const name = TestType[type] as keyof typeof TestType;
    // A number that isn't in `TestType` gives an undefined name, which finds no commands and ends
    // in the failed reply below.
    const commands = rulesOf(player)
      .hooks("commands")
      .flatMap((commands) => commands[name] ?? []);
    if (commands.length === 0) return { ret: Outcome.Failed, msg: "服务器还没有这条命令" };
    return runCommands(player, commands, { type, value1, value2, value3, msg });
  },

  commands: {
    AddRas(player, { value1: type, value2: code, value3, msg }) {
      if (msg.length > MAX_DIGITS) refuse("ParamError");
      // Money may come as text, because a bigint keeps digits that a number would lose. Text such
      // as "1.5" or "1e5" is above 0 but isn't all digits, so `parseAmount` refuses it. Empty text
      // falls back to `value3`.
      const amount = type === GameResType.Money && Number(msg) > 0 ? parseAmount(msg) : value3;
      grant(player, [{ type, code, amount }], "Test_Panel");
    },

    Bag(player, { value1: what, value2: code }) {
      if (what === Clear.Bags)
        for (const bag of ALL_BAGS) sendItemChanges(player, emptyBag(player, bag), "GM_ClearBag");
      else if (what === Clear.Money)
        changeMoneys(player, [{ code, amount: -moneyOf(player, code) }], "GM_ClearBag");
      else if (what === Clear.Item)
        sendItemChanges(
          player,
          removeItems(player, code, Number(ownedAmount(player, itemAmount(code)))),
          "GM_ClearBag",
        );
      else refuse("ParamError");
    },

    AddAttr(player, { value1: id, value2: value }) {
      if (!(id in FightAttrType)) refuse("ParamError");
      giveAttribute(player, id, value);
    },

    RoleLevel: (player, { value1 }) => setLevel(player, value1),

    PrintAttr(player) {
      const { attrs, combat } = attributesAndPower(player);
      const lines = Object.values(attrs).map(({ id, value }) => `${FightAttrType[id]} ${value}`);
      console.log(`the attributes of ${player.id}:`, lines.join(", "));
      return `战力 ${combat}，攻击 ${attribute(player, "finalAttack")}，生命 ${attribute(player, "finalHp")}`;
    },

    BatchAddItem(player, { value1: which, value2: type, value3 }) {
      const rows = player.rows("t_item").filter((row) => row.type !== ItemType.Money);
      const wanted = rows.filter((row) => which === ALL_ITEMS || row.type === type);
      // A `value3` of 0, its default, counts as 1. Unstackable items come once each, whatever
      // `value3` says.
      const resources = wanted.map((row) =>
        itemAmount(row.code, isUnstackable(player, row) ? 1 : value3 || 1),
      );
      grant(player, resources, "Test_Panel");
    },

    TaskAssistant: (player, { value2: code, value3: amount }) =>
      pay(player, [itemAmount(code, amount)], "Test_Panel"),

    DeletePlayer({ world, record: own }, { value1: what, value2: id }) {
      // Id 0, the default, means the player's own character. An id without a record is refused by
      // the comparison of accounts below.
      const record = world.player(id || own.id)?.record;
      if (record?.account !== own.account || record.homeId !== own.homeId) refuse("PlayerNotExistInAccount");
      if (what === Character.Restore) world.selectCharacter(own, record);
      else if (what === Character.Delete && !record.isDeleted) world.selectCharacter(own);
      else refuse("ParamError");
      return `角色${record.id}已${record.isDeleted ? "删除" : "找回"}，重新登录后生效`;
    },

    ServerSpeedup(player, { value1: unit, value2: seconds, value3: minutes, msg: hours }) {
      const now = player.now();
      const times = [
        now + Number(hours) * HOUR_MS,
        now + minutes * MINUTE_MS,
        now + seconds * SECOND_MS,
        seconds * SECOND_MS,
        nextMidnight(now) - MINUTE_MS,
      ];
      // Units count from 1: hours, minutes or seconds from now, a time in seconds since 1970, and
      // one minute before midnight. At 23:59:30 the last is already past, so it is refused. Unit 6
      // gives undefined and unreadable hours give NaN; the negated comparison refuses these too.
      const time = times[unit - 1];
      // Test commands can't move the world's clock back: days that have begun and alarms that have run can't be undone.
      if (!(time > now && time - now <= MAX_JUMP_MS)) refuse("ParamError");
      // Adds to the lead the clock already has. Hours may be fractions: "0.5" adds 1,800,000 ms.
      player.world.setTime("ahead", player.world.ahead + Math.round(time - now));
      return "时间已拨快";
    },

    SaveServerTime: () => "拨快的时间总会保存，不能拨回",

    UpdateOpenDt(player, { value1: day }) {
      // Day 1 is today: day 8 puts the opening 7 days back, and 0 or less counts as 1. The limit
      // is 366 days back.
      const daysAgo = Math.min(Math.max(1, day) - 1, MAX_JUMP_MS / DAY_MS);
      player.world.setTime("openedAt", player.now() - daysAgo * DAY_MS);
      return "开服时间已修改，重新登录后生效";
    },
  },
});

/** If a command is refused, the reply's text gives the reason, because the test window shows no other message. */
function runCommands(player: Player, commands: Command[], values: Parameters<Command>[1]) {
  try {
    // Without a payment platform, players buy through `Recharge`.
    if (!player.isOnServerMachine && values.type !== TestType.Recharge)
      refuse("CommonErrorStr", "测试命令只在运行沙盒的机器上有效（localhost）");
    // The refusal must leave `inTransaction` before it is caught here; caught inside, it would
    // look to the transaction like success.
    const results = player.inTransaction(() => commands.map((command) => command(player, values)));
    const msg = results.filter((result) => typeof result === "string").join("\n");
    return { ret: msg ? Outcome.Printed : Outcome.Done, msg };
  } catch (error) {
    // Only refusals have a code to look up a text for; other errors go on to the caller.
    if (!(error instanceof Refusal)) throw error;
    return {
      ret: Outcome.Failed,
      msg: player.row("ErrorCodeDict", error.code).desc.replace("%s", error.detail),
    };
  }
}
