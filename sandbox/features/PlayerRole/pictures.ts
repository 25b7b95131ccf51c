/*
 * Gathers the drawings for the hero and training screens under two kinds of keys: bare names in
 * `pictures`, and image paths in `files`. The paths are derived from the attribute ids and from
 * the `model`, `icon` and `token` of the entries in `heroes`, so a new hero gets its images
 * without a change here.
 */
import { portraits } from "../../art/portraits";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { stageScene } from "../../art/scenery/screenBackgrounds";
import { icon, twoColorIcon } from "../../art/skin/icons";
import { box, COLOR, disc, line, paint, verticalGradient } from "../../art/svg";
import { attributeIconNames } from "../Shared/attributeIcons";
import { heroes } from "./heroes";
import { trainingPictures } from "./trainingArt";

const IVORY = ["#FFFDF2", "#EBD2A0"] as const;
const lacquer = verticalGradient(COLOR.cinnabar, COLOR.cinnabarDark);

export const pictures: Record<string, SvgPicture> = {
  ...trainingPictures,
  stageSeal: sharpPicture(
    72,
    32,
    () => box(72, 32, 1, 8, paint(lacquer)) + box(72, 32, 4, 5, paint("none", COLOR.bronzeLight, 1)),
    [12, 12, 12, 12],
  ),
  battleMark: sharpPicture(36, 36, () => disc(18, 18, 16, paint(verticalGradient("#4FB09C", "#277A6D")))),
  bonusPointer: sharpPicture(
    20,
    12,
    () => `<path d="M1 0L10 10L19 0Z" fill="${COLOR.night}"/>${line("M1 2L10 10L19 2", COLOR.bronze, 2)}`,
  ),
};

/**
 * The names must agree with the `icon` values in the rows of `t_item` and `t_skill`. The first
 * hero yields `Icon/heroCard/jianke.png`, `Icon/skill/fluffy-swirl.png` and
 * `Icon/item/bandana.png`. A portrait must exist as `portrait_` plus the model, and heroes with
 * the same token would share one file.
 */
export const files: Record<string, SvgPicture> = {
  "Bg/PlayerRoleBg.png": { width: 616, height: 344, scale: 1.5, svg: () => stageScene(616, 344) },
  ...Object.fromEntries(
    attributeIconNames.flatMap(([id, name]) => [
      [`Icon/effect/${id}.png`, sharpPicture(80, 80, () => icon(name, 80))],
      [`Icon/effect180/${id}.png`, pictureWithScale(180, 180, () => icon(name, 180), 1)],
    ]),
  ),
  ...Object.fromEntries(
    heroes.flatMap(({ model, icon: sign, token }) => [
      [`Icon/heroCard/${model}.png`, portraits[`portrait_${model}`]],
      [`Icon/skill/${sign}.png`, sharpPicture(80, 80, () => twoColorIcon(sign, 80, IVORY))],
      [`Icon/item/${token}.png`, sharpPicture(80, 80, () => twoColorIcon(token, 80, IVORY))],
    ]),
  ),
};
