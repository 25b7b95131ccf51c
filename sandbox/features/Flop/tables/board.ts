/*
 * Builds the four tables of the card flip game from its prize lists. The grand prizes are also
 * checked while this loads, so limits that are too low stop the program at once.
 */
import { TOKEN } from "../../EventParts/drawTokens";
import { bigRewards, smallPrizes, stages } from "../cardFlipPrizes";

const VARIANT = 1;

/**
 * The id is made of the group and the place in it: the second prize of the third group gets 10 * 3
 * + 1 + 1 = 32. An eleventh prize in a group would get the id of the next group's first.
 */
const groups = bigRewards.map((rows, group) =>
  rows.map(([reward, limit], i) => ({
    id: 10 * (group + 1) + i + 1,
    moduleId: VARIANT,
    reward: [reward],
    limit,
    floor: group + 1,
    sort: i + 1,
  })),
);

// Every layer of cards needs a grand prize that can still be chosen, or the player can't continue.
const total = groups.flat().reduce((sum, { limit }) => sum + limit, 0);
// On layer n the player has already won n - 1 grand prizes, so the floors open by then must allow
// at least n. Limits of 2 on floor 1 and 1 on floor 2 are enough for layer 3.
for (let layer = 1; layer <= total; layer++) {
  const choices = groups.flat().filter(({ floor }) => floor <= layer);
  if (choices.reduce((sum, { limit }) => sum + limit, 0) < layer)
    throw new Error(
      `card flip: layer ${layer} may have no grand prize left to choose; raise the limits in cardFlipPrizes.ts`,
    );
}

export const t_Flop = {
  [VARIANT]: Object.fromEntries(
    groups.map(
      (rows, group) => [group + 1, Object.fromEntries(rows.map((row) => [row.id, row] as const))] as const,
    ),
  ),
};

export const t_FlopReward = {
  [VARIANT]: Object.fromEntries(
    stages.map(([times, reward], i) => [i + 1, { times, reward: [reward] }] as const),
  ),
};

export const t_FlopLottery = {
  [VARIANT]: Object.fromEntries(
    smallPrizes.map((reward, i) => [i + 1, { id: i + 1, reward: [reward], weight: 1 }] as const),
  ),
};

export const t_FlopConst = { 0: { itemId: TOKEN.flip } };
