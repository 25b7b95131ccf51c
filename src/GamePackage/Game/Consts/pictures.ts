/** Pictures of the shared packages that code names itself. */
export const pictures = {
  gold: "ui://UIPublic/icon_coins",
  diamond: "ui://UIPublic/icon_gem",
  /** Stands for the digging item while a store reviews the client. */
  reviewDiggingItem: "ui://UIPublic/icon_shovel",
};
