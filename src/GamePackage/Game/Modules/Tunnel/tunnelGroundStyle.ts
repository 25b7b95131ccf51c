/*
 * Draws the den's cells for the shared ground panel. For each record, `draw` first has `drawCell`
 * choose between prize, animal and brick, and then sets the mark of a guarded brick. A part may be
 * drawn again with a different record, so `drawCell` also clears what another kind has left
 * behind.
 */
import {
  brickShape,
  CELL_SIZE,
  type Cell,
  DenKind,
  DUG_CELL,
  DynamicConfigData,
  denKindOf,
  type GroundStyle,
  groundPicture,
  HARD_BRICK,
  LightLevel,
  makeFloor,
  playEffect,
  prizePicture,
  setFigure,
  showFigure,
} from "#game";
import { createPart, type Part } from "#uikit";

const FLOORS = 3;
const SCALE = 0.16;
const MARTEN_SCALE = 0.72;
const GLOWING = { first: 302, last: 306 };

type CellPart = Part<"Mine/tunnelGrid">;

function drawPrize({ ui }: CellPart, id: number, slotIcon: string) {
  const glows = id >= GLOWING.first && id <= GLOWING.last;
  ui.icon.url = glows ? "" : prizePicture(slotIcon);
  ui.spineIcon.visible = glows;
  // The animation is numbered from the first glowing id: 304 plays `tubiao_2`.
  if (glows) playEffect(ui.spineIcon, "Spine/UI/midao_tubiao", `tubiao_${id - GLOWING.first}`, true);
}

function drawBeast({ ui }: CellPart, slotIcon: string, blowsLeft: number) {
  // An animal with 3 blows in the table and 1 hit taken has 2 left and shows that number. With
  // none left, the figure is drawn as the marten.
  const isMarten = blowsLeft <= 0;
  const path = isMarten ? `Spine/pet/${slotIcon}` : `Spine/monster/${slotIcon}`;
  showFigure(ui.model, path, isMarten ? MARTEN_SCALE : -SCALE);
  // The marten's skeleton has its origin in the middle, those of the other animals at the bottom.
  ui.model.y = isMarten ? CELL_SIZE / 2 : CELL_SIZE - 14;
  ui.txt_num.text = isMarten ? "" : String(blowsLeft);
}

function drawCell(part: CellPart, { id = 0, times = 0 }: Cell, light: LightLevel, cell: number) {
  const { ui } = part;
  const kind = denKindOf(id);
  part.visible = id !== DUG_CELL;
  part.setPages({ modelCtrl: kind - 1 });
  // The first hit on a hard brick sets `times` to 1, which shows the crack.
  ui.img_grab.visible = id === HARD_BRICK && times > 0;
  // Figure and number belong to animals alone and would otherwise stay on a cell whose animal is
  // gone.
  if (kind !== DenKind.Beast) {
    setFigure(ui.model, undefined);
    ui.txt_num.text = "";
  }
  if (kind !== DenKind.Prize) {
    ui.icon.url = "";
    ui.spineIcon.visible = false;
  }
  // The table needs a row for each id drawn, also for 0, which stands in for an absent id. Without
  // one, this line throws.
  const { slotIcon, slotHP } = DynamicConfigData.t_TunnelGrid[id];
  if (kind === DenKind.Prize) drawPrize(part, id, slotIcon);
  else if (kind === DenKind.Beast) drawBeast(part, slotIcon, slotHP - times);
  else if (id !== DUG_CELL)
    ui.brick_2.url = groundPicture(
      id === HARD_BRICK ? `denRock_${light}` : `den_${light}_${brickShape(cell)}`,
    );
}

/** `isGuarded`: whether an animal keeps the player from digging a brick. */
export const tunnelGroundStyle = (isGuarded: (cell: number) => boolean): GroundStyle => ({
  makeFloor: (row) => makeFloor("denFloor", FLOORS, row),
  lamp: "#E6CCFF",
  make: () => createPart("Mine/tunnelGrid"),
  draw(part, record, light, cell) {
    drawCell(part as CellPart, record, light, cell);
    // A guarded brick is marked only once it is fully lit.
    (part as CellPart).setPages({
      bossCtrl: isGuarded(cell) && light === LightLevel.Lit ? "guarded" : "free",
    });
  },
});
