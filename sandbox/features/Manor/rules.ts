/*
 * Connects the manor to the game: it answers the client's requests and reacts to login, a new day,
 * the shop's event and test commands. Most requests first pass through `currentManor`, which
 * checks access and brings the manor up to date. Handlers then check, pay and change the shared
 * `manorState`, so a refusal comes before the change. A theft is recorded on both sides, as
 * `theft` with the thief and as `thief` on the owner's planting.
 */
import {
  type Dice,
  dice,
  grant,
  increaseCounter,
  isIntegerWithin,
  itemAmount,
  moneyAmount,
  type Player,
  pay,
  power,
  refuse,
  requireOpen,
  rules,
  showReward,
} from "#rules";
import { ManorLogType } from "../../../src/GamePackage/Game/Modules/Manor/sharedWithServer";
import { stealableOf, yieldOf } from "../../../src/GamePackage/Game/Modules/Manor/yields";
import { opensAt } from "../../balance";
import { winChance } from "../Battle/duels";
import { buildingLevelAt, HERBS, LEVELS, levelAt, THEFT } from "./gardenBalance";
import {
  addManorLog,
  bedCount,
  buildingsOf,
  cardBonus,
  hasManor,
  infoOf,
  landOf,
  landsOf,
  manorLevel,
  manorState,
  sendManor,
  thiefOf,
  wheelBonus,
} from "./manorState";
import { enemiesOf, friendsOf, nearbyOf, raid, visitorView } from "./otherManors";
import {
  boughtOf,
  earnByVideo,
  forgetPurchases,
  grantDueManure,
  grantStartItems,
  refillSeeds,
  sendManureTimer,
  shopOffer,
  startManureTimer,
} from "./supplies";
import { prepareManor } from "./testManor";
import { beginTheft, finishUpgrade, handleReturn, updateManor } from "./theftsAndUpgrades";
import { beginGuard, currentGuardFight, endGuard, leaveGuard, thiefPower } from "./thiefFight";

/** The client's clock may be rounded differently, so the player may already see the plant as ripe. */
const GRACE_SECONDS = 1;
/** Chance that a bot notices a thief in its garden. */
const BOT_ATTENTION = 0.28;

/**
 * The update must come before a handler looks at the state, or it would decide on thefts and
 * upgrades that time has already finished.
 */
function currentManor(player: Player) {
  requireOpen(player, "Manor", "DrugManor_DrugManorNotOpen");
  updateManor(player);
  return manorState(player);
}

/**
 * Beds count from 1 to `bedCount`; other numbers and fractions are refused. An empty bed gives
 * `undefined`, which `DrugManor_PlantSeed` needs and `plantedOn` turns into a refusal.
 */
function bedOf(player: Player, id: number) {
  const { beds } = currentManor(player);
  if (!isIntegerWithin(id, 1, bedCount(player))) refuse("DrugManor_LandNotUnLock");
  return beds[id];
}

const plantedOn = (player: Player, id: number) => bedOf(player, id) ?? refuse("DrugManor_LandNotPlant");

/**
 * The bot must first notice the thief and then win: with an even chance of winning, 0.28 * 0.5 =
 * 14%. The second number is drawn only if the first succeeds.
 */
const willCatch = (owner: Player, thief: Player, random: Dice) =>
  random.next() < BOT_ATTENTION && random.next() < winChance(power(owner), thiefPower(thief));

function openManor(player: Player) {
  const state = manorState(player);
  // `||=` keeps an existing level and opening time, so opening the manor again doesn't reset it.
  state.level ||= 1;
  state.since ||= player.nowInSeconds();
  grantStartItems(player);
  sendManor(player);
  startManureTimer(player);
}

export default rules({
  Login_PlayerDataFinished(player) {
    // Level 0 means that the manor hasn't been opened, so there is nothing to catch up on.
    if (player.isBot || manorState(player).level === 0) return;
    // A fight can't continue after a reload, so it is given up before the return is handled.
    leaveGuard(player);
    handleReturn(player);
    grantDueManure(player);
    sendManureTimer(player);
  },
  opened: { Manor: openManor },
  newDay(player) {
    if (player.isBot || manorState(player).level === 0) return;
    // The counters and the message below must agree, or the client would show other video limits
    // than the server applies.
    Object.assign(manorState(player).videos, { seeds: 0, manure: 0 });
    player.push("DrugManor_RefreshAdTimes", { seedAd: 0, manureAd: 0 });
    refillSeeds(player);
  },
  profile: (player) => ({ manorOpen: hasManor(player) }),

  DrugManor_QueryDrugManor(player, { playerId }) {
    // A missing id, 0 or the player's own id means their own manor. Another player's garden is
    // shown without checking that the visitor's manor is open.
    if (playerId && playerId !== player.id) {
      const owner = player.world.player(playerId);
      const info = visitorView(owner ?? refuse("DrugManor_NotFindDrugManor"));
      return { build: info.building, info };
    }
    currentManor(player);
    return { build: buildingsOf(player), info: infoOf(player) };
  },

  DrugManor_PlantSeed(player, { id, seedId }) {
    if (bedOf(player, id)) refuse("DrugManor_LandHadPlant");
    const plant = player.rows("t_ManorPlant").find(({ seed }) => seed === seedId) ?? refuse("ParamError");
    // Paying comes before sowing, so a refused payment leaves the bed empty.
    pay(player, [itemAmount(seedId)], "DrugManor_PlantSeed");
    const state = manorState(player);
    const sec = player.nowInSeconds() + 60 * plant.time;
    // `number` tells plantings apart even when a bed is used again, and `num: 0` marks the plant
    // as not yet plucked.
    state.beds[id] = { plantId: plant.id, sec, number: ++state.plantings, num: 0 };
    addManorLog(player, ManorLogType.Sowed, [plant.code], player.nowInSeconds());
    increaseCounter(player, "DrugManorPlant");
    updateManor(player);
    return { land: landOf(player, id) };
  },

  DrugManor_SpeedUp(player, { code, id, amount }) {
    const planting = plantedOn(player, id);
    if (!player.row("t_ManorConst", 0).manure.includes(code)) refuse("ParamError");
    const left = planting.sec - player.nowInSeconds();
    if (left <= 0) refuse("DrugManor_LandPlantCanGain");
    const minutes = player.row("t_item", code).effect ?? 1;
    // Rounded up, because the last portion may be used in part: 7 minutes left at 5 per portion
    // need 2.
    const needed = Math.ceil(left / 60 / minutes);
    // Too many portions are reduced to the needed ones, not refused, so the player pays for no
    // excess.
    const used = isIntegerWithin(amount, 1, 999) ? Math.min(amount, needed) : refuse("ParamError");
    pay(player, [itemAmount(code, used)], "DrugManor_SpeedUpPlant");
    // The limit matters for the last portion: 7 minutes minus 10 would otherwise put the ripening
    // 3 minutes into the past.
    planting.sec = Math.max(player.nowInSeconds(), planting.sec - 60 * minutes * used);
    addManorLog(
      player,
      ManorLogType.Manured,
      [player.row("t_ManorPlant", planting.plantId).code, used, minutes * used],
      player.nowInSeconds(),
    );
    increaseCounter(player, "DrugManorManure", used);
    // Spending manure may bring the supply below its limit, so the refill has to run again.
    startManureTimer(player);
    updateManor(player);
    return { land: landOf(player, id) };
  },

  DrugManor_PluckDrug(player, { id }) {
    const planting = plantedOn(player, id);
    const { sec, num, thief } = planting;
    if (num > 0) refuse("DrugManor_LandPlantHadPluck");
    if (sec > player.nowInSeconds() + GRACE_SECONDS) refuse("DrugManor_LandPlantCanNotGain");
    // A thief blocks the owner only during the theft. After an escape the rest can be plucked, and
    // after a banishment everything.
    if (thief && !thief.isOver && !thief.banish) refuse("DrugManor_CanNotPluckForSteal");
    const plant = player.row("t_ManorPlant", planting.plantId);
    // The loot is stored in herbs, while the yield is counted in pieces of the plant, `switch` of
    // them per herb.
    const stolen = thief?.isOver ? thief.herbs * plant.switch : 0;
    // At least 1 must remain, because a `num` of 0 would mean that the plant hasn't been plucked.
    planting.num = Math.max(1, yieldOf(plant, wheelBonus(player) + cardBonus(player)) - stolen);
    updateManor(player);
    return { land: landOf(player, id) };
  },

  DrugManor_GainDrug(player, { id }) {
    const { num, plantId } = plantedOn(player, id);
    if (num === 0) refuse("DrugManor_LandNotPluck");
    const plant = player.row("t_ManorPlant", plantId);
    // Converts pieces back into herbs in the player's favour: with a `switch` of 3, 7 pieces give
    // 3 herbs.
    const amount = Math.ceil(num / plant.switch);
    delete manorState(player).beds[id];
    // The experience depends on the plant's basic amount, so neither bonuses nor a theft change
    // it.
    grant(
      player,
      [itemAmount(HERBS, amount), moneyAmount("DrugManorExp", plant.amount)],
      "DrugManor_GainDrug",
    );
    addManorLog(player, ManorLogType.Harvested, [num, plant.code, amount], player.nowInSeconds());
    increaseCounter(player, "DrugManorHarvest");
    return { land: landOf(player, id), plantId, amount };
  },

  DrugManor_ManorLevelUp(player) {
    const state = currentManor(player);
    if (state.level >= LEVELS) refuse("DrugManor_ManorMaxLevel");
    // The price is in the row of the current level, the reward in that of the new one: going from
    // 1 to 2 pays by row 1 and grants by row 2. The increment must stay between them.
    pay(
      player,
      [moneyAmount("DrugManorExp", Number(player.row("t_ManorLevel", state.level).exp))],
      "DrugManor_LevelUp",
    );
    state.level++;
    showReward(
      player,
      grant(player, player.row("t_ManorLevel", state.level).reward, "DrugManor_LevelUp"),
      "DrugManor",
    );
    return { level: state.level, land: landsOf(player) };
  },

  DrugManor_GetAdReward(player, { type }) {
    currentManor(player);
    earnByVideo(player, type);
    return {};
  },

  // Upgrading buildings

  DrugManor_BuildingLevelUp(player, { id }) {
    const state = currentManor(player);
    const level = state.buildings[id] ?? refuse("ParamError");
    if (state.upgrade) refuse("DrugManor_BuildingOnLevelUp");
    // The current level serves as the index of the next upgrade, and an entry without cost marks
    // the end.
    const { cost, time } = player.row("t_ManorBuilding", id)[level];
    if (cost.length === 0) refuse("DrugManor_BuildingMaxLevel");
    pay(player, cost, "DrugManor_BuildingLevelUp");
    state.upgrade = { id, sec: player.nowInSeconds() + 60 * time };
    updateManor(player);
    return { upId: id, sec: state.upgrade.sec };
  },

  DrugManor_BuildingLevelSpeedUp(player, { amount }) {
    const { upgrade } = currentManor(player);
    if (!upgrade) return refuse("DrugManor_DataError");
    const { itemCode } = player.row("t_ManorConst", 0);
    const seconds = 60 * (player.row("t_item", itemCode).effect ?? 1);
    const needed = Math.ceil((upgrade.sec - player.nowInSeconds()) / seconds);
    const used = isIntegerWithin(amount, 1, 9999) ? Math.min(amount, needed) : refuse("ParamError");
    pay(player, [itemAmount(itemCode, used)], "DrugManor_BuildingLevelSpeedUp");
    // No limit is needed here as with manure, because a time in the past just means that the
    // upgrade is finished on the next line.
    upgrade.sec -= used * seconds;
    if (upgrade.sec <= player.nowInSeconds()) return { build: finishUpgrade(player) };
    updateManor(player);
    return { sec: upgrade.sec };
  },

  // Thefts

  DrugManor_QueryStealList(player, { type }) {
    currentManor(player);
    const [REFRESH, FRIENDS] = [2, 4];
    if (type === FRIENDS) return { friendList: friendsOf(player) };
    // Counted before the lists are made, so that this very reply already shows new neighbours.
    if (type === REFRESH) manorState(player).looks++;
    return { ememyList: enemiesOf(player), nearbyList: nearbyOf(player) };
  },

  DrugManor_StealDrug(player, { playerId, id }) {
    const state = currentManor(player);
    const owner = player.world.player(playerId);
    if (!owner || owner === player) return refuse("DrugManor_NotFindDrugManor");
    // The visitor's view serves bots and real players alike, so the checks below needn't tell them
    // apart.
    const land = visitorView(owner).land?.find((one) => one.id === id) ?? refuse("DrugManor_LandNotUnLock");
    const { plantId, num, playerInfo, sec = 0 } = land;
    if (!plantId) return refuse("DrugManor_LandNotFindPlant");
    if (num) refuse("DrugManor_LandPlantHadPluck");
    if (sec > player.nowInSeconds() + GRACE_SECONDS) refuse("DrugManor_LandPlantCanNotGain");
    // The thief's record outlasts the theft. An end in the future means that it is still going on,
    // otherwise the plant has been robbed before.
    if (playerInfo)
      refuse(
        playerInfo.sec > player.nowInSeconds()
          ? "DrugManor_LandPlantBeStealing"
          : "DrugManor_LandPlantHadBeStealed",
      );
    if (state.theft) refuse("DrugManor_StealingLandMax");

    const plant = player.row("t_ManorPlant", plantId);
    const thiefBonus = cardBonus(player);
    const thief = thiefOf(player, player.nowInSeconds() + 60 * plant.sneak);
    // The loot is fixed at the start, from the owner's wheel and the thief's cards, so later
    // upgrades don't change it.
    const herbs = stealableOf(plant, wheelBonus(owner) + thiefBonus, THEFT);
    // Only a bot's reaction is decided by dice, and already now. A real owner has to come and
    // fight.
    const isCaught = owner.isBot && willCatch(owner, player, dice(player, "Manor"));
    state.theft = { ownerId: owner.id, plantId, sec: thief.sec, herbs, isCaught };
    increaseCounter(player, "DrugManorStealPlant");
    if (owner.isBot) raid(owner, id, thief);
    else {
      // A real owner's planting is marked directly, so that the owner finds the thief there and
      // can't pluck meanwhile.
      beginTheft(owner, manorState(owner).beds[id], player, player.nowInSeconds(), thiefBonus);
      // Without a session there is no client to tell, but the owner's manor is updated in both
      // cases.
      if (owner.hasSession) sendManor(owner);
      updateManor(owner);
    }
    updateManor(player);
    return { land: { ...land, playerInfo: thief } };
  },

  DrugManor_StartChallenge(player, { playerId, id }) {
    currentManor(player);
    // A running fight is returned first, without looking at the bed or the thief in the request.
    return {
      battleInfo: currentGuardFight(player) ?? beginGuard(player, id, plantedOn(player, id), playerId),
    };
  },

  DrugManor_EndChallenge(player, { result }) {
    // Anything but a literal `true` from the client counts as a defeat.
    endGuard(player, result === true);
    return {};
  },

  measures: { DrugManorLevel: (player) => manorLevel(player) },

  offers: { DrugManorShop: shopOffer },
  events: {
    DrugManorShop: {
      // On Mondays the shop starts a new week, and only `begin` is called.
      begin: forgetPurchases,
      newDay: forgetPurchases,
      data: (player) => ({ exchangeShop: boughtOf(player) }),
    },
  },

  fastForward(player, { chapter }) {
    // In the opening chapter itself the manor stays as it is, and it is prepared only for later
    // ones.
    if (!player.isBot && chapter > opensAt.manor)
      prepareManor(player, levelAt(chapter), buildingLevelAt(chapter));
  },

  commands: {
    /** Without a valid level, it makes all plants ripe. */
    DrugManor(player, { value1 }) {
      // A valid level changes nothing but the level. Otherwise `Math.min` makes growing plants
      // ripe now and leaves the time of ripe ones alone.
      const state = manorState(player);
      if (isIntegerWithin(value1, 1, LEVELS)) state.level = value1;
      else
        for (const planting of Object.values(state.beds))
          planting.sec = Math.min(planting.sec, player.nowInSeconds());
      updateManor(player);
      sendManor(player);
    },
  },
});
