/** Pictures of the shared packages that code names itself. */
export const pictures = {
  gold: "ui://UIPublic/icon_coins",
  diamond: "ui://UIPublic/icon_sycee",
  /** The sign of a reward for a video, and that of one that takes none. */
  video: "ui://UIPublic/icon_video",
  freeReward: "ui://UIPublic/icon_gift",
  emptyCell: "ui://UIPublic/emptyCell",
  /** For a thing that the tables don't know. */
  unknownItem: "ui://UIPublic/icon_help",
  /** The stone for a figure of this quality. */
  pedestal: (quality: number) => `UI/Pedestal/pedestal_${quality}.png`,
  /** Stands for the digging item while a store reviews the client. */
  reviewDiggingItem: "ui://UIPublic/icon_shovel",
};
