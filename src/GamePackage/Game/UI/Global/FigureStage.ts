import type { SpineObj } from "#core";
import { pictures } from "../../Consts/pictures";
import { BindManager } from "../../FMVC/Core/BindManager";
import { Face } from "../../Utils/SpineUtil";
import { showFigure } from "../effectsAndFigures";
import { StarRow } from "./stars";
import { showPicture, Widget } from "./Widget";

export interface Exhibit {
  name?: string;
  /** Sets the colour of the pedestal's ring. */
  quality?: number;
  stars?: [earned: number, of: number];
  /** A path, such as "Spine/pet/fox". */
  skeleton?: string;
  animation?: string;
  /** Relative to the size that suits a hero. */
  scale?: number;
  /** A picture that floats above the pedestal, for things without a `skeleton`. */
  icon?: string;
}

const HERO_SCALE = 0.57;
const TALL_STAGE_HEIGHT = 446;

/** A pedestal in front of a background picture. */
export class FigureStage extends Widget<Screens["UIPublic/FigureStage"]> {
  figure?: SpineObj;

  /** For skeletons that the caller creates. Its origin is where their feet are. */
  get holder() {
    return this.ui.figure;
  }

  get heroScale() {
    return (HERO_SCALE * this.view.height) / TALL_STAGE_HEIGHT;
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
