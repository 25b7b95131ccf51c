/** Pictures of our UI packages that code names itself. Their ids are set in the packages' sources. */
export const pictures = {
  gold: "ui://it0palm6c6lb1454ji4",
  diamond: "ui://it0palm6c6lb1454ji5",
  /** Stands for the digging item while a store reviews the client. */
  reviewDiggingItem: "ui://hgm3oko8hw7h3t",
};
