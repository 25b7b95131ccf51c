/*
 * Draws the tree of all careers, and the details of one that is tapped. A career's stage gives its
 * column, and its type and branch give its height, from which cells, arrows and lines are placed.
 * The player's way is a path from the current career back to the start, and decides what is
 * highlighted. Cells are added a few at a time, while headings, width and scrolling are handled
 * independently of them.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import { BindManager, DynamicConfigData, KEEP_OPENER_VISIBLE, windowOf } from "#game";
import { createPart, type UIObject } from "#uikit";
import { type Career, currentCareer, isFirstBranch, pathTo } from "./careers";

/** Distances between two stages, between two types of careers, and from a type's middle to its branches. */
const COLUMN = 320;
const BAND = 500;
const BRANCH = 130;
/** The starting career has no type of its own, and is shown in the row of this one. */
const MIDDLE = 2;
const STROKE = 8;
const STUB = 33;
const HEADING_Y = 150;
/** So that the window opens smoothly. */
const CAREERS_A_FRAME = 3;
/** Seconds. */
const SCROLL_DELAY = 0.1;

/**
 * Type 0 falls back to row 2, so the starting career is at 1000, level with type 2.
 */
const bandOf = ({ type }: Career) => BAND * (type || MIDDLE);
const isFork = ({ next }: Career) => next.length >= 2;
/**
 * A fork stays in the middle of its band, and other careers move to their branch's side. In type 3
 * the fork is at 1500, the first branch at 1370 and the second at 1630. Forks are tested first,
 * because 1001 also ends in 1.
 */
const heightOf = (career: Career) =>
  bandOf(career) + (isFork(career) ? 0 : isFirstBranch(career) ? -BRANCH : BRANCH);

/** All careers as a tree, with the player's way highlighted. */
export class CareerPreView extends windowOf("Career/CareerPreView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;

  override _initUI() {
    const careers = Object.values(DynamicConfigData.t_Career);
    const path = pathTo(currentCareer());
    // So that the highlighted lines are on top.
    const waiting = [...careers.filter((career) => !path.includes(career)), ...path];
    // `splice` takes the careers out of `waiting`, so each is drawn once, and the schedule ends
    // when none is left.
    const drawSome = () => {
      for (const career of waiting.splice(0, CAREERS_A_FRAME)) this.drawCareer(career, path);
      if (waiting.length === 0) this.unschedule(drawSome);
    };
    this.schedule(drawSome);
    this.drawHeadings(careers);
    // The width must be set before scrolling, or the position of a late stage could lie outside
    // the scrollable range.
    this.fitPanel();
    this.scheduleOnce(() => this.scrollTo(path[0]), SCROLL_DELAY);
  }

  private get drawing() {
    return this.ui.careerPanel.ui.careerPanel.ui.drawing;
  }

  private drawCareer(career: Career, path: Career[]) {
    const [x, y] = [COLUMN * career.stage, heightOf(career)];
    const isLit = path.includes(career);
    const cell = this.put(createPart("Career/careerRole"), x - 30, y - 150);
    const item = BindManager.bindCareerItem(cell);
    item.setData(career, () => ViewManager.open("CareerDetailView", { career, ...KEEP_OPENER_VISIBLE }));
    item.select(career === path[0]);
    // The stub leads on to the next stage, so it stays dark at the player's current career, whose
    // successor isn't reached yet.
    if (career.next.length > 0)
      this.drawLine(x + cell.width - 130, y - 31, STUB, STROKE, isLit && career !== path[0]);
    // The arrow's position is also where the vertical line of the fork belongs. The starting
    // career has nothing before it and gets neither.
    if (career.type > 0) this.drawFork(career, this.drawArrow(career.stage, y, isLit).x, isLit);
    if (career.genderSpine.length > 0) this.drawGenders(career);
  }

  private drawHeadings(careers: Career[]) {
    const { career_start, career_stage } = DynamicConfigData.Desc;
    // The map keeps one entry per stage, so careers of the same stage share a heading, with the
    // level of the last one listed. Stage 0 gets the text for the start.
    for (const [stage, level] of new Map(careers.map(({ stage, transferLv }) => [stage, transferLv]))) {
      const { ui } = this.put(createPart("Career/StageTitle"), COLUMN * stage, HEADING_Y);
      ui.title.text = stage
        ? StringUtil.format(career_stage, StringUtil.transNumToChnNum(stage), level)
        : career_start;
    }
  }

  private drawArrow(stage: number, y: number, isLit: boolean) {
    const arrow = createPart(isLit ? "Career/ArrowItem1" : "Career/ArrowItem0");
    // The arrow's right end is 50 past the column's position, whatever its width: at stage 3 it is
    // at 3 * 320 + 50 = 1010.
    return this.put(arrow, COLUMN * stage - arrow.width + 50, y - 40);
  }

  /** The vertical line from a fork to one of its branches. */
  private drawFork(career: Career, x: number, isLit: boolean) {
    const before = DynamicConfigData.t_Career[career.beforce];
    const [from, to] = [heightOf(before), heightOf(career)];
    // From a fork at 1500 to a branch at 1630 the line starts at 1469 and is 138 high, where the
    // extra 8 covers the corner. At equal heights, as from the start to the fork of type 2, no
    // line is needed.
    if (isFork(before) && from !== to)
      this.drawLine(x, Math.min(from, to) - 31, STROKE, Math.abs(to - from) + STROKE, isLit);
  }

  private drawLine(x: number, y: number, width: number, height: number, isLit: boolean) {
    this.put(createPart(isLit ? "Career/LineItem1" : "Career/LineItem0"), x, y).setSize(width, height);
  }

  /**
   * Puts two more cells, one for each gender's icon, in the columns after the career. The arrow to
   * them is never highlighted.
   */
  private drawGenders(career: Career) {
    const y = heightOf(career);
    this.drawArrow(career.stage + 1, y, false);
    [COLUMN * (career.stage + 1) - 30, COLUMN * (career.stage + 2) - 100].forEach((x, index) => {
      const cell = this.put(createPart("Career/careerRole"), x, y - 150);
      BindManager.bindCareerItem(cell).show(career.genderName, career.genderIcon[index]);
    });
  }

  private put<Child extends UIObject>(child: Child, x: number, y: number) {
    child.setPosition(x, y);
    return this.drawing.addChild(child);
  }

  private fitPanel() {
    const { drawing } = this;
    const panel = this.ui.careerPanel.ui.careerPanel;
    // Stages count from 0, so stage 5 needs 6 columns, or 8 if the two gender cells follow. At a
    // scale of 1 that is 1920 or 2560.
    const stages = Object.values(DynamicConfigData.t_Career).map(
      ({ stage, genderSpine }) => stage + (genderSpine.length > 0 ? 3 : 1),
    );
    panel.width = Math.max(panel.width, COLUMN * Math.max(...stages) * drawing.scaleX);
  }

  private scrollTo({ stage }: Career) {
    // Leaves the previous stage in sight: stage 4 scrolls to 960 times the scale, and stages 0 and
    // 1 to the very beginning.
    this.ui.careerPanel.scrollPane?.setPosX(COLUMN * Math.max(stage - 1, 0) * this.drawing.scaleX, true);
  }
}

export class CareerDetailView extends windowOf("Career/CareerDetailView") {
  declare _args: { career: Career };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const panel = BindManager.bindCareerInfo(this.ui.CareerInfo);
    // Passing false hides the button to the tree and shows the figure in the career's own look
    // instead of the player's clothes.
    panel.setData(this._args.career, false);
    this.view?.addClickListener(() => panel.hideTip());
  }
}
