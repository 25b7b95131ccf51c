import type { SpineObj } from "#core";
import { type Point, tween } from "#engine";
import { addSkeleton, DynamicConfigData, ModelManager, PathConfiger, PlayerFigure, windowOf } from "#game";

export const mapPicture = () => PathConfiger.getBg("world_bg.png");

const POINTS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10] as const;
const FIGURE_SCALE = 0.2;
/**
 * Seconds. `run`: from one point to the next. At the end of the map, `leap`: each half of the jump back to the start;
 * `arrive`: the walk after it.
 */
const TIME = { run: 3, leap: 0.6, arrive: 2 };
/** Seconds. */
const NAMES_FADE_TIME = 0.3;
/** How far left of the first point the hero lands, in UI units. Below the point, the hero would cover its name. */
const LANDING_DISTANCE = 100;
/** Height of the parts that only a tall screen shows, above and below the window, in UI units. */
const BEYOND = { top: 80, bottom: 40 };

/** The hero runs from the completed point to the next one, then the window closes. */
export class WorldMapView extends windowOf("Chapter/WorldMapView") {
  protected override backgroundPath = mapPicture();

  override _initUI() {
    const { t_Chapter, t_WorldMap } = DynamicConfigData;
    const next = t_Chapter[ModelManager.ChapterModel.ChapterId].chapterPoint;
    this.ui.mapPanel.ui.mapBg.url = this.backgroundPath;
    for (const id of POINTS) {
      const point = this.ui.mapPanel.ui[`point${id}`];
      const { name, x, y } = t_WorldMap[id];
      point.text = name;
      point.setPosition(x, y);
      point.setPages({ state: id === next ? "next" : id < next ? "won" : "ahead" });
      // Hide the names until their text is rendered, so that no empty signs are visible.
      point.alpha = 0;
      tween(point).to(NAMES_FADE_TIME, { alpha: 1 }).start();
    }
    const figure = PlayerFigure.addOwnBody(this.ui.mapPanel.ui.playerNode, "run");
    figure.setScale(FIGURE_SCALE);
    const [from, to] = [t_WorldMap[next - 1], t_WorldMap[next] ?? t_WorldMap[1]];
    if (from) this.run(figure, from, to, TIME.run);
    else this.beginAnew(figure, t_WorldMap[POINTS.length], to);
  }

  private run(figure: SpineObj, from: Point, to: Point, seconds: number) {
    this.standAt(from, (from.y + to.y) / 2);
    figure.setScale(to.x < from.x ? -FIGURE_SCALE : FIGURE_SCALE, FIGURE_SCALE);
    tween(this.ui.mapPanel.ui.playerNode)
      .to(seconds, { x: to.x, y: to.y })
      .call(() => this.closeView())
      .start();
  }

  /** The hero returns from the last point to the first, in a ring of light. */
  private beginAnew(figure: SpineObj, last: Point, first: Point) {
    const { playerNode } = this.ui.mapPanel.ui;
    this.standAt(last);
    const options = { animation: "fx_stack_up", at: { x: 0, y: -20 }, scale: 0.5 };
    const light = addSkeleton(playerNode, "Spine/UI/p7_shijiechuansongzhen", options);
    const landing = { x: first.x - LANDING_DISTANCE, y: first.y };
    this.scheduleOnce(() => this.standAt(landing), TIME.leap);
    this.scheduleOnce(() => {
      light.active = false;
      this.run(figure, landing, first, TIME.arrive);
    }, 2 * TIME.leap);
  }

  /** Scrolls the map so that `focus` is in the middle of the screen, as far as the map's ends allow. */
  private standAt({ x, y }: Point, focus = y) {
    const { mapPanel } = this.ui;
    const { height } = this.view;
    mapPanel.ui.playerNode.setPosition(x, y);
    const lowest = height + BEYOND.bottom - mapPanel.height;
    mapPanel.y = Math.min(-BEYOND.top, Math.max(lowest, height / 2 - focus));
  }
}
