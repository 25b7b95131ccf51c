import { RelationshipType } from "../../../../src/GamePackage/Configs/GameDefType/RelationshipType";

/** How many hearts a day may be collected below a level; 30 from the last one on. */
export default {
  [RelationshipType.GotHeart]: {
    1: { level: 60, count: 10 },
    2: { level: 100, count: 20 },
  },
};
