import type { TitleAward } from "../Appearance/appearanceCatalogue";

/** One per wishing tree. */
export const titles = [
  { id: 96, name: "心想事成", picture: "wishSlip", color: 9, obtainDesc: "许愿树上许愿获得", itemId: 45_196 },
  { id: 97, name: "花开满枝", picture: "wishKnot", color: 9, obtainDesc: "许愿树上许愿获得", itemId: 45_197 },
] satisfies TitleAward[];
