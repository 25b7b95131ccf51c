import { sharpPicture } from "../../art/SvgPicture";
import { vista } from "../../art/scenery/framedLandscape";
import { bamboo, crane, house, lanternPost, maple, pine, stone } from "../../art/scenery/props";
import { place, scaled } from "../../art/svg";

const HOURS = {
  morning: { tree: pine("#2F6A54"), wall: "#B4533A", roof: "#35505A" },
  dusk: { tree: maple("#B8472E"), wall: "#C9805A", roof: "#4A3446" },
  night: { tree: pine("#1F4C50"), wall: "#6A5148", roof: "#1F3440" },
};

function lodge(width: number, height: number, hour: keyof typeof HOURS, zoom: number) {
  const { tree, wall, roof } = HOURS[hour];
  const objects = [
    place(-150, 0, tree),
    house({ levels: 2, width: 150, taper: 30, wall, roof }),
    place(130, 4, lanternPost),
    scaled(-96, 10, 0.7, stone),
    place(220, 4, bamboo(hour === "night" ? "#27594F" : "#4F8A52")),
  ];
  return vista(
    width,
    height,
    hour,
    0.76,
    () =>
      scaled(width * 0.44, height - 24, zoom, objects.join("")) +
      (hour === "night" ? "" : scaled(width * 0.4, height * 0.2, 0.7, crane)),
  );
}

export const pictures = {
  settingLodge: lodge(616, 400, "morning", 1.1),
  settingLodgeDusk: lodge(616, 400, "dusk", 1.1),
  settingPeaks: vista(616, 216, "morning", 0.8, () => ""),
  settingDesk: lodge(548, 200, "morning", 0.62),
  restingLodge: lodge(640, 440, "night", 1.15),
  restingDark: sharpPicture(16, 16, () => `<path d="M0 0H16V16H0Z" fill="#0A1117"/>`, [4, 4, 4, 4]),
};

export const files = {
  "UI/MainUI/setting_0.png": lodge(548, 220, "dusk", 0.68),
  "UI/MainUI/setting_1.png": lodge(548, 220, "morning", 0.68),
};
