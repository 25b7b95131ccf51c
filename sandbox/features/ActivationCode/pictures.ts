import { vista } from "../../art/scenery/framedLandscape";
import { glow } from "../../art/scenery/landscapePainting";
import { icon } from "../../art/skin/icons";
import { place } from "../../art/svg";

const parcels = () =>
  glow(274, 120, 150, 100, "#FFE19A/70") +
  place(140, 108, icon("purse", 80)) +
  place(330, 108, icon("mail", 80)) +
  place(204, 48, icon("gift", 140));

export const pictures = { codeParcels: vista(548, 200, "dusk", 0.8, parcels) };
