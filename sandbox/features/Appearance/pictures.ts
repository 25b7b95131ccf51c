import { AppearanceType } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import { pictures } from "../../art/pictures";
import { ornaments } from "./looks";

export const files = Object.fromEntries(
  ornaments
    .filter(({ kind }) => kind === AppearanceType.HeadFrame)
    .map(({ icon }) => [`Icon/HeadFrame/${icon}.png`, pictures[`icon_${icon}`]]),
);
