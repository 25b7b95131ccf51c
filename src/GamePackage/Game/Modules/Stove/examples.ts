/*
 * Example scenes of the main view in which the furnace works on a sword, one of a common and one
 * of a rare quality.
 */
import { Dispatcher } from "#core";
import { EquipType, ModelManager } from "#game";

const FURNACE: [number, number, number, number] = [120, 640, 480, 460];
const SWORD = 20100;

/** The furnace works on a sword of this quality. */
const forging = (quality: number, every: number) => ({
  after() {
    const sword = { id: SWORD + quality, type: EquipType.Attack, level: 56 };
    // The piece is put into the model before the event, so that listeners find it there.
    ModelManager.EquipModel.equipAutoStoveInfo = { sellList: [sword], passList: [] };
    Dispatcher.dispatchEvent("Stove_Show_Sell");
  },
  strip: { frames: 12, every },
  area: FURNACE,
});

export default {
  "MainUIView:commonPiece": forging(3, 0.09),
  "MainUIView:rarePiece": forging(7, 0.18),
} satisfies Examples;
