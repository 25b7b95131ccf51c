/*
 * Registers the windows and the model of this event, once for each type in dunHuangActId. Every
 * type gets an activity entry under its own module and a button on the home screen, while all of
 * them share the same views and model class.
 */
import {
  ActivityType,
  eventButton,
  GamePlayType,
  homeButtons,
  ItemConfiger,
  ModelManager,
  registerFeature,
} from "#game";
import { ActTreasureModel, dunHuangActId, moduleOfHunt } from "./ActTreasureModel";
import { ActTreasureView } from "./ActTreasureView";
import { ActTreasureGiftView, ActTreasureRateView, ActTreasureTaskView } from "./taskGiftOddsViews";

const views = { ActTreasureView, ActTreasureTaskView, ActTreasureGiftView, ActTreasureRateView };

/**
 * Adds the views to the global list of view names by declaration merging.
 */
declare global {
  interface Views extends Instances<typeof views> {}
}

/**
 * The first type has a number of its own. The others count on from Dunhuang2: the type one above
 * it gets DunhuangTask2 + 1, so both enums must number them in step.
 */
const tasksOf = (type: ActivityType) =>
  type === ActivityType.Dunhuang
    ? GamePlayType.DunhuangTask
    : GamePlayType.DunhuangTask2 + type - ActivityType.Dunhuang2;

registerFeature({
  models: { ActTreasureModel },
  views,
  activities: {
    76: { view: "ActTreasureTaskView", actType: -1 },
    77: { view: "ActTreasureGiftView", actType: -1 },
    ...Object.fromEntries(
      dunHuangActId.map((type) => [
        moduleOfHunt(type),
        {
          view: "ActTreasureView",
          actType: type,
          gamePlayType: tasksOf(type),
          model: ActTreasureModel,
          dataName: "dunhuang",
          configEx: "Dunhuang",
          viewEx: "",
        },
      ]),
    ),
  },
});

/**
 * Called when the button asks for its style, not at registration. Without a model or a first prize
 * it returns an empty object, which sets no icon.
 */
function grandPrize(type: ActivityType) {
  const model = ModelManager.getActModelByActType(type) as ActTreasureModel | undefined;
  const prize = model?.getConfigByInde(1)?.reward[0];
  return prize ? { icon: ItemConfiger.getItemIconByCode(prize.code, prize.type) } : {};
}

homeButtons.push(
  ...dunHuangActId.map((type) => eventButton(moduleOfHunt(type), type, { style: () => grandPrize(type) })),
);
