import { mapFiles } from "../../art/backgrounds";
import type { SvgPicture } from "../../art/SvgPicture";
import { glow } from "../../art/scenery/landscapePainting";
import { ICON_NAMES, icon } from "../../art/skin/icons";
import { place } from "../../art/svg";
import { goods } from "../../currenciesAndMaterials";
import { bossPortrait, landscapeCard, nextRowFrame, rowFiles, rowMist } from "./dungeonArt";
import { copies, trial } from "./dungeons";

const POPUP = [548, 240] as const;

const shining = (name: string) => () =>
  place(
    POPUP[0] / 2,
    POPUP[1] / 2,
    glow(0, 0, 190, 150, "#FFF3C4"),
    place(-80, -80, icon(ICON_NAMES.find((each) => each === name) ?? "ticket", 160)),
  );

export const files: Record<string, SvgPicture> = Object.assign(
  {
    "UI/Copy/banner.png": landscapeCard(trial.encounter.landscape, ...POPUP),
    [`UI/Copy/copyType_${trial.id}.png`]: bossPortrait(trial.chief),
  },
  ...copies.map(({ id, chief, ticket, encounter: { landscape } }) => ({
    ...mapFiles(landscape),
    ...rowFiles(id, landscape, chief),
    ...(id !== trial.id && {
      [`UI/Copy/copyScene_${id}.png`]: landscapeCard(landscape, ...POPUP),
      [`UI/Summon/ad_copy_${id}.png`]: landscapeCard(landscape, ...POPUP, shining(goods[ticket].icon)),
    }),
  })),
);

export const pictures: Record<string, SvgPicture> = { dungeonMist: rowMist, nextDungeon: nextRowFrame };
