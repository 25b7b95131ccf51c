/*
 * Answers the client's requests about the Dreamland fight: sign-up, loading the other
 * participants, reporting damage and reading rankings. The state of each guild is reached through
 * dreamlandStateOf, and nextPeriod decides which fight a request concerns; it moves on only when
 * the grace period is over. A sign-up sets the alarm that later settles the fight for the guilds.
 * Separately, a job for each online player posts a chat message when the entrance opens and then
 * plans its own next run.
 */
import {
  ChatTypeI,
  earnedSince,
  isIntegerWithin,
  isOpen,
  isResentReport,
  onlineJob,
  type Player,
  type Realm,
  refuse,
  requireOpen,
  rules,
  setAlarm,
} from "#rules";
import { checkSingleTargetDamage } from "../Battle/cheatChecks";
import { visibleSideOf } from "../Battle/duels";
import { explainLateReport } from "../Battle/unreadDuelResults";
import { deliver, newMessage } from "../Chat/messages";
import { guildIdOf, guildOf, membersOf } from "../Guild/guilds";
import { rankRow } from "../Rank/leaderboards";
import { DREAM_FIGHT, MIN_PARTICIPANTS } from "./dreamlandBossBalance";
import { dreamlandStateOf, removedHpShare } from "./fightEnd";
import {
  botParticipants,
  dreamlandStates,
  GRACE_MS,
  nextPeriod,
  periodId,
  testPeriod,
} from "./fightTimesAndBots";

const SETTLE = "DreamlandBoss.settle";
/** A fight started by a tester begins after this many seconds, and lasts as long. */
const TEST_PERIOD_SECONDS = 60;

const requireGuildId = (player: Player) => guildIdOf(player) || refuse("Guild_GuildBossLimitNotInGuild");

/**
 * Real members come from the stored sign-ups, bots are worked out anew from their repeatable dice.
 * Someone who signed up but has left the guild isn't listed.
 */
function participantsOf(realm: Realm, guildId: number) {
  const { applied } = dreamlandStateOf(realm, guildId);
  const bots = botParticipants(realm, guildId, nextPeriod(realm)).map(({ player }) => player);
  return [...membersOf(realm, guildId).filter(({ id }) => applied.includes(id)), ...bots];
}

/** A player who has changed guilds fights only for the new one. */
function signUp(player: Player) {
  const { realm, id } = player;
  const ownGuildId = requireGuildId(player);
  // Keeps the player in at most one guild's list, which guildFoughtFor relies on when it takes the
  // first match.
  for (const guildId of dreamlandStates.ids(realm)) {
    const state = dreamlandStateOf(realm, guildId);
    if (guildId !== ownGuildId) state.applied = state.applied.filter((one) => one !== id);
  }
  const { applied } = dreamlandStateOf(realm, ownGuildId);
  // The test command calls this without the check for a repeated sign-up, so duplicates are
  // prevented here too.
  if (!applied.includes(id)) applied.push(id);
  // For a fight that ends at 12:40:00 the alarm is due at 12:40:45, the very moment from which
  // nextPeriod returns the following fight.
  setAlarm(player.realm, SETTLE, nextPeriod(player.realm).end + GRACE_MS);
}

/**
 * Even if the player has left the guild during the fight. Undefined if the client resends a report of an earlier fight,
 * which is already settled.
 */
function guildFoughtFor(player: Player) {
  const all = dreamlandStates.ids(player.realm);
  const guildId = all.find((id) => dreamlandStateOf(player.realm, id).applied.includes(player.id));
  // Damage earned at 12:38 but resent at 21:05 is older than the evening's start, so it isn't
  // credited to the evening fight even if the player has signed up for that.
  const isOld = isResentReport(player) && earnedSince(player) < nextPeriod(player.realm).start;
  return isOld ? undefined : guildId;
}

/** Players who have left the guild for which they fought still see its ranking. */
function boardOf(player: Player, period: number) {
  const boardsIn = (guildId: number) =>
    dreamlandStateOf(player.realm, guildId).past.filter((board) => board.period === period);
  const all = dreamlandStates.ids(player.realm).flatMap(boardsIn);
  const ownGuildId = guildIdOf(player);
  // A board that lists the player wins over the one of their present guild. Without either, the
  // ranking stays empty.
  return (
    all.find(({ rows }) => rows.some(({ id }) => id === player.id)) ??
    (ownGuildId ? boardsIn(ownGuildId)[0] : undefined)
  );
}

/**
 * When the entrance opens, the guild's leader posts a chat message that leads there. The leader gets it from another
 * member, because clients skip the server's copies of the player's own messages.
 */
const entranceNotice = onlineJob("DreamlandBoss.doors", (player) => {
  const { doors: opened, end } = nextPeriod(player.realm);
  // The job also runs when a fight is settled. By then nextPeriod returns a fight whose entrance
  // is still closed, so nothing is posted.
  const areOpen = opened <= player.now() && player.now() < end;
  const others = membersOf(player.realm, guildIdOf(player)).filter((member) => member !== player);
  // Another member speaks if the leader is this player or can't be found. A guild without other
  // members gets no message.
  const speaker = others.find(({ id }) => id === guildOf(player)?.leaderId) ?? others[0];
  if (areOpen && speaker && isOpen(player, "DreamlandBoss"))
    deliver([player], { ...newMessage(speaker, ChatTypeI.Guild), content: "幻境门开了", shareType: 5 });
  // Outside the condition, because without a new plan the notices would stop after the first run
  // that posts nothing.
  planEntranceNotice(player);
});

function planEntranceNotice(player: Player) {
  const { doors: opens, end } = nextPeriod(player.realm);
  // Before the opening, the next run is at the opening; from then on, it is at the settlement,
  // which in turn plans the following opening. A player who logs in while the entrance is open
  // therefore gets no message for that fight.
  entranceNotice.plan(player, opens > player.now() ? opens : end + GRACE_MS);
}

export default rules({
  Login_PlayerDataFinished: planEntranceNotice,

  realmAlarms: {
    [SETTLE](realm) {
      // The result is dropped: the call matters for its effect, as dreamlandStateOf settles a
      // fight that is over.
      for (const guildId of dreamlandStates.ids(realm)) dreamlandStateOf(realm, guildId);
    },
  },

  Guild_GetBossLimitInfo(player) {
    const ownGuildId = guildIdOf(player);
    if (!ownGuildId) return {};
    const state = dreamlandStateOf(player.realm, ownGuildId);
    return {
      hardLv: state.hardLv,
      hpPercent: removedHpShare(state),
      applyCount: participantsOf(player.realm, ownGuildId).length,
      bossLimitStatus: nextPeriod(player.realm).status,
      applyStatus: state.applied.includes(player.id),
      isJoin: state.reported.includes(player.id),
    };
  },

  Guild_BossLimitApply(player) {
    requireOpen(player, "DreamlandBoss");
    if (dreamlandStateOf(player.realm, requireGuildId(player)).applied.includes(player.id))
      refuse("Guild_GuildBossLimitRepetApply");
    // From the start until the settlement nextPeriod still returns the running fight, so sign-ups
    // for the next one have to wait until then.
    if (player.now() >= nextPeriod(player.realm).start) refuse("Guild_GuildBossLimitApplyNotInTime");
    signUp(player);
    return {};
  },

  Guild_BossLimitBattleInfos(player) {
    const { realm } = player;
    const ownGuildId = requireGuildId(player);
    const { applied, reported } = dreamlandStateOf(realm, ownGuildId);
    const { doors: opens, end } = nextPeriod(realm);
    if (!applied.includes(player.id)) refuse("Guild_GuildBossLimitNotAllpy");
    if (player.now() < opens || player.now() >= end || reported.includes(player.id))
      refuse("Guild_GuildBossLimitNotInActivity");
    const all = participantsOf(realm, ownGuildId);
    // The minimum counts bots and the player, who is taken out only afterwards.
    if (all.length < MIN_PARTICIPANTS) refuse("Guild_GuildBossLimitAllpyFallShort");
    return { battleInfo: { battleInfos: all.filter((one) => one !== player).map(visibleSideOf) } };
  },

  Guild_BossLimitSync(player, { score, isRunning }) {
    const { realm } = player;
    const guildId = guildFoughtFor(player);
    // Either the player hasn't signed up, or the report belongs to an earlier fight. A late report
    // that can be explained gets an empty answer instead of an error.
    if (!guildId)
      return explainLateReport(player, "dream_late") ? {} : refuse("Guild_GuildBossLimitNotAllpy");
    const state = dreamlandStateOf(realm, guildId);
    // The end needs no check: once the grace period is over, nextPeriod returns a fight whose
    // start lies ahead.
    if (player.now() < nextPeriod(realm).start) refuse("Guild_GuildBossLimitNotInActivity");
    if (!isIntegerWithin(score, 0, Number.MAX_SAFE_INTEGER)) refuse("ParamError");
    // After the final report, repeats skip this block and just get the present state, so resending
    // changes nothing.
    if (!state.reported.includes(player.id)) {
      const before = state.scores[player.id] ?? 0;
      // Only the increase is checked: with 500 stored, a report of 800 is checked as 300.
      if (score > before) checkSingleTargetDamage(player, score - before, player.row("t_fight", DREAM_FIGHT));
      // A player who had to start the fight again keeps the higher damage.
      state.scores[player.id] = Math.max(before, score);
      // Leaves the member free to report again; the damage stored so far counts even if no final
      // report follows.
      if (isRunning) return {};
      state.reported.push(player.id);
      // Computed after the new score is stored, so the members see its effect.
      const broken = { score: removedHpShare(state), syncPlayerId: player.id };
      for (const member of membersOf(realm, guildId)) member.push("Guild_GuildBossLimitSync", broken);
    }
    return { bossLimitInfo: { hardLv: state.hardLv, hpPercent: removedHpShare(state) } };
  },

  // Despite its name, week holds a day number: 20000 with status 7 gives period 200001, with
  // status 4 it gives 200000. If it is left out, the guild's newest board is shown.
  Guild_BossLimitBattleRankData(player, { week, bossLimitStatus = 4 }) {
    const board =
      week === undefined
        ? dreamlandStateOf(player.realm, requireGuildId(player)).past.at(-1)
        : boardOf(player, periodId(week, bossLimitStatus));
    // The rank comes from the stored position. If the second of three players no longer exists,
    // the others keep ranks 1 and 3.
    const rankData = (board?.rows ?? []).flatMap(({ id, value }, index) => {
      const who = player.realm.players.find((one) => one.id === id);
      return who ? rankRow({ player: who, value, rank: index + 1 }) : [];
    });
    return { rankData, myRankData: rankData.find(({ id }) => id === player.id) };
  },

  commands: {
    /** 0 opens the entrance now for a short fight; 1 signs up the guild's real players. */
    GuildBossLimitStatus(player, { value1 }) {
      const ownGuildId = guildIdOf(player);
      if (!ownGuildId) return "请先加入宗门";
      // Any value other than 1 starts test fights: the entrance opens now, the fight begins after
      // 60 seconds and ends after 120, and the second entrance opens after 180.
      if (value1 === 1)
        membersOf(player.realm, ownGuildId)
          .filter(({ isBot }) => !isBot)
          .forEach(signUp);
      else Object.assign(testPeriod(player.realm), { at: player.now(), seconds: TEST_PERIOD_SECONDS });
      return undefined;
    },
  },
});
