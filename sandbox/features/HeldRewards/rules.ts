/**
 * Rewards that the player can't use yet, such as materials from the tower or the bounty boss for features that are
 * still locked. After each won chapter, the player gets by mail those that have become useful.
 */
import {
  type GoalGroup,
  grant,
  levelOf,
  measure,
  mergeAmounts,
  type Player,
  partition,
  type ResourceAmount,
  resEntries,
  rules,
  showReward,
  storedState,
} from "#rules";
import {
  firstDropChapter,
  LAST_OPENED_BY_TASK,
  MATERIALS,
  OPENS_ANYWAY_AFTER,
  taskAfter,
} from "../../balance";
import { codesOf } from "../../currenciesAndMaterials";
import { sendMail } from "../Email/rules";
import { REWARD_KEPT_TIP } from "./heldRewardTip";
import { HANDED_OUT } from "./rows/t_Mail";

const heldRewards = storedState("Storehouse", () => ({ kept: resEntries([]) }));

const unlockChapters = new Map(
  MATERIALS.flatMap((material) => codesOf(material).map((code) => [code, firstDropChapter(material)])),
);

export function canUse(player: Player, { code }: ResourceAmount) {
  // Elixirs can only be used from a certain player level on.
  if (levelOf(player) < (player.tables.t_InternalDan[code]?.limitLv ?? 0)) return false;
  const chapter = unlockChapters.get(code) ?? 0;
  const won = measure(player, "ChapterPass");
  if (chapter > LAST_OPENED_BY_TASK) return won >= chapter;
  return won >= chapter + OPENS_ANYWAY_AFTER || measure(player, "MainTask") >= taskAfter(chapter);
}

export function keepUnusable(player: Player, reward: readonly ResourceAmount[]) {
  const [useful, early] = partition(reward, (resource) => canUse(player, resource));
  if (early.length > 0)
    heldRewards(player).kept = resEntries(mergeAmounts([...heldRewards(player).kept, ...early]));
  return [useful, early];
}

export function giveReward(
  player: Player,
  reward: readonly ResourceAmount[],
  reason: Parameters<typeof grant>[2],
  from?: GoalGroup,
) {
  const [useful, early] = keepUnusable(player, reward);
  showReward(player, grant(player, useful, reason), from, early);
}

/** A toast names what is stored; `giveReward` shows it in its pop-up. Returns the rest. */
export function keepUnusableRewards(player: Player, reward: readonly ResourceAmount[]) {
  const [useful, early] = keepUnusable(player, reward);
  if (early.length > 0) {
    const itemTexts = early.map(({ code, amount }) => `${player.row("t_item", code).name}×${amount}`);
    player.pushAfterReply("Player_TipsNotify", { code: REWARD_KEPT_TIP, paramList: [itemTexts.join("、")] });
  }
  return useful;
}

function handOut(player: Player) {
  const [useful, early] = partition(heldRewards(player).kept, (resource) => canUse(player, resource));
  if (useful.length === 0) return;
  heldRewards(player).kept = early;
  sendMail(player, { template: HANDED_OUT, reward: useful });
}

export default rules({ counterIncreased: { ChapterPassTimes: handOut } });
