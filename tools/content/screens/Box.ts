/*
 * Computes where the elements of a screen lie, by mirroring them as a tree of Yoga nodes. `place`
 * adds a box to its parent according to the element's attributes, and `arrange` says how a box
 * lines up its own contents. It has to run before elements are placed inside, because `place`
 * looks at `isRow`. Once the tree is complete, `layOut` on the outermost box computes it, and then
 * `rect` gives the position of a box.
 */
import Yoga, {
  Align,
  Direction,
  Edge,
  FlexDirection,
  Gutter,
  Justify,
  type Node,
  PositionType,
  Wrap,
} from "yoga-layout";
import type { Element } from "../xml";

const config = Yoga.Config.create();
config.setPointScaleFactor(0); // No rounding yet, because `growthOf` compares exact positions.

/**
 * For the axis across the row or column, where "spread" has no meaning.
 */
const ACROSS = { left: Align.FlexStart, center: Align.Center, right: Align.FlexEnd, stretch: Align.Stretch };
const DOWN = { top: Align.FlexStart, middle: Align.Center, bottom: Align.FlexEnd, stretch: Align.Stretch };
/**
 * For the axis along the row or column. Alignment can't stretch anything there, so "stretch"
 * starts at the beginning.
 */
const ALONG = {
  left: Justify.FlexStart,
  top: Justify.FlexStart,
  center: Justify.Center,
  middle: Justify.Center,
  right: Justify.FlexEnd,
  bottom: Justify.FlexEnd,
  stretch: Justify.FlexStart,
  spread: Justify.SpaceBetween,
};

/** In the game's units. */
const GAP = 16;

export interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** An element's rectangle while the layout is computed. */
export class Box {
  readonly node: Node = Yoga.Node.createWithConfig(config);
  isRow = false;
  /** Horizontal alignment of the elements in this box. */
  align: keyof typeof ACROSS | "spread" = "center";

  /**
   * Appended as the last child, so the order of construction is the order in the row or column.
   */
  constructor(readonly parent?: Box) {
    parent?.node.insertChild(this.node, parent.node.getChildCount());
  }

  arrange(element: Element, isRow: boolean) {
    this.isRow = isRow;
    const align = element.choice("align", ["left", "center", "right", "stretch", "spread"]);
    const valign = element.choice("valign", ["top", "middle", "bottom", "stretch", "spread"]);
    const { node } = this;
    this.align = align ?? (isRow ? "left" : "center");
    node.setFlexDirection(isRow ? FlexDirection.Row : FlexDirection.Column);
    if (isRow) {
      node.setJustifyContent(ALONG[this.align]);
      if (valign === "spread") element.fail('only a column can have valign="spread"');
      node.setAlignItems(DOWN[valign ?? "middle"]);
    } else {
      if (align === "spread") element.fail('only a row can have align="spread"');
      node.setAlignItems(ACROSS[align ?? "center"]);
      node.setJustifyContent(ALONG[valign ?? "top"]);
    }
    if (element.flag("wrap")) node.setFlexWrap(Wrap.Wrap);
    // The first number separates neighbours in a row, the second those in a column.
    const [column, row] = element.numbers("gap", 2) ?? [GAP, GAP];
    node.setGap(Gutter.Column, column);
    node.setGap(Gutter.Row, row);
    this.pad(element.numbers("padding", 4) ?? [0, 0, 0, 0]);
  }

  pad([left, top, right, bottom]: number[]) {
    this.node.setPadding(Edge.Left, left);
    this.node.setPadding(Edge.Top, top);
    this.node.setPadding(Edge.Right, right);
    this.node.setPadding(Edge.Bottom, bottom);
  }

  /**
   * The element becomes part of this box's row or column, unless it is attached to edges, centred, or has the
   * attribute `fill`.
   */
  place(element: Element, natural: { width?: number; height?: number; stretch?: "width" }) {
    const center = element.choice("center", ["true", "x", "y"]);
    const fill = element.choice("fill", ["true", "x", "y"]);
    const [left, top, right, bottom] = ["left", "top", "right", "bottom"].map((side) => element.number(side));
    const free = [center, fill, left, top, right, bottom].some((value) => value !== undefined);
    const [width, height] = element.numbers("size", 2)?.map(String) ?? [
      element.text("width"),
      element.text("height"),
    ];

    const isSet = (...values: unknown[]) => values.every((value) => value !== undefined);
    if (isSet(left, right, width))
      element.fail("left and right already give the width: remove one of the three");
    if (isSet(top, bottom, height))
      element.fail("top and bottom already give the height: remove one of the three");

    let holder: Box = this;
    let [fillsWidth, fillsHeight] = [width === "fill", height === "fill"];
    if (free) {
      // An absolute box in between spans what the edges leave, and the element is aligned inside
      // it. In a parent 400 wide, left=100 with center="x" gives a holder of 300, where an element
      // 100 wide begins at 100, which is 200 in the parent.
      holder = new Box(this);
      const { node } = holder;
      node.setPositionType(PositionType.Absolute);
      node.setPosition(Edge.Left, left ?? 0);
      node.setPosition(Edge.Top, top ?? 0);
      node.setPosition(Edge.Right, right ?? 0);
      node.setPosition(Edge.Bottom, bottom ?? 0);
      const inMiddle = (axis: "x" | "y") => center === "true" || center === axis;
      // Two edges without a width mean filling: left=20 and right=30 in a parent 400 wide give
      // 350.
      fillsWidth ||= fill === "true" || fill === "x" || (left !== undefined && right !== undefined && !width);
      fillsHeight ||=
        fill === "true" || fill === "y" || (top !== undefined && bottom !== undefined && !height);
      // The holder is a column, Yoga's default, so this aligns horizontally and
      // `setJustifyContent` vertically. An element with `right` alone sticks to the right side.
      node.setAlignItems(
        inMiddle("x")
          ? Align.Center
          : right !== undefined && left === undefined
            ? Align.FlexEnd
            : Align.FlexStart,
      );
      node.setJustifyContent(
        inMiddle("y")
          ? Justify.Center
          : bottom !== undefined && top === undefined
            ? Justify.FlexEnd
            : Justify.FlexStart,
      );
    }

    const box = new Box(holder);
    const { node } = box;
    // A basis of 0 makes filling elements share the space equally, whatever they contain: two in a
    // row 316 wide with a gap of 16 get 150 each.
    const grow = () => {
      node.setFlexGrow(1);
      node.setFlexBasis(0);
    };
    // In a row, width lies along the main axis and needs growth; in a column it lies across and
    // needs stretching. For heights it is the other way round.
    if (fillsWidth) holder.isRow ? grow() : node.setAlignSelf(Align.Stretch);
    else if (width !== undefined) node.setWidth(parseLength(element, "width", width));
    else if (natural.stretch && !holder.isRow && !free) node.setAlignSelf(Align.Stretch);
    else if (natural.width !== undefined) node.setWidth(natural.width);
    if (fillsHeight) holder.isRow ? node.setAlignSelf(Align.Stretch) : grow();
    else if (height !== undefined) node.setHeight(parseLength(element, "height", height));
    else if (natural.height !== undefined) node.setHeight(natural.height);
    const margin = element.numbers("margin", 4);
    margin?.forEach((value, i) => {
      node.setMargin([Edge.Left, Edge.Top, Edge.Right, Edge.Bottom][i], value);
    });
    const shift = element.numbers("shift", 2);
    if (shift) {
      // Relative to the place that the layout gave it, so its neighbours stay where they are.
      node.setPosition(Edge.Left, shift[0]);
      node.setPosition(Edge.Top, shift[1]);
    }
    return box;
  }

  /** For the outermost box. An undefined side fits its contents. */
  layOut(width?: number, height?: number) {
    this.node.setWidth(width);
    this.node.setHeight(height);
    this.node.calculateLayout(undefined, undefined, Direction.LTR);
    return this.rect;
  }

  /**
   * Yoga gives positions relative to the parent, so they are added up to the outermost box,
   * holders included. Valid after `layOut`.
   */
  get rect(): Rect {
    const { left, top, width, height } = this.node.getComputedLayout();
    if (!this.parent) return { x: 0, y: 0, width, height };
    const outer = this.parent.rect;
    return { x: outer.x + left, y: outer.y + top, width, height };
  }
}

/**
 * "fill" is dealt with before this is called. "50%" is passed on as text, which Yoga takes as a
 * share of the parent; "120" becomes 120.
 */
function parseLength(element: Element, side: string, text: string): number | `${number}%` {
  if (/^\d+(\.\d+)?%$/.test(text)) return text as `${number}%`;
  const value = Number(text);
  if (Number.isNaN(value))
    element.fail(`${side}="${text}" must be a number, a share such as "50%", or "fill"`);
  return value;
}
