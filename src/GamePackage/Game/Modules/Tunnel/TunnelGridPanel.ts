/*
 * Shows the den's ground, turns taps into requests and plays what the replies bring. A tap ends in
 * `act`, which checks it against the model's predicted ground, so that bricks already tapped count
 * as hit, and then calls one of the model's request methods. On a reply, the model takes over the
 * new ground before it sends `Tunnel_playTunnelEffect`: the scene carries the old ground and
 * depth, while `model.grids` is already the new one. A place counts from 0 within the section,
 * `pos` from 1, and a cell is a place plus the columns of all rows above the section.
 */
import {
  type Cell,
  cellsBeside,
  clamp,
  DenKind,
  type DigPrize,
  DUG_CELL,
  DynamicConfigData,
  denKindOf,
  denRefusal,
  GROUND_COLUMNS,
  GroundPanel,
  groundColumnOf,
  isBrick,
  isDenBeast,
  MARTEN_ID,
  type MineItemType,
  ModelManager,
  MoneyType,
  prizePicture,
  RollTips,
  SHOVEL,
} from "#game";
import type { DenScene } from "./TunnelModel";
import { tunnelGroundStyle } from "./tunnelGroundStyle";

/**
 * Seconds. `blow`: until the result of a hit on an animal is shown. `beaten`: until an animal that a rocket or bomb has
 * reached is beaten. The others count from the catch of the marten: everything is uncovered, the prizes fly, the marten
 * jumps, and the ground scrolls.
 */
const TIME = { blow: 0.2, beaten: 0.5, seen: 0.5, prizes: 1.5, leap: 2, over: 2.8 };

/** Pictures of the prizes, by their code. */
const NAMES: Record<number, string> = {
  [MoneyType.Crystal]: "crystal",
  [MoneyType.Diamond]: "sycee",
  50001: "shovel",
  50002: "rocket",
  50003: "bomb",
};

export class TunnelGridPanel extends GroundPanel {
  protected readonly model = ModelManager.TunnelModel;
  protected readonly style = tunnelGroundStyle((cell) => this.isGuarded(cell));
  protected readonly skeleton = "midao_texiao";

  /**
   * Asks the renderer and not the model, so the mark fits what is on screen, even while an
   * animation still holds back a newer record.
   */
  private isGuarded(cell: number) {
    const idOf = (one: number) => this.renderer.at(one)?.id;
    return isBrick(idOf(cell)) && cellsBeside(cell).some((near) => isDenBeast(idOf(near)));
  }

  Tunnel_listChange() {
    this.reset();
  }

  Tunnel_clickGrid(_event: string, place: number | string) {
    // `place` counts from the top visible row. It may be a string, and without `Number` the sum
    // would join texts: with five columns, top row 3 and place "4" would give "154" instead of 19.
    this.clickGrid(this.renderer.top * GROUND_COLUMNS + Number(place));
  }

  // Taps

  protected mayUse(cell: number, tool: MineItemType) {
    const { model } = this;
    const place = model.placeOf(cell);
    if (place === undefined) return undefined;
    const { id } = model.predictedGround[place];
    const isFree = denKindOf(id) === DenKind.Prize || id === MARTEN_ID;
    // Prizes and the marten cost no tool, so the check of the remaining number below leaves them
    // out. Unless a tool is being dragged, they get no answer at all.
    if (isFree && !this.shelf.isDragging) return undefined;
    return (isFree || model.left(tool) > 0) && !denRefusal(model.predictedGround, place, tool);
  }

  protected act(cell: number) {
    const { model, shelf } = this;
    const { tool } = shelf;
    const place = model.placeOf(cell);
    if (place === undefined) return;
    const refusal = denRefusal(model.predictedGround, place, tool);
    if (refusal) {
      const { tunnel_notEmpty, tunnel_notEmptyBome, tunnel_gridNotOpen, tunnel_besideBoss } =
        DynamicConfigData.Desc;
      const refusalTexts = {
        dug: tunnel_notEmpty,
        notDug: tunnel_notEmptyBome,
        dark: tunnel_gridNotOpen,
        guarded: tunnel_besideBoss,
      };
      if (!this.isInGracePeriod(cell)) RollTips.show(refusalTexts[refusal]);
      return;
    }
    // Prizes and the marten cost nothing and bypass `spend`. A blow at another animal costs a
    // shovel, whichever tool is selected; `tool` is still passed on, because the model checks the
    // tap again before sending it.
    const { id } = model.predictedGround[place];
    if (denKindOf(id) === DenKind.Prize) {
      model.getReward(cell, tool);
      this.startBlow(cell);
    } else if (id === MARTEN_ID) {
      model.killMonster(cell, tool, true);
      this.startBlow(cell);
    } else if (isDenBeast(id)) this.spend(cell, SHOVEL, () => model.killMonster(cell, tool, false));
    else this.spend(cell, tool, () => model.UseItem(cell, tool));
  }

  // Effects

  protected override strike(cell: number, tool: MineItemType) {
    super.strike(cell, tool);
    const { model } = this;
    // The first hit on a hard brick only makes a crack.
    const isBroken = model.predictedGround[model.placeOf(cell) ?? -1]?.id === DUG_CELL;
    if (tool === SHOVEL && isBroken) this.playOn(cell, "dianji");
  }

  Tunnel_playTunnelEffect(_event: string, scene: DenScene) {
    // Must come before the branches, since some prizes start to fly only after a delay.
    this._args.flights.expect(scene.finds);
    if (scene.revealed) this.catchMarten(scene, scene.revealed);
    else if (scene.tool) this.dig(scene, scene.tool);
    else this.showTapResult(scene);
  }

  /** The player has taken a prize or hit an animal. */
  private showTapResult({ cell, depth, finds }: DenScene) {
    const place = cell - depth * GROUND_COLUMNS;
    const record = this.model.grids[place];
    for (const find of finds) this.fly(cell, find);
    if (finds.length > 0) return this.renderer.show([[cell, record]]);
    // The model already has the ground after the hit, so an animal that is still there has
    // survived it.
    const isBeaten = !isDenBeast(record.id);
    this.playOn(cell, isBeaten ? "gongji_b" : "gongji_a");
    this.afterBlow(cell, TIME.blow, () => this.renderer.show([[cell, record]]));
  }

  private dig({ cell, before, depth, finds, beaten = [] }: DenScene, tool: MineItemType) {
    const { grids } = this.model;
    const first = depth * GROUND_COLUMNS;
    // Compared by content, because equal records may be separate objects.
    const isChanged = (at: number) => JSON.stringify(grids[at]) !== JSON.stringify(before[at]);
    const changed = grids.flatMap((_, at) => (isChanged(at) ? [at] : []));
    // Place 7 is `pos` 8.
    const beastAt = (at: number) => beaten.find(({ pos }) => pos === at + 1);
    this.showInSequence(cell, tool, cell - first, changed, (places) => {
      for (const at of places) {
        if (tool !== SHOVEL && before[at].id !== DUG_CELL)
          this.playOn(first + at, grids[at].id === MARTEN_ID ? "shandian_bz" : "zhadan_bz");
        for (const find of finds) if (find.pos === at + 1) this.fly(first + at, find);
        if (grids[at].id === DUG_CELL) this.stepInto(first + at);
      }
      // Beaten animals stay visible until `beat` has animated the blow, even those that the same blow has uncovered.
      const shownCell = (at: number): Cell => {
        const beast = beastAt(at);
        return beast ? { id: beast.id, flag: true } : grids[at];
      };
      this.renderer.show(places.map((at) => [first + at, shownCell(at)]));
      if (tool !== SHOVEL) this.shake();
      // Comes after `show`, which has put the animal on screen. `beat` gets the record from the
      // reply and shows it in the animal's place once the blow is over.
      for (const at of places.filter(beastAt)) this.beat(first + at, grids[at]);
    });
  }

  private beat(cell: number, record: Cell) {
    this.startBlow(cell);
    this.afterBlow(cell, TIME.beaten, () => {
      this.playOn(cell, "gongji_b");
      this.renderer.show([[cell, record]]);
    });
  }

  private catchMarten({ cell, before, depth, finds }: DenScene, revealed: readonly Cell[]) {
    const { renderer, model } = this;
    const first = depth * GROUND_COLUMNS;
    // Read now and not in the last step: by then, another reply may have changed the model.
    const { depth: next, grids } = model;
    const covered = before.flatMap(({ id }, at) => (isBrick(id) ? [at] : []));
    this.playOn(cell, "shandian");
    for (const at of covered) this.playOn(first + at, "shandian_bz");
    this.shake();
    this.afterBlow(cell, TIME.seen, () => renderer.show(revealed.map((record, at) => [first + at, record])));
    this.afterBlow(cell, TIME.prizes, () => {
      // With the section starting at cell 50, `pos` 8 is cell 57.
      for (const find of finds) this.fly(first + find.pos! - 1, find);
      // The marten's own cell is left out, as it stays visible until the leap.
      const emptied = revealed.flatMap(({ id }, at): [number, Cell][] =>
        id === MARTEN_ID ? [] : [[first + at, { id: DUG_CELL, flag: true }]],
      );
      renderer.show(emptied);
    });
    this.afterBlow(cell, TIME.leap, () => {
      // In the ground's outer columns, part of the jumping marten would be off the screen.
      const column = clamp(groundColumnOf(cell), 1, GROUND_COLUMNS - 2);
      // Only the column changes, not the row: column 0 becomes 1, and the last column becomes the
      // one before it.
      this.playOn(cell - groundColumnOf(cell) + column, "ssd");
      renderer.show([[cell, { id: DUG_CELL, flag: true }]]);
    });
    this.afterBlow(cell, TIME.over, () => {
      // The old section's last row must not light the new section below it.
      const lastRow = before.flatMap((_, at): [number, Cell][] =>
        at + GROUND_COLUMNS < before.length ? [] : [[first + at, { id: DUG_CELL }]],
      );
      renderer.show(lastRow);
      // Comes last, because the steps above still draw into the cells of the old section.
      this.follow(next, grids);
    });
  }

  private fly(cell: number, prize: DigPrize) {
    this._args.flights.fly(prize, this.pointOf(cell), prizePicture(NAMES[prize.code]));
  }
}
