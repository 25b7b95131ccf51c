/** On offer for some hours after a chapter or a tower floor is won, each once per player. */
import { ActivityType, grant, measure, type Offer, type Player, showReward, storedState } from "#rules";

const TOWER = 3;

const surprises = storedState("Gift.surprises", () => ({
  given: [] as number[],
  giftMap: {} as Record<number, Records["SurpriseGift"]>,
}));

/** Call it after each win: later calls don't make up for a missed one. */
export function offerSurprises(player: Player) {
  if (player.isBot) return;
  const { given, giftMap } = surprises(player);
  const due = player.rows("t_SurpriseGift").filter(({ id, giftType, desc }) => {
    const won = giftType === TOWER ? measure(player, "Tower") : measure(player, "Chapter") - 1;
    return won === desc && !given.includes(id);
  });
  for (const { id, time } of due) {
    given.push(id);
    giftMap[id] = { id, endStamp: player.nowInSeconds() + time };
  }
  if (due.length > 0) sendSurprises(player);
}

export function surpriseOffer(player: Player, id: number): Offer | undefined {
  const { given, giftMap } = surprises(player);
  if (!given.includes(id)) return undefined;
  const { price, giftItem } = player.row("t_SurpriseGift", id);
  const deliver = () => {
    delete giftMap[id];
    showReward(player, grant(player, giftItem, "Activity_BuySurpriseGift"));
    sendSurprises(player);
  };
  const surprise = giftMap[id];
  const isOver = surprise?.endStamp <= player.nowInSeconds();
  return { price, left: surprise ? 1 : 0, isOver, deliver };
}

export function sendSurprises(player: Player) {
  const { giftMap } = surprises(player);
  player.push("Activity_UpdateData", { type: ActivityType.SurpriseGift, surpriseGift: { giftMap } });
}
