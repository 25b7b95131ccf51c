/*
 * Answers requests about heroes and passes training requests on to `train`. Its stored state holds
 * the hero in battle, the stages of owned heroes and whether today's video reward was taken;
 * trained levels are stored separately. Heroes have no level of their own but show the player's,
 * so a pill gives experience to the player, and the change is pushed for all owned heroes. Bonuses
 * from both parts meet in `attributes`.
 */
import {
  byId,
  canPay,
  experienceOf,
  gainExp,
  grant,
  itemAmount,
  levelOf,
  type Player,
  pay,
  refuse,
  requireOpen,
  rules,
  showReward,
  storedState,
} from "#rules";
import { experiencePerPill, opensAt } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { heroes, SKILL_STAGES, skillBonus, stageBonus } from "./heroes";
import {
  fastForwardTraining,
  setTrainedLevel,
  train,
  trainedAttributes,
  trainedLevel,
  trainingBonuses,
} from "./training";

/**
 * A hero is owned if `stages` has its id, even at stage 0. The hero in battle must be among them,
 * because `profile` and the skill bonuses ask for its stage and would be refused otherwise.
 */
const heroState = storedState("PlayerRole", () => ({
  /** The hero in battle. */
  id: heroes[0].id,
  /** By hero id: how often the player has paid to raise the hero's maximum level. */
  stages: { [heroes[0].id]: 0 } as Partial<Record<number, number>>,
  isAd: false,
}));

export const ownsHero = (player: Player, id: number) => id in heroState(player).stages;
const owned = (player: Player) => heroes.filter(({ id }) => ownsHero(player, id));
/**
 * Stage 0 gets through, because `??` replaces only a missing value.
 */
const stageOf = (player: Player, id: number) => heroState(player).stages[id] ?? refuse("Role_RoleNotGet");

const recordOf = (player: Player, id: number) => ({
  id,
  level: levelOf(player),
  exp: experienceOf(player),
  stage: stageOf(player, id),
});

/**
 * The hero in battle comes first; the others keep the order of `heroes`, as sorting is stable.
 */
export function heroesOf(player: Player) {
  const inBattle = ({ id }: { id: number }) => Number(id === heroState(player).id);
  return owned(player)
    .map(({ id }) => recordOf(player, id))
    .sort((a, b) => inBattle(b) - inBattle(a));
}

/** Maximum level to which pills can raise a hero. */
const capOf = (player: Player, stage: number) =>
  player.tables.t_HeroStage[stage]?.maxLevel ?? player.row("t_HeroStage", stage + 1).needLevel;

/** The player must own the hero. */
function skillBonuses(player: Player, id: number) {
  if (levelOf(player) < player.row("t_Hero", id).selfSkillUnlockLevel) return [];
  const stage = stageOf(player, id);
  // At stage 7, the needed stages 3 and 6 are reached, so `times` is 2 and a skill of 200 gives
  // 200 * 3 = 600.
  const times = SKILL_STAGES.filter((needed) => stage >= needed).length;
  return heroes.filter((hero) => hero.id === id).map((hero) => skillBonus(hero, times));
}

/** If this hero were in battle instead. */
export const bonusChangesWithHero = (player: Player, id: number) => [
  ...skillBonuses(player, heroState(player).id).map((bonus) => ({ ...bonus, value: -bonus.value })),
  ...skillBonuses(player, id),
];

/**
 * Level and stage bonuses count for all owned heroes, the skill only for the one in battle. The
 * same attribute can be yielded several times.
 */
function* heroBonuses(player: Player) {
  const level = levelOf(player);
  for (const hero of owned(player)) {
    const { ownSkill } = player.row("t_Hero", hero.id);
    const stage = stageOf(player, hero.id);
    for (const bonus of ownSkill) if (level >= bonus.level) yield { id: bonus.type, value: bonus.value };
    // Without this check, stage 0 would already give the minimum bonus of 150.
    if (stage > 0) yield stageBonus(hero, stage);
  }
  yield* skillBonuses(player, heroState(player).id);
}

/** The cards of owned heroes stay in the bag, so that the client converts each further one to pieces. */
function handOutCards(player: Player) {
  // `canPay` only asks whether the bag holds the card, so repeated calls don't hand out
  // duplicates.
  const lacking = owned(player)
    .map(({ card }) => itemAmount(card, 1))
    .filter((card) => !canPay(player, [card]));
  if (!player.isBot) grant(player, lacking, "Player_Init");
}

export default rules({
  newPlayer: handOutCards,

  Login_PlayerData(player) {
    const { id, isAd } = heroState(player);
    const roleData = byId(owned(player).map((hero) => recordOf(player, hero.id)));
    return { role: { id, roleData, attrs: byId(trainedAttributes(player)), isAd } };
  },

  Role_AttrLevelUp: (player, { id, level }) => ({ attr: train(player, id, level) }),

  // The chosen hero decides the cap, but the experience goes to the player. A pill can therefore
  // be refused for one hero and still work for another at a higher stage. The cap is checked
  // before the pill is paid.
  Role_LevelUp(player, { id }) {
    requireOpen(player, "PlayerRole");
    if (levelOf(player) >= capOf(player, stageOf(player, id))) refuse("Role_RoleMaxLevel");
    pay(player, [amountOf("heroPills", 1)], "Role_LevelUp");
    gainExp(player, experiencePerPill);
    return { role: recordOf(player, id) };
  },

  Role_StageUp(player, { id }) {
    requireOpen(player, "PlayerRole");
    const stage = stageOf(player, id) + 1;
    const { maxStage, heroPieceId } = player.row("t_Hero", id);
    // This must come before the lookup in `t_HeroStage`, whose rows end at the maximum stage.
    if (stage > maxStage) refuse("Role_RoleMaxLevel");
    const { needLevel, costItem, costHero } = player.row("t_HeroStage", stage);
    if (levelOf(player) < needLevel) refuse("Role_RoleCanNotStageUp", needLevel);
    // The stage is raised only after payment, so a refused payment leaves it unchanged. Pieces are
    // needed from stage 3 on; before that `costHero` is 0.
    pay(player, [costItem[0], itemAmount(heroPieceId, costHero)], "Role_StageUp");
    heroState(player).stages[id] = stage;
    return { role: recordOf(player, id) };
  },

  Role_EquipRole(player, { id }) {
    if (!(id in heroState(player).stages)) refuse("Role_RoleNotGet");
    if (id === heroState(player).id) refuse("Role_RoleHadEquiped");
    heroState(player).id = id;
    return { id };
  },

  Role_GetAdReward(player) {
    requireOpen(player, "PlayerRole");
    if (heroState(player).isAd) refuse("Role_RoleAdRewardHadGot");
    heroState(player).isAd = true;
    showReward(player, grant(player, player.row("t_HeroConst", 0).adReward, "Role_RoleAdReward"));
    return {};
  },

  newDay(player) {
    heroState(player).isAd = false;
    player.push("Role_RefreshAdReward", {});
  },

  // Sent after the reply to the use of a pill, because the client compares that reply with the hero's old data.
  experienceChanged(player) {
    for (const { id } of owned(player))
      player.pushAfterReply("Role_ActivateRole", { role: recordOf(player, id) });
  },

  attributes: (player) => [...trainingBonuses(player), ...heroBonuses(player)],

  profile(player) {
    const { id, stages } = heroState(player);
    return { roleId: id, stage: stageOf(player, id), roleCount: Object.keys(stages).length };
  },

  measures: {
    // Without an id, this is the highest trained level. The 1 covers players who have trained
    // nothing, for whom the list is empty.
    AttrLevel: (player, id) =>
      id ? trainedLevel(player, id) : Math.max(1, ...trainedAttributes(player).map(({ level }) => level)),
  },

  items: {
    Role: {
      received(player, { code }) {
        const hero = heroes.find(({ card }) => card === code);
        // Further cards must not reset the stage of an owned hero to 0.
        if (!hero || hero.id in heroState(player).stages) return;
        heroState(player).stages[hero.id] = 0;
        player.push("Role_ActivateRole", { role: recordOf(player, hero.id) });
      },
    },
  },

  // If the level meets the requirements of the first three stages, heroes get stage 2. The stages
  // are set before the cards are handed out, because `handOutCards` looks for owned heroes, and
  // `received` then ignores their cards.
  fastForward(player, { chapter, level }) {
    fastForwardTraining(player, chapter);
    if (chapter < opensAt.roles) return;
    // The last stage that the level allows is left for the tester to take.
    const stage = Math.max(
      0,
      player.rows("t_HeroStage").filter(({ needLevel }) => needLevel <= level).length - 1,
    );
    for (const { id, joinsAt } of heroes) if (chapter >= joinsAt) heroState(player).stages[id] = stage;
    handOutCards(player);
  },

  commands: {
    // Costs no gold and doesn't raise the `AttrLevelEx` counter, unlike real training.
    RoleAttrLevel(player, { value1: id, value2: level }) {
      setTrainedLevel(player, id, level);
      return "重新登录后显示新的等级";
    },
  },
});
