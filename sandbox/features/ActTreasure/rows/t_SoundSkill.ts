/** The light's step around the board. */
export default [{ id: 1060, soundRes: "huntStep", volume: 60 }];
