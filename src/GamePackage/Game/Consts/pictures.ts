export const pictures = {
  gold: "ui://UIPublic/icon_coins",
  diamond: "ui://UIPublic/icon_sycee",
  /** Marks a reward for watching a video; `freeReward` replaces it where no videos are played. */
  video: "ui://UIPublic/icon_video",
  freeReward: "ui://UIPublic/icon_gift",
  emptyCell: "ui://UIPublic/emptyCell",
  unknownItem: "ui://UIPublic/icon_help",
  pedestal: (quality: number) => `UI/Pedestal/pedestal_${quality}.png`,
  /** Replaces the digging item's icon while an app store reviews the client. */
  reviewDiggingItem: "ui://UIPublic/icon_shovel",
};
