import type { SpineObj } from "#core";
import { pictures } from "../../Consts/pictures";
import { BindManager } from "../../FMVC/Core/BindManager";
import { Face } from "../../Utils/SpineUtil";
import { showFigure } from "../effects";
import { StarRow } from "./stars";
import { showPicture, Widget } from "./widget";

/** What stands on a stage. */
export interface Exhibit {
  name?: string;
  /** The colour of the ring on the stone. */
  quality?: number;
  stars?: [earned: number, of: number];
  /** A figure by its path, such as "Spine/pet/fox". */
  skeleton?: string;
  /** "stand", unless said. */
  animation?: string;
  /** 1 suits a hero. */
  scale?: number;
  /** A picture that floats over the stone, for what has no figure. */
  icon?: string;
}

/** At this scale a hero suits the tall stage. */
const HERO_SCALE = 0.57;
const TALL_STAGE = 446;

/** A figure or a treasure on its stone before the mountains. */
export class FigureStage extends Widget<Screens["UIPublic/FigureStage"]> {
  /** The skeleton that `setData` has put there. */
  figure?: SpineObj;

  /** For figures that the caller builds: its origin is where the feet stand. */
  get holder() {
    return this.ui.figure;
  }

  /** The scale at which a hero fits this stage. */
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
