import { SoundManager, UISoundType, ViewManager } from "#core";
import {
  type Blow,
  type Cell,
  columnOf,
  DUG,
  DynamicConfigData,
  denialOf,
  GroundPanel,
  isRoom,
  type MineItemType,
  ModelManager,
  middleOf,
  PrivilegeCardType,
  type Prize,
  ROCKET,
  RollTips,
  reachOf,
  roomAt,
  rowOf,
  SHOVEL,
  slotAt,
  struck,
  toolLine,
  WIDTH,
  WXSubscribeType,
} from "#game";
import type { AutomaticHaul } from "./MineModel";
import { mineLook, pictureOf, slotPart } from "./mineLook";

/**
 * Seconds from a blow until the earth gives way: for the shovel, for each row that the rocket passes, for the bomb, and for
 * each step away from it.
 */
const TIME = { shovel: 0.3, row: 0.14, bomb: 0.8, step: 0.05, automatic: 0.3 };
/** How far below the ground's upper edge the rocket sets out. */
const LAUNCH = 50;

/** The mine's ground. */
export class MineGridPanel extends GroundPanel {
  protected readonly model = ModelManager.MineModel;
  protected readonly look = mineLook((cell) => this.board.at(cell));
  protected readonly skeleton = "midao_2_texiao";

  /** A tester has dug elsewhere. */
  Mine_listChange() {
    this.reset();
  }

  Mine_clickGrid(_event: string, place: number) {
    this.clickGrid(this.board.top * WIDTH + place);
  }

  // What a finger does

  protected mayUse(cell: number, tool: MineItemType) {
    const place = this.model.placeOf(cell);
    if (place === undefined) return undefined;
    const ground = this.model.expected;
    if (isRoom(ground[place])) return tool === SHOVEL ? undefined : false;
    return this.model.left(tool) > 0 && !denialOf(ground, place, tool);
  }

  protected act(cell: number, across: number) {
    const { model, shelf } = this;
    const place = model.placeOf(cell);
    if (place === undefined) return;
    const ground = model.expected;
    if (isRoom(ground[place])) return shelf.tool === SHOVEL ? this.reach(cell, place, across) : undefined;
    const denial = denialOf(ground, place, shelf.tool);
    if (!denial) return this.dig(cell, shelf.tool);
    const { mine_notEmpty, mine_notEmptyBome, mine_gridNotOpen } = DynamicConfigData.Desc;
    const words = { dug: mine_notEmpty, notDug: mine_notEmptyBome, dark: mine_gridNotOpen };
    if (!this.isForgiven(cell)) RollTips.show(words[denial]);
  }

  private dig(cell: number, tool: MineItemType) {
    const { model, shelf } = this;
    if (model.left(tool) <= 0) return this.tellShortage(tool);
    ModelManager.PlayerModel.wxSubscrip(WXSubscribeType.MineItemMax);
    if (!model.UseItem(cell, tool)) return;
    this.begin(cell);
    this.strike(cell, tool);
    if (tool !== SHOVEL) shelf.setToolType(SHOVEL);
    shelf.redraw();
  }

  /** No window opens under a hammering finger. */
  private tellShortage(tool: MineItemType) {
    const { PlayerModel, PrivilegeModel } = ModelManager;
    const sellsCard = tool === SHOVEL && !this.model.hasCard && !this.isHammering;
    if (sellsCard) PrivilegeModel.openModule(PrivilegeCardType.k_mining);
    PlayerModel.tipItem(toolLine(tool), sellsCard || this.isHammering);
  }

  /** Into a room, for what lies where the finger is. */
  private reach(cell: number, place: number, across: number) {
    const ground = this.model.expected;
    const { anchor, left } = roomAt(ground, place);
    const { flag, id = 0, rewards = {} } = ground[anchor];
    if (!flag) return RollTips.show(DynamicConfigData.Desc.mine_gridNotOpen);
    const slot = slotAt(DynamicConfigData.t_MineGrid[id].type, columnOf(place) - left + across);
    if (!rewards[slot]) this.model.getRoomReward(cell + anchor - place, slot);
  }

  // What is seen of it

  /** As soon as the finger lifts, whenever the answer comes. */
  private strike(cell: number, tool: MineItemType) {
    const { x, y } = this.middleOf(cell);
    if (tool === SHOVEL) {
      SoundManager.playUISound(UISoundType.Mine_doMine);
      this.swing(cell);
      this.playOn(cell, "dianji");
    } else if (tool === ROCKET) {
      SoundManager.playUISound(UISoundType.Mine_rocket);
      this.effects.play("lei_a", x, this.board.cornerOf(this.board.top * WIDTH).y + LAUNCH);
    } else this.effects.play("lei_b", x, y);
  }

  Mine_playMineEffect(_event: string, blow: Blow) {
    const { cell, tool, before, depth } = blow;
    const place = cell - depth * WIDTH;
    const after = struck(before, place, tool);
    const reached = reachOf(tool, place);
    const timeOf = (at: number) => {
      if (tool === SHOVEL) return TIME.shovel;
      if (tool === ROCKET) return TIME.row * (1 + rowOf(at));
      const steps = Math.abs(columnOf(at) - columnOf(place)) + Math.abs(rowOf(at) - rowOf(place));
      return TIME.bomb + TIME.step * steps;
    };
    const end = Math.max(...reached.map(timeOf));
    const changed = after.flatMap((record, at) => (record === before[at] ? [] : [at]));
    // Rooms beside what is dug open last.
    const momentOf = (at: number) => (reached.includes(at) ? timeOf(at) : end);
    for (const time of new Set(changed.map(momentOf))) {
      const places = changed.filter((at) => momentOf(at) === time);
      this.after(cell, time, () => this.burst(blow, after, places));
    }
    const { depth: next, grids } = this.model;
    this.after(cell, end, () => this.follow(next, grids));
  }

  private burst({ tool, before, depth, finds }: Blow, after: readonly Cell[], places: number[]) {
    const first = depth * WIDTH;
    for (const find of finds) if (places.includes(find.pos! - 1)) this.fly(first + find.pos! - 1, find);
    this.board.show(places.map((at) => [first + at, after[at]]));
    for (const at of places) if (after[at].id === DUG) this.stepInto(first + at);
    if (tool === SHOVEL) {
      const wasCracked = places.some((at) => before[at].times);
      return SoundManager.playUISound(wasCracked ? UISoundType.Mine_broke : UISoundType.Mine_halfBroke);
    }
    const bursting = places.filter((at) => !isRoom(before[at]) && before[at].id !== DUG);
    for (const at of bursting) this.playOn(first + at, "zhadan_bz");
    if (tool !== ROCKET && bursting.length > 0) SoundManager.playUISound(UISoundType.Mine_bome);
    this.shake();
  }

  /** From where a prize lies to where it is counted. */
  private fly(cell: number, prize: Prize) {
    const { id = 0 } = this.board.at(cell) ?? {};
    const row = DynamicConfigData.t_MineGrid[id];
    const slot = prize.idx && slotPart(this.board.partAt(cell), prize.idx);
    const picture = pictureOf(prize.idx ? row.dropicon[prize.idx - 1] : row.slotIcon);
    this._args.flights.fly(prize, slot ? middleOf(slot) : this.pointOf(cell), picture);
  }

  Mine_roomTaken(_event: string, { cell, finds }: Pick<Blow, "cell" | "finds">) {
    for (const find of finds) this.fly(cell, find);
    const place = this.model.placeOf(cell);
    if (place !== undefined) this.board.show([[cell, this.model.grids[place]]]);
  }

  Mine_AutoBoom(_event: string, haul: AutomaticHaul) {
    const { board, model } = this;
    for (let place = 0; place < model.grids.length; place++)
      this.playOn(board.top * WIDTH + place, "zhadan_bz");
    this.shake();
    this.scheduleOnce(() => {
      SoundManager.playUISound(UISoundType.Mine_halfBroke);
      this.reset();
      ViewManager.open("MineAutoSucessView", haul);
    }, TIME.automatic);
  }
}
