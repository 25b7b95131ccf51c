import {
  type Cell,
  cellsBeside,
  clamp,
  columnOf,
  DenKind,
  DUG,
  DynamicConfigData,
  denDenialOf,
  denKindOf,
  GroundPanel,
  HARD,
  isBeast,
  isBrick,
  MARTEN,
  type MineItemType,
  ModelManager,
  MoneyType,
  type Prize,
  prizePicture,
  RollTips,
  SHOVEL,
  WIDTH,
} from "#game";
import type { DenScene } from "./TunnelModel";
import { tunnelLook } from "./tunnelLook";

/**
 * Seconds after which a beast shows what a blow has done, and until one that a tool has found is beaten; then the marten's
 * great moment: all is seen, the prizes fly, it leaps, and the ground rolls.
 */
const TIME = { blow: 0.2, beaten: 0.5, seen: 0.5, prizes: 1.5, leap: 2, over: 2.8 };

/** The pictures of what can be won, by its code. */
const NAMES: Record<number, string> = {
  [MoneyType.Crystal]: "crystal",
  [MoneyType.Diamond]: "sycee",
  50001: "shovel",
  50002: "rocket",
  50003: "bomb",
};

/** The ground of the den. */
export class TunnelGridPanel extends GroundPanel {
  protected readonly model = ModelManager.TunnelModel;
  protected readonly look = tunnelLook((cell) => this.isGuarded(cell));
  protected readonly skeleton = "midao_texiao";

  private isGuarded(cell: number) {
    const idOf = (one: number) => this.board.at(one)?.id;
    return isBrick(idOf(cell)) && cellsBeside(cell).some((near) => isBeast(idOf(near)));
  }

  Tunnel_listChange() {
    this.reset();
  }

  Tunnel_clickGrid(_event: string, place: number | string) {
    this.clickGrid(this.board.top * WIDTH + Number(place));
  }

  // What a finger does

  protected mayUse(cell: number, tool: MineItemType) {
    const { model } = this;
    const place = model.placeOf(cell);
    if (place === undefined) return undefined;
    const { id } = model.expected[place];
    const isFree = denKindOf(id) === DenKind.Prize || id === MARTEN;
    if (isFree && !this.shelf.isDragging) return undefined;
    return (isFree || model.left(tool) > 0) && !denDenialOf(model.expected, place, tool);
  }

  protected act(cell: number) {
    const { model, shelf } = this;
    const { tool } = shelf;
    const place = model.placeOf(cell);
    if (place === undefined) return;
    const denial = denDenialOf(model.expected, place, tool);
    if (denial) {
      const { tunnel_notEmpty, tunnel_notEmptyBome, tunnel_gridNotOpen, tunnel_besideBoss } =
        DynamicConfigData.Desc;
      const words = {
        dug: tunnel_notEmpty,
        notDug: tunnel_notEmptyBome,
        dark: tunnel_gridNotOpen,
        guarded: tunnel_besideBoss,
      };
      if (!this.isForgiven(cell)) RollTips.show(words[denial]);
      return;
    }
    const { id } = model.expected[place];
    if (denKindOf(id) === DenKind.Prize) {
      model.getReward(cell, tool);
      this.begin(cell);
    } else if (id === MARTEN) {
      model.killMonster(cell, tool, true);
      this.begin(cell);
    } else if (isBeast(id)) this.spend(cell, SHOVEL, () => model.killMonster(cell, tool, false));
    else this.spend(cell, tool, () => model.UseItem(cell, tool));
  }

  // What is seen of it

  protected override strike(cell: number, tool: MineItemType) {
    super.strike(cell, tool);
    const { id, times } = this.board.at(cell) ?? {};
    // The first blow on a brick that cracks shows only the crack.
    if (tool === SHOVEL && !isBeast(id) && (id !== HARD || times)) this.playOn(cell, "dianji");
  }

  Tunnel_playTunnelEffect(_event: string, scene: DenScene) {
    this._args.flights.expect(scene.finds);
    if (scene.revealed) this.catchMarten(scene, scene.revealed);
    else if (scene.tool) this.dig(scene, scene.tool);
    else this.take(scene);
  }

  /** A prize is taken, or a beast struck. */
  private take({ cell, depth, finds }: DenScene) {
    const place = cell - depth * WIDTH;
    const record = this.model.grids[place];
    for (const find of finds) this.fly(cell, find);
    if (finds.length > 0) return this.board.show([[cell, record]]);
    const isBeaten = !isBeast(record.id);
    this.playOn(cell, isBeaten ? "gongji_b" : "gongji_a");
    this.after(cell, TIME.blow, () => this.board.show([[cell, record]]));
  }

  private dig({ cell, before, depth, finds, beaten = [] }: DenScene, tool: MineItemType) {
    const { grids } = this.model;
    const first = depth * WIDTH;
    const isChanged = (at: number) => JSON.stringify(grids[at]) !== JSON.stringify(before[at]);
    const changed = grids.flatMap((_, at) => (isChanged(at) ? [at] : []));
    const beastAt = (at: number) => beaten.find(({ pos }) => pos === at + 1);
    this.inTurn(cell, tool, cell - first, changed, (places) => {
      for (const at of places) {
        if (tool !== SHOVEL && before[at].id !== DUG)
          this.playOn(first + at, grids[at].id === MARTEN ? "shandian_bz" : "zhadan_bz");
        for (const find of finds) if (find.pos === at + 1) this.fly(first + at, find);
        if (grids[at].id === DUG) this.stepInto(first + at);
      }
      // A beast that has been found is seen before it is beaten.
      const seen = (at: number): Cell => {
        const beast = beastAt(at);
        return beast ? { id: beast.id, flag: true } : grids[at];
      };
      this.board.show(places.map((at) => [first + at, seen(at)]));
      if (tool !== SHOVEL) this.shake();
      for (const at of places.filter(beastAt)) this.beat(first + at, grids[at]);
    });
  }

  private beat(cell: number, record: Cell) {
    this.begin(cell);
    this.after(cell, TIME.beaten, () => {
      this.playOn(cell, "gongji_b");
      this.board.show([[cell, record]]);
    });
  }

  /** Lightning shows everything, everything is won, and the marten leads further down. */
  private catchMarten({ cell, before, depth, finds }: DenScene, revealed: readonly Cell[]) {
    const { board, model } = this;
    const first = depth * WIDTH;
    const { depth: next, grids } = model;
    const covered = before.flatMap(({ id }, at) => (isBrick(id) ? [at] : []));
    this.playOn(cell, "shandian");
    for (const at of covered) this.playOn(first + at, "shandian_bz");
    this.shake();
    this.after(cell, TIME.seen, () => board.show(revealed.map((record, at) => [first + at, record])));
    this.after(cell, TIME.prizes, () => {
      for (const find of finds) this.fly(first + find.pos! - 1, find);
      const emptied = revealed.flatMap(({ id }, at): [number, Cell][] =>
        id === MARTEN ? [] : [[first + at, { id: DUG, flag: true }]],
      );
      board.show(emptied);
    });
    this.after(cell, TIME.leap, () => {
      // It leaps inwards, or half of it would be off the screen.
      const column = clamp(columnOf(cell), 1, WIDTH - 2);
      this.playOn(cell - columnOf(cell) + column, "ssd");
      board.show([[cell, { id: DUG, flag: true }]]);
    });
    this.after(cell, TIME.over, () => this.follow(next, grids));
  }

  /** From where a prize lies to where it is counted. */
  private fly(cell: number, prize: Prize) {
    this._args.flights.fly(prize, this.pointOf(cell), prizePicture(NAMES[prize.code]));
  }
}
