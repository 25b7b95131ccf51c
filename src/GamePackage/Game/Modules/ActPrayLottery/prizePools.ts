import { DynamicConfigData, type ResEntry } from "#game";
import { SMALL_GUARANTEE_POND_TYPE } from "./sharedWithServer";

type Pond = Tables["t_Recruit"][number];

/** The server can send other values than the data table's. */
export interface RewardSet {
  pondId: number;
  showWeight: number;
  pondItems: readonly ResEntry[];
}

/** The prize pools (ponds) of a wishing tree, and which are in use for this player. */
export class Ponds {
  private readonly rows: Pond[];
  /** One of each type, sorted by type. */
  active: Pond[] = [];
  private sets = new Map<number, RewardSet>();

  constructor(gamePlayType: number) {
    this.rows = Object.values(DynamicConfigData.t_Recruit[gamePlayType] ?? {});
  }

  /** `obtained`: number of prizes that a pool has given. */
  refresh(obtained: (id: number) => number, replaced: Record<number, RewardSet>) {
    const byType = new Map<number, Pond>();
    for (const pond of this.rows) {
      const type = this.typeOf(pond.id);
      const givesMore = pond.obtainNum === 0 || obtained(pond.id) < pond.obtainNum;
      if (givesMore && !byType.has(type)) byType.set(type, pond);
    }
    this.active = [...byType.values()].sort((a, b) => this.typeOf(a.id) - this.typeOf(b.id));
    this.sets = new Map(this.active.map(({ id }) => [id, replaced[id] ?? ownSet(id)]));
  }

  setOf(id: number) {
    return this.sets.get(id);
  }

  typeOf(id: number) {
    return DynamicConfigData.t_RecruitPond[id].type;
  }

  isBig(id: number) {
    return this.typeOf(id) < SMALL_GUARANTEE_POND_TYPE;
  }

  /** In the tree's crown. */
  isShow(id: number) {
    return this.rows.some((pond) => pond.id === id && pond.isShow === 1);
  }

  isWish(id: number) {
    return this.rows.some((pond) => pond.id === id && pond.isWish === 1);
  }

  get wish() {
    return this.rows.find(({ isWish }) => isWish === 1);
  }

  get limit() {
    return this.active.find(({ id }) => this.typeOf(id) === SMALL_GUARANTEE_POND_TYPE);
  }

  get shown() {
    return this.active.filter(({ id, isShow }) => isShow === 1 && this.isBig(id));
  }

  get allWeight() {
    return [...this.sets.values()].reduce((sum, { showWeight }) => sum + showWeight, 0);
  }
}

function ownSet(pondId: number): RewardSet {
  const { showWeight, pondItems } = DynamicConfigData.t_RecruitPond[pondId];
  return { pondId, showWeight, pondItems };
}
