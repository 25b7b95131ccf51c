import { slots } from "../cardLayout";
import { frontLevels, SmallGame } from "../levels";

/** Slots of the card game, by layout and number. */
export const Herbal = { 1: Object.fromEntries(slots.map((slot) => [slot.index, slot])) };

/** For the trial game. */
export const SmallGameRewards = {
  [SmallGame.Cards]: Object.fromEntries(frontLevels.map((row) => [row.level, row])),
};

const KINDS = ["ginseng", "lingzhi", "mint", "lotus", "scallop", "conch", "starfish", "snail"];

/** Pictures on the cards, by game and kind of card. */
export const TravelAtlas = {
  1001: Object.fromEntries(KINDS.map((icon, i) => [i + 1, { id: i + 1, icon }])),
};
