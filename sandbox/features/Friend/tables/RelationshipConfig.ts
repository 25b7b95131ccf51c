import { RelationshipType } from "../../../../src/GamePackage/Configs/GameDefType/RelationshipType";

/**
 * Hearts that a player can collect per day: the `count` of the first row whose `level` is above the player's level.
 * Without such a row it is 30.
 */
export default {
  [RelationshipType.GotHeart]: {
    1: { level: 60, count: 10 },
    2: { level: 100, count: 20 },
  },
};
