import { drawn, type Picture } from "../../art/Picture";
import { icon } from "../../art/skin/icons";
import { suits } from "./suits";

export const files: Record<string, Picture> = Object.fromEntries(
  suits.map((suit) => [`Icon/Emblem/${suit.icon}.png`, drawn(72, 72, () => icon(suit.icon, 72))]),
);
