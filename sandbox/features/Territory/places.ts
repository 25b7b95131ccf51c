/** The centre of each place's ground on the 720 x 1280 screen. */
export const PLACES = {
  tower: { x: 360, y: 392 },
  research: { x: 128, y: 520 },
  contract: { x: 592, y: 536 },
  mine: { x: 236, y: 752 },
  parking: { x: 528, y: 784 },
  manor: { x: 152, y: 984 },
  fishing: { x: 496, y: 1008 },
};
