import type { SpineObj } from "#core";
import { pictures } from "../../Consts/pictures";
import { BindManager } from "../../FMVC/Core/BindManager";
import { Face } from "../../Utils/SpineUtil";
import { showFigure } from "../effectsAndFigures";
import { StarRow } from "./stars";
import { showPicture, Widget } from "./Widget";

/** A character or an object that a stage shows on its pedestal. */
export interface Exhibit {
  name?: string;
  /** Quality, which sets the colour of the pedestal's ring. */
  quality?: number;
  stars?: [earned: number, of: number];
  /** Path of a skeleton, such as "Spine/pet/fox". */
  skeleton?: string;
  /** Animation of the skeleton; "stand" by default. */
  animation?: string;
  /** Scale of the figure, relative to the size that suits a hero. */
  scale?: number;
  /** Picture that floats above the pedestal if there is no `skeleton` to show. */
  icon?: string;
}

/**
 * Scale of a hero if the `FigureStage` has the height `TALL_STAGE`. At other heights the scale changes in proportion.
 */
const HERO_SCALE = 0.57;
const TALL_STAGE = 446;

/** Shows a character or an object on a pedestal, in front of a mountain background. */
export class FigureStage extends Widget<Screens["UIPublic/FigureStage"]> {
  /** The skeleton created by `setData`. */
  figure?: SpineObj;

  /** Parent for skeletons that the caller creates. Its origin is where their feet are. */
  get holder() {
    return this.ui.figure;
  }

  /** The scale at which a hero's figure fits the height of this component. */
  get heroScale() {
    return (HERO_SCALE * this.view.height) / TALL_STAGE;
  }

  setData({
    name = "",
    quality = 1,
    stars = [0, 0],
    skeleton,
    animation = "stand",
    scale = 1,
    icon,
  }: Exhibit) {
    this.view.text = name;
    this.ui.pedestal.url = pictures.pedestal(quality);
    BindManager.addBind(StarRow, this.ui.stars).setData(...stars);
    showPicture(this.ui.icon, icon);
    this.figure = showFigure(this.holder, skeleton, this.heroScale * scale, animation);
    this.figure?.setSkin(Face.calm);
  }
}
