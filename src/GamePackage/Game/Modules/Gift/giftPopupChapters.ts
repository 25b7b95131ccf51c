/** Chapters at whose beginning gifts are offered: 31 means right after the first win of chapter 30. */

const every = (step: number, first: number, last: number) =>
  Array.from({ length: (last - first) / step + 1 }, (_, i) => first + i * step);

/** Chains of resident gifts, by `homologousMark`. */
export enum GiftViewType {
  k_FaShu = 1,
  k_TongBan = 2,
  k_TongBan3 = 3,
  k_TongBan4 = 4,
  k_TongBan5 = 5,
  k_TongBan6 = 6,
  k_TongBan7 = 7,
  k_TongBan8 = 8,
}

/** For resident gifts. The first list belongs to chain 1. */
export const GIFT_CHAPTERS = [
  [31, 51, 91],
  [26, 41, 76, 121],
  every(80, 83, 2963),
  every(80, 225, 3985),
  every(160, 525, 4845),
  every(160, 605, 4925),
  every(160, 825, 7865),
  every(160, 975, 7855),
  every(160, 257, 2977),
  every(160, 107, 2987),
  every(160, 307, 2867),
  every(160, 849, 7889),
  every(160, 999, 7879),
  every(160, 575, 4895),
  every(160, 595, 4915),
  every(160, 695, 7895),
  every(160, 875, 7915),
  every(160, 965, 7845),
];

export const FIRST_RECHARGE_CHAPTERS = [5, 18, 35, 45, 65, 105, 145, 185];
export const REFINING_CARD_CHAPTERS = [201, 251, 301, 401, 501, 601, 701];
export const FIGHT_CARD_CHAPTERS = every(80, 132, 2932);
