import { monsters } from "../monsters";
import { normalAttack } from "../skills";

/** One attack for all monsters of a kind. */
export default monsters
  .filter(({ rank }) => rank === "common")
  .map(({ attack, element }) => normalAttack(attack, element));
