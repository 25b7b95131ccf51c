/*
 * Runs the guild's trial on the server: fights against the bell cost tickets, improve the player's
 * best damage and win boxes that each member can open. Tickets and opened boxes belong to the
 * player, while the won boxes are the guild's and come from `trialBoxes`. When a fight ends, it is
 * checked first, then the ticket is taken and the refill planned, and only then are damage, boxes
 * and pay recorded.
 */
import {
  dayNumber,
  grant,
  increaseCounter,
  isIntegerWithin,
  isOpen,
  multiplyAmounts,
  onlineJob,
  type Player,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
  shortProfileOf,
  showReward,
} from "#rules";
import { amountOf } from "../../currenciesAndMaterials";
import { checkSingleTargetDamage } from "../Battle/cheatChecks";
import { guildIdOf, guildOf, membersOf, requireGuild, sendPlayerGuildData } from "../Guild/guilds";
import { nextTicketAt, takeTicket, trialStateOf } from "../Guild/memberTrialState";
import { TRIAL_FIGHT, TRIAL_TICKETS, TrialBox, trialBoxKinds } from "../Guild/trialBalance";
import { bestOf, boxesOf, boxInfo, countBoxes, earnBoxes } from "../Guild/trialBoxes";
import { rankPlayers, rankRow } from "../Rank/leaderboards";

/** Also for a lost fight, but not if the player leaves it. */
const FIGHT_PAY = [amountOf("merit", 10)];

/**
 * Rounds up, so that the client never expects a ticket before it is there: 1,500 ms become 2
 * seconds. A time of 0 means that there is nothing to wait for and leaves the field out.
 */
const seconds = (time: number) => (time > 0 ? Math.ceil(time / SECOND_MS) : undefined);

/** The player's guild data contains the number of tickets. */
const refill = onlineJob("GuildBoss.refill", (player) => {
  if (guildIdOf(player) !== 0) sendPlayerGuildData(player);
  // Plans the next refill in turn, also for a player without a guild. The chain ends once no
  // ticket is missing.
  awaitTicket(player);
});

function awaitTicket(player: Player) {
  const at = nextTicketAt(player);
  if (at > 0) refill.plan(player, at);
}

function openedOf(player: Player) {
  const { opened } = trialStateOf(player);
  return { nBoxRewardTimes: opened[TrialBox.Normal], hBoxRewardTimes: opened[TrialBox.High] };
}

export default rules({
  Login_PlayerDataFinished: awaitTicket,

  newDay(player) {
    // Only the opened boxes start again. Tickets and best damage outlast the day.
    trialStateOf(player).opened = { [TrialBox.Normal]: 0, [TrialBox.High]: 0 };
  },

  customLeaderboards: {
    GuildCopyDamage(player) {
      const guildId = guildIdOf(player);
      // Everyone outside the guild scores 0, and a player without a guild gets an empty board.
      const rows = guildId
        ? rankPlayers(player.realm, (one) => (guildIdOf(one) === guildId ? bestOf(one) : 0))
        : [];
      const own = rows.find((row) => row.player === player);
      return { rankData: rows.map((row) => rankRow(row)), myRankData: own && rankRow(own) };
    },
  },

  Guild_GuildBossInfo(player) {
    requireGuild(player);
    const { best, tickets, refilledAt } = trialStateOf(player);
    return {
      bossMaxDamage: best,
      bossTimes: tickets,
      ...openedOf(player),
      bossTimesRefresh: seconds(refilledAt),
      bossTimesNextRefresh: seconds(nextTicketAt(player)),
    };
  },

  Guild_EndGuildBoss(player, { battleTime, score }) {
    requireGuild(player);
    requireOpen(player, "GuildBoss");
    if (trialStateOf(player).tickets <= 0) refuse("Guild_BossTimesDone", TRIAL_TICKETS.hours);
    // Must come before the score is used, because recording won boxes converts it to a BigInt,
    // which throws on fractions.
    if (!isIntegerWithin(score, 0, Number.MAX_SAFE_INTEGER)) refuse("ParamError");
    checkSingleTargetDamage(player, score, player.row("t_fight", TRIAL_FIGHT), battleTime);
    // All refusals come before this, so a rejected fight costs no ticket.
    takeTicket(player);
    awaitTicket(player);
    const state = trialStateOf(player);
    state.best = Math.max(state.best, score);
    increaseCounter(player, "GuildBoss");
    if (earnBoxes(player, score)) {
      // Computed once and sent to all members, and only when the guild's boxes have changed.
      const info = boxInfo(player.realm, guildIdOf(player));
      for (const member of membersOf(player.realm, guildIdOf(player)))
        member.push("Guild_GuildBossBoxInfo", info);
    }
    return {
      challengeCount: state.tickets,
      bossMaxDamage: state.best,
      bossTimesRefresh: seconds(state.refilledAt),
      bossTimesNextRefresh: seconds(nextTicketAt(player)),
      reward: grant(player, FIGHT_PAY, "Guild_GuildBossReward"),
    };
  },

  Guild_GuildGetBoxInfo(player) {
    requireGuild(player);
    return boxInfo(player.realm, guildIdOf(player));
  },

  Guild_GuildBossRewared(player, { type }) {
    const guild = requireGuild(player);
    const kind = trialBoxKinds.find(({ id }) => id === type) ?? refuse("ParamError");
    // Compares calendar days, not 24 hours: who joins shortly before midnight can open boxes
    // shortly after it.
    if (dayNumber(guild.members[player.id].joined) === dayNumber(player.now())) refuse("Guild_ForbidBox");
    const { normalBoxMax, highBoxMax } = player.row("t_Faction", guild.level);
    const max = kind.id === TrialBox.High ? highBoxMax : normalBoxMax;
    const { opened } = trialStateOf(player);
    if (opened[kind.id] >= max) refuse("Guild_boxRewardTimesError");
    const won = countBoxes(boxesOf(player.realm, guildIdOf(player)), kind.id);
    // Opens all that the player may still open. Boxes aren't used up, so each member can open the
    // same ones. With 7 won, a limit of 4 and 1 already opened, this is 3, and if the guild has
    // won only 1 so far, it is 0 and refused.
    const count = Math.min(won, max) - opened[kind.id];
    if (count <= 0) refuse("Guild_boxInexistence");
    opened[kind.id] += count;
    // Only the high box has a `later` reward; the normal one falls back to `reward` even with the
    // second tree unlocked.
    const content = (isOpen(player, "GuildScience_High") && kind.later) || kind.reward;
    showReward(player, grant(player, multiplyAmounts(content, count), "Guild_GuildBossBoxReward"));
    return openedOf(player);
  },

  commands: {
    GuildBossBoxAdd(player, { value1 }) {
      if (!guildOf(player)) return "请先加入宗门";
      const kind = value1 === TrialBox.High ? TrialBox.High : TrialBox.Normal;
      // Goes into the guild's stored list without a message to the members, who see it when they
      // next ask for the boxes.
      boxesOf(player.realm, guildIdOf(player)).push({
        name: shortProfileOf(player).name,
        score: "0",
        sec: player.nowInSeconds(),
        box: [{ boxId: kind, boxCount: 1 }],
      });
      return undefined;
    },
  },
});
