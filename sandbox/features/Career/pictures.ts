import { portraits } from "../../art/portraits";
import { careers } from "./careers";

export const files = Object.fromEntries(
  careers.map(({ id, spine }) => [`Icon/career/${id}.png`, portraits[`portrait_${spine}`]]),
);
