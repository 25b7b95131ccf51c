/*
 * Keeps an object in its place relative to another one. `relate` turns design data into relations,
 * which enter themselves in the owner's `relations` and the target's `followers`. `targetMoved`
 * takes the offset of a move and `targetResized` the size before a change; both adjust the owner
 * directly, until `end` removes the two entries.
 */
import type { RelationData } from "./packageFormat";
import type { UIObject } from "./UIObject";

/** When the target grows, the owner's property `own` changes by this share of the growth. */
type Side = { own: string; share: number };

/** Moves or resizes an object (the owner) when another one (the target) changes. */
export class Relation {
  private readonly sides: Side[];

  constructor(
    readonly owner: UIObject,
    readonly target: UIObject,
    sides: string[],
  ) {
    // `right-right` has the named share 1; `left-0.25` has none, so the number itself is read.
    this.sides = sides.map((side) => {
      const [own = "", other = ""] = side.split("-");
      return { own, share: shares[other] ?? Number(other) };
    });
    // Both lists are replaced, not changed in place, so a loop already running over the old array
    // isn't disturbed.
    owner.relations = [...owner.relations, this];
    target.followers = [...target.followers, this];
  }

  end() {
    const isOther = (relation: Relation) => relation !== this;
    this.target.followers = this.target.followers.filter(isOther);
    this.owner.relations = this.owner.relations.filter(isOther);
  }

  /**
   * Shares don't count here: the owner follows the whole offset, and `width` or `height` sides do
   * nothing.
   */
  targetMoved(dx: number, dy: number) {
    // The owner moves with its parent anyway.
    if (this.isTargetParent) return;
    for (const { own } of this.sides) {
      if (own in across) this.owner.x += dx;
      else if (own in down) this.owner.y += dy;
    }
  }

  /**
   * The target must already have its new size. Growing from 400 to 500 with share 0.5 adds 50. The
   * owner's size is read anew for each side, so a width and a height side don't undo each other.
   */
  targetResized(widthBefore: number, heightBefore: number) {
    const { owner, target } = this;
    const wider = target.width - widthBefore;
    const higher = target.height - heightBefore;
    for (const { own, share } of this.sides) {
      if (own === "width") owner.setSize(owner.width + share * wider, owner.height);
      else if (own === "height") owner.setSize(owner.width, owner.height + share * higher);
      else if (own in across) owner.x += share * wider;
      else owner.y += share * higher;
    }
  }

  private get isTargetParent() {
    return (this.target as UIObject) === this.owner.parent;
  }
}

const across = { left: 0, center: 0.5, right: 1 };
const down = { top: 0, middle: 0.5, bottom: 1 };
const shares: Record<string, number> = { ...across, ...down, width: 1, height: 1 };

export function relate(owner: UIObject, data: RelationData[], find: (name: string) => UIObject | null) {
  for (const { target, sides } of data) {
    const found = find(target);
    if (found) new Relation(owner, found, sides);
  }
}
