import { table } from "../../../table";
import { ELEMENTS, type Element } from "../skills";

const sounds: Record<Element, string> = {
  hit: "hit",
  fire: "fire",
  ice: "ice",
  wind: "slash",
  thunder: "thunder",
  poison: "critical",
};

/** What a blow sounds like, by its element. */
export default table({
  key: "id",
  rows: ELEMENTS.map((element, i) => ({ id: i + 1, soundRes: sounds[element], volume: 70 })),
});
