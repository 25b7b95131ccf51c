/*
 * Moves or resizes an object when another one, its target, moves or grows. A relation enters
 * itself in the lists of both objects, and `end` takes it out of both again. The target's changes
 * arrive through `targetMoved` and `targetResized`, which go through the parsed sides and change
 * the owner.
 */
import type { RelationData } from "./format";
import type { UIObject } from "./UIObject";

type Side = { own: string; other: string; percent: boolean };

/** Keeps a distance, or a share, between two objects while the target moves and grows. */
export class Relation {
  private readonly sides: Side[];

  constructor(
    readonly owner: UIObject,
    readonly target: UIObject,
    sides: string[],
  ) {
    this.sides = sides.map((side) => {
      const percent = side.endsWith("%");
      const [own = "", other = ""] = side.replace("%", "").split("-");
      return { own, other, percent };
    });
    // The lists are replaced and not changed in place, so a loop already running over an old list
    // isn't disturbed.
    owner.relations = [...owner.relations, this];
    target.followers = [...target.followers, this];
  }

  end() {
    const isOther = (relation: Relation) => relation !== this;
    this.target.followers = this.target.followers.filter(isOther);
    this.owner.relations = this.owner.relations.filter(isOther);
  }

  targetMoved(dx: number, dy: number) {
    // What stands inside the target moves along with it anyway.
    if (this.inside) return;
    for (const { own } of this.sides) {
      if (own in across) this.owner.x += dx;
      else if (own in down) this.owner.y += dy;
    }
  }

  /**
   * The target must already have its new size here, since the sizes before the change come as
   * arguments.
   */
  targetResized(widthBefore: number, heightBefore: number) {
    const { target } = this;
    for (const side of this.sides) {
      const flat = side.own in across || side.own === "width";
      const [before, now] = flat ? [widthBefore, target.width] : [heightBefore, target.height];
      if (before !== now) this.follow(side, flat, before, now);
    }
  }

  private follow({ own, other, percent }: Side, flat: boolean, before: number, now: number) {
    const { owner, target } = this;
    // Coordinates of an object inside the target start at the target's own corner; a sibling's are
    // measured from the same origin as the target's.
    const start = this.inside ? 0 : flat ? target.left : target.top;
    if (own === "width" || own === "height") {
      const size = flat ? owner.width : owner.height;
      // With "%", a width of 50 becomes 100 when the target grows from 100 to 200; without it,
      // 150. A target that had no size gives no ratio, so the plain difference is used.
      const next = percent && before > 0 ? (size / before) * now : size + now - before;
      if (flat) owner.setSize(next, owner.height);
      else owner.setSize(owner.width, next);
      return;
    }
    const share = shares[other] ?? 0;
    // The right edge moves by the whole growth, the centre by half of it, and the left edge stays.
    let shift = share * (now - before);
    if (percent && before > 0) {
      const edge =
        (flat ? owner.left : owner.top) + (shares[own] ?? 0) * (flat ? owner.width : owner.height) - start;
      // An edge 30 from the target's start moves by another 30 when the target doubles its size.
      shift = (edge / before) * now - edge;
    }
    if (flat) owner.x += shift;
    else owner.y += shift;
  }

  private get inside() {
    return (this.target as UIObject) === this.owner.parent;
  }
}

const across = { left: 0, center: 0.5, right: 1 };
const down = { top: 0, middle: 0.5, bottom: 1 };
const shares: Record<string, number> = { ...across, ...down };

/** Binds an object to those that its design names. */
export function relate(owner: UIObject, data: RelationData[], find: (name: string) => UIObject | null) {
  for (const { target, sides } of data) {
    // The named objects must exist by now; a name that isn't found is skipped.
    const found = find(target);
    if (found) new Relation(owner, found, sides);
  }
}
