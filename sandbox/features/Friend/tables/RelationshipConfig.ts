import { RelationshipType } from "../../../../src/GamePackage/Configs/GameDefType/RelationshipType";

/** Maximum number of hearts that can be collected per day by players below a level. From the last level on it is 30. */
export default {
  [RelationshipType.GotHeart]: {
    1: { level: 60, count: 10 },
    2: { level: 100, count: 20 },
  },
};
