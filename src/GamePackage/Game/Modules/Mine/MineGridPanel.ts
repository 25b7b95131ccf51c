/*
 * Draws the mine's ground and turns taps into requests to the model. A tap is judged against the
 * predicted ground, so it already reckons with tools whose replies are outstanding, and then goes
 * to the model's queue. The reply returns as an event carrying the finds, from which this panel
 * plays the blow, lets the prizes fly and scrolls. Two numberings meet here: a place is an index
 * into the grids of one depth, a cell is that place plus depth times GROUND_COLUMNS, so it stays
 * the same while the ground scrolls.
 */
import { SoundManager, UISoundType } from "#core";
import {
  type Cell,
  type DigPrize,
  DUG_CELL,
  DynamicConfigData,
  digRefusal,
  GROUND_COLUMNS,
  GroundPanel,
  groundAfterTool,
  groundColumnOf,
  isRoom,
  type MineItemType,
  ModelManager,
  PrivilegeCardType,
  prizePicture,
  ROCKET,
  RollTips,
  roomAt,
  SHOVEL,
  screenCenterOf,
  slotAt,
  type ToolUse,
  toolEntry,
  WXSubscribeType,
} from "#game";
import { BURST_SECONDS } from "./MineModel";
import { mineGroundStyle, slotPart } from "./mineGroundStyle";

/** For which a rocket's or bomb's effect stays visible before the ground scrolls. */
const EFFECT_SECONDS = 0.3;
const GLITTER_SECONDS = 1.4;

export class MineGridPanel extends GroundPanel {
  protected readonly model = ModelManager.MineModel;
  /**
   * The style receives a function, so the renderer is looked up at each call and isn't needed
   * while the fields are being initialised.
   */
  protected readonly style = mineGroundStyle((cell) => this.renderer.at(cell));
  protected readonly skeleton = "midao_2_texiao";

  override _initOnce() {
    super._initOnce();
    this.schedule(this.glint, GLITTER_SECONDS);
  }

  /** One prize glitters at a time, so that the player sees a goal. */
  private readonly glint = () => {
    const { depth, grids } = this.model;
    const finds = grids.flatMap(({ id = 0 }, index) =>
      DynamicConfigData.t_MineGrid[id]?.slotIcon ? [index] : [],
    );
    // With no prize in sight the index is 0 and the place undefined, so nothing is played.
    const place = finds[Math.floor(Math.random() * finds.length)];
    // While the renderer lags behind the model's depth, a place from the new grids would point at
    // a row that isn't at the top yet, so that round is skipped.
    if (place !== undefined && this.renderer.top === depth)
      this.playOn(depth * GROUND_COLUMNS + place, "glint");
  };

  Mine_listChange() {
    this.reset();
  }

  Mine_clickGrid(_event: string, place: number) {
    this.clickGrid(this.renderer.top * GROUND_COLUMNS + place);
  }

  // Taps

  protected mayUse(cell: number, tool: MineItemType) {
    // There are three answers: undefined outside the ground and for a shovel on a room, false for
    // another tool on a room, otherwise whether a tool is left and the cell accepts it.
    const place = this.model.placeOf(cell);
    if (place === undefined) return undefined;
    const ground = this.model.predictedGround;
    if (isRoom(ground[place])) return tool === SHOVEL ? undefined : false;
    return this.model.left(tool) > 0 && !digRefusal(ground, place, tool);
  }

  protected act(cell: number, across: number) {
    const { model, shelf } = this;
    const place = model.placeOf(cell);
    if (place === undefined) return;
    // A second tap on a brick is judged as if the first had already landed, even when its reply is
    // still outstanding.
    const ground = model.predictedGround;
    if (isRoom(ground[place]))
      return shelf.tool === SHOVEL ? this.takeFromRoom(cell, place, across) : undefined;
    const denial = digRefusal(ground, place, shelf.tool);
    if (!denial) return this.dig(cell, shelf.tool);
    const { mine_notEmpty, mine_notEmptyBome, mine_gridNotOpen } = DynamicConfigData.Desc;
    // The keys are the reasons that digRefusal can return, so a new reason there needs a text
    // here.
    const messages = { dug: mine_notEmpty, notDug: mine_notEmptyBome, dark: mine_gridNotOpen };
    if (!this.isInGracePeriod(cell)) RollTips.show(messages[denial]);
  }

  private dig(cell: number, tool: MineItemType) {
    // Subscribing and digging sit in the callback, so they happen only when spend runs it.
    this.spend(cell, tool, () => {
      ModelManager.PlayerModel.wxSubscrip(WXSubscribeType.MineItemMax);
      this.model.UseItem(cell, tool);
    });
  }

  protected override showShortage(tool: MineItemType) {
    // Only a shovel shortage without the card and outside quick tapping leads to the card's
    // window; the other cases keep the inherited behaviour.
    if (tool !== SHOVEL || this.model.hasCard || this.isTappingQuickly) return super.showShortage(tool);
    const { PlayerModel, PrivilegeModel } = ModelManager;
    PrivilegeModel.openModule(PrivilegeCardType.k_mining);
    PlayerModel.tipItem(toolEntry(tool), true);
  }

  private takeFromRoom(cell: number, place: number, across: number) {
    const ground = this.model.predictedGround;
    // A room covers several cells, but its flag, id and taken rewards are read from the anchor
    // cell alone.
    const { anchor, left } = roomAt(ground, place);
    const { flag, id = 0, rewards = {} } = ground[anchor];
    if (!flag) return RollTips.show(DynamicConfigData.Desc.mine_gridNotOpen);
    // The slot follows from the distance to the room's left edge, in cells: with left 2, a tap in
    // column 3 and across 0.5 give 1.5.
    const slot = slotAt(DynamicConfigData.t_MineGrid[id].type, groundColumnOf(place) - left + across);
    // Cell and place differ by the same offset for the whole ground, so adding anchor - place
    // moves to the anchor's cell: cell 75 at place 3 with anchor 10 gives 82. A slot already
    // emptied is ignored.
    if (!rewards[slot]) this.model.getRoomReward(cell + anchor - place, slot);
  }

  // Effects

  protected override strike(cell: number, tool: MineItemType) {
    super.strike(cell, tool);
    if (tool === SHOVEL) this.playOn(cell, "dianji");
    // Other tools have no entry and strike silently; their sound comes with the burst.
    const sound = { [SHOVEL]: UISoundType.Mine_doMine, [ROCKET]: UISoundType.Mine_rocket }[tool as number];
    if (sound) SoundManager.playUISound(sound);
  }

  Mine_playMineEffect(_event: string, toolUse: ToolUse) {
    const { cell, tool, before, depth, finds } = toolUse;
    // The flights hear of the finds before any of them starts.
    this._args.flights.expect(finds);
    // The tool may reach rows to which the ground hasn't scrolled yet after the previous one.
    this.renderer.add(depth, before);
    // The depth is the one at which the tool was used, since the model may have moved on by now.
    const place = cell - depth * GROUND_COLUMNS;
    const after = groundAfterTool(before, place, tool);
    // Records are compared by identity, so groundAfterTool must hand back the same object for a
    // cell that it leaves alone; a copy would count as changed.
    const changed = after.flatMap((record, at) => (record === before[at] ? [] : [at]));
    const end = this.showInSequence(cell, tool, place, changed, (places) =>
      this.burst(toolUse, after, places),
    );
    // Both are read now and kept for the callback, because a later reply may replace them in the
    // model before the ground scrolls.
    const { depth: next, grids } = this.model;
    this.afterBlow(cell, tool === SHOVEL ? end : end + EFFECT_SECONDS, () => this.follow(next, grids));
  }

  private burst({ tool, before, depth, finds }: ToolUse, after: readonly Cell[], places: number[]) {
    const first = depth * GROUND_COLUMNS;
    // Prizes start before the cells are redrawn, as fly takes its starting point from the part
    // still on the screen. A find outside these places is left to the call that handles its place;
    // pos counts from 1.
    for (const find of finds) {
      const at = find.pos! - 1;
      if (places.includes(at)) this.fly(first + at, find, before[at]);
    }
    this.renderer.show(places.map((at) => [first + at, after[at]]));
    for (const at of places) if (after[at].id === DUG_CELL) this.stepInto(first + at);
    if (tool === SHOVEL) {
      const wasCracked = places.some((at) => before[at].times);
      return SoundManager.playUISound(wasCracked ? UISoundType.Mine_broke : UISoundType.Mine_halfBroke);
    }
    // Rooms and cells that were already dug show no explosion.
    const bursting = places.filter((at) => !isRoom(before[at]) && before[at].id !== DUG_CELL);
    for (const at of bursting) this.playOn(first + at, "zhadan_bz");
    if (tool !== ROCKET && bursting.length > 0) SoundManager.playUISound(UISoundType.Mine_bome);
    this.shake();
  }

  /** The last argument is the cell as it was before: on the screen, the next tool may already have emptied it. */
  private fly(cell: number, prize: DigPrize, { id = 0 }: Cell) {
    const row = DynamicConfigData.t_MineGrid[id];
    // With an idx, counted from 1, the prize lies in a room's slot and takes that slot's picture
    // and position; without one it is the brick's own prize. If the slot's part isn't there, the
    // middle of the flight falls back to the cell's point.
    const slot = prize.idx && slotPart(this.renderer.partAt(cell), prize.idx);
    const picture = prizePicture(prize.idx ? row.dropicon[prize.idx - 1] : row.slotIcon);
    this._args.flights.fly(prize, slot ? screenCenterOf(slot) : this.pointOf(cell), picture);
  }

  Mine_roomTaken(_event: string, { cell, finds }: Pick<ToolUse, "cell" | "finds">) {
    this._args.flights.expect(finds);
    // The displayed record supplies the pictures, so it is read before the redraw below. If the
    // cell isn't displayed, nothing flies.
    const record = this.renderer.at(cell);
    if (record) for (const find of finds) this.fly(cell, find, record);
    const place = this.model.placeOf(cell);
    // If the ground has moved past the cell, there is no record left to show.
    if (place !== undefined) this.renderer.show([[cell, this.model.grids[place]]]);
  }

  Mine_AutoBoom() {
    const { renderer, model } = this;
    // The explosions cover the rows on the screen, counted from the renderer's top, because the
    // model already holds the new ground.
    for (let place = 0; place < model.grids.length; place++)
      this.playOn(renderer.top * GROUND_COLUMNS + place, "zhadan_bz");
    this.shake();
    this.scheduleOnce(() => {
      SoundManager.playUISound(UISoundType.Mine_halfBroke);
      this.resetWhenIdle();
    }, BURST_SECONDS);
  }
}
