import { slots } from "../layout";
import { frontLevels, SmallGame } from "../levels";

/** The table of cards, by layout and slot; `upperIndexs` names the slots whose cards lie over it. */
export const Herbal = { 1: Object.fromEntries(slots.map((slot) => [slot.index, slot])) };

/** The levels of the game that is played on the way in. */
export const SmallGameRewards = {
  [SmallGame.Cards]: Object.fromEntries(frontLevels.map((row) => [row.level, row])),
};

const KINDS = ["ginseng", "lingzhi", "mint", "lotus", "scallop", "conch", "starfish", "snail"];

/** What the cards show, by game and kind. */
export const TravelAtlas = {
  1001: Object.fromEntries(KINDS.map((icon, i) => [i + 1, { id: i + 1, icon }])),
};
