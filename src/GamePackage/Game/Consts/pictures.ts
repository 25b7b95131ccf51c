/** Addresses of shared pictures that are used in code. */
export const pictures = {
  gold: "ui://UIPublic/icon_coins",
  diamond: "ui://UIPublic/icon_sycee",
  /** Icons that mark a reward for watching a video, and a free reward. */
  video: "ui://UIPublic/icon_video",
  freeReward: "ui://UIPublic/icon_gift",
  emptyCell: "ui://UIPublic/emptyCell",
  /** Icon of an item that isn't in the item table. */
  unknownItem: "ui://UIPublic/icon_help",
  /** Returns the picture of the pedestal below a character of this quality. */
  pedestal: (quality: number) => `UI/Pedestal/pedestal_${quality}.png`,
  /** Icon used instead of the digging item's while an app store reviews the client. */
  reviewDiggingItem: "ui://UIPublic/icon_shovel",
};
