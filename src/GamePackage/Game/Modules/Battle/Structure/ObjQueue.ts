/**
 * A sorted list of fighters. `updateObj` only moves a fighter towards the front, because monsters come closer to the
 * heroes. Equal ones stay in the order of their arrival.
 */
export class ObjQueue<Member extends { isValid: boolean }> {
  private queueData: Member[] = [];

  constructor(private readonly compareFunc: (a: Member, before: Member) => boolean) {}

  getMinObj(): Member | undefined {
    return this.queueData[0];
  }

  getMaxObj(): Member | undefined {
    return this.queueData.at(-1);
  }

  /** A copy, because the list may change while the caller loops over it. */
  getAllObj() {
    return this.queueData.filter((member) => member.isValid);
  }

  /** Includes destroyed fighters. */
  get members() {
    return [...this.queueData];
  }

  getObjCount() {
    return this.queueData.length;
  }

  find(suits: (member: Member) => boolean) {
    for (const member of this.queueData) if (member.isValid && suits(member)) return member;
  }

  forEach(visit: (index: number, member: Member) => unknown) {
    let index = 0;
    for (const member of [...this.queueData]) if (member.isValid && visit(index++, member) === false) return;
  }

  addObj(member: Member) {
    this.queueData.push(member);
    this.updateObj(member);
  }

  delObj(member: Member) {
    const index = this.queueData.indexOf(member);
    if (index >= 0) this.queueData.splice(index, 1);
  }

  updateObj(member: Member) {
    const members = this.queueData;
    for (let index = members.indexOf(member); index > 0; index--) {
      const before = members[index - 1];
      if (!before.isValid || !this.compareFunc(member, before)) return;
      members[index] = before;
      members[index - 1] = member;
    }
  }

  clear() {
    this.queueData = [];
  }
}
