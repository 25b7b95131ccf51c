/*
 * Makes one choice box for quality 6 and one for quality 7, with codes 81906 and 81907; each
 * offers all spirits of its quality.
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { itemAmount } from "../../../currenciesAndMaterials";
import { choiceBox } from "../../Bag/boxFormat";
import { SOURCE } from "../../Bag/itemRows";
import { RED, spiritBox, spiritsOf } from "../spirits";

/**
 * Follows the order of the spirit list, so the choices go school by school.
 */
const spirits = (quality: number) => spiritsOf(quality).map(({ id }) => itemAmount(id));

// biome-ignore format: a table
export default [RED - 1, RED].map((quality) =>
  choiceBox(spiritBox(quality), `${quality === RED ? "仙品" : "极品"}战魂自选匣`, quality, "chest", "古寺里供着的魂匣", spirits(quality), { bag: BagType.WarriorSpirit, source: [SOURCE.spiritTrial] }),
);
