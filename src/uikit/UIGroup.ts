/*
 * Keeps a group's bounds and its members in step in both directions. A changed member makes the
 * group measure itself again, while moving or hiding the group is passed on to the members.
 * `isUpdating` stops one direction from setting off the other.
 */
import { UIObject } from "./UIObject";

/** Siblings that are shown, hidden and moved together. */
export class UIGroup extends UIObject {
  private readonly members = new Set<UIObject>();
  private isUpdating = false;

  constructor() {
    super();
    this.touchable = false;
  }

  addMember(member: UIObject) {
    this.members.add(member);
  }

  removeMember(member: UIObject) {
    this.members.delete(member);
  }

  /** Called when a member's position, size or visibility has changed. */
  memberChanged() {
    if (this.isUpdating || this.members.size === 0) return;
    this.isUpdating = true;
    const members = [...this.members];
    // Hidden members count too. Members from 10 to 30 and from 50 to 80 give a left of 10 and a
    // width of 70.
    const left = Math.min(...members.map((member) => member.left));
    const top = Math.min(...members.map((member) => member.top));
    super.setPosition(left, top);
    this.setSize(
      Math.max(...members.map((member) => member.left + member.width)) - left,
      Math.max(...members.map((member) => member.top + member.height)) - top,
    );
    this.isUpdating = false;
  }

  override setPosition(x: number, y: number) {
    // Must be computed before the base class overwrites the position, or the members would move by
    // 0.
    const [dx, dy] = [x - this.x, y - this.y];
    super.setPosition(x, y);
    if (this.isUpdating) return;
    this.isUpdating = true;
    for (const member of this.members) member.setPosition(member.x + dx, member.y + dy);
    this.isUpdating = false;
  }

  override get visible() {
    return super.visible;
  }
  override set visible(value: boolean) {
    super.visible = value;
    this.passOn();
  }

  override hideBy(...reason: Parameters<UIObject["hideBy"]>) {
    super.hideBy(...reason);
    this.passOn();
  }

  private passOn() {
    // `members` is still undefined while the base constructor runs, hence the fallback.
    for (const member of this.members ?? []) member.hideBy("group", !this.internalVisible);
  }
}
