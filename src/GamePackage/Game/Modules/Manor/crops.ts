/*
 * Works out a crop's stage of growth and the path of its picture.
 */
import { DynamicConfigData, serverTime } from "#game";

export const SPROUTS = 1;
export const RIPE = 4;

export const cropPicture = (plantId: number, stage: number) => `UI/Manor/manor_${stage}_${plantId}.png`;

/** In seconds, without manure. */
export const growthOf = (plantId: number) => 60 * DynamicConfigData.t_ManorPlant[plantId].time;

/**
 * For a growth of 600 seconds, 300 left gives 2, 299 gives 3, and 0 is still 3; RIPE starts below
 * 0.
 */
export function stageOf({ plantId = 0, sec = 0 }: Records["ManorLandRecord"]) {
  const left = sec - serverTime();
  if (left < 0) return RIPE;
  return left < growthOf(plantId) / 2 ? 3 : 2;
}
