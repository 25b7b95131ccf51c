/** Players can't get these avatars. */
import { type Figure, figureMarkup } from "../../art/figures/figure";
import { type HeadStyle, STYLES, type Style } from "../../art/figures/heads";
import { hero } from "../../art/figures/humans";
import { sharpPicture } from "../../art/SvgPicture";
import { disc, mix, scaled, verticalGradient } from "../../art/svg";
import { BOTS_PER_REALM, oneTo } from "../../balance";

/** The ids are above those of the players' avatars. */
export const botAvatarId = (place: number) => 100 + place;

export const botAvatars = oneTo(BOTS_PER_REALM).map((place) => ({
  id: botAvatarId(place),
  icon: `face_fellow${place}`,
  place,
}));

const styles = Object.keys(STYLES) as HeadStyle[];
const isWomans = (style: HeadStyle) => !!(STYLES[style] as Style).isWomans;

/** The lengths of these lists have no common divisor, so every avatar has a different combination. */
const HAIRS = ["#33262F", "#7A3A22", "#3C4468", "#B8793A", "#6A3A66", "#8C8A96", "#2C5450"];
const BACKGROUNDS = [
  "#E9A46A",
  "#7FB2D8",
  "#E58F9E",
  "#9CC878",
  "#B49BE0",
  "#EBCB62",
  "#6CC4B8",
  "#D9826A",
  "#C9CDC2",
];
const ROBES = ["#2C6E86", "#C04A62", "#56744A", "#7A52B0", "#C9862E", "#343A5A", "#D8D2E6", "#8A2430"];

/** Even places are women, as for the bots' names. */
export function botAvatarArt(place: number) {
  const pick = <Choice>(choices: Choice[], step = place) => choices[step % choices.length];
  const ofSex = styles.filter((style) => isWomans(style) === (place % 2 === 0));
  const figure = () =>
    hero({
      style: pick(ofSex, place >> 1),
      hair: pick(HAIRS),
      robe: pick(ROBES, place + 3),
      sash: pick(ROBES),
    });
  return avatarPicture(figure, pick(BACKGROUNDS));
}

export const avatarPicture = (figure: () => Figure, background: string) =>
  sharpPicture(
    72,
    72,
    () => `<clipPath id="face">${disc(36, 36, 36, "")}</clipPath><g clip-path="url(#face)">
      ${disc(36, 36, 36, `fill="${verticalGradient(mix(background, "#FFFFFF", 0.55), background)}"`)}
      ${scaled(35, 120, 0.52, figureMarkup(figure()))}</g>`,
  );
