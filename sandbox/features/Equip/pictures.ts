import { pictures } from "../../art/pictures";

/** The weapon's icon for the career lines 1 to 3. */
export const files = {
  "Icon/item/sword_1.png": pictures.icon_fists,
  "Icon/item/sword_2.png": pictures.icon_sword,
  "Icon/item/sword_3.png": pictures.icon_sabre,
};
