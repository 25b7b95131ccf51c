/** Fighters in an order. They only ever move forward, and equal ones stay as they came. */
export class ObjQueue<Member extends { isValid: boolean }> {
  private queueData: Member[] = [];

  constructor(private readonly compareFunc: (a: Member, before: Member) => boolean) {}

  getMinObj(): Member | undefined {
    return this.queueData[0];
  }

  getMaxObj(): Member | undefined {
    return this.queueData.at(-1);
  }

  /** Those that exist, as they stand now: the queue may change while the list is walked. */
  getAllObj() {
    return this.queueData.filter((member) => member.isValid);
  }

  /** The same with those that were destroyed with their field. */
  get members() {
    return [...this.queueData];
  }

  getObjCount() {
    return this.queueData.length;
  }

  find(suits: (member: Member) => boolean) {
    for (const member of this.queueData) if (member.isValid && suits(member)) return member;
  }

  /** Until a visit answers false. */
  forEach(visit: (index: number, member: Member) => unknown) {
    let index = 0;
    for (const member of [...this.queueData]) if (member.isValid && visit(index++, member) === false) return;
  }

  addObj(member: Member) {
    this.queueData.push(member);
    this.updateObj(member);
  }

  /** Nothing happens for one that has left already. */
  delObj(member: Member) {
    const place = this.queueData.indexOf(member);
    if (place >= 0) this.queueData.splice(place, 1);
  }

  updateObj(member: Member) {
    const members = this.queueData;
    for (let place = members.indexOf(member); place > 0; place--) {
      const before = members[place - 1];
      if (!before.isValid || !this.compareFunc(member, before)) return;
      members[place] = before;
      members[place - 1] = member;
    }
  }

  clear() {
    this.queueData = [];
  }
}
