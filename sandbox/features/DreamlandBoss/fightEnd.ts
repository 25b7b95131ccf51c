/** Rewards, and the next boss's level. */
import {
  chapterOfBot,
  clamp,
  dayNumber,
  grant,
  isOpen,
  measure,
  mergeAmounts,
  type Player,
  pushUntilReceived,
  type Realm,
  type ResourceAmount,
  resEntries,
  storedState,
} from "#rules";
import { damageAt } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { sendMail } from "../Email/rules";
import { guildIdOf, membersOf } from "../Guild/guilds";
import { AVERAGE_BOT_SECONDS, levelFor, levels, MIN_PARTICIPANTS, PAY } from "./dreamlandBossBalance";
import {
  botParticipants,
  dreamlandStates,
  nextPeriod,
  type Period,
  periodId,
  type Score,
} from "./fightTimesAndBots";
import { DREAM_MAIL } from "./rows/t_Mail";

/** Per guild: two per day for thirty days, about as long as the mails that open them are kept. */
const MAX_RANKINGS = 60;

type DreamlandState = ReturnType<typeof dreamlandStates>;

const chapterNow = (player: Player) =>
  Math.max(1, player.isBot ? chapterOfBot(player) : measure(player, "ChapterPass"));

/** What the guild's members can defeat together. */
function firstLevel(realm: Realm, guildId: number) {
  const damages = membersOf(realm, guildId).map((member) => damageAt(chapterNow(member)));
  return levelFor(0.6 * AVERAGE_BOT_SECONDS * damages.reduce((sum, damage) => sum + damage, 0));
}

/**
 * First settles a fight that is over. The boss's level rises on the day after it was defeated, and falls after a day on
 * which the guild has fought it but removed less than half of its HP.
 */
export function dreamlandStateOf(realm: Realm, guildId: number): DreamlandState {
  const state = dreamlandStates(realm, guildId);
  const period = nextPeriod(realm);
  if (state.hardLv === 0) state.hardLv = firstLevel(realm, guildId);
  if (state.period !== period.id) {
    if (state.applied.length > 0) settle(realm, guildId, state);
    Object.assign(state, { period: period.id, start: period.start, applied: [], scores: {}, reported: [] });
  }
  const today = dayNumber(realm.now());
  if (state.day !== today) {
    const change = state.broken >= 1 ? 1 : state.broken > 0 && state.broken < 0.5 ? -1 : 0;
    Object.assign(state, { day: today, broken: 0, hardLv: clamp(state.hardLv + change, 1, levels.length) });
  }
  return state;
}

const healthOf = ({ hardLv }: DreamlandState) => levels[hardLv - 1].healthValue;

/** By the guild's real players, in ten-thousandths. */
export const removedHpShare = (state: DreamlandState) =>
  Math.floor((10_000 * Object.values(state.scores).reduce((sum, score) => sum + score, 0)) / healthOf(state));

function settle(realm: Realm, guildId: number, state: DreamlandState) {
  const period = { id: state.period, doors: state.start, start: state.start } as Period;
  const bots = botParticipants(realm, guildId, period).map(({ player, score }) => ({
    id: player.id,
    value: score,
  }));
  const real = Object.entries(state.scores).map(([id, value]) => ({ id: Number(id), value }));
  const hasFought = bots.length + state.applied.length >= MIN_PARTICIPANTS;
  const rows = hasFought ? [...bots, ...real].sort((a, b) => b.value - a.value) : [];
  const broken = rows.reduce((sum, { value }) => sum + value, 0) / healthOf(state);
  const isFirstKill = broken >= 1 && state.hardLv > state.best;
  state.past = [...state.past, { period: state.period, rows }].slice(-MAX_RANKINGS);
  state.broken = Math.max(state.broken, broken);
  if (isFirstKill) state.best = state.hardLv;
  // Players who have left the guild since the fight get their rewards, too.
  for (const player of realm.players.filter(({ id }) => state.applied.includes(id)))
    payOut(player, rows, isFirstKill, state, guildIdOf(player) === guildId);
}

const lastPaidFight = storedState("DreamlandBoss.paid", () => ({ day: 0 }));

function payOut(
  player: Player,
  rows: Score[],
  isFirstKill: boolean,
  { period, start }: DreamlandState,
  isMember: boolean,
) {
  const index = rows.findIndex(({ id }) => id === player.id);
  const hasFought = index >= 0;
  const isFirstOfDay = hasFought && lastPaidFight(player).day !== dayNumber(start);
  if (isFirstOfDay) lastPaidFight(player).day = dayNumber(start);
  const resourcesFor = ({ merit, manuals }: { merit: number; manuals: number }): ResourceAmount[] => [
    amountOf("merit", merit),
    ...(isFirstOfDay && isOpen(player, "GuildScience_High") ? [amountOf("manuals", manuals)] : []),
  ];
  const pay = {
    killReward: hasFought && isFirstKill ? resourcesFor(PAY.kill) : [],
    rankReward: hasFought ? resourcesFor(PAY.ranks[Math.min(index, PAY.ranks.length - 1)]) : [],
    joinReward: hasFought ? resourcesFor(PAY.join) : [],
    applyReward: PAY.apply,
  };
  const all = mergeAmounts(Object.values(pay).flat());
  if (player.hasSession && isMember) player.push("Guild_GuildBossLimitEnd", {});
  // A player who has closed the game still has a session. Their mail also opens the ranking, which they have missed.
  if (player.isConnected && isMember) {
    grant(player, all, "Guild_GuildBossLimitRankReward");
    pushUntilReceived(player, "Guild_GuildBossLimitKillReward", {
      killReward: resEntries(pay.killReward),
      rankReward: resEntries(pay.rankReward),
      joinReward: resEntries(pay.joinReward),
      applyReward: resEntries(pay.applyReward),
    });
    return;
  }
  const status = period === periodId(dayNumber(start), 4) ? 4 : 7;
  sendMail(player, {
    template: DREAM_MAIL,
    params: [dayNumber(start), status, start],
    reward: all,
    reason: "Guild_GuildBossLimitRankReward",
  });
}
