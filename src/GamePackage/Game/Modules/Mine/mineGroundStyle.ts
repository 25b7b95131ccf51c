/*
 * Tells the shared ground renderer how the mine looks: which part a cell gets and how it is drawn
 * from its record and light. A brick has a part of its own, whereas a room spanning several cells
 * gets a single large part at one of them. Making fixes a room's size, background and prize
 * pictures; drawing then changes only what can vary, such as light and emptied slots.
 */
import {
  brickShape,
  CELL_SIZE,
  type Cell,
  DUG_CELL,
  DynamicConfigData,
  GROUND_COLUMNS,
  type GroundStyle,
  groundColumnOf,
  groundPicture,
  HARD_BRICK,
  isRoom,
  LightLevel,
  makeFloor,
  playEffect,
  prizePicture,
  ROOM_SHAPES,
} from "#game";
import { createPart, type Part, type UIComponent } from "#uikit";

const FLOORS = 7;

function drawBrick(
  part: Part<"Mine/mineGrid">,
  { id = 0, times = 0 }: Cell,
  light: LightLevel,
  cell: number,
) {
  const { brick_2, img_grab, icon } = part.ui;
  const isDug = id === DUG_CELL;
  part.visible = !isDug;
  // A dug cell stops here, so the part keeps its old pictures while hidden.
  if (isDug) return;
  const { slotIcon } = DynamicConfigData.t_MineGrid[id];
  brick_2.url = groundPicture(id === HARD_BRICK ? `rock_${light}` : `brick_${light}_${brickShape(cell)}`);
  // The cracks appear only on a hard brick that has been hit at least once.
  img_grab.visible = id === HARD_BRICK && times > 0;
  icon.url = slotIcon && prizePicture(slotIcon);
  part.setPages({ openCtrl: light === LightLevel.Lit ? "lit" : "dark" });
}

const slotsOf = (room: Part<"Mine/mineRoom">) => {
  const { btn_reward1, btn_reward2, btn_reward3, btn_reward4 } = room.ui;
  return [btn_reward1, btn_reward2, btn_reward3, btn_reward4];
};

/**
 * Slots count from 1. A brick's part, or none, gives undefined, so callers need their own
 * fallback.
 */
export const slotPart = (part: UIComponent | undefined, slot: number) =>
  part && "btn_reward1" in part.ui ? slotsOf(part as Part<"Mine/mineRoom">)[slot - 1] : undefined;

function makeRoom({ id = 0 }: Cell) {
  const { type, dropicon } = DynamicConfigData.t_MineGrid[id];
  const { width, borders } = ROOM_SHAPES[type];
  const room = createPart("Mine/mineRoom");
  room.setSize(width * CELL_SIZE, room.height);
  room.ui.bgLoader.url = groundPicture(`hall_${width}`);
  // Slot i lies between edges i and i + 1. With width 3 and borders 1 and 2 the edges are 0, 1, 2,
  // 3, so the second slot is centred at 1.5 cells.
  const edges = [0, ...borders, width];
  slotsOf(room).forEach((slot, i) => {
    // A slot without a prize is left unplaced; drawRoom hides those beyond the list.
    if (!dropicon[i]) return;
    slot.ui.icon.url = prizePicture(dropicon[i]);
    slot.x = ((edges[i] + edges[i + 1]) * CELL_SIZE - slot.width) / 2;
  });
  return room;
}

function drawRoom(room: Part<"Mine/mineRoom">, { id = 0, flag = false, rewards = {} }: Cell) {
  const { dropicon } = DynamicConfigData.t_MineGrid[id];
  // Rewards are keyed from 1, the icons from 0.
  const isEmpty = dropicon.every((_, i) => rewards[i + 1]);
  // Darkness goes first: an unopened room looks dark whatever its rewards say.
  room.setPages({ openCtrl: !flag ? "dark" : isEmpty ? "empty" : "lit" });
  slotsOf(room).forEach((slot, i) => {
    slot.visible = i < dropicon.length && !rewards[i + 1];
    if (slot.visible && flag)
      playEffect(slot.ui.effLoader, "Spine/UI/gongxihuode_texiao", "animation2", true);
  });
}

export const mineGroundStyle = (at: (cell: number) => Cell | undefined): GroundStyle => ({
  makeFloor: (row) => makeFloor("floor", FLOORS, row),
  lamp: "#FFF0B8",
  make(cell, record) {
    if (!isRoom(record)) return createPart("Mine/mineGrid");
    // Neighbours with the same id are taken for the same room.
    const isSame = (other: number) => at(other)?.id === record.id;
    // The part belongs to the room's bottom right cell, the one with no equal below or to the
    // right. In the last column the right side isn't compared, since cell + 1 is already the first
    // cell of the next row.
    const isAnchor =
      !isSame(cell + GROUND_COLUMNS) && (groundColumnOf(cell) === GROUND_COLUMNS - 1 || !isSame(cell + 1));
    // The room's other cells get no part, or the room would be drawn several times.
    return isAnchor ? makeRoom(record) : undefined;
  },
  draw(part, record, light, cell) {
    if (isRoom(record)) drawRoom(part as Part<"Mine/mineRoom">, record);
    else drawBrick(part as Part<"Mine/mineGrid">, record, light, cell);
  },
});
