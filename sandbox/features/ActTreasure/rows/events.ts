import type { TimedEvent } from "../../Activity/event";
import { boards } from "../treasureHuntPrizes";

/** The grand prize's animation in the preview. */
const prizeOn = (moduleId: number) => {
  const [folder, model] = boards[moduleId].figure.model.split("/");
  const { animation: action, size, y } = boards[moduleId].figure;
  return JSON.stringify({
    path: `Spine/${folder}`,
    model,
    action,
    scale: size,
    skin: "default",
    xPos: 300,
    yPos: y - 400,
  });
};

/** `place`: suffix of the hunt's picture names. The preview pops up once a day. */
const shown = (moduleId: number, place = "") => ({
  moduleId,
  place,
  activitymark: 1,
  remindType: 1,
  activeBg: `hunt${place}.png`,
  title: prizeOn(moduleId),
  prizes: boards[moduleId].groups.flatMap(({ prizes }) => prizes).slice(0, 3),
});

export default [
  { name: "寻宝会·入山", module: 75, week: 1, members: { Dunhuang: shown(1) } },
  { name: "寻宝会·出海", module: 110, week: 5, members: { Dunhuang2: shown(2, "2") } },
] satisfies TimedEvent[];
