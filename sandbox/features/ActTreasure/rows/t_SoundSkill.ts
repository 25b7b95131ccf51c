/** When the light moves from prize to prize. */
export default [{ id: 1060, soundRes: "huntStep", volume: 60 }];
