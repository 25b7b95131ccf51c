import {
  dayOf,
  did,
  faceOf,
  grant,
  isOpen,
  isWithin,
  onAgenda,
  type Player,
  refuse,
  requireOpen,
  rules,
  SECOND,
  scaled,
  showReward,
} from "#rules";
import { amountOf } from "../../catalogue";
import { checkBlows } from "../Battle/strength";
import { Box, boxes, TICKETS, TRIAL_FIGHT } from "../Guild/bell";
import { guildOf, homeOf, membersOf, needGuild, tellPlayer } from "../Guild/guilds";
import { nextTicketAt, takeTicket, trialOf } from "../Guild/tickets";
import { bestOf, boxesOf, boxInfo, bringBoxes, countBoxes } from "../Guild/trial";
import { rowOf, standings } from "../Rank/boards";

/** For each fight, however it ends. */
const FIGHT_PAY = [amountOf("merit", 10)];

const seconds = (time: number) => (time > 0 ? Math.ceil(time / SECOND) : undefined);

/** A ticket has come back: the player hears it, who may have found another guild since the last one was spent. */
const refill = onAgenda("GuildBoss.refill", (player) => {
  if (homeOf(player) !== 0) tellPlayer(player);
  awaitTicket(player);
});

function awaitTicket(player: Player) {
  const at = nextTicketAt(player);
  if (at > 0) refill.plan(player, at);
}

function openedOf(player: Player) {
  const { opened } = trialOf(player);
  return { nBoxRewardTimes: opened[Box.Normal], hBoxRewardTimes: opened[Box.High] };
}

export default rules({
  Login_PlayerDataFinished: awaitTicket,

  newDay(player) {
    trialOf(player).opened = { [Box.Normal]: 0, [Box.High]: 0 };
  },

  rankings: {
    /** Only those of one's own guild. */
    GuildCopyDamage(player) {
      const home = homeOf(player);
      const rows = home ? standings(player.realm, (one) => (homeOf(one) === home ? bestOf(one) : 0)) : [];
      const own = rows.find((row) => row.player === player);
      return { rankData: rows.map(rowOf), myRankData: own && rowOf(own) };
    },
  },

  Guild_GuildBossInfo(player) {
    needGuild(player);
    const { best, tickets, refilledAt } = trialOf(player);
    return {
      bossMaxDamage: best,
      bossTimes: tickets,
      ...openedOf(player),
      bossTimesRefresh: seconds(refilledAt),
      bossTimesNextRefresh: seconds(nextTicketAt(player)),
    };
  },

  Guild_EndGuildBoss(player, { battleTime, score }) {
    needGuild(player);
    requireOpen(player, "GuildBoss");
    if (trialOf(player).tickets <= 0) refuse("Guild_BossTimesDone", TICKETS.hours);
    if (!isWithin(score, 0, Number.MAX_SAFE_INTEGER)) refuse("ParamError");
    checkBlows(player, score, player.row("t_fight", TRIAL_FIGHT), battleTime);
    takeTicket(player);
    awaitTicket(player);
    const state = trialOf(player);
    state.best = Math.max(state.best, score);
    did(player, "GuildBoss");
    if (bringBoxes(player, score)) {
      const info = boxInfo(player.realm, homeOf(player));
      for (const member of membersOf(player.realm, homeOf(player)))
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
    needGuild(player);
    return boxInfo(player.realm, homeOf(player));
  },

  Guild_GuildBossRewared(player, { type }) {
    const guild = needGuild(player);
    const kind = boxes.find(({ id }) => id === type) ?? refuse("ParamError");
    if (dayOf(guild.members[player.id].joined) === dayOf(player.now())) refuse("Guild_ForbidBox");
    const { normalBoxMax, highBoxMax } = player.row("t_Faction", guild.level);
    const most = kind.id === Box.High ? highBoxMax : normalBoxMax;
    const { opened } = trialOf(player);
    if (opened[kind.id] >= most) refuse("Guild_boxRewardTimesError");
    const there = countBoxes(boxesOf(player.realm, homeOf(player)), kind.id);
    const count = Math.min(there, most) - opened[kind.id];
    if (count <= 0) refuse("Guild_boxInexistence");
    opened[kind.id] += count;
    const content = (isOpen(player, "GuildScience_High") && kind.later) || kind.reward;
    showReward(player, grant(player, scaled(content, count), "Guild_GuildBossBoxReward"));
    return openedOf(player);
  },

  commands: {
    /** Boxes for the guild, as if the player had brought them. */
    GuildBossBoxAdd(player, { value1 }) {
      if (!guildOf(player)) return "请先加入宗门";
      const kind = value1 === Box.High ? Box.High : Box.Normal;
      boxesOf(player.realm, homeOf(player)).push({
        name: faceOf(player).name,
        score: "0",
        sec: player.second(),
        box: [{ boxId: kind, boxCount: 1 }],
      });
      return undefined;
    },
  },
});
